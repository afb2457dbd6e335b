/*
 * Checks profiles, friend requests, rankings, likes and the editing of the player's own profile
 * against a scripted server. The constructor registers the answers and then starts the app with a
 * saved player. The answers for friends and requests are made anew from m_Friends and m_Received,
 * so a test changes these lists and lets the game refresh to play a change on the server. Somebody
 * makes the other players from a number, which fixes their names and values. Open leads to a tab
 * of the social section.
 */
using System.Net;
using Starveil.Analytics;
using Starveil.App;
using Starveil.Content;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using FriendRequest = Starveil.Net.PlayerApi.FriendRequest;
using Kind = Starveil.Rules.Global.TRACKING_TYPES;

namespace Starveil.Game.Tests;

/// <summary>Profiles, friends and rankings, as the player meets them.</summary>
public sealed class FriendsTests : IDisposable
{
    private readonly ErrorLog m_Errors = new();
    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    /// <summary>
    /// Players 0 to 2 are friends from the start. Nothing but the tests changes this list: an
    /// accepted or removed friend has to be added or taken out by hand.
    /// </summary>
    private readonly List<Profile> m_Friends = [.. Enumerable.Range(0, 3).Select(i => Somebody(i))];
    /// <summary>
    /// Requests "r5" and "r6" come from players 5 and 6, who are not friends yet.
    /// </summary>
    private readonly List<FriendRequest> m_Received =
    [
        .. Enumerable.Range(5, 2).Select(i => new FriendRequest { id = $"r{i}", fromUserId = $"p{i}", profile = Somebody(i) }),
    ];

    public FriendsTests()
    {
        m_App = new TestApp(m_Server);
        // A function and not a fixed answer, so that each request sees the list as it is then.
        m_Server.On("GET players/self/friends", _ => Answer.Ok(m_Friends));
        m_Server.On("GET players/self/friend-requests",
            _ => Answer.Ok(new FriendRequestsResponse { friendRequestsSent = [], friendRequestsReceived = m_Received }));
        m_Server.On("GET players/populars", Answer.Ok(Enumerable.Range(6, 8).Select(i => Somebody(i))));
        m_Server.On("GET leaderboards/players", Answer.Ok(Enumerable.Range(0, 100).Select(i => Somebody(i))));
        m_Server.On("GET leaderboards/teams", Answer.Ok(Enumerable.Range(0, 30).Select(i =>
            new TeamApi.Team { id = $"t{i}", name = $"Crew {i}", logoId = i, wealth = 900_000 - i * 1000, full = i % 3 == 0 })));
        // Starts the game after the answers are registered, since it can ask for them at once. The
        // friend code and the country appear again in the tests for codes and regional rankings.
        m_App.StartWithSave(player => (player.m_Level, player.m_Username, player.friendCode, player.country) = (30, "Ines", "K7QM42PX", "PT"));
    }

    private HeadlessHost Host => m_App.Host;
    private PopupManager Popups => m_App.Managers.m_PopupManager;
    private GameCachesManager Caches => m_App.Managers.m_GameCachesManager;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void ListsOfFriendsAndRequestsFollowChangesOnTheServer()
    {
        Open(SocialTexts.Friends);
        Pictures.Save(Host, "social-friends");
        Assert.True(Host.Shows("PLAYER0") && Host.Shows("INES") && Host.Shows("ONDINE"));
        Assert.False(Host.Shows("PLAYER5"));

        // One of those who have asked is a friend by now, and a friend has gone.
        m_Friends[0] = Somebody(5);
        m_App.Run(Caches.m_FriendsManager.ForceRefresh());
        Host.RunFrames();
        Assert.True(Host.Shows("PLAYER5") && !Host.Shows("PLAYER0"));
        Assert.Equal(["p1", "p2", "p5"], GameUtils.PlayerData.friends.Keys.Order());

        // During a visit to a gallery, the menus are hidden.
        MenusScreenManager.Instance.m_MainPanel.Active = false;
        // Player 5 is first in the list since the change above, and is the one who goes.
        m_Friends.RemoveAt(0);
        m_App.Run(Caches.m_FriendsManager.ForceRefresh());
        MenusScreenManager.Instance.m_MainPanel.Active = true;
        Host.RunFrames();
        Assert.True(Host.Shows("PLAYER1") && !Host.Shows("PLAYER5"));
        Host.Tap(SocialTexts.Requests);
        // "r5" is still in m_Received, but its sender was a friend in the meantime, so the request
        // must not come back.
        Assert.True(Host.Shows("PLAYER6") && !Host.Shows("PLAYER5"));

        m_Received.Clear();
        m_App.Run(Caches.m_FriendRequestsManager.ForceRefresh());
        Host.RunFrames();
        Assert.True(Host.Shows(SocialTexts.NoRequests));
        // The mark that points out open requests has to go with the last of them.
        Assert.False(Host.Shows("!"));
    }

