/*
 * Credits the contents of a purchase to a player's document and, for extra moves, to the running
 * level. The ProcessPurchase overloads lead into one loop that hands each item to GrantItem, which
 * changes the player directly or goes on to AddCurrency or GrantVisualElement. Jewel and visual
 * definitions come from the manager passed in, balances and unlocks go to the player passed in.
 * Moves need a level that is still set, so a grant that may contain them has to run before
 * m_CurrentGame is cleared, as OnLevelWin does.
 */
using VisualType = Starveil.Rules.PlayerData.VisualElement.VisualType;

namespace Starveil.Rules;

/// <summary>Grants everything that the player receives. Nothing here journals or saves; that is up to the callers.</summary>
public sealed partial class GameLogicManager
{
    /// <summary>Grants a purchase in the running level and to the installed player.</summary>
    /// <param name="eventTrigger">
    /// The id of the live event that grants the purchase. Elements that the player may only use during the event are stored with it.
    /// </param>
    public bool ProcessPurchase(PurchaseDef? purchase, string? eventTrigger = null) =>
        ProcessPurchase(this, m_CurrentGame, Player, purchase, eventTrigger);

    /// <summary>
    /// Names no event, so an element lent for an event is stored without that event's id.
    /// </summary>
    public bool ReceiveItem(PurchaseDef? purchase) => ProcessPurchase(purchase);

    /// <summary>
    /// Grants the items of a purchase one after the other. An item of an unknown kind ends the grant with false;
    /// what came before it stays granted.
    /// </summary>
    public bool ProcessPurchase(
        GameLogicManager gameLogic,
        Simulator? currentGame,
        PlayerData playerData,
        PurchaseDef? purchase,
        string? eventTrigger)
    {
        // A null purchase, or one without items, grants nothing and still counts as success. The
        // body therefore runs only with a purchase that isn't null.
        foreach (var item in purchase?.m_Items ?? [])
        {
            if (!GrantItem(gameLogic, currentGame, playerData, purchase!, item, eventTrigger))
            {
                RulesLog.Warning($"Purchase {purchase!.m_Id} stops at an item of the unknown type {item.m_ItemType}.");
                return false;
            }
        }

        return true;
    }

    /// <summary>Adds to one of the player's balances, or takes away when the amount is negative.</summary>
    public void AddCurrency(Global.CURRENCY_TYPE type, int amount) => AddCurrency(m_CurrentGame, Player, type, amount);

    /// <summary>
    /// A type without a case changes nothing and raises no error; GrantItem still reports such an
    /// item as granted.
    /// </summary>
    public static void AddCurrency(Simulator? currentGame, PlayerData player, Global.CURRENCY_TYPE type, int amount)
    {
        switch (type)
        {
            case Global.CURRENCY_TYPE.SOFT:
                player.AddSoftCurrency(amount);
                break;
            case Global.CURRENCY_TYPE.HARD:
                player.m_HardCurrency += amount;
                break;
            case Global.CURRENCY_TYPE.TRIES:
                player.AddTries(amount);
                break;
            // Adds the amount as it stands, without the bonus for losses that GrantItem applies to
            // moves from a purchase. Without a running level the moves are lost.
            case Global.CURRENCY_TYPE.MOVES:
                currentGame?.AddMovesAllowed(amount);
                break;
            case Global.CURRENCY_TYPE.WEALTH:
                player.m_PlayerExtraWealth += amount;
                break;
            case Global.CURRENCY_TYPE.AI_TICKETS:
                player.m_AITickets += amount;
                break;
            case Global.CURRENCY_TYPE.CUSTOMIZATION:
                player.AddCustomizationCurrency(amount);
                break;
        }
    }

    /// <summary>An item's readable name for logs and analytics.</summary>
    public static string GetItemIdStr(Global.ITEM_TYPE itemType, int itemId) => itemType switch
    {
        Global.ITEM_TYPE.GAMEPLAY_BOOSTER => $"{(Booster.BOOSTER_TYPE_GENERIC)itemId}",
        Global.ITEM_TYPE.GAMEPLAY_POWERUP => $"{(PowerUp.POWERUP_TYPE)itemId}",
        Global.ITEM_TYPE.CURRENCY => $"{(Global.CURRENCY_TYPE)itemId}",
        Global.ITEM_TYPE.INF_GAMEPLAY_BOOSTER => $"Inf {(Booster.BOOSTER_TYPE_GENERIC)itemId}",
        Global.ITEM_TYPE.INF_LIFES => "Inf Lifes",
        _ => $"{itemId}",
    };

