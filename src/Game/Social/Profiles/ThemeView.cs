using SkiaSharp;
using Starveil.Content;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A background in the two colours that a player has chosen for their profile.</summary>
public sealed class ThemeView : Element
{
    private SKColor m_Color = Palette.Plum, m_Accent = Palette.Gold;

    public float Corner { get; init; } = 40;

    /// <summary>The colour for text on this background.</summary>
    public SKColor Ink => m_Color.Red + m_Color.Green + m_Color.Blue > 480 ? Palette.Ink : Palette.Ivory;

    public void Setup(Profile? profile) => Setup(profile?.visuals?.GetThemeId() ?? 0);

    public void Setup(int themeId) => Setup(GameUtils.DataManager.GetThemeData(themeId));

    /// <summary>Shows the colours of a theme. A theme that this version does not know is null and changes nothing.</summary>
    public void Setup(ThemeDataDef? theme)
    {
        if (theme == null) return;
        Repaint(ref m_Color, theme.m_Color);
        Repaint(ref m_Accent, theme.m_Accent);
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Round(area, Corner, m_Color.Blend(SKColors.White, 0.12f), m_Color, m_Color.Blend(Palette.Night, 0.2f));
        canvas.Save();
        using (var edge = new SKRoundRect(area, Corner)) canvas.ClipRoundRect(edge, antialias: true);
        canvas.Glow(area.Left + area.Height * 0.55f, area.MidY, area.Height * 1.1f, m_Accent.Fade(0.4));
        canvas.Restore();
        canvas.Outline(area, Corner, MathF.Max(3, Corner / 8), m_Accent, m_Accent.Blend(m_Color, 0.35f));
    }
}
