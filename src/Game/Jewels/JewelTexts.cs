using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>The words that stand on the screens around jewels.</summary>
internal static class JewelTexts
{
    /// <summary>With the level.</summary>
    public static string LevelForNextJewel => Get("TID_LEVEL_FOR_NEXT_JEWEL");

    public static string TapAgainToSkip => Get("TID_TAP_AGAIN_TO_SKIP");

    /// <summary>On the button that puts the next jewel on the bench.</summary>
    public static string Begin => Get("TID_BEGIN");

    private static string Get(string name) => TextFormatter.Translate($"JEWELRY/SCREEN/{name}");
}
