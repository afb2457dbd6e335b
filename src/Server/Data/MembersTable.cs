namespace Starveil.Backend.Data;

/// <summary>Who is in which team.</summary>
internal static class MembersTable
{
    public static Task<string?> FindTeamOf(this Work work, string player) =>
        work.Find<string>("SELECT team FROM members WHERE player = @player", new { player });

    /// <summary>Id and name of the player's team; nulls without one.</summary>
    public static Task<(string? Id, string? Name)> FindTeamName(this Work work, string player) => work.Find<(string?, string?)>(
        "SELECT teams.id, teams.name FROM members JOIN teams ON teams.id = members.team WHERE members.player = @player", new { player });
}
