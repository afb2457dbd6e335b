using Starveil.App;

namespace Starveil.Ui;

/// <summary>Owns the tooltips, and shows one at a time.</summary>
public sealed class InfoTooltipManager : Manager
{
    /// <summary>Over popups and what they open, below notices.</summary>
    private const int LayerOrder = 1075;

    private InfoTooltipProvider? m_CurrentProvider;
    private Routine? m_ShowRoutine;

    public InfoTooltipHandler m_TooltipHandler { get; } = new(isBlack: false) { Name = "Tooltip" };
    public InfoTooltipHandler m_BlackTooltipHandler { get; } = new(isBlack: true) { Name = "BlackTooltip" };

    protected override string TimeLabel => "14_InfoTooltip";

    public override void Initialize()
    {
        BeginInitialization();
        Owner.Add(new Canvas { Name = "Tooltips", Order = LayerOrder, Children = [m_TooltipHandler, m_BlackTooltipHandler] });
        FinishInitialization();
    }

    /// <summary>Shows a text in the next frame, unless another one is requested or the tooltip is disabled before then.</summary>
    public void RequestTooltip(string text, InfoTooltipProvider provider)
    {
        m_ShowRoutine?.Stop();
        m_CurrentProvider = provider;
        m_ShowRoutine = StartRoutine(ShowInfoTooltip(text, provider));
    }

    public void DisableInfoTooltip()
    {
        m_ShowRoutine?.Stop();
        m_CurrentProvider = null;
        m_TooltipHandler.DisableTooltip();
        m_BlackTooltipHandler.DisableTooltip();
    }

    /// <summary>Hides the tooltip when its element has left the screen.</summary>
    protected override void OnUpdate()
    {
        if (m_CurrentProvider is { IsActive: false }) DisableInfoTooltip();
    }

    private IEnumerator ShowInfoTooltip(string text, InfoTooltipProvider provider)
    {
        yield return null;
        ClickFeedback.Give();
        AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.TOOLTIP_SHOW);
        var (box, other) = provider.m_BlackTooltip ? (m_BlackTooltipHandler, m_TooltipHandler) : (m_TooltipHandler, m_BlackTooltipHandler);
        other.DisableTooltip();
        box.SetUp(text, provider);
    }
}
