using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>Friends have limits.</summary>
internal static class FriendLimits
{
    public static bool IsReached => GameUtils.PlayerData.friends.Count >= Global.FRIENDS_MAX_AMOUNT;

    /// <summary>What to say to an answer: when one of the two has no room left, which one.</summary>
    public static string Explain(ResponseCode code, string message) =>
        code != ResponseCode.PRECONDITION_FAILED ? message : IsReached ? LocalizedTexts.MaximumReached : LocalizedTexts.OtherPlayerMaximumReached;
}
