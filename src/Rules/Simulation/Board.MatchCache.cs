namespace Starveil.Simulation;

/// <content>The matches that wait until all of their pieces have come to rest.</content>
public sealed partial class Board
{
    /// <summary>Caches the best match through a resting piece, unless the matches cached there are as strong.</summary>
    internal void PopulateCacheMatches(Piece piece) => throw new NotImplementedException();

    /// <summary>Forgets the cached match that holds a cell.</summary>
    internal void ResetCacheMatchesAt(int x, int y, int layer) => throw new NotImplementedException();

    /// <summary>Forgets the cached match that holds a cell and looks for new ones among its resting pieces.</summary>
    internal void RecalculateMatchesAt(int x, int y, int layer) => throw new NotImplementedException();

    /// <summary>Fires the cached matches whose pieces are all at rest.</summary>
    internal void ProcessCacheMatches() => throw new NotImplementedException();
}
