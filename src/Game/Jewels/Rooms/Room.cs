/*
 * Loads the rooms from rooms.txt and derives from a room's colours the light that metal reflects.
 * All is filled once, by the type's initialiser, in the order of the file. Read takes name and
 * colours by position and the rest by key; the scene's name is not checked until RoomScenes.Find
 * looks it up for painting.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Content;

namespace Starveil.Jewels;

/// <summary>A place in which jewels are shown.</summary>
public sealed record Room(int Id, string Name, SKColor Top, SKColor Horizon, SKColor Floor, SKColor Lamp, string Scene, SKPoint Light,
    float Shine)
{
    public static List<Room> All { get; } = [.. ContentLine.Read(Path.Combine(JewelLibrary.Folder, "rooms.txt")).Select(Read)];

    /// <summary>What polished metal reflects here: the room's colours at the brightness of plain light.</summary>
    public (Vector3 Above, Vector3 Below) Reflected => (Even(Horizon, 1.05f), Even(Floor, 1.3f));

    private static Vector3 Even(SKColor color, float brightness)
    {
        var c = new Vector3(color.Red, color.Green, color.Blue) / 255;
        // Dividing by the brightest channel, which must be above 0, leaves the hue, and 40 % of it
        // tints white: (128, 64, 64) becomes (1, 0.5, 0.5), then (1, 0.8, 0.8) before brightness.
        return Vector3.Lerp(Vector3.One, c / MathF.Max(c.X, MathF.Max(c.Y, c.Z)), 0.4f) * brightness;
    }

    private static Room Read(ContentLine line)
    {
        line.Expect("room");
        var (id, name) = (line.Whole("a number"), line.Word("a name"));
        var (top, horizon, floor, lamp) = (line.Colour(), line.Colour(), line.Colour(), line.Colour());
        var keys = new ContentKeys(line);
        var light = keys.Numbers("light", 540, 400);
        var room = new Room(id, name, top, horizon, floor, lamp, keys.Text("scene", ""), new(light[0], light[1]), keys.Number("shine", 0.4f));
        keys.RequireAllKnown("room");
        return room;
    }
}
