using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;
using PreBooster = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;

namespace Starveil.Rules;

/// <summary>What the player does in the running level. What the board accepts goes into the journal with the board's tick.</summary>
public sealed partial class GameLogicManager
{
    public Simulator? GetCurrentGame() => m_CurrentGame;

    public bool Click(int x, int y)
    {
        if (m_CurrentGame?.Click(new Vector2Int(x, y)) != true) return false;

        JournalGameplay(Kind.GAMEPLAY_CLICK, $"{x}", $"{y}", Tick());
        return true;
    }

    public bool Switch(int x0, int y0, int x1, int y1)
    {
        if (m_CurrentGame?.Switch(new Vector2Int(x0, y0), new Vector2Int(x1, y1)) != true) return false;

        JournalGameplay(Kind.GAMEPLAY_SWITCH, $"{x0}", $"{y0}", $"{x1}", $"{y1}", Tick());
        return true;
    }

    /// <summary>Whether the board is at rest and accepts the power-up in this cell, and the player has a free or an owned one to use.</summary>
    public bool CanApplyPowerUpInBoard(int x, int y, PowerUp.POWERUP_TYPE powerUpType) =>
        m_CurrentGame?.IsBoardStable() == true
        && (m_FreePowerUpUses.Contains(powerUpType) || Player.GetPowerUpAmount(powerUpType) > 0)
        && m_CurrentGame.CanApplyPowerUpAt(x, y, powerUpType);

    /// <summary>Uses a power-up: a free one first, then one of the player's own.</summary>
    public bool ApplyPowerUpInBoard(int x, int y, PowerUp.POWERUP_TYPE powerUpType)
    {
        if (!CanApplyPowerUpInBoard(x, y, powerUpType)) return false;

        bool isFree = m_FreePowerUpUses.Remove(powerUpType);
        CurrentGame.ApplyPowerUpAt(x, y, powerUpType, isFree ? Board.POWER_UP_FREE_USED_ID : Board.POWER_UP_USED_ID);
        JournalGameplay(Kind.GAMEPLAY_USE_POWERUP, $"{x}", $"{y}", $"{(int)powerUpType}", Tick());
        if (isFree) Player.NotifyPowerUpsChanged();
        else Player.UsePowerUp(powerUpType);

        return true;
    }

    /// <summary>Whether the shuffler can be used on the running level's board.</summary>
    public bool UserCanShuffleBoard() => m_CurrentGame?.m_Board.CanApplyPowerUpAt(0, 0, PowerUp.POWERUP_TYPE.SHUFFLER) == true;

    /// <summary>Whether there is a booster on the board that isn't golden yet.</summary>
    public bool UserCanGoldifyBoostersInBoard() => m_CurrentGame?.m_Board.GetBoostersAmount(level: 0) > 0;

    /// <summary>The purchase that is a level's n-th retry, counted from 1.</summary>
    public static string GetRetryItemId(int retryNumber) => $"Retry{retryNumber}";

    public bool PurchaseRetryAvailable() => GetRetryPurchaseDef() != null;

    /// <summary>Buys extra moves after the moves ran out.</summary>
    public bool PurchaseRetry() => PurchaseRetryInternal(GetRetryValue());

    /// <summary>Buys the n-th retry. The second and third one come with boosters.</summary>
    public bool PurchaseRetryInternal(int retryNumber)
    {
        if (!PurchaseInGameItem(GetRetryItemId(retryNumber), save: true, trackAsEvent: false)) return false;

        JournalGameplay(Kind.GAMEPLAY_ADD_MOVES, $"{retryNumber - 1}");
        List<PreBooster> boosters = retryNumber switch
        {
            2 => [PreBooster.ROCKET],
            3 => [PreBooster.ROCKET, PreBooster.BOMB],
            _ => [],
        };
        CurrentGame.AddPreBoostersToBoard(boosters, $"MovesPreBoosters_{retryNumber}", first: false);
        return true;
    }

    /// <summary>The player declined extra moves, so the level ends.</summary>
    public void RejectAddMoves()
    {
        JournalGameplay(Kind.GAMEPLAY_REJECT_ADD_MOVES);
        CurrentGame.AddMovesAllowed(0);
    }

    /// <summary>Buys something for the game's own currencies, in a level or outside.</summary>
    /// <param name="trackAsEvent">Journal the purchase by itself; false when it is part of something that is journaled.</param>
    public bool PurchaseInGameItem(string itemId, bool save, bool trackAsEvent)
    {
        if (GetPurchaseDef(itemId) is not { m_Source: { } source } purchase || !CanPay(source)) return false;

        // If one of the items can't be granted, nothing is sold.
        if (purchase.m_Items?.Find(item => !IsKnown(item.m_ItemType)) is { } unknown)
        {
            RulesLog.Warning($"Purchase {itemId} isn't sold: it holds an item of the unknown type {unknown.m_ItemType}.");
            return false;
        }

        if (trackAsEvent && m_CurrentGame != null) JournalGameplay(Kind.PURCHASE_PROCESS, itemId, Tick());
        else if (trackAsEvent) Journal(Kind.PURCHASE_PROCESS, itemId, null);

        ProcessPurchase(purchase);
        Pay(source, itemId);
        if (save) Save();

        return true;
    }

    public int GetBoardMinY(int x) => CurrentGame.m_Board.GetBoardMinY(x);

    public int GetBoardMaxY(int x) => CurrentGame.m_Board.GetBoardMaxY(x);

    public int GetBoardMinX(int y) => CurrentGame.m_Board.GetBoardMinX(y);

    public Board.ReplayData? GetReplayData() => m_CurrentGame?.GetReplayData();

    private string Tick() => $"{CurrentGame.m_Board.m_CurrentTick}";

    private bool CanPay(ShopSource source) => source.m_CurrencyType switch
    {
        Global.CURRENCY_TYPE.SOFT => source.m_Price <= Player.m_RealSoftCurrency,
        Global.CURRENCY_TYPE.HARD => source.m_Price <= Player.m_RealHardCurrency,
        Global.CURRENCY_TYPE.AI_TICKETS => source.m_Price <= Player.m_RealAITickets,
        Global.CURRENCY_TYPE.CUSTOMIZATION => source.m_Price <= Player.m_RealCustomizationCurrency,
        Global.CURRENCY_TYPE.FREE => true,
        _ => false,
    };

    private void Pay(ShopSource source, string itemId)
    {
        int price = (int)source.m_Price;
        switch (source.m_CurrencyType)
        {
            case Global.CURRENCY_TYPE.SOFT:
                Player.SubstractSoftCurrency(price, itemId);
                break;
            case Global.CURRENCY_TYPE.HARD:
                Player.m_HardCurrency -= price;
                break;
            case Global.CURRENCY_TYPE.AI_TICKETS:
                Player.m_AITickets -= price;
                break;
            case Global.CURRENCY_TYPE.CUSTOMIZATION:
                Player.SubstractCustomizationCurrency(price);
                break;
        }
    }
}
