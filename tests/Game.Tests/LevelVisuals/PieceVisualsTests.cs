/*
 * Checks that visuals can go through the pool and through overlapping animations without keeping
 * traces. The first test describes a new visual as text, plays each moment from PieceMoments on
 * it, gives it back and compares the next visual from the pool with that text. The second test
 * starts a break on top of another animation and follows the scale of the model.
 */
using System.Text;
using Starveil.LevelVisuals;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Game.Tests.LevelVisuals;

public sealed class PieceVisualsTests
{
    /// <summary>
    /// Elements without a template are left out, since no piece can be built from them.
    /// </summary>
    public static TheoryData<Element> Elements => [.. Enum.GetValues<Element>().Where(element => PieceTemplates.Find((int)element) != null)];

    [Theory, MemberData(nameof(Elements))]
    public void PooledVisualsAreResetBeforeReuse(Element element)
    {
        using var app = new TestApp();
        var board = new ElementBoard(app.Host, element);
        var asNew = Describe(board.Take());
        board.GiveBack();

        // ToArray completes the list before the first moment is played. Some moments lower the
        // break value from which the list of hits is made.
        foreach (var (moment, play) in PieceMoments.Of(board.Piece).ToArray())
        {
            // The visual is returned to the pool both after the animation and in the middle of it.
            foreach (var seconds in (double[])[3, 0.1])
            {
                var visual = board.Take();
                // With null, the moment has already done its work or has none, so there is no
                // routine to start.
                if (play(visual) is { } steps) visual.StartRoutine(steps);
                app.Host.Advance(seconds);
                board.GiveBack();

                Assert.True(asNew == Describe(board.Take()), $"After \"{moment}\" for {seconds} s:\n{asNew}\nbecame\n{Describe(board.Take())}");
                board.GiveBack();
            }
        }
    }

    /// <summary>Whatever else it is doing at that time.</summary>
    [Theory]
    [InlineData(Element.DRONE, "loop")]
    [InlineData(Element.DISCO, "fusion")]
    [InlineData(Element.LAMP, "unlock")]
    [InlineData(Element.COIN, "reset")]
    public void ABreakingPieceShrinksEvenDuringAnotherAnimation(Element element, string before)
    {
        using var app = new TestApp();
        var board = new ElementBoard(app.Host, element);
        var visual = (Piece3DVisuals)board.Take();
        visual.StartRoutine(PieceMoments.Of(board.Piece).Single(moment => moment.Name == before).Play(visual)!);
        app.Host.Advance(0.05);

        // The other animation is not stopped first. It is only 0.05 s old, so both can write to
        // the model.
        var end = visual.StartRoutine(visual.OnBreak(false, true));
        var smallest = 1f;
        while (!end.IsDone)
        {
            // The smallest scale on the way counts, as the last one could already belong to a
            // visual that has been reset.
            smallest = Math.Min(smallest, visual.m_Model.Scale.X);
            app.Host.RunFrames();
        }
        Assert.InRange(smallest, 0, 0.3f);
    }

    /// <summary>Describes everything visible of a visual except flying particles.</summary>
    private static string Describe(PieceVisuals visual)
    {
        var text = new StringBuilder();
        Add(visual.GetTransform(), "");
        return text.Append(visual.GetCurrentState()).ToString();

        void Add(Body body, string indent)
        {
            // Returning here also leaves out the children, so whatever lies below an inactive body
            // is not compared.
            if (!body.Active || body is ParticleEffect) return;
            text.Append($"{indent}{body.Name} {body.Position} {body.Rotation} {body.Scale} {body.Alpha} {body.Order}");
            // Frame and phase are compared only as a sum, so 2 + 0.5 and 1 + 1.5 count as equal.
            if (body is PieceSprite sprite) text.Append($" {sprite.Sprite} {sprite.Frame + sprite.Phase} {sprite.Glow} {sprite.Tint} {sprite.Top}");
            text.AppendLine();
            foreach (var child in body.Children) Add((Body)child, indent + "  ");
        }
    }
}
