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

/// <summary>The journal that a player sent last. If the reply gets lost, the game sends it again, perhaps with new entries at the end.</summary>
public sealed class Upload
{
    public int Count { get; set; }
    public string Hash { get; set; } = "";
    public Verdict Verdict { get; set; }

    /// <summary>The latest time of all entries that were accepted, in this journal or earlier ones.</summary>
    public long Until { get; set; }

    public static Upload Of(IReadOnlyCollection<PlayerData.PendingEvents> journal, Verdict verdict, long until) =>
        new() { Count = journal.Count, Hash = HashOf(journal), Verdict = verdict, Until = until };

    public bool IsBeginningOf(IReadOnlyCollection<PlayerData.PendingEvents> journal) =>
        Count > 0 && journal.Count >= Count && HashOf(journal.Take(Count)) == Hash;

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
