using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>
/// Shows a jewel on its stand, as large as its area allows, with the foot of the stand in the middle of the lower edge and a reflection in the
/// polished floor below. The jewel is rendered only when it turns or changes: coarsely while it moves, finely as soon as it rests.
/// </summary>
public sealed class JewelDisplay : Element
{
    // The floor takes no notice while the jewel turns: on it lies mostly the stand, which looks the same from all sides.
    private const float FinePixels = RenderTexture.OVERSAMPLING, ReflectionPixels = 0.5f;
    private const int CoarseBounces = 2, FineBounces = 4;

    // While it turns, the picture is as fine as the device can draw it in time.
    private const float CoarsestPixels = 0.75f, FinestCoarsePixels = 1.5f, StepOfPixels = 0.25f, Late = 1.4f;
    private const int MostLatePictures = 3;

    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private readonly Artwork m_Floor;
    private readonly Photograph m_Front = new();
    private JewelWindow? m_Window, m_Mirror;
    private SKImage? m_Picture, m_Reflection;
    private View m_From;
    private Framing m_Framing;

    // What the picture shows, to notice when that is no longer so.
    private (Jewel? Jewel, int Changes, float Pitch, float Yaw, float Edge) m_Shown;
    private bool m_IsCoarse;
    private float m_CoarsePixels = 1.25f;
    private int m_LatePictures;

    public JewelDisplay()
    {
        BlocksTouches = false;
        Children = [m_Floor = new Artwork(PaintFloor), m_Front];
    }

    public Jewel? Jewel { get; set; }

    /// <summary>How clear the floor mirrors, 0 to 1.</summary>
    public float Shine
    {
        get;
        set
        {
            field = value;
            m_Floor.Repaint();
        }
    } = 0.45f;

    /// <summary>Colours that polished metal picks up from the room.</summary>
    public (Vector3 Above, Vector3 Below) Surroundings
    {
        get;
        set
        {
            field = value;
            m_Shown = default;
        }
    } = JewelRenderer.Salon;

    /// <summary>How far the front of the stand may reach below the lower edge. Wide stands that are seen from above move up for it.</summary>
    public float RoomBelow { get; set; } = float.PositiveInfinity;

    /// <summary>The height at which the foot of the stand is.</summary>
    private float FootLine => Size.Y - MathF.Max(m_Framing.Front * FitInto(Size) - RoomBelow, 0);

    /// <summary>How large the whole picture is on the logical screen, from edge to edge.</summary>
    private float Edge { get; set; }

    private SKRect PictureArea
    {
        get
        {
            var foot = m_From.Project(m_Framing.Foot);
            return SKRect.Create(Size.X / 2 - foot.X * Edge, FootLine - foot.Y * Edge, Edge, Edge);
        }
    }

    /// <summary>How large the whole picture becomes in such an area.</summary>
    public float FitInto(Vector2 area) => m_Framing == default ? 1 : MathF.Min(area.X / m_Framing.Extent.X, area.Y / m_Framing.Extent.Y);

    /// <summary>
    /// The place of a step that a label can reach best, in coordinates of the canvas: near it, and on round jewels well in front. Null while there
    /// is nothing to see.
    /// </summary>
    public Vector2? FindStep(int step, Vector2 label)
    {
        if (m_Picture == null || Jewel?.Model is not { } model) return null;
        var pose = Showcase.Turn(model, -Jewel.m_Rotator.Yaw);
        var depth = model.Recipe.Kind is "CROWN" or "BRACELET" ? 300 : 0;
        var (best, least) = ((Vector2?)null, float.PositiveInfinity);
        var corner = new Vector2(PictureArea.Left, PictureArea.Top);
        foreach (var part in model.Parts)
        {
            if (part.Step != step) continue;
            foreach (var point in part.Course) Try(point);
            foreach (var stones in part.Stones)
                foreach (var place in stones.Places) Try(place.Translation);
        }
        return best;

        void Try(Vector3 point)
        {
            point = Vector3.Transform(point, pose);
            var place = ToCanvas(corner + m_From.Project(point) * Edge);
            var distance = Vector2.Distance(place, label) - depth * point.Z;
            if (distance < least) (best, least) = (place, distance);
        }
    }

    /// <summary>After everything has moved, and before anything is painted.</summary>
    protected override void OnLateUpdate()
    {
        if (World?.Stage is not { } stage || Size.X <= 0) return;
        if (Jewel is not { Model: { } model } || !Jewel.IsJewelShown())
        {
            if (m_Picture != null) Forget();
            return;
        }
        var rotator = Jewel.m_Rotator;
        if (Jewel != m_Shown.Jewel) m_Framing = Framing.Of(model);
        Edge = FitInto(Size) * rotator.Magnification;
        var now = (Jewel, Jewel.Changes, rotator.Pitch, rotator.Yaw, Edge);
        if (now != m_Shown)
        {
            var isCoarse = m_Picture != null && rotator.IsMoving;
            if (isCoarse && m_IsCoarse) KeepPace();
            Render(stage, model, isCoarse);
            m_Shown = now;
        }
        else if (m_IsCoarse && !rotator.IsMoving)
        {
            // Whoever was never late may be a little finer the next time.
            if (m_LatePictures == 0) m_CoarsePixels = MathF.Min(m_CoarsePixels + StepOfPixels, FinestCoarsePixels);
            m_LatePictures = 0;
            Render(stage, model, isCoarse: false);
        }
    }

