/*
 * Feeds notifications to a game through a scripted server, by polling and by stream, and checks
 * their effect on the player data, the caches and the popups. The tests share m_News, the document
 * that the server hands out: they change it and then call AskAgain or write it to a stream. The
 * constructor's login takes in the first state of that document, so only what is added later
 * counts as new.
 */
using System.Net;
using Starveil.App;
using Starveil.Net;
using Starveil.Social;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using Entry = Starveil.Net.Notification.NotificationInstance;
using Kind = Starveil.Rules.Global.NOTIFICATION_TYPE;
using Notification = Starveil.Net.Notification;

namespace Starveil.Game.Tests.Net;

public sealed class NotificationTests : IDisposable
{
    private const string Request = "GET notifications/self";

    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ErrorLog m_Errors = new();
    private readonly PlayerData m_Player = new() { id = "ada" };
    private readonly Notification m_News = new() { timestamps = [], notifications = [] };

    public NotificationTests()
    {
        m_App = new TestApp(m_Server);
        m_App.Managers.m_OrrinDataManager.m_GameLogicManager.SetPlayerData(m_Player, null, OnSave: null, saveLocal: false);
        // Built per request from m_News, so a test only has to change that object to change the
        // next answer.
        m_Server.On(Request, _ => Answer.Ok(new NotificationsResponse { notification = m_News }));
        // Notifications that are already there at the login aren't new.
        m_News.notifications!.Add(Life("old"));
        m_News.timestamps!["FRIEND_ADDED"] = 1;
        m_App.Managers.m_NotificationManager.OnLogin();
        m_App.Host.RunFrames();
    }

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void EachNotificationIsAppliedOnceDespiteInvalidOnes()
    {
        // The broken entry comes before the valid one, so giving up at the first error would lose
        // "new".
        m_News.notifications!.AddRange([new Entry { type = Kind.ADD_JEWEL, timestamp = 2, payload = "{cut o" }, Life("new")]);
        m_News.timestamps!["SOMETHING_OF_TOMORROW"] = 5;
        AskAgain();
        AskAgain();
        Assert.Equal(["new"], m_Player.m_StoredTries.Keys);
        // The tries are keyed by id and would hide a second application; this count wouldn't. The
        // second AskAgain delivers the same list again.
        Assert.Equal(1, m_Player.m_Stats.m_HelpsReceived);
        Assert.Contains("SOMETHING_OF_TOMORROW", m_Errors.ToString());
        Assert.Contains("ADD_JEWEL", m_Errors.ToString());
    }

    [Fact]
    public void FriendNotificationsUpdateFriendsAndRequests()
    {
        var caches = m_App.Managers.m_GameCachesManager;
        caches.m_FriendRequestsManager.Set(
            new FriendRequestsResponse { friendRequestsReceived = [new() { fromUserId = "bea" }, new() { fromUserId = "cleo" }] });
        m_Server.On("GET players/self/friends", Answer.Ok(new List<Profile> { new() { uId = "bea" } }));
        // Rises from the 1 of the constructor, which tells the game that its friends have changed.
        m_News.timestamps!["FRIEND_ADDED"] = 2;
        AskAgain();
        // The made-up friends are added only to the list that is shown, not to the player's own
        // friends. Bea's request disappears because she is a friend now.
        Assert.Equal(["bea", MadeUpFriends.ONDINE, MadeUpFriends.CORVIN], caches.m_FriendsManager.Value!.Select(friend => friend.uId));
        Assert.Equal(["bea"], m_Player.friends.Keys);
        Assert.Equal(["cleo"], caches.m_FriendRequestsManager.Value!.friendRequestsReceived!.Select(request => request.fromUserId));

        m_Server.On("GET players/self/friends", HttpStatusCode.InternalServerError, Answer.Ok(new List<Profile>()));
        // The first request for the friends fails and must leave bea in place, hence 1 friend; the
        // second one gets the empty list, hence 0.
        foreach (var (time, friends) in new[] { (1, 1), (2, 0) })
        {
            m_News.timestamps["FRIEND_REMOVED"] = time;
            AskAgain();
            Assert.Equal(friends, m_Player.friends.Count);
        }
    }

