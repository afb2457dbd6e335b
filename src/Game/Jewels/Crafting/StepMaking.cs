using System.Numerics;
using SkiaSharp;
using Starveil.App;
using Starveil.LevelVisuals;
using Starveil.Ui;
using SoundEffectId = Starveil.Audio.AudioManager.SoundEffectId;

namespace Starveil.Jewels;

/// <summary>
/// The animation of a step being made, seen close up in the dark: metal grows with sparks at its tip, and stones drop into their settings one after
/// another. At the end the light comes on, and the camera moves back to the whole jewel.
/// </summary>
public sealed class StepMaking : Element
{
    private const float SecondsOfWork = 1.8f, SecondsOfQuickWork = 1.5f, SecondsOfLight = 0.9f, SecondsBetweenSounds = 0.11f;

    // Degrees that the jewel turns meanwhile, from the left to the front.
    private const float TurnAtStart = -34, TurnAtEnd = 8;

    // When all steps are shown, the camera glides from one to the next. This is its time constant.
    private const float SecondsOfGlide = 0.3f;

    // Size of the close-up, as a share of the view of the whole jewel. Any closer, and the jewel could not be recognised.
    private const float Closest = 0.42f, Farthest = 0.8f;

    // Texture pixels for each screen pixel, if the device is fast enough.
    private const float SmoothEdges = 1.6f;

    // The picture fades into the dark over this height, at its top and at its bottom.
    private const float HeightOfDusk = 260;

    // Wider than the screen, so that a close-up fills it from edge to edge.
    private static readonly SKRect Frame = SKRect.Create(540 - 700, 870 - 700, 1400, 1400);

    private static readonly ParticleStyle Sparks = new()
    {
        Limit = 400,
        Size = new(10, 34),
        Speed = new(40, 320),
        Drag = 0.85f,
        Pull = new(0, -420),
        Life = new(0.25f, 0.8f),
        Glows = true,
        Colors = [SKColors.White, Palette.GoldLight, Palette.Gold.WithAlpha(0)],
    };

    private static readonly ParticleStyle Glints =
        Sparks with { Pull = default, Speed = new(0, 90), Life = new(0.5f, 1.4f), Size = new(14, 56), Area = new(420, 360) };

    private readonly ImageElement m_Jewel = new()
    {
        Margin = new Edges(Frame.Left, Frame.Top, Canvas.WIDTH - Frame.Right, Canvas.HEIGHT - Frame.Bottom),
    };

    private readonly ParticleElement m_Sparks = new(Sparks), m_Glints = new(Glints);
    private readonly Element m_Rays = new Artwork(canvas => canvas.Rays(540, 870, 1000, Palette.GoldLight.Fade(0.3), 14)) { Alpha = 0 };
    private JewelWindow? m_Window;
    private View? m_Eye;
    private float m_Silence;

    public StepMaking()
    {
        (Active, BlocksTouches) = (false, false);
        m_Jewel.Children = [m_Sparks, m_Glints];
        Children =
        [
            new Artwork(PaintNight),
            m_Rays,
            m_Jewel,
            new Artwork(PaintEdges),
        ];
    }

    /// <summary>Shows the first moment of a step, which the player sees when the screen fades in again.</summary>
    public void Prepare(Jewel jewel, int step)
    {
        Active = true;
        m_Rays.Alpha = 0;
        foreach (var part in jewel.Model?.Parts ?? [])
        {
            if (part.Step == step) part.Showing = Showing.MADE;
            else if (part.Showing == Showing.DREAM) part.Showing = Showing.HIDDEN;
        }
        Show(jewel, step, work: 0, light: 0, TurnAtStart);
    }

