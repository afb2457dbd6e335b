using System.Data.Common;
using System.Reflection;

namespace Starveil.Backend.Data;

/// <summary>The server's tables. All that differs between the two kinds of database stands in the two classes below this one.</summary>
public abstract class Database : IAsyncDisposable
{
    /// <summary>A topic has moved, here or in another process; null when some may have done so unheard.</summary>
    public event Action<string?>? OnMoved;

    public static Database Open(ServerSettings settings, ILogger log) =>
        settings.Database is { } address
            ? new PostgresDatabase(address, log)
            : new SqliteDatabase(Path.Combine(settings.Folder, "game.db"), settings.IsAtHome, log);

    /// <summary>Looks something up, in no transaction.</summary>
    public async Task<T> Read<T>(Func<Work, Task<T>> ask)
    {
        await using var connection = await Connect();
        return await ask(new Work(connection, transaction: null));
    }

    /// <summary>Either everything that is done in here happens or, when something is thrown, nothing.</summary>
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

    /// <summary>Does something while no other process on this database does the same.</summary>
    public virtual Task DoAlone(Func<Task> act) => act();

    /// <summary>Whether a row was refused because there is one with the same key.</summary>
    public abstract bool IsDuplicate(DbException cause);

    /// <summary>Tells everybody who listens, in whatever process, that a topic has moved. Comes after the commit.</summary>
    public virtual Task Announce(string topic)
    {
        Moved(topic);
        return Task.CompletedTask;
    }

    /// <summary>Brings the tables up to date. Of several processes that start at once, one does it and the others wait.</summary>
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
                if (isNew) await work.Execute(script);
            });
        }
    });

    public abstract ValueTask DisposeAsync();

    protected abstract Task<DbConnection> Connect();

    protected void Moved(string? topic) => OnMoved?.Invoke(topic);
}
