/*
 * Reads the event files in events/, hands each event to an EventReader, and then reads the
 * calendar. The calendar comes last because its turns are checked against the events already in
 * the database, and because a turn can refer to the last level. The levels must therefore be read
 * before ReadEvents. A player's game calls ReadEventDefs alone and gets no calendar.
 */
using System.Globalization;

namespace Starveil.Rules;

/// <summary>The live events of events/, which a server runs and players take part in, and the calendar by which they run.</summary>
public sealed partial class RulesContent
{
    private const string Calendar = "calendar.txt";

    private void ReadEvents()
    {
        ReadEventDefs();
        foreach (var line in ContentLine.ReadWhole(PathOf("events", Calendar))) m_Database.m_Calendar.m_Turns.Add(ReadTurn(line));
    }

    private void ReadEventDefs()
    {
        var files = Directory.GetFiles(PathOf("events"), "*.txt").Where(path => Path.GetFileName(path) != Calendar);
        // The ordinal order gives the same list of events on each machine, whatever order the file
        // system returns.
        foreach (string path in files.Order(StringComparer.Ordinal)) ReadEventDefs(path);
    }

    /// <summary>Reads the events of a file. Headings that directly follow one another share the steps below them.</summary>
    private void ReadEventDefs(string path)
    {
        var (headings, steps) = (new List<ContentLine>(), new List<ContentLine>());
        foreach (var line in ContentLine.Read(path))
        {
            // These lines say how an event looks. The game reads them.
            if (line.Skip("shown")) continue;
            // Skip takes the word "event", so that a heading begins with the event's name, as
            // EventReader expects.
            if (!line.Skip("event"))
            {
                steps.Add(headings.Count > 0 ? line : throw line.Error(line.Word("more"), "comes before the first event"));
                continue;
            }
            // A heading after steps closes the group before it. With the lines A, B, step, step,
            // C, the heading C causes A and B to be read with both steps, and then starts a new
            // group.
            if (steps.Count > 0)
            {
                headings.ForEach(heading => new EventReader(this, heading, steps).Read());
                headings.Clear();
                steps.Clear();
            }
            headings.Add(line);
        }
        // No heading follows the last group, so it is read here.
        headings.ForEach(heading => new EventReader(this, heading, steps).Read());
    }

    private EventCalendar.Turn ReadTurn(ContentLine line)
    {
        string word = line.Word("more");
        var (events, every, start, end) = word switch
        {
            "turns" => (line.Word("events"), TimeSpan.FromDays(line.Whole("a number of days")), default(TimeSpan), default(TimeSpan)),
            "week" => (line.Word("an event"), EventCalendar.Week, ReadTimeOfWeek(line), ReadTimeOfWeek(line)),
            _ => throw line.Error(word, "is neither \"turns\" nor \"week\""),
        };
        var templates = events.Split(' ');
        // Yields null when all names are known, and otherwise the first unknown one for the
        // complaint.
        if (templates.FirstOrDefault(id => !m_Database.GetEventDefs().Any(def => def.m_TemplateId == id)) is { } unknown)
        {
            throw line.Error(unknown, "is not an event");
        }

        var keys = new ContentKeys(line);
        // With level=end and 400 as the highest level index, the event opens at 401, past all
        // levels.
        int level = keys.Text("level", "") == "end" ? m_Database.m_Levels.Max(container => container.d.LvlIdx) + 1 : keys.Whole("level", 1);
        // Thursday 12:00 to Sunday 12:00 is 3 days. An end that isn't later than the start wraps
        // round by one interval. Under "turns" both are zero, so the event lasts the whole
        // interval plus "after".
        var lasts = end > start ? end - start : end - start + every + (Hours("after") ?? default);
        var (first, until) = word == "turns" ? ReadPeriod(keys, every) : (EventCalendar.Beginning + start, null);
        var turn = new EventCalendar.Turn(templates, first, until, every, lasts, level, Hours("entry"), Hours("play"));
        keys.RequireAllKnown(word);
        return turn;

        TimeSpan? Hours(string key) => keys.Has(key) ? TimeSpan.FromHours(keys.Whole(key, 0)) : null;
    }

    /// <summary>Reads the period in which events take turns. It must not cut the last event short.</summary>
    private static (DateTimeOffset From, DateTimeOffset? Until) ReadPeriod(ContentKeys keys, TimeSpan every)
    {
        var from = ReadDate(keys, "from") ?? EventCalendar.Beginning;
        if (ReadDate(keys, "until") is not { } until) return (from, null);
        if (until <= from) throw keys.Error("until", "is before the first turn");
        // Rounds up to whole turns: 8 days with turns of 3 days need 3 turns, so the end is day 9
        // and the date is refused.
        var end = from + (Math.Ceiling((until - from) / every) * every);
        return until == end ? (from, until) : throw keys.Error("until", $"cuts an event short, which ends on {end:yyyy-MM-dd}");
    }

    /// <summary>Reads "Thursday 12:00" as the time since Monday.</summary>
    private static TimeSpan ReadTimeOfWeek(ContentLine line)
    {
        // DayOfWeek starts with Sunday as 0. The shift makes Monday 0, Thursday 3 and Sunday 6.
        int day = ((int)line.Name<DayOfWeek>("a day") + 6) % 7;
        string time = line.Word("a time");
        return TimeSpan.TryParseExact(time, @"hh\:mm", CultureInfo.InvariantCulture, out var timeOfDay)
            ? TimeSpan.FromDays(day) + timeOfDay
            : throw line.Error(time, "is not a time like 12:00");
    }
}
