using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>The licence agreement. If the player declines it, the game closes.</summary>
[Popup(PopupManager.PopupType.ACCEPT_EULA, PopupManager.PopupMemoryMode.ON_DEMAND)]
public sealed partial class PopupAcceptEulaHandler : CustomPopupBehaviour
{
    private bool m_SendRequest;

    /// <summary>Whether the player has accepted the agreement in this showing.</summary>
    public bool m_Accepted { get; private set; }

    /// <param name="sendRequest">
    /// True if the player has accepted an earlier agreement, and the server has to know that they accept this one, too.
    /// </param>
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
            // Store the time, which the server is told when the player registers.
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
}
