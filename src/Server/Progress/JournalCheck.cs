using Starveil.Backend.Players;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Backend.Progress;

/// <summary>
/// Brings a player's document to where the game stands, by doing again what the journal says. The document that the game sends is compared, not
/// believed. At home nobody cheats: there a fault of ours must not cost progress, so the game's own document is taken once the two disagree.
/// </summary>
internal sealed class JournalCheck(PlayerChange change, bool isAtHome, ILogger log)
{
    private const int MostDiscos = 10;

    /// <summary>Clocks that were never set right are behind by hours.</summary>
    private const long SlowestClock = TimeSpan.TicksPerDay;

    private PlayerNotes Notes => change.Notes;

    /// <summary>How far the player's time has come. Nobody has played before they began.</summary>
    private long Reached => Math.Max(Notes.Upload?.Until ?? 0, Notes.Registered.UtcTicks - SlowestClock);

    /// <param name="told">The game's document; null when it sent none.</param>
    /// <param name="journal">What it wants to have checked now.</param>
    /// <param name="isBelieved">The game's document is taken as it is, which only happens at home.</param>
    public Verdict Check(PlayerData? told, List<PlayerData.PendingEvents> journal, bool isBelieved)
    {
        isBelieved &= isAtHome;
        journal.RemoveAll(entry => entry == null);
        var known = Notes.Upload is { } last && last.IsBeginningOf(journal) ? last : null;
        if (known != null && !isBelieved && (known.Count == journal.Count || known.Verdict != Verdict.ACCEPTED)) return known.Verdict;

        told?.FillGaps();
        var isComplete = told != null && told.m_PendingEventsToValidate!.Count <= journal.Count;
        var entries = journal.GetRange(known?.Count ?? 0, journal.Count - (known?.Count ?? 0));
        var followed = entries.Count;
        var verdict = isBelieved || Notes.IsAstray ? Verdict.REFUSED : Replay(entries, out followed);
        if (verdict == Verdict.ACCEPTED && isComplete && !IsExplained(told!)) verdict = Verdict.REFUSED;
        if (verdict != Verdict.ACCEPTED && isAtHome)
        {
            FollowGame(told, entries, isComplete);
            (verdict, followed) = (Verdict.ACCEPTED, entries.Count);
        }

        var until = entries.Take(followed).Select(entry => entry.m_TimeStamp).Append(Reached).Max();
        if (journal.Count > 0) Notes.Upload = Upload.Of(journal, verdict, until);
        if (verdict == Verdict.ACCEPTED)
        {
            // Anything but 0 tells the game that there is one of this player here.
            change.Document.m_SaveTimeTicks = Math.Max(change.Document.m_SaveTimeTicks, Notes.Upload?.Until ?? change.Now.UtcTicks);
            change.Document.m_DoubleDiscoCount = Math.Clamp(told?.m_DoubleDiscoCount ?? change.Document.m_DoubleDiscoCount, 0, MostDiscos);
            if (entries.Exists(entry => entry.m_Event == Kind.GAMEPLAY_END_LEVEL)) change.Document.lastLevelTime = change.Now;
        }
        change.Settle();
        return verdict;
    }

    /// <param name="followed">How many entries the document has now behind it.</param>
    private Verdict Replay(List<PlayerData.PendingEvents> entries, out int followed)
    {
        followed = entries.Count;
        if (entries.Count == 0) return Verdict.ACCEPTED;
        var before = MessageJson.ToJson(change.Document);
        var result = Run(entries);
        if (result.Refusal == null) return Verdict.ACCEPTED;

        log.LogWarning("The journal of {Player} was refused: {Reason}", change.PlayerId, result.Refusal);
        // Half of the refused entry may have happened. What stood before it is kept.
        change.Replace(MessageJson.FromJson<PlayerData>(before));
        Run(entries.GetRange(0, followed = result.Accepted));
        return result.ClockWasMoved ? Verdict.CLOCK : Verdict.REFUSED;
    }

    private JournalReplay.Result Run(List<PlayerData.PendingEvents> entries)
    {
        change.Rules.m_PlayerData!.m_PendingEventsToValidate = null;
        return JournalReplay.Run(change.Rules, entries, isAtHome ? null : Reached);
    }

    /// <summary>
    /// Less than here is left alone: the next start brings what is missing. What requests have taken here is still in the game until it has
    /// their answers.
    /// </summary>
    private bool IsExplained(PlayerData told)
    {
        var more = Balances.Of(told).Zip(Balances.Of(change.Document), (there, here) => Math.Max(0, there - here)).ToList();
        for (var i = 0; i < more.Count; i++)
        {
            if (more[i] <= Notes.Owed.ElementAtOrDefault(i)) continue;
            log.LogWarning("The document of {Player} holds {More} more of balance {Index} than its journal explains", change.PlayerId, more[i], i);
            return false;
        }
        Notes.Owed = more;
        return true;
    }

    /// <summary>The game's document takes the place of ours, as soon as it has nothing behind it that would then be counted twice.</summary>
    private void FollowGame(PlayerData? told, List<PlayerData.PendingEvents> entries, bool isComplete)
    {
        var ours = change.Document;
        foreach (var entry in entries)
        {
            if (entry is { m_Event: Kind.PROCESS_SERVER_EVENT, m_Params: [{ } taken, ..] }) ours.m_PendingServerEventsToValidate.Remove(taken);
        }

        Notes.IsAstray = !isComplete || GameLogicManager.FindDamage(told) != null;
        if (Notes.IsAstray) return;

        foreach (var (id, grant) in ours.m_PendingServerEventsToValidate) told!.m_PendingServerEventsToValidate.TryAdd(id, grant);
        (told!.creationTime, told.country) = (ours.creationTime, ours.country);
        (told.lastLoginTime, told.lastLevelTime) = (ours.lastLoginTime, ours.lastLevelTime);
        change.Replace(told);
        Notes.Owed = [];
    }
}
