using System.Text;

namespace Starveil.Ui;

/// <summary>Asks the player for a line of text. The opener decides what to do with it, and when the popup closes.</summary>
[Popup(PopupManager.PopupType.INPUT_STRING, PopupManager.PopupMemoryMode.PERSISTENT)]
public sealed partial class PopupInputStringHandler : CustomPopupBehaviour
{
    private Action<string, AlertMessage>? m_OnAccept;
    private Action? m_OnClose;

    /// <summary>
    /// Checks a character that is about to be inserted into the text. Returns what to insert, or null to refuse the character. The reason can be
    /// shown in the popup's own alert.
    /// </summary>
    public delegate Rune? CharacterValidator(string text, int index, Rune character, AlertMessage alert);

    /// <summary>Called by the opener at every showing.</summary>
    public void Setup(Question question)
    {
        GetDependencies();
        m_AskTextInfo.Active = question.ShowAskTextInfo;
        m_AlertMessage.Setup();
        (m_Paper.Title, m_DescriptionTextLabel.Text) = (question.Title, question.Description);
        (m_InputField.Kind, m_InputField.Limit, m_InputField.Placeholder, m_InputField.Text) =
            (question.ContentType, question.CharacterLimit, question.Placeholder, "");
        m_InputField.Style = m_InputField.Style with { Weight = question.Weight };
        m_InputField.Filter = question.CharacterValidator is { } validate
            ? (text, index, character) => validate(text, index, character, m_AlertMessage)
            : null;
        m_InputField.TakeFocus();
        (m_OnAccept, m_OnClose) = (question.OnAccept, question.OnClose);
        SetClosable(question.Closable);
        m_PopupHandler.m_BackgroundClosesPopup = question.Closable && question.BackgroundCloses;
        SetEnabled();
    }

    /// <summary>Passes the text to the opener. After an error message, the player can continue typing.</summary>
    public void OnAccept()
    {
        m_OnAccept?.Invoke(m_InputField.Text, m_AlertMessage);
        if (m_AcceptButton.State == ButtonState.ENABLED && m_PopupHandler.m_CanvasGroup.Interactable) m_InputField.TakeFocus();
    }

    /// <summary>Call this while the text is being checked elsewhere.</summary>
    public void SetBusy() => m_AcceptButton.State = ButtonState.BUSY;

    public void SetEnabled() => m_AcceptButton.State = ButtonState.ENABLED;

    public void SetClosable(bool value) => m_PopupHandler.SetClosable(value);

    protected internal override bool OnClose()
    {
        var onClose = m_OnClose;
        m_OnClose = null;
        onClose?.Invoke();
        return true;
    }

    /// <param name="OnAccept">Gets the text, and the popup's own alert for an error message.</param>
    public sealed record Question(string Title, string Description, string Placeholder, TextKind ContentType, int CharacterLimit,
        Action<string, AlertMessage> OnAccept)
    {
        public CharacterValidator? CharacterValidator { get; init; }

        /// <summary>Called once, however the popup closes.</summary>
        public Action? OnClose { get; init; }

        /// <summary>The weight of the typed text.</summary>
        public FontWeight Weight { get; init; } = FontWeight.REGULAR;

        public bool Closable { get; init; } = true;

        /// <summary>Whether a tap beside the popup closes it, if it can be closed at all.</summary>
        public bool BackgroundCloses { get; init; } = true;

        /// <summary>Whether to tell the player beforehand how long the text must be.</summary>
        public bool ShowAskTextInfo { get; init; }
    }
}
