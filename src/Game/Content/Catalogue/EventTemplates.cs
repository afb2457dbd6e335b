/*
 * Turns the description of an event's look into the template that the screens use. The constructor
 * only collects the "shown" lines by event, without reading their contents. Find later takes the
 * line for a definition, and Read combines its words and keys with what the definition itself
 * says, such as its type and its premium steps. TypeOf and ButtonOf choose by the class of the
 * definition, while FindFigure and InFrontOf compose the banner. Problems in a look go to the
 * report delegate, and Find then returns a template without a place at home.
 */
using SkiaSharp;
using Starveil.Characters;
using Starveil.Events;
using Starveil.LevelVisuals;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Events.EventDataDef;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Content;

/// <summary>
/// How live events look: the "shown" lines in content/events, each of which is below its event. A faulty line is reported, and its event does not
/// appear at home.
/// </summary>
internal sealed class EventTemplates
{
    // Pixels. Sharp enough for the picture in a popup.
    private const int EdgeOfFigure = 560;

    /// <summary>
    /// By event id. Each line is kept at the position after its first word, where Read continues.
    /// </summary>
    private readonly Dictionary<string, ContentLine> m_Looks = [];
    private readonly Action<string> m_Report;

    public EventTemplates(string folder, Action<string> report)
    {
        m_Report = report;
        foreach (var path in Directory.GetFiles(folder, "*.txt"))
        {
            // Starts anew with each file, so an event never carries over into the next one.
            var id = "";
            foreach (var line in ContentLine.Read(path))
            {
                // Other lines are passed over here. If an event has several "shown" lines, the
                // last one counts.
                if (line.Skip("event")) id = line.Word("a name");
                else if (line.Skip("shown")) m_Looks[id] = line;
            }
        }
    }

    /// <summary>
    /// Needs a definition with a template id. Reading moves the stored line forward, so a second
    /// call for the same id would not start at the sign again.
    /// </summary>
    public EventDataDef Find(EventDefBase definition)
    {
        var id = definition.m_TemplateId!;
        try
        {
            if (m_Looks.TryGetValue(id, out var line)) return Read(line, id, definition);
            m_Report($"Nothing in content/events says how the event {id} is shown.");
        }
        catch (ContentException problem)
        {
            m_Report(problem.Message);
        }
        // Callers get a template even after a problem, so they need no check for null. The
        // position NONE is what keeps the event away from home.
        return new EventDataDef { m_TemplateId = id, m_HomePosition = EventHomePosition.NONE };
    }

    private static EventDataDef Read(ContentLine line, string id, EventDefBase definition)
    {
        // These calls take words from the line in turn: sign, colour, ground, place, popup.
        // Changing their order changes the format of the content files.
        var (sign, color, ground) = (new PiecePicture(line.Name<Sprite>("a sign")), line.Colour(), line.Colour());
        var (place, popup) = (line.Name<EventHomePosition>("a place"), line.Name<PopupManager.PopupType>("a popup"));
        var keys = new ContentKeys(line);
        // The names of the enum's values serve as optional keys. A value of WAKE leads to the ids
        // NOTIFICATIONS/EVENTS/TID_WAKE_TITLE and TID_WAKE_BODY. The query runs only when the list
        // is built in the template below.
        var calls = Enum.GetValues<EventNotificationTiming>().Where(moment => keys.Has($"{moment}"))
            .Select(moment => ($"NOTIFICATIONS/EVENTS/TID_{keys.Text($"{moment}", "")}", moment))
            .Select(call => new EventNotification($"{call.Item1}_TITLE", $"{call.Item1}_BODY", call.moment));
        var premium = (definition as BattlePassEvent.BattlePassDef)?.m_SecondaryProgression;
        // The first premium step that contains a jewel. It is -1 if no step has one, and also if
        // the event is not a battle pass, so premium may only be used without a check where this
        // is 0 or more.
        var jewelStep = premium?.FindIndex(step => step.f.m_Items!.Exists(IsJewel)) ?? -1;

        var template = new EventDataDef
        {
            m_TemplateId = id,
            m_Type = TypeOf(definition),
            m_NameTID = new(definition.m_NameTid!, ""),
            m_DescriptionTID = new(definition.m_DescriptionTid!, ""),
            m_DescriptionTID_Alt = new($"{definition.m_DescriptionTid}_ALT", ""),
            m_OpeningTID = new($"EVENTS/{id.ToUpperInvariant()}/TID_OPENING", ""),
            m_BannerImage = keys.Has("figure") ? InFrontOf(FindFigure(keys), sign) : sign,
            m_EventCurrencyIcon = sign with { Frame = keys.Whole("counted", 0) },
            m_RewardsImage = sign,
            m_Color = color,
            m_SecondaryColor = ground,
            m_EventHandler = ButtonOf(definition, place),
            m_HomePosition = place,
            m_ElementKey = keys.Name("lesson", TutorialStep.HighlightedElement.NONE),
            m_PopupType = popup,
            m_OpenPopupOnBubbleAppear = keys.Has("opens"),
            m_ScheduledNotifications = [.. calls],
            m_IndexHighlightedPremiumReward = jewelStep,
            m_HighlightedJewel = jewelStep < 0 ? -1 : premium![jewelStep].f.m_Items!.Find(IsJewel)!.m_ItemId,
            m_CatalogueUrlCode = keys.Text("page", ""),
            m_BattlepassFirstTimeDialogue = premium == null ? null : MenuLessons.Remark(definition.m_DescriptionTid!, DialogueImage.ONDINE),
            m_BattlepassDialoguesOnClaim = premium == null ? [] :
            [
                new(jewelStep, m_Premium: true, MenuLessons.Remark("SEASONAL_PASSES/SCREEN/TID_JEWEL_TAKEN", DialogueImage.ONDINE)),
                new(premium.Count - 1, m_Premium: false, MenuLessons.Remark("SEASONAL_PASSES/SCREEN/TID_LAST_TAKEN", DialogueImage.CORVIN)),
            ],
        };
        // Has to come after the template is built, because the keys are looked up there, including
        // those of the notifications.
        keys.RequireAllKnown($"look of {id}");
        return template;
    }

