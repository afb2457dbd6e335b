/*
 * Checks what needs a real window and graphics context: shaders, render textures and the painting
 * of canvas layers. The constructor writes two small shaders into the content folder, which
 * Dispose deletes again, so each test starts with just these. A test builds its scene, runs single
 * frames and reads colours from a captured picture of 540 x 960 pixels, half the 1080 x 1920 units
 * of a canvas. The host is declared first in every test, so it is disposed after the textures and
 * pictures made from it.
 */
using SkiaSharp;

namespace Starveil.Engine.Tests;

public sealed class WindowTests : IDisposable
{
    private readonly string m_Shaders = Directory.CreateDirectory(ContentFiles.Find("shaders")).FullName;

    public WindowTests()
    {
        Write("flat_vertex", "in vec3 vertexPosition; uniform mat4 mvp; void main() { gl_Position = mvp * vec4(vertexPosition, 1.0); }");
        Write("flat", "uniform vec3 tint; out vec4 color; void main() { color = vec4(tint, 1.0); }");
    }

    /// <summary>
    /// Removes the entire content folder, not just the shaders.
    /// </summary>
    public void Dispose() => Directory.Delete(ContentFiles.Folder, recursive: true);

    [WindowFact]
    public void MeshesAndCanvasesAreDrawnInOneFrame()
    {
        using var host = new WindowHost("Test");
        using var texture = new RenderTexture(host.Stage, 1080, 1920);
        var (shader, square) = (new Shader("flat_vertex", "flat"), Square());
        // Half the height is 4 units, or 480 pixels in the window, so a unit is 120. The red
        // square spans 150 to 390 and the green one, moved by 1, spans 270 to 510.
        texture.Begin(new View(Vector3.Zero, Quaternion.Identity, 4));
        // The green square is nearer but drawn first. At 300, where both lie, it must still be
        // seen, which needs the depth test and not the drawing order.
        square.Draw(new Material(shader).Set("tint", Vector3.UnitY), Matrix4x4.CreateTranslation(1, 0, 1));
        square.Draw(new Material(shader).Set("tint", Vector3.UnitX), Matrix4x4.Identity);
        texture.End();
        host.World.Root.Add(new Canvas { Order = 0, Children = [new Sheet(SKColors.Blue)] });
        host.World.Root.Add(new Canvas { Order = 1, Children = [new ImageElement { Image = texture.Image, Anchors = new(0, 0, 1, 1) }] });
        // The white sheet covers the upper half, down to 480, and hides the squares there. At 900
        // the texture is empty, so the blue canvas below it shows through.
        host.World.Root.Add(new Canvas { Order = 2, Children = [new Sheet(SKColors.White) { Anchors = new(0, 0, 1, 0.5f) }] });

        for (var i = 0; i < 3; i++) host.RunFrame();
        using var picture = host.Capture();
        using var pixels = picture.PeekPixels();

        // 540 x 960 pixels, of which four units are half the height.
        Assert.Equal(SKColors.White, pixels.GetPixelColor(270, 470));
        Assert.Equal(SKColors.Red, pixels.GetPixelColor(200, 500));
        Assert.Equal(SKColors.Lime, pixels.GetPixelColor(300, 500));
        Assert.Equal(SKColors.Blue, pixels.GetPixelColor(200, 900));
    }

    [WindowFact]
    public void AnImageShowsTheLatestContentOfItsRenderTexture()
    {
        using var host = new WindowHost("Test");
        using var texture = new RenderTexture(host.Stage, 800, 800);
        host.World.Root.Add(new Canvas { Children = [new ImageElement { Image = texture.Image, Anchors = new(0, 0, 1, 1) }] });
        // The image element is not touched between the rounds. It must notice by itself that the
        // texture was drawn again, or the second round would still be red.
        foreach (var color in new[] { SKColors.Red, SKColors.Lime })
        {
            texture.Begin(View.From(Vector3.UnitZ, Vector3.Zero, 1), color);
            texture.End();
            host.RunFrame();
            using var picture = host.Capture();
            using var pixels = picture.PeekPixels();
            Assert.Equal(color, pixels.GetPixelColor(270, 480));
        }
    }

