using System.Collections.Immutable;
using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.Jewels;

/// <summary>A jewel on its stand, turned and framed the way its kind looks best.</summary>
public static class Showcase
{
    private const float Distance = 9;

    /// <summary>Pitch of the camera and resting turn, in degrees.</summary>
    private static (float Pitch, float Yaw) Angles(string kind) => kind switch
    {
        "RING" => (20, -32),
        "BRACELET" => (32, 16),
        "CROWN" => (14, 0),
        "EARRING" => (5, 14),
        "BROOCH" => (5, -12),
        _ => (5, 10),
    };

    /// <summary>The camera pitch that suits a kind of jewel best, in degrees above the floor.</summary>
    public static float RestingPitch(string kind) => Angles(kind).Pitch;

    /// <summary>Whether a kind of jewel is worth seeing from all sides. From behind the others, only the stand is visible.</summary>
    public static bool IsRound(string kind) => kind is "RING" or "CROWN" or "BRACELET";

    /// <summary>Whether the stand of a kind of jewel fills the background behind it.</summary>
    public static bool LiesOnVelvet(string kind) => kind is "BROOCH" or "NECKLACE";

    /// <summary>The angles, in degrees to the left, at which a kind of jewel looks its best. The first is its resting position.</summary>
    public static float[] GoodTurns(string kind)
    {
        // Turned by the same angle to the other side, a jewel shows its mirror image.
        var mirrored = 2 * Angles(kind).Yaw;
        return kind switch
        {
            "RING" => [0, mirrored, 180, 180 + mirrored],
            "BRACELET" => [0, 90, 180, 270],
            _ => [0, mirrored],
        };
    }

    /// <summary>The camera that shows the whole jewel, without the part of a chain behind the neck.</summary>
    public static View Close(JewelModel jewel)
    {
        var (low, high) = jewel.Bounds;
        if (jewel.Recipe.Kind == "NECKLACE") high.Y = MathF.Min(high.Y, 1.05f);
        return Frame(low, high, Angles(jewel.Recipe.Kind).Pitch, 1.08f);
    }

    /// <summary>The camera that shows jewel and stand, and enough floor for their reflection.</summary>
    /// <param name="pitch">Replaces the usual pitch. The scale stays the same.</param>
    public static View Whole(JewelModel jewel, JewelModel stand, float? pitch = null)
    {
        var (low, high) = Bounds(jewel, stand);
        var usual = Angles(jewel.Recipe.Kind).Pitch;
        low.Y -= 0.35f * (high.Y - low.Y);
        return Frame(low, high, pitch ?? usual, 1.04f) with { Size = Frame(low, high, usual, 1.04f).Size };
    }

    /// <summary>The bounding box of jewel and stand together.</summary>
    public static (Vector3 Low, Vector3 High) Bounds(JewelModel jewel, JewelModel stand)
    {
        var rest = Rest(jewel);
        return (Vector3.Min(jewel.Bounds.Low, stand.Bounds.Low + rest), Vector3.Max(jewel.Bounds.High, stand.Bounds.High + rest));
    }

    private static View Frame(Vector3 low, Vector3 high, float pitch, float margin)
    {
        var (sin, cos) = MathF.SinCos(pitch * MathF.PI / 180);
        Vector3 target = (low + high) / 2, half = (high - low) / 2;
        return View.From(target + new Vector3(0, sin, cos) * Distance, target,
            MathF.Max(MathF.Max(half.X, half.Z * 0.9f), half.Y * cos + half.Z * sin) * margin);
    }

    /// <summary>A loose stone, a pearl or a ball of metal, to show what a look is like.</summary>
    public static JewelModel Sample(MaterialSlot slot, string look)
    {
        var ball = new MeshBuilder();
        if (slot.Substance != Substance.GEMS) ball.Ball(default, 0.9f, 24);
        ImmutableArray<StoneGroup> stones = slot.Substance == Substance.GEMS ? [new(GemCut.Named(slot.Cut), [Matrix4x4.Identity])] : [];
        var part = new JewelPart(slot, 0, ball.IsEmpty ? null : ball.Upload(), stones, -Vector3.One,
            Vector3.One, course: [])
        { Look = Look.Of(JewelLibrary.Materials.Find(slot.Substance, look)) };
        return new(new JewelRecipe(null, -1, look, "SAMPLE"), [part]);
    }

    /// <summary>The rotation in which a jewel looks best, plus a turn to the right together with its stand.</summary>
    public static Matrix4x4 Turn(JewelModel jewel, float degrees = 0)
    {
        var isRound = IsRound(jewel.Recipe.Kind);
        var middle = (jewel.Bounds.Low + jewel.Bounds.High) / 2;
        var best = About(new(middle.X, 0, isRound ? middle.Z : 0), Angles(jewel.Recipe.Kind).Yaw);
        if (degrees == 0) return best;
        var stand = JewelLibrary.Stand(jewel.Recipe.Kind).Bounds;
        return best * About(Vector3.Transform(isRound ? middle : (stand.Low + stand.High) / 2 + Rest(jewel), best), degrees);
    }

    private static Matrix4x4 About(Vector3 axis, float degrees) =>
        Matrix4x4.CreateRotationY(degrees * MathF.PI / 180, axis);

    /// <summary>The jewel and its stand in place, ready to render.</summary>
    public static (JewelModel, Matrix4x4)[] Scene(JewelModel jewel, JewelModel stand)
    {
        var turn = Turn(jewel);
        return [(jewel, turn), (stand, StandIn(jewel) * turn)];
    }

    /// <summary>Transforms from the space of a stand into that of the jewel on it.</summary>
    public static Matrix4x4 StandIn(JewelModel jewel) => Matrix4x4.CreateTranslation(Rest(jewel));

    /// <summary>Where the stand belongs: under rings and crowns, behind brooches, above earrings.</summary>
    private static Vector3 Rest(JewelModel jewel)
    {
        var (low, high) = jewel.Bounds;
        return jewel.Recipe.Kind switch
        {
            "EARRING" => new(0, high.Y, 0),
            "BROOCH" => new((low.X + high.X) / 2, (low.Y + high.Y) / 2, -0.05f),
            "NECKLACE" or "BRACELET" => default,
            "RING" => new(0, low.Y + 0.10f, 0),
            _ => new(0, low.Y, 0),
        };
    }
}
