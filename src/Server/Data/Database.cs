using System.Data.Common;
using System.Reflection;

namespace Starveil.Backend.Data;

/// <summary>The server's database. The two subclasses contain everything that differs between PostgreSQL and SQLite.</summary>
public abstract class Database : IAsyncDisposable
{
    /// <summary>Raised with the topic that has changed, here or in another process; null if notifications may have been missed.</summary>
    public event Action<string?>? OnMoved;

    public static Database Open(ServerSettings settings, ILogger log) =>
        settings.Database is { } address
            ? new PostgresDatabase(address, log)
            : new SqliteDatabase(Path.Combine(settings.Folder, "game.db"), settings.IsAtHome, log);

    /// <summary>Runs queries without a transaction.</summary>
    public async Task<T> Read<T>(Func<Work, Task<T>> ask)
    {
        await using var connection = await Connect();
        return await ask(new Work(connection, transaction: null));
    }

    /// <summary>Runs a transaction. An exception rolls it back.</summary>
    public virtual async Task<T> Change<T>(Func<Work, Task<T>> act)
    {
        await using var connection = await Connect();
        await using var transaction = await connection.BeginTransactionAsync();
        var result = await act(new Work(connection, transaction));
        await transaction.CommitAsync();
        return result;
    }

    public Task Change(Func<Work, Task> act) => Change(async work =>
    {
        await act(work);
        return true;
    });

    /// <summary>Runs an action while no other process on this database runs one.</summary>
    public virtual Task DoAlone(Func<Task> act) => act();

    /// <summary>Whether a row was refused because its key already exists.</summary>
    public abstract bool IsDuplicate(DbException cause);

    /// <summary>Notifies the listeners in all processes that a topic has changed. Call it after the commit.</summary>
    public virtual Task Announce(string topic)
    {
        Moved(topic);
        return Task.CompletedTask;
    }

    /// <summary>Runs the scripts that the database has not seen yet. If several processes start at once, one does this and the others wait.</summary>
    public virtual Task Prepare() => DoAlone(async () =>
    {
        await Change(work => work.Execute("CREATE TABLE IF NOT EXISTS scripts (name TEXT PRIMARY KEY)"));
        var assembly = Assembly.GetExecutingAssembly();
        var scripts = assembly.GetManifestResourceNames().Where(name => name.EndsWith(".sql", StringComparison.Ordinal));
        foreach (var name in scripts.Order(StringComparer.Ordinal))
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(name)!);
            var script = await reader.ReadToEndAsync();
            await Change(async work =>
            {
                var isNew = await work.Execute("INSERT INTO scripts (name) VALUES (@name) ON CONFLICT DO NOTHING", new { name }) == 1;
                // Tables can be large, or in use by a backup.
                if (isNew) await work.ExecuteAtLength(script);
            });
        }
    });

    public abstract ValueTask DisposeAsync();

    protected abstract Task<DbConnection> Connect();

    protected void Moved(string? topic) => OnMoved?.Invoke(topic);
}
