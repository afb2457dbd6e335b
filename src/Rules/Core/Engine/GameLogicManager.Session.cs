using System.Diagnostics.CodeAnalysis;
using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Rules;

/// <summary>What happens around a play session: its start, the daily login reward and the lives that team mates gave.</summary>
public sealed partial class GameLogicManager
{
    /// <summary>Starts a session. A player who was away long enough is welcomed back with a reward.</summary>
    public void StartSession(
        string build,
        string deviceId,
        string deviceModel,
        string language,
        string os,
        int? previousSessionDuration,
        Global.ABTestingIDs aBTestingID,
        out PurchaseDef? welcomeBackReward)
    {
        var now = Player.GetCurrentTimeOffset();
        var (hours, purchaseId) = Global.GetWelcomeBackConfig(Player.welcomeBackCount);
        welcomeBackReward = (now - Player.m_StartSessionTime).TotalHours >= hours ? GetPurchaseDef(purchaseId) : null;
        if (welcomeBackReward != null)
        {
            ProcessPurchase(welcomeBackReward);
            Player.welcomeBackCount++;
        }

        Player.ForgetClosedEvents();
        Player.m_StartSessionTime = now;
        Player.abSelection = aBTestingID;
        JournalAndSave(
            Kind.START_SESSION,
            build, deviceId, deviceModel, language, os, $"{previousSessionDuration}", $"{aBTestingID}");
    }

    /// <summary>Grants the day's login reward, twice over while the player holds the buff for it.</summary>
    public bool ClaimDailyReward([NotNullWhen(true)] out PurchaseDef? purchaseDef)
    {
        purchaseDef = null;
        if (m_DailyRewards == null || !Player.IsDailyRewardAvailable()) return false;

        var items = m_DailyRewards.GetDailyReward(Player.dailyRewardAmount).m_Items;
        purchaseDef = new PurchaseDef
        {
            m_Id = $"daily_reward_{Player.dailyRewardAmount}",
            m_Items = Player.HasBuff(PlayerData.ACCOUNT_BUFFS.DAILY_REWARD_X2) ? [.. items, .. items] : [.. items],
            m_Source = new ShopSource { m_SourceType = Global.SOURCE_TYPE.DAILY_REWARD },
        };
        ProcessPurchase(purchaseDef);
        Player.dailyRewardAmount++;
        Player.dailyRewardTime = MidnightBefore(Player.GetCurrentTimeOffset());
        JournalAndSave(Kind.DAILY_REWARD);
        return true;
    }

    public bool CanClaimStoredLives() => Player.m_Tries < Player.m_MaxLives;

    /// <summary>Uses one of the lives that team mates gave.</summary>
    public bool ClaimStoredLives(string id)
    {
        if (!CanClaimStoredLives() || !Player.m_StoredTries.Remove(id)) return false;

        Player.AddTries(1);
        JournalAndSave(Kind.USE_STORED_LIFES, id);
        return true;
    }

    /// <summary>Keeps a life that a team mate gave. A gift that arrives twice is kept and counted once.</summary>
    public void AddClaimableTries(string timestamp, string playerId)
    {
        if (Player.m_StoredTries.TryAdd(timestamp, playerId)) Player.m_Stats.m_HelpsReceived++;
    }

    /// <summary>Keeps several given lives at once: each gift's time stamp with its giver.</summary>
    public void AddStoredLifes(Dictionary<string, string> ids)
    {
        foreach (var (timestamp, playerId) in ids) Player.m_StoredTries.TryAdd(timestamp, playerId);
    }

    public void SetTeamId(string? teamId) => Player.m_CurrentTeamId = teamId;

    internal static DateTimeOffset MidnightBefore(DateTimeOffset now) => new(now.UtcDateTime.Date, TimeSpan.Zero);
}
