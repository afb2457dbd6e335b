using Key = Starveil.Engine.AnimationCurve.Key;

namespace Starveil.LevelVisuals;

/// <summary>The clips that pieces share. Times are in seconds, scales relative to the piece's own size.</summary>
public static class PieceClips
{
    private const float ChargeTime = 3;

    private static readonly AnimationCurve Still = Hold(0), Whole = Hold(1);

    // Everyday motions.

    /// <summary>A matched gem: it swells, bursts and is gone.</summary>
    public static readonly Clip Pop = Swell(new Clip("Pop", 0.2f), (0, 1), (0.07f, 1.12f), (0.2f, 0))
        .Call(0.07f, gem => gem.GetComponent<PieceVisuals>()!.OnAnimationEvent(PieceAnimationTrigger.ON_MATCH));

    /// <summary>A piece comes to rest after a fall, its foot on the ground.</summary>
    public static readonly Clip Land = Squash(new Clip("Land", 0.16f), (0, 0), (0.05f, 1), (0.11f, -0.25f), (0.16f, 0));

    /// <summary>A piece that cannot be moved shakes.</summary>
    public static readonly Clip Refuse = Sway(new Clip("Refuse", 0.32f), (0, 0), (0.06f, 8), (0.14f, -7), (0.22f, 4), (0.32f, 0));

    /// <summary>A blocker takes a hit without breaking.</summary>
    public static readonly Clip Hit = Swell(
        Sway(new Clip("Hit", 0.3f), (0, 0), (0.05f, 5), (0.12f, -4), (0.2f, 2), (0.3f, 0)), (0, 1), (0.05f, 0.9f), (0.16f, 1.06f), (0.3f, 1));

    /// <summary>A blocker breaks.</summary>
    public static readonly Clip Burst = Swell(new Clip("Burst", 0.16f), (0, 1), (0.05f, 1.1f), (0.16f, 0));

    public static readonly Clip Appear =
        Shine(Swell(new Clip("Appear", 0.36f), (0, 0.3f), (0.16f, 1.22f), (0.27f, 0.95f), (0.36f, 1)), (0, 0.5f), (0.36f, 0));

    /// <summary>A golden booster, or one that something else has created, spins into place.</summary>
    public static readonly Clip Conjure = Shine(
        Sway(Swell(new Clip("Conjure", 0.4f), (0, 0), (0.2f, 1.3f), (0.4f, 1)), (0, -120), (0.25f, 12), (0.4f, 0)), (0, 0.5f), (0.4f, 0));

    public static readonly Clip Restore = Swell(new Clip("Restore", 0.3f), (0, 1), (0.1f, 0.92f), (0.2f, 1.05f), (0.3f, 1));

    /// <summary>Resets everything that clips can change.</summary>
    public static readonly Clip Rest = Shine(Sway(Squash(new Clip("Rest", 0.01f), (0, 0)), (0, 0)), (0, 0))
        .Move(Piece3DVisuals.MODEL, ClipProperty.Alpha, Whole);

    // Boosters cannot keep still.

    /// <summary>A booster at work trembles until its loop is stopped.</summary>
    public static readonly Clip Tremble = Shine(
        Sway(new Clip("Tremble", 0.16f, loops: true), (0, 0), (0.04f, 5), (0.12f, -5), (0.16f, 0)), (0, 0.1f), (0.08f, 0.3f), (0.16f, 0.1f));

    public static readonly Clip Breathe = Breath(new Clip("Breathe", 2.6f, loops: true));

    /// <summary>A booster that is about to go off flares up, then trembles more and more while it waits.</summary>
    public static readonly Clip Charge = Restless(new Clip("Charge", ChargeTime));
    public static readonly Clip Buzz = Restless(Turning("Buzz", ChargeTime, 4, 30, loops: false));

    public static readonly Clip Explode =
        Shine(Swell(new Clip("Explode", 0.22f), (0, 1), (0.07f, 0.8f), (0.15f, 1.6f), (0.22f, 0)), (0, 0), (0.07f, 0.3f), (0.2f, 0.8f));
    public static readonly Clip Launch = Swell(new Clip("Launch", 0.12f), (0, 1), (0.12f, 0));

