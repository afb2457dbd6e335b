/*
 * Holds the entry points, the shared state and the checks of purchases, offers and looks. Run and
 * RunOnLevels create an instance, whose constructor gathers the known ids, and then call the
 * checks one after another. These do not throw for the mistakes they find but pass them to Report,
 * which fills m_Problems in the order of the calls. Complain must come last, because it turns that
 * list into a single exception.
 */
using System.Collections.ObjectModel;

namespace Starveil.Rules;

/// <summary>
/// Finds mistakes in the content that players would only notice in the middle of the game: references to missing definitions, chains that never end,
/// impossible steps. <see cref="RulesContent"/> runs it on everything it reads.
/// </summary>
public sealed partial class ContentCheck
{
    /// <summary>
    /// Ids of purchases that must be in the shop items although no definition has to mention them.
    /// CheckPurchases reports the missing ones, so an id that the rules newly grant has to be added
    /// here to be covered.
    /// </summary>
    private static readonly string[] PurchasesOfTheRules =
    [
        "Retry1", "WinLevel_N", "WinLevel_D", "WinLevel_SD",
        Global.DONATE_LIVES_REWARD_ID, Global.GIVE_SOCIAL_POINTS_REWARD_ID, Global.GENERATE_GALLERY_REWARD_ID,
        .. Global.WELCOME_BACK_CONFIG.Select(reward => reward.PurchaseId).Distinct(),
    ];

    private readonly ServerDatabase m_Content;
    /// <summary>
    /// Maps a definition object to the line it was read from. A definition without an entry is
    /// still reported, only without file and line.
    /// </summary>
    private readonly IReadOnlyDictionary<object, ContentLine> m_Lines;
    private readonly List<string> m_Problems = [];
    private readonly HashSet<string> m_Purchases;
    /// <summary>
    /// The ids that exist for each item type. CheckItems looks up an id only if its type is a key
    /// here; other types have just their amount checked.
    /// </summary>
    private readonly Dictionary<Global.ITEM_TYPE, HashSet<int>> m_Known;
    private readonly HashSet<int> m_Pieces;
    /// <summary>
    /// Lazy, because the constructor runs before CheckLevels has initialized the piece mapping that
    /// the engine is given. It is built only when a level gets as far as LevelCheck.
    /// </summary>
    private readonly Lazy<GameLogicManager> m_Rules;

    /// <summary>Null if the content has no levels. Those are checked when they are loaded.</summary>
    private readonly int? m_LastLevel;

    private ContentCheck(ServerDatabase content, IReadOnlyDictionary<object, ContentLine> lines)
    {
        m_Content = content;
        m_Lines = lines;
        // The sets silently swallow repeated ids, so building them can't fail on duplicates.
        // CheckUnique finds those later in the definitions themselves.
        m_Purchases = [.. content.m_ShopItems.Select(purchase => purchase.m_Id)];
        m_Pieces = [.. content.GetPieces().Select(piece => (int)piece.m_ExternalID)];
        m_Rules = new(() => RulesOfTheBoard(content));
        m_LastLevel = content.m_Levels.Count > 0 ? content.m_Levels.Max(level => level.d.LvlIdx) : null;
        m_Known = new()
        {
            [Global.ITEM_TYPE.AVATAR] = [.. content.m_Avatars.Select(avatar => avatar.m_Id)],
            [Global.ITEM_TYPE.FRAME] = [.. content.m_Frames.Select(frame => frame.m_Id)],
            [Global.ITEM_TYPE.THEME] = [.. content.m_Themes.Select(theme => theme.m_Id)],
            [Global.ITEM_TYPE.SKYBOX] = [.. content.m_Skyboxes.Select(room => room.m_Id)],
            [Global.ITEM_TYPE.JEWEL] = [.. content.m_JewelSets.SelectMany(set => set.m_JewelDefs).Select(jewel => jewel.m_Id)],
        };
        // Taking an avatar away needs an id that exists just as granting one does, so both types
        // share one set.
        m_Known[Global.ITEM_TYPE.REMOVE_AVATAR] = m_Known[Global.ITEM_TYPE.AVATAR];
    }

    /// <summary>Throws with everything that is wrong with the content.</summary>
    /// <param name="lines">The lines that the definitions were read from, for the messages.</param>
    public static void Run(ServerDatabase content, IReadOnlyDictionary<object, ContentLine> lines)
    {
        var check = new ContentCheck(content, lines);
        check.CheckPurchases();
        check.CheckOffers();
        check.CheckLooks();
        check.CheckSets();
        check.CheckRewards();
        check.CheckEvents();
        check.CheckLevels();
        check.Complain();
    }

    /// <summary>Throws with everything that is wrong with the levels alone.</summary>
    public static void RunOnLevels(ServerDatabase content)
    {
        // The messages about levels name the level instead of a line, so no lines are needed.
        var check = new ContentCheck(content, ReadOnlyDictionary<object, ContentLine>.Empty);
        check.CheckLevels();
        check.Complain();
    }

