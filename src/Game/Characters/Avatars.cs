/*
 * Holds the table of selectable portraits and paints one of them into a square. Draw lays a lit
 * ground in the picture's colour, then opens a layer and fits either a person, through
 * Figure.Paint, or an animal, through Beast.Draw, into it. Who shortens the table by wrapping
 * looks and clothes in a Character and a Pose. Hat changes only scale and position, so it is set
 * by hand for pictures that need height, whether for headwear, hair or ears.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Characters;

/// <summary>A player picture: a person or an animal on a coloured ground. Hat leaves room above the head.</summary>
public sealed record Avatar(string Name, uint Ground, Pose? Person = null, Beast? Animal = null, bool Hat = false);

/// <summary>The portraits that players choose from, by their number in content/economy/profile.txt. Add new ones at the end.</summary>
public static class Avatars
{
    /// <summary>
    /// Outlines for beards and moustaches, each symmetric about x = 0. They are handed to Features
    /// as text and not parsed here.
    /// </summary>
    private const string
        Stache = "M0 72C-20 66-50 74-58 92C-40 96-20 94 0 86C20 94 40 96 58 92C50 74 20 66 0 72Z",
        Walrus = "M0 68C-28 62-66 78-66 116C-44 118-20 112 0 92C20 112 44 118 66 116C66 78 28 62 0 68Z",
        Full = "M-108 0C-100 30-90 60-70 70C-40 60-20 72 0 72C20 72 40 60 70 70C90 60 100 30 108 0C112 70 80 168 0 172C-80 168-112 70-108 0Z",
        Stubble = "M-104 40C-80 76-46 64 0 70C46 64 80 76 104 40C96 110 60 146 0 148C-60 146-96 110-104 40Z";

    /// <summary>
    /// The position in this array is the number by which a portrait is known, so inserting,
    /// removing or sorting entries would give players another face. Each entry sets either Person
    /// or Animal. Headgear does not set Hat by itself: the scarf and the glasses mostly do without
    /// it, while the Singer has it for her hair.
    /// </summary>
    public static readonly Avatar[] All =
    [
        new("The Milliner", 0xF2B36A,
            Who(new(0xF8D2B4, 0x4A8AC8, 0xA87A3A, 0xD0405A), HairStyle.Chignon, 0xE6B45C, Wardrobe.Gown(0x7B46B8), Jewellery.Emeralds, 10)),
        new("The Stevedore", 0x77C2A0,
            Who(new(0x8A5638, 0x5A3220, 0x1E1218, 0x9A4A44, 0, 0.6f, Beard: Stubble), HairStyle.Crop, 0x261A20,
            Wardrobe.Suit(0xC8832E, 0x7A1F45), null, -8)),
        new("The Telegraphist", 0xE88FA0,
            Who(new(0xF6D0AE, 0x4A2A1E, 0x2A1A20, 0xD23A50, 1, 0), HairStyle.Bob, 0x2E2030, Wardrobe.Crew(0xF0755E), null, 8,
            Expression.Joy)),
        new("The Sailmaker", 0xF0CE8A,
            Who(new(0xC98E62, 0x6A3E1E, 0x3A2018, 0xB84050), HairStyle.None, 0x2A1A20, Wardrobe.Crew(0x178A8E), Hats.Scarf(0x1FA3A0), -8)),
        new("The Harbour Master", 0x9AB8E8,
            Who(new(0xF2C6A4, 0x4E7EB0, 0xE8E0E4, 0xB8645E, 0, 0.5f, 0.9f, Moustache: Walrus), HairStyle.Wreath, 0xF2ECEE,
            Wardrobe.Suit(0x4A5A8A, 0xC23A4E), Hats.Glasses(0xD9963E), 8)),
        new("The Singer", 0xF5A86E,
            Who(new(0x7A4630, 0x4A2416, 0x1C1016, 0xA82E48), HairStyle.Afro, 0x3A2228, Wardrobe.Gown(0xF0B63E), Jewellery.Hoops, -10,
            Expression.Joy), Hat: true),
        new("The Messenger", 0xA8D08A,
            Who(new(0xFAD8C0, 0x4E9A5A, 0xB45A26, 0xD0686A, 0.15f, 0.3f, Freckles: true), HairStyle.Short, 0xD8702E,
            Wardrobe.Crew(0x2E7A62), null, 10, Expression.Joy)),
        new("The Florist", 0x8AC6C0,
            Who(new(0xB87A50, 0x4A2A18, 0x241418, 0xB83048), HairStyle.Waves, 0x33202A, Wardrobe.Gown(0xD23A6A), Jewellery.Emeralds, 8,
            Expression.Coy)),
        new("The Librarian", 0xC6A0E0,
            Who(new(0xF4CCB0, 0x6A86A0, 0xB8B0B8, 0xC04A5A, 0.8f, 0, 0.8f), HairStyle.Chignon, 0xD6D0DC, Wardrobe.Crew(0xA04A90),
            Hats.Glasses(0xC23A5A, cat: true), -8)),
        new("The Spice Merchant", 0xE2B08A,
            Who(new(0xA86E48, 0x3E2414, 0x1E1418, 0x9A4A44, 0, 0.7f, Beard: Full, Moustache: Stache), HairStyle.None, 0x1E1418,
            Wardrobe.Suit(0xF0E2CC, 0x178A5E), Hats.Turban(0xB0264A, Palette.Go), 8), Hat: true),
        new("The Tinker", 0xF3C0CC,
            Who(new(0xFBDCCB, 0x8A5AC0, 0x9A4A70, 0xD8406A), HairStyle.Pixie, 0xF07EA4, Wardrobe.Crew(0x4A3A8E),
            Hats.Glasses(0x3A2A6A), 10, Expression.Joy)),
        new("The Painter", 0x8EB4E4,
            Who(new(0xEFC09A, 0x4A6A3A, 0x3A241C, 0xB4605A, 0, 0.6f, Moustache: Stache), HairStyle.Short, 0x4A3024,
            Wardrobe.Crew(0x2A3E7E), Hats.Beret(0xC23248), -10), Hat: true),
        new("Tassel", 0x8E5AB8, Animal: Beast.Squirrel, Hat: true),
        new("Ondine", 0xF0B76A, new(Cast.Ondine, Expression.Warm, Side: 8, Tilt: 3), Hat: true),
        new("Corvin", 0x9A8AC8, new(Cast.Corvin, Expression.Sly, Side: -9, Tilt: -3)),
        new("The Impresario", 0xE89AB0,
            Who(new(0xF9D6BE, 0x3E8A6A, 0x8A3420, 0xC8283E), HairStyle.Waves, 0xC24A2A, Wardrobe.Suit(0x2A1A3A, 0xCF3056),
            Hats.TopHat(0x3A2050, 0xCF3056), 12, Expression.Coy), Hat: true),
        new("Maribel", 0x8EC2E4, new(Cast.Maribel, Expression.Joy, Side: -8, Tilt: -4), Hat: true),
        new("The Collector", 0xB8A8E8,
            Who(new(0xF6D4BC, 0x6A8AC0, 0x5A4A5A, 0xB0605A, 0, 0.8f, 0.5f), HairStyle.Swept, 0x8A8494, Wardrobe.Suit(0x3A2A5E, 0xEBB04C),
            Hats.Monocle, -10, Expression.Sly)),
        new("The Lamplighter", 0x9EC2F0,
            Who(new(0xFDE2D4, 0x5AA0D8, 0xC8B088, 0xE0708A), HairStyle.Plaits, 0xF2DCA8, Wardrobe.Crew(0x5E7ED0), null, -10,
            Expression.Joy)),
        new("The Engineer", 0xE6B4D0,
            Who(new(0xE2AC80, 0x4A2E1C, 0x2A1A1E, 0xB86058, 0.1f, 0.4f), HairStyle.Curly, 0x3A262C, Wardrobe.Suit(0x5A8A5E, 0xF0B63E),
            Hats.Glasses(0x4A2A1E), 10, Expression.Joy), Hat: true),
        new("The Night Owl", 0x5A6AB8, Animal: Beast.Owl),
        new("The Harbour Cat", 0xF2B8C4, Animal: Beast.Cat),
        new("The Summer Guest", 0x9CD4E6,
            Who(new(0xF3C29C, 0x3A7A9A, 0x7A4A2A, 0xD4485A, Freckles: true), HairStyle.Waves, 0x9A5E34, Wardrobe.Gown(0x3E8ED0),
            Hats.Straw(0xD2405E), 8, Expression.Joy), Hat: true),
        new("The Fox", 0x6EB4A8, Animal: Beast.Fox),
    ];

    /// <summary>Paints a picture into a square; clip it to its frame.</summary>
    public static void Draw(SKCanvas canvas, SKRect area, Avatar avatar)
    {
        var ground = Brush.Tone(avatar.Ground);
        canvas.Save();
        // Figures are larger than the square, shoulders above all, and the glow spreads too; this
        // cuts them off at its edge. Rounded corners are left to the caller.
        canvas.ClipRect(area);
        // Animals get a lighter ground than people: their first colour starts from the light tone
        // instead of the base, then goes a tenth of the way to white.
        canvas.Round(area, 0, Colors.Blend(avatar.Animal == null ? ground.Base : ground.Light, SKColors.White, 0.1f), ground.Base, ground.Deep);
        // Sits at the upper left, the side from which Brush lights its forms.
        canvas.Glow(area.Left + area.Width * 0.32f, area.Top + area.Height * 0.25f, area.Width * 0.6f, SKColors.White.Fade(0.45));
        // Keeps the figure apart from the ground, because Cast darkens whatever is already painted
        // in its layer. Without this the shadows would also stain the ground.
        canvas.SaveLayer();
        canvas.Translate(area.MidX, area.MidY);
        if (avatar.Person is { } person)
        {
            // A square shows 560 units of the figure's grid with Hat and 490 without.
            canvas.Scale(area.Width / (avatar.Hat ? 560 : 490));
            // Puts the point 450, 342 or 450, 376 of the figure in the middle. With Hat the square
            // shows y from 62 to 622, otherwise from 131 to 621: the lower edge stays put and the
            // extra room goes above the head.
            canvas.Translate(-450, avatar.Hat ? -342 : -376);
            Figure.Paint(canvas, person, 0);
        }
        // The matrix still holds the person's scale if that branch ran, so a picture must not have
        // both. With neither, only the ground appears.
        if (avatar.Animal is { } animal)
        {
            canvas.Scale(area.Width / (avatar.Hat ? 390 : 340));
            // Moves the eyes below the middle. With Hat the square shows y from -267 to 123,
            // enough for the squirrel's ears, which reach -248; without it the view starts at
            // -216, above the fox's ears at -188.
            canvas.Translate(0, avatar.Hat ? 72 : 46);
            // Eyes open, with a slight glance to the right: 0.2 moves the pupils by 0.8 units.
            animal.Draw(canvas, 0, 0.2f, 0);
        }
        // The first Restore merges the figure's layer with the ground, the second lifts the clip.
        canvas.Restore();
        canvas.Restore();
    }

    /// <summary>
    /// The tilt follows from the side, so a head turned by 10 leans by 4. Without a mood the face
    /// is Warm. The poses built from Cast bypass this and give their own tilt.
    /// </summary>
    private static Pose Who(
        Features features, HairStyle hair, uint colour, Outfit outfit, Action<SKCanvas, Turn>? extra, float side, Expression? mood = null) =>
        new(new Character("", features, hair, colour, outfit, Jewels: extra), mood ?? Expression.Warm, Side: side, Tilt: side * 0.4f);
}
