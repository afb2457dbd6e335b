/*
 * Draws the sounds of play on the board as a table of effects, found by their sound id. Building
 * the table renders nothing: an entry only keeps its drawing, and Effect.Render runs it later on a
 * fresh Sketch with the step, the variant and a random generator seeded from the effect's name. A
 * drawing adds its layers to the sketch's mix, directly or through the private helpers below. The
 * rank decides room and final loudness afterwards, so the gains in a drawing only balance its
 * layers against each other.
 */
using Starveil.Audio.Synth;
using static Starveil.Audio.AudioManager.SoundEffectId;
using static Starveil.Audio.Rank;

namespace Starveil.Audio;

/// <summary>Moves, matches and boosters.</summary>
public static class BoardSounds
{
    public static readonly Effect[] All =
    [
        new(GAMEPLAY_MATCH, PLAY, s =>
        {
            // A stone bursts: a soft pop, its note, a second note below it and a few splinters. A cascade climbs the scale.
            s.Thud(300, 0.07, 0, 0.5);
            // The step of the cascade moves the three notes together. At step 0 the lower note is
            // -2, -3 or -2 for variants 0, 1 and 2, and the upper one 2, 3 or 4, so Pitch.Step has
            // to accept negative steps.
            s.Strike(Timbre.Crystal, Pitch.Step(s.Step), 0, 1, 0.6, 0.62, -0.1);
            s.Strike(Timbre.Crystal, Pitch.Step(s.Step - 2 - s.Variant % 2), 0.004, 0.42, 0.35, 0.5, 0.25);
            s.Strike(Timbre.MusicBox, Pitch.Step(s.Step + 2 + s.Variant), 0.045, 0.13, 0.3, 0.3, 0.4);
            s.Scatter(Timbre.Glass, 4, 1900, 3400, 0.12, 0.02, 0.12, 0.3);
        }, variants: 3, steps: 8),
        new(GAMEPLAY_SWITCH, TOUCH, s =>
        {
            // Four variants share three starting notes: variants 0 and 3 both begin on step 0 and
            // differ in their seed. The second strike answers two steps higher.
            s.Strike(Timbre.Crystal, Pitch.Step(s.Variant % 3), 0, 0.7, 0.3, 0.16, -0.2);
            s.Strike(Timbre.Crystal, Pitch.Step(s.Variant % 3 + 2), 0.12, 0.45, 0.3, 0.14, 0.2);
            s.Wind(0.16, 500, 1100, 0, 0.3);
        }, variants: 4),
        new(GAMEPLAY_SWITCH_BACK, TOUCH, s =>
        {
            s.Strike(Timbre.Crystal, "Bb4", 0, 0.6, 0.2, 0.2, 0.2);
            s.Strike(Timbre.Wood, "Eb4", 0.09, 0.8, 0.2, 1, -0.1);
            s.Wind(0.14, 1000, 450, 0, 0.3);
        }),
        new(GAMEPLAY_DIAGONAL_PIECE_FALL, DETAIL, s =>
        {
            s.Strike(Timbre.Crystal, Pitch.Step(s.Variant - 2), 0, 0.5, 0.2, 0.09);
            s.Wind(0.09, 700, 500, 0, 0.3);
        }, variants: 4),
        new(GAMEPLAY_BLOCKER_CLICK, TOUCH, s =>
        {
            s.Strike(Timbre.Wood, 240 + 25 * s.Variant, 0, 1, 0.25);
            s.Thud(130, 0.07, 0, 0.5);
        }, variants: 3),

        new(GAMEPLAY_BOOSTER_CREATION, PLAY, s =>
        {
            s.Run(Timbre.Crystal, "Eb5 Bb5 Eb6", 0.05, 0, 0.7, ring: 0.6);
            s.Strike(Timbre.Bell, "Bb5", 0.14, 0.5, 0.4, 0.5);
            s.Thud(240, 0.09, 0, 0.5);
            s.Glints(5, 0.3, 0.15, 0.14);
        }),
        new(GAMEPLAY_ROCKET, STRONG, s =>
        {
            s.Thud(210, 0.14, 0, 0.8);
            s.Strike(Timbre.Kalimba, "Eb4", 0, 0.5, 0.5, 0.6);
            s.Strike(Timbre.Crystal, "Bb5", 0.03, 0.3, 0.3, 0.5);
            Silk(s, 0, 0.75);
        }, variants: 3),
        new(GAMEPLAY_BOMB, STRONG, s =>
        {
            s.Thud(125, 0.5, 0, 1);
            s.Thud(230, 0.16, 0, 0.6);
            s.Strike(Timbre.Skin, "Eb2", 0, 0.6, 0.3, 0.8);
            s.Burst(0.35, 900, 160, 0, 0.7, 6);
            s.Scatter(Timbre.Glass, 24, 1300, 3600, 0.6, 0.07, 0.16, 0.5);
            s.Glints(5, 0.5, 0.12, 0.12, 3);
        }, variants: 3),
        new(GAMEPLAY_DRONE_LIFT, PLAY, s =>
        {
            // Variants raise the base by 0, 3, 6 or 9 percent. Both propellers are derived from
            // it, so the interval between them stays the same in each variant: 1.26 at the start,
            // 2 / 1.5 at the end.
            var hz = Pitch.Hz("Bb3") * (1 + 0.03 * s.Variant);
            Ratchet(s, 3, 0.03, 0, 0.3);
            s.Mix.Add(0.02, Propellers(0.65, hz, hz * 1.5), 0.8, -0.15);
            s.Mix.Add(0.02, Propellers(0.65, hz * 1.26, hz * 2), 0.45, 0.25);
            s.Wind(0.6, 500, 1500, 0.02, 0.22, 0.4);
        }, variants: 4),
        new(GAMEPLAY_PROJECTILE, DETAIL, s =>
        {
            // The five variants spread over steps 2 to 6 and over the stereo image, from -0.4 to
            // 0.4, so a volley does not come from one point.
            s.Strike(Timbre.Crystal, Pitch.Step(s.Variant + 2), 0, 0.9, 0.35, 0.28, s.Variant * 0.2 - 0.4);
            s.Wind(0.16, 900, 2200, 0, 0.25, 0.3);
        }, variants: 5),
        new(GAMEPLAY_DISCO_LOOP, TOUCH, s =>
        {
            RisingHum(s, "Eb3", 0.8);
            RisingHum(s, "Bb3", 0.35);
            // Sixteen notes at 0.125 seconds fill the loop of 2 seconds exactly; change one number
            // and the others must follow. Because 3 and 8 share no factor, i * 3 % 8 visits eight
            // different steps before it repeats: 2, 5, 8, 3, 6, 9, 4, 7.
            for (var i = 0; i < 16; i++) s.Strike(Timbre.MusicBox, Pitch.Step(i * 3 % 8 + 2), i * 0.125, 0.10, 0.2, 0.2, i % 4 * 0.4 - 0.6);
        }, loop: 2),
        new(GAMEPLAY_DISCO, STRONG, s =>
        {
            s.Thud(170, 0.3, 0, 0.7);
            s.Run(Timbre.Crystal, "G6 Eb6 C6 Bb5 G5 Eb5", 0.055, 0, 0.8, ring: 0.9);
            s.Wind(0.9, 1400, 260, 0.02, 0.4, 0.15, 1.2);
            s.Scatter(Timbre.Glass, 16, 1600, 3600, 0.6, 0.05, 0.1, 0.5);
        }),

        new(GAMEPLAY_FUSION_ROCKET_ROCKET, STRONG, s =>
        {
            s.Strike(Timbre.Crystal, "Eb5", 0, 0.5, 0.4, 0.25);
            // The hum and the wind last 0.27 seconds and the blow falls at 0.25, so the rise runs
            // into it without a gap.
            s.Hum(0.27, Pitch.Hz("Eb4"), Pitch.Hz("Eb5"), 0, 0.35, 0.35, 0.9);
            s.Wind(0.27, 400, 1600, 0, 0.4, 0.9);
            s.Thud(190, 0.25, 0.25, 1);
            Silk(s, 0.25, 0.8);
            Silk(s, 0.29, 0.6);
        }),
        new(GAMEPLAY_FUSION_ROCKET_BOMB, STRONG, s =>
        {
            s.Strike(Timbre.Crystal, "Bb4", 0, 0.5, 0.4, 0.25);
            for (var turn = 0; turn < 6; turn++)
            {
                // Six gusts circle from side to side, each higher and louder than the last. One
                // lasts 0.13 seconds and the next starts after 0.085, so they overlap; the last
                // starts at 0.425 and is still heard when the bomb goes off at 0.53.
                s.Wind(0.13, 400 + 130 * turn, 700 + 200 * turn, turn * 0.085, 0.3 + 0.06 * turn, 0.6, 1.2, turn % 2 == 0 ? -0.7 : 0.7);
            }
            s.Hum(0.53, Pitch.Hz("Bb2"), Pitch.Hz("Bb3"), 0, 0.35, 0.4, 0.95);
            s.Thud(120, 0.55, 0.53, 1);
            s.Burst(0.4, 1000, 170, 0.53, 0.7);
            s.Scatter(Timbre.Glass, 20, 1300, 3600, 0.6, 0.6, 0.14, 0.5);
        }),
        new(GOLDEN_BOOSTER_FULL, REWARD, s =>
        {
            s.Run(Timbre.Bell, "Eb5 G5 Bb5", 0.07, 0, 0.7, 0.35, 0.6);
            s.Harp("Eb4 Bb4 Eb5", 0.05, 0, 0.5);
            s.Glints(10, 0.8, 0.2, 0.16);
        }),
        new(GAMEPLAY_FLYING_GOAL, DETAIL, s =>
        {
            s.Wind(0.3, 450, 1300, 0, 0.22, 0.4);
            s.Strike(Timbre.Celesta, Pitch.Step(s.Variant), 0, 0.6, 0.4, 0.25);
            s.Strike(Timbre.Celesta, Pitch.Step(s.Variant + 2), 0.07, 0.6, 0.4, 0.3);
        }, variants: 4),

        new(GAMEPLAY_POWERUP_USED, PLAY, s =>
        {
            s.Strike(Timbre.Metal, "Eb5", 0, 0.4, 0.4, 0.5);
            s.Run(Timbre.Crystal, "Bb4 Eb5 Bb5", 0.06, 0, 0.8, ring: 0.5);
            s.Wind(0.3, 400, 1200, 0, 0.16);
        }),
    ];

