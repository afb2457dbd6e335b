using System.Collections.Concurrent;
using Starveil.Backend.Live;
using static Starveil.Net.TeamApi.TeamEvent;
using Change = Starveil.Net.TeamNotification.TeamNotificationChange;

namespace Starveil.Backend.Town;

/// <summary>Adds what townspeople say to the chat of a team, and their requests for lives, when a player looks at it.</summary>
internal sealed class TownTalk(Database database, ServerSettings settings)
{
    private static readonly TimeSpan LongestSilence = TimeSpan.FromDays(3), BetweenLooks = TimeSpan.FromMinutes(5);

    private readonly ConcurrentDictionary<string, DateTimeOffset> m_NextLooks = [];

    public async Task CatchUp(string teamId)
    {
        var now = GameClock.UtcNow;
        if (!settings.HasTown || m_NextLooks.TryGetValue(teamId, out var next) && now < next) return;
        var hasNews = await database.Change(work => CatchUp(work, teamId, now));
        // Set this last: until then, other requests must wait for the messages, too. The lock on the team makes them wait.
        m_NextLooks[teamId] = now + BetweenLooks;
        if (hasNews) await database.Announce(Topic.OfTeam(teamId));
    }

    /// <summary>Adds what was said since the last time; true if there is anything new.</summary>
    private static async Task<bool> CatchUp(Work work, string teamId, DateTimeOffset now)
    {
        // This locks the team until the end, so that no other request adds the same lines.
        if (await work.LockTeam(teamId, now.ToUnixTimeMilliseconds()) == null || await work.FindTeam(teamId) is not { } team) return false;
        var speech = new TownSpeech(team, await work.GetProfiles([.. team.members.Keys.Where(Townsperson.Is)]));
        var since = now - LongestSilence;
        if (await work.FindLastTalk(teamId) is { } last && DateTimeOffset.FromUnixTimeMilliseconds(last) is var latest && latest > since)
            since = latest;

        var hasNews = false;
        // Some messages of a day are only written on the next day.
        for (var day = since.UtcDateTime.Date.AddDays(-1); day <= now.UtcDateTime.Date; day = day.AddDays(1))
        {
            var news = speech.OfDay(day).Where(line => line.creationTime > since && line.creationTime <= now);
            foreach (var line in news.OrderBy(line => line.creationTime))
            {
                if (await work.HasLine(teamId, line.id)) continue;
                var isRequest = line.type == TeamEventType.REQUEST_LIVES;
                if (isRequest) await work.RemoveRequests(teamId, line.userId, line.type);
                line.updateTime = (await work.LockTeam(teamId, now.ToUnixTimeMilliseconds()))!.Value;
                await work.AddLine(line);
                await work.Signal(Topic.OfTeam(teamId), $"{(isRequest ? Change.REQUESTS_NEW : Change.TEAM_MESSAGE)}", now.ToUnixTimeMilliseconds());
                hasNews = true;
            }
        }
        return hasNews;
    }
}
