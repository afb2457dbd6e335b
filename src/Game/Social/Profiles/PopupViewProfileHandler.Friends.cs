/*
 * Decides which friend buttons suit the shown profile and carries out what they do.
 * SetupFriendshipStatus derives the buttons from the player's friends and the requests already
 * sent. Adding and removing first ask for confirmation, then act on the profile that was shown at
 * the click. Since the popup may show another profile when the answer arrives, that profile is
 * compared with m_Profile before the buttons are set up anew.
 */
using Starveil.Net;
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Social;

/// <summary>Adding the player who is shown as a friend, and removing them again.</summary>
public sealed partial class PopupViewProfileHandler
{
    private static GameCachesManager Caches => Managers.m_GameCachesManager;

    private void SetupFriendshipStatus()
    {
        var (player, id) = (GameUtils.PlayerData, m_Profile.uId ?? "");
        var isOwn = m_Profile.isPlayer;
        // The player is never their own friend. Characters of the game are checked by their own
        // flag, everybody else by the player's list of friends.
        var isFriend = !isOwn && (GameUtils.IsSampleFriendId(id) ? GameUtils.IsBuiltInFriend(id) : player.friends.ContainsKey(id));
        m_CopyFriendCode.Active = isOwn;
        m_RemoveFriendButton.Active = isFriend;
        // A character of the game who has been removed cannot be added again.
        m_AddFriendButton.Active = !isFriend && !GameUtils.IsSampleFriendId(id);
        m_AddFriendButton.Text = isOwn ? LocalizedTexts.FriendsAdd : LocalizedTexts.AddFriend;
        // Comparing with true turns missing data into false, so without a loaded list nobody
        // counts as asked.
        var isAsked = Caches.m_FriendRequestsManager.Value?.friendRequestsSent?.Exists(request => request.toUserId == id) == true;
        // On the player's own profile the button only opens the popup for adding friends, so
        // neither limit applies. For others it is disabled once the number of friends equals the
        // maximum.
        var isPossible = isOwn || (!isAsked && player.friends.Count < Global.FRIENDS_MAX_AMOUNT);
        m_AddFriendButton.State = isPossible ? ButtonState.ENABLED : ButtonState.DISABLED;
        // Hides the whole row in one case: a character of the game who is not a friend, for whom
        // no button is left.
        m_FriendButtons.Active = isOwn || isFriend || m_AddFriendButton.Active;
    }

    private void OnAddFriendClicked()
    {
        if (m_Profile.isPlayer)
        {
            Popups.PushPopup(PopupType.ADD_FRIEND);
            return;
        }
        var profile = m_Profile;
        GameUtils.ShowConfirmationPopup(LocalizedTexts.AlertTitle, Texts.Fill(LocalizedTexts.SendRequest, $"<b>{ShownName}</b>"), Ask, onCancel: null,
            showConfirm: true, showCancel: false);

        void Ask()
        {
            m_AddFriendButton.State = ButtonState.BUSY;
            Managers.StartRoutine(PlayerApi.AddFriend(profile.uId ?? "", (code, _, message) =>
            {
                // After success the request is pending, so the button stays disabled. After a
                // failure the player can try again.
                if (m_Profile == profile) m_AddFriendButton.State = code == ResponseCode.SUCCESS ? ButtonState.DISABLED : ButtonState.ENABLED;
                if (code == ResponseCode.SUCCESS) GameUtils.ShowToast(LocalizedTexts.FriendRequestSent);
                else GameUtils.ShowErrorPopup(code, FriendLimits.Explain(code, message));
            }));
        }
    }

    private void OnRemoveFriendClicked()
    {
        var profile = m_Profile;
        GameUtils.ShowConfirmationPopup(LocalizedTexts.AreYouSure, Texts.Fill(LocalizedTexts.RemoveFriend, $"<b>{ShownName}</b>"), Remove,
            onCancel: null, showConfirm: true, showCancel: false);

        void Remove()
        {
            // For characters of the game only a flag is reset. No request is sent, so the removal
            // completes at once.
            if (GameUtils.IsBuiltInFriend(profile.uId))
            {
                GameUtils.ResetBuiltInFriendFlag(profile.uId == MadeUpFriends.ONDINE);
                OnRemoved();
                return;
            }
            m_RemoveFriendButton.State = ButtonState.BUSY;
            Managers.StartRoutine(PlayerApi.RemoveFriend(profile.uId ?? "", (code, message) =>
            {
                m_RemoveFriendButton.State = ButtonState.ENABLED;
                if (code == ResponseCode.SUCCESS) OnRemoved();
                else GameUtils.ShowErrorPopup(code, message);
            }));
        }

        void OnRemoved()
        {
            // Has to come before SetupFriendshipStatus, which would otherwise still find the id
            // and keep offering the removal.
            GameUtils.PlayerData.friends.Remove(profile.uId ?? "");
            if (m_Profile == profile) SetupFriendshipStatus();
            Managers.StartRoutine(Caches.m_FriendsManager.ForceRefresh());
        }
    }

    private static void OnCopyFriendCodeClicked() => FriendCode.Copy();
}
