/*
 * Plays the team screens through a headless host against a scripted server. A test sets the
 * server's answers, starts the game with Open, then taps and lets time pass before it checks the
 * screen and the player's saved team id. Many cases make the game and the server disagree, through
 * lost, late or refused replies, and check that the game ends up with the server's view. A route
 * can be set again during a test, and the newer answer then applies.
 */
using System.Net;
using System.Numerics;
using Starveil.App;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;
using static Starveil.Gallery.GallerySlotHandler;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using Role = Starveil.Rules.Global.TEAM_ROLE;

namespace Starveil.Game.Tests;

/// <summary>Finding a team, founding one, and living in it.</summary>
public sealed class TeamsTests : IDisposable
{
    private readonly ErrorLog m_Errors = new();
    private readonly ScriptedServer m_Server = new();
    /// <summary>
    /// Created in the constructor because a field initializer cannot refer to m_Server.
    /// </summary>
    private readonly TestApp m_App;

    public TeamsTests() => m_App = new TestApp(m_Server);

    private HeadlessHost Host => m_App.Host;
    /// <summary>
    /// Looked up at each use, because Open only puts the save in place during the test.
    /// </summary>
    private static PlayerData Player => GameUtils.PlayerData;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void ATeamIsFoundAndJoined()
    {
        Open(teamId: "");
        Pictures.Save(Host, "teams-welcome");
        // Created after Open, so the player starts without a team and is not among the members.
        var team = new ScriptedTeam(m_Server, "t", "wren", "otto", "sol");
        (team.Team.description, team.Team.requiredLevel) = ("We close late. The strongbox opens at ten.", 20);
        var others = Enumerable.Range(0, 12).Select(i => new TeamApi.Team { id = $"o{i}", name = $"Crew {i}", logoId = i, full = i == 3 });
        m_Server.On("GET teams/list", Answer.Ok(new SVPaginatedPayload<TeamApi.Team> { records = [team.Team, .. others] }));
        // The answers are used in turn: the first search finds nothing and the second finds the
        // team.
        m_Server.On("GET teams/search", Answer.Ok(new SVPaginatedPayload<TeamApi.Team> { records = [] }),
            Answer.Ok(new SVPaginatedPayload<TeamApi.Team> { records = [team.Team] }));
        // An answer without a team means that the player has not been let in yet; the second
        // answer carries the team and completes the joining.
        m_Server.On("POST teams/t/join", _ => Answer.Ok(), _ => Answer.Ok(team.Team));
        Host.Tap(TeamTexts.JoinATeam);
        Host.Advance(0.5);
        Pictures.Save(Host, "teams-find");
        Assert.True(Host.Shows("Crew 0"));
        Host.Tap("SearchTeam");
        Host.Type("night");
        Host.Tap("Search");
        Host.Advance(0.5);
        // "Crew 0" must be gone too, which shows that the empty result has replaced the list from
        // before.
        Assert.True(Host.Shows(TeamTexts.NoTeamsFound) && !Host.Shows("Crew 0"));
        Host.Tap("Search");
        Host.Advance(0.5);
        Host.Tap("The Night Shift");
        Host.Advance(2);
        Pictures.Save(Host, "teams-info-visitor");

        // The team is closed the first time, so the player must wait for an answer. The second time, it is open.
        for (var i = 0; i < 2; i++)
        {
            // On the second pass, this proves that the unanswered request did not change the
            // player's team. The popup is still open from above on the first pass, so only the
            // second has to tap the team.
            Assert.Equal("", Player.m_CurrentTeamId ?? "");
            if (i > 0) Host.Tap("The Night Shift");
            Host.Advance(1);
            Host.Tap("Join");
            Host.Advance(1);
            if (i == 0) Pictures.Save(Host, "teams-join");
            Host.Tap("Confirm");
            Host.Advance(1);
        }
        Assert.Equal("t", Player.m_CurrentTeamId);
        // The chat's input field shows that the team page has replaced the search, with no popup
        // left on top.
        Assert.True(Host.Shows(LocalizedTexts.TypeMessage) && !m_App.Managers.m_PopupManager.HasAnyPopup());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]  // The server founds the team, but its reply is lost.
    public void ATeamIsFoundedForCoins(bool isReplyLost)
    {
        Open(teamId: "");
        // The server already counts "ada" as the only member. When the reply to the founding is
        // lost, the game can still learn from the other routes that the team exists.
        var team = new ScriptedTeam(m_Server, "t", "ada");
        m_Server.On("GET teams/list", Answer.Ok(new SVPaginatedPayload<TeamApi.Team> { records = [] }));
        m_Server.On("POST teams", isReplyLost ? HttpStatusCode.InternalServerError : Answer.Ok(team.Team));
        Host.Tap(TeamTexts.JoinATeam);
        Host.Advance(0.5);
        Assert.True(Host.Shows(TeamTexts.NoTeamsAvailable));
        Host.Tap(LocalizedTexts.Create);
        Host.Advance(0.5);
        Host.Tap("TeamName");
        // The hyphen is not allowed in a name, so the first tap on Create only shows an error.
        // Backspace then leaves "Night".
        Host.Type("Night-");
        Host.Tap("Create");
        Host.Advance(0.3);
        Pictures.Save(Host, "teams-create");
        Assert.True(Host.Shows(LocalizedTexts.InvalidCharactersName));
        Host.Tap("TeamName");
        Host.Press(Key.BACKSPACE);
        Host.Tap("ChangeBanner");
        Host.Advance(1);
        Pictures.Save(Host, "teams-banners");
        m_App.Managers.m_PopupManager.PopAllPopups();
        Host.Advance(1);
        // Read right before the valid attempt, so the difference below is the price alone.
        var coins = Player.GetCurrentSoftCurrency();
        Host.Tap("Create");
        Host.Advance(1);
        // The first request sent has the corrected name, so the refused one never reached the
        // server.
        Assert.Equal("Night", m_Server.Sent("POST teams")[0].Read<CreateTeamRequest>().name);
        Assert.Equal(("t", coins - Global.TEAM_CREATION_PRICE), (Player.m_CurrentTeamId, Player.GetCurrentSoftCurrency()));
        Pictures.Save(Host, "teams-founded");
        Assert.True(Host.Shows(TeamTexts.ChatEmpty));
    }

