using System.Data.Common;
using Microsoft.Data.Sqlite;

namespace Starveil.Backend.Data;

/// <summary>SQLite, for a single server process: at home, or if no other database is set.</summary>
internal sealed class SqliteDatabase(string path, bool isAtHome, ILogger log) : Database
{
    private const int DuplicateRow = 2067, DuplicateKey = 1555, Damaged = 11, NoDatabase = 26;

    private readonly string m_Address = new SqliteConnectionStringBuilder { DataSource = path }.ToString();

    /// <summary>SQLite allows one writer at a time. The others queue here, because SQLite would only let them retry every now and then.</summary>
    private readonly SemaphoreSlim m_Writer = new(1);

    public override async Task<T> Change<T>(Func<Work, Task<T>> act)
    {
        await m_Writer.WaitAsync();
        try
        {
            return await base.Change(act);
        }
        finally
        {
            m_Writer.Release();
        }
    }

    public override bool IsDuplicate(DbException cause) => cause is SqliteException { SqliteExtendedErrorCode: DuplicateRow or DuplicateKey };

    public override async Task Prepare()
    {
        try
        {
            await SetUp();
        }
        catch (SqliteException cause) when (isAtHome && cause.SqliteErrorCode is Damaged or NoDatabase)
        {
            // The player's progress is also stored on the device, and the game uploads it again.
            await DisposeAsync();
            log.LogError("The database is damaged and was set aside as {File}: {Cause}", SafeFile.SetAside(path), cause.Message);
            foreach (var rest in new[] { "-wal", "-shm" }) File.Delete(path + rest);
            await SetUp();
        }
    }

    public override ValueTask DisposeAsync()
    {
        using var connection = new SqliteConnection(m_Address);
        SqliteConnection.ClearPool(connection);
        return ValueTask.CompletedTask;
    }

    protected override async Task<DbConnection> Connect()
    {
        var connection = new SqliteConnection(m_Address);
        await connection.OpenAsync();
        using var command = connection.CreateCommand();
        command.CommandText = "PRAGMA synchronous=NORMAL";
        command.ExecuteNonQuery();
        return connection;
    }

    private async Task SetUp()
    {
        await Read(work => work.Execute("PRAGMA journal_mode=WAL"));
        await base.Prepare();
        if (isAtHome && await Read(FindDamage) is { } damage) throw new SqliteException(damage, Damaged);
    }

    /// <summary>
    /// Returns what is damaged; null if nothing is. Damage in the middle of the file would otherwise make every request fail that comes across it.
    /// </summary>
    private static async Task<string?> FindDamage(Work work)
    {
        if (await work.Find<string>("PRAGMA quick_check(1)") is var found and not "ok") return found ?? "The check returned nothing.";
        return await work.Find<string>(
            "SELECT 'The document of player ' || id FROM players WHERE document <> '' AND NOT (json_valid(document) AND json_valid(notes))");
    }
}
