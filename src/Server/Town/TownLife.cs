/*
 * Brings the stored town up to date before a request goes on, if the last update is an hour or
 * more away. The request that finds it due waits until people and teams are written in one
 * database change. The semaphore and the time of the last look, shared by all requests through
 * this filter, keep simultaneous requests from repeating the work.
 */
namespace Starveil.Backend.Town;

/// <summary>
/// Adds townspeople to the places where players look for company: leaderboards, suggestions and teams. Their progress is updated at most once an
/// hour, and only when a player looks, so nothing runs in the background.
/// </summary>
internal sealed class TownLife(Database database, ServerSettings settings) : IEndpointFilter
{
    private static readonly TimeSpan BetweenLooks = TimeSpan.FromHours(1);

    private readonly SemaphoreSlim m_OneAtATime = new(1);
    /// <summary>
    /// Starts at the year 1, so the first request after a start is always due.
    /// </summary>
    private DateTimeOffset m_LastLook;

    /// <summary>Also true if the clock was set back since.</summary>
    private bool IsDue => (GameClock.UtcNow - m_LastLook).Duration() >= BetweenLooks;

    public async ValueTask<object?> InvokeAsync(EndpointFilterInvocationContext context, EndpointFilterDelegate next)
    {
        if (settings.HasTown && IsDue) await Update();
        return await next(context);
    }

    private async Task Update()
    {
        await m_OneAtATime.WaitAsync();
        try
        {
            // Asked again after waiting: if ten requests arrive together, the first updates and
            // the other nine return here.
            if (!IsDue) return;
            var now = GameClock.UtcNow;
            await database.Change(work => Update(work, now));
            // Set only after the change has succeeded, so a failed update is tried again by the
            // next request.
            m_LastLook = now;
        }
        finally
        {
            m_OneAtATime.Release();
        }
    }

    private static async Task Update(Work work, DateTimeOffset now)
    {
        if (now >= EventCalendar.Beginning)
            await work.CorrectTownBeginning(EventCalendar.Beginning.ToUnixTimeMilliseconds(), now.ToUnixTimeMilliseconds());
        // If no beginning is stored, now counts as the beginning, which gives 0 days.
        var beginning = await work.FindTownBeginning() is { } time ? DateTimeOffset.FromUnixTimeMilliseconds(time) : now;
        // Less than none if the clock is behind now.
        var days = Math.Max(0, (now - beginning).TotalDays);
        await work.TakeUpForTown();
        foreach (var person in TownContent.People.OrderBy(person => person.Id, StringComparer.Ordinal))
        {
            // Worked out from the days passed, not from the document of the last update, so hours
            // in which nobody looked need no catching up.
            var document = person.GetDocument(days, now, GameContent.Definitions);
            await work.PutTownsperson(document, person.GetLastVisit(now).ToUnixTimeMilliseconds());
        }
        foreach (var team in TownContent.Teams) await Update(work, team, now);
    }

    private static async Task Update(Work work, TownTeam team, DateTimeOffset now)
    {
        // Details and members are only written when the team is new. Later edits to the content
        // don't reach a team that is already stored.
        if (await work.FindTeam(team.Id) == null)
        {
            await work.AddTeam(new()
            {
                id = team.Id,
                creationTime = now.AddDays(-team.DaysBefore),
                name = team.Name,
                description = team.Description,
                logoId = team.Banner,
                type = team.Type,
                requiredLevel = team.RequiredLevel,
                location = team.Country,
            });
            foreach (var (person, role) in team.Members)
            {
                await work.AddMember(team.Id, person.Id, role, now.ToUnixTimeMilliseconds());
                await work.SetHelps(person.Id, person.CountLives(days: 0, "given"));
            }
        }
        await work.CountMembers(team.Id);
    }
}
