using System.Text;
using Starveil.Net;
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Settings;

/// <summary>
/// Makes sure that a parent sets the PIN: asks for an e-mail address, has a code sent there, and continues to the new PIN with that code.
/// </summary>
internal sealed class EmailVerification(string title, string description,
    Func<string, Action<ResponseCode, string>, IEnumerator> sendCode, Action onPinSet)
{
    private const int LongestEmail = 100, LengthOfCode = 5;

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static PopupManager Popups => Managers.m_PopupManager;

    /// <summary>Starts in place of the popup that is open.</summary>
    public void Start()
    {
        if (Managers.IsOnline()) Popups.PopAndPushPopup(PopupType.INPUT_STRING, onSetup: AskForEmail);
        else GameUtils.ShowToast(LocalizedTexts.OnlineRequired);
    }

    private void AskForEmail(PopupHandler popup) => popup.GetComponent<PopupInputStringHandler>()!.Setup(
        new(title, description, LocalizedTexts.TypeEmail, TextKind.EMAIL, LongestEmail, OnEmailAccepted));

    private void OnEmailAccepted(string email, AlertMessage alert)
    {
        if (!InputValidator.ValidateEmail(email, alert)) return;
        Managers.StartRoutine(sendCode(email, OnCodeSent));
        var where = PersistentManagers.m_SVRequestsManager.HomeServer switch
        {
            null => Texts.Fill(LocalizedTexts.VerifyEmailDesc, Markup.Escape(email)),
            // Only name the folder while there is no PIN yet. Later, a child could look there for a way round it.
            var home when !PopupParentalControlHandler.HasPin => Texts.Fill(LocalizedTexts.VerifyEmailAtHome, Markup.Escape(home.MailFolder)),
            _ => LocalizedTexts.VerifyEmailAgainAtHome,
        };
        var question = new PopupInputStringHandler.Question(
            LocalizedTexts.VerifyEmailTitle, where, LocalizedTexts.VerifyEmailPlaceholder, TextKind.TEXT, LengthOfCode, OnCodeAccepted)
        {
            CharacterValidator = (_, _, character, _) => Rune.ToUpperInvariant(character),
            Weight = FontWeight.BOLD,
            BackgroundCloses = false,
        };
        Popups.PushPopup(PopupType.INPUT_STRING, onSetup: popup => popup.GetComponent<PopupInputStringHandler>()!.Setup(question));
    }

    /// <summary>Tells the player if no e-mail will come.</summary>
    private static void OnCodeSent(ResponseCode result, string message)
    {
        Log.Info($"Parental control requested: {result}");
        if (result != ResponseCode.SUCCESS) GameUtils.ShowToast(message);
    }

    private void OnCodeAccepted(string code, AlertMessage alert)
    {
        if (InputValidator.ValidateVerificationCode(code, alert))
            Popups.PopAndPushPopup(PopupType.SET_PIN, onSetup: popup => popup.GetComponent<PopupSetPinHandler>()!.Setup(code, onPinSet));
    }
}
