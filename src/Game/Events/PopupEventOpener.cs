using Starveil.Ui;

namespace Starveil.Events;

/// <summary>A button for a popup that belongs to no event of the server, such as the game of cards. Whoever places it initializes it once.</summary>
public class PopupEventOpener : EventTile
{
    public PopupManager.PopupType m_PopupType { get; init; }

    /// <summary>It opens its popup once.</summary>
    public bool m_DestroyOnOpen { get; init; }

    /// <summary>What stands below the sign.</summary>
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
