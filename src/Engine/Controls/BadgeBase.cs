namespace Starveil.Engine;

/// <summary>A small number on the corner of something, which is only there when there is something to count. The theme paints its ground.</summary>
public abstract class BadgeBase : Label
{
    protected BadgeBase()
    {
        Floating = true;
        Anchors = Anchors.TopRight;
        Active = false;
    }

    public int Count
    {
        get;
        set
        {
            field = value;
            Text = Texts.Fill("{0}", value);
            Active = value > 0;
        }
    }
}