    [Fact]
    public void AFriendRequestStaysUntilTheServerAcceptsTheAnswer()
    {
        Open(SocialTexts.Friends);
        Host.Tap(SocialTexts.Requests);
        Pictures.Save(Host, "social-requests");
        // The answers are given in turn: the first attempt is refused, and the second is accepted.
        m_Server.On("POST players/self/friend-requests/r5/resolve", HttpStatusCode.PreconditionFailed, Answer.Ok());
        Host.Tap("Accept");
        Host.Advance(1);
        Assert.True(Host.Shows(LocalizedTexts.OtherPlayerMaximumReached) && Host.Shows("PLAYER5"));
        Popups.PopAllPopups();

        // The scripted server doesn't make anybody a friend by itself, so this has to happen
        // before the request is accepted.
        m_Friends.Add(Somebody(5));
        Host.Tap("Accept");
        Host.Advance(1);
        Assert.True(!Host.Shows("PLAYER5") && Host.Shows("PLAYER6"));
        Host.Tap(Host.Get<Tab>(SocialTexts.Friends));
        Assert.Contains("?accept=True", m_Server.Sent("POST players/self/friend-requests/r5/resolve")[^1].Path);
        Assert.Contains("p5", GameUtils.PlayerData.friends.Keys);
    }

    /// <summary>
    /// Each row gives an id, the text of the button for adding a friend (null if there is none),
    /// whether it can be tapped, and which of the two other buttons is there. "p1" is in m_Friends,
    /// "p9" is a stranger, and "asked" has an open request from the player.
    /// </summary>
    [Theory]
    [InlineData("me", "Add friends", true, "CopyCode")]
    [InlineData("p1", null, false, "RemoveFriend")]
    [InlineData("p9", "Add friend", true, null)]
    [InlineData("asked", "Add friend", false, null)]
    [InlineData("friend_0", null, false, "RemoveFriend")]
    [InlineData("friend_Lou", null, false, null)]
    public void TheButtonsOfAProfileDependOnTheFriendship(string id, string? add, bool canAdd, string? other)
    {
        Caches.m_FriendRequestsManager.AddSentRequest(new() { toUserId = "asked" });
        // For other ids, the profile has the looks of player 1 and differs in its id alone, so the
        // buttons can depend on nothing else.
        PopupViewProfileHandler.Open(id == "me" ? GameUtils.GetProfile() : Somebody(1, id));
        Host.Advance(1);
        Pictures.Save(Host, $"profile-{id}");
        var button = Host.Find<Button>("AddFriend");
        // Without a button, both sides are null and false.
        Assert.Equal((add, canAdd), (button?.Text, button?.State == ButtonState.ENABLED));
        // SingleOrDefault throws if both buttons are there, so they also exclude each other.
        Assert.Equal(other, new[] { "CopyCode", "RemoveFriend" }.SingleOrDefault(name => Host.Find<Button>(name) != null));
    }

    [Fact]
    public void PlayersCannotSendThemselvesAFriendRequest()
    {
        // Lists from the server can contain the player's own profile without marking it.
        PopupViewProfileHandler.Open(Somebody(1, GameUtils.PlayerData.id));
        Host.Advance(1);
        // The profile passed in is named Player1. The game has to recognise its own id and show
        // the player's real name.
        Assert.True(Host.Shows("INES"));
        Host.Tap("AddFriend");
        Host.Advance(1);
        Assert.True(Host.Shows(SocialTexts.GiveCode));
    }

