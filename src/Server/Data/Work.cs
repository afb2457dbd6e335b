using System.Data.Common;
using Dapper;

namespace Starveil.Backend.Data;

/// <summary>
/// One connection to the database, with a transaction if something changes. The queries are extension methods of this class, in one file for each
/// area. SQL belongs in this folder only.
/// </summary>
public sealed class Work(DbConnection connection, DbTransaction? transaction)
{
    /// <summary>The placeholder for the values in <see cref="ListAmong"/>.</summary>
    public const string AMONG = "@@among";

    /// <summary>Returns how many rows were changed.</summary>
    public Task<int> Execute(string sql, object? values = null) => connection.ExecuteAsync(sql, values, transaction);

    /// <summary>Runs SQL that may take any time. Everything else fails after half a minute.</summary>
    public Task ExecuteAtLength(string sql) => connection.ExecuteAsync(sql, transaction: transaction, commandTimeout: 0);

    /// <summary>The first row; null or 0 when there is none.</summary>
    public Task<T?> Find<T>(string sql, object? values = null) => connection.QueryFirstOrDefaultAsync<T>(sql, values, transaction);

    public async Task<List<T>> List<T>(string sql, object? values = null) => [.. await connection.QueryAsync<T>(sql, values, transaction)];

    /// <summary>
    /// Returns the rows that match any of these values. <see cref="AMONG"/> is their place in the query, as in "WHERE id IN ({Work.AMONG})".
    /// </summary>
    /// <param name="others">The other values in the query.</param>
    public async Task<List<T>> ListAmong<T>(string sql, IReadOnlyCollection<string> values, object? others = null)
    {
        if (values.Count == 0) return [];
        var named = new DynamicParameters();
        foreach (var value in values) named.Add($"among{named.ParameterNames.Count()}", value);
        sql = sql.Replace(AMONG, string.Join(", ", named.ParameterNames.Select(name => $"@{name}")), StringComparison.Ordinal);
        named.AddDynamicParams(others);
        return await List<T>(sql, named);
    }
}
