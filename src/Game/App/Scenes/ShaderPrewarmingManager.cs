namespace Starveil.App;

/// <summary>Prepares, behind the loading screen, what would otherwise hold up the first frames of the menus and of a level.</summary>
public sealed class ShaderPrewarmingManager : Manager
{
    /// <summary>The work to do, one step after another. Empty if there is no window.</summary>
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
