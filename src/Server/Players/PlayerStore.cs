using System.Data.Common;
using System.Threading.RateLimiting;

namespace Starveil.Backend.Players;

/// <summary>
/// The one road on which players change: alone with their document in a transaction, first what has happened to them meanwhile, then the change,
/// then everything is written, and after that everybody hears of it who should. A <see cref="Refusal"/> leaves everything as it was.
/// </summary>
public sealed class PlayerStore(Database database) : IDisposable
{
    /// <summary>Requests of the same player wait here. In the database each of them would keep a connection from everybody else.</summary>
    private readonly PartitionedRateLimiter<string> m_Turns = PartitionedRateLimiter.Create<string, string>(player =>
        RateLimitPartition.GetConcurrencyLimiter(player, _ => new() { PermitLimit = 1, QueueLimit = int.MaxValue }));

    /// <summary>A journal takes a core for as long as it lasts, and there are no more of them.</summary>
    private readonly SemaphoreSlim m_Cores = new(Environment.ProcessorCount);

    public void Dispose()
    {
        m_Turns.Dispose();
        m_Cores.Dispose();
    }

    public async Task<T> Change<T>(string playerId, Func<PlayerChange, Task<T>> act)
    {
        using var turn = await m_Turns.AcquireAsync(playerId);
        return await ChangeNow(playerId, act);
    }

    /// <summary>A change that takes its time.</summary>
    public async Task<T> ChangeAtLength<T>(string playerId, Func<PlayerChange, Task<T>> act)
    {
        using var turn = await m_Turns.AcquireAsync(playerId);
        await m_Cores.WaitAsync();
        try
        {
            return await ChangeNow(playerId, act);
        }
        finally
        {
            m_Cores.Release();
        }
    }

    public Task<T> Change<T>(string playerId, Func<PlayerChange, T> act) => Change(playerId, change => Task.FromResult(act(change)));

    public Task Change(string playerId, Func<PlayerChange, Task> act) => Change(playerId, async change =>
    {
        await act(change);
        return true;
    });

    public Task Change(string playerId, Action<PlayerChange> act) => Change(playerId, change =>
    {
        act(change);
        return Task.FromResult(true);
    });

    private async Task<T> ChangeNow<T>(string playerId, Func<PlayerChange, Task<T>> act)
    {
        var (result, topics) = await Change(async work =>
        {
            var change = await PlayerChange.Begin(work, playerId);
            var result = await act(change);
            await change.Finish();
            return (result, change.Topics);
        });
        foreach (var topic in topics) await database.Announce(topic);
        return result;
    }

    /// <summary>Somebody else can take a name or an account between the look at it and the end of the change.</summary>
    private async Task<T> Change<T>(Func<Work, Task<T>> act)
    {
        try
        {
            return await database.Change(act);
        }
        catch (DbException cause) when (database.IsDuplicate(cause))
        {
            throw new Refusal(StatusCodes.Status409Conflict);
        }
    }
}
