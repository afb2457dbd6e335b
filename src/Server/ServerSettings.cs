namespace Starveil.Backend;

/// <summary>The settings that a server starts with.</summary>
public sealed record ServerSettings
{
    /// <summary>The folder for e-mails that are not sent.</summary>
    public const string MAIL_FOLDER = "mail";

    /// <summary>The folder for the server's files: log, e-mails, pictures and, unless <see cref="Database"/> is set, the database.</summary>
    public required string Folder { get; init; }

    /// <summary>The addresses to listen on. Port 0 means any free port.</summary>
    public string Urls { get; init; } = "http://127.0.0.1:0";

    /// <summary>The public address of the server, with a slash at the end; null if it is the one that requests are sent to.</summary>
    public string? PublicUrl { get; init; }

    /// <summary>The connection string for PostgreSQL; null to use a SQLite file instead.</summary>
    public string? Database { get; init; }

    /// <summary>Whether the server runs inside the game. It then has a single player, and trusts them.</summary>
    public bool IsAtHome { get; init; }

    /// <summary>Whether players buy what costs money with practice dollars. Otherwise it is not for sale.</summary>
    public bool HasPracticeStore { get; init; }

    /// <summary>Whether to refuse games that were played elsewhere, because nobody can check whether they are genuine.</summary>
    public bool IsClosed { get; init; }

    /// <summary>The mail server, as smtp://user:password@host:port?from=address; null to write e-mails into the folder instead.</summary>
    public string? Mail { get; init; }

    /// <summary>Whether townspeople live among the players.</summary>
    public bool HasTown { get; init; } = true;

    /// <summary>Whether the number of requests is limited.</summary>
    public bool HasLimits { get; init; }

    /// <summary>Whether tests may change the server's clock and make requests fail.</summary>
    public bool HasTestControls { get; init; }
}
