namespace Starveil.Ui;

/// <summary>The type scale. Caption is the smallest text allowed (12 px in the default window).</summary>
public static class TypeScale
{
    public static readonly TextStyle Display = new(104, Swell: 0.035f, Tracking: -0.01f);
    public static readonly TextStyle Title = new(68, Swell: 0.03f);
    public static readonly TextStyle Heading = new(48, Swell: 0.018f);
    public static readonly TextStyle Button = new(46, Swell: 0.022f);
    public static readonly TextStyle Body = new(36, FontWeight.SEMI_BOLD);
    public static readonly TextStyle Number = new(38, Swell: 0.015f);
    public static readonly TextStyle Label = new(30);
    public static readonly TextStyle Caption = new(25, FontWeight.SEMI_BOLD, Tracking: 0.01f);
}