    private static bool IsJewel(PurchaseDef.Item item) => item.m_ItemType == Global.ITEM_TYPE.JEWEL;

    /// <summary>
    /// A definition of none of the four listed classes counts as a global ranking.
    /// </summary>
    private static EVENT_TYPE TypeOf(EventDefBase definition) => definition switch
    {
        BattlePassEvent.BattlePassDef => EVENT_TYPE.BATTLEPASS,
        ProgressivePurchaseEvent.ProgressivePurchaseDef => EVENT_TYPE.PROGRESIVE_PURCHASES,
        EndlessLoopEvent.EndlessLoopDef => EVENT_TYPE.ENDLESS_LOOP,
        GenericEvent.GenericEventDef => EVENT_TYPE.SOLO_PROGRESSION,
        _ => EVENT_TYPE.GLOBAL_RANKING,
    };

    /// <summary>
    /// The place matters only for generic events, and the subtype only for rankings, where teams
    /// get a handler of their own. Whatever matches no other arm, battle passes included, gets the
    /// plain home handler.
    /// </summary>
    private static Template<IHomeEventHandler> ButtonOf(EventDefBase definition, EventHomePosition place) => definition switch
    {
        GenericEvent.GenericEventDef when place == EventHomePosition.TOP => new(() => new TopHomeEventHandler()),
        GenericEvent.GenericEventDef => new(() => new HomeTaskEventHandler()),
        RankingEvent.RankingEventDef { m_RankingSubtype: EventDefBase.POOL_TYPE.TEAMS } => new(() => new AutoClaimEventHandler()),
        _ => new(() => new HomeEventHandler()),
    };

    private static Picture FindFigure(ContentKeys keys)
    {
        // An unknown pose throws, which Find turns into a report and a hidden event. The message
        // lists the valid poses.
        var pose = keys.Text("figure", "");
        return Cast.Poses.TryGetValue(pose, out var figure)
            ? figure
            : throw keys.Error("figure", $"is not one of {string.Join(", ", Cast.Poses.Keys)}");
    }

    /// <summary>Draws a figure down to the waist, with the event's sign in front of it.</summary>
    private static PaintedPicture InFrontOf(Picture figure, IPicture sign)
    {
        var person = new FinePicture((canvas, area) =>
        {
            // Fits the width of the figure, not its height, to the height of the area, which is
            // what leaves out the body below the waist.
            canvas.Scale(area.Height / Figure.WIDTH);
            Figure.Draw(canvas, figure);
        }, EdgeOfFigure);
        return new PaintedPicture((canvas, area) =>
        {
            person.Draw(canvas, area);
            // The sign is drawn second to be in front, and its size follows the height of the
            // area. At a height of 500 it is 170 wide and high, reaches 17 beyond the left edge
            // and ends 8.5 above the bottom.
            var size = area.Height * 0.34f;
            sign.Draw(canvas, SKRect.Create(area.Left - size * 0.1f, area.Bottom - size * 1.05f, size, size));
        });
    }
}
