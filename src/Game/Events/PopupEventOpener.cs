using Starveil.Ui;

namespace Starveil.Events;

/// <summary>
/// A button for a popup that has no event on the server, such as the card game. Call <see cref="Initialize"/> once after adding it.
/// </summary>
public class PopupEventOpener : EventTile
{
    public PopupManager.PopupType m_PopupType { get; init; }

    /// <summary>Whether the button disappears after it has opened its popup.</summary>
    public bool m_DestroyOnOpen { get; init; }

    /// <summary>The text below the picture.</summary>
    public string m_EventTimeText { get; init; } = "";

    public void Initialize()
    {
        UpdateView();
        OnClick = () =>
        {
            if (m_PopupType != PopupManager.PopupType.UNDEFINED) OpenPopup(m_PopupType);
            if (m_DestroyOnOpen) Destroy();
        };
    }

    public virtual void UpdateView() => m_EventTimeHandler.SetText(m_EventTimeText);
}
