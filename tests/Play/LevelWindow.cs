using System.Diagnostics;
using Starveil.Engine;
using Starveil.LevelVisuals;
using Starveil.Rules;
using Starveil.Simulation;
using Move = Starveil.Simulation.Board.ReplayData.ReplayMove;

namespace Starveil.Play;

/// <summary>Plays the level in the window by mouse, with the saved game as its eyes.</summary>
internal sealed class LevelWindow(GameWindow window, SavedGame saved)
{
    private const int MostMoves = 60;
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(15);

    /// <summary>Makes moves until the level is over or the moves have run out.</summary>
    /// <param name="toWin">Otherwise the player does their best to lose.</param>
    public void PlayToEnd(bool toWin = true)
    {
        for (var i = 0; i < MostMoves && saved.ChooseMove(toWin) is { } move; i++) Make(move);
    }

    /// <summary>Makes a move and waits until the board has come to rest, which is when the program saves it.</summary>
    public void Make(Move move)
    {
        var made = saved.MovesMade;
        Act(move);
        var sinceAct = Stopwatch.StartNew();
        window.WaitFor($"move {made + 1}", () =>
        {
            if (saved.MovesMade > made || saved.Player is { m_Playing: false }) return true;
            // On a busy machine a quick hand can fall between two frames. Players try again then, too.
            if (sinceAct.Elapsed > Patience)
            {
                Act(move);
                sinceAct.Restart();
            }
            return false;
        });
    }

    private void Act(Move move)
    {
        var (x, y) = PlaceOf(move.m_Pos1);
        if (move.m_Type == Move.MOVE_TYPE.CLICK)
        {
            window.Tap(x, y);
            return;
        }
        var (toX, toY) = PlaceOf(move.m_Pos2);
        window.Drag(x, y, toX, toY);
    }

    /// <summary>Where a cell is on the logical screen.</summary>
    private (float X, float Y) PlaceOf(Vector2Int cell)
    {
        var (place, size) = VisualizationManager.Fit(saved.Level, SavedGame.Mapping);
        var pixels = Canvas.HEIGHT / 2 / size;
        return (Canvas.WIDTH / 2 + (place.X + cell.x) * pixels, Canvas.HEIGHT / 2 - (place.Y + cell.y) * pixels);
    }
}
