namespace Starveil.Rules;

/// <summary>When live events run. It depends on the time alone, so that servers and tests agree.</summary>
public sealed class EventCalendar
{
    public static readonly TimeSpan Week = TimeSpan.FromDays(7);

    /// <summary>The first day of the calendar, a Monday.</summary>
    public static readonly DateTimeOffset Beginning = new(2025, 1, 6, 0, 0, 0, TimeSpan.Zero);

    public List<Turn> m_Turns = [];

    /// <summary>The events that run at a time.</summary>
    public IEnumerable<Run> RunningAt(DateTimeOffset time)
    {
        foreach (var turn in m_Turns)
        {
            var latest = (int)Math.Floor((time - turn.First) / turn.Every);
            for (int number = latest; number >= 0 && turn.First + (number * turn.Every) + turn.Lasts > time; number--)
            {
                string template = turn.Templates[number % turn.Templates.Count];
                var from = turn.First + (number * turn.Every);
                if (from >= turn.Until) continue;
                // Counted from the beginning of the calendar, so that turns that continue others don't repeat their ids.
                string id = $"{template}-{(int)((from - Beginning) / turn.Every)}";
                yield return new(id, template, turn.Level, from, from + turn.Lasts, from + turn.Entry, turn.Play);
            }
        }
    }

    /// <summary>Events that follow one another.</summary>
    /// <param name="First">When the first event starts.</param>
    /// <param name="Until">No event starts at this time or later. Null if events follow one another forever.</param>
    /// <param name="Level">The level that players must have reached.</param>
    /// <param name="Entry">How long players can still join; null for until the end.</param>
    /// <param name="Play">How long each player has after joining; null for until the end.</param>
    public sealed record Turn(
        IReadOnlyList<string> Templates, DateTimeOffset First, DateTimeOffset? Until, TimeSpan Every, TimeSpan Lasts, int Level, TimeSpan? Entry,
        TimeSpan? Play);

    /// <summary>One event that takes place once.</summary>
    public sealed record Run(
        string Id, string TemplateId, int Level, DateTimeOffset Start, DateTimeOffset End, DateTimeOffset? EntryEnd, TimeSpan? Play);
}
