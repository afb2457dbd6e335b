using SkiaSharp;

namespace Starveil.Engine;

/// <summary>
/// A layer of the screen with the 3D world below it in the tree, seen through the <see cref="VirtualCamera"/> that has the highest priority.
/// Bodies are drawn in the order of <see cref="Body.Order"/>.
/// </summary>
public sealed class Camera : SceneObject, ILayer
{
    private readonly List<Body> m_Bodies = [], m_Touchables = [];
    private VirtualCamera? m_Current;
    private View m_Before;
    private float m_Progress = 1;

    public int Order { get; set; }

    /// <summary>The part of the logical screen that it fills.</summary>
    public SKRect Area { get; set; } = new(0, 0, Canvas.WIDTH, Canvas.HEIGHT);

    /// <summary>How long the transition to another virtual camera takes, in seconds.</summary>
    public float HandOver { get; set; } = 0.5f;

    public Ease HandOverEase { get; set; } = Ease.IN_OUT_SINE;

    /// <summary>What the camera sees now, even during a transition between two virtual cameras.</summary>
    public View View { get; private set; } = new(Vector3.Zero, Quaternion.Identity, 5);

    internal List<VirtualCamera> VirtualCameras { get; } = [];

    /// <summary>The transformation from the world to the area on the screen, where y points down.</summary>
    private Matrix4x4 WorldOnScreen => View.ToEye * View.Lens(Aspect)
        * new Matrix4x4(Area.Width / 2, 0, 0, 0, 0, -Area.Height / 2, 0, 0, 0, 0, 1, 0, Area.MidX, Area.MidY, 0, 1);

    private float Aspect => Area.Width / Area.Height;

    /// <summary>Switches to the virtual camera with the highest priority, without a transition.</summary>
    public void Cut()
    {
        Look();
        m_Progress = 1;
        if (m_Current != null) View = m_Current.View;
    }

    /// <summary>Where a point of the world is on the logical screen.</summary>
    public Vector2 ToScreen(Vector3 point) =>
        new Vector2(Area.Left, Area.Top) + View.Project(point, Aspect) * new Vector2(Area.Width, Area.Height);

    /// <summary>Returns the point of the world at a position on the logical screen, at the depth of what the camera looks at.</summary>
    public Vector3 ToWorld(Vector2 screen)
    {
        var x = 2 * (screen.X - Area.Left) / Area.Width - 1;
        var y = 1 - 2 * (screen.Y - Area.Top) / Area.Height;
        return View.Target + Vector3.Transform(new Vector3(x * View.Size * Aspect, y * View.Size, 0), View.Rotation);
    }

    SceneObject? ILayer.Pick(Vector2 position)
    {
        var toScreen = WorldOnScreen;
        for (var i = m_Touchables.Count - 1; i >= 0; i--)
        {
            var body = m_Touchables[i];
            if (!body.IsActive || !PlaneOnScreen(body, toScreen).TryInvert(out var toOwn)) continue;
            var point = toOwn.MapPoint(position.X, position.Y);
            if (MathF.Abs(point.X) * 2 <= body.TouchSize.X && MathF.Abs(point.Y) * 2 <= body.TouchSize.Y) return body;
        }
        return null;
    }

    void ILayer.Layout()
    {
        Look();
        m_Bodies.Clear();
        m_Touchables.Clear();
        Collect(this, Matrix4x4.Identity, 1, 0);
    }

    void ILayer.Draw(Frame frame)
    {
        var canvas = frame.Canvas;
        var state = canvas.Save();
        canvas.ClipRect(Area);
        var toScreen = WorldOnScreen;
        foreach (var body in m_Bodies)
        {
            var plane = PlaneOnScreen(body, toScreen);
            canvas.Save();
            canvas.Concat(in plane);
            body.Paint(canvas, body.ShownAlpha);
            canvas.Restore();
        }
        canvas.RestoreToCount(state);
    }

    protected override void OnEnabled() => World!.Layers.Add(this);

    protected override void OnDisabled() => World!.Layers.Remove(this);

    private void Look()
    {
        VirtualCamera? best = null;
        foreach (var camera in VirtualCameras)
            if (best == null || camera.Priority > best.Priority) best = camera;
        if (best == null) return;

        if (best != m_Current)
        {
            if (m_Current != null) (m_Before, m_Progress) = (View, 0);
            m_Current = best;
        }
        else if (m_Progress < 1)
        {
            m_Progress = Math.Min(m_Progress + World!.Clock.DeltaTime / HandOver, 1);
        }
        View = m_Progress < 1 ? View.Blend(m_Before, best.View, HandOverEase.At(m_Progress)) : best.View;
    }

    private void Collect(SceneObject parent, in Matrix4x4 place, float alpha, int order)
    {
        foreach (var child in parent.Children)
        {
            if (!child.Active) continue;
            if (child is not Body body)
            {
                Collect(child, place, alpha, order);
                continue;
            }
            (body.Shown, body.ShownAlpha, body.ShownOrder) = (body.PlaceInParent * place, body.Alpha * alpha, body.Order + order);
            if (body.IsVisible && body.ShownAlpha > 0) AddSorted(m_Bodies, body);
            if (body.TouchSize != Vector2.Zero) AddSorted(m_Touchables, body);
            Collect(body, body.Shown, body.ShownAlpha, body.ShownOrder);
        }
    }

    /// <summary>Returns the transformation from the plane of a body, with y pointing down as on every canvas, to the screen.</summary>
    private static SKMatrix PlaneOnScreen(Body body, in Matrix4x4 toScreen)
    {
        var place = body.Shown * toScreen;
        return new(place.M11, -place.M21, place.M41, place.M12, -place.M22, place.M42, place.M14, -place.M24, place.M44);
    }

    private static void AddSorted(List<Body> bodies, Body body)
    {
        var at = bodies.Count;
        while (at > 0 && Covers(bodies[at - 1], body)) at--;
        bodies.Insert(at, body);
    }

    private static bool Covers(Body body, Body other) =>
        body.ShownOrder == other.ShownOrder ? body.Shown.M43 > other.Shown.M43 : body.ShownOrder > other.ShownOrder;
}
