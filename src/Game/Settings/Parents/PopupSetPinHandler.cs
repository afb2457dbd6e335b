using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>Takes a new PIN, twice. The server checks the code that has come by mail.</summary>
[Popup(PopupManager.PopupType.SET_PIN, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupSetPinHandler : CustomPopupBehaviour
{
    public const int PIN_LENGTH = 4;

    private readonly PopupPaper m_Paper = new() { Anchors = Anchors.Point(0.5f, 0.37f), Width = 860 };
    private readonly TextField m_CreatePinLabel = new() { Name = "Pin", Kind = TextKind.PIN, Limit = PIN_LENGTH, Height = 116 };
    private readonly TextField m_ConfirmPinLabel = new() { Name = "Repeated", Kind = TextKind.PIN, Limit = PIN_LENGTH, Height = 116 };
    private readonly Button m_ContinueButton = new() { Name = "Continue" };

    private string m_AuthCode = "";
    private Action? m_OnPinSet;

    /// <summary>Called by the opener.</summary>
    /// <param name="authCode">The code that has come by mail.</param>
    public void Setup(string authCode, Action onPinSet) => (m_AuthCode, m_OnPinSet) = (authCode, onPinSet);

    protected internal override Element Layout(PopupHandler popup)
    {
        m_ContinueButton.OnClick = OnContinueClicked;
        m_Paper.Rows = [m_CreatePinLabel, m_ConfirmPinLabel];
        m_Paper.Foot = new PopupAnswers { Children = [m_ContinueButton] };
        return m_Paper;
    }

    protected internal override void Setup()
    {
        (m_Paper.Title, m_ContinueButton.Text, m_ContinueButton.State) = (LocalizedTexts.ParentalControlSetPin, LocalizedTexts.Continue, ButtonState.ENABLED);
        (m_CreatePinLabel.Placeholder, m_ConfirmPinLabel.Placeholder) = (SettingsTexts.NewPin, SettingsTexts.OnceMore);
        m_CreatePinLabel.Text = m_ConfirmPinLabel.Text = "";
        m_CreatePinLabel.TakeFocus();
    }

    private void OnContinueClicked()
    {
        var (pin, repeated) = (m_CreatePinLabel.Text, m_ConfirmPinLabel.Text);
        if (pin.Length != PIN_LENGTH || repeated.Length != PIN_LENGTH)
        {
            GameUtils.ShowToast(LocalizedTexts.PinFourdDigits);
        }
        else if (pin != repeated)
        {
            GameUtils.ShowToast(LocalizedTexts.PinsDontMatch);
        }
        else
        {
            m_PopupHandler.SetClosable(false);
            m_ContinueButton.State = ButtonState.BUSY;
            PersistentManagers.Instance.StartRoutine(UserApi.ActivateParentalControl(m_AuthCode, pin, OnActivateParentalControlResponse));
        }
    }

    private void OnActivateParentalControlResponse(ResponseCode result, string? pinHash, string message)
    {
        m_PopupHandler.SetClosable(true);
        m_ContinueButton.State = ButtonState.ENABLED;
        if (result == ResponseCode.SUCCESS)
        {
            GameUtils.PlayerLocalState.m_ParentalControlPinHash = pinHash;
            GameUtils.ShowToast(LocalizedTexts.SetPinSuccess);
            m_OnPinSet?.Invoke();
            return;
        }
        m_PopupHandler.ClosePopup();
        GameUtils.ShowToast(LocalizedTexts.IncorrectCode);
    }
}
