namespace Starveil.App;

/// <summary>Gets ready behind the loading screen what would hold up the first frames of the menus and of a level.</summary>
public sealed class ShaderPrewarmingManager : Manager
{
    /// <summary>What there is to get ready, one after the other. Without a window there is nothing.</summary>
    public List<IEnumerator> m_ToPrewarm { get; } = [];

    protected override string TimeLabel => "14_ShaderPrewarmingManager";

    public override void Initialize() => StartRoutine(Prewarm());

    private IEnumerator Prewarm()
    {
        BeginInitialization();
        foreach (var step in m_ToPrewarm) yield return step;
        FinishInitialization();
    }
}
