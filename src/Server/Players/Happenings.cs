using Starveil.Backend.Events;

namespace Starveil.Backend.Players;

/// <summary>What can happen to a player while they are away. The names stand in the database.</summary>
public enum Happening
{
    /// <summary>Somebody has liked the player; the data is who.</summary>
    Like,

    /// <summary>A teammate has given the player a life; the data is its key and who.</summary>
    Life,

    /// <summary>The player's team has sent them away.</summary>
    SentAway,

    /// <summary>Somebody of the town becomes a friend, looks at the gallery, gives a life or joins the player's team; the data is who.</summary>
    TownAgrees, TownVisits, TownHelps, TownJoins,

    /// <summary>A closed team of the town lets the player in; the data is the team and the player's request.</summary>
    TownLetsIn,

    /// <summary>Somebody of the town welcomes or thanks the player; the data is the occasion.</summary>
    TownAnswers,
}

/// <summary>Lets things happen to a player whose change begins: what others have left for them, and what is due.</summary>
internal static class Happenings
{
    private const int MostLikesADay = 100;

    /// <param name="at">When it was left, or became due.</param>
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
