/*
 * Takes a gift code from the player to the server and shows what comes back. OnRedeemCodeClicked
 * opens the input popup, SetupRedeemInputPopup fills it in, OnRedeemCodeAccepted sends the code,
 * and OnRedeemCodeResponse closes the popup and shows the gift or a message. These steps share
 * m_RedeemInputPopup, which is set on setup and cleared on the response.
 */
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Settings;

/// <summary>Gift codes: the player types one, and the server says what it brings.</summary>
public sealed partial class PopupSettingsHandler
{
    private const int LongestCode = 50;

    private PopupInputStringHandler? m_RedeemInputPopup;

    private void OnRedeemCodeClicked() => Popups.PushPopup(PopupType.INPUT_STRING, onSetup: SetupRedeemInputPopup);

    private void SetupRedeemInputPopup(PopupHandler popup)
    {
        m_RedeemInputPopup = popup.GetComponent<PopupInputStringHandler>()!;
        m_RedeemInputPopup.Setup(new(LocalizedTexts.ReedemTitle, LocalizedTexts.ReedemInfo, LocalizedTexts.ReedemInput,
            TextKind.TEXT, LongestCode, OnRedeemCodeAccepted));
    }

    private void OnRedeemCodeAccepted(string code, AlertMessage alert)
    {
        // The popup has to stay open until the response, which closes it through
        // m_RedeemInputPopup.
        m_RedeemInputPopup!.SetClosable(false);
        m_RedeemInputPopup.SetBusy();
        Managers.StartRoutine(PlayerApi.RedeemPromoCode(code, OnRedeemCodeResponse));
    }

    private void OnRedeemCodeResponse(ResponseCode result, PlayerData.PendingServerEvents? gift, string message)
    {
        var input = m_RedeemInputPopup!.m_PopupHandler;
        m_RedeemInputPopup = null;
        Popups.PopPopup(input, skipAnimation: true);
        // A success without a gift has nothing to present, so it ends with the message as well.
        if (result != ResponseCode.SUCCESS || gift == null) GameUtils.ShowToast(message);
        else Managers.StartRoutine(ShowGift(gift));
    }

    private static IEnumerator ShowGift(PlayerData.PendingServerEvents gift)
    {
        GameUtils.GameLogic.ProcessServerEventTracked(gift);
        // The first two strings become the texts of the reward. Missing ones become empty, so a
        // gift with one string gets an empty second text.
        var words = gift.m_StringData?.Select(id => TextFormatter.Translate(id)).ToList() ?? [];
        yield return MenusScreenManager.Instance.ShowPendingReward(
            words.ElementAtOrDefault(0) ?? "", words.ElementAtOrDefault(1) ?? "", gift.m_PurchaseDef?.m_Items ?? []);
    }
}