    [WindowFact]
    public void AVeilKeepsABlurredPictureOfTheLayersBehind()
    {
        using var host = new WindowHost("Test");
        var sheet = new Sheet(SKColors.White) { Anchors = new(0, 0, 0.5f, 1) };
        host.World.Root.Add(new Canvas { Children = [sheet] });
        // The sheet has to be drawn before the veil comes, which keeps its blurred picture even
        // after the sheet is gone.
        host.RunFrame();
        host.World.Root.Add(new Veil { Order = 1, Blur = 40 });
        host.RunFrame();
        sheet.Active = false;
        host.RunFrame();
        using var picture = host.Capture();
        using var pixels = picture.PeekPixels();

        Assert.InRange(pixels.GetPixelColor(50, 480).Red, 250, 255);
        // The sheet ends at 270, so the blur mixes white and black there about equally; the other
        // two places are far enough from the edge to keep their colours.
        Assert.InRange(pixels.GetPixelColor(270, 480).Red, 100, 155);
        Assert.InRange(pixels.GetPixelColor(490, 480).Red, 0, 5);
    }

    [WindowFact]
    public void FrozenLayersShowTheirLastPictureUntilUnfrozen()
    {
        using var host = new WindowHost("Test");
        var behind = new Sheet(SKColors.Red) { Anchors = new(0, 0, 1, 1) };
        var front = new Sheet(SKColors.Blue) { Anchors = new(0, 0, 0.5f, 1), Active = false };
        host.World.Root.Add(new Canvas { Children = [behind] });
        host.World.Root.Add(new Canvas { Order = 10, Children = [front] });
        // Freezes the canvas of order 0, while the one of order 10 stays live. The first frame
        // still paints the frozen layer once, which gives it its last picture.
        host.World.Layers.FrozenBelow = 10;
        host.RunFrame();
        Assert.Equal((SKColors.Red, SKColors.Red), Colors());
        (behind.Active, front.Active) = (false, true);
        host.RunFrame();
        Assert.Equal((SKColors.Blue, SKColors.Red), Colors());
        // Red returns on the left, so the front layer was never mixed into the frozen picture.
        front.Active = false;
        host.RunFrame();
        Assert.Equal((SKColors.Red, SKColors.Red), Colors());
        // Without the freeze, the layer is painted as it is now: empty, since its sheet is
        // inactive.
        host.World.Layers.FrozenBelow = null;
        host.RunFrame();
        Assert.Equal((SKColors.Black, SKColors.Black), Colors());

        (SKColor, SKColor) Colors()
        {
            using var picture = host.Capture();
            using var pixels = picture.PeekPixels();
            return (pixels.GetPixelColor(50, 480), pixels.GetPixelColor(490, 480));
        }
    }

    [WindowFact]
    public void ElementsPaintedAheadAppearTogetherWithoutRepainting()
    {
        using var host = new WindowHost("Test");
        // Four strips that fill the screen together. The 10 milliseconds of work make each one too
        // costly to share a frame with another.
        Sheet[] parts = [.. Enumerable.Range(0, 4).Select(i =>
            new Sheet(SKColors.Lime) { Anchors = new(0, i / 4f, 1, (i + 1) / 4f), MillisecondsOfWork = 10 })];
        var popup = new Element { Anchors = new(0, 0, 1, 1), Children = [.. parts] };
        host.World.Root.Add(new Canvas { Children = [popup] });
        var painting = popup.StartRoutine(popup.PaintAhead());
        for (var (frames, painted) = (0, 0); !painting.IsDone; frames++)
        {
            host.RunFrame();
            // On a busy machine, the updates of a frame can leave no time for any part.
            Assert.InRange(parts.Sum(part => part.Paintings), painted, painted + 1);
            painted = parts.Sum(part => part.Paintings);
            // The top strip may be ready early, but nothing of the popup shows before all of it
            // is.
            Assert.Equal(painting.IsDone ? SKColors.Lime : SKColors.Black, ColorAtTop());
            Assert.InRange(frames, 0, 5);
        }
        Assert.All(parts, part => Assert.Equal(1, part.Paintings));

        // A restless part asks for another painting each time it is painted, so it is never
        // finished. Painting ahead must end nevertheless.
        parts[0].IsRestless = true;
        foreach (var part in parts) part.Repaint();
        painting = popup.StartRoutine(popup.PaintAhead());
        for (var frames = 0; !painting.IsDone; frames++)
        {
            host.RunFrame();
            Assert.InRange(frames, 0, 6);
        }

        SKColor ColorAtTop()
        {
            using var picture = host.Capture();
            using var pixels = picture.PeekPixels();
            return pixels.GetPixelColor(270, 10);
        }
    }

