/*
 * Drives particle systems and trails through a headless host and checks counts, positions, drawn
 * pixels and memory use. xUnit builds a new instance for each test case, so the host, its clock
 * and the camera start afresh. Test bodies hang below the camera, and time passes only when a test
 * calls RunFrames or Advance. AlphaAt reads the result back from a rendered picture.
 */
using SkiaSharp;

namespace Starveil.Engine.Tests;

public sealed class ParticlesTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly Camera m_Camera;

    public ParticlesTests() => m_Camera = m_Host.Root.Add(new Camera());

    public void Dispose() => m_Host.Dispose();

    [Fact]
    public void ParticlesAreEmittedForTheDurationAndDieAfterTheirLife()
    {
        var particles = Add(new ParticleStyle { Burst = 10, Rate = 60, Life = 0.5f, Duration = 1 });
        particles.Play();

        m_Host.RunFrames();
        // The burst gives 10 and the first frame adds one at 60 per second.
        Assert.Equal(11, particles.Count);

        m_Host.Advance(0.75);
        // The burst has died by now. The stream keeps about 60 * 0.5 = 30 alive, and the range
        // allows for frame rounding.
        Assert.InRange(particles.Count, 28, 31);
        Assert.True(particles.IsEmitting);

        m_Host.Advance(0.4);
        Assert.False(particles.IsEmitting);
        // Emission ended after 1 second, but the last particles live until about 1.5.
        Assert.False(particles.IsOver);

        m_Host.Advance(0.5);
        Assert.True(particles.IsOver);
    }

    [Fact]
    public void StopKeepsLiveParticlesAndClearRemovesThem()
    {
        var particles = Add(new ParticleStyle { Rate = 600, Limit = 20, Life = 10 });
        particles.Play();
        m_Host.Advance(0.5);
        // Half a second at 600 per second would give 300, so the limit decides.
        Assert.Equal(20, particles.Count);

        particles.Stop();
        m_Host.Advance(0.5);
        Assert.Equal(20, particles.Count);

        particles.Clear();
        Assert.True(particles.IsOver);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 8)]
    public void ParticlesFollowAMovingSourceOnlyIfCarried(bool carried, float expected)
    {
        var source = m_Camera.Add(new ParticleBody(new ParticleStyle { Burst = 1, Life = 10, Carried = carried }));
        source.Particles.Play();
        m_Host.RunFrames();

        source.Position = new(8, 0, 0);
        source.Angle = 90;
        m_Host.RunFrames();

        // Live positions are relative to the source, so an uncarried particle reads 0 here only if
        // the source's move and turn were compensated.
        var world = Vector3.Transform(new Vector3(source.Particles.Live[0].Position, 0), source.PlaceInWorld);
        Assert.True(Vector3.Distance(new(expected, 0, 0), world) < 1e-4f);
    }

    [Fact]
    public void ATrailFollowsAMovingBodyAndFadesOut()
    {
        var trail = m_Camera.Add(new TrailBody { Trail = new Trail { Life = 0.3f, Width = 1 } });
        for (var i = 1; i <= 10; i++)
        {
            trail.Position = new(i * 0.4f, 0, 0);
            m_Host.RunFrames();
        }
        Assert.NotEqual(0, AlphaAt(new(2, 0, 0)));
        Assert.Equal(0, AlphaAt(new(2, 2, 0)));

        trail.Trail.IsEmitting = false;
        m_Host.Advance(0.5);
        Assert.True(trail.Trail.IsOver);
        Assert.Equal(0, AlphaAt(new(2, 0, 0)));
    }

    [Fact]
    public void ASteadyStreamAllocatesNothing()
    {
        Add(new ParticleStyle { Rate = 100, Life = 0.5f, Speed = 3, Glows = true }).Play();
        using var bitmap = new SKBitmap(100, 100);
        using var canvas = new SKCanvas(bitmap);
        var frame = new Frame(canvas);

        var before = 0L;
        for (var i = 0; i < 200; i++)
        {
            // The first 100 rounds let buffers fill; only the last 100 are measured.
            if (i == 100) before = GC.GetAllocatedBytesForCurrentThread();
            m_Host.RunFrames();
            m_Host.World.Layers.Draw(frame);
        }

        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private Particles Add(ParticleStyle style) => m_Camera.Add(new ParticleBody(style)).Particles;

    private int AlphaAt(Vector3 point)
    {
        using var picture = m_Host.TakePicture();
        using var pixels = picture.PeekPixels();
        var at = m_Camera.ToScreen(point);
        return pixels.GetPixelColor((int)at.X, (int)at.Y).Alpha;
    }
}
