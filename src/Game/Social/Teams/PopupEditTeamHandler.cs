using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>Changes the player's team.</summary>
[Popup(PopupManager.PopupType.TEAM_EDIT, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupEditTeamHandler : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new() { Name = "EditTeam" };
    private readonly Button m_SaveButton = new() { Name = "Save" };
    private readonly TeamCreationHandler m_TeamCreationHandler;

    public PopupEditTeamHandler() => m_TeamCreationHandler = new TeamCreationHandler(m_SaveButton);

    /// <param name="onEdited">Run when the popup has closed with changes.</param>
    public static void Open(TeamApi.Team team, Action onEdited)
    {
        var popups = PersistentManagers.Instance.m_PopupManager;
        popups.PushPopup(PopupManager.PopupType.TEAM_EDIT, onSetup: popup =>
        {
            popup.GetComponent<PopupEditTeamHandler>()!.m_TeamCreationHandler.SetupEdit(team, () =>
            {
                if (popup.IsOpen) popups.PopPopup(popup, skipAnimation: true);
                onEdited();
            });
        });
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Paper.Rows = [m_TeamCreationHandler];
        m_Paper.Foot = new PopupAnswers { Children = [m_SaveButton] };
        return m_Paper;
    }

    protected internal override void Setup() => m_Paper.Title = TeamTexts.EditTeam;
}
