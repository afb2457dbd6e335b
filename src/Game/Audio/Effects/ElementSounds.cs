/*
 * Holds the sounds of particular board elements as static fields, or as lists with one effect per
 * hit. The drawings run only when an effect is rendered. The field's name reaches the effect
 * through CallerMemberName and feeds the seed of its random generator, so renaming a field also
 * changes its random details. Small private helpers at the end draw figures such as chirps, wing
 * beats and clicking tumblers, and take a start time so that a drawing can place them among its
 * other layers.
 */
using System.Runtime.CompilerServices;
using Starveil.Audio.Synth;
using static Starveil.Audio.Rank;

namespace Starveil.Audio;

/// <summary>What single board elements say beyond the breaking of their material.</summary>
public static class ElementSounds
{
    // A stone's own chime, quiet beside the match sound.
    public static readonly Effect Sapphire = Gem("Bb4", 0.4, 0.5);
    /// <summary>
    /// Only note, hardness and ring set the stones apart. Diamond has the highest note and the
    /// longest ring, 1.1 against 0.5 or less for the others made by Gem.
    /// </summary>
    public static readonly Effect Emerald = Gem("Eb5", 0.1, 0.5);
    public static readonly Effect Topaz = Gem("G5", 0.4, 0.4);
    public static readonly Effect Ruby = Gem("Bb5", 0.8, 0.4);
    public static readonly Effect Diamond = Gem("Eb6", 0.5, 1.1);
    /// <summary>
    /// Built without Gem, because it needs a hum that climbs from G5 to Bb5 behind the strike. Its
    /// rank is PLAY, so it comes out 6 decibels louder than the stones above.
    /// </summary>
    public static readonly Effect Alexandrite = new(PLAY, s =>
    {
        s.Strike(Timbre.Crystal, "G5", 0, 0.7, 0.4, 0.4);
        s.Hum(0.4, Pitch.Hz("G5"), Pitch.Hz("Bb5"), 0.02, 0.5, 0.1, 0.15);
    });

    public static readonly Effect GiftBox = new(PLAY, s =>
    {
        s.Burst(0.07, 1200, 800, 0, 0.6);
        s.Rustle(0.2, 1500, 150, 0, 0.7, peak: 0.05);
        // The knock comes at 0.07 seconds, just as the burst ends, so the two are heard one after
        // the other.
        s.Strike(Timbre.Wood, 460 + 40 * s.Variant, 0.07, 0.6);
    }, variants: 3);

    public static readonly Effect ColourGift = new(PLAY, s =>
    {
        s.Wind(0.16, 700, 1700, 0, 0.4, 0.2);
        s.Run(Timbre.Celesta, "Bb5 Eb6", 0.1, 0, 0.8, ring: 0.5);
    });

    /// <summary>
    /// The variant sets the number of wing beats: 4, 5 or 6.
    /// </summary>
    public static readonly Effect Petal = new(DETAIL, s => Wings(s, 0, 4 + s.Variant, 0.8), variants: 3);
    public static readonly Effect Bouquet = new(PLAY, s =>
    {
        s.Rustle(0.35, 1100, 130, 0, 1, 0.02, 0.05);
        s.Wind(0.3, 500, 900, 0, 0.5, 0.05);
    }, variants: 3);

    public static readonly Effect PearlBox = new(PLAY, s =>
    {
        // The gaps shrink from 0.11 to 0.07 and 0.04 seconds while the gain is divided by 1, 2, 3
        // and 4, like a lid that bounces until it lies still.
        foreach (var (i, at) in new[] { 0, 0.11, 0.18, 0.22 }.Index())
        {
            s.Strike(Timbre.Wood, 620 + 60 * s.Variant, at, 0.8 / (i + 1), 0.5);
            s.Strike(Timbre.Porcelain, 1350, at, 0.4 / (i + 1), 0.4, 0.5);
        }
    }, variants: 3);

