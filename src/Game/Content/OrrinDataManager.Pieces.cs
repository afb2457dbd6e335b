using Starveil.LevelPlay;
using Starveil.LevelVisuals;

namespace Starveil.Content;

/// <summary>The pieces of the levels: their rules go to the rules engine, their looks to the board on the screen.</summary>
public sealed partial class OrrinDataManager
{
    private readonly RemoteDataHandler<PieceAsset, int> m_PieceAssets = new();

    /// <summary>Whether pieces are being loaded for a level.</summary>
    public bool m_LoadingCurrentPieces { get; private set; }

    public IEnumerator LoadAllPiecesFromLevel(int level)
    {
        Level? found = null;
        yield return GetLevel(level, answer => found = answer);
        if (found != null) yield return LoadAllPiecesAsync(found.PreIDs);
    }

    /// <summary>Loads pieces, so that they can be played and shown. A second call waits for the first.</summary>
    public IEnumerator LoadAllPiecesAsync(IReadOnlyList<int> ids)
    {
        yield return Wait.Until(() => !m_LoadingCurrentPieces);
        m_LoadingCurrentPieces = true;
        try
        {
            var (pending, loaded) = (ids.Count, new List<int>());
            foreach (var id in ids)
            {
                m_PieceAssets.Load(id, asset =>
                {
                    pending--;
                    if (asset == null)
                    {
                        Log.Error($"There is no reference for Piece {id} in the references dictionary.");
                        return;
                    }
                    AddLogicPiece(id, asset);
                    loaded.Add(id);
                });
            }
            yield return Wait.Until(() => pending == 0);
            yield return WaitUntilGameplayLoaded(loaded);
        }
        finally
        {
            // The routine may be stopped together with its screen.
            m_LoadingCurrentPieces = false;
        }
    }

    public IEnumerator WaitUntilGameplayLoaded(IReadOnlyList<int> ids)
    {
        yield return Wait.Until(() => GameplayManagers.Instance != null);
        GameplayManagers.Instance.m_GameManager.m_SimulatorManager.InitializePools(ids);
    }

    /// <summary>Loads a single piece, for screens that show one. Calls back with null if it is not available.</summary>
    public IEnumerator LoadPiece(int id, Action<Template<PieceVisuals>?> result) => m_PieceAssets.LoadRoutine(id, asset =>
    {
        if (asset != null) AddLogicPiece(id, asset);
        result(asset?.m_Template);
    });

    /// <summary>The template for the visuals of a loaded piece. If the piece is not loaded, this logs an error and returns null.</summary>
    public Template<PieceVisuals>? GetPieceTemplate(int id)
    {
        if (!m_PieceAssets.IsRegistered(id)) Log.Error($"Piece {id} does not exist in the collection.", withStackTrace: true);
        else if (m_PieceAssets.GetLoaded(id)?.m_Template is { } template) return template;
        else Log.Error($"Piece {id} exists in the collection but it's null.", withStackTrace: true);
        return null;
    }

    /// <summary>Unloads the visuals of a piece. The rules keep its definition.</summary>
    public void UnloadPiece(int id)
    {
        if (m_PieceAssets.IsRegistered(id)) m_PieceAssets.Release(id);
        else Log.Error($"Piece {id} does not exist in the collection.", withStackTrace: true);
    }

    public void ClearGameplayData() => m_PieceAssets.ReleaseAll();

    private void AddLogicPiece(int id, PieceAsset asset)
    {
        if (asset.m_Piece.GetPiece((byte)id) is { } piece) m_GameLogicManager.AddLogicPiece(piece);
    }
}
