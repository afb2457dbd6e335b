namespace Starveil.Engine;

/// <summary>How the directions of a shake are chosen: each at random, or in pairs of opposites.</summary>
public enum ShakeMode { FULL, HARMONIC }

public sealed partial class ValueTween
{
    private int m_Swings;
    private float m_Elasticity;
    private bool m_IsShake;
    private float m_Randomness;
    private bool m_FadesOut;
    private ShakeMode m_ShakeMode;
    private Vector4[]? m_Offsets;

    /// <summary>
    /// Makes the value swing around its start and come to rest there. The target of the tween is how far it swings. Elasticity is how far it
    /// swings to the other side: 0 is not at all, 1 is equally far.
    /// </summary>
    public ValueTween Punch(int vibrato = 10, float elasticity = 1)
    {
        m_Elasticity = Math.Clamp(elasticity, 0, 1);
        return Swing(vibrato, isShake: false);
    }

    /// <summary>
    /// Makes the value shake around its start and come to rest there. The target of the tween is how far it shakes on each axis. Vibrato is the
    /// number of swings per second. Randomness is how far, in degrees, each swing may deviate from the opposite of the one before.
    /// </summary>
    public ValueTween Shake(int vibrato = 10, float randomness = 90, bool fadeOut = true, ShakeMode mode = ShakeMode.FULL)
    {
        (m_Randomness, m_FadesOut, m_ShakeMode) = (randomness, fadeOut, mode);
        return Swing(vibrato, isShake: true);
    }

    private ValueTween Swing(int vibrato, bool isShake)
    {
        m_IsRelative = true;
        m_IsShake = isShake;
        m_Swings = Math.Max((int)(vibrato * RoundLength), 2);
        return this;
    }

    /// <summary>Chooses the turning points of the swings, as offsets from the start. The last one is the start itself.</summary>
    private void DrawSwings()
    {
        var random = Owner.World?.Random ?? Random.Shared;
        m_Offsets = new Vector4[m_Swings + 1];
        var angle = random.NextSingle() * 360;
        for (var i = 1; i < m_Swings; i++)
        {
            var strength = !m_IsShake || m_FadesOut ? 1 - (i - 1f) / m_Swings : 1;
            if (!m_IsShake)
            {
                m_Offsets[i] = m_Way * (i % 2 == 1 ? strength : -strength * m_Elasticity);
                continue;
            }

            angle += 180;
            if (m_ShakeMode == ShakeMode.FULL || i % 2 == 1) angle += (random.NextSingle() * 2 - 1) * m_Randomness;
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            m_Offsets[i] = m_Way * new Vector4(cos, sin, sin * cos * 2, cos) * strength;
        }
    }

    private Vector4 SwingAt(float time)
    {
        var at = Math.Clamp(time, 0, 1) * m_Swings;
        var swing = Math.Min((int)at, m_Swings - 1);
        return Vector4.Lerp(m_Offsets![swing], m_Offsets[swing + 1], Ease.OUT_QUAD.At(at - swing));
    }
}