    public static readonly Effect LetterBox = new(PLAY, s =>
    {
        s.Strike(Timbre.Metal, 520, 0, 0.6, 0.3, 0.2);
        s.Strike(Timbre.Metal, 470, 0.09, 0.5, 0.3, 0.2);
        s.Strike(Timbre.Bell, "Bb5", 0.14, 0.6, 0.4, 0.4);
    });

    public static readonly Effect Egg = new(PLAY, s =>
    {
        s.Strike(Timbre.Porcelain, 900, 0, 0.9, 0.3, 1.3);
        for (var turn = 0; turn < 8; turn++)
        {
            // The shell rocks to rest: the gain falls from 0.4 to 0.12 over eight turns while the
            // sound moves from left of the middle to the right. The gain would reach zero at an
            // eleventh turn, so more turns need a smaller decrement.
            s.Strike(Timbre.Porcelain, 400 + 25 * (turn % 3), 0.07 + 0.05 * turn, 0.4 - 0.04 * turn, 0.2, 1.3, turn * 0.1 - 0.3);
        }
    });

    public static readonly Effect Perfume = new(PLAY, s =>
    {
        // The drawing does not read the variant, so its two versions get their difference from the
        // seed. The wind starts at 0.08, once the cork's hum of 0.06 seconds is over.
        Cork(s, 0, 620);
        s.Wind(0.35, 2100, 1500, 0.08, 0.4, 0.12, 0.7);
    }, variants: 2);

    public static readonly Effect VaseWobble = new(PLAY, s =>
    {
        // The gaps shrink from 0.16 to 0.05 seconds and the gain falls from 0.9 to 0.25, as a
        // wobble does when it settles. Even and odd strikes alternate in pitch and side, which
        // makes the vase tip to and fro.
        foreach (var (i, at) in new[] { 0, 0.16, 0.29, 0.39, 0.46, 0.51 }.Index())
        {
            s.Strike(Timbre.Porcelain, i % 2 == 0 ? 560 : 640, at, 0.9 - 0.13 * i, 0.3, 1.2, i % 2 * 0.5 - 0.25);
        }
    });

    public static readonly Effect VaseCrash = new(PLAY, s =>
    {
        s.Thud(180, 0.1, 0, 0.7);
        s.Strike(Timbre.Porcelain, 520, 0, 1, 0.7, 1.3);
        s.Scatter(Timbre.Porcelain, 20, 700, 2300, 0.45, 0.02, 0.6, 1);
    });

    public static readonly Effect LionYawn = new(PLAY, s =>
    {
        // The power of 0.7 moves the top of the curve forward: the voice climbs from 95 to 165 Hz
        // at about 0.37 of its length and then sinks slowly back to 95.
        var throat = Tone.Glide(0.75, x => 95 + 70 * Math.Sin(Math.PI * Math.Pow(x, 0.7)), Shapes.Swell(0.35), 0.85);
        // Both frequencies peak halfway, at 710 and 1400 Hz, later than the pitch does. The mouth
        // thus keeps opening while the voice already falls, which makes it a yawn.
        s.Mix.Add(0, Tone.Through(throat, 3, x => 330 + 380 * Math.Sin(Math.PI * x), x => 900 + 500 * Math.Sin(Math.PI * x)), 0.9);
        s.Wind(0.7, 500, 1000, 0.05, 0.25, 0.5);
    });

    public static readonly Effect Lion = new(PLAY, s =>
    {
        s.Strike(Timbre.Metal, 260, 0, 1, 0.35, 0.8);
        s.Thud(120, 0.12, 0, 0.7);
    }, variants: 2);

    public static readonly Effect Safe = new(PLAY, s =>
    {
        s.Strike(Timbre.Metal, 230 + 20 * s.Variant, 0, 0.9, 0.3, 0.6);
        s.Thud(105, 0.14, 0, 0.8);
        Tumblers(s, 0.12, 4);
    }, variants: 2);

