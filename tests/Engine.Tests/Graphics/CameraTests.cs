/*
 * Checks the world camera: how it follows virtual cameras, converts positions, draws sprites and
 * passes on taps. The constructor adds a camera with one virtual camera, m_Wide, and runs frames
 * so that it has taken over that view before a test changes anything. Tests then add virtual
 * cameras or bodies, advance the time and read View, or look at the colour in the middle of a
 * rendered picture.
 */
using SkiaSharp;

namespace Starveil.Engine.Tests;

public sealed class CameraTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly Camera m_Camera;
    private readonly VirtualCamera m_Wide = new() { Size = 10 };

    public CameraTests()
    {
        m_Camera = m_Host.Root.Add(new Camera { Children = [m_Wide] });
        m_Host.RunFrames();
    }

    public void Dispose() => m_Host.Dispose();

    [Fact]
    public void TheCameraGlidesToTheActiveVirtualCameraWithTheHighestPriority()
    {
        var close = m_Camera.Add(new VirtualCamera { Size = 4, Priority = 1, Position = new(6, 0, 0) });
        m_Host.RunFrames();
        // A higher priority takes over gradually: right after the change, the view is still that
        // of m_Wide.
        Assert.Equal(10, m_Camera.View.Size, 0.1f);

        m_Host.Advance(m_Camera.HandOver / 2);
        // Halfway between the sizes 10 and 4 is 7, and between the places 0 and 6 it is 3. The
        // margins allow for whole frames.
        Assert.InRange(m_Camera.View.Size, 6.5f, 7.5f);
        Assert.InRange(m_Camera.View.Target.X, 2.5f, 3.5f);

        m_Host.Advance(m_Camera.HandOver);
        Assert.Equal(close.View, m_Camera.View);

        close.Active = false;
        // Skips the glide, so the wide view is back at once, without running a frame.
        m_Camera.Cut();
        Assert.Equal(m_Wide.View, m_Camera.View);
    }

    [Fact]
    public void AnInterruptedCameraMoveContinuesFromItsCurrentView()
    {
        m_Camera.Add(new VirtualCamera { Size = 4, Priority = 1 });
        m_Host.Advance(m_Camera.HandOver / 2);
        var halfway = m_Camera.View.Size;

        m_Camera.Add(new VirtualCamera { Size = 10, Priority = 2 });
        m_Host.RunFrames();

        // A second change in the middle of a glide starts from the view of that moment. Jumping to
        // the start or the end of the first glide would show as 10 or 4.
        Assert.Equal(halfway, m_Camera.View.Size, 0.3f);
    }

    [Fact]
    public void ACameraRotatorCirclesAndABillboardKeepsFacingTheCamera()
    {
        m_Wide.Position = new(0, 0, 5);
        var label = m_Host.Root.Add(new Body());
        label.AddComponent(new Billboard { m_Camera = m_Wide });
        m_Wide.AddComponent(new CameraRotator { m_TargetRadius = 3, m_Speed = 0.25f, m_Duration = 1 }).StartRotationAfterDelay(0.5f);
        // Still within the delay of 0.5 seconds, so nothing may have moved.
        m_Host.Advance(0.4);
        Assert.Equal(new(0, 0, 5), m_Wide.Position);

        // At 1.9 seconds the delay and the duration of 1 are over, so the circle has its full
        // radius of 3. The height of 5 is kept.
        m_Host.Advance(1.5);
        var place = m_Wide.Position;
        Assert.Equal((3, 5), (MathF.Round(new Vector2(place.X, place.Y).Length(), 3), place.Z));
        // The label stands at the origin, so its Z axis must point along the camera's position; 1
        // means the same direction.
        Assert.Equal(1, Vector3.Dot(Vector3.Transform(Vector3.UnitZ, label.Rotation), Vector3.Normalize(place)), 0.001f);
        m_Host.Advance(1);
        // A quarter turn on a radius of 3 covers about 4.24 in a straight line, so it passes this
        // bound.
        Assert.True(Vector3.Distance(place, m_Wide.Position) > 3);
    }

    [Fact]
    public void ScreenAndWorldPositionsConvertToEachOther()
    {
        m_Wide.Position = new(2, -3, 0);
        m_Wide.Angle = 30;
        m_Host.RunFrames();

        Assert.Equal(new Vector3(2, -3, 0), m_Camera.ToWorld(new(540, 960)));
        var point = new Vector3(4, 1, 0);
        Assert.True(Vector3.Distance(point, m_Camera.ToWorld(m_Camera.ToScreen(point))) < 1e-3f);
    }

    [Fact]
    public void SpritesAreDrawnByOrderThenTreePositionAndInheritOpacity()
    {
        var low = m_Camera.Add(Square(SKColors.Red));
        // With equal orders the later child is drawn on top, so lime hides red until red gets a
        // higher order.
        var high = m_Camera.Add(Square(SKColors.Lime));
        Assert.Equal(SKColors.Lime, ColorInTheMiddle());

        low.Order = 1;
        Assert.Equal(SKColors.Red, ColorInTheMiddle());

        // The child has neither order nor opacity of its own: it takes both from the group. Half
        // blue over red gives about 127 of each.
        var group = m_Camera.Add(new Body { Order = 5, Alpha = 0.5f, Children = [Square(SKColors.Blue)] });
        var mixed = ColorInTheMiddle();
        Assert.InRange(mixed.Blue, 126, 129);
        Assert.InRange(mixed.Red, 126, 129);

        group.Active = low.Active = high.Active = false;
        Assert.Equal(SKColors.Empty, ColorInTheMiddle());
    }

    [Fact]
    public void ATapGoesToTheFrontmostBodyUnderThePointer()
    {
        var tapped = new List<string>();
        foreach (var (name, x, order) in new[] { ("behind", 0f, 0), ("in front", 1f, 1) })
        {
            m_Camera.Add(new Body { Position = new(x, 0, 0), Order = order, TouchSize = new(2, 2), OnTap = _ => tapped.Add(name) });
        }
        m_Host.RunFrames();

        // The bodies cover -1 to 1 and 0 to 2. Only at 0.5 do they overlap, where the higher order
        // wins; 2.5 hits neither, hence three entries for four taps.
        foreach (var x in new[] { -0.5f, 0.5f, 1.5f, 2.5f }) m_Host.Tap(m_Camera.ToScreen(new(x, 0, 0)));

        Assert.Equal(["behind", "in front", "in front"], tapped);
    }

    [Fact]
    public void ABodyKeepsItsPlaceInTheWorldUnderANewParent()
    {
        var turned = m_Camera.Add(new Body { Position = new(3, 1, 0), Angle = 90, Scale = new(2) });
        var body = m_Camera.Add(new Body { Position = new(5, 5, 0), Angle = 20 });

        body.SetParentInPlace(turned);

        Assert.True(Vector3.Distance(new(5, 5, 0), body.WorldPosition) < 1e-4f);
        // The parent's turn and scale are taken out of the local values: 20 - 90 = -70 and 1 / 2 =
        // 0.5.
        Assert.Equal(-70, body.Angle, 0.01f);
        Assert.Equal(0.5f, body.Scale.X, 0.001f);
    }

    /// <summary>
    /// A picture of 10 pixels at 10 pixels per unit is one unit wide. The snapshot stays valid
    /// after its surface is disposed.
    /// </summary>
    private static SpriteBody Square(SKColor color)
    {
        using var surface = SKSurface.Create(new SKImageInfo(10, 10));
        surface.Canvas.Clear(color);
        return new SpriteBody { Picture = new(new SpriteSheet(surface.Snapshot()), new SKRect(0, 0, 10, 10)), PixelsPerUnit = 10 };
    }

    private SKColor ColorInTheMiddle()
    {
        // Changes show only after a frame. The pixels point into the picture, so they must be
        // disposed first, as the order of the two declarations ensures.
        m_Host.RunFrames();
        using var picture = m_Host.TakePicture();
        using var pixels = picture.PeekPixels();
        return pixels.GetPixelColor(540, 960);
    }
}
