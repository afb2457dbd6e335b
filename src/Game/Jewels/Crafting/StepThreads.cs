/*
 * Draws a line from each active tag to the place that FindStep returns for its step. OnLateUpdate
 * writes the end points into m_Threads and asks for a repaint when a pair has changed; Paint reads
 * that array alone.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Ties every tag to the part of the jewel that it will make.</summary>
public sealed class StepThreads(IReadOnlyList<JewelStepView> tags) : Element
{
    /// <summary>
    /// Sized once from the list, so the tags must be there before this element is made, and a list
    /// that grew later would overrun the array.
    /// </summary>
    private readonly (Vector2 From, Vector2 To)[] m_Threads = new (Vector2, Vector2)[tags.Count];

    /// <summary>Follows the jewel while it moves.</summary>
    protected override void OnLateUpdate()
    {
        if (MenusScreenManager.Instance?.m_ViewerController.m_JewelViewManager.m_Scenery is not { } scenery) return;
        for (var i = 0; i < tags.Count; i++)
        {
            var tag = tags[i];
            var from = tag.Active ? tag.CanvasPosition : default;
            // Inactive tags and steps that are not found get two equal points, which Paint skips.
            var thread = tag.Active && scenery.FindStep(tag.GetStepId(), from) is { } to ? (from, to) : default;
            if (m_Threads[i] == thread) continue;
            m_Threads[i] = thread;
            Repaint();
        }
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        using var line = new SKPaint { IsAntialias = true, StrokeWidth = 3, StrokeCap = SKStrokeCap.Round, Color = Palette.GoldLight };
        foreach (var (from, to) in m_Threads)
        {
            if (from == to) continue;
            canvas.DrawLine(from.X, from.Y, to.X, to.Y, line);
            canvas.Round(SKRect.Create(to.X - 12, to.Y - 12, 24, 24), 12, Palette.Night);
            canvas.Round(SKRect.Create(to.X - 8, to.Y - 8, 16, 16), 8, Palette.GoldLight);
        }
    }
}
