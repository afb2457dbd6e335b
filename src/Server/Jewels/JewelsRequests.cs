/*
 * Handles a player's wishes for certified jewels, and requests for new certificates. The handlers
 * run inside PlayerStore.Change for the caller, so they work on that player's document and rules,
 * and a Refusal ends the request and undoes what was changed so far. Mint only records a pending
 * request; the jewel becomes a collectible later, when Certificates.Write settles it.
 */
using System.Globalization;

namespace Starveil.Backend.Jewels;

/// <summary>Requests to change the looks of certified jewels, and to certify others. All other changes to jewels arrive with the journal.</summary>
internal static class JewelsRequests
{
    private const int MostPendingMints = 10;

    public static void MapJewels(this IEndpointRouteBuilder api)
    {
        api.MapPost("players/self/jewels/current/customize", (JewelCustomizeRequest wish, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Customize(change, wish)));
        // The collectible check comes first, so a step of an uncertified jewel is refused before
        // the rules touch it.
        api.MapPost("players/self/jewels/current/upgrade", (JewelUpgradeRequest wish, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => wish.id is { collectible: true }
                && change.Rules.JewelTryCompleteStep(wish.id, wish.stepId, out _, out var jewel, out _, out _, out _, out _)
                ? jewel
                : throw new Refusal(StatusCodes.Status400BadRequest)));
        api.MapPost("players/self/mint", (MintRequest wish, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Mint(change, wish)));
    }

    /// <summary>Returns the certificates that the player has requested but not decided about yet, as the game stores them.</summary>
    public static async Task<PendingMints> GetPendingMints(this PlayerChange change)
    {
        var pending = new PendingMints();
        foreach (var mint in await change.Work.GetPendingMints(change.PlayerId))
            pending.AddPendingMint(Global.COLLECTIBLE_TYPE.JEWELS, mint.Asset, mint.Id);
        return pending;
    }

    private static JewelData Customize(PlayerChange change, JewelCustomizeRequest wish)
    {
        JewelData? jewel = null;
        // A null equipment list or a negative skybox skips that half. If both are wanted, both
        // must succeed, and the jewel from the second call is returned. If neither is, jewel stays
        // null and the request ends with 400.
        var isDone = wish.id is { collectible: true }
            && (wish.customizationEquipments == null
                || change.Rules.JewelTryEquipCustomization(wish.id, wish.customizationEquipments, out _, out jewel, out _, out _, out _, out _))
            && (wish.skyboxId < 0 || change.Rules.JewelTryEquipRoomCustomization(wish.id, wish.skyboxId, out _, out jewel));
        return isDone && jewel != null ? jewel : throw new Refusal(StatusCodes.Status400BadRequest);
    }

    private static async Task<MintResponse> Mint(PlayerChange change, MintRequest wish)
    {
        if (wish.type != Global.COLLECTIBLE_TYPE.JEWELS || wish.id is null) throw new Refusal(StatusCodes.Status400BadRequest);
        var (rules, player) = (change.Rules, change.Document);
        if (change.AccountId == null || !GameLogicManager.CanBeMinted(player, wish.id, rules.m_LoadedJewels, rules.m_LoadedJewelSets))
            throw new Refusal(StatusCodes.Status404NotFound);

        var jewel = player.GetJewelData(wish.id)!;
        // Certificates.Find builds the same text to find the jewel again, so both formats must
        // stay equal: definition 25 with instance 1 gives "25_1".
        var asset = string.Create(CultureInfo.InvariantCulture, $"{jewel.defId}_{jewel.instanceId}");
        var pending = await change.Work.GetPendingMints(change.PlayerId);
        // Checked before the count, so repeating a request gives 409 even when ten are pending; an
        // eleventh jewel gives 403.
        if (pending.Exists(mint => mint.Asset == asset)) throw new Refusal(StatusCodes.Status409Conflict);
        if (pending.Count >= MostPendingMints) throw new Refusal(StatusCodes.Status403Forbidden);

        var id = Ids.New();
        await change.Work.AddMint(id, change.PlayerId, asset);
        return new() { mintId = id, inGameId = asset };
    }
}
