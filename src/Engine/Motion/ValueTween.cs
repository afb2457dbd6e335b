namespace Starveil.Engine;

/// <summary>
/// Animates one value of up to four numbers. Every property that is animated has an extension method for that, for example <c>public static
/// ValueTween FadeTo(this Element element, float alpha, float seconds)</c>.
/// </summary>
public sealed partial class ValueTween : Tween
{
    private readonly Func<Vector4> m_Get;
    private readonly Action<Vector4> m_Set;
    private readonly Vector4 m_Target;
    private readonly double m_Seconds;
    private Vector4? m_From;
    private bool m_IsRelative;
    private bool m_IsAdditive;

    private Ease m_Ease = Ease.OUT_QUAD;
    private float m_Overshoot;
    private AnimationCurve[]? m_Curves;

    // Set when the tween begins: the value at the start, and the distance to the target.
    private bool m_HasBegun;
    private Vector4 m_Start;
    private Vector4 m_Way;
    private Vector4 m_Added;

    /// <summary>Animates the value to a target, from whatever it is when the tween begins.</summary>
    public ValueTween(SceneObject owner, Func<Vector4> get, Action<Vector4> set, Vector4 target, float seconds) : base(owner) =>
        (m_Get, m_Set, m_Target, m_Seconds) = (get, set, target, Math.Max(seconds, 0));

    internal override double RoundLength => m_Seconds;

    /// <summary>Starts from a given value, which shows as soon as the tween is played or rewound.</summary>
    public ValueTween From(Vector4 value)
    {
        m_From = value;
        return this;
    }

    /// <summary>Takes the target as an offset from the value at the start.</summary>
    public ValueTween Relative()
    {
        m_IsRelative = true;
        return this;
    }

    /// <summary>Takes the target as an offset that is added to what other tweens do with the same value at the same time.</summary>
    public ValueTween Additive()
    {
        m_IsRelative = m_IsAdditive = true;
        return this;
    }

    /// <summary>Sets the ease, and the overshoot of the BACK eases. The default is OUT_QUAD.</summary>
    public ValueTween With(Ease ease, float overshoot = Easing.OVERSHOOT)
    {
        (m_Ease, m_Overshoot, m_Curves) = (ease, overshoot, null);
        return this;
    }

    /// <summary>Sets curves of the progress over the normalised time: one for all axes, or one for each.</summary>
    public ValueTween With(params AnimationCurve[] curves)
    {
        m_Curves = curves.Length > 0 ? curves : throw new ArgumentException("At least one curve is needed.", nameof(curves));
        return this;
    }

    private protected override void Show(double seconds, bool calls)
    {
        if (Owner.IsDestroyed) return;
        if (!m_HasBegun) Begin();
        Apply(m_Seconds > 0 ? (float)(seconds / m_Seconds) : 1);
    }

    private protected override void ShowStart()
    {
        if (Owner.IsDestroyed) return;
        if (m_HasBegun) Apply(0);
        else if (m_From is { } from) m_Set(from);
    }

    private void Begin()
    {
        m_Start = m_From ?? (m_IsAdditive ? Vector4.Zero : m_Get());
        m_Way = m_IsRelative ? m_Target : m_Target - m_Start;
        m_HasBegun = true;
        if (m_Swings > 0) DrawSwings();
    }

    private void Apply(float time)
    {
        var progress = m_Offsets == null ? ProgressAt(time) : Vector4.Zero;
        var way = m_Offsets == null ? progress * m_Way : SwingAt(time);
        if (m_IsAdditive)
        {
            m_Set(m_Get() + way - m_Added);
            m_Added = way;
        }
        else
        {
            // At the end, the value must be exactly the target, without rounding.
            m_Set(progress == Vector4.One && !m_IsRelative ? m_Target : m_Start + way);
        }
    }

    private Vector4 ProgressAt(float time)
    {
        if (m_Curves == null) return new Vector4(m_Ease.At(time, m_Overshoot));
        if (m_Curves.Length == 1) return new Vector4(m_Curves[0].Evaluate(time));
        var progress = Vector4.Zero;
        for (var axis = 0; axis < Math.Min(m_Curves.Length, 4); axis++) progress[axis] = m_Curves[axis].Evaluate(time);
        return progress;
    }
}
