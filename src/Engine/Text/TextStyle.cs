namespace Starveil.Engine;

/// <summary>The weights of the typeface that comes with the program.</summary>
public enum FontWeight { THIN, LIGHT, REGULAR, MEDIUM, SEMI_BOLD, BOLD }

/// <summary>A text role: size on the 1080 canvas, weight, extra boldness and letter spacing (both in em).</summary>
public readonly record struct TextStyle(float Size, FontWeight Weight = FontWeight.BOLD, float Swell = 0, float Tracking = 0);