    [Fact]
    public void FriendsCanBeAddedAndRemovedInTheirProfile()
    {
        m_Server.On("POST players/self/friends/p9/add", Answer.Ok(new FriendRequest { id = "s", toUserId = "p9" }));
        m_Server.On("POST players/self/friends/p9/remove", Answer.Ok());
        PopupViewProfileHandler.Open(Somebody(9));
        Host.Advance(1);
        Host.Tap("AddFriend");
        Host.Advance(1);
        Host.Tap("Confirm");
        Host.Advance(1);
        // The request is sent but not answered, so it can't be sent again.
        Assert.Equal(ButtonState.DISABLED, Host.Get<Button>("AddFriend").State);

        // They say yes while the profile is open.
        m_Friends.Add(Somebody(9));
        m_App.Run(Caches.m_FriendsManager.ForceRefresh());
        Host.RunFrames();
        Host.Tap("RemoveFriend");
        Host.Advance(1);
        // Done before the confirmation, so that a refresh after the removal doesn't bring the
        // friend back.
        m_Friends.RemoveAll(friend => friend.uId == "p9");
        Host.Tap("Confirm");
        Host.Advance(1);
        // With the friendship gone, the earlier request must not block a new one.
        Assert.Equal(ButtonState.ENABLED, Host.Get<Button>("AddFriend").State);
        Assert.DoesNotContain("p9", GameUtils.PlayerData.friends.Keys);
    }

    /// <summary>
    /// The first code has 7 characters. The second is the player's own K7QM42PX in small letters,
    /// so case must not matter. The third contains an i, whose capital differs between languages,
    /// and has to be sent as ISTANBUL1.
    /// </summary>
    [Theory]
    [InlineData("abcdefg", "A code has at least 8 characters", 0)]
    [InlineData("k7qm42px", "That's your own code", 0)]
    [InlineData("istanbul1", "Request sent", 1)]
    public void AnInvalidFriendCodeIsNotSent(string code, string answer, int sent)
    {
        m_Server.On("POST players/self/friends", Answer.Ok(new FriendRequest { id = "s", toUserId = "x" }));
        PopupAddFriendHandler.Open();
        Host.Advance(1);
        Host.Tap("Code");
        Host.Type(code);
        Host.Press(Key.ENTER);
        Host.Advance(0.3);
        Assert.True(Host.Shows(answer));
        // With 0 expected requests, Repeat gives an empty list, so the comparison also proves that
        // nothing was sent.
        Assert.Equal(Enumerable.Repeat("players/self/friends?friendCode=ISTANBUL1", sent),
            m_Server.Sent("POST players/self/friends").Select(request => request.Path));
    }

    [Fact]
    public void ALateResponseDoesNotReplaceTheSelectedRanking()
    {
        Open(SocialTexts.Ranking);
        Pictures.Save(Host, "social-players");
        Assert.True(Host.Shows("PLAYER0"));
        // Regional starts a request for players that stays open while the player changes to teams.
        // Its answer comes last and must be ignored.
        var late = m_Server.Delay("GET leaderboards/players");
        Host.Tap("Regional (PT)");
        Host.Tap(SocialTexts.Teams);
        Host.Advance(0.5);
        Pictures.Save(Host, "social-teams");
        late.SetResult();
        Host.Advance(0.5);
        Assert.True(Host.Shows("Crew 0") && !Host.Shows("PLAYER0"));
        // The choice of the region survives the change from players to teams.
        Assert.Equal("leaderboards/teams?country=PT", m_Server.Requests[^1].Path);

        Host.Tap("SearchTeam");
        Host.Type("Crew 7");
        Host.Press(Key.ENTER);
        Host.Advance(0.5);
        Assert.Equal("teams/search?name=Crew%207&page=1", m_Server.Requests[^1].Path);
    }

    [Fact]
    public void ARankingIsTrackedOnlyWhenItReplacesAnother()
    {
        const string tracking = "POST players/self/game-tracking";
        m_Server.On(tracking, Answer.Ok());
        Open(SocialTexts.Ranking);
        // Opening the players is tracked first. Returning to them from the galleries is not,
        // because no other ranking was shown in between. Teams replace players, and later players
        // replace teams, which gives three records in all.
        foreach (var tab in new[] { SocialTexts.Galleries, SocialTexts.Ranking, SocialTexts.Teams, SocialTexts.Galleries, SocialTexts.Ranking })
        {
            Host.Tap(Host.Get<Tab>(tab));
            Host.Advance(0.5);
        }
        m_App.WaitFor(() => Opened().Count() == 3);
        // Leaves time for a fourth record, which would make the comparison below fail.
        Host.Advance(10);
        Assert.Equal([Kind.WORLD_LEADERBOARD_OPENED, Kind.TEAM_LEADERBOARD_OPENED, Kind.WORLD_LEADERBOARD_OPENED], Opened());

        // One request can carry several records, so they are put into one list and other kinds are
        // left out. The list is read anew at each call.
        IEnumerable<Kind> Opened() => m_Server.Sent(tracking).SelectMany(sent => sent.Read<GameTrackingRequests>().trackings)
            .Select(record => record.type).Where(kind => kind is Kind.WORLD_LEADERBOARD_OPENED or Kind.TEAM_LEADERBOARD_OPENED);
    }