    protected override void OnDestroyed()
    {
        m_Window?.Dispose();
        m_Mirror?.Dispose();
    }

    /// <summary>Becomes coarser when pictures come too late again and again.</summary>
    private void KeepPace()
    {
        var frameRate = World!.Display.FrameRate > 0 ? World.Display.FrameRate : 60;
        if (World.Clock.RealDeltaTime * frameRate < Late || ++m_LatePictures < MostLatePictures) return;
        m_LatePictures = 1;
        m_CoarsePixels = MathF.Max(m_CoarsePixels - StepOfPixels, CoarsestPixels);
    }

    private void Forget()
    {
        m_Picture = m_Reflection = null;
        m_Shown = default;
        m_Floor.Repaint();
        m_Front.Show(null, default, isStill: true);
    }

    private void Render(Stage stage, JewelModel model, bool isCoarse)
    {
        m_Window ??= new JewelWindow(stage, 1, 1);
        var stand = m_Framing.Stand;
        var (pose, pixels) = (Showcase.Turn(model, -Jewel!.m_Rotator.Yaw), Edge * stage.PixelsPerUnit);
        var standing = Showcase.StandIn(model) * pose;
        m_From = Showcase.Whole(model, stand, Jewel.m_Rotator.Pitch);
        m_Window.Surroundings = Surroundings;
        m_Window.Bounces = isCoarse ? CoarseBounces : FineBounces;

        var size = (int)(pixels * (isCoarse ? m_CoarsePixels : FinePixels));
        m_Window.Resize(size, size);
        m_Picture = m_Window.Render(m_From, (model, pose), (stand, standing));
        m_Front.Show(m_Picture, PictureArea, isStill: !isCoarse);
        if (!isCoarse || m_Reflection == null)
        {
            m_Mirror ??= new JewelWindow(stage, 1, 1);
            m_Mirror.Surroundings = Surroundings;
            m_Mirror.Resize((int)(pixels * ReflectionPixels), (int)(pixels * ReflectionPixels));
            m_Reflection = m_Mirror.Render(m_From.Mirrored(m_Framing.Foot.Y), false, (model, pose), (stand, standing));
            m_Floor.Repaint();
        }
        m_IsCoarse = isCoarse;
    }

    private void PaintFloor(SKCanvas canvas)
    {
        if (m_Reflection == null) return;
        var area = PictureArea;
        var floor = new SKRect(area.Left, FootLine, area.Right, FootLine + Edge * 0.36f);
        canvas.SaveLayer(floor, null);
        canvas.Save();
        canvas.Scale(1, -1, 0, area.MidY);
        using (var blur = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(Edge * 0.003f, Edge * 0.006f) }) canvas.DrawImage(m_Reflection, area, Smooth, blur);
        canvas.Restore();
        using (var fade = Surfaces.Vertical(floor, SKColors.White.Fade(Shine), SKColors.White.Fade(0)))
        {
            fade.BlendMode = SKBlendMode.DstIn;
            canvas.DrawRect(floor, fade);
        }
        canvas.Restore();
    }

    /// <summary>The picture of the jewel. It is kept as any painting is, but not while there is a new one for every frame.</summary>
    private sealed class Photograph : Element
    {
        private SKImage? m_Image;
        private SKRect m_Place;
        private bool m_IsStill;

        public void Show(SKImage? image, SKRect place, bool isStill)
        {
            if (isStill || m_IsStill) Repaint();
            (m_Image, m_Place, m_IsStill) = (image, place, isStill);
        }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            if (m_IsStill && m_Image != null) canvas.DrawImage(m_Image, m_Place, Smooth);
        }

        protected override void PaintFrame(SKCanvas canvas, SKRect area)
        {
            if (!m_IsStill && m_Image != null) canvas.DrawImage(m_Image, m_Place, Smooth);
        }
    }

    /// <summary>A jewel on its stand as it is usually seen.</summary>
    /// <param name="Foot">Where the stand touches the floor.</param>
    /// <param name="Extent">Of both together above that place, as shares of the picture.</param>
    /// <param name="Front">How far the front of the stand lies below it, as such a share.</param>
    private readonly record struct Framing(JewelModel Stand, Vector3 Foot, Vector2 Extent, float Front)
    {
        public static Framing Of(JewelModel model)
        {
            var stand = JewelLibrary.Stand(model.Recipe.Kind);
            var (low, high) = Showcase.Bounds(model, stand);
            var view = Showcase.Whole(model, stand);
            var foot = new Vector3(view.Target.X, low.Y, view.Target.Z);
            var middle = view.Project(foot).Y;
            return new(stand, foot, new((high.X - low.X) / view.Size / 2, middle - view.Project(foot with { Y = high.Y }).Y),
                view.Project(foot with { Z = high.Z }).Y - middle);
        }
    }
}
