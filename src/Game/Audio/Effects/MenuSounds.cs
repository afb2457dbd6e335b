/*
 * Draws the sounds of the menus as a table of effects with their ids; the drawings run when an
 * effect is rendered, not when the table is built. Most entries place a few strikes, winds and
 * rustles at fixed times, and where one layer answers another, those times have to be moved
 * together. Only the bark needs a voice made from raw samples, which has its own helper.
 */
using Starveil.Audio.Synth;
using static Starveil.Audio.AudioManager.SoundEffectId;
using static Starveil.Audio.Rank;

namespace Starveil.Audio;

/// <summary>Buttons, windows, papers and speech.</summary>
public static class MenuSounds
{
    public static readonly Effect[] All =
    [
        new(BUTTON_CLICK, TOUCH, s =>
        {
            s.Strike(Timbre.Wood, "Eb5", 0, 0.8, 0.3);
            s.Thud(190, 0.06, 0, 0.6);
            s.Strike(Timbre.Crystal, "Bb5", 0.004, 0.2, 0.3, 0.12);
        }),
        new(TOOLTIP_SHOW, DETAIL, s =>
        {
            s.Strike(Timbre.Kalimba, "Bb5", 0, 0.8, 0.3, 0.3);
            s.Rustle(0.1, 1500, 120, 0, 0.3);
        }),
        new(DIALOGUE_TEXT, DETAIL, s =>
        {
            // The variant is an index into these three steps, so the number of variants below must
            // not exceed the length of the array.
            s.Strike(Timbre.Kalimba, Pitch.Step(new[] { -2, -3, -1 }[s.Variant]), 0, 0.7, 0.3, 0.35);
            s.Rustle(0.16, 1300, 110, 0, 0.4);
        }, variants: 3),
        new(NO_CURRENCY, TOUCH, s =>
        {
            s.Strike(Timbre.Kalimba, "F4", 0, 1, 0.1, 0.25);
            // The second note is lower than the first and rings longer, which sounds like a
            // refusal. The two thuds fall on the same times as the notes, 0 and 0.13.
            s.Strike(Timbre.Kalimba, "Eb4", 0.13, 1, 0.1, 0.35);
            s.Thud(140, 0.07, 0, 0.3);
            s.Thud(125, 0.07, 0.13, 0.3);
        }),
        new(SWOOSH_1, TOUCH, s => s.Wind(0.42, 320, 1300, 0, 1, 0.45, 0.8)),
        new(SWOOSH_2, TOUCH, s => s.Wind(0.3, 420, 950, 0, 1, 0.35, 0.8)),
        new(SWOOSH_TITLE_1, PLAY, s =>
        {
            s.Wind(0.65, 260, 1500, 0, 0.8, 0.6, 0.8);
            s.Harp("Eb4 Bb4 Eb5 F5 Bb5", 0.05, 0.2, 0.5);
        }),
        new(SWOOSH_TITLE_2, PLAY, s =>
        {
            s.Wind(0.6, 300, 1200, 0, 0.7, 0.5, 0.8);
            s.Run(Timbre.Celesta, "Bb4 Eb5 F5 Bb5", 0.07, 0.22, 0.6, ring: 0.7);
            s.Glints(7, 0.6, 0.45, 0.12);
        }),
        new(DISAPPEAR, TOUCH, s =>
        {
            s.Wind(0.3, 1300, 380, 0, 0.7, 0.2);
            s.Strike(Timbre.Kalimba, "Bb4", 0, 0.5, 0.2, 0.3);
        }),
        new(PROGRESS_BAR, DETAIL, s =>
        {
            // Ten notes at 0.1 seconds fill the loop of 1 second exactly. They climb from step -3
            // to 6 and move from -0.36 to 0.36, then start again at the bottom.
            for (var i = 0; i < 10; i++) s.Strike(Timbre.Kalimba, Pitch.Step(i - 3), i * 0.1, 0.5 + 0.03 * i, 0.3, 0.3, i * 0.08 - 0.36);
        }, loop: 1),

        new(SCREENSHOT, PLAY, s =>
        {
            s.Strike(Timbre.Metal, 1150, 0, 0.6, 0.6, 0.12);
            s.Strike(Timbre.Wood, 700, 0.004, 0.7, 0.5, 0.6);
            s.Burst(0.05, 1800, 1200, 0.02, 0.4);
            // The second half of the shutter, lower than the first at 1150 Hz. The thud shares its
            // time, so both must move together.
            s.Strike(Timbre.Metal, 900, 0.085, 0.7, 0.5, 0.12);
            s.Thud(200, 0.06, 0.085, 0.5);
        }),
        new(CERTIFICATE_OPEN, PLAY, s =>
        {
            s.Rustle(0.5, 1700, 130, 0, 1, 0.014, 0.25);
            s.Wind(0.4, 600, 1200, 0, 0.3, 0.4);
        }),
        new(CERTIFICATE_STAMP, STRONG, s =>
        {
            s.Thud(130, 0.16);
            s.Strike(Timbre.Wood, 330, 0, 0.8, 0.4);
            s.Strike(Timbre.Wood, 520, 0.012, 0.4, 0.4);
            s.Rustle(0.07, 1500, 200, 0.01, 0.25);
        }),
        new(DOOR_OPENING, REWARD, s =>
        {
            // Three rising clicks of the lock, at 850, 970 and 1090 Hz, are over before the door
            // itself moves at 0.26. The air, the glow and the melody follow from 0.3 on.
            foreach (var (i, at) in new[] { 0, 0.07, 0.13 }.Index()) s.Strike(Timbre.Metal, 850 + 120 * i, at, 0.28, 0.5, 0.16);
            s.Thud(150, 0.12, 0.26, 0.8);
            s.Strike(Timbre.Wood, 260, 0.26, 0.7);
            s.Wind(1.1, 260, 800, 0.34, 0.35, 0.45, 0.8);
            s.Glow("Eb4 Bb4 F5", 1.0, 0.3, 0.3);
            s.Run(Timbre.MusicBox, "Bb4 Eb5 F5 Bb5", 0.13, 0.5, 0.28, 0.3);
        }),
        new(DOG_WARF, PLAY, s =>
        {
            Bark(s, 0, 1);
            // A softer second bark. The first lasts 0.14 seconds, so 0.06 seconds of pause remain
            // between them.
            Bark(s, 0.2, 0.8);
        }),
    ];

    private static void Bark(Sketch s, double at, double gain)
    {
        // The square root puts the top of the pitch, 420 Hz, at a quarter of the length, the same
        // 0.25 that the swell is given. That early peak makes the voice snap instead of howl.
        var throat = Tone.Glide(0.14, x => 230 + 190 * Math.Sin(Math.PI * Math.Sqrt(x)), Shapes.Swell(0.25), 0.85);
        s.Mix.Add(at, Tone.Through(throat, 3, x => 480 + 420 * Math.Sin(Math.PI * x), x => 1100 + 500 * Math.Sin(Math.PI * x)), gain);
        // A breath of noise at a quarter of the bark's gain, so that it stays in proportion when a
        // bark is softer.
        s.Burst(0.08, 900, 600, at, gain * 0.25);
    }
}
