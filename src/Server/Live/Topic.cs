namespace Starveil.Backend.Live;

/// <summary>The topics that live documents listen to.</summary>
public static class Topic
{
    /// <summary>The kind of change that numbers the entries of a player. The game is not told about it.</summary>
    public const string ENTRIES = "";

    public static string OfPlayer(string playerId) => $"player/{playerId}";

    public static string OfTeam(string teamId) => $"team/{teamId}";
}