    [WindowFact]
    public void OtherElementsArePaintedAheadWhileAPictureIsNotReady()
    {
        using var host = new WindowHost("Test");
        var (isReady, paintings) = (false, 0);
        // The picture comes first among the children and is not ready, yet it must not hold up the
        // sheet behind it. The closure reads isReady anew at each call, so setting it later is
        // enough.
        var (slow, quick) = (new PaintedPicture((_, _) => paintings++, prepare: () => isReady), new Sheet(SKColors.Lime) { Anchors = new(0, 0, 1, 1) });
        var popup = new Element { Anchors = new(0, 0, 1, 1), Children = [new PictureElement { Picture = slow, Anchors = new(0, 0, 1, 1) }, quick] };
        host.World.Root.Add(new Canvas { Children = [popup] });
        var painting = popup.StartRoutine(popup.PaintAhead());
        for (var i = 0; i < 3; i++) host.RunFrame();
        Assert.Equal((false, 0, 1), (painting.IsDone, paintings, quick.Paintings));
        isReady = true;
        while (!painting.IsDone) host.RunFrame();
        // The sheet keeps its one painting from before; waiting for the picture must not cost it a
        // second.
        Assert.Equal((1, 1), (paintings, quick.Paintings));
    }

    [WindowFact]
    public void AnElementStaysSharpWhileItGrows()
    {
        using var host = new WindowHost("Test");
        var stripes = new Artwork(canvas =>
        {
            using var paint = new SKPaint { Color = SKColors.White };
            for (var x = 0; x < 200; x += 16) canvas.DrawRect(x, 0, 8, 200, paint);
        })
        { Anchors = Anchors.Middle, Width = 200, Height = 200 };
        host.World.Root.Add(new Canvas { StaysPainted = true, Children = [stripes] });
        // The canvas keeps what it has painted, so a picture made at a quarter of the size would
        // look blurred at full size unless it is painted anew. The fractional moves add places
        // between pixels, but only vertically, along the stripes.
        foreach (var scale in new[] { 0.25f, 0.6f, 1 })
        {
            stripes.Scale = new Vector2(scale);
            stripes.Position += new Vector2(0, 0.37f);
            host.RunFrame();
        }
        using var picture = host.Capture();
        using var pixels = picture.PeekPixels();
        // Stripes of four pixels, seen in their middles.
        Assert.InRange(pixels.GetPixelColor(270 - 50 + 2 + 48, 480).Red, 230, 255);
        Assert.InRange(pixels.GetPixelColor(270 - 50 + 6 + 48, 480).Red, 0, 25);
    }

    [WindowFact]
    public void AShaderErrorNamesTheFileAndLine()
    {
        using var host = new WindowHost("Test");
        Write("wrong", "\n\nvoid main() { no }");

        var problem = Assert.Throws<SetupException>(() => new Shader("flat_vertex", "flat", "wrong"));

        Assert.Contains("wrong.glsl does not compile: line 3:", problem.Message);
        Assert.DoesNotContain('\n', problem.Message);
    }

    /// <summary>
    /// Two units wide, around the origin, facing the positive Z axis. The corners run
    /// counterclockwise as seen from there.
    /// </summary>
    private static Mesh Square()
    {
        var builder = new MeshBuilder();
        builder.Polygon([new(-1, -1, 0), new(1, -1, 0), new(1, 1, 0), new(-1, 1, 0)], Vector3.UnitZ);
        return builder.Upload();
    }

    private void Write(string name, string shader) => File.WriteAllText(Path.Combine(m_Shaders, name + ".glsl"), shader);

    private sealed class Sheet(SKColor color) : Element
    {
        public int MillisecondsOfWork { get; init; }
        public int Paintings { get; private set; }
        public bool IsRestless { get; set; }

        /// <summary>
        /// Counts real paintings, so a test can tell whether a kept picture was reused. The request
        /// to repaint comes from within the painting itself, which is what makes a restless sheet
        /// never settle.
        /// </summary>
        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            Paintings++;
            if (IsRestless) Repaint();
            Thread.Sleep(MillisecondsOfWork);
            using var paint = new SKPaint { Color = color };
            canvas.DrawRect(area, paint);
        }
    }
}