    /// <summary>Plays the animation of a step. It can be stopped at any moment.</summary>
    public IEnumerator Play(Jewel jewel, int step)
    {
        yield return Work(SecondsOfWork, share => Show(jewel, step, share, light: 0, TurnAt(share * SecondsOfWork)));
        yield return LightUp(share => Show(jewel, step, work: 1, share, TurnAt(SecondsOfWork + share * SecondsOfLight)));

        static float TurnAt(float seconds) => float.Lerp(TurnAtStart, TurnAtEnd, Ease.OUT_SINE.At(seconds / (SecondsOfWork + SecondsOfLight)));
    }

    /// <summary>Shows the scene before the first step, while there is no jewel yet.</summary>
    public void PrepareAll(Jewel jewel)
    {
        foreach (var part in jewel.Model?.Parts ?? []) part.Showing = Showing.HIDDEN;
        m_Eye = null;
        Prepare(jewel, step: 0);
    }

    /// <summary>Plays the making of the whole jewel, one step after another, while it turns once.</summary>
    public IEnumerator PlayAll(Jewel jewel)
    {
        var steps = jewel.m_Components.Count;
        var seconds = steps * SecondsOfQuickWork + SecondsOfLight;
        for (var i = 0; i < steps; i++)
        {
            var (step, done) = (jewel.m_Components[i].m_Id, i * SecondsOfQuickWork);
            foreach (var part in jewel.Model?.Parts ?? [])
                if (part.Step == step) part.Showing = Showing.MADE;
            yield return Work(SecondsOfQuickWork,
                share => Show(jewel, step, share, light: 0, TurnAt(done + share * SecondsOfQuickWork), glides: true));
        }
        var last = jewel.m_Components[^1].m_Id;
        yield return LightUp(share => Show(jewel, last, work: 1, share, TurnAt(seconds - (1 - share) * SecondsOfLight), glides: true));

        float TurnAt(float time) => -360 * (1 - Ease.IN_OUT_SINE.At(time / seconds));
    }

    public void Hide() => Active = false;

    protected override void OnDestroyed() => m_Window?.Dispose();

    /// <summary>Runs an animation together with the sound of tools.</summary>
    private IEnumerator Work(float duration, Action<float> show)
    {
        var work = AudioShortcuts.PlaySoundEffectLooped(SoundEffectId.PROGRESS_BAR);
        try
        {
            yield return Run(duration, show);
        }
        finally
        {
            AudioShortcuts.StopSoundEffectLooped(work);
        }
    }

    private IEnumerator LightUp(Action<float> show)
    {
        AudioShortcuts.PlaySoundEffect(SoundEffectId.TASK_COMPLETE);
        m_Glints.Particles.Emit(60, World!.Random);
        return Run(SecondsOfLight, show);
    }

    private IEnumerator Run(float duration, Action<float> show)
    {
        for (var seconds = 0f; seconds < duration; seconds += World!.Clock.DeltaTime)
        {
            show(seconds / duration);
            yield return null;
        }
    }

    /// <param name="work">How much of the step is finished, from 0 to 1.</param>
    /// <param name="light">How far the camera has moved back to the whole jewel, from 0 to 1.</param>
    /// <param name="turn">How far the jewel is turned from where it looks best, in degrees.</param>
    /// <param name="glides">Whether the camera glides to its new place instead of jumping.</param>
    private void Show(Jewel jewel, int step, float work, float light, float turn, bool glides = false)
    {
        if (World?.Stage is not { } stage || jewel.Model is not { } model) return;
        m_Rays.Alpha = Ease.OUT_CUBIC.At(light) * (1 - Ease.IN_CUBIC.At(light));
        var pose = Showcase.Turn(model, turn);
        var view = Follow(model, step, pose, Ease.IN_OUT_SINE.At(light));
        if (glides && m_Eye is { } eye) view = View.Blend(eye, view, 1 - MathF.Exp(-World.Clock.DeltaTime / SecondsOfGlide));
        m_Eye = view;
        view = view with { Size = view.Size * Frame.Width / Canvas.WIDTH };
        var grown = Ease.IN_OUT_SINE.At(work);
        m_Silence += World.Clock.DeltaTime;
        foreach (var part in model.Parts)
        {
            if (part.Step != step) continue;
            Spark(part, part.Grown, grown, pose, view);
            part.Grown = grown;
        }

        m_Window ??= new JewelWindow(stage, 1, 1) { Bounces = 3 };
        m_Window.Resize(Frame.Width * stage.PixelsPerUnit, MathF.Max(SmoothEdges * (PerformanceManager.Instance?.CurrentResolutionScale ?? 1), 1));
        m_Jewel.Image = m_Window.Render(view, (model, pose));
    }

