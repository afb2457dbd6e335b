namespace Starveil.Engine;

public partial class ScrollView
{
    // What is left of the speed after a second, how hard the ends pull back, and the speed that counts as standing still.
    private const float Glide = 0.135f, Pull = 12, Rest = 8;

    private Vector2 m_Offset;
    private Vector2 m_MaxOffset;
    private Vector2 m_Velocity;
    private ValueTween? m_Motion;
    private bool m_IsDragged;

    protected internal override bool ListensTo(PointerKind kind) =>
        !IsLocked && kind is (PointerKind.PRESS or PointerKind.DRAG or PointerKind.SCROLL) || base.ListensTo(kind);

    /// <summary>Leaves drags to other elements if they go mostly along an axis on which the content cannot move.</summary>
    protected internal override bool AcceptsDrag(PointerEvent pointer)
    {
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        var canFollow = way.X > way.Y ? m_MaxOffset.X > 0 : m_MaxOffset.Y > 0;
        return canFollow && AllowsDrag?.Invoke(pointer) != false;
    }

    protected internal override void Take(PointerKind kind, PointerEvent pointer)
    {
        switch (kind)
        {
            case PointerKind.PRESS: Stop(); break;
            case PointerKind.DRAG_BEGIN: Stop(); m_IsDragged = true; break;
            case PointerKind.DRAG: Follow(pointer.Delta); break;
            case PointerKind.DRAG_END: m_IsDragged = false; break;
            case PointerKind.SCROLL: Stop(); Offset += pointer.Scroll * NotchLength; break;
        }
        base.Take(kind, pointer);
    }

    protected override void OnUpdate()
    {
        var seconds = World!.Clock.RealDeltaTime;
        if (m_IsDragged)
        {
            // If the finger rests before it lifts, the content is not flung.
            m_Velocity *= MathF.Exp(-Pull * seconds);
            return;
        }
        var home = Vector2.Clamp(m_Offset, Vector2.Zero, m_MaxOffset);
        if (m_Velocity == Vector2.Zero && home == m_Offset) return;

        var offset = m_Offset + m_Velocity * seconds;
        m_Velocity *= MathF.Pow(home == m_Offset ? Glide : Glide * Glide * Glide, seconds);
        home = Vector2.Clamp(offset, Vector2.Zero, m_MaxOffset);
        if (home != offset) offset += (home - offset) * (1 - MathF.Exp(-Pull * seconds));
        if (m_Velocity.Length() < Rest && Vector2.Distance(home, offset) < 1) (m_Velocity, offset) = (Vector2.Zero, home);
        Scroll(offset);
    }

    private void Stop()
    {
        m_Motion?.Kill();
        m_Velocity = Vector2.Zero;
    }

    /// <summary>Moves the content with the finger; beyond its ends, less and less.</summary>
    private void Follow(Vector2 delta)
    {
        var beyond = Vector2.Abs(m_Offset - Vector2.Clamp(m_Offset, Vector2.Zero, m_MaxOffset));
        var grip = Vector2.One - Vector2.Min(beyond * 2 / Vector2.Max(SettledSize, Vector2.One), Vector2.One);
        var way = -delta * grip * new Vector2(m_MaxOffset.X > 0 ? 1 : 0, m_MaxOffset.Y > 0 ? 1 : 0);
        m_Velocity = Vector2.Lerp(m_Velocity, way / Math.Max(World!.Clock.RealDeltaTime, 0.001f), 0.4f);
        Scroll(m_Offset + way);
    }

    /// <summary>Rounds to whole pixels, because everything would be blurred in between.</summary>
    private Vector2 ToPixels(Vector2 offset)
    {
        if (World?.Stage is not { PixelsPerUnit: var pixels }) return offset;
        return new Vector2(MathF.Round(offset.X * pixels), MathF.Round(offset.Y * pixels)) / pixels;
    }

    private void Scroll(Vector2 offset)
    {
        var hasMoved = offset != m_Offset;
        m_Offset = offset;
        if (Content is { } content) content.Scrolled = -ToPixels(offset);
        UpdatePin();
        if (hasMoved) OnScrolled?.Invoke();
    }
}
