using System.Reflection;
using Xunit.Sdk;
using Xunit.v3;

namespace Starveil.Backend.Tests;

public enum DatabaseKind { SQLITE, POSTGRES }

/// <summary>Runs a test whose only parameter is the kind of database.</summary>
public abstract class OnDatabaseAttribute(DatabaseKind kind) : DataAttribute
{
    public override ValueTask<IReadOnlyCollection<ITheoryDataRow>> GetData(MethodInfo testMethod, DisposalTracker disposalTracker) =>
        new([new TheoryDataRow(kind)]);

    public override bool SupportsDiscoveryEnumeration() => true;
}

public sealed class OnSqliteAttribute() : OnDatabaseAttribute(DatabaseKind.SQLITE);

/// <summary>Skipped where it is not installed.</summary>
public sealed class OnPostgresAttribute : OnDatabaseAttribute
{
    public OnPostgresAttribute() : base(DatabaseKind.POSTGRES)
    {
        if (!Postgres.IsInstalled) Skip = "PostgreSQL is not installed: Debian's package is called postgresql.";
    }
}
