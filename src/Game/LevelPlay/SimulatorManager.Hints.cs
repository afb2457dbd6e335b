using System.Numerics;
using Starveil.LevelVisuals;
using MATCH_TYPE = Starveil.Simulation.Board.PossibleMatchData.MATCH_TYPE;

namespace Starveil.LevelPlay;

/// <summary>Shows a possible move when the player has not found one for a while.</summary>
public sealed partial class SimulatorManager
{
    /// <summary>A match of at least this many pieces makes a booster. Its hint shows the whole shape.</summary>
    private const int PiecesOfBooster = 4;

    private readonly HintEffect m_HintEffect = new();

    private Board.PossibleMatchData m_CurrentHint;
    private bool m_HintsSettingEnabled, m_HintsActive;

    /// <summary>The game time at which the player was last active.</summary>
    private double m_LastHintResetTime;

    /// <summary>The possible moves, best first; null while the board moves.</summary>
    internal List<Board.PossibleMatchData>? m_PossibleMoves { get; private set; }

    /// <summary>Enables hints again, unless the player has switched them off.</summary>
    public void SetHints()
    {
        if (!m_HintsSettingEnabled) return;
        m_HintsActive = true;
        m_LastHintResetTime = World.Clock.Time;
    }

    public void UnsetHints()
    {
        CancelCurrentHint();
        m_HintsActive = false;
    }

    private void InitializeHints() =>
        m_HintsActive = m_HintsSettingEnabled = PersistentManagers.Instance.m_SettingsManager.GetBoolSetting(SettingsManager.BoolSetting.HINTS);

    private void HandlePossibleMoves(List<Board.PossibleMatchData> moves)
    {
        m_PossibleMoves = moves.Count > 0 ? [.. moves.Order()] : null;
        m_LastHintResetTime = World.Clock.Time;
    }

    private void ShowHintWhenDue()
    {
        var isDue = m_HintsActive && m_PossibleMoves != null && m_GameSimulator!.GetBoardState() == Simulator.BOARD_STATE.PLAYING
            && World.Clock.Time > m_LastHintResetTime + m_GameConstants.m_SecondsUntilHint;
        if (isDue && !Tutorials.IsTutorialWaiting()) ShowHint(m_PossibleMoves![Math.Min(DrawHint(), m_PossibleMoves.Count - 1)]);
    }

    /// <summary>Picks a move at random: the best one half the time, each further one less often.</summary>
    private int DrawHint() => World.Random.Next(100) switch { > 50 => 0, > 30 => 1, > 15 => 2, < 6 => 4, _ => 3 };

    private void ShowHint(Board.PossibleMatchData move)
    {
        var (duration, count) = (m_GameConstants.m_HintLoopDuration, m_GameConstants.m_HintLoopCount);
        m_HintEffect.Hide();
        m_LastHintResetTime = World.Clock.Time + duration * count;
        m_CurrentHint = move;
        var way = move.m_Piece2.m_TilePosition - move.m_Piece1.m_TilePosition;
        switch (move.m_MatchType)
        {
            case MATCH_TYPE.MATCH:
                if (move.m_MatchPieces.Count >= PiecesOfBooster) m_HintEffect.Show(CellsOf(move), m_GameConstants.m_SecondsUntilHint);
                foreach (var piece in move.m_MatchPieces.Where(piece => piece != move.m_Piece1 && piece != move.m_Piece2))
                    GetPieceAt(piece.m_SimulationID)?.OnHint(duration, count);
                Lean(move.m_Piece1, way);
                Lean(move.m_Piece2, move.m_Piece1.m_TilePosition - move.m_Piece2.m_TilePosition);
                break;
            case MATCH_TYPE.CLICK:
                GetPieceAt(move.m_Piece1.m_SimulationID)?.OnHint(duration, count);
                break;
            case MATCH_TYPE.FUSION:
                Lean(move.m_Piece1, way);
                break;
            default:
                Log.Warning("Undefined PossibleMatchData.m_MatchType received.");
                break;
        }

        void Lean(Piece piece, Vector2Int direction) =>
            GetPieceAt(piece.m_SimulationID)?.OnHintPieceSwitch(duration, count, new Vector2(direction.x, direction.y));
    }

    /// <summary>The cells of the match, with the moved piece already in its new cell.</summary>
    private static IEnumerable<Vector2Int> CellsOf(Board.PossibleMatchData move) =>
        move.m_MatchPieces.Select(piece => piece == move.m_Piece1 ? move.m_Piece2.m_TilePosition : piece.m_TilePosition);

    /// <summary>Hides the hint when the player does something, and restarts the idle time.</summary>
    private void CancelCurrentHint()
    {
        m_LastHintResetTime = World.Clock.Time;
        m_HintEffect.Hide();
        if (m_CurrentHint.m_MatchPieces == null) return;
        foreach (var piece in m_CurrentHint.m_MatchPieces.Append(m_CurrentHint.m_Piece1).Append(m_CurrentHint.m_Piece2))
            GetPieceAt(piece.m_SimulationID)?.CancelHint();
        m_CurrentHint = default;
    }
}