    private void Complain()
    {
        // All problems go into one message, one per line, so that they can be corrected together.
        if (m_Problems.Count > 0) throw new ContentException(string.Join('\n', m_Problems));
    }

    /// <summary>
    /// Adds the final period itself, so the problem text must come without one, as in "Level 5, m:
    /// a level needs moves."
    /// </summary>
    private void Report(string definition, string field, string problem) => m_Problems.Add($"{definition}, {field}: {problem}.");

    /// <summary>Reports a problem of a definition, together with the line that it was read from.</summary>
    private void Report(object definition, string name, string field, string problem) =>
        Report(m_Lines.TryGetValue(definition, out var line) ? $"{line.Place}: {name}" : name, field, problem);

    /// <summary>
    /// Gives one report per repeated id, placed at its last definition: three jewels with id 7 lead
    /// to a single message that says 3 definitions share it.
    /// </summary>
    private void CheckUnique<T, TId>(string kind, IEnumerable<T> definitions, Func<T, TId> idOf) where T : class where TId : notnull
    {
        foreach (var repeated in definitions.GroupBy(idOf).Where(group => group.Count() > 1))
        {
            Report(repeated.Last(), $"{kind} {repeated.Key}", "m_Id", $"{repeated.Count()} definitions share it");
        }
    }

    private void CheckPurchases()
    {
        CheckUnique("Purchase", m_Content.m_ShopItems, purchase => purchase.m_Id);
        foreach (string missing in PurchasesOfTheRules.Except(m_Purchases))
        {
            Report($"Purchase {missing}", "m_Id", "the rules grant it, but there is none");
        }
        foreach (var purchase in m_Content.m_ShopItems)
        {
            CheckItems(purchase, $"Purchase {purchase.m_Id}", nameof(purchase.m_Items), purchase.m_Items);
            // The pattern also fails for a null source. A price of 0 passes here, while
            // CheckOffers demands more than 0.
            if (purchase.m_Source is not { m_Price: >= 0 })
            {
                Report(purchase, $"Purchase {purchase.m_Id}", nameof(purchase.m_Source), "it needs a source and a price");
            }
        }
    }

    private void CheckOffers()
    {
        CheckUnique("Offer", m_Content.m_Offers, offer => offer.m_ShopItem.m_Id);
        foreach (var offer in m_Content.m_Offers)
        {
            string name = $"Offer {offer.m_ShopItem.m_Id}";
            if (offer.m_Source is not { m_Price: > 0 }) Report(offer, name, nameof(offer.m_Source), "nothing in the shop is free");
            if (offer is { m_IsOneTimePurchase: true, IsSoldForMoney: false })
            {
                Report(offer, name, nameof(offer.m_IsOneTimePurchase), "only purchases for money are recorded, so only they can be sold once");
            }
            if (offer is { m_DurationInMinutes: not null, m_ClientTrigger: PurchaseClientTrigger.NONE })
            {
                Report(offer, name, nameof(offer.m_DurationInMinutes), "nothing in the game starts this offer, so it cannot have a duration");
            }
            // Both dates may be missing, since comparing nulls with >= gives false. Just one date
            // fails the first half, and an end equal to the beginning fails the second.
            if ((offer.m_StartDate == null) != (offer.m_EndDate == null) || offer.m_StartDate >= offer.m_EndDate)
            {
                Report(offer, name, nameof(offer.m_EndDate), "a sale needs a beginning, and an end after it");
            }
        }
    }

    private void CheckItems(object definition, string name, string field, IEnumerable<PurchaseDef.Item>? items)
    {
        // Null counts as an empty list, so callers may pass optional rewards as they are.
        foreach (var item in items ?? [])
        {
            if (m_Known.TryGetValue(item.m_ItemType, out var known) && !known.Contains(item.m_ItemId))
            {
                Report(definition, name, field, $"there is no {item.m_ItemType} {item.m_ItemId}");
            }
            if (item.m_Amount < 1) Report(definition, name, field, $"{item.m_Amount} cannot be granted");
        }
    }

    private void CheckLooks()
    {
        CheckLooks("Avatar", Global.ITEM_TYPE.AVATAR, m_Content.m_Avatars);
        CheckLooks("Frame", Global.ITEM_TYPE.FRAME, m_Content.m_Frames);
        CheckLooks("Theme", Global.ITEM_TYPE.THEME, m_Content.m_Themes);
        CheckUnique("Room", m_Content.m_Skyboxes, room => room.m_Id);
    }

    /// <summary>
    /// The type must be a key of m_Known, or the indexer throws. Rooms skip this method and so need
    /// no definition with id 0.
    /// </summary>
    private void CheckLooks(string kind, Global.ITEM_TYPE type, IEnumerable<VisualElementDef> looks)
    {
        CheckUnique(kind, looks, look => look.m_Id);
        if (!m_Known[type].Contains(0)) Report($"{kind} 0", "m_Id", "every new player wears it, but there is none");
    }
}
