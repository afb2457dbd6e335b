namespace Starveil.Backend.Town;

/// <summary>
/// The townspeople whom a player meets in a week: a different quarter of the town each week, so that nobody returns within four weeks. The first of
/// them are rivals in contests, and the others are suggested as friends.
/// </summary>
internal static class FacesOfWeek
{
    private const int Hands = 4, Rivals = 33;
    private static readonly DateTime Beginning = new(2025, 1, 6);

    /// <summary>Townspeople who have won every level. They compete in every endless loop.</summary>
    public static List<Townsperson> Arrived { get; } = TownContent.People.FindAll(person => person.HasArrived);

    public static IEnumerable<Townsperson> ForContests(string player, DateTimeOffset now) => Of(player, now).Take(Rivals);

    public static IEnumerable<Townsperson> ForFriendship(string player, DateTimeOffset now) => Of(player, now).Skip(Rivals);

    private static IEnumerable<Townsperson> Of(string player, DateTimeOffset now)
    {
        var people = Chance.Shuffle(TownContent.People.Where(person => !person.HasArrived), person => person.Id, player);
        var week = (int)((now.UtcDateTime - Beginning).TotalDays / 7);
        // The clock may be years behind.
        return people.Chunk((people.Count + Hands - 1) / Hands).ElementAt(Math.Abs(week % Hands));
    }
}