    public static readonly Effect SafeOpen = new(REWARD, s =>
    {
        // Five tumblers take until 0.22 seconds, so the lock has finished clicking when the door
        // gives way at 0.3. The later layers keep that order: air at 0.36, bells at 0.5.
        Tumblers(s, 0, 5);
        s.Strike(Timbre.Metal, 210, 0.3, 0.9, 0.3, 1);
        s.Thud(95, 0.25, 0.3, 0.9);
        s.Wind(0.5, 250, 700, 0.36, 0.3, 0.4);
        s.Run(Timbre.Bell, "Eb5 Bb5", 0.1, 0.5, 0.45, 0.3, 0.5);
    });

    public static readonly Effect Songbird = new(PLAY, s =>
    {
        Chirp(s, 0, Pitch.Step(3 + s.Variant));
        Wings(s, 0.12, 5, 0.35);
    }, variants: 3);

    public static readonly Effect BirdHouse = new(PLAY, s =>
    {
        s.Strike(Timbre.Wood, 420, 0, 0.9, 0.4);
        s.Strike(Timbre.Wood, 420, 0.1, 0.7, 0.4);
        // The bird answers after the two knocks at 0 and 0.1, and its wings start together with
        // its call.
        Chirp(s, 0.2, Pitch.Step(4));
        Wings(s, 0.2, 10, 0.4);
    });

    public static readonly Effect Chain = new(PLAY, s =>
    {
        for (var link = 0; link < 6; link++)
        {
            // Pitches cycle through three values so that neighbouring links differ, and the
            // variant shifts them by 30 Hz. The gain falls from 0.7 to 0.4 along the six links.
            // The wood strike below shares the time of each link and gives it body.
            s.Strike(Timbre.Metal, 760 + 50 * (link % 3) + 30 * s.Variant, link * 0.055, 0.7 - 0.06 * link, 0.4, 0.16, link * 0.1 - 0.3);
            s.Strike(Timbre.Wood, 300, link * 0.055, 0.3, 0.4, 0.5);
        }
    }, variants: 3);

    public static readonly Effect PiggyBank = new(PLAY, s =>
    {
        s.Strike(Timbre.Clay, 410, 0, 1, 0.6);
        s.Scatter(Timbre.Clay, 9, 550, 1300, 0.2, 0.02, 0.5);
        // The squeal starts just after the crack, and the coins wait until 0.14 so that they do
        // not cover it.
        Oink(s, 0.03);
        s.Scatter(Timbre.Coin, 9, 900, 1600, 0.4, 0.14, 0.45, 0.5);
    });

    public static readonly Effect JackpotPig = new(REWARD, s =>
    {
        // The purr lasts exactly until the thud and the coins start at 0.5. Change its length and
        // those start times have to move with it.
        var purr = Tone.Glide(0.5, _ => 78, Shapes.Swell(0.8), 0.8);
        // Makes the steady 78 Hz tone flutter 24 times a second between 0.2 and 1, which is 12
        // beats in this half second.
        for (var i = 0; i < purr.Length; i++) purr[i] *= (float)(0.6 + 0.4 * Math.Sin(2 * Math.PI * 24 * i / Units.RATE));
        s.Mix.Add(0, Tone.Through(purr, 1.5, _ => 320, _ => 700), 0.5);
        s.Thud(150, 0.2, 0.5, 0.8);
        s.Scatter(Timbre.Coin, 46, 800, 1800, 1.4, 0.5, 0.5, 0.6);
        s.Run(Timbre.Bell, "Eb5 Bb5 G5 Eb6", 0.12, 0.6, 0.5, 0.35, 0.6);
    });

    public static readonly Effect CurtainGem = new(DETAIL, s =>
    {
        s.Wind(0.14, 700, 400, 0, 0.7, 0.2);
        s.Strike(Timbre.Crystal, Pitch.Step(s.Variant), 0, 0.6, 0.2, 0.25);
    }, variants: 4);