    /// <summary>Silk that tears from the middle towards both sides.</summary>
    private static void Silk(Sketch s, double at, double gain)
    {
        // The burst has no side of its own and marks the middle. The rustles and winds come in
        // mirrored pairs with equal gains, which keeps the tear balanced; change both halves
        // together.
        s.Burst(0.16, 1500, 900, at, gain, 4);
        s.Rustle(0.4, 1500, 260, at, gain * 0.6, 0.008, 0.15, -0.8);
        s.Rustle(0.4, 1500, 260, at, gain * 0.6, 0.008, 0.15, 0.8);
        s.Wind(0.45, 1700, 500, at + 0.02, gain * 0.5, 0.2, 1, -0.9);
        s.Wind(0.45, 1700, 500, at + 0.02, gain * 0.5, 0.2, 1, 0.9);
    }

    /// <summary>
    /// A row of clicks, each 90 Hz above the one before. Three teeth give 1300, 1390 and 1480 Hz.
    /// </summary>
    private static void Ratchet(Sketch s, int teeth, double interval, double at, double gain)
    {
        for (var i = 0; i < teeth; i++) s.Strike(Timbre.Coin, 1300 + 90 * i, at + i * interval, gain, 0.4, 0.25);
    }

    /// <summary>
    /// A gliding tone chopped into blades. The chopping works in place on the samples, before they
    /// go through the two fixed frequencies, so only the pitch of the tone rises.
    /// </summary>
    private static Span<float> Propellers(double seconds, double fromHz, double toHz)
    {
        var blades = Tone.Glide(seconds, Tone.Slide(fromHz, toHz), Shapes.Swell(0.12), 0.72);
        // The factor swings between 0.3 and 1, 34 times a second, so the tone never breaks off
        // completely between two blades.
        for (var i = 0; i < blades.Length; i++) blades[i] *= (float)(0.65 + 0.35 * Math.Sin(2 * Math.PI * 34 * i / Units.RATE));
        return Tone.Through(blades, 1.2, _ => 620, _ => 1400);
    }

