using System.Globalization;
using static Starveil.Net.TeamApi;
using static Starveil.Net.TeamApi.TeamEvent;

namespace Starveil.Backend.Town;

/// <summary>
/// What the townspeople of one team say in its chat: two or three lines a day, each from a townsperson whom it suits, in the hour when they play. No
/// line is repeated within weeks, and no townsperson replies to another. Everything depends only on the team's id and the day.
/// </summary>
internal sealed class TownSpeech
{
    private const int DaysOfSeason = 28, DaysBetween = 3, MorningHour = 8, EveningHour = 21, SecondsOfHour = 3600;
    private static readonly DateTime Beginning = new(2025, 1, 6);
    private static readonly TimeSpan EndOfContest = TimeSpan.FromHours(18);

    /// <summary>Each of these comes up every third day, but not all on the same day.</summary>
    private static readonly Occasion[] Usual = [Occasion.MORNING, Occasion.WON, Occasion.EVENING, Occasion.LOST, Occasion.JEWEL];

    private readonly Team m_Team;
    private readonly List<Townsperson> m_People;
    private readonly Dictionary<string, int> m_Levels;
    private readonly List<TownLine> m_Lines;

    /// <summary>Keeps teams from all saying the same on the same day.</summary>
    private readonly int m_Offset;

    /// <param name="people">The townspeople among the members.</param>
    public TownSpeech(Team team, List<Profile> people)
    {
        m_Team = team;
        var townspeople = people.Select(profile => TownContent.FindPerson(profile.uId!)).OfType<Townsperson>();
        m_People = [.. townspeople.OrderBy(person => person.Id, StringComparer.Ordinal)];
        m_Levels = people.ToDictionary(profile => profile.uId!, profile => profile.level);
        m_Lines = TownContent.GetLines(TownContent.Teams.Find(other => other.Id == team.id)?.Language ?? TownContent.GetLanguage(team.location));
        m_Offset = Chance.Below(1000, team.id);
    }

    /// <summary>Returns everything that is said on a day, in UTC, and the day's request for lives.</summary>
    public IEnumerable<TeamEvent> OfDay(DateTime date)
    {
        if (m_People.Count == 0) yield break;
        var day = (int)(date - Beginning).TotalDays;
        var count = day + m_Offset;
        for (var i = 0; i < Usual.Length; i++)
            if ((count + i) % DaysBetween == 0) yield return Say(Usual[i], date, (count + i) / DaysBetween);
        if (count % DaysBetween != 0) yield return Say(Occasion.ANYTHING, date, (count / DaysBetween * 2) + (count % DaysBetween) - 1);
        if (date.DayOfWeek == DayOfWeek.Saturday) yield return Say(Occasion.WEEKEND, date, day / 7);
        if (date.DayOfWeek == DayOfWeek.Friday) yield return Say(Occasion.CONTEST, date, day / 7, EndOfContest);
        if (day % DaysOfSeason == 0) yield return Say(Occasion.SEASON, date, day / DaysOfSeason);

        var asker = m_People[Chance.Below(m_People.Count, m_Team.id, $"{day}", "lives")];
        var request = Write($"lives-{day}", asker, At(asker, asker.Hour, date, "lives"), TeamEventType.REQUEST_LIVES, words: null);
        // Some townspeople have helped before any player could.
        var helpers = Chance.Shuffle(m_People.Where(mate => mate != asker), mate => mate.Id, $"{day}");
        request.memberIds = [.. helpers.Take(Chance.Below(MAX_COUNTER - 1, m_Team.id, $"{day}", "help")).Select(mate => mate.Id)];
        request.counter = request.memberIds.Count;
        yield return request;
    }

    /// <summary>
    /// Returns an answer to something that a player has done; null if the team has no townspeople. All answers of the same three days have the same
    /// id, so that only one of them is added.
    /// </summary>
    public TeamEvent? Answer(Occasion occasion, DateTimeOffset now)
    {
        if (m_People.Count == 0) return null;
        var turn = ((int)(now.UtcDateTime - Beginning).TotalDays + m_Offset) / DaysBetween;
        var line = Choose(occasion, turn);
        return Write($"{occasion}-{turn}", ChooseSpeaker(line, $"{turn}"), now, TeamEventType.MESSAGE, line.Words);
    }

    /// <param name="turn">Which of the lines for the occasion to use.</param>
    /// <param name="notBefore">The earliest time of the day. If the townsperson plays earlier than that, they say it a day later.</param>
    private TeamEvent Say(Occasion occasion, DateTime date, int turn, TimeSpan notBefore = default)
    {
        var line = Choose(occasion, turn);
        var speaker = ChooseSpeaker(line, $"{date:d}");
        var hour = occasion switch
        {
            Occasion.MORNING => speaker.Hour is >= 5 and < 11 ? speaker.Hour : MorningHour,
            Occasion.EVENING => speaker.Hour is >= 18 or < 2 ? speaker.Hour : EveningHour,
            _ => speaker.Hour,
        };
        var at = At(speaker, hour, date, $"{occasion}");
        if (at - date < notBefore) at = at.AddDays(1);
        return Write($"{occasion}-{date:yyyyMMdd}", speaker, at, TeamEventType.MESSAGE, line.Words);
    }

    /// <summary>Returns a moment within an hour of the day. Otherwise, all messages would be written exactly on the hour.</summary>
    private static DateTimeOffset At(Townsperson person, double hour, DateTime date, string occasion) =>
        person.Strikes(hour, date).AddSeconds(Chance.Below(SecondsOfHour, person.Id, $"{date:yyyyMMdd}", occasion));

    /// <param name="turn">Which of the lines to use. Negative if the clock is years behind.</param>
    private TownLine Choose(Occasion occasion, int turn)
    {
        var lines = Chance.Shuffle(m_Lines.Where(line => line.Occasion == occasion), line => line.Words, m_Team.id);
        return lines[Math.Abs(turn % lines.Count)];
    }

    private Townsperson ChooseSpeaker(TownLine line, string when)
    {
        List<Townsperson> suited =
        [
            .. m_People.Where(person => (line.Temper == Temper.ANY || line.Temper == person.Temper)
                && !(person.HasArrived && line.Occasion is Occasion.WON or Occasion.LOST)),
        ];
        if (suited.Count == 0) suited = m_People;
        return suited[Chance.Below(suited.Count, m_Team.id, when, $"{line.Occasion}")];
    }

    private TeamEvent Write(string id, Townsperson speaker, DateTimeOffset at, TeamEventType type, string? words) => new()
    {
        id = $"{Townsperson.PREFIX}{id}".ToLowerInvariant(),
        creationTime = at,
        type = type,
        userId = speaker.Id,
        teamId = m_Team.id,
        content = words == null ? null : string.Format(CultureInfo.InvariantCulture, words, m_Levels[speaker.Id]),
        memberIds = [],
    };
}