    [Fact]
    public void TheGameIsOpenOnOneDeviceOnly()
    {
        m_News.lastDeviceId = Notification.HashDevice(DeviceIdentity.UniqueId);
        // The same version with a further part at its end must not count as a different build.
        m_News.lastBuild = PersistentManagers.GetBuildVersion(withGroup: false) + ".3";
        AskAgain();
        Assert.False(HasNotice());

        m_News.lastDeviceId = "another";
        // Arrives together with the news of the other device and must not be applied any more.
        m_News.notifications!.Add(Life("new"));
        AskAgain();
        m_App.Host.Advance(1);
        Assert.True(HasNotice());
        Assert.Empty(m_Player.m_StoredTries);

        bool HasNotice() => m_App.Managers.m_PopupManager.HasAnyPopup();
    }

    [Fact]
    public void NotificationsAreStreamedAndABrokenStreamIsReopened()
    {
        var managers = m_App.Managers;
        m_Player.m_CurrentTeamId = "night-shift";
        // Both streams have to exist before the login, which is when the game connects to them.
        var (first, team) = (m_Server.OpenStream("notifications/local"), m_Server.OpenStream("teams/night-shift/team_events/--notifications--"));
        managers.m_NotificationManager.OnLogin();
        // The first document of each stream sets the starting point; the second ones bring "new"
        // and raise TEAM_MESSAGE from 1 to 2, which makes a message unread.
        Write(first, m_News);
        Write(team, new TeamNotification { timestamps = new() { ["TEAM_MESSAGE"] = 1 } });
        m_App.Host.Advance(1);
        m_News.notifications!.Add(Life("new"));
        Write(first, m_News);
        Write(team, new TeamNotification { timestamps = new() { ["TEAM_MESSAGE"] = 2 } });
        m_App.WaitFor(() => m_Player.m_StoredTries.Count == 1 && managers.m_GameCachesManager.m_LastTeamMessageSeenManager.IsUnread());

        // Notifications that arrive between two connections must not be missed.
        var second = m_Server.OpenStream("notifications/local");
        // The second stream is already open when the first one ends. "newer" is in the very first
        // document of the new connection, so that document must be compared with what is known,
        // not taken as a new starting point.
        first.Dispose();
        m_News.notifications.Add(Life("newer"));
        Write(second, m_News);
        m_App.WaitFor(() => m_Player.m_StoredTries.Count == 2);
        // Allows for the request of the constructor's login, but no polling while a stream
        // delivers.
        Assert.Empty(m_Server.Sent(Request).Skip(1));

        managers.m_NotificationManager.OnLogOut();
        m_News.notifications.Add(Life("newest"));
        Write(second, m_News);
        m_App.Host.Advance(2);
        Assert.Equal(2, m_Player.m_StoredTries.Count);

        // The empty line ends an event, so without it the reader would keep waiting for more.
        static void Write<T>(StreamWriter stream, T document) => stream.Write($"event: document\ndata: {MessageJson.ToJson(document)}\n\n");
    }

    /// <summary>If there is no stream, or a proxy holds it back, the game polls the server.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NotificationsArePolledIfTheStreamIsMissingOrSilent(bool hasStream)
    {
        // The stream opens but nothing is ever written to it.
        if (hasStream) m_Server.OpenStream("notifications/local");
        m_App.Managers.m_NotificationManager.OnLogin();
        m_App.Host.Advance(22);
        // Counts the request of the constructor's login, so one poll falls within the 22 seconds.
        Assert.Equal(2, m_Server.Sent(Request).Count);
    }

    /// <summary>
    /// .NET seeds string hashes anew in each process, so a later notification can have a lower
    /// timestamp than an earlier one.
    /// </summary>
    private static Entry Life(string id) =>
        new() { type = Kind.CLAIMABLE_TRY, timestamp = id.GetHashCode(StringComparison.Ordinal), id = id, payload = "bea" };

    /// <summary>Lets the old answer age until the next one is due.</summary>
    private void AskAgain()
    {
        var sent = m_Server.Sent(Request).Count;
        m_App.Host.Clock.SetUtcNow(m_App.Host.Clock.UtcNow.AddMinutes(6));
        m_App.Host.Advance(31);
        // Exactly one more request, so a missing or doubled poll is noticed here and not in a
        // later check.
        Assert.Equal(sent + 1, m_Server.Sent(Request).Count);
    }
}
