/*
 * Tests how the cached friends list shares, keeps and renews the answer of one server request. The
 * scripted server numbers its answers, so the name of the first friend tells which request the
 * cached value came from. Tests move the host's clock to age the cache, and they run refreshes
 * either to their end or side by side as routines.
 */
using System.Net;
using Starveil.App;
using Starveil.Net;
using Starveil.Social;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;

namespace Starveil.Game.Tests.Net;

public sealed class CachedServerResourceTests : IDisposable
{
    private const string Request = "GET players/self/friends";

    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;
    private readonly ErrorLog m_Errors = new();

    public CachedServerResourceTests()
    {
        m_App = new TestApp(m_Server);
        // The function runs for each request, and the count already includes the current one, so
        // the first answer is "friend of answer 1".
        m_Server.On(Request, _ => Answer.Ok(new List<Profile> { new() { uId = $"friend of answer {m_Server.Requests.Count}" } }));
    }

    private CachedFriends Friends => m_App.Managers.m_GameCachesManager.m_FriendsManager;
    private string? First => Friends.Value?[0].uId;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void ConcurrentRefreshesShareOneRequest()
    {
        var delay = m_Server.Delay(Request);
        // ToList starts the three routines once, right here. The forced refresh in the middle has
        // to join the running request as well, instead of sending a second one.
        var refreshes = new[] { false, true, false }.Select(force => m_App.Managers.StartRoutine(Friends.Refresh(force))).ToList();
        m_App.Host.RunFrames(5);
        Assert.DoesNotContain(refreshes, refresh => refresh.IsDone);

        delay.SetResult();
        m_App.WaitFor(() => refreshes.TrueForAll(refresh => refresh.IsDone));
        Assert.Equal(("friend of answer 1", 1), (First, m_Server.Requests.Count));
        // The two made-up friends follow those from the server, so the list isn't just what the
        // server sent.
        Assert.Equal([MadeUpFriends.ONDINE, MadeUpFriends.CORVIN], Friends.Value!.Skip(1).Select(friend => friend.uId));
    }

    [Fact]
    public void AResponseIsCachedForFiveMinutesUnlessARefreshIsForced()
    {
        Refresh();
        m_App.Host.Clock.SetUtcNow(m_App.Host.Clock.UtcNow.AddMinutes(4.99));
        Refresh();
        Assert.Equal("friend of answer 1", First);
        Refresh(force: true);
        Assert.Equal("friend of answer 2", First);
        // The five minutes count from the forced refresh. An age of exactly five minutes is
        // already too old.
        m_App.Host.Clock.SetUtcNow(m_App.Host.Clock.UtcNow.AddMinutes(5));
        Refresh();
        Assert.Equal("friend of answer 3", First);
        // The clock was ahead.
        m_App.Host.Clock.SetUtcNow(m_App.Host.Clock.UtcNow.AddYears(-10));
        // The cached answer now lies ten years in the future. It has to count as outdated, or it
        // would be kept until the clock caught up.
        Refresh();
        Assert.Equal("friend of answer 4", First);
    }

    [Fact]
    public void AFailedRefreshKeepsTheCachedValueAndIsRetriedNextTime()
    {
        Refresh();
        m_Server.On(Request, HttpStatusCode.InternalServerError, Answer.Ok(new List<Profile> { new() { uId = "new" } }));
        m_App.Host.Clock.SetUtcNow(m_App.Host.Clock.UtcNow.AddMinutes(6));
        Refresh();
        Assert.Equal("friend of answer 1", First);
        Assert.Contains("6", Friends.LastMessage);
        Refresh();
        // A successful refresh replaces the value and also clears the message of the failed one.
        Assert.Equal(("new", ""), (First, Friends.LastMessage));
    }

    [Fact]
    public void ACancelledRefreshDoesNotBlockLaterOnes()
    {
        // This reply is never released, so the first request would hang forever. It still counts
        // as a request, which is why the later refresh shows answer 2.
        m_Server.Delay(Request);
        m_App.Managers.StartRoutine(Friends.Refresh(false)).Stop();
        Refresh();
        Assert.Equal("friend of answer 2", First);
    }

    private void Refresh(bool force = false) => m_App.Run(Friends.Refresh(force));
}
