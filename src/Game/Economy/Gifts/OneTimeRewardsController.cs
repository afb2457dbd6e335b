using Starveil.App;
using Starveil.Menus;
using Starveil.Ui;
using Flag = Starveil.Rules.Global.ONE_TIME_REWARD_FLAG;
using PowerUpKind = Starveil.Simulation.PowerUp.POWERUP_TYPE;

namespace Starveil.Economy;

/// <summary>
/// Gives the gifts that an account gets only once, when the player comes home and has a reason for one. It remembers what the player has bought since
/// the menus were created.
/// </summary>
public sealed class OneTimeRewardsController
{
    private const int ManyPurchasesOfMoves = 5;

    private static readonly PowerUpKind[] PowerUps =
        [PowerUpKind.SINGLE, PowerUpKind.ROW, PowerUpKind.COLUMN, PowerUpKind.SHUFFLER, PowerUpKind.GOLDIFIER];

    private bool m_HasPaidThisSession;
    private int m_MovesBoughtCount;
    private bool m_SecondMovesOfferBought;

    /// <summary>Records that the player has paid with real money.</summary>
    public void HasPaidThisSession() => m_HasPaidThisSession = true;

    public void IncreaseMovesBought() => m_MovesBoughtCount++;

    /// <summary>Records that the player has bought moves for the second time in one level.</summary>
    public void SecondMovesOfferBought() => m_SecondMovesOfferBought = true;

    /// <summary>Gives all gifts that are due, one after another. Returns when the player has seen the last one.</summary>
    public IEnumerator HandleOneTimeRewards()
    {
        if (GameUtils.PlayerData is not { } player || GameUtils.DataManager.GetOneTimeRewardsData() is not { } data) yield break;
        for (var occasion = Flag.UNDEFINED + 1; occasion < Flag.COUNT; occasion++)
        {
            if (!data.m_Rewards.TryGetValue(occasion, out var gift) || !gift.IsFor(player.m_Level) || !HasArisen(occasion, player)) continue;
            if (!GameUtils.GameLogic.ClaimOneTimeReward(occasion, out var granted)) continue;
            yield return MenusScreenManager.Instance.ShowPendingReward($"{gift.m_Title}", $"{gift.m_Subtitle}", granted.m_Items);
        }
    }

    /// <summary>
    /// Whether there is a reason for a gift now. The reasons that are missing here are known only to the server, or are handled elsewhere.
    /// </summary>
    private bool HasArisen(Flag occasion, PlayerData player)
    {
        var (streak, hasNoLives) = (player.m_Streak, player.GetCurrentTries() == 0);
        return occasion switch
        {
            Flag.BUY_MOVES_TWICE_IN_A_ROW => m_SecondMovesOfferBought,
            Flag.NO_RESOURCES => hasNoLives && PowerUps.All(IsUsedUp),
            Flag.LOSS_STREAK_3 => streak <= -3,
            Flag.LOSS_STREAK_5 => streak <= -5,
            Flag.LOSS_STREAK_10 => streak <= -10,
            Flag.LOSS_STREAK_15 => streak <= -15,
            Flag.BUY_MANY_EXTRA_MOVES => m_MovesBoughtCount >= ManyPurchasesOfMoves,
            Flag.POWER_UP_REACHES_0 => PowerUps.Any(IsUsedUp),
            Flag.NO_LIVES => hasNoLives,
            Flag.PAYER_LOSES => m_HasPaidThisSession && streak < 0,
            Flag.PAYER_LOSES_3_TIMES => m_HasPaidThisSession && streak <= -3,
            Flag.PAYER_REACHES_0_LIVES => m_HasPaidThisSession && hasNoLives,
            _ => false,
        };

        bool IsUsedUp(PowerUpKind kind) => player.GetPowerUpAmount(kind) == 0;
    }
}
