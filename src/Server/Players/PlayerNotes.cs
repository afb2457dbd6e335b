using Starveil.Backend.Progress;

namespace Starveil.Backend.Players;

/// <summary>What the server keeps of a player beside the document. An area that needs something more adds it here.</summary>
public sealed class PlayerNotes
{
    /// <summary>The device of the latest session.</summary>
    public string? DeviceId { get; set; }

    /// <summary>The program that listened last, without its test group.</summary>
    public string? Build { get; set; }

    /// <summary>The id of the newest grant. The next one gets a higher one.</summary>
    public long LastGrant { get; set; }

    /// <summary>When the player began here.</summary>
    public DateTimeOffset Registered { get; set; }

    /// <summary>When the player has accepted the licence agreement.</summary>
    public DateTimeOffset AcceptedLicence { get; set; }

    public Global.ABTestingIDs Group { get; set; }

    /// <summary>SHA-512 of the parents' PIN.</summary>
    public string? PinHash { get; set; }

    /// <summary>Of the address that has set the PIN.</summary>
    public string? ParentMailHash { get; set; }

    /// <summary>The journal that was checked last; null before the first one.</summary>
    public Upload? Upload { get; set; }

    /// <summary>What requests have taken from the document that the game has not heard of yet, in the order of <see cref="Balances"/>.</summary>
    public List<int> Owed { get; set; } = [];

    /// <summary>At home: the game's document has gone another way than ours, and takes its place when it can.</summary>
    public bool IsAstray { get; set; }

    /// <summary>The codes that the player has typed in.</summary>
    public List<string> Codes { get; set; } = [];

    /// <summary>Jewels that are given once in a life.</summary>
    public List<int> GivenJewels { get; set; } = [];

    /// <summary>How often the player had the richest collection when a contest for it ended.</summary>
    public int WindowsWon { get; set; }

    /// <summary>In which the player's letters are written.</summary>
    public string Language { get; set; } = "";

    public string? ReferralCode { get; set; }

    /// <summary>The last day on which somebody has liked the player, and how many have on that day.</summary>
    public DateTime LikeDay { get; set; }

    public int LikesOfDay { get; set; }

    /// <summary>Who has liked the player since the last session.</summary>
    public List<string> NewLikes { get; set; } = [];
}
