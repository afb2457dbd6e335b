/*
 * Lists the reward and level-result effects as a table, each entry binding a sound id and a rank
 * to a drawing on a Sketch. Start times, not the order of calls, place the layers, so they overlap
 * freely. Many entries let a run of notes lead into a bell, a glow or glints whose start is
 * written as a plain number. After changing a run's interval or its number of notes, move the
 * layers that follow it as well.
 */
using Starveil.Audio.Synth;
using static Starveil.Audio.AudioManager.SoundEffectId;
using static Starveil.Audio.Rank;

namespace Starveil.Audio;

/// <summary>
/// Goals, money, presents, praise. The greater moments quote the game's motif: B flat, E flat, F, up to B flat, G.
/// </summary>
public static class RewardSounds
{
    public static readonly Effect[] All =
    [
        new(COINS_SPAWN, PLAY, s =>
        {
            s.Thud(170, 0.1, 0, 0.5);
            s.Scatter(Timbre.Coin, 12, 1050, 2000, 0.4, 0, 0.5, 0.6);
        }),
        new(COINS_COLLECT, DETAIL, s =>
        {
            // The variant shifts both strikes by the same amount, so the celesta stays two scale
            // steps below the coin in each of the five variants.
            s.Strike(Timbre.Coin, Pitch.Step(s.Variant + 4), 0, 0.7, 0.5, 0.55);
            s.Strike(Timbre.Celesta, Pitch.Step(s.Variant + 2), 0, 0.6, 0.4, 0.16);
        }, variants: 5),
        new(DIAMOND_SPAWN, PLAY, s =>
        {
            s.Run(Timbre.Crystal, "Bb5 Eb6 G6", 0.06, 0, 0.8, ring: 0.6);
            s.Glints(6, 0.35, 0.1, 0.14);
        }),
        new(DIAMOND_COLLECT, PLAY, s =>
        {
            s.Strike(Timbre.Crystal, "Eb6", 0, 0.9, 0.5, 0.8, -0.2);
            s.Strike(Timbre.Crystal, "Bb5", 0.03, 0.6, 0.5, 0.8, 0.2);
            s.Thud(300, 0.06, 0, 0.4);
            s.Glints(3, 0.2, 0.06, 0.12);
        }),
        new(DIAMOND_APPEAR, REWARD, s =>
        {
            // The wind lasts 0.45 seconds, so it ends just as the high G and the bell under it
            // strike. The run's four notes start from 0.08 to 0.35, and the G follows at nearly
            // the same pace, as if it were the fifth.
            s.Wind(0.45, 600, 2000, 0, 0.35, 0.85, 1);
            s.Run(Timbre.Crystal, "Eb5 F5 Bb5 Eb6", 0.09, 0.08, 0.55, ring: 0.7);
            s.Strike(Timbre.Crystal, "G6", 0.45, 0.7, 0.4, 1.4, 0.2);
            s.Strike(Timbre.Bell, "Bb5", 0.45, 0.4, 0.3, 0.7, -0.2);
            s.Glints(10, 0.9, 0.5, 0.14);
        }),
        new(DIAMOND, PLAY, s =>
        {
            s.Glow("Eb4 Bb4 F5 G5", 0.9, 0, 0.12);
            s.Run(Timbre.Crystal, "Eb5 Bb5 Eb6", 0.07, 0, 0.7, ring: 1.1);
            // The last argument lowers the glints from the usual step 5 to step 3, so they fall on
            // steps 3 to 8. They are spread over 2.2 seconds and carry the sound long after the
            // run.
            s.Glints(24, 2.2, 0.1, 0.3, 3);
        }, lasts: 3),

        new(LUXE_INCREASE, REWARD, s =>
        {
            // Eight notes 0.045 apart start from 0 to 0.315. A ninth would come at 0.36, which is
            // where the bell and the glints enter.
            s.Harp("Eb4 G4 Bb4 C5 Eb5 F5 G5 Bb5", 0.045, 0, 0.6);
            s.Strike(Timbre.Bell, "Eb5", 0.36, 0.6, 0.35, 0.7);
            s.Glints(8, 0.7, 0.36, 0.14);
        }),
        new(WEALTH_INCREASE, REWARD, s =>
        {
            s.Harp("Bb3 Eb4 G4 Bb4 C5 Eb5 F5 G5 Bb5", 0.05, 0, 0.6);
            s.Scatter(Timbre.Coin, 12, 900, 1500, 0.6, 0.1, 0.14, 0.5);
            // The harp's ninth and last note starts at 0.4, so the bells at 0.45 take over on its
            // next step, then slow to 0.14 between notes.
            s.Run(Timbre.Bell, "Eb5 Bb5 G5", 0.14, 0.45, 0.6, 0.35, 0.7);
            s.Glow("Eb4 Bb4 G5", 0.7, 0.4, 0.25);
        }),
        new(LUXE_CHALLENGE_POPUP, REWARD, s =>
        {
            s.Harp("Eb3 Bb3 Eb4", 0.14, 0, 0.7);
            // Starting at 0.42 with the harp's own interval of 0.14 makes harp and bells one even
            // line of six notes.
            s.Run(Timbre.Bell, "F5 Bb5 G5", 0.14, 0.42, 0.6, 0.3, 0.5);
        }),

        new(TASK_COMPLETE, PLAY, s => s.Run(Timbre.Celesta, "G5 Bb5 Eb6", 0.085, 0, 0.8, ring: 0.6)),
        new(GOAL_COMPLETE, PLAY, s =>
        {
            s.Run(Timbre.Crystal, "Bb5 Eb6", 0.09, 0, 0.8, ring: 0.8);
            // The bell strikes together with the run's second note, an octave below it, to give
            // the arrival some body.
            s.Strike(Timbre.Bell, "Eb5", 0.09, 0.35, 0.3, 0.5);
        }),
        new(GOAL_REACH, TOUCH, s => s.Run(Timbre.Celesta, "Bb5 G5", 0.08, 0, 0.8, ring: 0.5)),
        new(ACHIEVEMENT, REWARD, s =>
        {
            s.Harp("Eb4 Bb4 Eb5", 0.06, 0, 0.6);
            s.Run(Timbre.Celesta, "Bb4 Eb5 F5 Bb5", 0.11, 0, 0.7, ring: 0.7);
            // The run ends at 0.33 and its next step would be 0.44. Waiting until 0.55 leaves one
            // step empty, so the motif's closing G stands apart.
            s.Strike(Timbre.Bell, "G5", 0.55, 0.6, 0.4, 0.8);
            s.Strike(Timbre.Crystal, "Eb6", 0.55, 0.5, 0.4, 1);
            s.Glints(8, 0.8, 0.6, 0.12);
        }),

        new(CHEST_BOUNCE, PLAY, s =>
        {
            s.Wind(0.4, 320, 800, 0, 0.3, 0.6);
            // Three landings of a bouncing body: the gaps shrink from 0.2 to 0.12 seconds while
            // the gain halves each time. The wind before them lasts 0.4 seconds and is still
            // fading when the first lands at 0.36.
            foreach (var (at, gain) in new[] { (0.36, 1.0), (0.56, 0.5), (0.68, 0.25) })
            {
                s.Thud(150, 0.14, at, gain);
                s.Strike(Timbre.Wood, 290, at, gain * 0.7);
                s.Strike(Timbre.Metal, 980, at + 0.02, gain * 0.18, 0.4, 0.25);
            }
        }),
        new(CHEST_OPEN, REWARD, s =>
        {
            s.Strike(Timbre.Metal, 900, 0, 0.5, 0.5, 0.2);
            s.Strike(Timbre.Metal, 1250, 0.07, 0.4, 0.5, 0.25);
            // Two metal clicks come first; wood, thud and wind share the start 0.2, so they are
            // heard as one movement. The harp and the glow wait until 0.3.
            s.Strike(Timbre.Wood, 300, 0.2, 0.7);
            s.Thud(140, 0.12, 0.2, 0.5);
            s.Wind(0.6, 300, 1300, 0.2, 0.3, 0.5);
            s.Harp("Eb4 Bb4 Eb5 F5 Bb5 Eb6", 0.05, 0.3, 0.55);
            s.Glow("Eb4 Bb4 G5", 0.8, 0.3, 0.3);
            s.Glints(10, 0.9, 0.5, 0.14);
        }),
        new(REWARD_APPEAR, PLAY, s =>
        {
            s.Thud(280, 0.07, 0, 0.6);
            s.Strike(Timbre.Celesta, Pitch.Step(s.Variant), 0, 0.8, 0.4, 0.5);
            // Three scale steps above the celesta in any variant, and 0.05 seconds later, so the
            // pair sounds as a quick upward flick.
            s.Strike(Timbre.Crystal, Pitch.Step(s.Variant + 3), 0.05, 0.5, 0.4, 0.5);
        }, variants: 5),
        new(REWARD_POP, TOUCH, s =>
        {
            s.Hum(0.08, 330, 800, 0, 0.8, 0.1, 0.1);
            s.Strike(Timbre.Kalimba, "Eb5", 0.03, 0.6, 0.3, 0.3);
        }),
        new(OPEN_REWARD, REWARD, s =>
        {
            s.Rustle(0.25, 1500, 140, 0, 0.5);
            s.Strike(Timbre.Wood, 420, 0.16, 0.5);
            // The run begins before the rustle ends at 0.25, which hides the seam. Its last note
            // starts at 0.39, just ahead of the glints.
            s.Run(Timbre.Celesta, "Eb5 G5 Bb5 Eb6", 0.07, 0.18, 0.7, ring: 0.7);
            s.Glints(6, 0.5, 0.4, 0.12);
        }),

        new(GAMEPLAY_FEEDBACK_TIER_1, REWARD, s =>
        {
            s.Harp("Eb4 Bb4", 0.06, 0, 0.5);
            s.Run(Timbre.Celesta, "Eb5 F5 Bb5", 0.09, 0, 0.8, ring: 0.7);
        }),
        new(GAMEPLAY_FEEDBACK_TIER_2, REWARD, s =>
        {
            s.Harp("Eb4 Bb4 Eb5", 0.05, 0, 0.5);
            s.Run(Timbre.Celesta, "Bb4 Eb5 F5 Bb5", 0.085, 0, 0.7, ring: 0.7);
            // 0.255 is three intervals of 0.085, so the bell doubles the run's last note, the same
            // B flat. Change the interval and this start must follow.
            s.Strike(Timbre.Bell, "Bb5", 0.255, 0.5, 0.35, 0.6);
            s.Glints(6, 0.5, 0.3, 0.12);
        }),
        new(GAMEPLAY_FEEDBACK_TIER_3, REWARD, s =>
        {
            s.Harp("Eb3 Bb3 Eb4 G4 Bb4 Eb5", 0.04, 0, 0.5);
            s.Run(Timbre.Celesta, "Bb4 Eb5 F5 Bb5", 0.085, 0, 0.7, ring: 0.7);
            // Enters 0.045 seconds after the run's last note and carries the motif on to its G,
            // which the two lower tiers leave out.
            s.Run(Timbre.Bell, "Bb5 G5 Eb6", 0.12, 0.3, 0.55, 0.35, 0.7);
            s.Glow("Eb4 Bb4 G5", 0.6, 0.2, 0.22);
            s.Glints(10, 0.8, 0.5, 0.13);
        }),

        new(FIVE_MOVES_LEFT, PLAY, s =>
        {
            // Index pairs each time with its place: even places get 980 Hz and odd ones 740, a
            // tick and a tock. The bells at 0 and 0.4 fall on the ticks.
            foreach (var (i, at) in new[] { 0, 0.2, 0.4, 0.6 }.Index()) s.Strike(Timbre.Wood, i % 2 == 0 ? 980 : 740, at, 0.55, 0.5);
            s.Strike(Timbre.Bell, "Bb4", 0, 0.6, 0.25, 0.5);
            s.Strike(Timbre.Bell, "G4", 0.4, 0.6, 0.25, 0.6);
        }),
        new(LEVEL_WON, STRONG, s =>
        {
            // The motif in full over IV, V and I.
            s.Piano("Ab2 Eb3 C4", 0, 0.5, 0.5);
            s.Piano("Bb2 F3 D4", 0.48, 0.5, 0.5);
            s.Piano("Eb2 Bb2 G3 Eb4 Bb4", 1.04, 0.6, 2);
            (string, double, double)[] motif =
                [("Bb4", 0, 0.6), ("Eb5", 0.16, 0.7), ("F5", 0.32, 0.75), ("Bb5", 0.48, 0.9), ("G5", 0.84, 0.8), ("Eb6", 1.04, 0.9)];
            // Each note sounds in two timbres, a little to either side of the centre. The B flat
            // at 0.48 and the E flat at 1.04 must stay on the starts of the second and third piano
            // chords.
            foreach (var (note, at, gain) in motif)
            {
                s.Strike(Timbre.Celesta, note, at, gain, 0.5, 0.8, -0.2);
                s.Strike(Timbre.Crystal, note, at, gain * 0.45, 0.4, 0.8, 0.25);
            }
            // Six notes 0.035 apart start from 0.84 to 1.015, so the sweep runs out right before
            // the final chord at 1.04.
            s.Harp("Eb4 G4 Bb4 Eb5 G5 Bb5", 0.035, 0.84, 0.4, 1.8);
            s.Strike(Timbre.Bell, "Eb5", 1.04, 0.5, 0.35, 1.1);
            s.Glow("Eb4 Bb4 G5", 1.0, 0.9, 0.25);
            s.Glints(14, 1.3, 1.1, 0.14);
        }),
        new(LEVEL_LOST, REWARD, s =>
        {
            // The motif sets out, then comes to rest a step lower, on an open chord: another try is the next step.
            s.Piano("C3 G3 Eb4", 0, 0.45, 0.8);
            s.Piano("Ab2 Eb3 G3 C4", 1.02, 0.5, 2);
            // The last B flat shares its start, 1.02, with the second chord; move them together.
            foreach (var (note, at) in new[] { ("Bb4", 0), ("Eb5", 0.26), ("D5", 0.6), ("Bb4", 1.02) }) s.Piano(note, at, 0.7, 1.4);
            s.Glow("Eb4 Bb4", 1.0, 0.8, 0.2);
        }),
    ];
}
