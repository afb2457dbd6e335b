using Starveil.Net;
using Starveil.Ui;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.App;

/// <summary>Lets the server check what the player did, level by level, after every save.</summary>
public sealed partial class PersistentManagers
{
    private const int SecondsBeforeNextTry = 10, MostSecondsBeforeNextTry = 300, MostSecondsForJournal = 10;

    /// <summary>Held during a login, while it is not yet decided which document is played.</summary>
    private readonly Hold m_ValidationPause = new();

    private readonly Hold m_Validation = new();
    private bool m_ValidationQueued;
    private bool m_ForcedValidationPending;

    /// <summary>Whether the last request did not reach the server, and the next one is not due yet.</summary>
    private bool m_IsServerAway;

    /// <summary>Whether the server should check what it receives.</summary>
    public bool m_ValidateData { get; set; } = true;

    /// <summary>When the server last confirmed an entry of the journal, in real time, by its first parameter, such as the id of an event.</summary>
    internal Dictionary<string, double> m_Confirmations { get; } = [];

    public bool IsValidating() => m_Validation.IsHeld;

    // The document must belong to the player who is signed in, because the server stores it as theirs.
    private bool m_ValidationEnabled =>
        IsOnline() && !m_ValidationPause.IsHeld && !m_Reloading && !IsQuitting && GameUtils.PlayerData?.id == GameUtils.GetUserId();

    /// <summary>Called after every save outside a level.</summary>
    public void OnSaveCallback(PlayerData? player) => HandlePlayerDataValidation(forceNotValidate: false);

    /// <summary>Sends the journal to the server. If a request is already in progress, another one follows it.</summary>
    /// <param name="forceNotValidate">The server takes the document without checking it, even if there is nothing new.</param>
    public void HandlePlayerDataValidation(bool forceNotValidate)
    {
        if (!m_ValidationEnabled) return;
        m_ForcedValidationPending |= forceNotValidate;
        m_ValidationQueued = true;
        if (!IsValidating()) StartRoutine(Validate());
    }

    /// <summary>
    /// Waits until the server knows what the player has done so far, because it could not charge coins that it has not heard of. Gives up if the
    /// server does not answer soon.
    /// </summary>
    internal IEnumerator WaitForJournal()
    {
        if (!m_ValidationEnabled || !HasNews()) yield break;
        m_IsServerAway = false;
        HandlePlayerDataValidation(forceNotValidate: false);
        var end = World.Clock.RealTime + MostSecondsForJournal;
        yield return Wait.Until(() => m_IsServerAway || !m_ValidationEnabled || !HasNews() || World.Clock.RealTime > end);

        static bool HasNews() => GetValidationBatch(GameUtils.PlayerData.m_PendingEventsToValidate ?? []).Count > 0;
    }

    /// <summary>Notes that the server has just confirmed these entries of the journal.</summary>
    internal void NoteConfirmation(List<PlayerData.PendingEvents> entries)
    {
        foreach (var entry in entries)
            if (entry.m_Params is [{ } about, ..]) m_Confirmations[about] = World.Clock.RealTime;
    }

