using System.Numerics;

namespace Starveil.Jewels;

/// <summary>How a material looks. Bend is the refraction of a stone, fire its dispersion; depth darkens the hollows of metal.</summary>
public readonly record struct Look(Substance Substance, Vector3 Tint, float Bend = 1.7f, float Fire = 0.03f, float Depth = 0)
{
    public static Look Of(JewelMaterial material)
    {
        var c = material.Colour;
        return new(material.Substance, new Vector3(c >> 16 & 255, c >> 8 & 255, c & 255) / 255, material.Bend, material.Fire, material.Depth);
    }
}
