namespace Starveil.Backend;

/// <summary>What a server is started with.</summary>
public sealed record ServerSettings
{
    /// <summary>The folder for letters that are not sent.</summary>
    public const string MAIL_FOLDER = "mail";

    /// <summary>Where its files lie: log, mail, pictures, and the database unless another one is named.</summary>
    public required string Folder { get; init; }

    /// <summary>Where it listens; port 0 takes a free one.</summary>
    public string Urls { get; init; } = "http://127.0.0.1:0";

    /// <summary>How the world reaches the server, with a slash at the end; null when that is the address it was asked at.</summary>
    public string? PublicUrl { get; init; }

    /// <summary>How to reach PostgreSQL; null for a file of its own.</summary>
    public string? Database { get; init; }

    /// <summary>It serves the one player whose game it runs in, and trusts them.</summary>
    public bool IsAtHome { get; init; }

    /// <summary>What costs money is sold to players who do not pay it. Without it nothing is sold for money.</summary>
    public bool HasPracticeStore { get; init; }

    /// <summary>Games that were played elsewhere are not taken over: nobody can tell whether one is made up.</summary>
    public bool IsClosed { get; init; }

    /// <summary>Where letters are handed in, as smtp://user:password@host:port?from=address; null for files in the folder.</summary>
    public string? Mail { get; init; }

    /// <summary>Townspeople live among the players.</summary>
    public bool HasTown { get; init; } = true;

    /// <summary>Nobody may ask as often as they like.</summary>
    public bool HasLimits { get; init; }

    /// <summary>Tests may turn its clock and let requests fail.</summary>
    public bool HasTestControls { get; init; }
}