    public static readonly Effect CurtainOpen = new(REWARD, s =>
    {
        for (var ring = 0; ring < 9; ring++)
        {
            // The square term brings the rings closer together: the first gap is 0.048 seconds,
            // the last 0.026, and the ninth ring sounds at 0.34, right before the harp at 0.35.
            // From about the sixteenth ring on, the formula would run backwards in time.
            s.Strike(Timbre.Coin, 850 + 40 * (ring % 4), 0.04 + 0.05 * ring - 0.0016 * ring * ring, 0.4, 0.4, 0.4, ring * 0.12 - 0.5);
        }
        s.Wind(0.7, 500, 1000, 0, 0.7, 0.45, 0.7);
        s.Harp("Eb4 Bb4 Eb5 Bb5", 0.06, 0.35, 0.4);
    });

    public static readonly Effect WeddingRing = new(DETAIL, s => s.Strike(Timbre.Coin, Pitch.Step(5), 0, 1, 0.3, 0.9));
    public static readonly Effect WeddingRings = new(REWARD, s =>
    {
        s.Run(Timbre.Bell, "Bb5 G5 Eb6", 0.12, 0, 0.6, 0.3, 0.7);
        s.Harp("Eb4 Bb4 Eb5", 0.06, 0, 0.4);
    });

    public static readonly Effect MagicVault = new(REWARD, s =>
    {
        s.Thud(85, 0.35, 0, 1);
        s.Strike(Timbre.Metal, 190, 0, 0.7, 0.25, 1);
        Tumblers(s, 0.12, 3);
        // The choir enters at 0.25, after the last of the three tumblers at 0.23.
        Choir(s, 0.25, "Eb4 G4 Bb4 F5");
    });

    /// <summary>One for each hit, every one higher than the last.</summary>
    public static readonly IReadOnlyList<Effect> Crown = OnePerHit(6, (s, hit) =>
    {
        // Hits count from 0, so the six hits climb from step -2 to step 3. The coin below keeps
        // one pitch, and only the bell tells the hits apart.
        s.Strike(Timbre.Bell, Pitch.Step(hit - 2), 0, 0.9, 0.4, 0.5);
        s.Strike(Timbre.Coin, 1150, 0, 0.15, 0.5, 0.3);
    });

    public static readonly Effect Turquoise = new(PLAY, s =>
    {
        s.Strike(Timbre.Stone, 850 + 90 * s.Variant, 0, 0.9);
        s.Strike(Timbre.Glass, 1100 + 100 * s.Variant, 0.002, 0.5, 0.4, 0.35);
        s.Strike(Timbre.Stone, 980, 0.08, 0.35);
    }, variants: 3);

    public static readonly Effect Breeze = new(STRONG, s =>
    {
        Cork(s, 0, 480);
        s.Wind(0.9, 350, 1100, 0.05, 1, 0.25, 0.8, -0.7);
        s.Wind(0.9, 420, 1300, 0.05, 1, 0.3, 0.8, 0.7);
    });

    public static readonly Effect MarbleBump = new(DETAIL, s => s.Strike(Timbre.Stone, 700 + 60 * s.Variant, 0, 1, 0.5), variants: 3);
    public static readonly Effect Hedge = new(PLAY, s =>
    {
        foreach (var at in new[] { 0, 0.11 })
        {
            s.Strike(Timbre.Metal, 1050, at, 0.35, 0.5, 0.12);
            s.Burst(0.06, 1700, 1100, at, 0.4);
            s.Rustle(0.14, 1500, 190, at + 0.02, 0.8, 0.008, 0.1);
        }
    }, variants: 2);

    public static readonly Effect Coin = new(PLAY, s => s.Strike(Timbre.Coin, Pitch.Step(s.Variant + 1), 0, 1, 0.5, 1), variants: 4);

