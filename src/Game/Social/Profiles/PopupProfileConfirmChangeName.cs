/*
 * Shows a chosen name with a warning and a single button that runs the opener's callback. Layout
 * wires the button, the Setup without parameters fills in the texts and enables it, and the Setup
 * with parameters supplies the name and the callback. The popup does not close itself: the opener
 * does that once the callback's work has ended.
 */
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>Asks the player to confirm a new name, because it can be chosen only once.</summary>
[Popup(PopupManager.PopupType.CONFIRM_NEW_NAME, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupProfileConfirmChangeName : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new() { Name = "ThisName", Width = 860, Gap = Space.S };
    private readonly Label m_TextUsername = new()
    {
        Style = TypeScale.Title,
        Color = Palette.Ink,
        IsLiteral = true,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly Label m_Warning = new() { Style = TypeScale.Body, Color = Palette.Ink };
    private readonly Button m_ConfirmButton = new() { Name = "Confirm" };

    private Action? m_OnConfirm;

    /// <summary>Called by the opener at every showing.</summary>
    public void Setup(string name, Action onConfirm) => (m_TextUsername.Text, m_OnConfirm) = (name, onConfirm);

    protected internal override Element Layout(PopupHandler popup)
    {
        m_ConfirmButton.OnClick = () =>
        {
            // Set before the callback runs and not undone here, so the button stays busy until the
            // popup is closed by its opener.
            m_ConfirmButton.State = ButtonState.BUSY;
            // The field is read at the press and not in Layout, so the callback of the latest
            // showing runs.
            m_OnConfirm?.Invoke();
        };
        m_Paper.Rows = [new Hollow { Padding = Space.M, Children = [m_TextUsername] }, m_Warning];
        m_Paper.Foot = new PopupAnswers { Children = [m_ConfirmButton] };
        return m_Paper;
    }

    protected internal override void Setup()
    {
        (m_Paper.Title, m_Warning.Text, m_ConfirmButton.Text) = (SocialTexts.ThisName, SocialTexts.NameOnlyOnce, SocialTexts.KeepName);
        // Clears the busy state that a press in an earlier showing leaves behind.
        m_ConfirmButton.State = ButtonState.ENABLED;
    }
}
