namespace Starveil.LevelPlay;

/// <summary>Marks a thing that the player loses when he gives a level up.</summary>
public sealed class LosingRewardHandler(LosingRewardHandler.LosingRewardType type, bool showOnlyFirst = false) : Component
{
    public enum LosingRewardType
    {
        UNDEFINED,
        LIFE,
        SUPER_LIGHT_BALL,
        MARIBELS_GIFT,
    }

    public LosingRewardType m_LosingRewardType { get; } = type;

    /// <summary>It is worth a look only before all others.</summary>
    public bool m_ShowOnlyFirst { get; } = showOnlyFirst;

    /// <summary>This player really loses it.</summary>
    public bool IsBeingLost() => m_LosingRewardType switch
    {
        LosingRewardType.LIFE => !GameUtils.PlayerData.HasInfiniteLives(),
        LosingRewardType.MARIBELS_GIFT =>
            GameUtils.GameLogic.GetStreakLevel().level >= 1 && !GameUtils.PlayerData.HasBuff(PlayerData.ACCOUNT_BUFFS.INF_MARIBEL),
        _ => false,
    };
}
