using Starveil.Content;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>The licence agreement. Without it there is no game: whoever declines leaves.</summary>
[Popup(PopupManager.PopupType.ACCEPT_EULA, PopupManager.PopupMemoryMode.ON_DEMAND)]
public sealed partial class PopupAcceptEulaHandler : CustomPopupBehaviour
{
    private bool m_SendRequest;

    /// <summary>In this showing.</summary>
    public bool m_Accepted { get; private set; }

    /// <param name="sendRequest">The player has accepted an earlier one, and the server waits to hear that they accept this one, too.</param>
    public void Setup(bool sendRequest)
    {
        (m_SendRequest, m_Accepted) = (sendRequest, false);
        m_PopupHandler.m_BackgroundClosesPopup = false;
        ShowTexts();
        SetBusy(false);
    }

    private static void DeclineEula() => PersistentManagers.QuitApplication();

    private void AcceptEula()
    {
        if (m_SendRequest)
        {
            SetBusy(true);
            StartRoutine(LoginApi.AcceptEulaUpdate(OnEulaUpdateResponse));
        }
        else
        {
            // The server is told the moment when the player registers there.
            Accept(MessageJson.ToJson(GameClock.UtcNow));
        }
    }

    private void OnEulaUpdateResponse(ResponseCode result, string message)
    {
        if (result == ResponseCode.SUCCESS)
        {
            Accept("");
            return;
        }
        GameUtils.ShowToast(LocalizedTexts.Error);
        SetBusy(false);
    }

    private void Accept(string record)
    {
        var preferences = PersistentManagers.Instance.Preferences;
        preferences.Set(DeviceIdentity.UniqueId, record);
        preferences.Save();
        m_Accepted = true;
        m_PopupHandler.ClosePopup();
    }

    private static void OpenFullText() => GameUtils.OpenUrlCounted(UrlId.VELK_TOU, GameUtils.DataManager.GetURL(UrlId.VELK_TOU));
}
