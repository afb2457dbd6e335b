using SkiaSharp;
using Starveil.Characters;
using Starveil.Content;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>How a live event is shown.</summary>
public sealed class EventDataDef
{
    /// <summary>The place of an event's button on the home screen.</summary>
    public enum EventHomePosition { TOP = 0, RIGHT = 1, LEFT = 2, NONE = 3 }

    /// <summary>The name under which the server runs the event.</summary>
    public string m_TemplateId { get; init; } = "";

    public EVENT_TYPE m_Type { get; init; }

    public TextReference m_NameTID { get; init; } = TextReference.None;

    /// <summary>What the player has to do. Task events fill in the amount.</summary>
    public TextReference m_DescriptionTID { get; init; } = TextReference.None;

    /// <summary>Replaces <see cref="m_DescriptionTID"/> if the amount is 1.</summary>
    public TextReference m_DescriptionTID_Alt { get; init; } = TextReference.None;

    /// <summary>What the event is about, for the banner of its popup.</summary>
    public TextReference m_OpeningTID { get; init; } = TextReference.None;

    /// <summary>
    /// The event's icon, or a character with the icon in front of them. A square picture with a transparent background, which touches its lower edge.
    /// </summary>
    public IPicture? m_BannerImage { get; init; }

    /// <summary>The icon of what players collect. Events that count pieces show the piece instead.</summary>
    public IPicture? m_EventCurrencyIcon { get; init; }

    /// <summary>The picture above the event's rewards, on a background in its colour.</summary>
    public IPicture? m_RewardsImage { get; init; }

    public SKColor m_Color { get; init; } = SKColors.White;

    /// <summary>The dark background that goes with the event's colour.</summary>
    public SKColor m_SecondaryColor { get; init; } = SKColors.White;

    /// <summary>The event's colour with its lighter and darker shade.</summary>
    public Tone Tone => Brush.Tone((uint)m_Color);

    /// <summary>Whether the popup opens automatically when the event first appears on the home screen, and at every start.</summary>
    public bool m_OpenPopupOnBubbleAppear { get; init; }

    /// <summary>Creates the event's button on the home screen; null for no button.</summary>
    public Template<IHomeEventHandler>? m_EventHandler { get; init; }

    public EventHomePosition m_HomePosition { get; init; } = EventHomePosition.LEFT;

    /// <summary>The key by which lessons find the event's button.</summary>
    public TutorialStep.HighlightedElement m_ElementKey { get; init; }

    /// <summary>The popup that the button opens. It also opens automatically when the event is new.</summary>
    public PopupManager.PopupType m_PopupType { get; init; }

    /// <summary>The notifications with which the device calls players back to the event.</summary>
    public IReadOnlyList<EventNotification> m_ScheduledNotifications { get; init; } = [];

    /// <summary>The index of the premium step that gives the jewel of the season.</summary>
    public int m_IndexHighlightedPremiumReward { get; init; }

    /// <summary>The jewel of a season; -1 for none. Its set only gets new jewels from seasons.</summary>
    public int m_HighlightedJewel { get; init; } = -1;

    public bool m_HasExclusiveSet => m_HighlightedJewel >= 0;

    /// <summary>The dialogue when the player opens a season for the first time.</summary>
    public TutorialConfigMenus? m_BattlepassFirstTimeDialogue { get; init; }

    public IReadOnlyList<BattlepassDialoguesOnClaim> m_BattlepassDialoguesOnClaim { get; init; } = [];

    /// <summary>The season's code in the address of the page about its jewels.</summary>
    public string m_CatalogueUrlCode { get; init; } = "";

    /// <summary>Whether the event needs a connection, because it shows how other players are doing.</summary>
    public bool RequiresConnection => m_Type is EVENT_TYPE.ENDLESS_LOOP or EVENT_TYPE.GLOBAL_RANKING;
}

/// <summary>A dialogue that follows when the player claims a step of a season.</summary>
/// <param name="m_Premium">Whether the step is on the premium side.</param>
public sealed record BattlepassDialoguesOnClaim(int m_Index, bool m_Premium, TutorialConfigMenus m_Dialogue);

/// <summary>A notification on the device. Its texts are given by their ids.</summary>
public sealed record EventNotification(string m_Title, string m_Body, EventNotificationTiming m_Type);

public enum EventNotificationTiming
{
    ONE_DAY_BEFORE_END = 0,
    ONE_HOUR_BEFORE_END = 1,
    ONE_DAY_AFTER_START = 2,
    HALF_WAY_EVENT = 3,
}
