using Starveil.Jewels;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Home;

/// <summary>
/// Opens the bench, and shows the price of the next step. It only glows if the player has enough diamonds; otherwise a tap says how many are missing.
/// </summary>
public sealed class TasksButtonHandler : JewelButton
{
    private const int IconPercent = 122;

    // Lessons only point at this button when the player can make a step.
    private readonly TutorialHighlightHandler m_TutorialHighlight = new(HighlightedElement.CRAFT_BUTTON) { Enabled = false };

    private int m_ShownBalance;

    public TasksButtonHandler()
    {
        m_Button.Style = TypeScale.Button;
        AddComponent(m_TutorialHighlight);
    }

    public void UpdateValue()
    {
        m_ShownBalance = GameUtils.PlayerData.GetCurrentHardCurrency();
        var jewels = PersistentManagers.Instance.m_JewelsManager;
        var canUpgrade = jewels.ActiveJewelCanBeUpgraded();
        m_Button.Text = $"{LocalizedTexts.Craft}\n{TextFormatter.FormatDiamonds(jewels.GetActiveJewelUpgradeCost(), withIcon: true, IconPercent)}";
        m_Button.Tone = canUpgrade ? Palette.Craft : Palette.Calm;
        IsHighlighted = m_TutorialHighlight.Enabled = canUpgrade;
    }

    /// <summary>Follows the player's diamonds.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (GameUtils.PlayerData?.GetCurrentHardCurrency() is { } balance && balance != m_ShownBalance) UpdateValue();
    }
}
