namespace Starveil.Backend.Town;

/// <summary>
/// Whom of the town a player meets in a week: a quarter of all, another one each week, so that nobody comes back within four weeks. Contests take
/// their rivals from the top, and the rest would like to be friends.
/// </summary>
internal static class FacesOfWeek
{
    private const int Hands = 4, Rivals = 33;
    private static readonly DateTime Beginning = new(2025, 1, 6);

    /// <summary>Those who have won every level meet each other, week after week.</summary>
    public static List<Townsperson> Arrived { get; } = TownContent.People.FindAll(person => person.HasArrived);

    public static IEnumerable<Townsperson> ForContests(string player, DateTimeOffset now) => Of(player, now).Take(Rivals);

    public static IEnumerable<Townsperson> ForFriendship(string player, DateTimeOffset now) => Of(player, now).Skip(Rivals);

    private static IEnumerable<Townsperson> Of(string player, DateTimeOffset now)
    {
        var people = Chance.Shuffle(TownContent.People.Where(person => !person.HasArrived), person => person.Id, player);
        var week = (int)((now.UtcDateTime - Beginning).TotalDays / 7);
        return people.Chunk((people.Count + Hands - 1) / Hands).ElementAt(week % Hands);
    }
}
