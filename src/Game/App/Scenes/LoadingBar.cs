using SkiaSharp;

namespace Starveil.App;

/// <summary>Shows the progress of loading, from 0 to 100. The bar moves smoothly to each new value.</summary>
public sealed class LoadingBar : Element
{
    // Percent a second.
    private const float Speed = 400;

    private static readonly SKRect Bar = new(140, 1700, 940, 1840), Star = new(-100, 1660, 100, 1860);

    private readonly LoadingPicture m_Empty = new(canvas => LoadingArt.Bar(canvas, amount: 0), Bar);
    private readonly LoadingPicture m_Full = new(canvas => LoadingArt.Bar(canvas, amount: 1), Bar);
    private readonly LoadingPicture m_Tip = new(LoadingArt.TipOfBar, Star);
    private float m_Shown;

    public float Value { get; set; }

    /// <summary>Starts painting the bar in the background. Call this some time before it is shown.</summary>
    public void Prepare()
    {
        m_Empty.Prepare();
        m_Full.Prepare();
        m_Tip.Prepare();
    }

    /// <summary>Puts the bar back to 0 at once.</summary>
    public void Reset() => Value = m_Shown = 0;

    protected override void OnUpdate()
    {
        if (m_Shown != Value) m_Shown = m_Shown > Value ? Value : MathF.Min(m_Shown + Speed * World!.Clock.RealDeltaTime, Value);
    }

    protected override void PaintFrame(SKCanvas canvas, SKRect area)
    {
        var tip = LoadingArt.PlaceOfTip(m_Shown / 100);
        m_Empty.Draw(canvas);
        var state = canvas.Save();
        canvas.ClipRect(Bar with { Right = tip });
        m_Full.Draw(canvas);
        canvas.RestoreToCount(state);
        canvas.Translate(tip, 0);
        m_Tip.Draw(canvas);
        canvas.Translate(-tip, 0);
    }
}