    /// <summary>One for each hit, every one higher than the last.</summary>
    public static readonly IReadOnlyList<Effect> TeaPot = OnePerHit(5, (s, hit) =>
    {
        // The five hits run from step -3 to step 1. Pressure builds as well: from the first hit to
        // the last, the hum grows from 0.28 to 0.48 seconds and the steam's gain from 0.12 to
        // 0.36.
        var hz = Pitch.Step(hit - 3);
        s.Strike(Timbre.Porcelain, 520, 0, 0.7, 0.3);
        s.Hum(0.28 + 0.05 * hit, hz * 0.9, hz, 0.03, 0.35 + 0.05 * hit, 0.15, 0.6);
        s.Wind(0.3 + 0.05 * hit, 900, 1500, 0.03, 0.12 + 0.06 * hit, 0.6, 1.2);
    });

    public static readonly Effect TeaPotPour = new(STRONG, s =>
    {
        s.Wind(0.8, 900, 500, 0, 0.7, 0.15, 0.7);
        for (var drop = 0; drop < 26; drop++)
        {
            // Drops take their pitch, gain and side from the sketch's own generator, so a
            // rendering can be repeated. Another random call in between would shift the values of
            // the drops after it. Pitches start between 380 and 1180 Hz and slide up by 1.6, as
            // bubbles do.
            var hz = 380 + 800 * s.Chance.NextDouble();
            s.Hum(0.05, hz, hz * 1.6, 0.03 + 0.7 * drop / 26, 0.45 * s.Chance.NextDouble(), 0, 0.2, s.Chance.NextDouble() - 0.5);
        }
        s.Thud(150, 0.15, 0, 0.5);
    });

    public static readonly Effect BrickWall = new(STRONG, s =>
    {
        for (var brick = 0; brick < 5; brick++)
        {
            // Five bricks land from left to right, 0.09 seconds apart, each a little higher and
            // softer than the one before: 120 Hz at gain 0.8 first, 152 Hz at 0.4 last.
            s.Thud(120 + 8 * brick, 0.12, brick * 0.09, 0.8 - 0.1 * brick, brick * 0.3 - 0.6);
            s.Scatter(Timbre.Stone, 7, 300, 1000, 0.2, brick * 0.09, 0.6);
        }
        s.Burst(0.5, 700, 300, 0, 0.35, 4);
    });

    public static readonly Effect SweetJar = new(PLAY, s =>
    {
        s.Strike(Timbre.Glass, 780, 0, 0.6, 0.3, 0.4);
        s.Rustle(0.25, 1700, 70, 0.06, 0.8, 0.006, 0.3);
        s.Scatter(Timbre.Porcelain, 4, 900, 1300, 0.2, 0.08, 0.3, 0.5);
    }, variants: 3);

    public static readonly Effect HeavyPearl = new(STRONG, s =>
    {
        // The rolling swells towards its end at 0.6 seconds, and the impact at 0.58 cuts in just
        // before it, so no silence separates the two.
        s.Mix.Add(0, Air.Sweep(s.Chance, 0.6, 130, 260, Shapes.Swell(0.85), 1.5), 0.9, -0.3);
        s.Rustle(0.6, 300, 40, 0, 0.4, 0.04, 0.8);
        s.Thud(140, 0.3, 0.58, 1);
        s.Scatter(Timbre.Wood, 9, 330, 800, 0.3, 0.58, 0.8);
    });

    public static readonly Effect Lamp = new(DETAIL, s =>
    {
        // The two variants are a high and a low click, 1150 and 900 Hz, not small variations of
        // one sound.
        s.Strike(Timbre.Wood, s.Variant == 0 ? 1150 : 900, 0, 1, 0.6, 0.5);
        s.Strike(Timbre.Metal, 1500, 0.004, 0.2, 0.5, 0.08);
    }, variants: 2);

    public static readonly Effect LampPop = new(PLAY, s =>
    {
        s.Hum(0.05, 500, 180, 0, 1, 0.2, 0.1);
        s.Scatter(Timbre.Glass, 9, 1500, 3300, 0.22, 0.01, 0.4, 0.4);
    });

    /// <summary>
    /// Takes the field's name as the default and passes it on explicitly. Left to its own default,
    /// Effect would see the name of this method, and the stones would share one name and one seed.
    /// </summary>
    private static Effect Gem(string note, double hardness, double ring, [CallerMemberName] string name = "") =>
        new(DETAIL, s => s.Strike(Timbre.Crystal, note, 0, 1, hardness, ring), name: $"Gem-{name}");

