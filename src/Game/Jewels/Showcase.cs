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

    /// <summary>The camera that shows the whole jewel, without the part of a chain behind the neck.</summary>
    public static View Close(JewelModel jewel)
    {
        var (low, high) = jewel.Bounds;
        if (jewel.Recipe.Kind == "NECKLACE") high.Y = MathF.Min(high.Y, 1.05f);
        return Frame(low, high, Angles(jewel.Recipe.Kind).Pitch, 1.08f);
    }

    /// <summary>The camera that shows jewel and stand, and enough floor to mirror them in.</summary>
    public static View Whole(JewelModel jewel, JewelModel stand)
    {
        var (low, high) = Bounds(jewel, stand);
        return Frame(low with { Y = low.Y - 0.35f * (high.Y - low.Y) }, high, Angles(jewel.Recipe.Kind).Pitch, 1.04f);
    }

    /// <summary>The space that jewel and stand take together.</summary>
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
        StoneGroup[] stones = slot.Substance == Substance.GEMS ? [new(GemCut.Named(slot.Cut), [Matrix4x4.Identity])] : [];
        var part = new JewelPart(slot, 0, ball.IsEmpty ? null : ball.Upload(), stones, -Vector3.One,
            Vector3.One)
        { Look = Look.Of(JewelLibrary.Materials.Find(slot.Substance, look)) };
        return new(new JewelRecipe(null, -1, look, "SAMPLE"), [part]);
    }

    public static Matrix4x4 Turn(JewelModel jewel, float degrees = 0)
    {
        var middle = (jewel.Bounds.Low + jewel.Bounds.High) / 2;
        var axis = new Vector3(middle.X, 0, jewel.Recipe.Kind is "RING" or "CROWN" or "BRACELET" ? middle.Z : 0);
        return Matrix4x4.CreateTranslation(-axis) * Matrix4x4.CreateRotationY((Angles(jewel.Recipe.Kind).Yaw + degrees) * MathF.PI / 180)
            * Matrix4x4.CreateTranslation(axis);
    }

    /// <summary>The jewel and its stand in place, ready to render.</summary>
    public static (JewelModel, Matrix4x4)[] Scene(JewelModel jewel, JewelModel stand, float degrees = 0)
    {
        var turn = Turn(jewel, degrees);
        return [(jewel, turn), (stand, Matrix4x4.CreateTranslation(Rest(jewel)) * turn)];
    }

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
