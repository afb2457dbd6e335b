using SkiaSharp;

namespace Starveil.Engine;

public partial class ScrollView
{
    /// <summary>
    /// An element of the content that stays in sight: instead of scrolling out, it stops at the edge, in front of the others, until its place
    /// in the list comes back. It keeps its margin to the edge.
    /// </summary>
    public Element? Pinned
    {
        get;
        set
        {
            if (field != null) (field.PinnedBy, field.Scrolled) = (null, Vector2.Zero);
            field = value;
            Relayout();
        }
    }

    private protected override void DrawChildren(SKCanvas canvas)
    {
        base.DrawChildren(canvas);
        if (Pinned is not { IsActive: true, PinnedBy: not null } pinned) return;
        var state = canvas.Save();
        var place = pinned.PlaceOfParentIn(this).ToSkia();
        canvas.Concat(in place);
        pinned.DrawHere(canvas, 1);
        canvas.RestoreToCount(state);
    }

    private protected override Element? PickChild(Vector2 point)
    {
        if (Pinned is { IsActive: true, PinnedBy: not null } pinned && Matrix3x2.Invert(pinned.PlaceOfParentIn(this), out var toParent)
            && pinned.PickHere(Vector2.Transform(point, toParent)) is { } hit)
            return hit;
        return base.PickChild(point);
    }

    private void UpdatePin()
    {
        if (Pinned is not { IsActive: true } pinned) return;
        pinned.Scrolled = Vector2.Zero;
        var place = pinned.PlaceInParent * pinned.PlaceOfParentIn(this);
        var (corner, margin) = (place.Translation, pinned.Margin);
        var (least, most) = (new Vector2(Padding.Left + margin.Left, Padding.Top + margin.Top),
            SettledSize - pinned.SettledSize - new Vector2(Padding.Right + margin.Right, Padding.Bottom + margin.Bottom));
        var shown = Vector2.Min(Vector2.Max(corner, least), Vector2.Max(most, least));
        pinned.Scrolled = new Vector2(ScrollsX ? shown.X - corner.X : 0, ScrollsY ? shown.Y - corner.Y : 0);
        pinned.PinnedBy = pinned.Scrolled == Vector2.Zero ? null : this;
    }
}
