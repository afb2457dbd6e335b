using SkiaSharp;
using Starveil.Characters;
using Starveil.Content;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>How a live event is shown.</summary>
public sealed class EventDataDef
{
    /// <summary>Where an event's button stands at home.</summary>
    public enum EventHomePosition { TOP = 0, RIGHT = 1, LEFT = 2, NONE = 3 }

    /// <summary>The name under which the server runs the event.</summary>
    public string m_TemplateId { get; init; } = "";

    public EVENT_TYPE m_Type { get; init; }

    public TextReference m_NameTID { get; init; } = TextReference.None;

    /// <summary>What there is to do. Task events fill in how many.</summary>
    public TextReference m_DescriptionTID { get; init; } = TextReference.None;

    /// <summary>Takes its place where exactly one is asked for.</summary>
    public TextReference m_DescriptionTID_Alt { get; init; } = TextReference.None;

    /// <summary>What the event is about, on the picture of its popup.</summary>
    public TextReference m_OpeningTID { get; init; } = TextReference.None;

    /// <summary>The event's sign, or who stands for it with the sign before them. A square without ground, which stands on its lower edge.</summary>
    public IPicture? m_BannerImage { get; init; }

    /// <summary>What players collect for it. Events that count pieces show those instead.</summary>
    public IPicture? m_EventCurrencyIcon { get; init; }

    /// <summary>Stands above its rewards, on a ground of its colour.</summary>
    public IPicture? m_RewardsImage { get; init; }

    public SKColor m_Color { get; init; } = SKColors.White;

    /// <summary>The dark ground that its colour stands on.</summary>
    public SKColor m_SecondaryColor { get; init; } = SKColors.White;

    /// <summary>Its colour in light and shade.</summary>
    public Tone Tone => Brush.Tone((uint)m_Color);

    /// <summary>Its popup opens by itself when the event first appears on the home screen, and at every start.</summary>
    public bool m_OpenPopupOnBubbleAppear { get; init; }

    /// <summary>Its button on the home screen; without one it has none.</summary>
    public Template<IHomeEventHandler>? m_EventHandler { get; init; }

    public EventHomePosition m_HomePosition { get; init; } = EventHomePosition.LEFT;

    /// <summary>By which lessons find its button.</summary>
    public TutorialStep.HighlightedElement m_ElementKey { get; init; }

    /// <summary>Opens from its button, and by itself when the event is news.</summary>
    public PopupManager.PopupType m_PopupType { get; init; }

    /// <summary>With which the device calls players back to the event.</summary>
    public IReadOnlyList<EventNotification> m_ScheduledNotifications { get; init; } = [];

    /// <summary>The premium step of a season that brings its jewel.</summary>
    public int m_IndexHighlightedPremiumReward { get; init; }

    /// <summary>The jewel of a season, which belongs to a set that grows by no other way; -1 for none.</summary>
    public int m_HighlightedJewel { get; init; } = -1;

    public bool m_HasExclusiveSet => m_HighlightedJewel >= 0;

    /// <summary>What somebody says when the player comes to a season for the first time.</summary>
    public TutorialConfigMenus? m_BattlepassFirstTimeDialogue { get; init; }

    public IReadOnlyList<BattlepassDialoguesOnClaim> m_BattlepassDialoguesOnClaim { get; init; } = [];

    /// <summary>The page that tells of the season's jewels.</summary>
    public string m_CatalogueUrlCode { get; init; } = "";

    /// <summary>It shows how others do, which nobody knows without a connection.</summary>
    public bool RequiresConnection => m_Type is EVENT_TYPE.ENDLESS_LOOP or EVENT_TYPE.GLOBAL_RANKING;
}

/// <summary>What somebody says when a step of a season is claimed.</summary>
/// <param name="m_Premium">On the side that is bought.</param>
public sealed record BattlepassDialoguesOnClaim(int m_Index, bool m_Premium, TutorialConfigMenus m_Dialogue);

/// <summary>A message of the device. Its texts are given by their ids.</summary>
public sealed record EventNotification(string m_Title, string m_Body, EventNotificationTiming m_Type);

public enum EventNotificationTiming
{
    ONE_DAY_BEFORE_END = 0,
    ONE_HOUR_BEFORE_END = 1,
    ONE_DAY_AFTER_START = 2,
    HALF_WAY_EVENT = 3,
}
