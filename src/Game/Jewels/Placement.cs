/*
 * Turns a block's keys into matrices for row vectors, so the left factor of a product acts first.
 * All builds one base transform with Facing, which spin turns beforehand, and then repeats it
 * around a pivot. Angles are read in degrees and pass through Radians.
 */
using System.Numerics;

namespace Starveil.Jewels;

/// <summary>Computes the transforms that place blocks in the jewel's space.</summary>
public static class Placement
{
    public static Matrix4x4 Facing(Vector3 at, Vector3 face, Vector3? upwards = null)
    {
        face = Vector3.Normalize(face);
        // Near the vertical, UnitY would be almost parallel to face and the cross product would
        // lose its direction, so Z is used: face (0, 1, 0) gives up (0, 0, -1) and right (1, 0,
        // 0).
        var up = upwards ?? (MathF.Abs(face.Y) < 0.95f ? Vector3.UnitY : -Vector3.UnitZ * MathF.Sign(face.Y));
        var right = Vector3.Normalize(Vector3.Cross(up, face));
        up = Vector3.Cross(face, right);
        return new(right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, face.X, face.Y, face.Z, 0, at.X, at.Y, at.Z, 1);
    }

    /// <summary>All copies of a block: n around an axis, each higher than the last if they climb, with its mirror image if it is a pair.</summary>
    public static List<Matrix4x4> All(ContentKeys keys)
    {
        var first = Matrix4x4.CreateRotationZ(Radians(-keys.Number("spin", 0)))
            * Facing(keys.Point("at", default), keys.Point("face", Vector3.UnitZ), keys.Has("up") ? keys.Point("up", default) : null);
        var count = (int)keys.Number("n", 1);
        var pivot = keys.Point("pivot", default);
        var axis = keys.Text("axis", "z") switch
        {
            "x" => Vector3.UnitX,
            "y" => Vector3.UnitY,
            "z" => -Vector3.UnitZ,
            _ => throw keys.Error("axis", "is not x, y or z")
        };
        // By default n copies close a ring without doubling the first: n = 4 runs from 0 to 270,
        // which gives 0, 90, 180 and 270.
        var fan = keys.Numbers("fan", 0, 360f - 360f / count);
        var climb = keys.Numbers("climb", 0, 0);
        var pair = keys.Has("pair");
        var places = new List<Matrix4x4>();
        for (var i = 0; i < count; i++)
        {
            // A single copy takes the start of both ranges, where 0 / 0 would give NaN.
            var share = count == 1 ? 0 : i / (count - 1f);
            var angle = float.Lerp(fan[0], fan[1], share);
            var place = first * Matrix4x4.CreateTranslation(-pivot) * Matrix4x4.CreateFromAxisAngle(axis, Radians(angle))
                * Matrix4x4.CreateTranslation(pivot + Vector3.UnitY * float.Lerp(climb[0], climb[1], share));
            places.Add(place);
            // Mirrors across x = 0; the twin follows its copy directly in the list.
            if (pair) places.Add(place * Matrix4x4.CreateScale(-1, 1, 1));
        }
        return places;
    }

    private static float Radians(float degrees) => degrees * MathF.PI / 180;
}
