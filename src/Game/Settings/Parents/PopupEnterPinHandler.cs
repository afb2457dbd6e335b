using System.Security.Cryptography;
using System.Text;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>Asks for the PIN before parents' switches, or before a purchase that they have forbidden. After too many wrong ones the player has to wait.</summary>
[Popup(PopupManager.PopupType.ENTER_PARENTAL_CONTROL_PIN, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupEnterPinHandler : CustomPopupBehaviour
{
    private const int m_MaxAttempts = 5;
    private const float m_CooldownDuration = 60;

    private readonly PopupPaper m_Paper = new() { Anchors = Anchors.Point(0.5f, 0.37f), Width = 860 };
    private readonly Label m_DescriptionLabel = new() { Color = Palette.Ink };
    private readonly TextField m_PinInputField = new() { Name = "Pin", Kind = TextKind.PIN, Limit = PopupSetPinHandler.PIN_LENGTH, Height = 116 };
    private readonly Button m_ForgotButton = new() { Name = "Forgot", Tone = Palette.Calm, Style = TypeScale.Label, Height = 88, AlignX = Align.CENTER };
    private readonly Button m_ContinueButton = new() { Name = "Continue" };

    private int m_Attempts;
    private Routine? m_Cooldown;
    private bool m_PopOnSuccess;
    private Action m_OnContinue = () => { };
    private Action m_OnForgotPasswordContinue = () => { };

    public enum PinPopupMode { DEFAULT = 0, PURCHASE = 1 }

    /// <summary>Called by the opener.</summary>
    /// <param name="onForgotPasswordContinue">The PIN was forgotten, and a new one has taken its place.</param>
    /// <param name="popOnSuccess">Closes the popup before it goes on.</param>
    public void Setup(PinPopupMode mode, Action onContinue, Action onForgotPasswordContinue, bool popOnSuccess)
    {
        (m_Paper.Title, m_DescriptionLabel.Text) = mode == PinPopupMode.PURCHASE
            ? (LocalizedTexts.ParentalControlTitle, LocalizedTexts.EnterPinPurchaseDesc)
            : (LocalizedTexts.EnterPinTitle, LocalizedTexts.EnterPinDesc);
        (m_OnContinue, m_OnForgotPasswordContinue, m_PopOnSuccess) = (onContinue, onForgotPasswordContinue, popOnSuccess);
    }

    /// <summary>How the server keeps a PIN.</summary>
    public static string GenerateSha512(string text) => text.Length == 0 ? "" : Convert.ToHexStringLower(SHA512.HashData(Encoding.UTF8.GetBytes(text)));

    protected internal override Element Layout(PopupHandler popup)
    {
        (m_ContinueButton.OnClick, m_ForgotButton.OnClick, m_PinInputField.OnSubmit) = (OnContinueClicked, OnForgotPinClicked, _ => OnContinueClicked());
        m_Paper.Rows = [m_DescriptionLabel, m_PinInputField, m_ForgotButton];
        m_Paper.Foot = new PopupAnswers { Children = [m_ContinueButton] };
        return m_Paper;
    }

    protected internal override void Setup()
    {
        m_Cooldown = null;
        m_Attempts = 0;
        m_PinInputField.Text = "";
        m_PinInputField.TakeFocus();
        (m_ContinueButton.Text, m_ForgotButton.Text) = (LocalizedTexts.Continue, LocalizedTexts.ForgotPinTitle);
    }

    protected internal override bool OnClose()
    {
        m_Cooldown?.Stop();
        return base.OnClose();
    }

    private void OnContinueClicked()
    {
        if (m_Cooldown is { IsDone: false })
        {
            GameUtils.ShowToast(LocalizedTexts.PinTooManyAttempts);
        }
        else if (GenerateSha512(m_PinInputField.Text) == GameUtils.PlayerLocalState.m_ParentalControlPinHash)
        {
            if (m_PopOnSuccess) m_PopupHandler.ClosePopup();
            m_OnContinue();
        }
        else if (++m_Attempts < m_MaxAttempts)
        {
            GameUtils.ShowToast(LocalizedTexts.PinIncorrect);
        }
        else
        {
            GameUtils.ShowToast(LocalizedTexts.PinTooManyAttempts);
            m_Cooldown = StartRoutine(Cooldown());
        }
    }

    private IEnumerator Cooldown()
    {
        yield return Wait.RealSeconds(m_CooldownDuration);
        m_Attempts = 0;
    }

    private void OnForgotPinClicked() =>
        new EmailVerification(LocalizedTexts.ForgotPinTitle, LocalizedTexts.ForgotPinDesc, UserApi.ResetParentalControl, m_OnForgotPasswordContinue).Start();
}
