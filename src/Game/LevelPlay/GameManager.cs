using Starveil.LevelVisuals;

namespace Starveil.LevelPlay;

/// <summary>Runs one level after the other, from its board to its win or its loss.</summary>
public sealed class GameManager : Component
{
    public SimulatorManager m_SimulatorManager { get; } = new();
    public SimulatorInputManager m_SimulatorInputManager { get; } = new();

    /// <summary>For each layer of the board, what carries its pieces.</summary>
    public List<Body> m_BoardLayerTransforms { get; } = [];

    /// <summary>For each layer of the board, what carries pieces that are lifted before the others and before the fade.</summary>
    public List<Body> m_HighlightLayerTransform { get; } = [];

    /// <summary>For each layer of the board, what joins over its cells; null where nothing does.</summary>
    public List<Tilemap?> m_AvaliableTilemaps { get; } = [];

    public Level? m_CurrentLevel { get; private set; }

    /// <summary>The discos of this level are super ones.</summary>
    public bool m_IsSuperLightBallActive { get; set; }

    /// <summary>The player did not want to see how leftover moves become boosters.</summary>
    public bool m_SkipAnimPressed { get; private set; }

    public Tilemap? GetTilemap(int layer) => layer >= 0 && layer < m_AvaliableTilemaps.Count ? m_AvaliableTilemaps[layer] : null;

    /// <summary>Prepares a level whose pieces are loaded or on their way.</summary>
    public IEnumerator Initialize(Level level) => throw new NotImplementedException();

    /// <summary>Lets the board move.</summary>
    public void RunSimulator() => m_SimulatorManager.Run();

    /// <summary>The simulation has decided. Ends when the board may go on, or when the level is over.</summary>
    public IEnumerator EndGameRoutine(bool levelWon) => throw new NotImplementedException();

    /// <summary>The won level is over: shows what it has brought. Only the first call of a level counts.</summary>
    public void PlayGameFinishedAnimation() => throw new NotImplementedException();

    /// <summary>The player has bought moves.</summary>
    public void OnMovesAdded() => m_SimulatorManager.AddMovesAndKeepPlaying();

    /// <summary>The player has declined to buy moves.</summary>
    public void OnMovesNotAdded() => m_SimulatorManager.NoMovesAdded();

    /// <summary>Takes everything away that belongs to the end of a level.</summary>
    public void Reset() => throw new NotImplementedException();

    /// <summary>Takes the board of the last level away.</summary>
    public void ResetBoard() => throw new NotImplementedException();
}
