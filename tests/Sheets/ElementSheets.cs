/*
 * Films the moments of board elements and saves a sheet for each element, with a row for each
 * moment and a column for each time. The public Paint picks the elements that have a piece
 * template; the private one gets their moments from MomentsOf, has Film play them and drops the
 * rows that add nothing. Film starts a new app for each moment, so what one leaves on the board
 * cannot show in the next.
 */
using System.Collections;
using System.Numerics;
using Starveil.Game.Tests;
using Starveil.Game.Tests.LevelVisuals;
using Starveil.LevelVisuals;
using Starveil.Rules.Tests.Simulation;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Sheets;

/// <summary>What the elements of the board do at every moment of their life.</summary>
internal static class ElementSheets
{
    private const int Size = 150, Caption = 150;

    /// <summary>Seconds after the beginning of each moment.</summary>
    private static readonly double[] Times = [0, 0.05, 0.1, 0.15, 0.2, 0.3, 0.45, 0.7, 1.1];

    private static readonly TextStyle Text = new(15);

    /// <param name="names">Elements; none for all of them.</param>
    public static void Paint(Paper paper, string[] names)
    {
        paper.LoadPieces();
        // Names are parsed as the loop reaches them, so an unknown one throws after the elements
        // before it have been painted.
        foreach (var element in names.Length > 0 ? names.Select(Enum.Parse<Element>) : Enum.GetValues<Element>())
        {
            if (PieceTemplates.Find((int)element) != null) Paint(paper, element);
        }
    }

    private static void Paint(Paper paper, Element element)
    {
        // ToList runs the films once; left lazy, each later pass over them would play the moments
        // again.
        var films = MomentsOf(element).Select(moment => (moment.Name, Film: Film(element, moment.Play))).ToList();
        // Moments that look the same as the piece at rest are left out.
        var rest = films.Find(film => film.Name == PieceMoments.REST).Film.Bytes;
        // Compares byte for byte, so a single differing pixel keeps a row. The film at rest is
        // exempt, or it would remove itself.
        films.RemoveAll(film => film.Name != PieceMoments.REST && film.Film.Bytes.AsSpan().SequenceEqual(rest));

        paper.Save($"{(int)element:D2}-{element}", Caption + Times.Length * Size, films.Count * Size, canvas =>
        {
            canvas.Clear(Palette.CellDark);
            for (var row = 0; row < films.Count; row++)
            {
                canvas.Text(films[row].Name, Caption - 10, (row + 0.5f) * Size, Text, Palette.Ivory, SKTextAlign.Right);
                canvas.DrawBitmap(films[row].Film, Caption, row * Size, new SKSamplingOptions());
            }
        });
        foreach (var (_, film) in films) film.Dispose();
    }

    private static (string Name, Func<PieceVisuals, IEnumerator?> Play)[] MomentsOf(Element element)
    {
        using var app = new TestApp();
        // The array is filled before the app is disposed. Its functions take their piece as an
        // argument, so Film can play them on a piece of its own app.
        return [.. PieceMoments.Of(new ElementBoard(app.Host, element).Piece)];
    }

    /// <summary>The pictures of one moment side by side.</summary>
    private static SKBitmap Film(Element element, Func<PieceVisuals, IEnumerator?> play)
    {
        using var app = new TestApp();
        var host = app.Host;
        host.World.Faults.Reported += (message, cause) => Console.Error.WriteLine($"{element}: {message} {cause}");
        var board = new ElementBoard(host, element);
        var (width, height) = board.Size;
        board.Board.m_Camera.Area = SKRect.Create(Size, Size);
        // Half the longer side plus a margin of 0.35: 0.85 for an element of one cell, 1.85 for
        // one of two by three.
        board.Board.m_VirtualCamera.Size = Math.Max(width, height) / 2f + 0.35f;
        // Centres the view on an element whose upper left corner lies at (-1.5, 1.5): one cell
        // gives (-1, 1), three by three gives (0, 0).
        board.Board.m_VirtualCamera.Position = new Vector3(width / 2f - 1.5f, 1.5f - height / 2f, 0);
        var visual = board.Take();
        host.Advance(0.5);
        // A moment may return null, in which case there is no routine to start and the film shows
        // the piece as play left it.
        if (play(visual) is { } steps) visual.StartRoutine(steps);
        host.RunFrames();

        var film = new SKBitmap(Times.Length * Size, Size);
        using var canvas = new SKCanvas(film);
        var passed = 0.0;
        for (var i = 0; i < Times.Length; i++)
        {
            // Times counts from the beginning, so just the difference is advanced, 0.25 from 0.45
            // to 0.7. The list must therefore stay in rising order.
            host.Advance(Times[i] - passed);
            passed = Times[i];
            canvas.Save();
            canvas.Translate(i * Size, 0);
            canvas.ClipRect(SKRect.Create(1, 1, Size - 2, Size - 2));
            canvas.Clear(i % 2 == 0 ? Palette.CellLight : Palette.Velvet);
            ((ILayer)board.Board.m_Camera).Draw(new Frame(canvas));
            canvas.Restore();
        }
        return film;
    }
}
