/*
 * Switches the parts of the top panel in two independent ways: hiding, through Active, and
 * disabling, through SetEnabled, which leaves a part visible but faded and untouchable. A part
 * that was disabled while hidden is still disabled when it returns.
 */
namespace Starveil.Home;

/// <summary>The panel at the top, parts of which other screens show, too.</summary>
public sealed partial class HomeScreenController
{
    private const float AlphaOfDisabled = 0.5f;

    public void ShowTopPanel(bool show) => m_ContainerTopPanel.Active = show;

    /// <summary>Puts the panel on a solid bar, for screens whose content comes close to it.</summary>
    public void ShowTopPanelFullBackground(bool full) =>
        (m_ContainerTopPanelFullBackground.Active, m_ContainerTopPanelMainBackground.Active) = (full, !full);

    public void SetGoldVisorEnabled(bool on) => SetEnabled(m_GoldTracker, on);

    public void SetDiamondVisorEnabled(bool on) => SetEnabled(m_DiamondTracker, on);

    public void SetLivesVisorEnabled(bool on) => SetEnabled(m_LivesTracker, on);

    public void SetSettingsButtonEnabled(bool on) => SetEnabled(m_SettingsButton, on);

    /// <summary>
    /// Sets background and enabled states together, but does not show a hidden panel or hidden
    /// counters.
    /// </summary>
    public void SetTopPanelState(bool fullBackground, bool gold, bool diamonds, bool lives, bool settings)
    {
        ShowTopPanelFullBackground(fullBackground);
        SetGoldVisorEnabled(gold);
        SetDiamondVisorEnabled(diamonds);
        SetLivesVisorEnabled(lives);
        SetSettingsButtonEnabled(settings);
    }

    public void ShowCurrencyTrackers(bool show) => m_GoldTracker.Active = m_LivesTracker.Active = m_DiamondTracker.Active = show;

    /// <summary>
    /// Touch and opacity change together, so a faded part does not react to taps.
    /// </summary>
    private static void SetEnabled(Element part, bool on)
    {
        part.BlocksTouches = part.Interactable = on;
        part.Alpha = on ? 1 : AlphaOfDisabled;
    }
}
