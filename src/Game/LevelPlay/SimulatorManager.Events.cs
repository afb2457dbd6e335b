namespace Starveil.LevelPlay;

/// <summary>
/// Connects the events of the board to their handlers. The board calls them in the middle of a tick and reuses the lists that it passes, so a handler
/// that starts a routine has to copy them. Exceptions in a handler are reported and never reach the board.
/// </summary>
public sealed partial class SimulatorManager
{
    private readonly List<Action> m_Subscriptions = [];

    private void Subscribe(Simulator simulator)
    {
        var board = simulator.m_Board;
        On<List<Piece>, bool>(HandlePiecesCreated, h => board.OnPiecesCreated += h, h => board.OnPiecesCreated -= h);
        On<List<Piece>, short, Board.BREAK_TRIGGER>(HandlePieceModified, h => board.OnPieceModified += h, h => board.OnPieceModified -= h);
        On<Piece, Piece, List<Piece>, short, short, bool>(HandleBoosterCreated, h => board.OnBoosterCreated += h, h => board.OnBoosterCreated -= h);
        On<List<Piece>?, int, Board.BREAK_TRIGGER>(HandlePiecesBroken, h => board.OnPiecesBrokenNew += h, h => board.OnPiecesBrokenNew -= h);
        On<List<Piece>, short, Board.BREAK_TRIGGER>(HandlePieceCollected, h => board.OnPieceCollected += h, h => board.OnPieceCollected -= h);
        On<List<Piece>, int>(HandleMatch, h => board.OnMatch += h, h => board.OnMatch -= h);
        On<Piece, Piece, List<Piece>, List<Piece>>(HandlePiecesSwitch, h => board.OnPiecesSwitch += h, h => board.OnPiecesSwitch -= h);
        On<Piece, List<Piece>, Vector2Int>(HandlePiecesAirSwitch, h => board.OnPiecesAirSwitch += h, h => board.OnPiecesAirSwitch -= h);
        On<Piece, Piece>(HandlePiecesCantSwitch, h => board.OnPiecesCantSwitch += h, h => board.OnPiecesCantSwitch -= h);
        On<Piece>(HandlePieceCantMove, h => board.OnPieceCantMove += h, h => board.OnPieceCantMove -= h);
        On<Piece, Vector2Int>(HandlePieceHitWall, h => board.OnPieceHitWall += h, h => board.OnPieceHitWall -= h);
        On<Piece>(HandlePieceEndFalling, h => board.OnPieceEndFalling += h, h => board.OnPieceEndFalling -= h);
        On<Piece>(HandlePieceReset, h => board.OnPieceReset += h, h => board.OnPieceReset -= h);
        On<Piece, bool>(HandlePieceLockStateChanged, h => board.OnPieceLockStateChanged += h, h => board.OnPieceLockStateChanged -= h);
        On<List<(Piece, Piece)>>(
            HandleMovesToBoostersPerformed, h => board.OnMovesToBoostersPerformed += h, h => board.OnMovesToBoostersPerformed -= h);
        On<List<(Piece, Piece)>, string>(HandlePiecesConversion, h => board.OnPiecesConversion += h, h => board.OnPiecesConversion -= h);
        On(HandlePieceDiagMoved, h => board.OnPieceDiagMoved += h, h => board.OnPieceDiagMoved -= h);
        On<List<EffectBase>, Piece?, int, short, bool>(HandleRocketTriggered, h => board.OnRocketTriggered += h, h => board.OnRocketTriggered -= h);
        On<EffectBase, Piece?, short, bool>(HandleBombTriggered, h => board.OnBombTriggered += h, h => board.OnBombTriggered -= h);
        On<List<EffectBase>, short>(HandleDroneTriggered, h => board.OnDroneTriggered += h, h => board.OnDroneTriggered -= h);
        On<EffectBase, Piece?, short>(HandleDiscoTriggered, h => board.OnDiscoTriggered += h, h => board.OnDiscoTriggered -= h);
        On(PlayShuffleEffect, h => board.OnShuffleOccurred += h, h => board.OnShuffleOccurred -= h);
        On<List<EffectBase>, short, short>(
            HandleRocketRocketFusion, h => board.OnRocketRocketFusionTriggered += h, h => board.OnRocketRocketFusionTriggered -= h);
        On<EffectBase>(HandleBombBombFusion, h => board.OnBombBombFusionTriggered += h, h => board.OnBombBombFusionTriggered -= h);
        On<List<EffectBase>>(HandleDroneDroneFusion, h => board.OnDroneDroneFusionTriggered += h, h => board.OnDroneDroneFusionTriggered -= h);
        On<List<EffectBase>>(HandleDiscoDiscoFusion, h => board.OnDiscoDiscoFusionTriggered += h, h => board.OnDiscoDiscoFusionTriggered -= h);
        On<List<EffectBase>>(HandleBombRocketFusion, h => board.OnBombRocketFusionTriggered += h, h => board.OnBombRocketFusionTriggered -= h);
        On<EffectBase, bool>(HandleDroneOtherFusion, h => board.OnDroneOtherFusionTriggered += h, h => board.OnDroneOtherFusionTriggered -= h);
        On<EffectBase>(HandleDiscoOtherFusion, h => board.OnDiscoOtherFusionTriggered += h, h => board.OnDiscoOtherFusionTriggered -= h);
        On<EffectBase>(HandleDiscoDestroyed, h => board.OnDiscoDestroyed += h, h => board.OnDiscoDestroyed -= h);
        On<Piece, EffectBase>(HandlePieceAddedToDisco, h => board.OnPieceAddedToDisco += h, h => board.OnPieceAddedToDisco -= h);
        On<Piece, Piece, EffectBase>(HandlePieceConvertedByDisco, h => board.OnPieceConvertedByDisco += h, h => board.OnPieceConvertedByDisco -= h);
        On<Piece?, EffectDrone, int>(HandleDroneTargetChanged, h => board.OnDroneTargetChanged += h, h => board.OnDroneTargetChanged -= h);
        On<bool>(HandleGameEnded, h => simulator.OnGameEnded += h, h => simulator.OnGameEnded -= h);
        On(HandleWaitMoves, h => simulator.OnWaitMoves += h, h => simulator.OnWaitMoves -= h);
        On<List<Board.PossibleMatchData>>(HandlePossibleMoves, h => board.OnPossibleMovesGenerated += h, h => board.OnPossibleMovesGenerated -= h);
        On<Piece, Dictionary<string, string>>(
            HandleCustomBlockEvent, h => board.OnCustomBlockEventTriggered += h, h => board.OnCustomBlockEventTriggered -= h);
        On<Piece, List<Piece>, short, bool>(
            HandlePieceScheduledToGenerate, h => board.OnPieceScheduledToGenerate += h, h => board.OnPieceScheduledToGenerate -= h);
        On<Piece>(HandleGeneratorCompleted, h => board.OnGeneratorCompleted += h, h => board.OnGeneratorCompleted -= h);
        On<Piece, Dictionary<Piece.SPECIAL_CREATION_DATA, string>>(
            HandlePieceSpecialData, h => board.PieceSpecialData += h, h => board.PieceSpecialData -= h);
        On<int, List<Piece>?, short, Board.REWARDED_ACTION, Goal?>(
            ReceiveExtraGold, h => board.OnExtraCoinReceived += h, h => board.OnExtraCoinReceived -= h);
        On<int, int>(HandleGoalRecalculated, h => board.OnGoalRecalculated += h, h => board.OnGoalRecalculated -= h);
    }

