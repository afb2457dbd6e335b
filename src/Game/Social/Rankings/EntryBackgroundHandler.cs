using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The background of a row: gold, silver and copper for the first three places, and a golden frame for the player's own row.</summary>
public sealed class EntryBackgroundHandler : Element
{
    private static readonly SKColor[] m_ColorByPosition = [Palette.GoldLight, Palette.Silver.Light, Palette.Copper.Light.Blend(SKColors.White, 0.5f)];

    private bool m_IsPlayer;
    private int m_Position;

    /// <param name="position">Counted from 1; 0 for rows without a place.</param>
    public void Setup(bool isPlayer, int position)
    {
        Repaint(ref m_IsPlayer, isPlayer);
        Repaint(ref m_Position, position);
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Card(area);
        if (m_IsPlayer)
        {
            canvas.Round(area, Radius.TILE, Palette.Prize.Light.Fade(0.75), Palette.Prize.Light);
            canvas.Outline(area, Radius.TILE, 5, Palette.Gold, Palette.GoldDeep);
        }
        else if (m_Position >= 1 && m_Position <= m_ColorByPosition.Length)
        {
            var color = m_ColorByPosition[m_Position - 1];
            canvas.Round(area, Radius.TILE, color.Fade(0.5), color);
        }
    }
}
