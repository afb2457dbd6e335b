namespace Starveil.Audio.Synth;

/// <summary>
/// A room: the sound is smeared by short all-passes and then circles through eight delays that feed each other.
/// Each round loses some level and, faster, its treble. The delays sway a little, so that no tone stands in the room.
/// </summary>
public sealed class Reverb
{
    private const int Lines = 8;
    private const double Sway = 7;

    private readonly Line[] m_Lines = new Line[Lines];
    private readonly Smear[] m_Left = [new(113), new(229), new(379), new(557)];
    private readonly Smear[] m_Right = [new(136), new(252), new(402), new(580)];
    private readonly double m_Seconds;
    private readonly double m_Treble;

    /// <param name="seconds">Until the room is silent again.</param>
    /// <param name="size">Distance of the walls; 1 is a parlour.</param>
    /// <param name="treble">What velvet leaves of the treble in each round, 0 to 1.</param>
    public Reverb(double seconds, double size = 1, double treble = 0.6)
    {
        m_Seconds = seconds;
        m_Treble = treble;
        int[] lengths = [1553, 1847, 2179, 2531, 2887, 3251, 3617, 3989];
        for (var i = 0; i < Lines; i++) m_Lines[i] = new Line((int)(lengths[i] * size), seconds);
    }

    /// <summary>Adds the room's answer to what is sent into it. It may end later, and at the start of a loop its end is still heard.</summary>
    public void Answer(Stereo sent, Stereo heard, double gain, bool loops)
    {
        // The sway ends where it began, for the sake of loops.
        var turn = 2 * Math.PI * Math.Ceiling(heard.Seconds / 3) / heard.Length;
        for (var i = loops ? -Math.Min(sent.Length, Units.Samples(1.5 * m_Seconds)) : 0; i < heard.Length; i++)
        {
            if (i % 32 == 0)
            {
                for (var line = 0; line < Lines; line++) m_Lines[line].Offset = Sway * (1 + Math.Sin(turn * i * (1 + line % 3) + line));
            }
            var at = i < 0 ? i + sent.Length : i;
            var (left, right) = at < sent.Length ? Next(sent.Left[at], sent.Right[at]) : Next(0, 0);
            if (i < 0) continue;
            heard.Left[i] += (float)(left * gain);
            heard.Right[i] += (float)(right * gain);
        }
    }

    private (double Left, double Right) Next(double left, double right)
    {
        foreach (var smear in m_Left) left = smear.Next(left);
        foreach (var smear in m_Right) right = smear.Next(right);

        Span<double> heard = stackalloc double[Lines];
        var sum = 0.0;
        for (var i = 0; i < Lines; i++) sum += heard[i] = m_Lines[i].Read(m_Treble);
        for (var i = 0; i < Lines; i++) m_Lines[i].Write(heard[i] - sum / 4 + (i % 2 == 0 ? left : right) * 0.5);
        return (heard[0] - heard[2] + heard[4] - heard[6], heard[1] - heard[3] + heard[5] - heard[7]);
    }

    /// <summary>One way through the room and back.</summary>
    private sealed class Line(int length, double seconds)
    {
        private readonly float[] m_Samples = new float[length];
        private readonly double m_Loss = Math.Pow(Units.Decay(seconds), length);
        private double m_Dull;
        private int m_At;

        /// <summary>By how many samples the way is shorter now.</summary>
        public double Offset { get; set; }

        public double Read(double treble)
        {
            var whole = (int)Offset;
            var (before, after) = (m_Samples[(m_At + whole) % length], m_Samples[(m_At + whole + 1) % length]);
            m_Dull += (before + (after - before) * (Offset - whole) - m_Dull) * treble;
            return m_Dull * m_Loss;
        }

        public void Write(double sample)
        {
            m_Samples[m_At] = (float)sample;
            if (++m_At == length) m_At = 0;
        }
    }

    /// <summary>Spreads a sound over time without changing its colour.</summary>
    private sealed class Smear(int length)
    {
        private readonly float[] m_Samples = new float[length];
        private int m_At;

        public double Next(double input)
        {
            var old = m_Samples[m_At];
            var kept = input + old * 0.6;
            m_Samples[m_At] = (float)kept;
            if (++m_At == length) m_At = 0;
            return old - kept * 0.6;
        }
    }
}
