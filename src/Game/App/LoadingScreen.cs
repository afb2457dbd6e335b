using SkiaSharp;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>Covers the picture while something is being prepared, with a picture and a bar that tells how far it is.</summary>
public sealed class LoadingScreen : SceneObject
{
    private const int InFront = 1000;

    private readonly Canvas m_Canvas;
    private readonly LoadingBar m_Bar = new();

    public LoadingScreen(Element picture)
    {
        picture.Solid = true;
        m_Canvas = Add(new Canvas { Order = InFront, Children = [picture, m_Bar] });
    }

    /// <summary>0 to 1. The bar follows without jumps.</summary>
    public float Progress { get => m_Bar.Goal; set => m_Bar.Goal = Math.Clamp(value, 0, 1); }

    /// <summary>Fills the bar, fades out and ends the screen.</summary>
    public IEnumerator Leave()
    {
        const float fading = 0.3f;
        Progress = 1;
        yield return Wait.Until(() => m_Bar.IsThere);
        yield return new ValueTween(this, () => m_Canvas.Alpha, alpha => m_Canvas.Alpha = alpha, 0, fading).With(Ease.LINEAR);
        Destroy();
    }

    private sealed class LoadingBar : Element
    {
        private const float Speed = 4;

        private float m_Shown;

        public float Goal { get; set; }

        public bool IsThere => m_Shown >= Goal;

        protected override void OnUpdate()
        {
            if (IsThere) return;
            m_Shown = MathF.Min(m_Shown + Speed * World!.Clock.RealDeltaTime, Goal);
            Repaint();
        }

        protected override void Paint(SKCanvas canvas, SKRect area) => LoadingArt.Slider(canvas, m_Shown * 100);
    }
}
