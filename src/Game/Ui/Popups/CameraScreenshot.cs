using SkiaSharp;

namespace Starveil.Ui;

/// <summary>
/// A frozen picture of the menus behind popups, which gets more blurred and darker step by step. While it is shown, the menus need not be drawn.
/// </summary>
public sealed class CameraScreenshot : SceneObject
{
    private const float SecondsToFade = 0.16f;

    private readonly Veil m_ImageReference = new() { Order = PopupManager.LAYER_ORDER - 1, Active = false };
    private float m_Progress;

    public CameraScreenshot() => Children = [m_ImageReference];

    /// <summary>The number of steps. The first one takes the picture, and the others blur it.</summary>
    public int m_BlurrPasses { get; init; } = 5;

    /// <summary>The softness of each step, in units of the logical screen.</summary>
    public float m_BlurrTexelMult { get => m_ImageReference.Blur; init => m_ImageReference.Blur = value; }

    /// <summary>Seconds between the steps. If 0, all are taken in one frame.</summary>
    public float m_DelayUntillNewImage { get; init; } = 0.04f;

    /// <summary>The colour over the finished picture.</summary>
    public SKColor m_TargetColor { get; init; } = Palette.Night.Fade(0.6);

    /// <summary>Whether there is a picture that is not fading out.</summary>
    public bool IsShown { get; private set; }

    /// <summary>Whether the picture is finished. It covers everything behind it then.</summary>
    public bool IsStill => IsShown && m_Progress >= 1;

    /// <summary>Takes a new picture of what is behind the popups, and blurs and tints it. Ends when it is finished.</summary>
    public IEnumerator StartBlurrRoutine()
    {
        var isFadingOut = m_ImageReference.Active;
        Remove();
        (IsShown, m_ImageReference.Active, m_ImageReference.Strength) = (true, true, 1);
        // Finished at once, because otherwise the menus would flash up between popups that follow one another.
        if (isFadingOut)
        {
            Develop(1);
            yield break;
        }
        yield return ValueTween.Number(this, 0, 1, (m_BlurrPasses - 1) * m_DelayUntillNewImage, Develop).With(Ease.LINEAR).InRealTime();
    }

    /// <summary>Fades the picture out, so that the menus can be seen again.</summary>
    public void HideImage()
    {
        if (!IsShown) return;
        IsShown = false;
        this.KillTweens();
        ValueTween.Number(this, 1, 0, SecondsToFade, strength => m_ImageReference.Strength = strength).With(Ease.LINEAR).InRealTime()
            .OnFinished(Remove).Play();
    }

    private void Remove()
    {
        this.KillTweens();
        m_ImageReference.Active = false;
        Develop(0);
    }

    private void Develop(float progress)
    {
        m_Progress = progress;
        m_ImageReference.Passes = (int)(progress * (m_BlurrPasses - 1));
        m_ImageReference.Color = m_TargetColor.Scaled(progress);
    }
}
