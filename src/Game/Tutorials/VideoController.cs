using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Tutorials;

/// <summary>A short film that is painted frame by frame.</summary>
/// <param name="Prepare">Prepares what the film needs, in the background.</param>
/// <param name="Paint">Paints one moment of the film, given in seconds, into an area.</param>
public sealed record VideoClip(float Seconds, Func<Task> Prepare, Action<SKCanvas, SKRect, float> Paint);

/// <summary>Plays a film over the whole screen. The frame stays black until the film is ready. A film that never gets ready counts as seen.</summary>
public sealed class VideoController : Element
{
    private const float SecondsOfPatience = 10, SpeedOfFastIntro = 10;

    private readonly Frame m_CanvasVideoObject = new() { Margin = new Edges(48, 144, 48, 288), Clip = true, ClipRadius = 36 };
    private readonly Button m_SkipButton = new()
    {
        Tone = Palette.Calm,
        Width = 340,
        Height = 118,
        Anchors = Anchors.Point(0.5f, 1771 / Canvas.HEIGHT),
    };
    private Action? m_OnStopped;
    private Routine? m_Playing;

    public VideoController()
    {
        (Solid, Active) = (true, false);
        m_SkipButton.OnClick = RequestStopVideo;
        Children = [new Panel { Margin = new Edges(Space.MARGIN, 132, Space.MARGIN, 276) }, m_CanvasVideoObject, m_SkipButton];
    }

    /// <summary>Whether the film repeats until it is stopped.</summary>
    public bool m_LoopVideo { get; set; }

    /// <summary>Plays the film of a lesson, which continues afterwards.</summary>
    public void PlayTutorialClip(VideoClip clip) => Play(clip, speed: 1, () => PersistentManagers.Instance.m_TutorialManager.VideoFinished());

    public void PlayGameIntro(VideoClip clip, bool fast) => Play(clip, fast ? SpeedOfFastIntro : 1, onStopped: null);

    public void RequestStopVideo()
    {
        m_Playing?.Stop();
        (m_CanvasVideoObject.Film, Active) = (null, false);
        var onStopped = m_OnStopped;
        m_OnStopped = null;
        onStopped?.Invoke();
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Round(area, 0, Palette.Night, Palette.Plum, Palette.Night);

    private void Play(VideoClip clip, float speed, Action? onStopped)
    {
        RequestStopVideo();
        (m_OnStopped, m_SkipButton.Text, Active) = (onStopped, TextFormatter.Translate("TUTORIALS/SCREEN/TID_SKIP"), true);
        m_Playing = StartRoutine(PlayRoutine(clip, speed));
    }

    private IEnumerator PlayRoutine(VideoClip clip, float speed)
    {
        var preparation = clip.Prepare();
        for (var seconds = 0f; !preparation.IsCompleted && seconds < SecondsOfPatience; seconds += World!.Clock.DeltaTime) yield return null;
        if (preparation.IsCompletedSuccessfully)
        {
            m_CanvasVideoObject.Film = clip;
            for (m_CanvasVideoObject.Time = 0; m_LoopVideo || m_CanvasVideoObject.Time < clip.Seconds;
                m_CanvasVideoObject.Time += speed * World!.Clock.DeltaTime)
            {
                m_CanvasVideoObject.Time %= clip.Seconds;
                yield return null;
            }
        }
        else
        {
            Log.Warning($"[VideoController] The video cannot be played. {preparation.Exception?.InnerException?.Message}");
        }
        RequestStopVideo();
    }

    private sealed class Frame : Element
    {
        public VideoClip? Film { get; set; }
        public float Time { get; set; }

        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Round(area, 0, Palette.Night);

        protected override void PaintFrame(SKCanvas canvas, SKRect area) => Film?.Paint(canvas, area, Time);
    }
}