    /// <summary>The mirror ball turns, slowly while it waits, and ever faster once it has gone off.</summary>
    public static readonly Clip Glitter = Breath(Turning("Glitter", 2.6f, 6, 3));
    public static readonly Clip Rise = Shine(Swell(Turning("Rise", 0.4f, 6, 1, loops: false), (0, 1), (0.4f, 1.25f)), (0, 0), (0.4f, 0.12f));
    public static readonly Clip Dazzle =
        Shine(Swell(Turning("Dazzle", 0.5f, 6, 2), (0, 1.25f), (0.25f, 1.32f), (0.5f, 1.25f)), (0, 0.12f), (0.25f, 0.35f), (0.5f, 0.12f));

    /// <summary>The drone's wings never rest.</summary>
    public static readonly Clip Hover = Breath(Turning("Hover", 2.6f, 4, 10));
    public static readonly Clip LiftOff = Swell(Turning("LiftOff", 0.3f, 4, 4, loops: false), (0, 1), (0.12f, 0.85f), (0.3f, 1.2f));
    public static readonly Clip Fly =
        Sway(Swell(Turning("Fly", 0.4f, 4, 6), (0, 1.2f), (0.2f, 1.25f), (0.4f, 1.2f)), (0, 0), (0.1f, 4), (0.3f, -4), (0.4f, 0));

    // Clips of single kinds of pieces.

    /// <summary>A vase wobbles and stands still again.</summary>
    public static readonly Clip Steady = Sway(new Clip("Steady", 0.5f), (0, 14), (0.15f, -8), (0.3f, 4), (0.5f, 0)).Show(0);

    /// <summary>A songbird hops now and then.</summary>
    public static readonly Clip Hop =
        Squash(new Clip("Hop", 3.4f, loops: true), (0, 0), (0.12f, 1), (0.26f, -2.2f), (0.4f, 0.6f), (0.5f, 0), (3.4f, 0));

    /// <summary>A wedding ring glints because its partner is still missing.</summary>
    public static readonly Clip Glint = Shine(new Clip("Glint", 0.5f), (0, 0), (0.15f, 0.7f), (0.5f, 0));

    /// <summary>A vault shows what it held before it goes.</summary>
    public static readonly Clip Open = Swell(new Clip("Open", 0.7f), (0, 1), (0.08f, 1.08f), (0.2f, 1), (0.55f, 1.04f), (0.7f, 0)).Show(1);

    /// <summary>A coin turns once and rests.</summary>
    public static readonly Clip Twirl = new Clip("Twirl", 4, loops: true).Move(Piece3DVisuals.PICTURE, PieceSprite.FrameProperty,
        new AnimationCurve(new Key(0, 0, 0, 10), new Key(0.8f, 8, 10), new Key(4, 8)));

    public static readonly Clip SwitchOff = Squash(new Clip("SwitchOff", 0.2f), (0, 0), (0.06f, 1), (0.2f, 0)).Phase(2);
    public static readonly Clip SwitchOn = Shine(Squash(new Clip("SwitchOn", 0.3f), (0, 0), (0.06f, 1), (0.2f, 0)), (0, 0.6f), (0.3f, 0)).Phase(0);

    /// <summary>A blocker throws something out.</summary>
    public static readonly Clip Throw = Squash(new Clip("Throw", 0.36f), (0, 0), (0.08f, 1.4f), (0.2f, -1.2f), (0.36f, 0));

    /// <summary>A letter box has sent something off; the flag comes down.</summary>
    public static readonly Clip Post = Squash(new Clip("Post", 0.4f), (0, 0), (0.08f, 1.6f), (0.22f, -0.8f), (0.4f, 0)).Show(0);

