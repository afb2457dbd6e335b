/*
 * Hooks the handlers of SimulatorManager up to one simulator and its board. Subscribe wraps each
 * handler in the Safe overload that matches its number of parameters and adds the wrapper to the
 * event. When the event is raised, the wrapper runs the handler at once on the caller's stack and
 * hands an exception to Report, which names the handler. The wrapper guards only that direct call:
 * steps that a started routine takes after the handler has returned run outside its try block.
 */
namespace Starveil.LevelPlay;

/// <summary>
/// Connects the events of the board to their handlers. The board calls them in the middle of a tick and reuses the lists that it passes, so a handler
/// that starts a routine has to copy them. Exceptions in a handler are reported and never reach the board.
/// </summary>
public sealed partial class SimulatorManager
{
    /// <summary>
    /// Call this once for each simulator. Safe builds a new delegate every time, so a second call
    /// would run the handlers twice, and `-=` with another Safe(...) would not remove the first
    /// wrapper.
    /// </summary>
    private void Subscribe(Simulator simulator)
    {
        // The board is read once, so the handlers stay attached to this Board object.
        var board = simulator.m_Board;
        // The type arguments are spelled out because C# can't infer them from a method group. They
        // also have to match the event's delegate type.
        board.OnPiecesCreated += Safe<List<Piece>, bool>(HandlePiecesCreated);
        board.OnPieceModified += Safe<List<Piece>, short, Board.BREAK_TRIGGER>(HandlePieceModified);
        board.OnBoosterCreated += Safe<Piece, Piece, List<Piece>, short, short, bool>(HandleBoosterCreated);
        // The list is nullable here, unlike in most of the other events, so the handler must cope
        // with null.
        board.OnPiecesBrokenNew += Safe<List<Piece>?, int, Board.BREAK_TRIGGER>(HandlePiecesBroken);
        board.OnPieceCollected += Safe<List<Piece>, short, Board.BREAK_TRIGGER>(HandlePieceCollected);
        board.OnMatch += Safe<List<Piece>, int>(HandleMatch);
        board.OnPiecesSwitch += Safe<Piece, Piece, List<Piece>, List<Piece>>(HandlePiecesSwitch);
        board.OnPiecesAirSwitch += Safe<Piece, List<Piece>, Vector2Int>(HandlePiecesAirSwitch);
        board.OnPiecesCantSwitch += Safe<Piece, Piece>(HandlePiecesCantSwitch);
        board.OnPieceCantMove += Safe<Piece>(HandlePieceCantMove);
        board.OnPieceHitWall += Safe<Piece, Vector2Int>(HandlePieceHitWall);
        board.OnPieceEndFalling += Safe<Piece>(HandlePieceEndFalling);
        board.OnPieceReset += Safe<Piece>(HandlePieceReset);
        board.OnPieceLockStateChanged += Safe<Piece, bool>(HandlePieceLockStateChanged);
        board.OnMovesToBoostersPerformed += Safe<List<(Piece, Piece)>>(HandleMovesToBoostersPerformed);
        board.OnPiecesConversion += Safe<List<(Piece, Piece)>, string>(HandlePiecesConversion);
        board.OnPieceDiagMoved += Safe(HandlePieceDiagMoved);
        board.OnRocketTriggered += Safe<List<EffectBase>, Piece?, int, short, bool>(HandleRocketTriggered);
        board.OnBombTriggered += Safe<EffectBase, Piece?, short, bool>(HandleBombTriggered);
        board.OnDroneTriggered += Safe<List<EffectBase>, short>(HandleDroneTriggered);
        board.OnDiscoTriggered += Safe<EffectBase, Piece?, short>(HandleDiscoTriggered);
        board.OnShuffleOccurred += Safe(PlayShuffleEffect);
        // HandleRocketRocketFusion shows the copying rule: it passes `[.. effects]` to its
        // routine, which still reads the effects many frames later, when the board may have
        // refilled its own list.
        board.OnRocketRocketFusionTriggered += Safe<List<EffectBase>, short, short>(HandleRocketRocketFusion);
        board.OnBombBombFusionTriggered += Safe<EffectBase>(HandleBombBombFusion);
        board.OnDroneDroneFusionTriggered += Safe<List<EffectBase>>(HandleDroneDroneFusion);
        board.OnDiscoDiscoFusionTriggered += Safe<List<EffectBase>>(HandleDiscoDiscoFusion);
        board.OnBombRocketFusionTriggered += Safe<List<EffectBase>>(HandleBombRocketFusion);
        board.OnDroneOtherFusionTriggered += Safe<EffectBase, bool>(HandleDroneOtherFusion);
        board.OnDiscoOtherFusionTriggered += Safe<EffectBase>(HandleDiscoOtherFusion);
        board.OnDiscoDestroyed += Safe<EffectBase>(HandleDiscoDestroyed);
        board.OnPieceAddedToDisco += Safe<Piece, EffectBase>(HandlePieceAddedToDisco);
        board.OnPieceConvertedByDisco += Safe<Piece, Piece, EffectBase>(HandlePieceConvertedByDisco);
        board.OnDroneTargetChanged += Safe<Piece?, EffectDrone, int>(HandleDroneTargetChanged);
        // The end of the game and the wait for moves are raised by the simulator itself, not by
        // its board. Both handlers start routines and return at once, so the tick isn't held up by
        // the popup or the end animation.
        simulator.OnGameEnded += Safe<bool>(HandleGameEnded);
        simulator.OnWaitMoves += Safe(HandleWaitMoves);
        board.OnPossibleMovesGenerated += Safe<List<Board.PossibleMatchData>>(HandlePossibleMoves);
        board.OnCustomBlockEventTriggered += Safe<Piece, Dictionary<string, string>>(HandleCustomBlockEvent);
        board.OnPieceScheduledToGenerate += Safe<Piece, List<Piece>, short, bool>(HandlePieceScheduledToGenerate);
        board.OnGeneratorCompleted += Safe<Piece>(HandleGeneratorCompleted);
        board.PieceSpecialData += Safe<Piece, Dictionary<Piece.SPECIAL_CREATION_DATA, string>>(HandlePieceSpecialData);
        board.OnExtraCoinReceived += Safe<int, List<Piece>?, short, Board.REWARDED_ACTION, Goal?>(ReceiveExtraGold);
        board.OnGoalRecalculated += Safe<int, int>(HandleGoalRecalculated);
    }

