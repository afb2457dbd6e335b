using Starveil.Backend.Events;

namespace Starveil.Backend.Players;

/// <summary>What can happen to a player while they are away. The names are stored in the database, so they must not change.</summary>
public enum Happening
{
    /// <summary>Another player has liked this one; the data is the other player's id.</summary>
    Like,

    /// <summary>A teammate has given the player a life; the data is the key of the life and the teammate's id.</summary>
    Life,

    /// <summary>The player was removed from their team.</summary>
    SentAway,

    /// <summary>
    /// A townsperson becomes a friend, visits the gallery, gives a life or joins the player's team; the data is their id, except for
    /// <see cref="TownJoins"/>, which has none.
    /// </summary>
    TownAgrees, TownVisits, TownHelps, TownJoins,

    /// <summary>A closed team of the town accepts the player; the data is the ids of the team and of the player's request.</summary>
    TownLetsIn,

    /// <summary>A townsperson welcomes or thanks the player; the data is the occasion.</summary>
    TownAnswers,
}

/// <summary>Applies to a player what has happened since their last change: what others have left for them, and what has become due.</summary>
internal static class Happenings
{
    private const int MostLikesADay = 100;

    /// <param name="at">When it was left for the player, or became due.</param>
    public static Task Apply(PlayerChange change, Happening what, string data, DateTimeOffset at)
    {
        switch (what)
        {
            case Happening.Like:
                var day = at.UtcDateTime.Date;
                if (change.Notes.LikeDay != day) (change.Notes.LikeDay, change.Notes.LikesOfDay) = (day, 0);
                if (change.Notes.LikesOfDay++ >= MostLikesADay) break;
                change.Likes++;
                change.Notes.NewLikes.Add(data);
                break;

            case Happening.Life:
                var life = data.Split(' ');
                change.Rules.AddClaimableTries(life[0], life[1]);
                break;

            case Happening.SentAway: return EventEnds.LeaveTeam(change, at);
            case Happening.TownAgrees: return Neighbours.AgreeToFriendship(change, data);
            case Happening.TownVisits: return Neighbours.Visit(change, data);
            case Happening.TownHelps: return Neighbours.Help(change, data);
            case Happening.TownJoins: return Neighbours.JoinTeam(change);
            case Happening.TownLetsIn: return Neighbours.LetIn(change, data);
            case Happening.TownAnswers: return Neighbours.Answer(change, Enum.Parse<Occasion>(data));
        }
        return Task.CompletedTask;
    }
}
