namespace Starveil.Simulation;

/// <summary>
/// The events that the board raises. Listeners are called in the middle of the operation that raises the event, in the order in which they
/// subscribed. The lists of pieces belong to the board and are reused, so listeners must copy those that they want to keep.
/// </summary>
public sealed partial class Board
{
    /// <summary>Target or none, drone, ticks of flight.</summary>
    public Action<Piece?, EffectDrone, int>? OnDroneTargetChanged;

    /// <summary>Generator, pieces to come, ticks until they land, whether they raise the goal.</summary>
    public event Action<Piece, List<Piece>, short, bool>? OnPieceScheduledToGenerate;
    public event Action<Piece>? OnGeneratorCompleted;
    /// <summary>Piece id of the goal, amount taken off it.</summary>
    public event Action<int, int>? OnGoalRecalculated;
    public event Action<Piece, Dictionary<Piece.SPECIAL_CREATION_DATA, string>>? PieceSpecialData;
    public event Action<Piece>? OnPieceCreatedTracking;
    /// <summary>Pieces, whether they raise the goal.</summary>
    public event Action<List<Piece>, bool>? OnPiecesCreated;
    /// <summary>Pieces, animation ticks, cause.</summary>
    public event Action<List<Piece>, short, BREAK_TRIGGER>? OnPieceModified;
    /// <summary>Pieces, animation ticks, cause.</summary>
    public event Action<List<Piece>, short, BREAK_TRIGGER>? OnPieceCollected;
    /// <summary>Pieces or none, animation ticks, cause. An update raises it twice: for its own pieces, then for those it hit.</summary>
    public event Action<List<Piece>?, int, BREAK_TRIGGER>? OnPiecesBrokenNew;
    /// <summary>Raised just before <see cref="OnPiecesBrokenNew"/>, with the same arguments. The behaviours of blocks listen to this event.</summary>
    public event Action<List<Piece>?, int, BREAK_TRIGGER>? OnPiecesBrokenNewEvent;
    /// <summary>New booster, piece the match was made at, matched pieces, delay, fusion ticks, made by the player.</summary>
    public event Action<Piece, Piece, List<Piece>, short, short, bool>? OnBoosterCreated;
    public event Action<EffectBase>? OnDiscoDestroyed;
    public event Action<Piece, EffectBase>? OnPieceAddedToDisco;
    /// <summary>New booster, converted piece, disco.</summary>
    public event Action<Piece, Piece, EffectBase>? OnPieceConvertedByDisco;
    public event Action? OnShuffleOccurred;
    public event Action<EffectBase>? OnBombBombFusionTriggered;
    public event Action<List<EffectBase>>? OnBombRocketFusionTriggered;
    /// <summary>Effects, extra ticks of the switch, ticks until they start.</summary>
    public event Action<List<EffectBase>, short, short>? OnRocketRocketFusionTriggered;
    public event Action<List<EffectBase>>? OnDiscoDiscoFusionTriggered;
    public event Action<EffectBase>? OnDiscoOtherFusionTriggered;
    public event Action<List<EffectBase>>? OnDroneDroneFusionTriggered;
    /// <summary>Drone, whether it is the first of the fusion.</summary>
    public event Action<EffectBase, bool>? OnDroneOtherFusionTriggered;
    /// <summary>Effects, piece the rocket was switched with or none, width, delay, effects only.</summary>
    public event Action<List<EffectBase>, Piece?, int, short, bool>? OnRocketTriggered;
    /// <summary>Effect, piece the bomb was switched with or none, delay, effects only.</summary>
    public event Action<EffectBase, Piece?, short, bool>? OnBombTriggered;
    /// <summary>Effect, piece the disco was switched with or none, delay.</summary>
    public event Action<EffectBase, Piece?, short>? OnDiscoTriggered;
    /// <summary>Drones, delay.</summary>
    public event Action<List<EffectBase>, short>? OnDroneTriggered;
    /// <summary>Leftover moves have become boosters: each old piece with its booster.</summary>
    public event Action<List<(Piece Old, Piece New)>>? OnMovesToBoostersPerformed;
    /// <summary>Boosters were given: each old piece with its booster, and who gave them.</summary>
    public event Action<List<(Piece Old, Piece New)>, string>? OnPiecesConversion;
    /// <summary>Matched pieces, delay.</summary>
    public event Action<List<Piece>, int>? OnMatch;
    /// <summary>Two pieces and the pieces that each matched at its new cell.</summary>
    public event Action<Piece, Piece, List<Piece>, List<Piece>>? OnPiecesSwitch;
    /// <summary>Piece, the pieces it matched at its new cell, the cell it came from.</summary>
    public event Action<Piece, List<Piece>, Vector2Int>? OnPiecesAirSwitch;
    public event Action<Piece, Piece>? OnPiecesCantSwitch;
    public event Action<Piece>? OnPieceCantMove;
    public event Action<Piece, bool>? OnPieceLockStateChanged;
    /// <summary>Coins, pieces involved or none, delay, action, goal or none.</summary>
    public event Action<int, List<Piece>?, short, REWARDED_ACTION, Goal?>? OnExtraCoinReceived;
    public event Action<Piece>? OnPieceEndFalling;
    /// <summary>Piece, the cell it tried to enter.</summary>
    public event Action<Piece, Vector2Int>? OnPieceHitWall;
    public event Action<List<PossibleMatchData>>? OnPossibleMovesGenerated;
    /// <summary>Block, data keyed by <see cref="Global.CUSTOM_EVENT_NAMES"/>.</summary>
    public event Action<Piece, Dictionary<string, string>>? OnCustomBlockEventTriggered;
    public event Action<Piece>? OnPieceReset;
    public event Action<Booster.BOOSTER_TYPE_GENERIC, Booster.BOOSTER_TYPE_GENERIC>? OnFusionMade;
    public event Action? OnPieceDiagMoved;
}
