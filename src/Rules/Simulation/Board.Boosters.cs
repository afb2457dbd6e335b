namespace Starveil.Simulation;

/// <content>Sets off single boosters and makes new ones from the level's templates.</content>
public sealed partial class Board
{
    /// <summary>Fires one booster: its effects are queued and it is out of play from now on.</summary>
    internal void HandleBoosterSimple(Booster booster, int x, int y, Piece? secondaryPiece, short extraInitialTime, bool isUserAction,
        bool isDroneTriggered, bool onlyEffects) => throw new NotImplementedException();

    /// <summary>A new booster made from the level's first template of a type.</summary>
    internal Booster GetBoosterCopy(Booster.BOOSTER_TYPE type, double posX, double posY, int tileX, int tileY, byte layer,
        bool trackAsCreated, bool isGolden) => throw new NotImplementedException();

    /// <summary>Writes a piece, or none, into a cell; the piece's own cell stays what it is.</summary>
    internal void SetPieceOnBoard(int x, int y, int layer, Piece? piece) => m_Board[x, y, layer] = piece;

    /// <summary>Lets a booster that appears while a won level ends go off in its turn.</summary>
    internal void AddIfEndOfGameAndBooster(Piece piece) => throw new NotImplementedException();

    /// <summary>Leaves an immune bomb that goes off a little later; returns the ticks until then.</summary>
    internal short GenerateSubsequentBomb(Booster booster, Piece? secondaryPiece, bool isUserAction, int x, int y, short initialTicks,
        short intervalTicks, int level, int bombRadius) => throw new NotImplementedException();
}
