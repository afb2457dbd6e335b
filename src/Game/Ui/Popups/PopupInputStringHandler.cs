using System.Text;

namespace Starveil.Ui;

/// <summary>Asks the player for a line of text. What becomes of it, and when the popup closes, is up to the opener.</summary>
[Popup(PopupManager.PopupType.INPUT_STRING, PopupManager.PopupMemoryMode.PERSISTENT)]
public sealed partial class PopupInputStringHandler : CustomPopupBehaviour
{
    private Action<string, AlertMessage>? m_OnAccept;
    private Action? m_OnClose;

    /// <summary>
    /// Looks at a character that is about to get into the text at a place. Returns what gets in; null refuses it, and the reason can be shown in
    /// the popup's own alert.
    /// </summary>
    public delegate Rune? CharacterValidator(string text, int index, Rune character, AlertMessage alert);

    /// <summary>Called by the opener at every showing.</summary>
    /// <param name="onAccept">Gets the text and the popup's own alert, for a complaint.</param>
    /// <param name="onClose">Called once, however the popup closes.</param>
    /// <param name="weight">How the typed text looks.</param>
    /// <param name="backgroundCloses">A tap beside the popup closes it, if it is closable at all.</param>
    /// <param name="showAskTextInfo">Tells the player beforehand how long the text must be.</param>
    public void Setup(string title, string description, string placeholder, TextKind contentType, int characterLimit, CharacterValidator? characterValidator,
        Action<string, AlertMessage> onAccept, Action? onClose, FontWeight weight, bool backgroundCloses, bool closable, bool showAskTextInfo)
    {
        GetDependencies();
        m_AskTextInfo.Active = showAskTextInfo;
        m_AlertMessage.Setup();
        (m_Paper.Title, m_DescriptionTextLabel.Text) = (title, description);
        (m_InputField.Kind, m_InputField.Limit, m_InputField.Placeholder, m_InputField.Text) = (contentType, characterLimit, placeholder, "");
        m_InputField.Style = m_InputField.Style with { Weight = weight };
        m_InputField.Filter = characterValidator == null ? null : (text, index, character) => characterValidator(text, index, character, m_AlertMessage);
        m_InputField.TakeFocus();
        (m_OnAccept, m_OnClose) = (onAccept, onClose);
        SetClosable(closable);
        m_PopupHandler.m_BackgroundClosesPopup = closable && backgroundCloses;
        SetEnabled();
    }

    public void OnAccept() => m_OnAccept?.Invoke(m_InputField.Text, m_AlertMessage);

    /// <summary>The text is being checked elsewhere.</summary>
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

    /// <summary>Enter does what the button does. After a complaint the player writes on.</summary>
    private void Submit()
    {
        m_AcceptButton.Click();
        if (m_AcceptButton.State == ButtonState.ENABLED && m_PopupHandler.m_CanvasGroup.Interactable) m_InputField.TakeFocus();
    }
}
