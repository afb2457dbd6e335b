using Starveil.Jewels;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Home;

/// <summary>
/// Leads to the making of the jewel and says what the next step costs. Without enough diamonds it is quiet, but tells how many are missing.
/// </summary>
public sealed class TasksButtonHandler : JewelButton
{
    private const int IconPercent = 122;

    // Lessons lead here only when there is something to make.
    private readonly TutorialHighlightHandler m_TutorialHighlight = new(HighlightedElement.CRAFT_BUTTON) { Enabled = false };

    public TasksButtonHandler()
    {
        m_Button.Style = TypeScale.Button;
        AddComponent(m_TutorialHighlight);
    }

    public void UpdateValue()
    {
        var jewels = PersistentManagers.Instance.m_JewelsManager;
        var canUpgrade = jewels.ActiveJewelCanBeUpgraded();
        m_Button.Text = $"{LocalizedTexts.Craft}\n{TextFormatter.FormatDiamonds(jewels.GetActiveJewelUpgradeCost(), withIcon: true, IconPercent)}";
        m_Button.Tone = canUpgrade ? Palette.Craft : Palette.Calm;
        IsHighlighted = m_TutorialHighlight.Enabled = canUpgrade;
    }
}
