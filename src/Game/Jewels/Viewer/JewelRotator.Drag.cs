using System.Numerics;

namespace Starveil.Jewels;

/// <summary>Turning by hand: the jewel follows the finger and keeps its momentum.</summary>
public sealed partial class JewelRotator
{
    // A finger that moves across half the screen turns the jewel half around.
    private static readonly Vector2 DegreesPerUnit = new(0.16f, 0.33f), MaxVelocity = new(200, 540);

    // The speed is averaged over the last few frames, because the last one alone may have had no movement.
    private const float SecondsOfSwing = 0.03f;

    private Vector2 m_Dragged;

    public void OnBeginDrag()
    {
        if (m_Mode is RotatorMode.BLOCKED or RotatorMode.SNAP || m_YawTween != null) return;
        SetMode(RotatorMode.DRAG, m_Mode);
        m_Dragged = m_AngularVelocity = Vector2.Zero;
        OnBeginDragEvent?.Invoke();
    }

    /// <param name="delta">How far the finger has moved on the logical screen.</param>
    public void OnDrag(Vector2 delta)
    {
        if (m_Mode != RotatorMode.DRAG) return;
        var turn = new Vector2(delta.Y, delta.X) * DegreesPerUnit;
        m_Dragged += turn;
        SetAngles(Pitch + turn.X, Yaw - turn.Y);
    }

    public void OnEndDrag()
    {
        if (m_Mode != RotatorMode.DRAG) return;
        var swing = m_AngularVelocity;
        SetMode(m_NextMode, m_NextMode);
        if (m_Mode == RotatorMode.IDLE) m_AngularVelocity = swing;
        OnEndDragEvent?.Invoke();
    }

    private void MeasureDrag(float seconds)
    {
        if (seconds <= 0) return;
        m_AngularVelocity = Vector2.Lerp(m_AngularVelocity, m_Dragged / seconds, 1 - MathF.Exp(-seconds / SecondsOfSwing));
        m_AngularVelocity = Vector2.Clamp(m_AngularVelocity, -MaxVelocity, MaxVelocity);
        m_Dragged = Vector2.Zero;
    }
}
