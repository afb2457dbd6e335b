/*
 * Takes a new name from typing to the server's answer. Names typed in the editor or in the
 * separate popup enter through RequestNameChange, and names left behind in a closed editor through
 * SaveAfterClose. Both validate the name and lead to AskToConfirm, whose callback sends it.
 * OnChangeNameResult then closes what is still open, and on success saves the look too.
 */
using Starveil.Net;
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Social;

/// <summary>Changing the name: the player types it here or in a separate popup, confirms it, and the server accepts or refuses it.</summary>
public sealed partial class PopupProfileEditHandler
{
    private const int LongestName = 15;

    private void OpenChangeNamePopup()
    {
        var question = new PopupInputStringHandler.Question(
            LocalizedTexts.ChangeNameTitle, LocalizedTexts.ChangeNameDesc, LocalizedTexts.TypeNewName, TextKind.TEXT, LongestName, RequestNameChange)
        {
            CharacterValidator = ProfileNameValidator.ValidateCharacter,
        };
        Popups.PushPopup(PopupType.INPUT_STRING, onSetup: popup => popup.GetComponent<PopupInputStringHandler>()!.Setup(question));
    }

    private void RequestNameChange(string name, AlertMessage alert)
    {
        if (!ProfileNameValidator.Validate(name, alert)) return;
        // Noted before the push, because afterwards the question is the current popup. It is the
        // popup for typing or the editor itself.
        var typedIn = Popups.GetCurrentPopup();
        Popups.PushPopup(PopupType.CONFIRM_NEW_NAME, onSetup: popup => AskToConfirm(popup, name, typedIn));
    }

    /// <summary>Saves everything for a player who has already left the popup. A typed name still needs to be confirmed.</summary>
    private void SaveAfterClose()
    {
        // Read before SaveChanges, which empties the field.
        var name = HasNameTyped ? m_InputField.Text.ToUpperInvariant() : "";
        SaveChanges();
        if (name.Length > 0 && ProfileNameValidator.Validate(name, alert: null))
            Managers.StartRoutine(Popups.Show(PopupType.CONFIRM_NEW_NAME, popup => AskToConfirm(popup, name, typedIn: null)));
    }

    private void AskToConfirm(PopupHandler question, string name, PopupHandler? typedIn) =>
        question.GetComponent<PopupProfileConfirmChangeName>()!.Setup(name, () =>
        {
            question.SetInput(false);
            Managers.StartRoutine(PlayerApi.ChangeUsername(name, (code, message) => OnChangeNameResult(code, message, question, typedIn)));
        });

    private void OnChangeNameResult(ResponseCode code, string message, PopupHandler question, PopupHandler? typedIn)
    {
        // The answer comes later, so the question may already have been closed.
        if (question.IsOpen) Popups.PopPopup(question, skipAnimation: true);
        if (code != ResponseCode.SUCCESS)
        {
            GameUtils.ShowToast(message);
            return;
        }
        m_PlayerName.Text = TextFormatter.FormatOwnName(useNamelessText: true);
        // Removes both ways to enter a name, as it can be chosen only once. Hiding the column also
        // makes HasNameTyped false, so the accepted name no longer counts as an unsaved change.
        m_ChangeNameButton.Active = m_EditPlayerName.Active = false;
        GameUtils.ShowToast(LocalizedTexts.ChangeNameSuccess);
        // The editor is left out here when the name was typed in it, because SaveAndClose has to
        // save the look before closing it.
        if (typedIn is { IsOpen: true } && typedIn != m_PopupHandler) Popups.PopPopup(typedIn, skipAnimation: true);
        if (m_PopupHandler.IsOpen) SaveAndClose();
    }
}
