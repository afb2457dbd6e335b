/*
 * Walks the running program, with a server, through its social screens and then its teams, saving
 * a picture at each stop. Both passes use one instance, and server calls are waited for before
 * their results are shown. Joining a team comes near the end, after the welcome screen has been
 * saved.
 */
using Starveil.Net;
using Starveil.Social;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Sheets;

/// <summary>Whom somebody meets who plays alone: galleries, friends, rankings, a profile, and a team with its chat.</summary>
internal sealed class TownSheets : ProgramSheets
{
    /// <summary>
    /// Used for the player and again for the team search, so that the list asked for suits the
    /// player's level.
    /// </summary>
    private const int Level = 60;

    private TownSheets(string folder) : base(folder, hasServer: true, player => player.m_Level = Level) { }

    public static void Paint(string folder)
    {
        using var sheets = new TownSheets(folder);
        sheets.PaintCompany();
        sheets.PaintTeams();
    }

    private void PaintCompany()
    {
        Menus.SetSection(MenuSection.SOCIAL);
        Run(4);
        Save("town-galleries");
        foreach (var (name, tab) in new[] { ("friends", 1), ("players", 2), ("teams", 6) })
        {
            // Counts all tabs below the controller in tree order, so a new tab before these shifts
            // the numbers.
            var button = Menus.m_LeaderboardController.GetComponentsInChildren<Tab>().ElementAt(tab);
            button.Group!.Select(button);
            Run(2);
            Save($"town-{name}");
        }
        var person = new Profile();
        Wait(PlayerApi.GetPopularPlayers((_, people, _) => person = people![0]));
        PopupViewProfileHandler.Open(person);
        Run(2);
        Save("town-profile");
        Popups.PopPopup(skipAnimation: true);
    }

    private void PaintTeams()
    {
        Menus.SetSection(MenuSection.CLUBS);
        Run(2);
        Save("town-welcome");
        var team = new TeamApi.Team();
        // Throws if the first page has no open team, as First finds nothing.
        Wait(TeamApi.ListTeams(Level, "", 1, (_, page, _) => team = page!.records!.First(team => team.type == Global.TEAM_TYPE.OPEN)));
        PopupTeamInfoHandler.Open(team.id);
        Run(3);
        Save("town-team");
        Popups.PopPopup(skipAnimation: true);
        Wait(TeamApi.JoinTeam(team.id, (_, _, _) => { }));
        Run(3);
        // A popup may or may not be open after joining; one that is would cover the chat.
        if (Popups.HasAnyPopup()) Popups.PopPopup(skipAnimation: true);
        Run(1);
        Save("town-chat");
    }
}
