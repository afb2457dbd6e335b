using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The limit for the number of friends.</summary>
internal static class FriendLimits
{
    public static bool IsReached => GameUtils.PlayerData.friends.Count >= Global.FRIENDS_MAX_AMOUNT;

    /// <summary>Returns the text for a failed request. If one of the two players has reached the limit, it says which one.</summary>
    public static string Explain(ResponseCode code, string message) =>
        code != ResponseCode.PRECONDITION_FAILED ? message : IsReached ? LocalizedTexts.MaximumReached : LocalizedTexts.OtherPlayerMaximumReached;
}
