namespace Starveil.Rules;

/// <summary>When live events run. It depends on the time alone, so that servers and tests agree.</summary>
public sealed class EventCalendar
{
    public static readonly TimeSpan Week = TimeSpan.FromDays(7);

    /// <summary>A Monday, from which all turns are counted.</summary>
    private static readonly DateTimeOffset Beginning = new(2025, 1, 6, 0, 0, 0, TimeSpan.Zero);

    public List<Turn> m_Turns = [];

    /// <summary>The events that run at a time.</summary>
    public IEnumerable<Run> RunningAt(DateTimeOffset time)
    {
        foreach (var turn in m_Turns)
        {
            var start = Beginning + turn.First;
            var latest = (int)Math.Floor((time - start) / turn.Every);
            for (int number = latest; number >= 0 && start + (number * turn.Every) + turn.Lasts > time; number--)
            {
                string template = turn.Templates[number % turn.Templates.Count];
                var from = start + (number * turn.Every);
                yield return new($"{template}-{number}", template, turn.Level, from, from + turn.Lasts, from + turn.Entry, turn.Play);
            }
        }
    }

    /// <summary>Events that follow one another for ever.</summary>
    /// <param name="Level">The level that players must have reached.</param>
    /// <param name="Entry">How long players can still join; null for until the end.</param>
    /// <param name="Play">How long each player has after joining; null for until the end.</param>
    public sealed record Turn(
        IReadOnlyList<string> Templates, TimeSpan First, TimeSpan Every, TimeSpan Lasts, int Level, TimeSpan? Entry, TimeSpan? Play);

    /// <summary>One event that takes place once.</summary>
    public sealed record Run(
        string Id, string TemplateId, int Level, DateTimeOffset Start, DateTimeOffset End, DateTimeOffset? EntryEnd, TimeSpan? Play);
}
