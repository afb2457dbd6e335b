using SkiaSharp;

namespace Starveil.Entrances;

/// <summary>Finds the open water, and keeps the places that are taken.</summary>
internal sealed partial class Easel
{
    private SKPictureRecorder? m_Recorder;
    private SKCanvas? m_Picture, m_Land;
    private float? m_Waterline;

    /// <summary>The places of animals and things, including those that are painted later.</summary>
    public Taken Taken { get; } = new();

    /// <summary>Starts to record everything that is painted, so that <see cref="FindWater"/> knows what covers the water.</summary>
    public void RecordLand()
    {
        (m_Picture, m_Recorder) = (canvas, new SKPictureRecorder());
        m_Land = m_Recorder.BeginRecording(new SKRect(0, 0, WIDTH, HEIGHT));
        var both = new SKNWayCanvas((int)WIDTH, (int)HEIGHT);
        both.AddCanvas(m_Picture);
        both.AddCanvas(m_Land);
        canvas = both;
    }

    /// <summary>Call this after painting water: removes what the water covers from the recording. Disposes the path.</summary>
    public void Flood(SKPath area)
    {
        m_Waterline = MathF.Min(m_Waterline ?? HEIGHT, area.Bounds.Top);
        using var erased = new SKPaint { BlendMode = SKBlendMode.Clear };
        m_Land?.DrawPath(area, erased);
        area.Dispose();
    }

    /// <summary>Ends the recording and returns the open water, or null if there is no water in the picture.</summary>
    public OpenWater? FindWater()
    {
        if (m_Recorder == null || m_Picture == null) return null;
        using var land = m_Recorder.EndRecording();
        canvas.Dispose();
        m_Recorder.Dispose();
        (canvas, m_Recorder, m_Land) = (m_Picture, null, null);
        return m_Waterline is { } line ? new OpenWater(land, line) : null;
    }
}
