namespace Starveil.Engine;

/// <summary>The display settings, which the game chooses and the host applies, and what the host measures.</summary>
public sealed class Display
{
    /// <summary>The target frame rate; 0 for no limit.</summary>
    public int FrameRate { get; set; } = 60;

    /// <summary>Whether frames follow one another quickly, whatever the target, because each one takes loading a step further.</summary>
    public bool IsLoading { get; set; }

    /// <summary>The refresh rate of the screen; 0 if unknown.</summary>
    public int RefreshRate { get; set; }

    /// <summary>
    /// How long the last frame took to draw, until the graphics card was done. Null for most frames: measuring makes
    /// the program wait for the card.
    /// </summary>
    public TimeSpan? DrawTime { get; set; }
}