    private bool GrantItem(
        GameLogicManager gameLogic,
        Simulator? currentGame,
        PlayerData player,
        PurchaseDef purchase,
        PurchaseDef.Item item,
        string? eventTrigger)
    {
        switch (item.m_ItemType)
        {
            case Global.ITEM_TYPE.GAMEPLAY_BOOSTER:
                player.AddBooster(item.m_ItemId, item.m_Amount);
                return true;
            case Global.ITEM_TYPE.GAMEPLAY_POWERUP:
                player.AddPowerUp(item.m_ItemId, item.m_Amount);
                return true;
            // Moves are split off from the other currencies because their number depends on the
            // streak. With an amount of 5 and a streak of -12, 12 / 5 gives 2 batches, so 5 +
            // min(30, 5 * 2) = 15 moves are added; after a win it is 5, whatever the item says.
            case Global.ITEM_TYPE.CURRENCY when item.m_ItemId == (int)Global.CURRENCY_TYPE.MOVES:
                currentGame?.AddMovesAllowed(GetExtraMovesFromPurchaseDefItem(item));
                // Raised even when no level is running and no moves were added.
                OnMovesAdded?.Invoke();
                return true;
            case Global.ITEM_TYPE.CURRENCY:
                AddCurrency(currentGame, player, (Global.CURRENCY_TYPE)item.m_ItemId, item.m_Amount);
                return true;
            case Global.ITEM_TYPE.JEWEL:
                // A jewel missing from the catalogue is still added, with a value of 0.
                var value = gameLogic.GetJewelDef(item.m_ItemId)?.m_BaseValue ?? 0;
                player.AddNewJewel(item.m_ItemId, value).completionDate = player.GetCurrentTimeOffset();
                return true;
            case Global.ITEM_TYPE.INF_GAMEPLAY_BOOSTER:
                player.AddPowerUpInfTime(item.m_ItemId, item.m_Amount);
                return true;
            case Global.ITEM_TYPE.INF_LIFES:
                player.AddLifesInfTime(item.m_Amount);
                return true;
            case Global.ITEM_TYPE.AVATAR:
                GrantVisualElement(gameLogic, player, purchase, VisualType.AVATAR, item.m_ItemId, eventTrigger);
                return true;
            case Global.ITEM_TYPE.FRAME:
                GrantVisualElement(gameLogic, player, purchase, VisualType.FRAME, item.m_ItemId, eventTrigger);
                return true;
            case Global.ITEM_TYPE.THEME:
                GrantVisualElement(gameLogic, player, purchase, VisualType.THEME, item.m_ItemId, eventTrigger);
                return true;
            case Global.ITEM_TYPE.SKYBOX:
                // A skybox never carries an event id, not even when its definition is lent for an
                // event.
                GrantVisualElement(gameLogic, player, purchase, VisualType.SKYBOX, item.m_ItemId, eventTrigger: null);
                return true;
            case Global.ITEM_TYPE.GALLERY_SLOT:
                player.AddGallerySlot(item.m_Amount);
                return true;
            case Global.ITEM_TYPE.ADD_BUFF:
                // The purchase's id is kept as the source, because REMOVE_BUFF looks for it.
                // Granting the same purchase twice adds two entries.
                player.m_AccountBuffs.Add(new() { m_SourceId = purchase.m_Id, m_BuffId = (PlayerData.ACCOUNT_BUFFS)item.m_ItemId });
                return true;
            case Global.ITEM_TYPE.REMOVE_BUFF:
                // Removes every copy that came from a purchase with this same id. If another
                // purchase gave the same buff, that entry stays and the buff with it.
                player.m_AccountBuffs.RemoveAll(buff => buff.m_SourceId == purchase.m_Id && (int)buff.m_BuffId == item.m_ItemId);
                return true;
            case Global.ITEM_TYPE.REMOVE_AVATAR:
                // For a marketplace purchase, the event id has to be the purchase's id, since
                // GrantVisualElement stores such avatars that way.
                player.RemoveVisualElement(new()
                {
                    m_Type = VisualType.AVATAR,
                    m_Id = item.m_ItemId,
                    m_EventId = IsFromMarketplace(purchase) ? purchase.m_Id : null,
                });
                return true;
            default:
                return false;
        }
    }

    private static void GrantVisualElement(
        GameLogicManager gameLogic,
        PlayerData player,
        PurchaseDef purchase,
        VisualType type,
        int id,
        string? eventTrigger)
    {
        // Only this element is dropped: GrantItem still returns true, so the rest of the purchase
        // is granted.
        if (gameLogic.GetVisualElementDef(type, id) is not { } def)
        {
            RulesLog.Warning($"Purchase {purchase.m_Id} names the {type} {id}, which the catalogue lacks. It is skipped.");
            return;
        }

        // The event id is kept only for lent elements, whose use is later checked against the
        // running battle pass through that id.
        bool isLent = def.m_UnlockType == Global.UNLOCK_TYPE.TEMPORAL_EVENT;
        var element = new PlayerData.VisualElement { m_Id = id, m_Type = type, m_EventId = isLent ? eventTrigger : null };
        // Replaces whatever the line above chose, so that REMOVE_AVATAR can name the avatar by its
        // purchase.
        if (type == VisualType.AVATAR && IsFromMarketplace(purchase)) element.m_EventId = purchase.m_Id;

        // A lent frame is worn at once. Only the temporary id is set, so the player's permanent
        // frame choice is kept underneath.
        if (type == VisualType.FRAME && isLent) player.m_AvatarVisuals.m_TemporalFrameId = id;

        player.AddVisualElement(element);
    }

    /// <summary>
    /// UNDEFINED is itself a declared member, so Enum.IsDefined alone would let it pass.
    /// </summary>
    private static bool IsKnown(Global.ITEM_TYPE type) => type != Global.ITEM_TYPE.UNDEFINED && Enum.IsDefined(type);

    /// <summary>
    /// A purchase without a source compares as null and so doesn't count as one from the
    /// marketplace.
    /// </summary>
    private static bool IsFromMarketplace(PurchaseDef purchase) => purchase.m_Source?.m_SourceType == Global.SOURCE_TYPE.MARKETPLACE;
}
