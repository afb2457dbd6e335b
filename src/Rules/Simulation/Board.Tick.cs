namespace Starveil.Simulation;

/// <content>One tick: the order of its steps, the end-of-level boosters and the decision that the board has settled.</content>
public sealed partial class Board
{
    /// <summary>
    /// Advances the board by one tick, 1/60 of a second. The board is stable again after the second calm tick in a row: one without
    /// a falling or new piece, a running effect, a queued update or a waiting end-of-level booster.
    /// </summary>
    public void Tick()
    {
        var hadWork = m_EffectEvents.Count > 0 || m_CurrentBreakEvents.Count > 0;
        var wasStable = m_IsBoardStable;
        if (wasStable || m_ActionsMade != m_AnsweredAction) (m_AnsweredAction, m_AnswerStart) = (m_ActionsMade, m_CurrentTick);
        m_IsBoardStable = true;
        m_HasTickEventActed = false;
        m_BlockEvents.CallTickEvents();
        m_CurrentTick++;
        if (m_ShuffleOcurred) MatchShuffledPieces();
        var moved = ApplyTickAndMatch();
        HandleEffects();
        QueuePlayerMatches();
        CountDownUpdates();
        foreach (var update in m_TriggeredBreakEvents) ApplyUpdate(update);
        var (fell, waitingPiece) = RefreshDestinations();
        var created = RefillBoard();
        Return(created);
        if (m_CurrentBreakEvents.Count > 0) m_IsBoardStable = false;
        EndGameActionTick();
        if (created != null || fell || moved || m_EndGameBoosters is { Count: > 0 })
        {
            m_IsBoardStable = false;
            m_IsStableWithoutDisco = false;
        }
        else if (m_EffectEvents.Count > 0 || hadWork || waitingPiece)
        {
            m_IsBoardStable = false;
            m_IsStableWithoutDisco = OnlyDiscosRun();
        }
        Settle(wasStable);
    }

    /// <summary>
    /// Skips the ticks until a given one if the board only waits for the player, because they would change nothing but the time. If something can
    /// still happen, returns false and changes nothing. Only call this after the second stable tick in a row.
    /// </summary>
    internal bool TryWait(long tick)
    {
        if (m_CurrentTick >= tick || !IsAtRest()) return false;
        (m_CurrentTick, m_AnsweredAction, m_AnswerStart) = (tick, m_ActionsMade, tick - 1);
        return true;
    }

    private bool IsAtRest()
    {
        if (!m_IsBoardStable || m_ShuffleOcurred || m_HasCachedMatches || m_EndGameBoosters != null || m_HasTickEventActed) return false;
        foreach (var available in m_AmountAvalialeByColumn)
        {
            if (available != 0) return false;
        }
        foreach (var delayedUntil in m_PiecesDelayed)
        {
            if (delayedUntil >= m_CurrentTick) return false;
        }
        foreach (var piece in m_Board)
        {
            if (piece != null && (piece.m_DiagMove || piece.m_Position.x != piece.m_TilePosition.x)) return false;
        }
        return true;
    }

    private void MatchShuffledPieces()
    {
        foreach (var layer in m_ShuffledPieces)
        {
            foreach (var piece in layer) PopulateCacheMatches(piece);
        }
    }

    private void HandleEffects()
    {
        if (m_EffectEvents.Count == 0) return;
        m_EffectEvents.RemoveAll(static effect => effect.m_EffectState == EffectBase.EFFECT_STATE.REMOVE);
        // By index: an effect may start others, and they run in the same tick.
        for (var i = 0; i < m_EffectEvents.Count; i++)
        {
            var effect = m_EffectEvents[i];
            if (effect.m_EffectState == EffectBase.EFFECT_STATE.BREAKING) HandleBreakingEffectTick(effect);
            else HandleEffectTick(effect);
        }
    }

    /// <summary>Queues the matches of the player's last switch.</summary>
    private void QueuePlayerMatches()
    {
        for (var i = 0; i < m_MatchesDone.Length; i++)
        {
            if (m_MatchesDone[i] is { } update)
            {
                m_CurrentBreakEvents.Add(update);
                m_MatchesDone[i] = null;
            }
        }
        if (m_AirSwitchClear[0] != -1 && m_AirSwitchClear[1] != -1 && m_AirSwitchClear[2] != -1)
        {
            ResetCacheMatchesAt(m_AirSwitchClear[0], m_AirSwitchClear[1], m_AirSwitchClear[2]);
            Array.Fill(m_AirSwitchClear, -1);
        }
    }

