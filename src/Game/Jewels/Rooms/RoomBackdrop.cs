using SkiaSharp;

namespace Starveil.Jewels;

/// <summary>
/// A room that fills the screen behind a jewel. Its soft lights are slow to paint, so that happens on another thread. Call <see cref="Prepare"/>
/// before the room is needed.
/// </summary>
public sealed class RoomBackdrop : Element
{
    // The room for the bench, and the same room for the larger jewel in the hall.
    private const int RoomsKept = 2;

    private readonly List<Painting> m_Paintings = [];
    private Painting? m_Shown;

    /// <param name="floor">The height at which the wall meets the floor, on the logical screen.</param>
    public void Prepare(Room room, float floor) => Find(room, floor);

    public void Show(Room room, float floor)
    {
        m_Shown = Find(room, floor);
        Repaint();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        if (m_Shown != null) canvas.DrawImage(m_Shown.Image.Result, area, new SKSamplingOptions(SKFilterMode.Linear));
    }

    private Painting Find(Room room, float floor)
    {
        // A window of another size needs another picture.
        var scale = World?.Stage?.PixelsPerUnit ?? 0.5f;
        var painting = m_Paintings.Find(painting => painting.Room == room && painting.Floor == floor && painting.Scale == scale)
            ?? new Painting(room, floor, scale, Task.Run(() => Artwork.Render(canvas => canvas.Draw(room, floor, Canvas.HEIGHT), scale)));
        m_Paintings.Remove(painting);
        m_Paintings.Add(painting);
        if (m_Paintings.Count > RoomsKept) m_Paintings.RemoveAt(0);
        return painting;
    }

    private sealed record Painting(Room Room, float Floor, float Scale, Task<SKImage> Image);
}