    /// <summary>The server has founded the team, but its reply takes long.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ATeamIsPaidForOnceIfThePlayerLooksAtOthersMeanwhile(bool isLeftAgain)
    {
        Open(teamId: "");
        var team = new ScriptedTeam(m_Server, "t", "ada");
        m_Server.On("GET teams/o", Answer.Ok(new TeamApi.Team { id = "o", name = "Crew" }));
        m_Server.On("POST teams", Answer.Ok(team.Team));
        m_Server.On("POST teams/o/join", HttpStatusCode.Forbidden);
        // Holds back the reply until SetResult is called, so the founding stays unfinished for the
        // steps in between.
        var reply = m_Server.Delay("POST teams");
        Host.Tap(TeamTexts.JoinATeam);
        Host.Advance(0.5);
        Host.Tap(LocalizedTexts.Create);
        Host.Advance(0.5);
        Host.Tap("TeamName");
        Host.Type("Night");
        var coins = Player.GetCurrentSoftCurrency();
        Host.Tap("Create");
        Host.Advance(0.5);

        // Going to another tab and back must not reset the form. The name has to be kept and the
        // button has to stay busy, or the player could pay a second time.
        Host.Tap(TeamTexts.Find);
        Host.Advance(0.5);
        Host.Tap(LocalizedTexts.Create);
        Host.Advance(0.5);
        Assert.Equal(("Night", ButtonState.BUSY), (Host.Get<TextField>("TeamName").Text, Host.Get<Button>("Create").State));

        // The refusal tells the game about the team.
        PopupTeamInfoHandler.Open("o");
        Host.Advance(2);
        Host.Tap("Join");
        Host.Advance(1);
        Host.Tap("Confirm");
        Host.Advance(2);
        // The game knows its team here although the reply to the founding is still held back.
        Assert.Equal("t", Player.m_CurrentTeamId);
        m_Server.On("POST teams/current/leave", Answer.Ok());
        // In this case the player is out of the team before the reply comes. The late reply must
        // not put them back in, but the price is still due once.
        if (isLeftAgain) m_App.Run(TeamApi.LeaveTeam((_, _) => { }));
        reply.SetResult();
        Host.Advance(1);
        Assert.Equal((isLeftAgain ? "" : "t", coins - Global.TEAM_CREATION_PRICE), (Player.m_CurrentTeamId ?? "", Player.GetCurrentSoftCurrency()));
    }

