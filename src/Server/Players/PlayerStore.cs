using System.Data.Common;
using System.Threading.RateLimiting;

namespace Starveil.Backend.Players;

/// <summary>
/// The only way to change a player. Each change locks the player and runs in a transaction: it first applies what has happened to the player
/// meanwhile, then makes the change, then writes everything. Listeners are notified after the commit. A <see cref="Refusal"/> rolls everything back.
/// </summary>
public sealed class PlayerStore(Database database) : IDisposable
{
    /// <summary>Serialises the requests of one player. If they waited in the database, each of them would occupy a connection.</summary>
    private readonly PartitionedRateLimiter<string> m_Turns = PartitionedRateLimiter.Create<string, string>(player =>
        RateLimitPartition.GetConcurrencyLimiter(player, _ => new() { PermitLimit = 1, QueueLimit = int.MaxValue }));

    /// <summary>Slow changes keep a core busy, so only one for each core may run at a time.</summary>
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

    /// <summary>For slow changes, such as checking a journal: limits how many run at a time.</summary>
    /// <param name="gone">Cancelled when the client no longer waits for the change, which is then dropped unless it has begun.</param>
    public async Task<T> ChangeAtLength<T>(string playerId, Func<PlayerChange, Task<T>> act, CancellationToken gone)
    {
        using var turn = await m_Turns.AcquireAsync(playerId, cancellationToken: gone);
        await m_Cores.WaitAsync(gone);
        try
        {
            return await ChangeNow(playerId, change =>
            {
                gone.ThrowIfCancellationRequested();
                return act(change);
            });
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

    /// <summary>Reports a conflict if another player has taken a name or an account after this change checked that it was free.</summary>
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
