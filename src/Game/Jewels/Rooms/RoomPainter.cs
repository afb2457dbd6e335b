/*
 * Records the wall once and plays it twice: upright, then upside down as the reflection in the
 * floor. Draw works in units of a canvas 1080 wide, with floor and bottom as heights on it;
 * ToPicture first shifts and scales its area to those units. The scene comes from RoomScenes.Find,
 * which throws for an unknown name.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Paints a room on the 1080 canvas: the wall with its scene, and the floor that mirrors it.</summary>
public static class RoomPainter
{
    /// <summary>Fills any area with the room, as behind a level or at the entrance of a gallery.</summary>
    public static PaintedPicture ToPicture(this Room room) => new((canvas, area) =>
    {
        var scale = area.Width / Canvas.WIDTH;
        canvas.Save();
        canvas.Translate(area.Left, area.Top);
        canvas.Scale(scale);
        // Dividing by scale gives the height in canvas units: 960 at scale 0.5 is 1920, with the
        // floor at 1286.4.
        canvas.Draw(room, area.Height / scale * 0.67f, area.Height / scale);
        canvas.Restore();
    });

    public static void Draw(this SKCanvas canvas, Room room, float floor, float bottom)
    {
        using var recorder = new SKPictureRecorder();
        var wall = recorder.BeginRecording(new SKRect(0, 0, 1080, floor));
        wall.Round(new SKRect(0, 0, 1080, floor), 0, room.Top, Colors.Blend(room.Top, room.Horizon, 0.55f), room.Horizon);
        RoomScenes.Find(room.Scene)(wall, room, floor);
        using var picture = recorder.EndRecording();

        canvas.DrawPicture(picture);
        var ground = new SKRect(0, floor, 1080, bottom);
        canvas.Round(ground, 0, Colors.Blend(room.Floor, room.Horizon, 0.35f), room.Floor, Colors.Blend(room.Floor, SKColors.Black, 0.45f));
        // A layer of its own lets the DstIn fade thin out the reflection alone and not the ground
        // beneath it.
        canvas.SaveLayer(ground, null);
        canvas.Save();
        // Flips around the floor line: y becomes 2 * floor - y, so what hangs 100 above it appears
        // 100 below.
        canvas.Scale(1, -1, 0, floor);
        using (var blur = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(5, 14) })
        {
            canvas.SaveLayer(blur);
            canvas.DrawPicture(picture);
            canvas.Restore();
        }
        canvas.Restore();
        // DstIn multiplies the reflection by this alpha, which lies between 0.24 and 0.04 at a
        // Shine of 0.4.
        using (var fade = Surfaces.Vertical(ground, SKColors.White.Fade(room.Shine * 0.6), SKColors.White.Fade(room.Shine * 0.1)))
        {
            fade.BlendMode = SKBlendMode.DstIn;
            canvas.DrawRect(ground, fade);
        }
        canvas.Restore();
        canvas.Round(new SKRect(0, floor - 2, 1080, floor + 3), 0, SKColors.Black.Fade(0.35));
        using var corners = Surfaces.Radial(540, floor * 0.75f, 1000,
            [SKColors.Black.Fade(0), SKColors.Black.Fade(0), SKColors.Black.Fade(0.55)], [0, 0.5f, 1]);
        canvas.DrawRect(new SKRect(0, 0, 1080, bottom), corners);
    }
}