    /// <summary>Otherwise, the next change would save the old description over the new one.</summary>
    [Fact]
    public void AnEditedTeamShowsItsChangesWhileTheyAreBeingSaved()
    {
        var team = new ScriptedTeam(m_Server, "t", "ada");
        // Stores the new description in the scripted team, so later requests for the team return
        // it as well.
        m_Server.On("PUT teams", request =>
        {
            team.Team.description = request.Read<UpdateTeamRequest>().description;
            return Answer.Ok(team.Team);
        });
        var reply = m_Server.Delay("PUT teams");
        Open("t");
        Host.Tap("TeamInfoButton");
        Host.Advance(2);
        Host.Tap("Edit");
        Host.Advance(1);
        Host.Tap("Description");
        Host.Type("We close late.");
        Host.Tap("Save");
        Host.Advance(0.5);
        // Closes the editor while the save is still waiting, so that opening it again has to build
        // it from what the game knows.
        m_App.Managers.m_PopupManager.PopPopup();
        Host.Advance(1);
        Host.Tap("Edit");
        Host.Advance(1);
        Assert.Equal(("We close late.", ButtonState.BUSY), (Host.Get<TextField>("Description").Text, Host.Get<Button>("Save").State));
        reply.SetResult();
        Host.Advance(2);
        // The reply closes the reopened editor as well, without a tap from the player.
        Assert.Null(Host.Find<TextField>("Description"));
    }

    [Fact]
    public void ATeamCanBeLeftDuringAVisitToAGallery()
    {
        // Only the routes it registers are needed. "wren" comes first and leads the team, so "ada"
        // is a plain member.
        _ = new ScriptedTeam(m_Server, "t", "wren", "ada");
        m_Server.On("POST teams/current/leave", Answer.Ok());
        Open("t");
        Assert.True(Host.Shows(LocalizedTexts.TypeMessage));
        var (menus, corvin) = (MenusScreenManager.Instance, MadeUpFriends.CreateCorvin());
        menus.ShowOtherPlayerJewels(corvin, corvin.favouriteJewels!, GallerySource.FRIEND);
        // Waits until the viewer shows a jewel and the cutscene has ended, so the team is left
        // while the gallery is fully open.
        m_App.WaitFor(() => menus.m_ViewerController.GetActiveJewel() != null && !m_App.Managers.m_GalleryCutsceneManager.IsPlaying);
        m_App.Run(TeamApi.LeaveTeam((_, _) => { }));
        menus.CloseViewer();
        Host.Advance(3);
        // The team page was hidden when the team was left. On return it must offer to join one
        // instead of showing the old chat.
        Assert.Equal((true, false), (Host.Shows(TeamTexts.JoinATeam), Host.Shows(LocalizedTexts.TypeMessage)));
    }

