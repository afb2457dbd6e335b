using System.Data.Common;
using Microsoft.Data.Sqlite;

namespace Starveil.Backend.Data;

/// <summary>A file, for the one process that serves a player at home.</summary>
internal sealed class SqliteDatabase(string path, bool isAtHome, ILogger log) : Database
{
    private const int DuplicateRow = 2067, DuplicateKey = 1555, Damaged = 11, NoDatabase = 26;

    private readonly string m_Address = new SqliteConnectionStringBuilder { DataSource = path }.ToString();

    /// <summary>The file takes one writer at a time. They wait here, for the file itself lets them try again only every now and then.</summary>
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
            // The player's game lies on their device as well, and comes back from there.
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
    }
}
