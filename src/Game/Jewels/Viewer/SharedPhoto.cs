/*
 * Paints the frame, the photograph and both names at a scale of 1 and returns the result as JPEG
 * bytes. The rendered image is disposed once it is encoded, while the photograph remains the
 * caller's.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>The picture that players share: a photograph in a golden frame, with the names of jewel and game.</summary>
internal static class SharedPhoto
{
    private const int Quality = 92;
    private const float NameSize = 112, WidthOfName = 900;

    public static byte[] Compose(IPicture photo, string jewel)
    {
        using var picture = new ImagePicture(Artwork.Render(canvas => Paint(canvas, photo, jewel), scale: 1));
        return picture.ToJpeg(Quality);
    }

    private static void Paint(SKCanvas canvas, IPicture photo, string jewel)
    {
        canvas.Quiet();
        var frame = new SKRect(90, 90, 990, 1560);
        canvas.Shadow(frame, Radius.PANEL, 22, 30, 0.7);
        canvas.Round(frame, Radius.PANEL, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        canvas.Round(SKRect.Inflate(frame, -14, -14), Radius.PANEL - 14, Palette.Bronze);
        // Changes the frame itself, from 90–990 to 108–972 across. The bronze reaches from 104 to
        // 976, so a line of 4 stays visible around the photograph.
        frame.Inflate(-18, -18);
        canvas.Save();
        using (var edge = new SKRoundRect(frame, Radius.PANEL - 18)) canvas.ClipRoundRect(edge, antialias: true);
        photo.Draw(canvas, frame);
        canvas.Restore();
        var style = TypeScale.Display with { Size = NameSize };
        // Only shrinks: a name that measures 1200 gets 112 * 900 / 1200 = 84, and one under 900
        // keeps 112.
        canvas.GoldText(jewel, 540, 1660, style with { Size = style.Size * MathF.Min(1, WidthOfName / style.Measure(jewel)) });
        const string game = "Starveil";
        var width = TypeScale.Heading.Measure(game);
        canvas.Icon(Icons.Gem, 540 - width / 2 - 12, 1790, 46, Palette.GoldLight);
        canvas.Text(game, 540 + 24, 1790, TypeScale.Heading, Palette.GoldLight);
    }
}
