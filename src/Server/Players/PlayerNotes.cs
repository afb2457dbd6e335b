using Starveil.Backend.Progress;

namespace Starveil.Backend.Players;

/// <summary>What the server stores about a player in addition to the document. Any area can add what it needs.</summary>
public sealed class PlayerNotes
{
    /// <summary>A hash of the device of the latest session.</summary>
    public string? Device { get; set; }

    /// <summary>The build of the game that last listened for notifications, without its test group.</summary>
    public string? Build { get; set; }

    /// <summary>The id of the latest grant. Each grant has a higher id than the one before.</summary>
    public long LastGrant { get; set; }

    /// <summary>When the player registered on this server.</summary>
    public DateTimeOffset Registered { get; set; }

    /// <summary>When the player accepted the licence agreement.</summary>
    public DateTimeOffset AcceptedLicence { get; set; }

    public Global.ABTestingIDs Group { get; set; }

    /// <summary>SHA-512 of the parents' PIN.</summary>
    public string? PinHash { get; set; }

    /// <summary>The hash of the e-mail address with which the PIN was set.</summary>
    public string? ParentMailHash { get; set; }

    /// <summary>The journal that was checked last; null before the first one.</summary>
    public Upload? Upload { get; set; }

    /// <summary>
    /// The journals that were checked before <see cref="Upload"/>, the latest first. One of them can arrive again later, from a slow process that
    /// the game has given up on.
    /// </summary>
    public List<Upload> EarlierUploads { get; set; } = [];

    /// <summary>
    /// The time until which the player must have been playing to produce everything that was replayed, in system ticks. It can only be a little
    /// ahead of the present. This limits how many levels a player can win, and how long refused journals can keep the server busy.
    /// </summary>
    public long PlayedUntil { get; set; }

    /// <summary>What requests have taken from the balances without the game knowing yet, in the order of <see cref="Balances"/>.</summary>
    public List<int> Owed { get; set; } = [];

    /// <summary>
    /// What the player has spent twice because the reply to a request was lost, in the order of <see cref="Balances"/>. It is taken from what the
    /// player earns later.
    /// </summary>
    public List<int> Debts { get; set; } = [];

    /// <summary>Only at home: whether our document differs from the game's, which will replace it as soon as that is possible.</summary>
    public bool IsAstray { get; set; }

    /// <summary>The codes that the player has redeemed.</summary>
    public List<string> Codes { get; set; } = [];

    /// <summary>The jewels that the player can't be given a second time.</summary>
    public List<int> GivenJewels { get; set; } = [];

    /// <summary>How often the player had the richest collection when a contest for it ended.</summary>
    public int WindowsWon { get; set; }

    /// <summary>The language of e-mails to the player.</summary>
    public string Language { get; set; } = "";

    public string? ReferralCode { get; set; }

    /// <summary>The last day on which somebody liked the player. <see cref="LikesOfDay"/> is the number of likes on that day.</summary>
    public DateTime LikeDay { get; set; }

    public int LikesOfDay { get; set; }

    /// <summary>Who has liked the player since the last session.</summary>
    public List<string> NewLikes { get; set; } = [];

    /// <summary>Reads stored notes. Those of an earlier version lack what was added since, which is then empty.</summary>
    public static PlayerNotes Parse(string text)
    {
        var notes = MessageJson.FromJson<PlayerNotes>(text);
        Gaps.Fill(notes);
        return notes;
    }
}
