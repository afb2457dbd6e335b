using Starveil.Tutorials;

namespace Starveil.Content;

/// <summary>Owns the rules engine and everything that the game is made of.</summary>
public sealed partial class OrrinDataManager : Manager
{
    private readonly TutorialData m_TutorialData = new();

    public AssetSystem m_Assets { get; } = new();
    public GameLogicManager m_GameLogicManager { get; } = new();

    public override void Initialize()
    {
        BeginInitialization();
        FinishInitialization();
    }

    public TutorialData GetTutorialData() => m_TutorialData;

    /// <summary>Null for a test group that sees the same as everybody.</summary>
    public TutorialDataOverrides? GetTutorialDataOverrides(Global.ABTestingIDs group) => null;
}