    /// <summary>
    /// Builds the effects for hits 0 to hits - 1, so a hit is also its index in the list. Names
    /// count from 1, for example Crown-hit-1 to Crown-hit-6, and give each hit its own seed.
    /// </summary>
    private static Effect[] OnePerHit(int hits, Action<Sketch, int> draw, [CallerMemberName] string name = "") =>
        [.. Enumerable.Range(0, hits).Select(hit => new Effect(PLAY, s => draw(s, hit), name: $"{name}-hit-{hit + 1}"))];

    /// <summary>
    /// A hum that leaps up an octave to the given pitch within 0.06 seconds, with a puff of air
    /// 0.01 seconds after it starts.
    /// </summary>
    private static void Cork(Sketch s, double at, double hz)
    {
        s.Hum(0.06, hz * 0.5, hz, at, 0.9, 0.15, 0.3);
        s.Burst(0.03, 1200, 800, at + 0.01, 0.3);
    }

    /// <summary>
    /// Clicks 0.055 seconds apart that alternate between 880 and 950 Hz. The last one starts at at
    /// + (count - 1) * 0.055, which callers need for placing what follows.
    /// </summary>
    private static void Tumblers(Sketch s, double at, int count)
    {
        for (var i = 0; i < count; i++) s.Strike(Timbre.Metal, 880 + 70 * (i % 2), at + i * 0.055, 0.3, 0.4, 0.1);
    }

    /// <summary>
    /// Two short slides, one up and one down, with a gap of 0.01 seconds. Both are multiples of the
    /// given pitch, so the call keeps its shape at any height.
    /// </summary>
    private static void Chirp(Sketch s, double at, double hz)
    {
        s.Hum(0.07, hz * 1.2, hz * 1.9, at, 0.6, 0.05, 0.15);
        s.Hum(0.09, hz * 2, hz * 1.4, at + 0.08, 0.6, 0.05, 0.3);
    }

    private static void Wings(Sketch s, double at, int beats, double gain)
    {
        for (var i = 0; i < beats; i++)
        {
            // Beats fade and drift to the right. Four beats have 1, 0.85, 0.7 and 0.55 of the
            // gain, at -0.4, -0.15, 0.1 and 0.35. The factor 1.0 is needed: i / beats on whole
            // numbers would be 0 and leave the wings on one side.
            s.Wind(0.05, 800, 500, at + i * 0.045, gain * (1 - 0.6 * i / beats), 0.12, 0.8, i * 1.0 / beats - 0.4);
        }
    }

    private static void Oink(Sketch s, double at)
    {
        // The pitch rises from 210 to 300 Hz in the first third, then falls to about 120 near the
        // end, because 1.6 half waves take the sine below zero.
        var snout = Tone.Glide(0.16, x => 210 + 90 * Math.Sin(Math.PI * x * 1.6), Shapes.Swell(0.4), 0.85);
        s.Mix.Add(at, Tone.Through(snout, 4, x => 500 + 200 * x, _ => 1500), 0.45);
    }

    /// <summary>
    /// Sings the notes together as one chord. They must be separated by single spaces, since Split
    /// would turn a double one into an empty note.
    /// </summary>
    private static void Choir(Sketch s, double at, string notes)
    {
        foreach (var (i, note) in notes.Split(' ').Index())
        {
            var voice = Tone.Glide(1.3, _ => Pitch.Hz(note), Shapes.Swell(0.35), 0.75);
            // Spreads four voices from -0.6 to 0.6. A fifth would land at 1 and a sixth beyond it,
            // so a larger chord needs a narrower spacing.
            s.Mix.Add(at, Tone.Through(voice, 4, _ => 650, _ => 1080), 0.3, i * 0.4 - 0.6);
        }
        s.Wind(1.2, 700, 1100, at, 0.2, 0.35);
    }
}
