using VisualType = Starveil.Rules.PlayerData.VisualElement.VisualType;

namespace Starveil.Rules;

/// <summary>What the screens ask. Nothing here changes the player's document.</summary>
public sealed partial class GameLogicManager
{
    private const int NoNextSet = -1;

    public Simulator.GameConstants? GetGameConstants() => m_GameConstants;

    public PlayerLocalState GetPlayerLocalState() => m_PlayerLocalState;

    public PlayerData? GetPlayerData() => m_PlayerData;

    public bool PlayerDataLoaded() => m_PlayerData != null;

    public string? GetTeamId() => Player.m_CurrentTeamId;

    public ProgressionDef.ProgressionData[] GetWealthProgressionRewards() => m_WealthProgression?.m_Rewards ?? [];

    public ProgressionDef.ProgressionData[] GetLikesProgressionRewards() => m_SocialPointsProgression?.m_Rewards ?? [];

    public int GetTotalAmountOfJewelSets() => m_LoadedJewelSets.Count;

    public JewelDef? GetJewelDef(int id) => m_LoadedJewels.GetValueOrDefault(id);

    public PurchaseDef? GetPurchaseDef(string id) => m_LoadedPurchases.GetValueOrDefault(id);

    public List<PurchaseDef> GetPurchaseDefList() => [.. m_LoadedPurchases.Values];

    public Piece? GetLogicPiece(int pieceID) => m_LoadedPieces.GetValueOrDefault(pieceID);

    /// <summary>The definition of an avatar, theme, frame or room; null for one that the catalogue doesn't hold.</summary>
    public VisualElementDef? GetVisualElementDef(VisualType type, int id) => type switch
    {
        VisualType.AVATAR => m_LoadedAvatars.GetValueOrDefault(id),
        VisualType.THEME => m_LoadedThemes.GetValueOrDefault(id),
        VisualType.FRAME => m_LoadedFrames.GetValueOrDefault(id),
        VisualType.SKYBOX => m_LoadedSkyboxes.GetValueOrDefault(id),
        _ => null,
    };

    /// <summary>
    /// Returns the next level of the running endless loop with its progression, or -1 if there is no loop, and the player's own next level.
    /// </summary>
    public (int endlessLoopLevel, int playerLevel, bool inEndlessLoop, int endlessLoopProgression) GetNextLevels()
    {
        if (m_PlayerData == null) return (-1, 1, false, 0);

        return RunningEndlessLoop() is { } loop
            ? (loop.GetCurrentLevel(), Player.m_Level, true, loop.GetEventProgression())
            : (-1, Player.m_Level, false, 0);
    }

    /// <summary>The number of the level to play next: the running endless loop's, or else the player's own.</summary>
    public int GetNextLevelNumber()
    {
        var next = GetNextLevels();
        return next.inEndlessLoop ? next.endlessLoopLevel : next.playerLevel;
    }

    /// <summary>The number of the running level's next retry, counted from 1.</summary>
    public int GetRetryValue() => CurrentGame.m_Retries + 1;

    public PurchaseDef? GetRetryPurchaseDef() => GetPurchaseDef(GetRetryItemId(GetRetryValue()));

    /// <summary>Whether a use of the power-up is free: in the running level, or in the player's next one.</summary>
    public bool HasFreePowerUp(PowerUp.POWERUP_TYPE powerUpType) =>
        (m_CurrentGame != null ? m_FreePowerUpUses : Global.GetFreePowerUpsInLevel(Player.m_Level)).Contains(powerUpType);

    /// <summary>
    /// The moves that an item of extra moves brings. A player who keeps losing gets another batch for every five losses in a row.
    /// </summary>
    public int GetExtraMovesFromPurchaseDefItem(PurchaseDef.Item item)
    {
        const int MovesOnWinStreak = 5;
        const int LossesPerBatch = 5;
        const int MaxBonus = 30;

        return Player.m_Streak > 0
            ? MovesOnWinStreak
            : item.m_Amount + Math.Min(MaxBonus, item.m_Amount * (-Player.m_Streak / LossesPerBatch));
    }

    public List<PlayerData.VisualElement> GetAvailableVisualElements() => GetPlayerAvailableVisualElements(Player);

    /// <summary>
    /// Returns the unlocked elements that the player can use now. Those from a battle pass can only be used while the pass is running.
    /// </summary>
    public List<PlayerData.VisualElement> GetPlayerAvailableVisualElements(PlayerData playerData) =>
        playerData.m_UnlockedVisualElements.FindAll(element => GetVisualElementDef(element.m_Type, element.m_Id)?.m_UnlockType switch
        {
            Global.UNLOCK_TYPE.ALWAYS or Global.UNLOCK_TYPE.REWARD or Global.UNLOCK_TYPE.PROGRESSION => true,
            Global.UNLOCK_TYPE.TEMPORAL_EVENT => playerData.IsBattlePassRunning(element.m_EventId),
            _ => false,
        });

    public Profile GetProfile() => new(Player, isPlayer: true);

    /// <summary>Whether the player has reached a step above the last one that they claimed (given by its amount, or -1 for none).</summary>
    public static bool CanClaimProgressionReward(ProgressionDef progression, int playerProgress, int playerLastReward) =>
        progression.m_Rewards.TakeWhile(step => step.m_Amount <= playerProgress).Any(step => step.m_Amount > playerLastReward);

    public bool CanClaimWealthProgressionReward() => m_WealthProgression != null
        && CanClaimProgressionReward(m_WealthProgression, Player.GetTotalWealth(), Player.m_LastWealthRewardClaimed);

    public bool CanClaimSocialPointsProgressionReward() => m_SocialPointsProgression != null
        && CanClaimProgressionReward(m_SocialPointsProgression, Player.m_Stats.m_SocialPoints, Player.m_LastSocialPointsRewardClaimed);

    /// <summary>Returns the week of login rewards that contains the next one.</summary>
    public List<DailyRewardsDef.DailyReward> GetDailyRewards() => m_DailyRewards?.GetDailyRewards(Player.dailyRewardAmount) ?? [];

    private EndlessLoopEvent? RunningEndlessLoop()
    {
        var now = Player.GetCurrentTimeOffset();
        return Player.m_SubscribedEndlessLoop.Values.FirstOrDefault(loop => loop.m_State.IsRunning(now) && loop.LevelCount > 0);
    }
}
