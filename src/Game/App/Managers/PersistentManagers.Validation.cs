using Starveil.Net;
using Starveil.Ui;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.App;

/// <summary>Lets the server check what the player did, level by level, after every save.</summary>
public sealed partial class PersistentManagers
{
    private const int SecondsBeforeNextTry = 10, MostSecondsBeforeNextTry = 300, MostSecondsForJournal = 10;

    /// <summary>Held while it is not settled which document is played.</summary>
    private readonly Hold m_ValidationPause = new();

    private readonly Hold m_Validation = new();
    private bool m_ValidationQueued;
    private bool m_ForcedValidationPending;

    /// <summary>The last try has not reached the server, and the next one is not due yet.</summary>
    private bool m_IsServerAway;

    /// <summary>The server shall check what it is sent.</summary>
    public bool m_ValidateData { get; set; } = true;

    public bool IsValidating() => m_Validation.IsHeld;

    // The document of somebody else would become that of whoever is signed in.
    private bool m_ValidationEnabled =>
        IsOnline() && !m_ValidationPause.IsHeld && !m_Reloading && !IsQuitting && GameUtils.PlayerData?.id == GameUtils.GetUserId();

    /// <summary>What happens after every save outside a level.</summary>
    public void OnSaveCallback(PlayerData? player) => HandlePlayerDataValidation(forceNotValidate: false);

    /// <summary>Sends the journal. While that is under way, another call lets it look once more in the end.</summary>
    /// <param name="forceNotValidate">The server takes the document as it is, also when there is nothing new.</param>
    public void HandlePlayerDataValidation(bool forceNotValidate)
    {
        if (!m_ValidationEnabled) return;
        m_ForcedValidationPending |= forceNotValidate;
        m_ValidationQueued = true;
        if (!IsValidating()) StartRoutine(Validate());
    }

    /// <summary>
    /// Waits until the server knows what the player has done so far: it could not charge coins that it has not heard of. A server that does not
    /// answer soon keeps nobody waiting.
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

            if (result == ResponseCode.SUCCESS)
            {
                // What was done meanwhile is behind them, whatever the clock says.
                var checkedEntries = new HashSet<PlayerData.PendingEvents>(batch, ReferenceEqualityComparer.Instance);
                player.m_PendingEventsToValidate?.RemoveAll(checkedEntries.Contains);
                if (reply is { hasErrors: true })
                {
                    Log.Error("Validation has errors", withStackTrace: true);
                    yield return Wait.Until(() => !IsInLevel);
                    // A reload that waits for this brings what the server has anyway.
                    if (!m_Reloading) TakeVerdict(reply, player);
                    break;
                }
                ClearRetries();
                secondsBeforeNextTry = SecondsBeforeNextTry;
                // There may be another level behind this one.
                m_ValidationQueued = true;
                m_OrrinDataManager.m_GameLogicManager.Save();
                continue;
            }

            // Nothing is lost: it is sent again.
            m_ValidationQueued = true;
            m_ForcedValidationPending |= isForced;
            if (result.IsAway)
            {
                // Quietly, for the player can do nothing about it; and at once when something has to be asked that depends on it.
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

    /// <summary>What can be checked at once: one level at most, and never one that is still being played.</summary>
    internal static List<PlayerData.PendingEvents> GetValidationBatch(List<PlayerData.PendingEvents> journal)
    {
        var end = journal.FindIndex(entry => entry.m_Event == Kind.GAMEPLAY_END_LEVEL);
        if (end >= 0) return journal.GetRange(0, end + 1);
        var start = journal.FindLastIndex(entry => entry.m_Event == Kind.GAMEPLAY_START_LEVEL);
        return journal.GetRange(0, start >= 0 ? start : journal.Count);
    }

    /// <summary>The server does not agree with what the player did. Its document takes the place of theirs, and the menus are made anew.</summary>
    private void TakeVerdict(ValidatePlayerDataResponse reply, PlayerData player)
    {
        var rules = m_OrrinDataManager.m_GameLogicManager;
        if (reply.playerData is { } verdict && verdict.id == player.id && GameLogicManager.FindDamage(verdict) == null)
        {
            verdict.m_PendingEventsToValidate = player.m_PendingEventsToValidate;
            var before = rules.m_PlayerLocalState;
            rules.SetPlayerData(verdict, JsonFileUtility.GetPlayerDataFilePath(), OnSaveCallback, saveLocal: true);
            // The login has brought these, and only the next one would bring them again.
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
