using Starveil.Backend.Players;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Backend.Progress;

/// <summary>
/// Brings a player's document up to date by replaying the journal of the game. The game also sends its own document, which is compared but not
/// trusted. At home nobody cheats, and a bug of ours must not cost the player progress: if the two documents differ there, the game's is used.
/// </summary>
internal sealed class JournalCheck(PlayerChange change, ServerSettings settings, ILogger log)
{
    private const int MostDiscos = 10, MostEarlierUploads = 5;

    /// <summary>In levels. A saved game that was restored from the copy beside it can be one behind ours.</summary>
    private const int FarBehind = 3;

    /// <summary>In ticks: how far the clock of a device may be behind. Clocks that were never set are hours behind.</summary>
    private const long SlowestClock = TimeSpan.TicksPerDay;

    /// <summary>
    /// Whether a refused journal leaves nothing behind. If only its times are wrong, it is refused without a replay: it may come again when the clock
    /// is right, and must not have used up the player's time by then.
    /// </summary>
    public bool IsAllOrNothing { get; init; }

    private PlayerNotes Notes => change.Notes;

    /// <summary>The time that the player's journal has reached. It starts at their registration, with some tolerance for slow clocks.</summary>
    private long Reached => Math.Max(Notes.Upload?.Until ?? 0, Notes.Registered.UtcTicks - SlowestClock);

    /// <param name="told">The game's document; null if it sent none.</param>
    /// <param name="journal">The entries that the game wants to have checked.</param>
    /// <param name="isBelieved">Whether to use the game's document without a check. Only has an effect at home.</param>
    public Verdict Check(PlayerData? told, List<PlayerData.PendingEvents> journal, bool isBelieved)
    {
        isBelieved &= settings.IsAtHome;
        journal.RemoveAll(entry => entry == null);
        var known = Notes.Upload is { } last && last.IsBeginningOf(journal) ? last : null;
        if (known != null && !isBelieved && (known.Count == journal.Count || known.Verdict != Verdict.ACCEPTED)) return known.Verdict;
        if (known == null && !isBelieved && FindOutdated(journal) is { } outdated) return outdated.Verdict;

        if (told != null && !settings.IsAtHome) told = Balances.CopyFrom(told);
        told?.FillGaps();
        var isComplete = told != null && told.m_PendingEventsToValidate!.Count <= journal.Count;
        var entries = journal.GetRange(known?.Count ?? 0, journal.Count - (known?.Count ?? 0));
        var followed = entries.Count;
        var verdict = isBelieved || Notes.IsAstray ? Verdict.REFUSED : Replay(entries, out followed);
        if (verdict == Verdict.ACCEPTED && isComplete && !IsExplained(told!)) verdict = Verdict.REFUSED;
        if (verdict != Verdict.ACCEPTED && settings.IsAtHome)
        {
            FollowGame(told, entries, isComplete);
            (verdict, followed) = (Verdict.ACCEPTED, entries.Count);
        }

        var until = entries.Take(followed).Select(entry => entry.m_TimeStamp).Append(Reached).Max();
        if (journal.Count > 0) Remember(Upload.Of(journal, verdict, until), continued: known);
        if (verdict == Verdict.ACCEPTED)
        {
            // Any value but 0 tells the game that this server has a document of the player.
            change.Document.m_SaveTimeTicks = Math.Max(change.Document.m_SaveTimeTicks, Notes.Upload?.Until ?? change.Now.UtcTicks);
            change.Document.m_DoubleDiscoCount = Math.Clamp(told?.m_DoubleDiscoCount ?? change.Document.m_DoubleDiscoCount, 0, MostDiscos);
            if (entries.Exists(entry => entry.m_Event == Kind.GAMEPLAY_END_LEVEL)) change.Document.lastLevelTime = change.Now;
        }
        change.Settle();
        return verdict;
    }

    /// <summary>Returns the upload that has already brought all of a journal, if that was not the last one.</summary>
    private Upload? FindOutdated(List<PlayerData.PendingEvents> journal) =>
        Notes.Upload is { } last && last.Continues(journal) ? last
        : Notes.EarlierUploads.Find(earlier => earlier.Continues(journal) || (earlier.Count == journal.Count && earlier.IsBeginningOf(journal)));

