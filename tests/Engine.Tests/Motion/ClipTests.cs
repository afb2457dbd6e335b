/*
 * Checks clip playback: which clip wins when several drive the same property, how clips follow or
 * blend, and when their callbacks run. xUnit builds a new instance for each test, so the
 * constructor gives each one a fresh host and a player with a looping clip below two one-shot
 * clips on layer 1. A test then starts clips, advances the host and compares the pose of the body
 * or its lid, and often the callback log, with the expected values.
 */
namespace Starveil.Engine.Tests.Motion;

public sealed class ClipTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly List<string> m_Log = [];
    private readonly Body m_Body;
    private readonly Body m_Lid = new() { Name = "Lid" };
    private readonly ClipPlayer m_Player;

    public ClipTests()
    {
        m_Body = m_Host.Root.Add(new Body { Children = [m_Lid] });
        m_Player = m_Body.AddComponent(new ClipPlayer())
            .Add(new Clip("idle", 1, loops: true).Move(ClipProperty.Position, Ramp(1)).Call(0.5f, _ => m_Log.Add("breath")))
            .Add(new Clip("hit", 0.5f).Move(ClipProperty.Position, Level(10), Level(5)).Call(0, _ => m_Log.Add("bang")), layer: 1)
            .Add(new Clip("open", 1).Move("Lid", ClipProperty.Turn, Ramp(90)).Call(1, target => m_Log.Add($"open {target == m_Body}")), layer: 1);
    }

    public void Dispose() => m_Host.Dispose();

    /// <summary>
    /// Both keys have the slope end, which makes the curve a straight line: Ramp(90) gives 45 at
    /// 0.5.
    /// </summary>
    private static AnimationCurve Ramp(float end) => new(new AnimationCurve.Key(0, 0, end, end), new AnimationCurve.Key(1, end, end, end));
    /// <summary>
    /// One key is enough for a constant, because a curve is flat outside its keys.
    /// </summary>
    private static AnimationCurve Level(float value) => new(new AnimationCurve.Key(0, value));

    [Fact]
    public void AClipOnAHigherLayerOverridesLowerLayersWhileItPlays()
    {
        m_Player.Play("idle");
        m_Host.Advance(0.25);
        Assert.Equal(0.25f, m_Body.Position.X, 1e-4);

        m_Player.Play("hit");
        m_Host.Advance(0.25);
        Assert.Equal(new Vector3(10, 5, 0), m_Body.Position);
        Assert.True(m_Player.IsPlayingClip("idle"));
        m_Host.Advance(0.5);
        Assert.False(m_Player.IsPlayingClip("hit"));
        // The loop has now run for 1 second and shows its end value rather than wrapping to 0.
        Assert.Equal(1, m_Body.Position.X, 1e-4);
        m_Host.Advance(1.25);
        Assert.Equal(0.25f, m_Body.Position.X, 1e-4);
        // The loop kept running beneath "hit": in 2.25 seconds it passed 0.5 and 1.5, so it logged
        // twice.
        Assert.Equal(["bang", "breath", "breath"], m_Log);
    }

    [Fact]
    public void ANewClipOverridesALoopEvenOnAHigherLayer()
    {
        m_Player.Add(new Clip("hover", 1, loops: true).Move(ClipProperty.Position, Level(1)), layer: 2);
        m_Player.Play("hover");
        m_Host.Advance(0.25);
        m_Player.Play("hit");
        m_Host.Advance(0.25);
        Assert.Equal(10, m_Body.Position.X);
        m_Host.Advance(0.5);
        Assert.Equal(1, m_Body.Position.X);
    }

    [Fact]
    public void AClipCanReplaceFollowOrBlendWithAnother()
    {
        m_Player.Play("hit");
        m_Player.Queue("open");
        m_Host.Advance(0.4);
        Assert.False(m_Player.IsPlayingClip("open"));
        m_Host.Advance(0.6);
        Assert.True(m_Player.IsPlayingClip("open"));

        m_Player.Play("hit");
        Assert.False(m_Player.IsPlayingClip("open"));
        m_Player.Stop();
        Assert.False(m_Player.IsPlaying);

        // "hit" has left the body at 10, which would hide a gradual blend.
        m_Body.Position = default;
        m_Player.Blend("hit");
        m_Host.Advance(0.1);
        Assert.InRange(m_Body.Position.X, 0.1f, 9.9f);
        m_Host.Advance(0.25);
        Assert.Equal(10, m_Body.Position.X);
    }

    [Fact]
    public void AClipCanPlayBackwardsAndBeSampled()
    {
        // At speed -2 the clip starts at its end, where its callback sits, and needs 0.5 seconds:
        // after 0.25 it is at 0.5, which is 45 degrees.
        m_Player.SetSpeed("open", -2);
        m_Player.Play("open");
        m_Host.Advance(0.25);
        Assert.Equal(45, AngleOfLid(), 0.1);
        Assert.Equal(["open True"], m_Log);
        m_Host.Advance(0.25);
        Assert.Equal(0, AngleOfLid(), 0.1);
        Assert.False(m_Player.IsPlaying);

        m_Player.Sample("open", 1);
        Assert.Equal(90, AngleOfLid(), 0.1);
        // Sampling at 1 poses the lid without running the callback there.
        Assert.Single(m_Log);
        Assert.Throws<ArgumentException>(() => m_Player.Play("close"));

        // For a turn about X, the quaternion holds the sine and cosine of half the angle in X and
        // W.
        double AngleOfLid() => 2 * Math.Atan2(m_Lid.Rotation.X, m_Lid.Rotation.W) * 180 / Math.PI;
    }

    [Fact]
    public void AClipsCallbackCanPlayAnotherClip()
    {
        m_Player.Add(new Clip("first", 0.1f).Call(0.1f, _ => m_Player.Play("hit")), layer: 1);
        m_Player.Play("first");
        m_Host.Advance(0.15);
        Assert.True(m_Player.IsPlayingClip("hit"));
        Assert.Equal(["bang"], m_Log);
    }
}
