/*
 * Maps the account requests to handlers and carries out name changes and code redemption. Changes
 * to a player run inside PlayerStore.Change under the caller's id, and a rule that fails throws a
 * Refusal with the HTTP status to send. The parental PIN requests go to ParentalControl. Requests
 * that take codes or send mail are rate limited.
 */
using Starveil.Backend.Jewels;

namespace Starveil.Backend.Account;

/// <summary>Requests to change the player's name, redeem codes and set the parental PIN.</summary>
internal static class AccountRequests
{
    private const int LongestReferralCode = 64;

    public static void MapAccount(this IEndpointRouteBuilder api)
    {
        api.MapPut("players/self/username", ChangeName);
        api.MapPut("players/self/promo-code", RedeemCode).RequireRateLimiting(Limits.CODES);
        api.MapPut("users/self/parental-control/request", ParentalControl.SendCode).RequireRateLimiting(Limits.MAIL);
        api.MapPut("users/self/parental-control/reset", ParentalControl.SendCode).RequireRateLimiting(Limits.MAIL);
        // The game sends this token, but the server has no push service that could use it.
        api.MapPut("users/self/notification-token", () => { });
        // Only the first referral code is kept; a later one is accepted without effect. A code of
        // 64 characters passes, one of 65 gets status 400.
        api.MapPut("users/self/referral-code", (string referralCode, Caller caller, PlayerStore players) =>
            referralCode.Length <= LongestReferralCode
                ? players.Change(caller.Id, change => { change.Notes.ReferralCode ??= referralCode; })
                : throw new Refusal(StatusCodes.Status400BadRequest));
        api.MapPut("users/self/parental-control/activate", ParentalControl.Activate).RequireRateLimiting(Limits.CODES);
        api.MapPut("users/self/parental-control/deactivate", ParentalControl.Deactivate).RequireRateLimiting(Limits.CODES);
    }

    private static Task ChangeName(UsernameRequest request, Caller caller, PlayerStore players) => players.Change(caller.Id, async change =>
    {
        change.RefuseBanned();
        // A player with an account id cannot change the name here.
        if (change.AccountId != null) throw new Refusal(StatusCodes.Status403Forbidden);
        if (!PlayerNames.IsAllowed(request.username)) throw new Refusal(StatusCodes.Status400BadRequest);
        // The lookup uses the lower-case form, so names that differ only in case compete for the
        // same entry.
        if (!await change.Work.IsNameFree(request.username.ToLowerInvariant(), caller.Id)) throw new Refusal(StatusCodes.Status409Conflict);
        change.Document.SetName(request.username);
    });

    private static Task<PlayerData.PendingServerEvents> RedeemCode(
        string code, Caller caller, PlayerStore players) => players.Change(caller.Id, change =>
    {
        // Spaces around the code are ignored, and an unknown code gives 404.
        if (!ServerContent.Codes.TryGetValue(code.Trim(), out var gift)) throw new Refusal(StatusCodes.Status404NotFound);
        // Redemption is remembered by gift name, not by the typed code, so codes that share a gift
        // name work once per player in total.
        if (change.Notes.Codes.Contains(gift.Name)) throw new Refusal(StatusCodes.Status409Conflict);
        change.Notes.Codes.Add(gift.Name);
        if (gift.Jewel is { } jewel) MarketJewels.Give(change, jewel);
        // The jewel is given directly above, while the items travel in this grant, whose pending
        // events become the answer to the game.
        return change.Grant(PlayerData.SERVER_EVENTS.SERVER_REWARD, new PurchaseDef { m_Id = $"Code_{gift.Name}", m_Items = [.. gift.Items] },
            ["MENUS/REDEEM/TID_REEDEM_TITLE", "POPUPS/REWARDS/TID_CLAIMED"]);
    });
}
