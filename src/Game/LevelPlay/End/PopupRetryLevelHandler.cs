/*
 * Builds and fills the popup for a lost level. Layout wires the home button and adds the goal
 * slots to the inherited container, LayOutFoot sets that button beside the inherited play button,
 * and ShowLevel fills in the texts and the slots. The slots are created once with the handler, so
 * ShowLevel has to switch each one on or off.
 */
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Shows after a lost level which goals were reached, and lets the player try again or go home.</summary>
[Popup(PopupManager.PopupType.LEVEL_FAILED, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupRetryLevelHandler : PopupPlayLevelHandler
{
    private readonly CollectionGoalPanel[] m_GoalSlots =
    [
        .. Enumerable.Range(0, GameplayUIManager.GOAL_PANELS).Select(_ => new CollectionGoalPanel { Grow = 1, m_IsRetryPopup = true }),
    ];

    private readonly Button m_HomeButton = new() { Name = "Home", Glyph = Icons.Home, Tone = Palette.Calm, Width = 176 };

    protected internal override Element Layout(PopupHandler popup)
    {
        // The player has to choose: try again or go home.
        popup.SetClosable(false);
        m_HomeButton.OnClick = ReturnToMenusScreen;
        m_Paper.CloseButton.Active = false;
        m_ContainerGoals.Add(new Row { Height = 152, Children = [.. m_GoalSlots] });
        return base.Layout(popup);
    }

    private protected override Element LayOutFoot(Button play)
    {
        (play.Grow, play.Style) = (1, TypeScale.Title);
        return new Row { Gap = Space.S, Width = 800, Height = 156, Children = [m_HomeButton, play] };
    }

    private protected override void ShowLevel()
    {
        (m_Paper.Title, m_GoalsTitle.Text, m_PlayButton.Text) = (LevelTexts.NotYet, LevelTexts.NextLevel(), LocalizedTexts.PopupsTryAgain);
        // Without a simulator the list is empty, which hides the slots and then their container.
        var goals = GameplayManagers.Instance.m_GameManager.m_SimulatorManager.m_GameSimulator?.GetGameStats().m_Goals ?? [];
        foreach (var (index, slot) in m_GoalSlots.Index())
        {
            // Slot and goal share an index, so a hidden or counter goal leaves its slot inactive
            // and later goals do not move up.
            slot.Active = index < goals.Count && goals[index] is { m_Visible: true, m_IsCounter: false };
            if (!slot.Active) continue;
            // Because the slots are made with m_IsRetryPopup, a missed goal gets a cross here
            // instead of its number.
            slot.SetupPanel(goals[index], GameUtils.DataManager.GetPieceTemplate(goals[index].m_Target.m_ExternalID)!.Model.GetGoalSprite());
        }
        m_ContainerGoals.Active = Array.Exists(m_GoalSlots, slot => slot.Active);
    }

    private void ReturnToMenusScreen()
    {
        m_PopupHandler.ClosePopup();
        GameMenusManager.Instance.GoToMenus();
    }
}
