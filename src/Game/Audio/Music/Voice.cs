using Starveil.Audio.Synth;

namespace Starveil.Audio.Music;

/// <summary>Plays a note: its pitch, the seconds until it is let go, and how hard it is touched, from 0 to 1.</summary>
public delegate Span<float> Instrument(double hz, double seconds, double touch);

/// <summary>An instrument at its place in the room.</summary>
/// <param name="Room">How far back it stands.</param>
public sealed record Voice(Instrument Play, double Gain, double Pan, double Room)
{
    public static readonly Voice Piano = new(FeltPiano.Note, 1, -0.1, 0.22);
    public static readonly Voice LeftHand = new(FeltPiano.Note, 0.85, -0.2, 0.22);
    public static readonly Voice Celesta = new((hz, _, touch) => Timbre.Celesta.Strike(hz, 0.2 + 0.4 * touch), 0.85, 0.25, 0.3);
    public static readonly Voice MusicBox = new((hz, _, touch) => Timbre.MusicBox.Strike(hz, 0.5 + 0.3 * touch), 0.75, 0.35, 0.4);
    public static readonly Voice Kalimba = new((hz, _, touch) => Timbre.Kalimba.Strike(hz, 0.3 + 0.4 * touch), 0.55, -0.35, 0.2);
    public static readonly Voice Harp = new((hz, seconds, _) => Pluck.String(hz, Math.Min(seconds + 0.6, 4), 0.35), 0.35, 0.35, 0.25);
    public static readonly Voice Bass = new((hz, seconds, _) => Pluck.String(hz, seconds + 0.15, 0.75), 0.42, 0, 0.08);
    public static readonly Voice Strings =
        new((hz, seconds, touch) => Pad.Strings(new Random((int)(hz * 10)), hz, seconds, 2.5 + 2.5 * touch), 0.13, 0.1, 0.35);
    public static readonly Voice Glasses = new((hz, seconds, _) => Pad.Glasses(new Random((int)(hz * 10)), hz, seconds), 0.10, -0.1, 0.45);
    public static readonly Voice Clockwork = new((hz, _, touch) => Timbre.Wood.Strike(hz * 3.6, touch), 0.75, 0.5, 0.15);
    public static readonly Voice Brush = new((hz, _, _) => Air.Sweep(new Random((int)hz), 0.09, 1900, 1300, Shapes.Fade(5), 0.6), 0.45, -0.5, 0.15);
}
