/*
 * Asks for the PIN and then runs whatever the opener asked for. The opener's Setup stores the
 * callbacks and picks the texts, Layout builds the popup and connects the buttons, and the Setup
 * without parameters empties the field. Continue has PinTries judge the PIN and keep the count of
 * tries. A forgotten PIN goes through EmailVerification to a new one, which ends in the other
 * callback.
 */
using System.Numerics;
using Starveil.LevelVisuals;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>
/// Asks for the PIN before the parental control opens, or before a purchase that it forbids. After too many wrong PINs, the player has to wait.
/// </summary>
[Popup(PopupManager.PopupType.ENTER_PARENTAL_CONTROL_PIN, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupEnterPinHandler : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new() { Anchors = Anchors.Point(0.5f, 0.42f), Width = 860, Gap = Space.S };
    private readonly Label m_DescriptionLabel = new() { Color = Palette.Ink };
    private readonly PinField m_PinInputField = new() { Name = "Pin" };
    private readonly Button m_ForgotButton = new() { Name = "Forgot", Tone = Palette.Calm, Style = TypeScale.Label, Height = 88 };
    private readonly Button m_ParentsButton = new() { Name = "Parents", Tone = Palette.Calm, Style = TypeScale.Label, Height = 88 };
    private readonly Button m_ContinueButton = new() { Name = "Continue" };

    /// <summary>
    /// False when the callback replaces the popup itself, as OpenUnlocked does for Guard; closing
    /// first would make it replace a different one.
    /// </summary>
    private bool m_PopOnSuccess;
    private Action m_OnContinue = () => { };
    private Action m_OnForgotPasswordContinue = () => { };

    public enum PinPopupMode { DEFAULT = 0, PURCHASE = 1 }

    /// <summary>Called by the opener.</summary>
    /// <param name="onForgotPasswordContinue">Called when a forgotten PIN has been replaced.</param>
    /// <param name="popOnSuccess">Whether to close the popup before <paramref name="onContinue"/> is called.</param>
    public void Setup(PinPopupMode mode, Action onContinue, Action onForgotPasswordContinue, bool popOnSuccess)
    {
        (m_Paper.Title, m_DescriptionLabel.Text) = mode == PinPopupMode.PURCHASE
            ? (LocalizedTexts.ParentalControlTitle, LocalizedTexts.EnterPinPurchaseDesc)
            : (LocalizedTexts.EnterPinTitle, LocalizedTexts.EnterPinDesc);
        (m_OnContinue, m_OnForgotPasswordContinue, m_PopOnSuccess) = (onContinue, onForgotPasswordContinue, popOnSuccess);
        // Only the purchase prompt offers this button. Guard then calls this method again with
        // DEFAULT, which hides the button and replaces both callbacks, so the PIN now opens the
        // parental control instead of continuing the purchase.
        m_ParentsButton.Active = mode == PinPopupMode.PURCHASE;
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        (m_ContinueButton.OnClick, m_ForgotButton.OnClick, m_PinInputField.OnSubmit) =
            (OnContinueClicked, OnForgotPinClicked, _ => OnContinueClicked());
        // On a new device, purchases are off until a parent switches them on there.
        m_ParentsButton.OnClick = () => PopupParentalControlHandler.Guard(this);
        var safe = new PictureElement { Picture = new PiecePicture(Sprite.SAFE), Width = 220, Height = 220, AlignX = Align.CENTER };
        var ways = new Row { Gap = Space.S, AlignX = Align.CENTER, Children = [m_ForgotButton, m_ParentsButton] };
        // The holder keeps its place among the rows while a wrong PIN shakes the field inside it.
        m_Paper.Rows = [safe, m_DescriptionLabel, new Element { Height = m_PinInputField.Height, Children = [m_PinInputField] }, ways];
        m_Paper.Foot = new PopupAnswers { Children = [m_ContinueButton] };
        return m_Paper;
    }

    protected internal override void Setup()
    {
        m_PinInputField.Text = "";
        m_PinInputField.TakeFocus();
        (m_ContinueButton.Text, m_ForgotButton.Text, m_ParentsButton.Text) =
            (LocalizedTexts.Continue, LocalizedTexts.ForgotPinTitle, SettingsTexts.Settings);
    }

    private void OnContinueClicked()
    {
        // Must come before IsRight, which counts a try and rewrites the pause. The fifth wrong PIN
        // stores a count of 0 and a pause of 60; another call would make that 1 and 0 and so end
        // the wait at once.
        if (PinTries.ArePaused)
        {
            GameUtils.ShowToast(LocalizedTexts.PinTooManyAttempts);
        }
        else if (PinTries.IsRight(m_PinInputField.Text))
        {
            if (m_PopOnSuccess) m_PopupHandler.ClosePopup();
            m_OnContinue();
        }
        else
        {
            // Asked again because this very try may have begun the pause: the fourth wrong PIN is
            // called incorrect, the fifth reports too many attempts.
            GameUtils.ShowToast(PinTries.ArePaused ? LocalizedTexts.PinTooManyAttempts : LocalizedTexts.PinIncorrect);
            new Sequence(m_PinInputField).Append(m_PinInputField.MoveTo(new Vector2(12, 0), 0.22f).From(Vector2.Zero).Punch(vibrato: 18)).Play();
            m_PinInputField.TakeFocus();
            // With everything selected, typing replaces the wrong PIN.
            m_PinInputField.SelectAll();
        }
    }

    /// <summary>
    /// When online, the e-mail popup takes the place of this one; otherwise a toast appears and
    /// this popup stays.
    /// </summary>
    private void OnForgotPinClicked() =>
        new EmailVerification(LocalizedTexts.ForgotPinTitle, LocalizedTexts.ForgotPinDesc, UserApi.ResetParentalControl,
            m_OnForgotPasswordContinue).Start();
}
