using Starveil.Game.Tests.LevelPlay;

namespace Starveil.Sheets;

/// <summary>Boosters and their fusions going off on a board, one picture after another.</summary>
internal static class BoosterSheets
{
    private const int Size = 360, Columns = 5, Rows = 4;
    private const double Step = 0.075;

    /// <param name="names">Shows; none for all of them.</param>
    public static void Paint(Paper paper, string[] names)
    {
        paper.LoadPieces();
        using var board = new PlayedBoard();
        var camera = board.Gameplay.m_VisualizationManager.m_Camera;
        foreach (var show in BoosterShow.All)
        {
            if (names.Length > 0 && !names.Contains($"{show}")) continue;
            board.Begin(show.Start());
            show.Play(board.Simulator);
            paper.Save($"{show}", Columns * Size, Rows * Size, canvas =>
            {
                for (var i = 0; i < Columns * Rows; i++)
                {
                    board.Host.Advance(Step);
                    canvas.Save();
                    canvas.Translate(i % Columns * Size, i / Columns * Size);
                    canvas.ClipRect(SKRect.Create(1, 1, Size - 2, Size - 2));
                    canvas.Clear(Palette.Plum);
                    // The board fills the width of the screen and stands in its middle.
                    canvas.Scale(Size / Canvas.WIDTH);
                    canvas.Translate(0, (Canvas.WIDTH - Canvas.HEIGHT) / 2);
                    ((ILayer)camera).Draw(new Frame(canvas));
                    canvas.Restore();
                }
            });
        }
    }
}