    /// <summary>
    /// The server has carried out an earlier request, but its reply was lost. In the last case, something else has refused a request.
    /// </summary>
    [Theory]
    [InlineData("", "POST teams/o/join", "t")]
    [InlineData("t", "POST teams/current/leave", "")]
    [InlineData("t", "GET teams", "")]
    [InlineData("t", "GET teams", "t")]
    public void ARefusalTellsTheGameWhichTeamThePlayerIsIn(string before, string refused, string after)
    {
        // "ada" is a member on the server from the start. With an empty team id in the save, this
        // is the case of a join that succeeded without the game knowing.
        var team = new ScriptedTeam(m_Server, "t", "wren", "ada");
        m_Server.On("GET teams/o", Answer.Ok(new TeamApi.Team { id = "o", name = "Crew" }));
        // The page loads before the route is made to refuse, so the refusal hits only the later
        // request.
        Open(before);
        m_Server.On(refused, HttpStatusCode.Forbidden);
        if (refused == "GET teams")
        {
            LeaveOnServer();
            // Makes the chat ask for its team again, which now meets the refusal.
            MenusScreenManager.Instance.m_TeamController.m_ChatController.OnTeamChanged();
        }
        else
        {
            PopupTeamInfoHandler.Open(before == "" ? "o" : before);
            Host.Advance(2);
            Host.Tap(before == "" ? "Join" : "Leave");
            Host.Advance(1);
            // Must come after the popup has opened, because the popup offers Leave only to a
            // member. The server then drops the player just before the game sends its request.
            LeaveOnServer();
            Host.Tap("Confirm");
        }
        Host.Advance(2);
        // Takes the part after the last slash, so the join route gives "teams-refused-join".
        Pictures.Save(Host, $"teams-refused-{refused.Split('/')[^1]}");
        Assert.Equal(after, Player.m_CurrentTeamId ?? "");
        Assert.Equal(after == "", Host.Find<Element>(TeamTexts.JoinATeam) != null);

        void LeaveOnServer()
        {
            // Does nothing if the player is expected to stay. This covers the case of a refusal
            // that has nothing to do with membership.
            if (after == "") team.Team.members.Remove("ada");
        }
    }

    /// <summary>Which actions each role can use on other members.</summary>
    [Theory]
    [InlineData(Role.LEADER, "View Promote Demote Kick", "View Promote Kick")]
    [InlineData(Role.SUB_LEADER, "View", "View Kick")]
    [InlineData(Role.MEMBER, "View", "View")]
    public void TheRoleInATeamDecidesWhatAPlayerCanDo(Role role, string withColeader, string withMember)
    {
        // The constructor makes "ada" the leader; the role under test then overwrites that. "wren"
        // is the coleader and the others are plain members.
        var team = new ScriptedTeam(m_Server, "t", "ada", "wren", "otto", "sol", "tilda") { Team = { type = Global.TEAM_TYPE.CLOSED } };
        (team.Team.members["ada"].role, team.Team.members["wren"].role) = (role, Role.SUB_LEADER);
        // Both handlers below share this list. Accepting the request empties it and adds "noor" to
        // the members, so whatever the game loads next agrees with the acceptance.
        List<TeamApi.TeamRequest> requests = [new() { id = "r", profile = ScriptedTeam.Player("noor") }];
        m_Server.On("GET teams/current/requests", _ => Answer.Ok(new SVPaginatedPayload<TeamApi.TeamRequest> { records = requests }));
        m_Server.On("POST teams/current/requests/r/resolve", _ =>
        {
            requests.Clear();
            team.Team.members["noor"] = new();
            return Answer.Ok(team.Team);
        });
        Open("t");
        Host.Tap("TeamInfoButton");
        Host.Advance(2);
        // Relies on the order of the roles, in which both leading roles rank above MEMBER. Only
        // they see requests and may edit the team.
        Assert.Equal((role > Role.MEMBER, role > Role.MEMBER), (Host.Shows("NOOR"), Host.Find<ButtonBase>("Edit") != null));
        // "wren" stands for a coleader and "otto" for a plain member. A coleader, for example, can
        // only view "wren" but can also kick "otto".
        Assert.Equal([withColeader, withMember], new[] { "wren", "otto" }.Select(Actions));
        // The rest accepts a request and kicks a member, which a plain member cannot do.
        if (role == Role.MEMBER) return;

        Host.Tap("AcceptMember");
        Host.Advance(1);
        Assert.NotNull(Host.Find<TeamMemberEntryHandler>("Member noor"));
        Assert.False(m_App.Managers.m_GameCachesManager.m_TeamRequestsManager.HasPendingRequests());

        // The player must confirm that they want to remove a member. Then the list is updated.
        m_Server.On("PUT teams/current/members/otto/kick", _ =>
        {
            team.Team.members.Remove("otto");
            return Answer.Ok(team.Team);
        });
        Host.Tap("Member otto");
        Host.Advance(0.5);
        Pictures.Save(Host, $"teams-info-{role}");
        Host.Tap("Kick");
        Host.Advance(1);
        Pictures.Save(Host, "teams-kick");
        // Nothing may be sent before the player confirms.
        Assert.Empty(m_Server.Sent("PUT teams/current/members/otto/kick"));
        Host.Tap("Confirm");
        Host.Advance(1);
        Assert.Null(Host.Find<TeamMemberEntryHandler>("Member otto"));

        // The mark on the way to the popup disappears if there are no requests.
        var waiting = m_App.Managers.m_GameCachesManager.m_TeamRequestsManager;
        m_App.Managers.m_PopupManager.PopAllPopups();
        // Puts a request into the cache that the server does not have, as its list is empty by
        // now. Opening the popup has to fetch the real list and clear the mark.
        waiting.Set(new() { records = [new() { id = "gone" }] });
        Host.Advance(1);
        Host.Tap("TeamInfoButton");
        Host.Advance(1);
        Assert.False(waiting.HasPendingRequests());
    }

