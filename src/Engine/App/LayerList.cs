using SkiaSharp;

namespace Starveil.Engine;

/// <summary>The layers of the screen, sorted back to front. A layer that fails is reported once, and the others are still drawn.</summary>
public sealed class LayerList(FaultLog faults)
{
    private readonly List<ILayer> m_Layers = [];
    private readonly HashSet<ILayer> m_Failed = [];
    private SKImage? m_Snapshot;
    private Frame? m_SnapshotOf;

    /// <summary>In a window, layers below this order are frozen: a snapshot of them is drawn, which is much faster. Null freezes none.</summary>
    public int? FrozenBelow
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            m_Snapshot?.Dispose();
            m_Snapshot = null;
        }
    }

    public void Add(ILayer layer) => m_Layers.Add(layer);
    public void Remove(ILayer layer) => m_Layers.Remove(layer);

    public void Draw(Frame frame)
    {
        Sort();
        var state = frame.Canvas.SaveCount;
        var first = FrozenBelow is { } front && frame.Stage != null ? DrawFrozen(frame, front) : 0;
        for (var i = first; i < m_Layers.Count; i++) Draw(i, frame, state);
    }

    /// <summary>Draws the frozen layers, live in the first frame and then as a snapshot. Returns the index of the first layer above them.</summary>
    private int DrawFrozen(Frame frame, int front)
    {
        var state = frame.Canvas.SaveCount;
        var next = m_Layers.FindIndex(layer => layer.Order >= front);
        if (next < 0) next = m_Layers.Count;
        if (m_Snapshot == null || m_SnapshotOf != frame)
        {
            for (var i = 0; i < next; i++) Draw(i, frame, state);
            m_Snapshot?.Dispose();
            (m_Snapshot, m_SnapshotOf) = (frame.Canvas.Surface!.Snapshot(), frame);
            return next;
        }
        frame.Canvas.Save();
        frame.Canvas.ResetMatrix();
        frame.Canvas.DrawImage(m_Snapshot, 0, 0, new SKSamplingOptions());
        frame.Canvas.Restore();
        return next;
    }

    private void Draw(int i, Frame frame, int state)
    {
        try
        {
            m_Layers[i].Draw(frame);
        }
        catch (Exception cause)
        {
            frame.Canvas.RestoreToCount(state);
            Report(m_Layers[i], cause);
        }
    }

    /// <summary>Returns the frontmost object that takes the pointer at a point of the logical screen.</summary>
    internal SceneObject? Pick(Vector2 position)
    {
        Sort();
        for (var i = m_Layers.Count - 1; i >= 0; i--)
            if (m_Layers[i].Pick(position) is { } hit) return hit;
        return null;
    }

    internal void Layout()
    {
        // From the end, because a layer may remove itself here.
        for (var i = m_Layers.Count - 1; i >= 0; i--)
        {
            var layer = m_Layers[i];
            try
            {
                layer.Layout();
            }
            catch (Exception cause)
            {
                Report(layer, cause);
            }
        }
    }

    private void Report(ILayer layer, Exception cause)
    {
        if (m_Failed.Add(layer)) faults.Report($"The layer {layer} failed", cause);
    }

    /// <summary>An insertion sort: stable, and almost free for a list that is nearly always in order.</summary>
    private void Sort()
    {
        for (var i = 1; i < m_Layers.Count; i++)
        {
            var layer = m_Layers[i];
            var at = i;
            for (; at > 0 && m_Layers[at - 1].Order > layer.Order; at--) m_Layers[at] = m_Layers[at - 1];
            m_Layers[at] = layer;
        }
    }
}