    [Fact]
    public void TheFifthLikeOfTheDayIsTheLast()
    {
        var (given, rules) = (new List<PlayerData.SocialPoint>(), GameUtils.GameLogic);
        // The answer lists the likes of the day: four from the letters of "abcd" and one for "p6",
        // which makes five.
        m_Server.On("PUT players/p6/social-points", _ => Answer.Ok(new GiveSocialPointResponse
        {
            lastSocialPointTime = GameClock.UtcNow,
            dailySocialPoints = [.. "abcd".Select(id => new PlayerData.SocialPoint { m_OwnerId = $"{id}" }), new() { m_OwnerId = "p6" }],
        }));
        Open(SocialTexts.Galleries);
        Pictures.Save(Host, "social-galleries");
        // The popular players start with number 6, so the first button belongs to "p6".
        var likes = Host.Root.GetComponentsInChildren<Button>().Where(button => button is { Name: "Like", IsActive: true }).ToArray();
        Assert.Contains(ButtonState.ENABLED, likes.Skip(1).Select(like => like.State));
        // While the request runs, the like cannot be given again, even if the list is updated meanwhile.
        var late = m_Server.Delay("PUT players/p6/social-points");
        Host.Tap(likes[0]);
        // Makes the list update its buttons while the answer is held back. The second tap must
        // still send nothing.
        GameUtils.PlayerData.NotifyLikeGiven();
        Host.Advance(0.3);
        Host.Tap(likes[0]);
        Host.Advance(0.3);
        late.SetResult();
        m_App.WaitFor(() => Host.Shows("+100"));
        Assert.Single(m_Server.Sent("PUT players/p6/social-points"));
        // Player 6 has 1204 + 6 = 1210 likes, and the new one makes 1,211.
        Assert.Equal("1,211", likes[0].Text);
        // The buttons only look disabled. They still take a tap, which explains the limit as
        // checked below.
        Assert.All(likes, like => Assert.Equal(ButtonState.LOOKS_DISABLED, like.State));
        Host.Tap(likes[1]);
        Host.Advance(0.3);
        Assert.True(Host.Shows(LocalizedTexts.MaxLikesReached));
    }

    [Fact]
    public void ChangesToTheLookOfTheProfileCanBeSaved()
    {
        PopupProfileEditHandler.Open();
        Host.Advance(1);
        Pictures.Save(Host, "profile-edit-portrait");
        // Nothing has been changed yet, so there is nothing to save.
        Assert.Equal(ButtonState.DISABLED, Host.Get<Button>("Save").State);
        Choose<SelectableAvatar>(7);
        Host.Tap(LocalizedTexts.Frame);
        Choose<SelectableFrame>(4);     // has to be earned
        Host.Tap(SocialTexts.Colours);
        Choose<SelectableTheme>(2);
        Pictures.Save(Host, "profile-edit-colours");
        Host.Tap("Save");
        Host.Advance(1);
        var visuals = GameUtils.PlayerData.m_AvatarVisuals;
        // The portrait and the colours are saved, but the frame stays 0, because the chosen one
        // isn't earned yet.
        Assert.Equal((7, 0, 2, false), (visuals.m_ImageId, visuals.m_FrameId, visuals.m_ColorId, Popups.HasAnyPopup()));

        // If the player leaves without saving, they are asked.
        PopupProfileEditHandler.Open();
        Host.Advance(1);
        Choose<SelectableAvatar>(3);
        Host.Tap("Close");
        Host.Advance(1);
        // The choice of portrait 3 must not reach the player's data before the question is
        // answered.
        Assert.Equal(7, visuals.m_ImageId);
        Host.Tap("Confirm");
        Host.Advance(1);
        Assert.Equal(3, GameUtils.PlayerData.m_AvatarVisuals.m_ImageId);
    }