    [Fact]
    public void TheTeamPageLoadsAfterAnErrorAndClosesWhenThePlayerIsKicked()
    {
        // The save already names the team, so the very first load of the page fails.
        m_Server.On("GET teams/t", HttpStatusCode.InternalServerError);
        Open("t");
        Pictures.Save(Host, "teams-error");
        // Its constructor sets the failing route again, so the next visit to the page succeeds.
        var team = new ScriptedTeam(m_Server, "t", "ada", "wren");
        GoToTeams();
        Assert.True(Host.Shows(team.Team.name));

        // Sent away while looking at the team.
        m_App.Managers.m_NotificationManager.SetNotificationPullingIntervals(1, 1);
        Host.Advance(3);
        Host.Tap("TeamInfoButton");
        Host.Advance(1);
        Assert.NotNull(Host.Find<ButtonBase>("Leave"));
        // Done before the notice goes out, so that the server no longer lists the player when the
        // game reacts to it.
        team.Team.members.Clear();
        m_Server.On("GET notifications/self",
            Answer.Ok(new NotificationsResponse { notification = new() { timestamps = new() { ["TEAM_KICK"] = 1 } } }));
        Host.Advance(3);
        // The team popup has to close by itself; the popups left over are only cleared after this
        // check.
        Assert.Null(Host.Find<ButtonBase>("Leave"));
        m_App.Managers.m_PopupManager.PopAllPopups();
        Host.Advance(1);
        Assert.True(Host.Shows(TeamTexts.JoinATeam));
    }

    /// <summary>
    /// Opens the menu of a member and returns the actions found, joined by spaces in the order of
    /// the array and not of the screen. The tap at the end dismisses the menu, so its buttons are
    /// not counted for the next member.
    /// </summary>
    private string Actions(string member)
    {
        Host.Tap($"Member {member}");
        Host.Advance(0.5);
        var actions = string.Join(' ', new[] { "View", "Promote", "Demote", "Kick" }.Where(name => Host.Find<ButtonBase>(name) != null));
        Host.Tap(new Vector2(540, 60));
        return actions;
    }

    /// <summary>
    /// Starts the game with a save and goes to the team page; an empty id means no team. Level 30
    /// meets the required level of 20 used above, and the added coins pay for founding a team.
    /// Answers needed for the first load must be set before the call.
    /// </summary>
    private void Open(string teamId)
    {
        m_App.StartWithSave(player =>
        {
            (player.m_Level, player.m_Username, player.m_CurrentTeamId) = (30, "Ines", teamId);
            player.AddSoftCurrency(5000);
        });
        GoToTeams();
    }

    private void GoToTeams()
    {
        // Forced so that the page loads again even if it is already the current section, as after
        // the failed load.
        MenusScreenManager.Instance.SetSection(MenusScreenManager.MenuSection.CLUBS, force: true);
        Host.Advance(1.5);
    }
}
