using Starveil.LevelVisuals;

namespace Starveil.LevelPlay;

/// <summary>Something that players may lose if they give up a level.</summary>
internal sealed record LosingRewardHandler(LosingRewardHandler.LosingRewardType m_LosingRewardType, Sprite Picture, Func<string> Text)
{
    public enum LosingRewardType
    {
        UNDEFINED,
        LIFE,
        SUPER_LIGHT_BALL,
        MARIBELS_GIFT,
    }

    /// <summary>Whether this player has the reward and would lose it.</summary>
    public bool IsBeingLost() => m_LosingRewardType switch
    {
        LosingRewardType.LIFE => !GameUtils.PlayerData.HasInfiniteLives(),
        LosingRewardType.MARIBELS_GIFT => GameUtils.GameLogic.GetStreakLevel() is { enabled: true, level: >= 1 }
            && !GameUtils.PlayerData.HasBuff(PlayerData.ACCOUNT_BUFFS.INF_MARIBEL),
        _ => false,
    };
}
