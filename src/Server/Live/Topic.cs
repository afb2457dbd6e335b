namespace Starveil.Backend.Live;

/// <summary>What live documents listen to.</summary>
public static class Topic
{
    /// <summary>Counts the entries of a player. No kind of news of its own.</summary>
    public const string ENTRIES = "";

    public static string OfPlayer(string playerId) => $"player/{playerId}";

    public static string OfTeam(string teamId) => $"team/{teamId}";
}
