namespace Starveil.Ui;

/// <summary>Every question and every notice of the game: a title, a text, and up to two answers.</summary>
[Popup(PopupManager.PopupType.CONFIRMATION, PopupManager.PopupMemoryMode.PERSISTENT)]
public partial class PopupConfirmationHandler : CustomPopupBehaviour
{
    private Action? m_OnConfirm;
    private Action? m_OnCancel;
    private bool m_CloseOnConfirm;
    private bool m_BusyOnConfirm;
    private bool m_CloseOnCancel;

    /// <summary>Whether a caller wants to know the player's answer.</summary>
    public bool IsQuestion => m_OnConfirm != null || m_OnCancel != null;

    /// <summary>
    /// Called by the opener at every showing. A button is shown if it is wanted and has a callback. Without a text, it says "Accept" or "Cancel".
    /// Confirming closes the popup before the callback is called, so a callback must open another popup with <see cref="PopupManager.Show"/>.
    /// </summary>
    public void Setup(string title, string description, Action? onConfirm, Action? onCancel, bool showConfirm, bool showCancel, string? confirmText,
        string? cancelText, bool closeOnConfirm, bool busyOnConfirm, bool closeOnCancel)
    {
        GetDependencies();
        m_Paper.Title = title;
        m_DescriptionTextLabel.Text = description;
        (m_OnConfirm, m_OnCancel) = (onConfirm, onCancel);
        m_ConfirmButton.Text = string.IsNullOrEmpty(confirmText) ? LocalizedTexts.Accept : confirmText;
        m_ConfirmButton.Active = showConfirm && onConfirm != null;
        m_CancelButton.Text = string.IsNullOrEmpty(cancelText) ? LocalizedTexts.Cancel : cancelText;
        m_CancelButton.Active = showCancel && onCancel != null;
        m_Answers.Active = m_ConfirmButton.Active || m_CancelButton.Active;
        (m_CloseOnConfirm, m_BusyOnConfirm, m_CloseOnCancel) = (closeOnConfirm, busyOnConfirm, closeOnCancel);
        m_ConfirmButton.State = ButtonState.ENABLED;
        // The cross stands for the answer that has no button.
        SetWayOut(needsCross: onCancel != null ? !m_CancelButton.Active : !m_ConfirmButton.Active, isAwaited: onCancel != null);
    }

    public void Confirm()
    {
        if (m_CloseOnConfirm) m_PopupHandler.ClosePopup();
        if (m_BusyOnConfirm) m_ConfirmButton.State = ButtonState.BUSY;
        m_OnConfirm?.Invoke();
    }

    /// <summary>Called by the button and by the cross.</summary>
    public void Cancel()
    {
        if (m_CloseOnCancel) m_PopupHandler.ClosePopup();
        m_OnCancel?.Invoke();
    }

    /// <summary>
    /// Decides whether the player may leave without an answer. A tap beside the popup is not an answer, so it must not close a popup if a caller
    /// waits for one.
    /// </summary>
    protected virtual void SetWayOut(bool needsCross, bool isAwaited) => m_PopupHandler.m_BackgroundClosesPopup = !isAwaited;
}

/// <summary>A question with a picture: whether to leave the team whose logo it shows.</summary>
[Popup(PopupManager.PopupType.POPUP_LEAVE_TEAM, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupConfirmationWithImageHandler : PopupConfirmationHandler
{
    /// <summary>Call this after the set-up.</summary>
    public void SetImage(IPicture? image) => m_Image.Picture = image;
}
