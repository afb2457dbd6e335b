/*
 * Holds the figures the game can show, as static tables built once when the class is first used. A
 * character gathers face features, hair, outfit and jewels; a pose adds an expression, arms, turn
 * angles and sometimes a load. Callers look up a picture by its key, and Figure and Face turn
 * those numbers into drawing. Static fields are set in the order they are written, so the
 * characters must stay above the poses that use them.
 */
namespace Starveil.Characters;

/// <summary>Who is who, and every pose as data.</summary>
public static class Cast
{
    /// <summary>
    /// Twirl goes in as a moustache and Tuft as a beard, both in the grid of Face with y growing
    /// downwards. Face draws the beard inside the face outline and the moustache after that clip is
    /// lifted, so only the moustache may reach past the cheeks.
    /// </summary>
    private const string Twirl = "M0 71C-14 61-30 69-40 79C-49 86-60 82-62 68C-70 86-56 98-40 93C-24 89-10 80 0 80C10 80 24 89 40 93C56 98 70 86 62 68C60 82 49 86 40 79C30 69 14 61 0 71Z", Tuft = "M-12 122C-6 118 6 118 12 122C14 138 8 154 0 166C-8 154-14 138-12 122Z";

    /// <summary>
    /// MaribelHeist copies Maribel with nested with-expressions, so skin, freckles and hair colour
    /// follow any change to her, and she must be declared first. Corvin's Lashes of 0.25 also thin
    /// his lips and thicken his brows, as Face reads that number for all three.
    /// </summary>
    public static readonly Character
        Ondine = new("Ondine", new(0xF6C9A8, 0x27A67C, 0x7A2E24, 0xC8324C, Mole: true), HairStyle.Chignon, 0xA03C2A, Wardrobe.Atelier, 0xC8324C, Jewellery.Emeralds),
        Maribel = new("Maribel", new(0xB87650, 0x8A4A1E, 0x2E1620, 0xB8304E, Freckles: true), HairStyle.Curly, 0x63302C, Wardrobe.Parade, 0xEBB04C, Jewellery.Ribbon),
        MaribelHeist = Maribel with
        {
            Features = Maribel.Features with { Mask = 0x3A1A48 },
            Hair = HairStyle.CapCurls,
            Outfit = Wardrobe.Burglar,
            Jewels = Jewellery.Cap
        },
        Corvin = new("Corvin", new(0xEDBE98, 0x7A4CC8, 0x2A1A30, 0xA8483E, Lashes: 0.25f, Jaw: 0.75f, Moustache: Twirl, Beard: Tuft), HairStyle.Swept, 0x35264A,
            Wardrobe.Tailcoat, Jewels: Jewellery.SilverLock);

    /// <summary>
    /// Left and Right are sides of the picture, not of the person. Side, Up, Tilt and Lean are
    /// degrees. The index syntax lets a repeated key replace the earlier pose without an error.
    /// </summary>
    public static readonly Dictionary<string, Picture> Poses = new()
    {
        ["ONDINE"] = new Pose(Ondine, Expression.Warm,
            Left: new(196, 846, 298, 962, Hand.Hip, 112),
            Right: new(676, 868, 728, 700, Hand.Pinch, 6, Holds: Prop.DIAMOND),
            Side: 12, Tilt: 5, Lean: -2),
        ["ONDINE_WOW"] = new Pose(Ondine, Expression.Wow,
            Left: new(214, 850, 316, 612, Hand.Rest, 8, Mirror: true),
            Right: new(690, 850, 756, 668, Hand.Open, 22),
            Side: 10, Up: 3, Tilt: -6, Lean: 2),
        ["ONDINE_WOW_LOOK_UP"] = new Pose(Ondine, Expression.Wow with { LookY = -0.8f, LookX = 0.5f },
            Left: new(232, 870, 388, 830, Hand.Rest, 62),
            Right: new(726, 800, 752, 596, Hand.Point, 16),
            Side: 18, Up: 18, Tilt: 8, Lean: -3),
        ["ONDINE_THINKING"] = new Pose(Ondine, Expression.Musing,
            Left: new(246, 884, 500, 932, Hand.Grip, 78),
            Right: new(664, 890, 590, 646, Hand.Point, -16),
            Side: 12, Tilt: 7, Lean: 1),
        ["ONDINE_HAIR"] = new Pose(Ondine, Expression.Coy,
            Left: new(196, 846, 298, 962, Hand.Hip, 112),
            Right: new(800, 500, 706, 318, Hand.Rest, -44),
            Side: -14, Tilt: 8, Lean: -3),
        ["ONDINE_UPSET"] = new Pose(Ondine, Expression.Sad,
            Left: new(236, 890, 398, 866, Hand.Blade, 20, Mirror: true),
            Right: new(664, 890, 502, 866, Hand.Blade, -20),
            Side: -10, Up: -8, Tilt: -8, Lean: 2),
        ["MARIBEL"] = new Pose(Maribel, Expression.Joy,
            Left: new(186, 890, 284, 968, Hand.Grip, 62),
            Right: new(714, 890, 616, 968, Hand.Grip, -62, Mirror: true),
            Side: -10, Tilt: -7, Lean: 2, Carries: new(Prop.GIFT, 450, 900, 118)),
        ["MARIBEL_HEIST"] = new Pose(MaribelHeist, Expression.Coy,
            Left: new(236, 868, 318, 752, Hand.Fist, 12, Mirror: true),
            Right: new(676, 862, 536, 612, Hand.Point, -14),
            Side: 10, Tilt: 7, Lean: 3, Carries: new(Prop.SACK, 204, 806, 132, 30, Behind: true)),
        ["CORVIN"] = new Pose(Corvin, Expression.Sly,
            Left: new(196, 870, 330, 900, Hand.Rest, 70),
            Right: new(700, 880, 754, 690, Hand.Pinch, 8, Holds: Prop.DIAMOND),
            Side: 14, Tilt: 4, Lean: -2),
        ["CORVIN_PLOTTING"] = new Pose(Corvin, Expression.Sly with { LookX = -0.7f },
            Left: new(200, 910, 352, 906, Hand.Blade, 33, Mirror: true),
            Right: new(700, 910, 548, 906, Hand.Blade, -33),
            Side: -14, Up: -8, Tilt: -6, Lean: 2),
        ["CORVIN_SURPRISED"] = new Pose(Corvin, Expression.Gasp,
            Left: new(196, 880, 340, 850, Hand.Rest, 56),
            Right: new(712, 850, 772, 660, Hand.Open, 20),
            Side: 12, Tilt: 6, Lean: -4),
        ["TASSEL"] = new SquirrelPose(),
    };
}
