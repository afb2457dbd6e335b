using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>Two discos at work: the board goes dark, and coloured beams sweep over it.</summary>
internal sealed class DiscoLights : Body
{
    public static readonly SKColor[] COLORS =
    [
        Palette.Craft.Base.Fade(0.8), Palette.Prize.Base.Fade(0.8), Palette.Go.Base.Fade(0.8),
        Palette.Info.Base.Fade(0.8), Palette.Calm.Light.Fade(0.8),
    ];

    /// <summary>The draw order: in front of the pieces, but behind lifted ones.</summary>
    private const int BelowLifted = 59;

    private const float Darkness = 0.42f, FadeTime = 0.25f;

    private readonly SpriteBody m_Night = new()
    {
        Picture = SpritePicture.Paint(1, 1, canvas => canvas.Clear(Palette.Night)),
        PixelsPerUnit = 1,
        Scale = new Vector3(40, 40, 1),
    };

    private readonly BeamsBody m_Beams = new([.. COLORS, .. COLORS], length: 13, spread: 17) { Speed = 110 };
    private readonly BeamsBody m_Reflections = new(COLORS, length: 10, spread: 26) { Speed = -55 };

    /// <param name="cell">Where the discos are.</param>
    public DiscoLights(Vector2Int cell)
    {
        (Position, Order, Alpha) = (new Vector3(cell.x, cell.y, 0), BelowLifted, 0);
        Children = [m_Night, m_Reflections, m_Beams];
        m_Night.Alpha = Darkness;
    }

    /// <summary>Fades the lights in. <see cref="End"/> fades them out and destroys them.</summary>
    public void Rise() => this.FadeTo(1, FadeTime).Play();

    public void End() => this.FadeTo(0, FadeTime).OnFinished(Destroy).Play();
}
