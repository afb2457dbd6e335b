using SkiaSharp;

namespace Starveil.Engine;

/// <summary>Keeps its children out of the way of the device's bars and notches.</summary>
public sealed class SafeArea : Element
{
    protected override void ArrangeContent(SKRect room)
    {
        var keep = Canvas?.SafeArea ?? default;
        base.ArrangeContent(new SKRect(Math.Max(room.Left, keep.Left), Math.Max(room.Top, keep.Top),
            Math.Min(room.Right, SettledSize.X - keep.Right), Math.Min(room.Bottom, SettledSize.Y - keep.Bottom)));
    }
}
