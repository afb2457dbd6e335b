using Starveil.Ui;
using static Starveil.Net.Area;
using static Starveil.Net.ResponseCode;

namespace Starveil.Net;

/// <summary>The player's jewels and gallery on the server.</summary>
public static partial class PlayerRequests
{
    private const int SecondsOfPainting = 90;

    extension(PlayerApi)
    {
        /// <summary>Makes one step of a jewel.</summary>
        public static IEnumerator UpgradeJewel(AssetId id, int stepId, Action<ResponseCode, JewelData?, string> callback)
        {
            var request = new JewelUpgradeRequest { id = id, stepId = stepId };
            return Ask<JewelData>(response => Server.PostWithBody(response, request, "players/self/jewels/current/upgrade"), callback);
        }

        /// <summary>Gives a collectible jewel another look.</summary>
        /// <param name="customizationEquipments">By part of the jewel; null when only the room changes.</param>
        /// <param name="skyboxId">-1 leaves the room as it is.</param>
        public static IEnumerator CustomizeJewel(
            AssetId id, Dictionary<int, int?>? customizationEquipments, int skyboxId, Action<ResponseCode, JewelData?, string> callback)
        {
            var request = new JewelCustomizeRequest { id = id, customizationEquipments = customizationEquipments, skyboxId = skyboxId };
            return Ask<JewelData>(response => Server.PostWithBody(response, request, "players/self/jewels/current/customize"), callback);
        }

        /// <summary>
        /// Turns a finished jewel into a collectible of the marketplace. This takes a while; until then, the jewel is among the pending ones.
        /// </summary>
        public static IEnumerator MintCollectible(Global.COLLECTIBLE_TYPE type, AssetId id, Action<ResponseCode, MintResponse?, string> callback) =>
            Ask<MintResponse>(response => Server.PostWithBody(response, new MintRequest { type = type, id = id }, "players/self/mint"), callback,
                Says((NOT_FOUND, ApiTexts.MintNotAvailable), (CONFLICT, ApiTexts.MintPending), (FORBIDDEN, ApiTexts.MintMaximum)),
                isNeeded: true, onSuccess: reply =>
                {
                    if (reply is { inGameId: { } jewel, mintId: { } mint })
                        (GameUtils.PlayerLocalState.m_PendingMints ??= new PendingMints()).AddPendingMint(type, jewel, mint);
                });

        /// <summary>Changes the entrance of the gallery, which visitors see first.</summary>
        public static IEnumerator UpdateGalleryEntrance(UpdateGalleryEntranceRequest request, Action<ResponseCode, string> callback) =>
            Tell(response => Server.PutWithBody(response, request, "players/self/gallery-entrance"), callback);

        /// <summary>
        /// Has an entrance painted from the player's own words. This can take a while if the painter has other requests to serve first.
        /// </summary>
        public static IEnumerator GenerateGalleryImage(string prompt, Action<ResponseCode, PlayerApi.GenerateImageResponse?, string> callback) =>
            Ask<PlayerApi.GenerateImageResponse>(
                response => Server.PostWithBody(response, prompt, "players/self/gallery-image", SecondsOfPainting), callback, Says(
                    (BAD_REQUEST, LocalizedTexts.ContentIssue), (FORBIDDEN, ApiTexts.DailyLimit),
                    (INTERNAL_SERVER_ERROR, LocalizedTexts.InternalError), (SERVICE_UNAVAILABLE, LocalizedTexts.TemporarilyDisabled)));

        /// <summary>Keeps or discards a painted entrance. If it is kept, it is in the player's document before the callback is called.</summary>
        public static IEnumerator ResolveGalleryImage(
            int slotIdx, string generationId, bool accept, Action<ResponseCode, string?, string>? callback) =>
            Ask<string>(
                response => Server.Put(response, $"players/self/gallery-image?slotIdx={slotIdx}&generationId={Escape(generationId)}&accept={accept}"),
                (code, id, message) => callback?.Invoke(code, id, message), isNeeded: accept, onSuccess: galleryId =>
                {
                    var player = GameUtils.PlayerData;
                    if (!accept || slotIdx < 0 || slotIdx >= player.m_GallerySlots.Count) return;
                    player.m_GallerySlots[slotIdx] = player.m_AvatarVisuals.m_GalleryId = galleryId;
                });
    }
}