    /// <summary>Returns a view of what is being made. It blends into a view of the whole jewel.</summary>
    private static View Follow(JewelModel model, int step, Matrix4x4 pose, float back)
    {
        var whole = Showcase.Close(model);
        var (low, high) = (new Vector3(float.PositiveInfinity), new Vector3(float.NegativeInfinity));
        foreach (var part in model.Parts)
            if (part.Step == step) (low, high) = (Vector3.Min(low, part.Bounds.Low), Vector3.Max(high, part.Bounds.High));
        var reach = (high - low).Length() / 2;
        var size = Math.Clamp(reach * 1.25f / whole.Size, Closest, Farthest);
        // A step may go all around the jewel, so the camera looks at its front.
        var centre = ((low + high) / 2) with { Z = high.Z };
        var close = whole with { Target = Vector3.Lerp(Vector3.Transform(centre, pose), whole.Target, size * size), Size = whole.Size * size };
        return View.Blend(close, whole, back);
    }

    /// <summary>Emits sparks at the growing tip of the metal, and wherever a stone has just landed.</summary>
    private void Spark(JewelPart part, float before, float now, Matrix4x4 pose, View view)
    {
        if (part.Course.Length > 0 && now < 1)
        {
            var tip = part.Course[Math.Min((int)(now * part.Course.Length), part.Course.Length - 1)];
            Emit(tip, now > before ? 2 : 0);
        }
        foreach (var stones in part.Stones)
        {
            for (var i = 0; i < stones.Places.Length; i++)
            {
                var landing = JewelWindow.LandingOf(i, stones.Places.Length);
                if (before >= landing || now < landing) continue;
                Emit(stones.Places[i].Translation, 9);
                if (m_Silence < SecondsBetweenSounds) continue;
                m_Silence = 0;
                AudioShortcuts.PlaySoundEffect(SoundEffectId.DIAMOND_COLLECT);
            }
        }

        void Emit(Vector3 point, int count)
        {
            var place = (view.Project(Vector3.Transform(point, pose)) - new Vector2(0.5f)) * Frame.Width;
            m_Sparks.Particles.Emit(count, World!.Random, place with { Y = -place.Y });
        }
    }

    private static void PaintNight(SKCanvas canvas)
    {
        canvas.Round(new SKRect(0, 0, Canvas.WIDTH, Canvas.HEIGHT), 0, Palette.Night);
        canvas.Glow(540, 860, 900, Palette.Velvet);
        canvas.Glow(540, 860, 520, Palette.Mauve.Fade(0.6));
    }

    private static void PaintEdges(SKCanvas canvas)
    {
        var (night, clear) = (Palette.Night, Palette.Night.Fade(0));
        canvas.Round(new SKRect(0, 0, Canvas.WIDTH, Frame.Top), 0, night);
        canvas.Round(new SKRect(0, Frame.Top, Canvas.WIDTH, Frame.Top + HeightOfDusk), 0, night, clear);
        canvas.Round(new SKRect(0, Frame.Bottom - HeightOfDusk, Canvas.WIDTH, Frame.Bottom), 0, clear, night);
        canvas.Round(new SKRect(0, Frame.Bottom, Canvas.WIDTH, Canvas.HEIGHT), 0, night);
    }
}
