namespace Starveil.Engine;

/// <summary>How the world is shown: what the game wishes, which the host follows, and what the host measures.</summary>
public sealed class Display
{
    /// <summary>The frames a second to aim at; 0 for as many as there can be.</summary>
    public int FrameRate { get; set; } = 60;

    /// <summary>How finely the 3D world is drawn, in one direction: 1 is the usual picture, less is faster.</summary>
    public float ResolutionScale { get; set; } = 1;

    /// <summary>The pictures a second that the screen can show; 0 when it does not tell.</summary>
    public int RefreshRate { get; set; }

    /// <summary>
    /// What drawing the last frame took until the graphics card was done. Null when that was not measured, which happens only now and then
    /// because it makes the program wait for the card.
    /// </summary>
    public TimeSpan? DrawTime { get; set; }
}
