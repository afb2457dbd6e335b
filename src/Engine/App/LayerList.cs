namespace Starveil.Engine;

/// <summary>The layers of the picture, kept back to front.</summary>
public sealed class LayerList
{
    private readonly List<ILayer> m_Layers = [];

    public int Count => m_Layers.Count;
    public ILayer this[int index] => m_Layers[index];

    public void Add(ILayer layer) => m_Layers.Add(layer);
    public void Remove(ILayer layer) => m_Layers.Remove(layer);

    public void Draw(Frame frame)
    {
        Sort();
        for (var i = 0; i < m_Layers.Count; i++) m_Layers[i].Draw(frame);
    }

    /// <summary>What lies in front at a point of the logical screen.</summary>
    internal SceneObject? Pick(Vector2 position)
    {
        Sort();
        for (var i = m_Layers.Count - 1; i >= 0; i--)
            if (m_Layers[i].Pick(position) is { } hit) return hit;
        return null;
    }

    internal void Layout()
    {
        // From the end, because a layer may leave the list on this occasion.
        for (var i = m_Layers.Count - 1; i >= 0; i--) m_Layers[i].Layout();
    }

    /// <summary>An insertion sort: stable, and next to nothing for a list that is nearly always in order.</summary>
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
