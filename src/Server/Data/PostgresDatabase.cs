using System.Data.Common;
using Npgsql;

namespace Starveil.Backend.Data;

/// <summary>PostgreSQL, which any number of server processes can share. It also notifies them of each other's changes.</summary>
internal sealed class PostgresDatabase(string address, ILogger log) : Database
{
    /// <summary>The limit for each process, unless the connection string sets another one. PostgreSQL usually allows 100 in total.</summary>
    private const int MostConnections = 30;

    private static readonly TimeSpan PauseBetweenTries = TimeSpan.FromSeconds(1);

    private readonly NpgsqlDataSource m_Source = NpgsqlDataSource.Create($"Maximum Pool Size={MostConnections};{address}");
    private readonly CancellationTokenSource m_End = new();
    private Task m_Listening = Task.CompletedTask;

    public override bool IsDuplicate(DbException cause) => cause is PostgresException { SqlState: PostgresErrorCodes.UniqueViolation };

    public override async Task DoAlone(Func<Task> act)
    {
        // The lock is released when the transaction ends.
        await using var connection = await Connect();
        await using var transaction = await connection.BeginTransactionAsync();
        await new Work(connection, transaction).ExecuteAtLength("SELECT pg_advisory_xact_lock(1)");
        await act();
    }

    public override async Task Prepare()
    {
        // Gives byte-wise comparison the name that it has in SQLite. Only an index in this order can find texts by their first letters.
        await DoAlone(() => Change(work => work.Execute("""CREATE COLLATION IF NOT EXISTS "binary" FROM "C" """)));
        await base.Prepare();
        m_Listening = Task.Run(Listen);
    }

    /// <summary>Runs outside the transaction: a notification inside it makes all commits wait for each other.</summary>
    public override Task Announce(string topic) => Read(work => work.Execute("SELECT pg_notify('moved', @topic)", new { topic }));

    public override async ValueTask DisposeAsync()
    {
        await m_End.CancelAsync();
        await m_Listening;
        await m_Source.DisposeAsync();
    }

    protected override async Task<DbConnection> Connect() => await m_Source.OpenConnectionAsync();

    private async Task Listen()
    {
        while (!m_End.IsCancellationRequested)
        {
            try
            {
                await using var connection = await m_Source.OpenConnectionAsync(m_End.Token);
                connection.Notification += (_, news) => Moved(news.Payload);
                await using (var command = new NpgsqlCommand("LISTEN moved", connection)) await command.ExecuteNonQueryAsync(m_End.Token);
                // Notifications may have been missed while nothing was listening.
                Moved(null);
                while (true) await connection.WaitAsync(m_End.Token);
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (Exception cause)
            {
                log.LogWarning("The database connection for notifications was lost and is opened again: {Cause}", cause.Message);
                await Task.Delay(PauseBetweenTries, m_End.Token).ContinueWith(_ => { }, TaskScheduler.Default);
            }
        }
    }
}
