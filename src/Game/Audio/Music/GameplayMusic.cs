/*
 * Writes the gameplay loop as text and hands it to Song: eight sections of eight bars, four beats
 * each, about 148 seconds at tempo 104. Each Section first turns its harmony into a bass and four
 * voices, which Figure and Hold then read, while Line brings its own notes. Swell rescales the
 * notes already present, so it has to stay last in its chain. The breath of 0 keeps all bars
 * equally long.
 */
using static Starveil.Audio.Music.Voice;

namespace Starveil.Audio.Music;

/// <summary>
/// Sorting the tray, to the ticking of the clock loft. The same motif, quicker and an octave lower: what lies above
/// E flat 5 is left to the stones, but for a few soft notes.
/// </summary>
public static class GameplayMusic
{
    /// <summary>
    /// Each bar must add up to four beats, or building the song throws a FormatException; a
    /// trailing bar line counts as an empty bar and throws too. The lines have eight bars like
    /// their harmonies, and a ninth would sound over the next section. A "-" may open a bar: in the
    /// second it lengthens the G before it from 0.5 to 1.5 beats.
    /// </summary>
    private const string
        Theme = "Ebadd9 | Ebadd9 | Abmaj7 | Abmaj7 | Cm7 | Gm7 | Abmaj7 | Bbsus",
        ThemeLine = """
            r:.5 Bb3:.5 Eb4:.5 F4:.5 Bb4:1.5 G4:.5 | - F4:.5 Eb4:.5 r:2 |
            r:.5 C4:.5 Eb4:.5 G4:.5 C5:1.5 Bb4:.5 | - G4:.5 Eb4:.5 r:2 |
            r:.5 G4:.5 Bb4:.5 C5:.5 Eb5:1.5 D5:.5 | - Bb4 r:2 |
            C5:1.5 Bb4:.5 G4 Eb4 | F4:2 r:2
            """,
        Bones = "Bb4:3 G4 | F4:2 Eb4:2 | C5:3 Bb4 | G4:2 Eb4:2 | Eb5:3 D5 | Bb4:4 | C5:2 G4:2 | F4:4",
        Reply = """
            r:4 | r:2 Bb4:.5 C5:.5 Bb4 | r:4 | r:2 C5:.5 Eb5:.5 C5 |
            r:4 | r:2 F5:.5 D5:.5 Bb4 | r:4 | r:2 Bb4:.5 C5:.5 Eb5
            """,
        Stairs = "Fm7 | Gm7 | Abmaj7 | Bb | Fm7 | Gm7 | Abmaj7 | Bbsus",
        StairsLine = "Ab4:3 C5 | Bb4:3 D5 | C5:2 Eb5:2 | D5:4 | Ab4:3 C5 | Bb4:3 D5 | C5 Bb4 G4 Eb4 | F4:4",
        Landing = "Cm7 | Cm7 | Abmaj7 | Abmaj7 | Eb/G | Eb/G | Fm7 | Bbsus";

    /// <summary>
    /// Eight steps in a bar of four beats make each step half a beat, so the groove puts the bass
    /// on beats 0, 1.5 and 3. Adding a step would squeeze the whole bar, not lengthen it.
    /// </summary>
    private const string Groove = "0 . . 0 . . 0 .", Tick = "x . o . x . o .", Pattern = "2 . 4 3 . 4 2 3";

    public static readonly Song Song = new("GAMEPLAY", 104, 4, 0,
    [
        new Section(4, Theme).Figure(Kalimba, Pattern, 0.45, 1).Figure(Bass, Groove, 0.5, 1).Strokes(Clockwork, Tick),

        new Section(4, Theme).Line(Piano, ThemeLine, 0.55)
            .Figure(Kalimba, Pattern, 0.4, 1).Figure(Bass, Groove, 0.5, 1).Strokes(Clockwork, Tick).Strokes(Brush, ". . x . . . x ."),

        // Only the bones of the theme.
        new Section(4, Theme).Line(Celesta, Bones, 0.45)
            .Figure(Harp, "1 . 3 2 . 3 4 3", 0.36).Figure(Bass, Groove, 0.5, 1).Hold(Strings, 0.4)
            .Strokes(Clockwork, Tick).Strokes(Brush, ". . x . . o x ."),

        new Section(4, Stairs).Line(Piano, StairsLine, 0.55)
            .Figure(Kalimba, "1 3 2 4 1 3 2 4", 0.34, 1).Figure(Bass, "0 . . 0 0 . . .", 0.52, 1).Hold(Strings, 0.5)
            .Strokes(Clockwork, Tick).Strokes(Brush, ". . x . . . x o")
            .Swell(0.95, 1.08),

        // A landing on the stairs: no bass, the motif in slow notes from the music box.
        new Section(4, Landing).Line(MusicBox, "Bb4:2 Eb5:2 | F5:4 | Bb5:2 G5:2 | r:4 | Bb4:2 Eb5:2 | F5:4 | Ab5:2 F5:2 | r:4", 0.5)
            .Figure(Harp, "0 . 2 . 3 . 4 .", 0.36).Hold(Glasses, 0.45, 12).Strokes(Clockwork, "o . . . o . . ."),

        new Section(4, Theme).Line(Piano, ThemeLine, 0.55).Line(Harp, Reply, 0.55)
            .Figure(Kalimba, Pattern, 0.4, 1).Figure(Bass, Groove, 0.52, 1).Hold(Strings, 0.45)
            .Strokes(Clockwork, Tick).Strokes(Brush, ". . x . . o x ."),

        new Section(4, Stairs).Line(Celesta, StairsLine, 0.45)
            .Figure(Harp, "1 3 2 4 1 3 2 4", 0.36).Figure(Bass, "0 . . 0 0 . . .", 0.5, 1).Hold(Strings, 0.5)
            .Strokes(Clockwork, Tick).Strokes(Brush, ". . x . . . x o")
            .Swell(1.05, 0.95),

        new Section(4, Theme).Figure(Kalimba, "2 . 4 . . 3 . .", 0.42, 1.5).Figure(Bass, "0 . . . . . 0 .", 0.46, 1)
            .Hold(Glasses, 0.35, 12).Strokes(Clockwork, Tick, 0.4),
    ]);
}
