using Starveil.Backend.Gallery;
using Starveil.Backend.Jewels;
using Starveil.Backend.Live;
using Starveil.Backend.SignIn;

namespace Starveil.Backend.Players;

/// <summary>Opens a session. The device that asks becomes the one on which the player plays, and gets the player's document.</summary>
internal static class SessionRequests
{
    private const int LongestLanguage = 10;

    public static void MapSession(this IEndpointRouteBuilder api) => api.MapGet("players/self/session", Open);

    private static Task<SessionResponse> Open(Caller caller, HttpRequest request, PlayerStore players)
    {
        var device = SignInRequests.Hash($"{request.Headers["DeviceId"]}");
        return players.Change(caller.Id, async change =>
        {
            await change.Work.BindDevice(device, caller.Id);
            var notes = change.Notes;
            if ($"{request.Headers["Language"]}" is { Length: > 0 and <= LongestLanguage } language) notes.Language = language;
            if (notes.Device != device)
            {
                notes.Device = device;
                change.ResendDocument();
            }
            // The game opens a saved document without the server only if the same version has written it.
            (change.Document.lastBuild, change.Document.lastLoginTime) = (caller.Build, change.Now);
            // The clock was wrong when the player registered. If it was ahead, their purse and their journal would otherwise have to wait until then.
            // If it showed a time before the game existed, the purse would hold the allowances of many years. A clock that does so now corrects
            // nothing.
            if (change.Now >= EventCalendar.Beginning && (notes.Registered > change.Now || notes.Registered < EventCalendar.Beginning))
                notes.Registered = change.Now;
            var likes = notes.NewLikes;
            notes.NewLikes = [];
            return new SessionResponse
            {
                velkId = change.AccountId,
                EULAUpdate = notes.AcceptedLicence < ServerContent.LicenceDate,
                parentalControlPinHash = notes.PinHash,
                socialPointsReceived = likes.Count,
                socialPointUserIdsReceived = likes,
                jewelSocialPointsReceived = likes.Count > 0 && change.Document.m_FavouriteJewels is [var jewel, ..]
                    ? [new() { assetId = jewel, count = likes.Count, userIds = likes }]
                    : [],
                pendingMints = await change.GetPendingMints(),
                pendingImageGeneration = await change.FindPendingPicture(request),
                player = await change.GetDocumentToSend(),
                suggestedAB = notes.Group,
            };
        });
    }
}
