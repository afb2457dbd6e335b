/*
 * Maps the name of each entrance to the method that paints it and to the width of its door, and
 * holds the colors and small decorations that the painters share. A caller looks up the name, as
 * SideStreet.Door does, and runs Paint with the canvas already moved and scaled; a name without an
 * entry throws. Painters draw around the origin with negative y above the ground, so a new
 * entrance needs both a painter and an entry here.
 */
using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>The entrances. Each is painted with the middle of its threshold at the origin; the composer puts it into the picture.</summary>
internal static partial class Buildings
{
    /// <summary>How to paint each entrance, and how wide its door is.</summary>
    public static readonly Dictionary<string, (Action<Easel, SKColor?> Paint, float Door)> All = new()
    {
        ["lighthouse"] = (Lighthouse, 120),
        ["tower"] = (Tower, 130),
        ["castle"] = (Castle, 170),
        ["arch"] = (Arch, 190),
        ["gate"] = (Gate, 230),
        ["greenhouse"] = (Greenhouse, 150),
        ["windmill"] = (Windmill, 120),
        ["house"] = (House, 130),
        ["shop"] = (Shop, 140),
        ["temple"] = (Temple, 170),
        ["grotto"] = (Grotto, 170),
        ["hollow"] = (Hollow, 140),
        ["toadstool"] = (Toadstool, 120),
        ["tent"] = (Tent, 170),
        ["bridge"] = (Bridge, 260),
        ["clocktower"] = (ClockTower, 140),
        ["ship"] = (Ship, 130),
        ["pagoda"] = (Pagoda, 140),
        ["moongate"] = (MoonGate, 250),
        ["igloo"] = (Igloo, 140),
        ["pyramid"] = (Pyramid, 140),
        ["palace"] = (Palace, 160),
        ["observatory"] = (Observatory, 150),
        ["theatre"] = (Theatre, 210),
        ["portal"] = (Portal, 210),
        ["geode"] = (Geode, 170),
        ["giantlantern"] = (GiantLantern, 130),
        ["giantpumpkin"] = (GiantPumpkin, 130),
        ["teapot"] = (Teapot, 120),
        ["giantshell"] = (GiantShell, 140),
        ["giantclock"] = (GiantClock, 140),
        ["bookhouse"] = (BookHouse, 140),
        ["cake"] = (Cake, 130),
        ["rocket"] = (Rocket, 110),
        ["twins"] = (Twins, 120),
        ["store"] = (Store, 150),
        ["lift"] = (Lift, 140),
        ["arcade"] = (Arcade, 160),
    };

    /// <summary>
    /// Taken over from Doorway once, when this class is initialized.
    /// </summary>
    private static readonly SKColor Stone = Doorway.Stone, Plaster = Doorway.Plaster, Wood = Doorway.Wood, Gold = Doorway.Gold;

    /// <summary>Ivy that has climbed a wall.</summary>
    private static void Ivy(Easel e, float x, float foot, float half, float height)
    {
        // Nothing climbs in snow or where the soil is rock, sea or cloud.
        if (e.Snowy || e.Soil is Soil.Rock or Soil.Sea or Soil.Cloud) return;
        for (var i = 0; i < 7; i++)
        {
            // Seven tufts from the foot upwards, each narrower: the last has 0.46 of the width.
            // Only the upper four get the accent color.
            e.Crown(
                x + e.Between(-0.4f, 0.4f) * half, foot - height * i / 7, half * (1 - i * 0.09f),
                height * 0.13f, Hex(0x4C7C4C), 0.8f, i > 2 ? e.Accent : null);
        }
    }

    /// <summary>
    /// y is near the middle of the pole, which reaches 50 below and 40 above it; the cloth always
    /// blows to the right.
    /// </summary>
    private static void Flag(Easel e, float x, float y, SKColor? color)
    {
        e.Line(Paths.Open(x, y + 50, x, y - 40), 3, e.Seen(Gold));
        e.Solid(
            Paths.Smooth(x, y - 40, x + 26, y - 32, x + 58, y - 38, x + 50, y - 24, x + 26, y - 14, x, y - 16), color ?? e.Accent ?? Hex(0xCF3056));
    }
}
