using System.Globalization;
using Condition = Starveil.Rules.GameplayProgressiveEventDefBase.CONDITION_TYPE;
using Track = System.Collections.Generic.List<Starveil.Rules.Level.Pair<Starveil.Rules.PurchaseDef, int>>;

namespace Starveil.Rules;

/// <summary>The live events of events/, which a server runs and players take part in.</summary>
public sealed partial class RulesContent
{
    private const string Calendar = "calendar.txt";

    private void ReadEvents()
    {
        string folder = PathOf("events");
        foreach (string path in Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal).Where(path => Path.GetFileName(path) != Calendar))
        {
            ReadEvents(path);
        }
        foreach (var line in ContentLine.Read(Path.Combine(folder, Calendar)))
        {
            m_Database.m_Calendar.m_Turns.Add(ReadTurn(line));
        }
    }

    /// <summary>Events that stand one below the other share the steps that follow.</summary>
    private void ReadEvents(string path)
    {
        var (events, steps) = (new List<ContentLine>(), new List<ContentLine>());
        foreach (var line in ContentLine.Read(path))
        {
            if (!line.Skip("event"))
            {
                steps.Add(line);
            }
            else
            {
                if (steps.Count > 0)
                {
                    events.ForEach(e => ReadEvent(e, steps));
                    events.Clear();
                    steps.Clear();
                }
                events.Add(line);
            }
        }
        events.ForEach(e => ReadEvent(e, steps));
    }

    private void ReadEvent(ContentLine line, List<ContentLine> steps)
    {
        var (id, type) = (line.Word("a name"), line.Name<EVENT_TYPE>("a kind"));
        var condition = type == EVENT_TYPE.PROGRESIVE_PURCHASES ? default : line.Name<Condition>("what counts");
        var keys = new ContentKeys(line);
        var numbers = new Dictionary<string, string> { ["#look"] = $"#{keys.Text("look", "")}", ["#jewel"] = $"#{keys.Text("jewel", "")}" };
        List<ContentLine> lines = [.. steps.Select(step => step.With(numbers))];
        switch (type)
        {
            case EVENT_TYPE.SOLO_PROGRESSION:
                m_Database.m_GenericEvents.Add(Describe(new GenericEvent.GenericEventDef { m_Stackable = true, m_MainProgression = ReadTrack("step", "m") }));
                break;
            case EVENT_TYPE.GLOBAL_RANKING:
                m_Database.m_RankingEvents.Add(Describe(new RankingEvent.RankingEventDef
                {
                    m_RankingSubtype = keys.Name("pool", EventDefBase.POOL_TYPE.SINGLE),
                    m_PoolSize = keys.Whole("places", 0),
                    m_Rewards = ReadTrack("places", "m"),
                    m_SecondaryRewards = ReadTrack("step", "s"),
                }));
                break;
            case EVENT_TYPE.BATTLEPASS:
                m_Database.m_BattlePassEvents.Add(Describe(ReadPass()));
                break;
            case EVENT_TYPE.PROGRESIVE_PURCHASES:
                m_Database.m_ProgressivePurchaseEvents.Add(Name(new ProgressivePurchaseEvent.ProgressivePurchaseDef
                {
                    m_MainProgression = [.. lines.Select(step => new Level.Pair<PurchaseDef, int>(ReadSlot(step), 1))],
                }));
                break;
            case EVENT_TYPE.ENDLESS_LOOP:
                m_Database.m_EndlessLoopEvents.Add(Describe(new EndlessLoopEvent.EndlessLoopDef
                {
                    m_Levels = LastLevels(keys.Whole("levels", 0)),
                    m_Rewards = ReadTrack("places", "m"),
                }));
                break;
            default:
                throw line.Error($"{type}", "has no definition");
        }
        keys.RequireAllKnown($"event {id}");
        if (lines.Find(step => !step.AtEnd) is { } stray)
        {
            throw stray.Error(stray.Word("more"), $"means nothing to the event {id}");
        }

        T Name<T>(T def) where T : EventDefBase
        {
            def.m_TemplateId = id;
            def.m_NameTid = $"EVENTS/{id.ToUpperInvariant()}/TID_NAME";
            def.m_DescriptionTid = $"EVENTS/{id.ToUpperInvariant()}/TID_DESC";
            return At(line, def);
        }

        T Describe<T>(T def) where T : GameplayProgressiveEventDefBase
        {
            (def.m_ConditionType, def.m_PieceId) = (condition, keys.Whole("piece", 0));
            return Name(def);
        }

        Track ReadTrack(string word, string letter)
        {
            var track = new Track();
            foreach (var step in lines.Where(step => step.Skip(word)))
            {
                AddStep(track, step, $"{id}_{letter}{track.Count}", Global.SOURCE_TYPE.EVENT);
            }
            return track;
        }

        // Each step has a free and a premium reward. The first premium reward is what the premium purchase itself brings.
        BattlePassEvent.BattlePassDef ReadPass()
        {
            var free = ReadTrack("step", "m");
            var premium = new Track();
            foreach (var (step, reached) in lines.Zip(free))
            {
                var reward = new PurchaseDef { m_Id = $"{id}_s{premium.Count}", m_Items = step.ReadItems(), m_Source = Free(Global.SOURCE_TYPE.EVENT) };
                premium.Add(new(At(step, reward), reached.s));
            }

            string purchase = keys.Text("premium", "");
            AddPurchase(line, purchase, Money(keys.Number("price", 0)), premium.Count > 0 ? premium[0].f.m_Items! : []);
            return new() { m_Stackable = true, m_PremiumPurchaseId = purchase, m_MainProgression = free, m_SecondaryProgression = premium };
        }
    }

    /// <summary>A slot that is sold puts an empty purchase into the catalogue: what the player gets is claimed from the slot.</summary>
    private PurchaseDef ReadSlot(ContentLine line)
    {
        var (id, source) = ("", Free(Global.SOURCE_TYPE.EVENT));
        if (line.Skip("sold"))
        {
            (id, source) = (line.Word("a name"), Money(line.Number("a price")));
            AddPurchase(line, id, source, []);
        }
        else
        {
            line.Expect("free");
        }
        return At(line, new PurchaseDef { m_Id = id, m_Source = source, m_Items = ReadGrant(line) });
    }

    /// <summary>The last levels of the game without the hardest ones and those that can not be lost.</summary>
    private List<int> LastLevels(int count) =>
    [
        .. m_Database.m_Levels.Select(container => container.d).Where(level => !level.isB && level.d != Level.DIFFICULTY.SUPER_DIFFICULT)
            .Select(level => level.LvlIdx).Order().TakeLast(count),
    ];

    private EventCalendar.Turn ReadTurn(ContentLine line)
    {
        string word = line.Word("more");
        var (events, every, first, until) = word switch
        {
            "turns" => (line.Word("events"), TimeSpan.FromDays(line.Whole("a number of days")), default(TimeSpan), default(TimeSpan)),
            "week" => (line.Word("an event"), EventCalendar.Week, ReadTimeOfWeek(line), ReadTimeOfWeek(line)),
            _ => throw line.Error(word, "is neither \"turns\" nor \"week\""),
        };
        var templates = events.Split(' ');
        if (templates.FirstOrDefault(id => !m_Database.GetEventDefs().Any(def => def.m_TemplateId == id)) is { } unknown)
        {
            throw line.Error(unknown, "is no event");
        }

        var keys = new ContentKeys(line);
        var turn = new EventCalendar.Turn(
            templates, first, every, until > first ? until - first : until - first + every + TimeSpan.FromHours(keys.Whole("after", 0)),
            keys.Whole("level", 1), Hours("entry"), Hours("play"));
        keys.RequireAllKnown(word);
        return turn;

        TimeSpan? Hours(string key) => keys.Has(key) ? TimeSpan.FromHours(keys.Whole(key, 0)) : null;
    }

    /// <summary>Reads "Thursday 12:00" as the time since Monday.</summary>
    private static TimeSpan ReadTimeOfWeek(ContentLine line)
    {
        int day = ((int)line.Name<DayOfWeek>("a day") + 6) % 7;
        string time = line.Word("a time");
        return TimeSpan.TryParseExact(time, @"hh\:mm", CultureInfo.InvariantCulture, out var timeOfDay)
            ? TimeSpan.FromDays(day) + timeOfDay
            : throw line.Error(time, "is not a time like 12:00");
    }

    private static ShopSource Money(float price) =>
        new() { m_SourceType = Global.SOURCE_TYPE.EVENT, m_CurrencyType = Global.CURRENCY_TYPE.MONEY, m_Price = price };
}
