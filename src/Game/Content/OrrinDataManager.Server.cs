using Starveil.Net;
using Starveil.Ui;
using AbGroup = Starveil.Rules.Global.ABTestingIDs;

namespace Starveil.Content;

/// <summary>Pages that the game links to. The server knows their addresses by these names.</summary>
public enum UrlId
{
    /// <summary>Used in place of every page that the server does not name.</summary>
    DEFAULT,
    DISCORD, TWITTER, TELEGRAM,
    VELK_COLLECTIBLE_PAGE, VELK_COLLECTIBLE_STOCK, VELK_MINT, VELK_PP, VELK_SHOP, VELK_SHOP_PRODUCT, VELK_TOU,
    SV_SAMSUNG_STORE, SV_GOOGLE_PLAY, SV_APP_STORE,
    GALLERY_IMAGE, SUPPORT, ONDINE_INSTAGRAM,
    VELK_MARKET, VELK_CRAFT_PRODUCT, SEASON_PASS_CATALOGUE, VELK_COLLECTION,
}

/// <summary>Features that the server switches on and off.</summary>
public enum FlagId
{
    /// <summary>Signing up with a Facebook account.</summary>
    FACEBOOK,
}

/// <summary>What the server says about the game: addresses, switches and offers. Also picks the test group of a new player.</summary>
public sealed partial class OrrinDataManager
{
    private Dictionary<string, string> m_URLs = [];
    private Dictionary<string, bool> m_Flags = [];

    /// <summary>The offers of the server; null until the shop has asked for them.</summary>
    public List<ShopApi.PurchaseResponse>? m_AvailablePurchases { get; private set; }

    // If a reply has no table, the previous one stays.
    public void SetURLs(IReadOnlyDictionary<string, string>? table) => m_URLs = table == null ? m_URLs : new(table);
    public void SetFlags(IReadOnlyDictionary<string, bool>? table) => m_Flags = table == null ? m_Flags : new(table);

    public string? GetURL(string key) => m_URLs.GetValueOrDefault(key) ?? m_URLs.GetValueOrDefault(nameof(UrlId.DEFAULT));
    public string? GetURL(UrlId id) => GetURL($"{id}");

    /// <summary>Whether the server names this very page, so that the default page is not used.</summary>
    public bool HasURL(UrlId id) => m_URLs.ContainsKey($"{id}");

    public bool GetFlag(string key) => m_Flags.GetValueOrDefault(key);
    public bool GetFlag(FlagId id) => GetFlag($"{id}");

    /// <summary>Stores the offers, and tells the rules what each of them grants.</summary>
    public void SetAvailablePurchases(List<ShopApi.PurchaseResponse> offers)
    {
        m_AvailablePurchases = offers;
        offers.ForEach(offer => m_GameLogicManager.AddShopItem(offer.purchaseDef));
    }

    /// <summary>Adds one more offer, if there are any yet.</summary>
    public void AddAvailablePurchase(ShopApi.PurchaseResponse offer)
    {
        if (m_AvailablePurchases == null) return;
        m_AvailablePurchases.Add(offer);
        m_GameLogicManager.AddShopItem(offer.purchaseDef);
    }

    public List<ShopApi.PurchaseResponse>? GetAvailablePurchases() => m_AvailablePurchases;

    /// <summary>Picks the test group of a new player at random, by weight, or takes the forced group if it takes part in the test.</summary>
    /// <returns>The group, and the build with the group's number: GOOGLE_1.4.2.3 becomes GOOGLE_1.4.2.2 for group B.</returns>
    public (AbGroup Group, string Build) GetPlayerABValue(string build, AbGroup? forced = null) => GetPlayerABValue(build, forced, Random.Shared);

    internal (AbGroup Group, string Build) GetPlayerABValue(string build, AbGroup? forced, Random random)
    {
        var weights = m_DataCollection.m_Data?.m_ABTestingConfig ?? [];
        var group = forced is { } wanted && weights.ContainsKey(wanted) ? wanted : TestGroups.Draw(weights, random);
        var version = TextFormatter.SplitBuildVersion(build).PrefixAndVersion;
        return (group, group == AbGroup.DEFAULT ? version : $"{version}.{(int)group}");
    }
}