    private void Remember(Upload upload, Upload? continued)
    {
        if (Notes.Upload is { } last && last != continued) Notes.EarlierUploads = [last, .. Notes.EarlierUploads.Take(MostEarlierUploads - 1)];
        Notes.Upload = upload;
    }

    /// <param name="followed">How many of the entries are now part of the document.</param>
    private Verdict Replay(List<PlayerData.PendingEvents> entries, out int followed)
    {
        followed = entries.Count;
        if (entries.Count == 0) return Verdict.ACCEPTED;
        // If the reply to a request was lost, the player could still spend what the request had taken.
        Balances.AddCurrencies(change.Document, Notes.Owed);
        var before = MessageJson.ToJson(change.Document);
        var result = Run(entries);
        if (result.Refusal != null)
        {
            log.LogWarning("The journal of {Player} was refused: {Reason}", change.PlayerId, result.Refusal);
            // The refused entry may have been applied in part. Restore the document, and replay only the entries before it.
            change.Replace(MessageJson.FromJson<PlayerData>(before));
            Run(entries.GetRange(0, followed = result.Accepted), isRepeated: true);
        }
        CollectOwed();
        return result.Refusal == null ? Verdict.ACCEPTED : result.ClockWasMoved ? Verdict.CLOCK : Verdict.REFUSED;
    }

    /// <summary>Takes what requests have cost from the balances. What is no longer there becomes a debt.</summary>
    private void CollectOwed()
    {
        var due = Balances.Of(change.Document)
            .Select((has, i) => (Has: has, Amount: Notes.Owed.ElementAtOrDefault(i) + Notes.Debts.ElementAtOrDefault(i))).ToList();
        Notes.Owed = due.ConvertAll(any => Math.Min(any.Has, any.Amount));
        Notes.Debts = due.ConvertAll(any => Math.Max(0, any.Amount - any.Has));
        Balances.AddCurrencies(change.Document, Notes.Owed.Select(amount => -amount));
    }

    private JournalReplay.Result Run(List<PlayerData.PendingEvents> entries, bool isRepeated = false)
    {
        change.Rules.m_PlayerData!.m_PendingEventsToValidate = null;
        if (settings.IsAtHome || isRepeated) return JournalReplay.Run(change.Rules, entries, settings.IsAtHome ? null : Reached);

        if (IsAllOrNothing && JournalReplay.FindWrongTime(entries, Reached) < entries.Count)
            return new(Accepted: 0, "The time of an entry is wrong", ClockWasMoved: true, Needed: TimeSpan.Zero);

        var begin = Math.Max(Notes.PlayedUntil, Math.Max(Notes.Upload?.Until ?? 0, Notes.Registered.UtcTicks));
        var available = change.Now + GameClock.Tolerance - new DateTimeOffset(begin, TimeSpan.Zero);
        var result = JournalReplay.Run(change.Rules, entries, Reached, available);
        Notes.PlayedUntil = begin + result.Needed.Ticks;
        return result;
    }

    /// <summary>
    /// Whether the journal explains the game's balances. They may be higher than ours by what requests have taken here, until the game has their
    /// replies. Lower balances don't matter: the next start of the game corrects them.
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

    /// <summary>
    /// Replaces our document with the game's. This has to wait while the game has more entries to send, which would otherwise be counted twice.
    /// </summary>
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
        if (told.m_Level <= ours.m_Level - FarBehind) Keep(ours);
        change.Replace(told);
        Notes.Owed = Notes.Debts = [];
    }

    /// <summary>Keeps a copy of a document as the game saves it, in case the player has not started again on purpose.</summary>
    private void Keep(PlayerData document)
    {
        var path = Path.Combine(settings.Folder, $"{change.PlayerId}.dat");
        SafeFile.Write(path, MessageJson.ToJson(document));
        log.LogWarning("The game of {Player} at level {Level} was replaced by one far behind it, and kept as {File}",
            change.PlayerId, document.m_Level, path);
    }
}
