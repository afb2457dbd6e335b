using System.Collections.Frozen;

namespace Starveil.Rules;

public static partial class Global
{
    /// <summary>The welcome-back rewards in the order they are given: after how many hours of absence, and which purchase.</summary>
    public static readonly IReadOnlyList<(int Hours, string PurchaseId)> WELCOME_BACK_CONFIG =
    [
        (1, "WelcomeBackInitialReward"),
        (72, "WelcomeBackReward"),
        (168, "WelcomeBackReward"),
        (720, "WelcomeBackReward"),
        (2160, "WelcomeBackReward"),
    ];

    /// <summary>The levels that count as tutorial levels in the statistics.</summary>
    public static readonly FrozenSet<int> TUTORIAL_LEVELS_IDX = FrozenSet.Create(
        1, 2, 3, 4, 5, 8, 11, 15, 16, 17, 18, 19, 20, 21, 31, 46, 58, 69, 80, 92, 103, 115, 136, 158, 180,
        201, 223, 254, 258, 326, 378, 431, 476, 536, 591, 651, 721);

    /// <summary>The power-ups that are free in the level that introduces them.</summary>
    public static readonly FrozenDictionary<int, IReadOnlyList<PowerUp.POWERUP_TYPE>> POWERUP_TUTORIALS =
        new Dictionary<int, IReadOnlyList<PowerUp.POWERUP_TYPE>>
        {
            [POWERUP_SINGLE_UNLOCK_LEVEL] = [PowerUp.POWERUP_TYPE.SINGLE],
            [POWERUP_ROW_UNLOCK_LEVEL] = [PowerUp.POWERUP_TYPE.ROW],
            [POWERUP_COLUMN_UNLOCK_LEVEL] = [PowerUp.POWERUP_TYPE.COLUMN],
            [POWERUP_SHUFFLER_UNLOCK_LEVEL] = [PowerUp.POWERUP_TYPE.SHUFFLER],
            [POWERUP_GOLDIFIER_UNLOCK_LEVEL] = [PowerUp.POWERUP_TYPE.GOLDIFIER],
        }.ToFrozenDictionary();

    private static readonly string[] BlockNames =
    [
        "TileObstacle", "TileValid", "YellowPiece", "BluePiece", "GreenPiece", "WhitePiece", "RedPiece", "TNT",
        "Rocket Horizontal", "Rocket Vertical", "Light Ball", "Drone", "Present Default", "Bouquete Petals",
        "Pearl Box", "Mail Box", "Egg", "Perfumes box", "Vase", "Lion", "Rose bouquete", "Snow", "Safe", "Bird",
        "Present Yellow", "Present Blue", "Present Green", "Present White", "Present Red", "Cuban chain", "Piggy",
        "Curtain", "Wedding ring", "Magic Vault", "Hedge Petals", "Crown", "Shelf/Turquoise", "Bird House", "Brisa",
        "Marble/Creeper", "Hedge", "Coin", "Tea pot", "Bricks", "Tissue/Clinex", "Sweet", "Bowling", "PiggyTwo",
        "Lights", "Alternate piece",
    ];

    /// <summary>The name of a board element for the level tools; empty for an id that has none.</summary>
    public static string GetBlockName(int id) => id >= 0 && id < BlockNames.Length ? BlockNames[id] : "";

    public static int GetBattlepassPointsGainedByDifficulty(Level.DIFFICULTY difficulty) => difficulty switch
    {
        Level.DIFFICULTY.NORMAL => 1,
        Level.DIFFICULTY.DIFFICULT => 3,
        Level.DIFFICULTY.SUPER_DIFFICULT => 5,
        _ => 0,
    };

    /// <summary>Returns the power-ups that are free in a level, as a new list.</summary>
    public static List<PowerUp.POWERUP_TYPE> GetFreePowerUpsInLevel(int lvl) =>
        POWERUP_TUTORIALS.TryGetValue(lvl, out var free) ? [.. free] : [];

    /// <summary>The welcome-back reward after a number of earlier ones; the last entry repeats.</summary>
    public static (int Hours, string PurchaseId) GetWelcomeBackConfig(int welcomeBackCount) =>
        WELCOME_BACK_CONFIG[Math.Min(welcomeBackCount, WELCOME_BACK_CONFIG.Count - 1)];

    public static bool GoldenBoosterEnabled(int level) => level >= GOLDEN_BOOSTERS_START;
}
