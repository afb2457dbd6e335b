using System.Globalization;

namespace Starveil.Backend.Jewels;

/// <summary>Grants, cancels and gives away the certificates of jewels.</summary>
internal static class Certificates
{
    /// <summary>
    /// Gives the jewel a certificate with a number, which makes it a collectible. Null if the jewel is gone or the player has already decided.
    /// </summary>
    public static async Task<JewelData?> Write(PlayerChange change, string mintId, MintRow mint)
    {
        if (Find(change.Document, mint.Asset) is not { } jewel) return null;
        var number = await change.Work.CountCertificate(jewel.defId);
        if (!await change.Work.SettleMint(mintId, MintsTable.DONE, number)) return null;

        var before = jewel.GetAssetId();
        jewel.collectibleData = new() { id = Ids.New(), number = number, mintDate = change.Now };
        var favourites = change.Document.m_FavouriteJewels;
        if (favourites.FindIndex(favourite => favourite == before) is >= 0 and var place) favourites[place] = jewel.GetAssetId();
        change.Notify(change.PlayerId, Global.NOTIFICATION_TYPE.MINT_JEWEL, mint.Asset, MessageJson.ToJson(jewel));
        return jewel;
    }

    public static async Task Cancel(PlayerChange change, string mintId)
    {
        if (await change.Work.SettleMint(mintId, MintsTable.CANCELLED, number: 0))
            change.Notify(change.PlayerId, Global.NOTIFICATION_TYPE.MINT_CANCELLED, mintId, payload: null);
    }

    /// <summary>Gives a certified jewel away, for good.</summary>
    public static void GiveAway(PlayerChange change, string collectibleId)
    {
        if (change.Document.m_Jewels.Find(jewel => jewel.GetCollectibleId() == collectibleId) is not { } jewel) return;
        change.Rules.RemoveJewel(jewel.GetAssetId());
        change.Notify(change.PlayerId, Global.NOTIFICATION_TYPE.REMOVE_JEWEL, id: null, MessageJson.ToJson(jewel));
    }

    private static JewelData? Find(PlayerData player, string asset) =>
        player.m_Jewels.Find(jewel =>
            !jewel.IsCollectible() && string.Create(CultureInfo.InvariantCulture, $"{jewel.defId}_{jewel.instanceId}") == asset);
}
