namespace Starveil.Backend.Data;

/// <summary>Deletes expired records once a day.</summary>
internal sealed class Housekeeping(Database database, TimeProvider clock, ILogger<Housekeeping> log) : Microsoft.Extensions.Hosting.BackgroundService
{
    private static readonly TimeSpan
        TrackingsStay = TimeSpan.FromDays(90),
        PoolsStay = TimeSpan.FromDays(90),
        EntriesStay = TimeSpan.FromDays(7),
        OthersStay = TimeSpan.FromDays(1);

    protected override async Task ExecuteAsync(CancellationToken stoppingToken)
    {
        // Wait first: at home the game starts at the same time, and should not be slowed down.
        for (var pause = TimeSpan.FromMinutes(5); ; pause = TimeSpan.FromDays(1))
        {
            await Task.Delay(pause, clock, stoppingToken);
            try
            {
                await CleanUp();
            }
            catch (Exception cause)
            {
                log.LogError(cause, "Expired data could not be deleted");
            }
        }
    }

    private Task CleanUp()
    {
        var now = clock.GetUtcNow();
        return database.Change(async work =>
        {
            await work.ForgetTrackings((now - TrackingsStay).UtcTicks);
            await work.ForgetTracked((now - OthersStay).ToUnixTimeMilliseconds());
            await work.ForgetPools((now - PoolsStay).ToUnixTimeMilliseconds());
            await work.ForgetEntries((now - EntriesStay).ToUnixTimeMilliseconds());
            await work.ForgetAttempts((now - OthersStay).ToUnixTimeMilliseconds());
            await work.ForgetCodes((now - OthersStay).ToUnixTimeMilliseconds());
        });
    }
}
