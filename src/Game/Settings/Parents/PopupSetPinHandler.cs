/*
 * Takes a new PIN typed twice and sends it to the server with the code that EmailVerification
 * passed to Setup. OnContinueClicked checks the two fields and starts the request, and the
 * response handler stores the returned hash or reports the failure. While the request runs, the
 * popup cannot be closed and the button is busy.
 */
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>Asks for a new PIN, twice. The server then checks the code from the e-mail.</summary>
[Popup(PopupManager.PopupType.SET_PIN, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupSetPinHandler : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new() { Anchors = Anchors.Point(0.5f, 0.37f), Width = 860, Gap = Space.S };
    private readonly Label m_CreateLabel = new() { Color = Palette.Ink }, m_ConfirmLabel = new() { Color = Palette.Ink };
    private readonly PinField m_CreatePinLabel = new() { Name = "Pin" }, m_ConfirmPinLabel = new() { Name = "Repeated" };
    private readonly Button m_ContinueButton = new() { Name = "Continue" };

    private string m_AuthCode = "";
    private Action? m_OnPinSet;

    /// <summary>Called by the opener.</summary>
    /// <param name="authCode">The code from the e-mail.</param>
    public void Setup(string authCode, Action onPinSet) => (m_AuthCode, m_OnPinSet) = (authCode, onPinSet);

    protected internal override Element Layout(PopupHandler popup)
    {
        m_ContinueButton.OnClick = OnContinueClicked;
        (m_CreatePinLabel.OnChange, m_ConfirmPinLabel.OnSubmit) = (GoOnWhenComplete, _ => m_ContinueButton.Click());
        m_Paper.Rows = [m_CreateLabel, m_CreatePinLabel, m_ConfirmLabel, m_ConfirmPinLabel];
        m_Paper.Foot = new PopupAnswers { Children = [m_ContinueButton] };
        return m_Paper;
    }

    protected internal override void Setup()
    {
        (m_Paper.Title, m_ContinueButton.Text, m_ContinueButton.State) =
            (LocalizedTexts.ParentalControlSetPin, LocalizedTexts.Continue, ButtonState.ENABLED);
        (m_CreateLabel.Text, m_ConfirmLabel.Text) = (SettingsTexts.NewPin, SettingsTexts.OnceMore);
        m_CreatePinLabel.Text = m_ConfirmPinLabel.Text = "";
        m_CreatePinLabel.TakeFocus();
    }

    /// <summary>
    /// Moves on to the second field once the first is full. Clearing the first field has no such
    /// effect, as its length is then 0.
    /// </summary>
    private void GoOnWhenComplete(string pin)
    {
        if (pin.Length == PinField.LENGTH) m_ConfirmPinLabel.TakeFocus();
    }

    private void OnContinueClicked()
    {
        var (pin, repeated) = (m_CreatePinLabel.Text, m_ConfirmPinLabel.Text);
        // Length is checked before equality, so two equal but incomplete entries are refused as
        // too short.
        if (pin.Length != PinField.LENGTH || repeated.Length != PinField.LENGTH)
        {
            GameUtils.ShowToast(LocalizedTexts.PinFourdDigits);
        }
        else if (pin != repeated)
        {
            GameUtils.ShowToast(LocalizedTexts.PinsDontMatch);
        }
        else
        {
            // Holds the popup open until the answer comes, because the response handler still
            // works on it and its button.
            m_PopupHandler.SetClosable(false);
            m_ContinueButton.State = ButtonState.BUSY;
            PersistentManagers.Instance.StartRoutine(UserApi.ActivateParentalControl(m_AuthCode, pin, OnActivateParentalControlResponse));
        }
    }

    private void OnActivateParentalControlResponse(ResponseCode result, string? pinHash, string message)
    {
        // Undone for every result, since the player may have to try again from here.
        m_PopupHandler.SetClosable(true);
        m_ContinueButton.State = ButtonState.ENABLED;
        if (result == ResponseCode.SUCCESS)
        {
            GameUtils.PlayerLocalState.m_ParentalControlPinHash = pinHash;
            // Wrong tries and a pause that were collected against the old PIN must not hold up the
            // new one.
            PinTries.Forget();
            GameUtils.ShowToast(LocalizedTexts.SetPinSuccess);
            // Comes after the hash is stored, so that HasPin is already true for the callback. The
            // popup is not closed here; OpenUnlocked, for one, replaces it.
            m_OnPinSet?.Invoke();
            return;
        }
        // The server has not checked the code yet, so the player can send the same one again.
        if (result.IsAway)
        {
            GameUtils.ShowToast(message);
            return;
        }
        // Any other failure ends this attempt, and the player has to ask for a code again. The
        // server's message is shown only in the case above.
        m_PopupHandler.ClosePopup();
        GameUtils.ShowToast(LocalizedTexts.IncorrectCode);
    }
}