    private IEnumerator Validate()
    {
        using var validation = m_Validation.Take(nameof(Validate));
        var secondsBeforeNextTry = SecondsBeforeNextTry;
        while (m_ValidationEnabled && (m_ValidationQueued || m_ForcedValidationPending))
        {
            var player = GameUtils.PlayerData;
            var batch = GetValidationBatch(player.m_PendingEventsToValidate ?? []);
            if (batch.Count == 0 && !m_ForcedValidationPending) break;

            var isForced = m_ForcedValidationPending;
            m_ValidationQueued = m_ForcedValidationPending = false;
            var (result, reply, error) = (ResponseCode.UNDEFINED, (ValidatePlayerDataResponse?)null, "");
            var request = new ValidateDataRequest { playerData = player, eventsToValidate = batch, validate = !isForced && m_ValidateData };
            yield return PlayerApi.ValidatePlayerData(request, (code, answer, message) => (result, reply, error) = (code, answer, message));

            if (result.IsPlayerRefused)
            {
                // If the server no longer knows the player, this starts a login. Otherwise a proxy has refused the request, and the server is away.
                yield return m_CloudManager.m_CloudHandler.RequestToken(
                    code => result = code == ResponseCode.SUCCESS ? ResponseCode.SERVICE_UNAVAILABLE : code);
            }
            if (result == ResponseCode.SUCCESS)
            {
                // Remove exactly the entries that were sent. Do not go by their times, because the clock can be changed.
                var checkedEntries = new HashSet<PlayerData.PendingEvents>(batch, ReferenceEqualityComparer.Instance);
                player.m_PendingEventsToValidate?.RemoveAll(checkedEntries.Contains);
                NoteConfirmation(batch);
                if (reply is { hasErrors: true })
                {
                    Log.Error("Validation has errors", withStackTrace: true);
                    yield return Wait.Until(() => !IsInLevel);
                    // A reload that waits for this loads the server's document anyway.
                    if (!m_Reloading) TakeVerdict(reply, player);
                    break;
                }
                ClearRetries();
                secondsBeforeNextTry = SecondsBeforeNextTry;
                // The journal may hold another level after this one.
                m_ValidationQueued = true;
                yield return SaveChecked(m_OrrinDataManager.m_GameLogicManager);
                continue;
            }

            // Nothing is lost: the entries will be sent again.
            m_ValidationQueued = true;
            m_ForcedValidationPending |= isForced;
            if (result.IsAway)
            {
                // Try again quietly, because the player can do nothing about it. WaitForJournal can end the wait early.
                var next = World.Clock.RealTime + secondsBeforeNextTry;
                secondsBeforeNextTry = Math.Min(2 * secondsBeforeNextTry, MostSecondsBeforeNextTry);
                m_IsServerAway = true;
                yield return Wait.Until(() => !m_IsServerAway || World.Clock.RealTime > next || !m_ValidationEnabled);
                m_IsServerAway = false;
                continue;
            }
            Log.Error($"Error validating player data: {error}", withStackTrace: true);
            yield return Wait.Until(() => !IsInLevel);
            if (m_ValidationEnabled) yield return RetryOrTell("VALIDATION_ERROR", message: "", onClose: Reload);
        }
        m_ValidationQueued = m_ForcedValidationPending = false;
    }

    /// <summary>
    /// Removes checked entries from the file, too. During a level, that must not wait for the next move: if the program is killed, the server
    /// recognises entries that it gets again only if they were in the last upload.
    /// </summary>
    private static IEnumerator SaveChecked(GameLogicManager rules)
    {
        if (rules.GetCurrentGame() == null) rules.Save();
        else yield return rules.SaveMoveOnDevice();
    }

    /// <summary>The entries to check next: one level at most, and never one that is still being played.</summary>
    internal static List<PlayerData.PendingEvents> GetValidationBatch(List<PlayerData.PendingEvents> journal)
    {
        var end = journal.FindIndex(entry => entry.m_Event == Kind.GAMEPLAY_END_LEVEL);
        if (end >= 0) return journal.GetRange(0, end + 1);
        var start = journal.FindLastIndex(entry => entry.m_Event == Kind.GAMEPLAY_START_LEVEL);
        return journal.GetRange(0, start >= 0 ? start : journal.Count);
    }

    /// <summary>The server does not agree with what the player did. Replaces their document by the server's and rebuilds the menus.</summary>
    private void TakeVerdict(ValidatePlayerDataResponse reply, PlayerData player)
    {
        var rules = m_OrrinDataManager.m_GameLogicManager;
        if (reply.playerData is { } verdict && verdict.id == player.id && GameLogicManager.FindDamage(verdict) == null)
        {
            verdict.m_PendingEventsToValidate = player.m_PendingEventsToValidate;
            var before = rules.m_PlayerLocalState;
            rules.SetPlayerData(verdict, JsonFileUtility.GetPlayerDataFilePath(), OnSaveCallback, saveLocal: true);
            // The server only sends these with a login, so keep them.
            var state = rules.m_PlayerLocalState;
            (state.m_VelkId, state.m_ParentalControlPinHash, state.m_PendingMints) =
                (before.m_VelkId, before.m_ParentalControlPinHash, before.m_PendingMints);
        }
        rules.Save();
        StartRoutine(TellOfVerdict(reply.clockTampering));
    }

    private IEnumerator TellOfVerdict(bool isClockWrong)
    {
        SendTimeLabel("ValidationError");
        yield return ShowNotice(LocalizedTexts.Error, isClockWrong ? LocalizedTexts.ErrorClock : LocalizedTexts.ValidationError);
        ClearRetries();
        yield return ReloadPlayer();
    }
}
