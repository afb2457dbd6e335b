/*
 * Feeds measured frame times through FramePacer and checks that jitter does not disturb the number
 * of fixed steps per frame, while the clock keeps up with real time.
 */
namespace Starveil.Engine.Tests.App;

public sealed class FramePacerTests
{
    [Theory]
    [InlineData(60, 1)]
    [InlineData(59.94, 1)]
    [InlineData(30, 2)]
    public void FixedStepsPerFrameStayConstantDespiteJitter(double framesPerSecond, int stepsPerFrame)
    {
        var pacer = new FramePacer();
        var clock = new Clock(DateTimeOffset.UnixEpoch);
        var random = new Random(1);
        var unlike = 0;
        double lastJitter = 0, real = 0;
        for (var frame = 0; frame < 1000; frame++)
        {
            var jitter = random.NextDouble() * 0.003;
            // Each frame's jitter is taken back in the next one, so the sum never strays more than
            // 3 ms from the ideal time.
            var measured = 1 / framesPerSecond + jitter - lastJitter;
            (lastJitter, real) = (jitter, real + measured);
            clock.BeginFrame(pacer.Even(measured));
            var steps = 0;
            for (; clock.BeginFixedStep(); clock.EndFixedStep()) steps++;
            if (steps != stepsPerFrame) unlike++;
        }
        // A screen that is slightly slower than the steps needs one more now and then.
        Assert.InRange(unlike, 0, 5);
        // Smoothing must not lose time: after 1000 frames the clock may differ by 10 ms at most.
        Assert.InRange(clock.Time, real - 0.01, real + 0.01);
    }

    [Fact]
    public void FastFramesAndHitchesKeepTheirMeasuredLength()
    {
        var pacer = new FramePacer();
        Assert.Equal(0.007, pacer.Even(0.007), 6);
        Assert.Equal(0.058, pacer.Even(0.058), 6);
        Assert.Equal(0, pacer.Even(0));
    }
}
