namespace Starveil.Characters;

/// <summary>What a mouth does. Smile lifts the corners, Skew lifts one more than the other, Round narrows it to an O.</summary>
public sealed record Mouth(float Smile = 0.5f, float Open = 0, float Round = 0, float Skew = 0, float Width = 30);

/// <summary>What a face says. Look is where the eyes go (-1 to 1), Worry lifts the inner brows, Cocked lifts one brow.</summary>
public sealed record Expression(Mouth Mouth, float Eyes = 1, float Cheeks = 0.1f, float LookX = 0, float LookY = 0, float Brows = 0, float Worry = 0,
    float Cocked = 0)
{
    public static readonly Expression
        Warm = new(new(0.95f, Skew: 0.3f, Width: 34), Cheeks: 0.22f, Brows: 0.1f, Cocked: 0.25f),
        Joy = new(new(0.9f, Open: 0.8f, Width: 33), Eyes: 1.06f, Cheeks: 0.24f, Brows: 0.6f),
        Wow = new(new(0.5f, Open: 1, Round: 0.45f), Eyes: 1.22f, Cheeks: 0, Brows: 1, Worry: 0.1f),
        Musing = new(new(0.12f, Round: 0.25f, Skew: 0.7f, Width: 25), Eyes: 0.84f, Cheeks: 0.16f, LookX: 0.85f, LookY: -0.65f, Brows: 0.1f, Cocked: 0.8f),
        Coy = new(new(0.8f, Skew: 0.75f), Eyes: 0.72f, Cheeks: 0.3f, LookX: -0.5f, Brows: 0.15f, Cocked: 0.5f),
        Sad = new(new(-0.75f, Width: 24), Eyes: 0.92f, Cheeks: 0.05f, LookY: 0.25f, Brows: 0.1f, Worry: 1),
        Sly = new(new(0.85f, Skew: 1, Width: 34), Eyes: 0.68f, Cheeks: 0.3f, LookX: 0.8f, Brows: -0.35f, Worry: -0.75f, Cocked: 0.9f),
        Gasp = new(new(-0.1f, Open: 0.95f, Round: 0.8f), Eyes: 1.25f, Cheeks: 0, Brows: 1.1f, Worry: 0.4f);
}
