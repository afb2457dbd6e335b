namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>
    /// The board's only source of chance: a subtractive generator with a table of 55 entries. Client and server draw the same
    /// numbers in the same order, so every method draws a fixed number of steps, and all arithmetic wraps at 32 bits.
    /// </summary>
    public sealed class VelkRandom : Random
    {
        /// <summary>One drawn value and the bound it was drawn with.</summary>
        public sealed class EntryValues
        {
            public int maxVal;
            public int generated;
        }

        private const int MBIG = int.MaxValue;
        private const int MSEED = 161803398;
        private const int LastEntry = 55;

        private readonly int[] m_SeedArray = new int[LastEntry + 1];
        private int m_Inext;
        private int m_Inextp;

        public int m_Seed { get; private set; }

        /// <summary>A log of drawn values that a caller may attach.</summary>
        public List<EntryValues> m_GeneratedValues { get; private set; } = [];

        /// <summary>Expected values that a caller may attach.</summary>
        public List<EntryValues> m_ValuesToCheck { get; set; } = [];

        public VelkRandom() : this(Environment.TickCount) { }

        public VelkRandom(int seed) => Seed(seed);

        public void Seed(int seed)
        {
            unchecked
            {
                m_GeneratedValues = [];
                m_Seed = seed;
                var mj = MSEED - (seed == int.MinValue ? int.MaxValue : Math.Abs(seed));
                m_SeedArray[LastEntry] = mj;
                var mk = 1;
                for (var i = 1; i < LastEntry; i++)
                {
                    var ii = 21 * i % LastEntry;
                    m_SeedArray[ii] = mk;
                    mk = Wrap(mj - mk);
                    mj = m_SeedArray[ii];
                }
                for (var round = 0; round < 4; round++)
                {
                    for (var i = 1; i <= LastEntry; i++) m_SeedArray[i] = Wrap(m_SeedArray[i] - m_SeedArray[1 + (i + 30) % LastEntry]);
                }
                m_Inext = 0;
                m_Inextp = 21;
            }
        }

        /// <summary>Advances the generator by one step.</summary>
        public int InternalSample()
        {
            m_Inext = Following(m_Inext);
            m_Inextp = Following(m_Inextp);
            return m_SeedArray[m_Inext] = Difference(m_Inext, m_Inextp);
        }

        /// <summary>The value that the next step will give.</summary>
        public int PeekNext() => Difference(Following(m_Inext), Following(m_Inextp));

        public override int Next() => InternalSample();

        public override int Next(int maxValue) => Next(0, maxValue);

        public override int Next(int minValue, int maxValue)
        {
            if (minValue > maxValue)
            {
                throw new ArgumentOutOfRangeException(nameof(minValue), minValue, $"The smallest value is above the largest, {maxValue}.");
            }
            var range = (long)maxValue - minValue;
            var result = range <= int.MaxValue
                ? (int)(Sample() * range) + minValue
                : (int)Math.Floor(GetSampleForLargeRange() * range + minValue);
            return result == maxValue ? minValue : result;
        }

        public override double NextDouble() => Sample();

        public override void NextBytes(byte[] buffer)
        {
            ArgumentNullException.ThrowIfNull(buffer);
            for (var i = 0; i < buffer.Length; i++) buffer[i] = unchecked((byte)InternalSample());
        }

        protected override double Sample() => InternalSample() * (1.0 / MBIG);

        /// <summary>A sample fine enough for ranges beyond 31 bits, from two steps.</summary>
        public double GetSampleForLargeRange()
        {
            var sample = InternalSample();
            if (InternalSample() % 2 == 0) sample = -sample;
            return (sample + 2147483646.0) / 4294967293.0;
        }

        private int Difference(int inext, int inextp)
        {
            var difference = unchecked(m_SeedArray[inext] - m_SeedArray[inextp]);
            return difference == MBIG ? MBIG - 1 : Wrap(difference);
        }

        private static int Wrap(int value) => value < 0 ? unchecked(value + MBIG) : value;

        private static int Following(int index) => index == LastEntry ? 1 : index + 1;
    }
}