    /// <summary>A tea pot boils over, and is full of cold water again.</summary>
    public static readonly Clip Pour = Sway(new Clip("Pour", 0.9f), (0, 0), (0.2f, -24), (0.6f, -28), (0.9f, 0))
        .Move(Piece3DVisuals.PICTURE, PieceSprite.FrameProperty,
            new AnimationCurve(new Key(0, 4), new Key(0.6f, 4), new Key(0.61f, 0), new Key(0.9f, 0)));

    /// <summary>Shakes a piece and shows another of its pictures.</summary>
    public static Clip Step(int frame) => Show(Swell(
        Sway(new Clip($"Step{frame}", 0.3f), (0, 0), (0.05f, 5), (0.12f, -4), (0.2f, 2), (0.3f, 0)),
        (0, 1), (0.05f, 0.9f), (0.16f, 1.06f), (0.3f, 1)), frame);

    private static Clip Show(this Clip clip, int frame) => clip.Move(Piece3DVisuals.PICTURE, PieceSprite.FrameProperty, Hold(frame));

    /// <summary>Chooses which set of pictures the frames are taken from, by the number of its first one.</summary>
    private static Clip Phase(this Clip clip, int phase) => clip.Move(Piece3DVisuals.PICTURE, PieceSprite.PhaseProperty, Hold(phase));

    private static Clip Swell(this Clip clip, params (float Time, float Scale)[] points)
    {
        var size = AnimationCurve.Through(points);
        return clip.Move(Piece3DVisuals.MODEL, ClipProperty.Scale, size, size, Whole);
    }

    /// <summary>Presses a piece down and widens it. An amount of 1 takes away a twelfth of its height.</summary>
    private static Clip Squash(this Clip clip, params (float Time, float Amount)[] points)
    {
        return clip
            .Move(Piece3DVisuals.MODEL, ClipProperty.Scale, Share(1, 0.05f), Share(1, -0.08f), Whole)
            .Move(Piece3DVisuals.MODEL, ClipProperty.Position, Still, Share(0, -0.04f), Still);

        AnimationCurve Share(float rest, float most) => AnimationCurve.Through([.. points.Select(point => (point.Time, rest + most * point.Amount))]);
    }

    private static Clip Sway(this Clip clip, params (float Time, float Degrees)[] points) =>
        clip.Move(Piece3DVisuals.MODEL, ClipProperty.Angle, AnimationCurve.Through(points));

    private static Clip Shine(this Clip clip, params (float Time, float Glow)[] points) =>
        clip.Move(Piece3DVisuals.PICTURE, PieceSprite.GlowProperty, AnimationCurve.Through(points));

    private static Clip Breath(Clip clip) => clip
        .Swell((0, 1), (0.65f, 1.03f), (1.3f, 1), (1.95f, 0.97f), (2.6f, 1))
        .Sway((0, 0), (0.65f, -3), (1.3f, 0), (1.95f, 3), (2.6f, 0));

    private static Clip Restless(Clip clip)
    {
        const int steps = 44;
        const float calm = 0.4f;
        // Left, middle, right, middle, and wider every time.
        var tremor = Enumerable.Range(0, steps + 1)
            .Select(i => (calm + (ChargeTime - calm) * i / steps, i % 2 == 0 ? 0 : (i % 4 - 2) * (2 + 5f * i / steps)));
        return clip
            .Swell((0, 1), (0.25f, 1.14f), (0.5f, 1), (ChargeTime, 1))
            .Shine((0, 0), (0.25f, 0.4f), (0.5f, 0), (0.9f * ChargeTime, 0.3f), (ChargeTime, 0))
            .Sway([(0, 0), .. tremor]);
    }

    /// <summary>Repeats the pictures of a movement for a number of rounds.</summary>
    private static Clip Turning(string name, float seconds, int frames, int rounds, bool loops = true)
    {
        var speed = rounds * frames / seconds;
        return new Clip(name, seconds, loops).Move(Piece3DVisuals.PICTURE, PieceSprite.FrameProperty,
            new AnimationCurve(new Key(0, 0, 0, speed), new Key(seconds, rounds * frames, speed)));
    }

    private static AnimationCurve Hold(float value) => new(new Key(0, value));
}