    private void CountDownUpdates()
    {
        m_TriggeredBreakEvents.Clear();
        var waiting = 0;
        for (var i = 0; i < m_CurrentBreakEvents.Count; i++)
        {
            var update = m_CurrentBreakEvents[i];
            if (--update.m_NeededTicks < 1) m_TriggeredBreakEvents.Add(update);
            else m_CurrentBreakEvents[waiting++] = update;
        }
        m_CurrentBreakEvents.RemoveRange(waiting, m_CurrentBreakEvents.Count - waiting);
    }

    /// <summary>Whether nothing is running except the colour effects of discos.</summary>
    private bool OnlyDiscosRun()
    {
        foreach (var effect in m_EffectEvents)
        {
            if (effect.m_EffectType is not (EffectBase.EFFECT_TYPE.SELECTED_COLOR or EffectBase.EFFECT_TYPE.SELECTED_CONVERT)) return false;
        }
        return true;
    }

    private void Settle(bool wasStable)
    {
        // A shuffled board is tested again even though it was stable before.
        var settling = m_IsBoardStable && (m_ShuffleOcurred || !wasStable);
        m_ShuffleOcurred = false;
        if (!settling)
        {
            m_StableTickTries = 0;
            return;
        }
        if (m_StableTickTries == 0)
        {
            EndAction(m_ActionsMade);
            if (m_CurrentBreakEvents.Count > 0 || m_EffectEvents.Count > 0) m_IsBoardStable = false;
            if (!m_IsBoardStable) return;
            MatchLeftovers();
        }
        if (++m_StableTickTries < m_TicksStableMinimum)
        {
            m_IsBoardStable = false;
            return;
        }
        m_BlockEvents.CallBoardStableEvents();
        CheckIfBoardPlayable();
    }

    /// <summary>
    /// Notifies the blocks that an action of the player has ended, which is when the board comes to rest or when the next action begins. This happens
    /// only once per action. Otherwise, a block that reacts to it each time would keep the board busy forever.
    /// </summary>
    internal void EndAction(int action)
    {
        if (action > m_ActionsEnded)
        {
            m_ActionsEnded = action;
            m_BlockEvents.CallLastMoveEnded();
        }
    }

    /// <summary>Triggers the next booster at the end of the level, if it is at rest and enough time has passed since the last one.</summary>
    private void EndGameActionTick()
    {
        if (m_EndGameBoosters == null) return;
        if (!m_EndGameBoostersStarted)
        {
            if (m_CurrentBreakEvents.Count > 0) return;
            m_EndGameBoostersStarted = true;
            m_NextEndGameBoosterTick = m_CurrentTick;
        }
        var i = 0;
        while (i < m_EndGameBoosters.Count && m_CurrentTick >= m_NextEndGameBoosterTick)
        {
            var booster = m_EndGameBoosters[i];
            if (booster.m_IsBlocked)
            {
                m_EndGameBoosters.RemoveAt(i);
            }
            else if (!booster.IsMoving() && booster.m_LastTimePlaced + m_CurrentGameConstants.m_TimeUntilAutoExplode <= m_CurrentTick)
            {
                Fire(booster, m_CurrentGameConstants.m_PiecesBreakTime);
                m_EndGameBoosters.RemoveAt(i);
                m_NextEndGameBoosterTick = m_CurrentTick + m_CurrentGameConstants.m_EndGameBoostersDelay;
            }
            else
            {
                i++;
            }
        }
    }

    /// <summary>Fires a booster where it stands, as if a hit had set it off.</summary>
    private void Fire(Booster booster, short extraInitialTime)
    {
        var cell = new Vector2Int(booster.m_Position.x, booster.m_Position.y);
        HandleBoosterSimple(booster, cell.x, cell.y, null, extraInitialTime, isDroneTriggered: false, onlyEffects: false);
    }
}