    /// <summary>A hum that rises for ever: as its upper octave fades out, a lower one fades in.</summary>
    private static void RisingHum(Sketch s, string note, double gain)
    {
        // Must equal the loop length of the effect that uses this hum, or the ends no longer meet.
        const double Seconds = 2;
        const int Octaves = 4;
        // The voices are summed into this buffer with +=, which relies on it starting out silent.
        var hum = Tape.Take(Units.Samples(Seconds));
        // Deliberately not reset for each octave. A voice ends one octave above its start, where
        // the next voice begins, so carrying the phase over lets each voice continue in the next
        // one when the loop starts again, without a click.
        var phase = 0.0;
        for (var octave = 0; octave < Octaves; octave++)
        {
            var start = Pitch.Hz(note) * Math.Pow(2, octave - 1);
            for (var i = 0; i < hum.Length; i++)
            {
                var x = i / (double)hum.Length;
                // The weight follows a squared sine across the four octaves. The lowest voice
                // starts at 0 and the highest ends at 0, while in between a voice ends with the
                // weight its successor starts with, for example 0.5 between the first and the
                // second. The four weights add up to 2 at any moment, so the hum does not pulse.
                hum[i] += (float)(Math.Sin(phase) * Math.Pow(Math.Sin(Math.PI * (octave + x) / Octaves), 2));
                phase += 2 * Math.PI * start * Math.Pow(2, x) / Units.RATE;
            }
        }
        // Normalising the sum first makes the gain comparable between the two hums of the loop,
        // whatever their notes.
        s.Mix.Add(0, Units.Normalise(hum), gain);
    }
}
