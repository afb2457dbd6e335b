using System.Collections.Concurrent;
using Starveil.Backend.Live;
using static Starveil.Net.TeamApi.TeamEvent;
using Change = Starveil.Net.TeamNotification.TeamNotificationChange;

namespace Starveil.Backend.Town;

/// <summary>Adds what townspeople say to the chat of a team, and their requests for lives, when a player looks at it.</summary>
internal sealed class TownTalk(Database database, ServerSettings settings)
{
    private static readonly TimeSpan LongestSilence = TimeSpan.FromDays(3), BetweenLooks = TimeSpan.FromMinutes(5);

    private readonly ConcurrentDictionary<string, DateTimeOffset> m_LastLooks = [];

    public async Task CatchUp(string teamId)
    {
        var now = GameClock.UtcNow;
        if (!settings.HasTown || m_LastLooks.TryGetValue(teamId, out var last) && (now - last).Duration() < BetweenLooks) return;
        var hasNews = await database.Change(work => CatchUp(work, teamId, now));
        // Set this last: until then, other requests must wait for the messages, too. The lock on the team makes them wait.
        m_LastLooks[teamId] = now;
        if (hasNews) await database.Announce(Topic.OfTeam(teamId));
    }

    /// <summary>Adds what was said since the last time; true if there is anything new.</summary>
    private static async Task<bool> CatchUp(Work work, string teamId, DateTimeOffset now)
    {
        // This locks the team until the end, so that no other request adds the same lines.
        if (await work.LockTeam(teamId, now.ToUnixTimeMilliseconds()) == null || await work.FindTeam(teamId) is not { } team) return false;
        var speech = new TownSpeech(team, await work.GetProfiles([.. team.members.Keys.Where(Townsperson.Is)]));
        var since = now - LongestSilence;
        if (await FindLastTalk(work, teamId, now) is { } last && last > since) since = last;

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

    /// <summary>
    /// Returns when a townsperson last said something. If the clock was ahead then, the lines from the future get the present time. Otherwise, the
    /// town would be silent until then, and all new lines would be above them.
    /// </summary>
    private static async Task<DateTimeOffset?> FindLastTalk(Work work, string teamId, DateTimeOffset now)
    {
        if (await work.FindLastTalk(teamId) is not { } last) return null;
        var moved = DateTimeOffset.FromUnixTimeMilliseconds(last);
        // If it is only some days, or the clock shows a time before the game existed, the clock may be behind now.
        if (moved < now + EventCalendar.Week || now < EventCalendar.Beginning) return moved;

        var lines = await work.GetLines(teamId, since: 0, most: int.MaxValue);
        foreach (var line in lines.Where(line => line.creationTime > now))
        {
            line.creationTime = now;
            await work.UpdateLine(line);
        }
        return lines.Where(line => Townsperson.Is(line.userId)).Max(line => (DateTimeOffset?)line.creationTime);
    }
}
