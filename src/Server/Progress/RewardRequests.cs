using Starveil.Backend.Players;

namespace Starveil.Backend.Progress;

/// <summary>Requests for the player's pending rewards, and for the rewards of their wealth and their likes.</summary>
internal static class RewardRequests
{
    public static void MapRewards(this IEndpointRouteBuilder api)
    {
        api.MapGet("players/self/rewards", (Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => change.Document.m_PendingServerEventsToValidate.Values.ToList()));
        api.MapGet("players/self/pending-events", (Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => change.Document.m_PendingServerEventsToValidate));
        api.MapPut("players/self/progression-rewards", (bool isWealthProgression, int rewardValue, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => isWealthProgression
                ? Claim(change, "Wealth", change.Rules.GetWealthProgressionRewards(), rewardValue, change.Document.GetTotalWealth(),
                    change.Document.m_LastWealthRewardClaimed, claimed => change.Document.m_LastWealthRewardClaimed = claimed)
                : Claim(change, "Popularity", change.Rules.GetLikesProgressionRewards(), rewardValue, (int)change.Likes,
                    change.Document.m_LastSocialPointsRewardClaimed, claimed => change.Document.m_LastSocialPointsRewardClaimed = claimed)));
    }

    /// <summary>Grants the next reward of a track. If the reply gets lost, the game asks again and gets the same grant.</summary>
    private static PlayerData.PendingServerEvents Claim(
        PlayerChange change, string track, ProgressionDef.ProgressionData[] steps, int amount, int reached, int lastClaimed, Action<int> note)
    {
        var id = $"{track}_{amount}";
        if (change.Document.m_PendingServerEventsToValidate.Values.FirstOrDefault(grant => grant.m_PurchaseDef?.m_Id == id) is { } given)
            return given;

        var next = Array.Find(steps, step => step.m_Amount > lastClaimed);
        if (next == null || next.m_Amount != amount || next.m_Amount > reached) throw new Refusal(StatusCodes.Status403Forbidden);
        note(amount);
        return change.Grant(PlayerData.SERVER_EVENTS.SERVER_REWARD, new PurchaseDef { m_Id = id, m_Items = [.. next.m_Rewards] },
            [$"MENUS/TID_{track.ToUpperInvariant()}_INCREASE_NAME", $"MENUS/TID_{track.ToUpperInvariant()}_INCREASE_DESC"]);
    }
}