    [Fact]
    public void ANewPlayerNameMustBeValidAndUnusedAndNeedsAPortrait()
    {
        GameUtils.PlayerData.m_Username = "";
        // The first name sent is answered as taken, the second is accepted.
        m_Server.On("PUT players/self/username", HttpStatusCode.Conflict, Answer.Ok());
        PopupProfileEditHandler.Open();
        Host.Advance(1);
        Host.Tap("Name");
        Host.Type("in");
        Host.Tap("Save");
        Host.Advance(0.2);
        // The name "in" is too short as well, but the missing portrait is reported first.
        Assert.True(Host.Shows(LocalizedTexts.PleaseSelectAnAvatar));
        Choose<SelectableAvatar>(1);
        Host.Tap("Save");
        Host.Advance(0.2);
        Assert.True(Host.Shows(LocalizedTexts.ThreeChar));
        Host.Tap("Name");
        // A vowel sign after its letter, and a sign that no name has.
        Host.Type("és!कि");
        // The new text is added to the "in" from before. The exclamation mark is dropped, while
        // the vowel sign stays with its letter.
        Assert.Equal("inésकि", Host.Get<TextField>("Name").Text);
        // The same name is sent twice. After the conflict, the editor has to stay open and let the
        // player save again.
        for (var i = 0; i < 2; i++)
        {
            Host.Tap("Save");
            Host.Advance(1);
            Host.Tap("Confirm");
            Host.Advance(1);
        }
        // The name is kept in capitals, and the letter without capitals is left unchanged.
        Assert.Equal(("INÉSकि", false), (GameUtils.PlayerData.m_Username, Popups.HasAnyPopup()));
    }

    [Fact]
    public void LeavingWithAnUnsavedNameOffersToSaveTheName()
    {
        GameUtils.PlayerData.m_Username = "";
        m_Server.On("PUT players/self/username", Answer.Ok());
        PopupProfileEditHandler.Open();
        Host.Advance(1);
        Host.Tap("Name");
        Host.Type("ines");
        // Leave, save, and keep the name.
        foreach (var answer in new[] { "Close", "Confirm", "Confirm" })
        {
            Host.Tap(answer);
            Host.Advance(1);
        }
        Assert.Equal(("INES", false), (GameUtils.PlayerData.m_Username, Popups.HasAnyPopup()));
        // The next start shows the player's name before it has a connection.
        Assert.Contains("\"INES\"", GameUtils.GameLogic.LoadLocal(GameUtils.GameLogic.m_PlayerDataPath!));
    }

    [Fact]
    public void ANameIsMarkedAsBusyUntilTheServerHasAnswered()
    {
        GameUtils.PlayerData.m_Username = "";
        m_Server.On("PUT players/self/username", Answer.Ok());
        // The answer is held back and never released in this test, so the button has to stay busy.
        m_Server.Delay("PUT players/self/username");
        PopupProfileEditHandler.Open();
        Host.Advance(1);
        Host.Tap("Name");
        Host.Type("ines");
        Choose<SelectableAvatar>(1);
        foreach (var button in new[] { "Save", "Confirm" })
        {
            Host.Tap(button);
            Host.Advance(1);
        }
        Assert.Equal(ButtonState.BUSY, Host.Get<Button>("Confirm").State);
    }

    private void Open(string tab)
    {
        MenusScreenManager.Instance.SetSection(MenusScreenManager.MenuSection.SOCIAL, force: true);
        Host.Advance(0.5);
        // Asks for a Tab by type, since the same text can also stand on something that isn't one.
        Host.Tap(Host.Get<Tab>(tab));
        Host.Advance(0.5);
    }

    /// <summary>
    /// Items of tabs that aren't open are inactive and are passed over. Single throws if no item or
    /// more than one has the id.
    /// </summary>
    private void Choose<T>(int id) where T : ProfileSelectableItem =>
        Host.Tap(Host.Root.GetComponentsInChildren<T>().Single(item => item.IsActive && item.m_Id == id));

    /// <summary>
    /// Level and wealth fall as the number rises, so rankings made from a range are already in
    /// order. Player 5, for example, has level 295, owns 1,284,900 - 45,000 = 1,239,900 and is in
    /// the team, while every third player from 0 on has none. A given id replaces "p5" and leaves
    /// the rest unchanged.
    /// </summary>
    private static Profile Somebody(int i, string? id = null) => new()
    {
        uId = id ?? $"p{i}",
        name = $"Player{i}",
        level = 300 - i,
        colValue = 1_284_900 - i * 9_000,
        teamId = i % 3 == 0 ? null : "t",
        teamName = i % 3 == 0 ? null : "Salt and Solder",
        visuals = new()
        {
            m_ImageId = i % 12,
            m_FrameId = i % 6,
            m_ColorId = new[] { 0, 1, 2, 5, 20, 21, 22, 23 }[i % 8],
            m_GalleryId = $"premade_{i % 30}",
        },
        stats = new() { m_SocialPoints = 1204 + i },
        startDate = new(2026, 3, 5, 0, 0, 0, TimeSpan.Zero),
        favouriteJewels = [new() { defId = i % 20, completionDate = DateTimeOffset.UnixEpoch }],
    };
}
