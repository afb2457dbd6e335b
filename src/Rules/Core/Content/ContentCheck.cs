namespace Starveil.Rules;

/// <summary>
/// Looks for definitions that would fail a player in the middle of the game: names that lead nowhere, chains that never
/// end, steps that can not be done. <see cref="RulesContent"/> runs it on everything it reads.
/// </summary>
public sealed partial class ContentCheck
{
    private static readonly string[] PurchasesOfTheRules =
    [
        "Retry1", "WinLevel_N", "WinLevel_D", "WinLevel_SD",
        Global.DONATE_LIVES_REWARD_ID, Global.GIVE_SOCIAL_POINTS_REWARD_ID, Global.GENERATE_GALLERY_REWARD_ID,
        .. Global.WELCOME_BACK_CONFIG.Select(reward => reward.PurchaseId).Distinct(),
    ];

    private readonly ServerDatabase m_Content;
    private readonly List<ContentException> m_Problems = [];
    private readonly HashSet<string> m_Purchases;
    private readonly Dictionary<Global.ITEM_TYPE, HashSet<int>> m_Known;
    private readonly HashSet<int> m_Pieces;

    private ContentCheck(ServerDatabase content)
    {
        m_Content = content;
        m_Purchases = [.. content.m_ShopItems.Select(purchase => purchase.m_Id)];
        m_Pieces = [.. ((IEnumerable<Piece>)[.. content.m_Blocks, .. content.m_Tiles, .. content.m_Boosters]).Select(piece => (int)piece.m_ExternalID)];
        m_Known = new()
        {
            [Global.ITEM_TYPE.AVATAR] = [.. content.m_Avatars.Select(avatar => avatar.m_Id)],
            [Global.ITEM_TYPE.FRAME] = [.. content.m_Frames.Select(frame => frame.m_Id)],
            [Global.ITEM_TYPE.THEME] = [.. content.m_Themes.Select(theme => theme.m_Id)],
            [Global.ITEM_TYPE.SKYBOX] = [.. content.m_Skyboxes.Select(room => room.m_Id)],
            [Global.ITEM_TYPE.JEWEL] = [.. content.m_JewelSets.SelectMany(set => set.m_JewelDefs).Select(jewel => jewel.m_Id)],
        };
        m_Known[Global.ITEM_TYPE.REMOVE_AVATAR] = m_Known[Global.ITEM_TYPE.AVATAR];
    }

    /// <summary>Throws with everything that is wrong with the content.</summary>
    public static void Run(ServerDatabase content)
    {
        var check = new ContentCheck(content);
        check.CheckPurchases();
        check.CheckLooks();
        check.CheckSets();
        check.CheckRewards();
        check.CheckEvents();
        content.m_MappingContainer.Initialize();
        content.m_Levels.ForEach(check.CheckLevel);
        if (check.m_Problems.Count > 0)
        {
            throw new ContentException(check.m_Problems);
        }
    }

    private void Report(string definition, string field, string problem) => m_Problems.Add(new(definition, field, problem));

    private void CheckUnique<T>(string kind, IEnumerable<T> ids) where T : notnull
    {
        foreach (var repeated in ids.CountBy(id => id).Where(count => count.Value > 1))
        {
            Report($"{kind} {repeated.Key}", "m_Id", $"{repeated.Value} definitions share it");
        }
    }

    private void CheckPurchases()
    {
        CheckUnique("Purchase", m_Content.m_ShopItems.Select(purchase => purchase.m_Id));
        foreach (var missing in PurchasesOfTheRules.Except(m_Purchases))
        {
            Report($"Purchase {missing}", "m_Id", "the rules grant it, but there is none");
        }
        foreach (var purchase in m_Content.m_ShopItems)
        {
            CheckItems($"Purchase {purchase.m_Id}", nameof(purchase.m_Items), purchase.m_Items ?? []);
            if (purchase.m_Source is not { m_Price: >= 0 })
            {
                Report($"Purchase {purchase.m_Id}", nameof(purchase.m_Source), "it needs a source and a price");
            }
        }
    }

    private void CheckItems(string definition, string field, IEnumerable<PurchaseDef.Item> items)
    {
        foreach (var item in items)
        {
            if (m_Known.TryGetValue(item.m_ItemType, out var known) && !known.Contains(item.m_ItemId))
            {
                Report(definition, field, $"there is no {item.m_ItemType} {item.m_ItemId}");
            }
            if (item.m_Amount < 1)
            {
                Report(definition, field, $"{item.m_Amount} is no amount to grant");
            }
        }
    }

    private void CheckLooks()
    {
        CheckUnique("Avatar", m_Content.m_Avatars.Select(avatar => avatar.m_Id));
        CheckUnique("Frame", m_Content.m_Frames.Select(frame => frame.m_Id));
        CheckUnique("Theme", m_Content.m_Themes.Select(theme => theme.m_Id));
        CheckUnique("Room", m_Content.m_Skyboxes.Select(room => room.m_Id));
        foreach (var type in new[] { Global.ITEM_TYPE.AVATAR, Global.ITEM_TYPE.FRAME, Global.ITEM_TYPE.THEME })
        {
            if (!m_Known[type].Contains(0))
            {
                Report($"{type} 0", "m_Id", "every new player wears it, but there is none");
            }
        }
    }
}
