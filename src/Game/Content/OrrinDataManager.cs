namespace Starveil.Content;

/// <summary>Owns the rules engine and everything that the game is made of.</summary>
public sealed class OrrinDataManager : Manager
{
    public GameLogicManager m_GameLogicManager { get; } = new();

    public override void Initialize()
    {
        BeginInitialization();
        FinishInitialization();
    }
}
