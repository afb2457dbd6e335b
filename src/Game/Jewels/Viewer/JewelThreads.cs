using System.Numerics;
using SkiaSharp;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Draws threads from the labels around a jewel to the parts that they belong to.</summary>
/// <param name="isMeant">Whether the label with this index belongs to a part.</param>
public sealed class JewelThreads(IReadOnlyList<Element> labels, Func<int, JewelPart, bool> isMeant) : Element
{
    private readonly (Vector2 From, Vector2 To)[] m_Threads = new (Vector2, Vector2)[labels.Count];

    /// <summary>Follows the jewel while it moves.</summary>
    protected override void OnLateUpdate()
    {
        if (MenusScreenManager.Instance?.m_ViewerController.m_JewelViewManager.m_Scenery is not { } scenery) return;
        for (var i = 0; i < labels.Count; i++)
        {
            var (label, number) = (labels[i], i);
            var from = label.Active ? new Vector2(label.CanvasArea.MidX, label.CanvasArea.MidY) : default;
            var thread = label.Active && scenery.Find(part => isMeant(number, part), from) is { } to ? (from, to) : default;
            if (m_Threads[i] == thread) continue;
            m_Threads[i] = thread;
            Repaint();
        }
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        using var line = new SKPaint { IsAntialias = true, StrokeWidth = 3, StrokeCap = SKStrokeCap.Round, Color = Palette.GoldLight };
        // Some rooms are as bright as the thread.
        using var shadow = new SKPaint { IsAntialias = true, StrokeWidth = 7, StrokeCap = SKStrokeCap.Round, Color = Palette.Night.Fade(0.35) };
        foreach (var (from, to) in m_Threads)
        {
            if (from == to) continue;
            canvas.DrawLine(from.X, from.Y, to.X, to.Y, shadow);
            canvas.DrawLine(from.X, from.Y, to.X, to.Y, line);
            canvas.Round(SKRect.Create(to.X - 12, to.Y - 12, 24, 24), 12, Palette.Night);
            canvas.Round(SKRect.Create(to.X - 8, to.Y - 8, 16, 16), 8, Palette.GoldLight);
        }
    }
}
