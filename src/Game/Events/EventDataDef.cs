using SkiaSharp;
using Starveil.Content;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>How a live event is shown.</summary>
public sealed class EventDataDef
{
    /// <summary>Where an event's button stands at home.</summary>
    public enum EventHomePosition { TOP = 0, RIGHT = 1, LEFT = 2, NONE = 3 }

    /// <summary>The name under which the server runs the event.</summary>
    public string m_TemplateId { get; init; } = "";

    public TextReference m_NameTID { get; init; } = TextReference.None;

    /// <summary>What players collect for it.</summary>
    public IPicture? m_EventCurrencyIcon { get; init; }

    /// <summary>Stands above its rewards, on a ground of its colour.</summary>
    public CaskelData<IPicture> m_RewardsImage { get; init; } = new();

    public SKColor m_Color { get; init; } = Palette.Info.Base;

    /// <summary>Its popup opens by itself when the event first appears on the home screen, and at every start.</summary>
    public bool m_OpenPopupOnBubbleAppear { get; init; }

    /// <summary>Its button on the home screen; without one it has none.</summary>
    public Template<IHomeEventHandler>? m_EventHandler { get; init; }

    public EventHomePosition m_HomePosition { get; init; } = EventHomePosition.LEFT;

    /// <summary>Opens from its button, and by itself when the event is news.</summary>
    public PopupManager.PopupType m_PopupType { get; init; }

    /// <summary>With which the device calls players back to the event.</summary>
    public IReadOnlyList<EventNotification> m_ScheduledNotifications { get; init; } = [];
}

/// <summary>A message of the device. Its texts are given by their ids.</summary>
public sealed record EventNotification(string m_Title, string m_Body, EventNotificationTiming m_Type);

public enum EventNotificationTiming
{
    ONE_DAY_BEFORE_END = 0,
    ONE_HOUR_BEFORE_END = 1,
    ONE_DAY_AFTER_START = 2,
    HALF_WAY_EVENT = 3,
}
