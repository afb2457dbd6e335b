namespace Starveil.Ui;

/// <summary>Spacing steps on the 1080 x 1920 canvas. All are multiples of 12; the default window shows half the size.</summary>
public static class Space
{
    public const float S = 24, M = 36, L = 48, MARGIN = 36;
}

/// <summary>Corner radii: the larger the surface, the rounder.</summary>
public static class Radius
{
    public const float CHIP = 18, TILE = 30, BUTTON = 42, PANEL = 60;
}
