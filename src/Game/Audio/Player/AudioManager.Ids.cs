/*
 * Ties the ids by which other code asks for sounds to a clip and a volume. At the start, the
 * manager puts the definitions into one dictionary for effects and one for music, and requests by
 * id are looked up there. An effect id without a definition plays nothing, and a looped request
 * for it returns the handle -1.
 */
namespace Starveil.Audio;

public sealed partial class AudioManager
{
    public enum SoundEffectId
    {
        NONE = 0,
        BUTTON_CLICK = 1,
        COINS_SPAWN = 2,
        COINS_COLLECT = 3,
        DIAMOND_SPAWN = 4,
        DIAMOND_COLLECT = 5,
        SCREENSHOT = 6,
        CERTIFICATE_OPEN = 7,
        CERTIFICATE_STAMP = 8,
        TASK_COMPLETE = 9,
        GOAL_COMPLETE = 10,
        SWOOSH_1 = 12,
        SWOOSH_2 = 13,
        TOOLTIP_SHOW = 14,
        PROGRESS_BAR = 15,
        LEVEL_LOST = 16,
        GAMEPLAY_MATCH = 17,
        GAMEPLAY_BOOSTER_CREATION = 18,
        GAMEPLAY_ROCKET = 19,
        GAMEPLAY_BOMB = 20,
        GAMEPLAY_DRONE_LIFT = 21,
        GAMEPLAY_DISCO = 22,
        GAMEPLAY_PROJECTILE = 23,
        GAMEPLAY_SWITCH = 24,
        GAMEPLAY_SWITCH_BACK = 25,
        GAMEPLAY_DIAGONAL_PIECE_FALL = 26,
        GAMEPLAY_DISCO_LOOP = 27,
        /// <summary>
        /// Not the highest value: ids go on to 62, with gaps such as 11, 32 and 33.
        /// </summary>
        _LAST = 28,
        LUXE_INCREASE = 29,
        LUXE_CHALLENGE_POPUP = 30,
        WEALTH_INCREASE = 31,
        FIVE_MOVES_LEFT = 34,
        LEVEL_WON = 35,
        DIAMOND = 38,
        DIAMOND_APPEAR = 39,
        DIALOGUE_TEXT = 40,
        CHEST_BOUNCE = 41,
        CHEST_OPEN = 42,
        SWOOSH_TITLE_1 = 43,
        SWOOSH_TITLE_2 = 44,
        ACHIEVEMENT = 45,
        DOG_WARF = 46,
        REWARD_APPEAR = 47,
        REWARD_POP = 48,
        NO_CURRENCY = 49,
        GAMEPLAY_FUSION_ROCKET_ROCKET = 50,
        GAMEPLAY_FUSION_ROCKET_BOMB = 51,
        GAMEPLAY_FEEDBACK_TIER_1 = 52,
        GAMEPLAY_FEEDBACK_TIER_2 = 53,
        GAMEPLAY_FEEDBACK_TIER_3 = 54,
        GOAL_REACH = 55,
        GAMEPLAY_BLOCKER_CLICK = 56,
        GOLDEN_BOOSTER_FULL = 57,
        GAMEPLAY_POWERUP_USED = 58,
        GAMEPLAY_FLYING_GOAL = 59,
        OPEN_REWARD = 60,
        DISAPPEAR = 61,
        DOOR_OPENING = 62,
    }

    /// <summary>
    /// NONE must stay 0, the initial value of the requested music, so that the first request for a
    /// track differs from it.
    /// </summary>
    public enum BackgroundMusicId { NONE = 0, MENU = 1, GAMEPLAY = 2, COUNT = 3 }

    /// <summary>Identifies a looped sound, so that it can be stopped; -1 if none was started.</summary>
    public readonly record struct LoopedSoundHandle(int Id);

    /// <summary>
    /// A type may occur only once in the database, as adding it to the dictionary again throws.
    /// </summary>
    public sealed record SoundEffectDefinition(SoundEffectId type, SoundClip clip, float volume = 0.5f);

    /// <summary>
    /// A cross-fade of 2 seconds spends its last second rising to this volume.
    /// </summary>
    public sealed record BackgroundMusicDefinition(BackgroundMusicId type, SoundClip clip, float volume = 0.5f);
}
