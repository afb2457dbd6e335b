using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>The player's name, and their team.</summary>
public static partial class GameUtils
{
    private const int LongestName = 15;

    /// <summary>Asks the player for their name. Replaces the open popup.</summary>
    /// <param name="fromTeam">Whether the popup also explains what a name must be like.</param>
    public static void OpenChangeNamePopup(Action? onNameChanged, bool fromTeam) =>
        PersistentManagers.Instance.m_PopupManager.PopAndPushPopup(PopupManager.PopupType.INPUT_STRING, onSetup: popup =>
            popup.GetComponent<PopupInputStringHandler>()!.Setup(new(LocalizedTexts.EnterName, LocalizedTexts.WhatName, LocalizedTexts.TypeName,
                TextKind.TEXT, LongestName, (name, alert) => ChangeName(name, alert, onNameChanged))
            {
                CharacterValidator = ProfileNameValidator.ValidateCharacter,
                ShowAskTextInfo = fromTeam,
            }));

    /// <summary>Sends the name from the open popup to the server. The popup closes when the server accepts it.</summary>
    /// <param name="onNameChanged">Not called if the player has closed the popup before.</param>
    public static void ChangeName(string name, AlertMessage alert, Action? onNameChanged)
    {
        if (!ProfileNameValidator.Validate(name, alert)) return;
        var managers = PersistentManagers.Instance;
        var popup = managers.m_PopupManager.GetCurrentPopup();
        var (input, showing) = (popup?.GetComponent<PopupInputStringHandler>(), popup?.Showing);
        input?.SetBusy();
        managers.StartRoutine(PlayerApi.ChangeUsername(name, Take));

        void Take(ResponseCode code, string message)
        {
            // Players can close the popup before, and then do something else, perhaps even in the same popup.
            var isAwaited = popup == null || popup.IsOpen && popup.Showing == showing;
            if (isAwaited) input?.SetEnabled();
            if (code != ResponseCode.SUCCESS)
            {
                ShowErrorPopup(code, message);
                return;
            }
            // Without an animation, because the callback may open another popup.
            if (isAwaited && popup != null) managers.m_PopupManager.PopPopup(popup, skipAnimation: true);
            ShowToast(LocalizedTexts.NameSuccesfullySet);
            if (isAwaited) onNameChanged?.Invoke();
        }
    }

    /// <summary>Calls back with the player's team. There is no call if they have none, or if the server does not answer.</summary>
    public static void GetCurrentTeam(Action<TeamApi.Team> onTeamLoaded) =>
        PersistentManagers.Instance.StartRoutine(TeamApi.GetCurrentTeam((_, team, _) =>
        {
            if (team != null) onTeamLoaded(team);
        }));
}