    private void Unsubscribe()
    {
        foreach (var leave in m_Subscriptions) leave();
        m_Subscriptions.Clear();
    }

    private void On(Action handler, Action<Action> add, Action<Action> remove) => Join(() => Try(handler, handler), add, remove);

    private void On<T>(Action<T> handler, Action<Action<T>> add, Action<Action<T>> remove) => Join(a => Try(handler, () => handler(a)), add, remove);

    private void On<T1, T2>(Action<T1, T2> handler, Action<Action<T1, T2>> add, Action<Action<T1, T2>> remove) =>
        Join((a, b) => Try(handler, () => handler(a, b)), add, remove);

    private void On<T1, T2, T3>(Action<T1, T2, T3> handler, Action<Action<T1, T2, T3>> add, Action<Action<T1, T2, T3>> remove) =>
        Join((a, b, c) => Try(handler, () => handler(a, b, c)), add, remove);

    private void On<T1, T2, T3, T4>(Action<T1, T2, T3, T4> handler, Action<Action<T1, T2, T3, T4>> add, Action<Action<T1, T2, T3, T4>> remove) =>
        Join((a, b, c, d) => Try(handler, () => handler(a, b, c, d)), add, remove);

    private void On<T1, T2, T3, T4, T5>(
        Action<T1, T2, T3, T4, T5> handler, Action<Action<T1, T2, T3, T4, T5>> add, Action<Action<T1, T2, T3, T4, T5>> remove) =>
        Join((a, b, c, d, e) => Try(handler, () => handler(a, b, c, d, e)), add, remove);

    private void On<T1, T2, T3, T4, T5, T6>(
        Action<T1, T2, T3, T4, T5, T6> handler, Action<Action<T1, T2, T3, T4, T5, T6>> add, Action<Action<T1, T2, T3, T4, T5, T6>> remove) =>
        Join((a, b, c, d, e, f) => Try(handler, () => handler(a, b, c, d, e, f)), add, remove);

    private void Join<THandler>(THandler handler, Action<THandler> add, Action<THandler> remove)
    {
        add(handler);
        m_Subscriptions.Add(() => remove(handler));
    }

    private void Try(Delegate handler, Action call)
    {
        try
        {
            call();
        }
        catch (Exception cause)
        {
            World.Faults.Report($"[SimulatorManager] {handler.Method.Name} failed", cause);
        }
    }
}
