using Starveil.Social;

namespace Starveil.App;

/// <summary>Friends that exist on no server, so that a new player's list is not empty.</summary>
public static partial class GameUtils
{
    private const int ShortestFriendList = 5;

    /// <summary>Adds Ondine and Corvin, unless the player has removed them.</summary>
    public static void AddBuiltInFriends(List<Profile> friends) =>
        friends.AddRange(new[] { MadeUpFriends.CreateOndine(), MadeUpFriends.CreateCorvin() }.Where(friend => IsBuiltInFriend(friend.uId)));

    public static bool IsBuiltInFriend(string? userId) =>
        userId is MadeUpFriends.ONDINE or MadeUpFriends.CORVIN
        && PersistentManagers.Instance.Preferences.GetInt(GetFriendKey(userId == MadeUpFriends.ONDINE), otherwise: 1) == 1;

    /// <summary>Removes Ondine, the mascot, or else Corvin from the player's friends for good.</summary>
    public static void ResetBuiltInFriendFlag(bool isMascot) => PersistentManagers.Instance.Preferences.Set(GetFriendKey(isMascot), 0);

    /// <summary>Whether the id belongs to a made-up player.</summary>
    public static bool IsSampleFriendId(string? userId) => userId?.StartsWith(MadeUpFriends.PREFIX, StringComparison.Ordinal) == true;

    /// <summary>Fills a short list up with made-up players, different ones each time.</summary>
    public static void AddSampleFriends(List<Profile> friends)
    {
        var missing = ShortestFriendList - friends.Count;
        if (missing <= 0) return;
        var players = MadeUpFriends.CreatePlayers();
        PersistentManagers.Instance.World.Random.Shuffle(players);
        friends.AddRange(players.Take(missing));
    }

    private static string GetFriendKey(bool isMascot) => isMascot ? "OndineIsFriend" : "CorvinIsFriend";
}
