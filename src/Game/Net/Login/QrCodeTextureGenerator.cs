using QRCoder;
using SkiaSharp;

namespace Starveil.Net;

/// <summary>Creates QR codes, which the camera of another device can read.</summary>
public static class QrCodeTextureGenerator
{
    private const int Margin = 1;

    public static SKImage Generate(string text, int width, int height)
    {
        using var code = QRCodeGenerator.GenerateQrCode(text, QRCodeGenerator.ECCLevel.M);
        // The library puts four empty modules around the code.
        var (first, count) = (4 - Margin, code.ModuleMatrix.Count - 2 * (4 - Margin));
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        using var ink = new SKPaint { Color = SKColors.Black };
        surface.Canvas.Clear(SKColors.White);
        surface.Canvas.Scale((float)width / count, (float)height / count);
        for (var y = 0; y < count; y++)
            for (var x = 0; x < count; x++)
                if (code.ModuleMatrix[first + y][first + x]) surface.Canvas.DrawRect(x, y, 1, 1, ink);
        return surface.Snapshot();
    }
}
