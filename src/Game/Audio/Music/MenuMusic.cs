using static Starveil.Audio.Music.Voice;

namespace Starveil.Audio.Music;

/// <summary>
/// The workshop in the evening, a slow waltz. The motif climbs the stairs in the first two bars (B flat, E flat, F,
/// up to B flat, G) while the bass goes down them, one step a bar.
/// </summary>
public static class MenuMusic
{
    private const string
        Theme = """
            Eb | Gm/D | Cm7 | Eb/Bb | Abmaj7 | Eb/G | Fm7 | Bbsus:2 Bb7:1 |
            Eb | Gm/D | Cm7 | Bbm7:2 Eb7:1 | Abmaj7 | Abm6 | Eb/Bb:2 Bb7:1 | Eb
            """,
        Question = "Bb4 Eb5 F5 | Bb5:2 G5 | G4 C5 D5 | G5:2 Eb5 | C6:2 Ab5 | Bb5:2 G5 | Ab5 G5 F5 | F5:3 | ",
        Answer = "Bb4 Eb5 F5 | Bb5:2 G5 | G4 C5 D5 | F5:2 G5 | C6:2 Ab5 | Cb6:2 Ab5 | Bb5 G5 F5 | Eb5:3",
        LastAnswer = """
            Bb4 Eb5:.5 F5:.5 G5:.5 F5:.5 | Bb5:2 G5 | G4 C5:.5 D5:.5 Eb5:.5 D5:.5 | F5:2 G5 |
            C6:1.5 Bb5:.5 Ab5 | Cb6:1.5 Bb5:.5 Ab5 | Bb5 G5 F5 | Eb5:3
            """,
        Shadow = """
            Abmaj7 | Bb/Ab | Gm7 | Cm7 | Fm7 | Bb7 | Ebmaj7 | G7/B |
            Cm | Cmmaj7/B | Cm7/Bb | Am7b5 | Abmaj7 | Gm7 | Fm7 | Bbsus
            """,
        ShadowLine = """
            C5:2 Eb5 | D5:2 F5 | F5:2 D5 | Eb5:2 G4 | Ab4 C5 Eb5 | D5:2 C5 | Bb4:2 G4 | B4 D5 F5 |
            G4 C5 D5 | G5:2 Eb5 | Bb4 Eb5 F5 | C6:2 G5 | Bb5 G5 Eb5 | F5:2 D5 | Eb5 C5 Ab4 | Bb4:3
            """,
        Embers = "Eb | Abmaj7/Eb | Eb | Abmaj7/Eb | Abmaj7 | Gm7 | Fm7 | Bbsus";

    public static readonly Song Song = new("MENU", 84, 3, 0.10,
    [
        // One lamp: the piano alone, glasses join halfway.
        new Section(3, Theme)
            .Line(Piano, Question + Answer, 0.62)
            .Figure(LeftHand, "0 . 2 . 3 .", 0.36)
            .Swell(0.9, 1.05),

        // The shop lights up: celesta and harp over soft strings.
        new Section(3, Theme)
            .Line(Celesta, Question + Answer, 0.62)
            .Figure(Harp, "0 2 3 4 3 2", 0.42)
            .Hold(Strings, 0.5)
            .Line(Piano, """
                r:3 | r:3 | r:3 | r Bb4 G4 | r:3 | r Eb5 D5 | C5:3 | Bb4:2 Ab4 |
                r:3 | r D5 Bb4 | r:3 | r Db5 Bb4 | r Eb5 C5 | r Eb5 Cb5 | r:3 | r Bb4 G4
                """, 0.4)
            .Swell(0.95, 1.05),

        // A thought at the window: the bass creeps down by half steps and the motif turns to the minor.
        new Section(3, Shadow)
            .Line(Piano, ShadowLine, 0.66)
            .Figure(Harp, "0 . 3 . 4 .", 0.36)
            .Hold(Strings, 0.55)
            .Hold(Glasses, 0.4, 12)
            .Swell(0.9, 1.1),

        // All lamps: the theme in octaves, a music box answers between its phrases.
        new Section(3, Theme)
            .Line(Piano, Question + LastAnswer, 0.6)
            .Line(Celesta, Question + LastAnswer, 0.36)
            .Figure(LeftHand, "0 . 2 3 4 .", 0.34)
            .Figure(Harp, ". 5 6 7 6 5", 0.3)
            .Hold(Strings, 0.6)
            .Line(MusicBox, """
                r:3 | r:3 | r:3 | r:3 | r:3 | r:3 | r:3 | r Bb5 D6 |
                r:3 | r:3 | r:3 | r:3 | r:3 | r:3 | r:3 | Bb5 Eb6 F6
                """, 0.5)
            .Swell(1.05, 0.9),

        // Embers: the motif once more from the music box, then the lid stays open on the dominant.
        new Section(3, Embers)
            .Line(MusicBox, "Bb6:2 G6 | r:3 | Bb5 Eb6 F6 | G6:3 | C6:2 Ab5 | Bb5:2 G5 | Ab5 G5 F5 | F5:3", 0.5)
            .Figure(Harp, "0 . 2 . 3 .", 0.34)
            .Hold(Glasses, 0.45, 12)
            .Hold(Strings, 0.4)
            .Swell(1, 0.75),
    ]);
}
