namespace Starveil.Engine;

/// <summary>A small number on the corner of an element, hidden when it is 0. The theme paints its background.</summary>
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
