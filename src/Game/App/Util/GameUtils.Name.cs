using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>What the player is called, and their team.</summary>
public static partial class GameUtils
{
    private const int LongestName = 15;

    /// <summary>Asks the player for their name, in place of the popup that is open.</summary>
    /// <param name="fromTeam">Tells them beforehand how long it has to be.</param>
    public static void OpenChangeNamePopup(Action? onNameChanged, bool fromTeam) =>
        PersistentManagers.Instance.m_PopupManager.PopAndPushPopup(PopupManager.PopupType.INPUT_STRING, onSetup: popup =>
            popup.GetComponent<PopupInputStringHandler>()!.Setup(new(LocalizedTexts.EnterName, LocalizedTexts.WhatName, LocalizedTexts.TypeName,
                TextKind.TEXT, LongestName, (name, alert) => ChangeName(name, alert, onNameChanged))
            {
                CharacterValidator = ProfileNameValidator.ValidateCharacter,
                ShowAskTextInfo = fromTeam,
            }));

    /// <summary>Gives the player the name that they have typed into the open popup, which closes when the server agrees.</summary>
    public static void ChangeName(string name, AlertMessage alert, Action? onNameChanged)
    {
        if (!ProfileNameValidator.Validate(name, alert)) return;
        var managers = PersistentManagers.Instance;
        var popup = managers.m_PopupManager.GetCurrentPopup();
        var input = popup?.GetComponent<PopupInputStringHandler>();
        input?.SetBusy();
        managers.StartRoutine(PlayerApi.ChangeUsername(name, Take));

        void Take(ResponseCode code, string message)
        {
            input?.SetEnabled();
            if (code != ResponseCode.SUCCESS)
            {
                ShowErrorPopup(code, message);
                return;
            }
            // At once, because whoever is told may open another popup.
            if (popup is { IsOpen: true }) managers.m_PopupManager.PopPopup(popup, skipAnimation: true);
            ShowToast(LocalizedTexts.NameSuccesfullySet);
            onNameChanged?.Invoke();
        }
    }

    /// <summary>Calls back with the team that the player is in. Without one, or without an answer, nothing is called.</summary>
    public static void GetCurrentTeam(Action<TeamApi.Team> onTeamLoaded) =>
        PersistentManagers.Instance.StartRoutine(TeamApi.GetCurrentTeam((_, team, _) =>
        {
            if (team != null) onTeamLoaded(team);
        }));
}
