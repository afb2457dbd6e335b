using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>
/// Sends pairs of rockets from a cell in opposite directions until they have left the board, as fast as the effect strikes its cells. Places are
/// those of the board.
/// </summary>
public sealed class RocketVisualManager : Component
{
    /// <summary>Makes rockets in advance, once.</summary>
    public void InitializePools() => throw new NotImplementedException();

    /// <summary>Along a row or a column.</summary>
    public void AddSingleAxis(Vector2 position, bool isHorizontal, float secondsPerCell) => throw new NotImplementedException();

    /// <param name="isUp">Rising to the right.</param>
    public void AddSingleDiagonal(Vector2 position, bool isUp, float secondsPerCell) => throw new NotImplementedException();

    public void AddCross(Vector2 position, float secondsPerCell) => throw new NotImplementedException();

    /// <summary>Along three rows and three columns.</summary>
    public void AddTripleCross(Vector2 position, float secondsPerCell) => throw new NotImplementedException();

    /// <summary>Takes all rockets out of the air.</summary>
    public void Clear() => throw new NotImplementedException();
}
