namespace Starveil.Engine;

public partial class Element
{
    private Lifted? m_Lifted;

    /// <summary>Whether the parent leaves out the element when it draws and picks, because the element is lifted or pinned.</summary>
    private bool IsTakenOut => m_Lifted != null || PinnedBy != null;

    /// <summary>
    /// Shows the element and its children above all layers of a lower order, where they also take the pointer, until the result is disposed.
    /// The element keeps its place in the tree and in the layout. If it is lifted several times, the latest order counts.
    /// </summary>
    public IDisposable Lift(int order)
    {
        var layers = World?.Layers ?? throw new InvalidOperationException($"{Describe()} is not on a canvas yet.");
        var lifted = new Lifted(this, layers, order) { Below = m_Lifted };
        if (m_Lifted != null) layers.Remove(m_Lifted);
        m_Lifted = lifted;
        layers.Add(lifted);
        return lifted;
    }

    /// <summary>A layer that holds a single element of some canvas.</summary>
    private sealed class Lifted(Element element, LayerList layers, int order) : ILayer, IDisposable
    {
        public Lifted? Below { get; set; }

        public int Order => order;

        public void Layout()
        {
            if (element.IsDestroyed) layers.Remove(this);
        }

        public void Draw(Frame frame)
        {
            if (!element.IsActive) return;
            var canvas = frame.Canvas;
            var state = canvas.Save();
            var place = element.PlaceOfParent.ToSkia();
            canvas.Concat(in place);
            element.DrawHere(canvas, element.AlphaAbove);
            canvas.RestoreToCount(state);
        }

        public SceneObject? Pick(Vector2 position)
        {
            if (!element.IsActive || !Matrix3x2.Invert(element.PlaceOfParent, out var toParent)) return null;
            return element.PickHere(Vector2.Transform(position, toParent));
        }

        public void Dispose()
        {
            if (element.m_Lifted == this)
            {
                layers.Remove(this);
                element.m_Lifted = Below;
                if (Below != null) layers.Add(Below);
                return;
            }
            for (var at = element.m_Lifted; at != null; at = at.Below)
                if (at.Below == this) at.Below = Below;
        }
    }
}