    /// <summary>
    /// Nothing runs here yet: the result is a closure over the handler, run when the event is
    /// raised.
    /// </summary>
    private Action Safe(Action handler) => () =>
    {
        // The try has to be inside the lambda. Around the `+=` in Subscribe it would catch only
        // errors of subscribing, and a throwing handler would stop the event's later subscribers
        // and unwind into the board's tick.
        try { handler(); }
        catch (Exception cause) { Report(handler, cause); }
    };

    private Action<T> Safe<T>(Action<T> handler) => a =>
    {
        try { handler(a); }
        catch (Exception cause) { Report(handler, cause); }
    };

    /// <summary>
    /// Arguments go through as they are. A list is passed by reference, not copied, so copying is
    /// left to the handler.
    /// </summary>
    private Action<T1, T2> Safe<T1, T2>(Action<T1, T2> handler) => (a, b) =>
    {
        try { handler(a, b); }
        catch (Exception cause) { Report(handler, cause); }
    };

    private Action<T1, T2, T3> Safe<T1, T2, T3>(Action<T1, T2, T3> handler) => (a, b, c) =>
    {
        try { handler(a, b, c); }
        catch (Exception cause) { Report(handler, cause); }
    };

    private Action<T1, T2, T3, T4> Safe<T1, T2, T3, T4>(Action<T1, T2, T3, T4> handler) => (a, b, c, d) =>
    {
        try { handler(a, b, c, d); }
        catch (Exception cause) { Report(handler, cause); }
    };

    private Action<T1, T2, T3, T4, T5> Safe<T1, T2, T3, T4, T5>(Action<T1, T2, T3, T4, T5> handler) => (a, b, c, d, e) =>
    {
        try { handler(a, b, c, d, e); }
        catch (Exception cause) { Report(handler, cause); }
    };

    /// <summary>
    /// C# has no generics over a variable number of parameters, hence one overload for each count.
    /// Six is the largest, needed by OnBoosterCreated; an event with seven would need another
    /// overload.
    /// </summary>
    private Action<T1, T2, T3, T4, T5, T6> Safe<T1, T2, T3, T4, T5, T6>(Action<T1, T2, T3, T4, T5, T6> handler) => (a, b, c, d, e, f) =>
    {
        try { handler(a, b, c, d, e, f); }
        catch (Exception cause) { Report(handler, cause); }
    };

    /// <summary>
    /// Takes the wrapped handler, not the lambda around it, so the message carries a readable name,
    /// such as "[SimulatorManager] HandleMatch failed". What the handler changed before it threw
    /// stays changed.
    /// </summary>
    private void Report(Delegate handler, Exception cause) => World.Faults.Report($"[SimulatorManager] {handler.Method.Name} failed", cause);
}
