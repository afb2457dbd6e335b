using Starveil.LevelVisuals;
using Starveil.Tutorials;

namespace Starveil.LevelPlay;

/// <summary>Passes what the player does on the board to the rules.</summary>
public sealed partial class SimulatorManager
{
    /// <summary>The piece that the player has pressed. It may have fallen to another cell since.</summary>
    private PieceVisuals? m_SelectedPiece;

    /// <summary>Switches two cells if the tutorial, the pieces and the rules allow it.</summary>
    public void Switch(int x0, int y0, int x1, int y1)
    {
        if (m_GameSimulator == null || !Tutorials.IsSwitchAllowed(x0, y0, x1, y1) || IsMoving(x0, y0) || IsMoving(x1, y1)) return;
        if (Ask(rules => rules.Switch(x0, y0, x1, y1))) ShowMovesLeft();
    }

    public void Click(int x, int y)
    {
        if (GetSwitchTopPieceAt(x, y) is not { } piece || GetPieceAt(piece.m_SimulationID) is not { } visual) return;
        if (!Tutorials.IsCellClickable(x, y)) return;
        if (Ask(rules => rules.Click(x, y)))
        {
            ShowMovesLeft();
            Tutorials.ClickDone();
            return;
        }
        StartRoutine(visual.OnClick(true));
        if (piece is not Block { m_BlockType: Block.BLOCK_TYPE.STANDARD })
            StartRoutine(VibrationManager.DelayedVibration(0.1f, VibrationManager.PlayBreakPieceVibrationLight));
    }

    public void SelectPieceAt(int x, int y)
    {
        CancelCurrentHint();
        m_SelectedPiece = GetSwitchTopVisualAt(x, y);
        if (m_SelectedPiece != null) StartRoutine(m_SelectedPiece.OnSelected());
    }

    public void UnselectPieceAt(int x, int y)
    {
        if ((m_SelectedPiece ?? GetSwitchTopVisualAt(x, y)) is { IsDestroyed: false } visual) StartRoutine(visual.OnUnSelected());
        m_SelectedPiece = null;
    }

    /// <summary>Lets the piece in the first cell bump against the second cell.</summary>
    public void PerformHitWallAnimation(int x0, int y0, int x1, int y1)
    {
        if (GetSwitchTopVisualAt(x0, y0) is { } visual) HitWall(visual, new Vector2Int(x1 - x0, y1 - y0));
    }

    /// <summary>Lifts boosters in front of the fade, or puts them back.</summary>
    /// <param name="level">Which boosters: 0 for plain ones, 1 for golden ones, -1 for all.</param>
    public void HighlightBoosters(bool on, int level)
    {
        foreach (var visual in AllVisuals)
        {
            if (visual.GetLogicPiece() is not Booster booster) continue;
            var isMeant = level == -1 || booster.m_BoosterLevel == level;
            if (isMeant || on) visual.Highlight(on && isMeant);
        }
    }

    public void HighlightAllPieces(bool on)
    {
        foreach (var visual in AllVisuals) visual.Highlight(on);
        HighlightCells(on);
    }

    /// <summary>Shows the new level of a booster that has just been made golden.</summary>
    public void RefreshBoosterAt(int x, int y)
    {
        if (m_GameSimulator?.GetTopPieceAt(x, y) is not Booster booster || GetPieceAt(booster.m_SimulationID) is not { } visual) return;
        visual.SetLogicPiece(booster);
        StartRoutine(visual.OnCreated(true));
    }

    /// <summary>Makes a move that an automatic player has chosen.</summary>
    public void ApplyBotAction(GameAI.GameAction action)
    {
        var (cell, other) = (action.m_MatchData.m_Piece1.m_TilePosition, action.m_MatchData.m_Piece2.m_TilePosition);
        if (action.m_ActionType == GameAI.GameAction.ACTION_TYPE.SWITCH) Switch(cell.x, cell.y, other.x, other.y);
        else Click(cell.x, cell.y);
    }

    private IEnumerable<PieceVisuals> AllVisuals => m_GamePieces.Values.Concat(m_ExtraGamePieces.Values);

    private Piece? GetSwitchTopPieceAt(int x, int y) => m_GameSimulator?.m_Board.GetSwitchTopPieceAt(x, y);

    private PieceVisuals? GetSwitchTopVisualAt(int x, int y) => GetSwitchTopPieceAt(x, y) is { } piece ? GetPieceAt(piece.m_SimulationID) : null;

    /// <summary>Whether the piece in a cell cannot be switched yet, because it has no visual or is still moving from the last switch.</summary>
    private bool IsMoving(int x, int y) => GetSwitchTopPieceAt(x, y) is { } piece
        && GetPieceAt(piece.m_SimulationID)?.GetCurrentState() is null or PieceVisualState.UNDER_ANIMATION_CONTROL;

    private bool Ask(Func<GameLogicManager, bool> action)
    {
        try
        {
            return action(GameUtils.GameLogic);
        }
        catch (Exception cause)
        {
            EndByError(cause);
            return false;
        }
    }

    private void ShowMovesLeft() => Hud.UpdateMoves(m_GameSimulator!.GetMovesLeft(), m_GameSimulator.GameIsOver(), ShowLowMoves, notify: true);

    private void ShowLowMoves(string text) => StartRoutine(Hud.ShowMessage(text, MessageAction.SHOW_AND_HIDE, 1, TutorialStep.DialogueImage.ONDINE));
}
