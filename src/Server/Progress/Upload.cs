using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Starveil.Backend.Progress;

/// <summary>The result of checking a journal.</summary>
public enum Verdict
{
    ACCEPTED = 0,
    REFUSED = 1,

    /// <summary>Refused, because the clock of the device was changed.</summary>
    CLOCK = 2,
}

/// <summary>A journal that a player has sent. If the reply gets lost, the game sends it again, perhaps with new entries at the end.</summary>
public sealed class Upload
{
    public int Count { get; set; }
    public string Hash { get; set; } = "";

    /// <summary>The hash of the first entry alone, by which a shorter version of the journal is recognised.</summary>
    public string FirstHash { get; set; } = "";

    public Verdict Verdict { get; set; }

    /// <summary>The latest time of all entries that were accepted, in this journal or earlier ones.</summary>
    public long Until { get; set; }

    public static Upload Of(IReadOnlyCollection<PlayerData.PendingEvents> journal, Verdict verdict, long until) =>
        new() { Count = journal.Count, Hash = HashOf(journal), FirstHash = HashOf(journal.Take(1)), Verdict = verdict, Until = until };

    /// <summary>Whether a journal contains all of this one and perhaps continues it.</summary>
    public bool IsBeginningOf(IReadOnlyCollection<PlayerData.PendingEvents> journal) =>
        Count > 0 && journal.Count >= Count && HashOf(journal.Take(Count)) == Hash;

    /// <summary>Whether a journal is an earlier version of this one, before the game added more entries to it.</summary>
    public bool Continues(IReadOnlyCollection<PlayerData.PendingEvents> journal) =>
        journal.Count > 0 && journal.Count < Count && HashOf(journal.Take(1)) == FirstHash;

    private static string HashOf(IEnumerable<PlayerData.PendingEvents> journal)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var entry in journal)
        {
            var parameters = string.Join('\n', entry.m_Params ?? []);
            var text = string.Create(CultureInfo.InvariantCulture, $"{entry.m_Event:D} {entry.m_TimeStamp} {parameters}\0");
            hash.AppendData(Encoding.UTF8.GetBytes(text));
        }
        return Convert.ToBase64String(hash.GetHashAndReset());
    }
}
