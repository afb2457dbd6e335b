using Starveil.Ui;
using static Starveil.Net.Area;
using static Starveil.Net.ResponseCode;

namespace Starveil.Net;

/// <summary>What the server gives the player. The caller has to apply it.</summary>
public static partial class PlayerRequests
{
    extension(PlayerApi)
    {
        /// <summary>Requests the rewards that wait for the player.</summary>
        public static IEnumerator GetRewards(Action<ResponseCode, List<PlayerData.PendingServerEvents>?, string> callback) =>
            Ask<List<PlayerData.PendingServerEvents>>(response =>
            {
                Server.SetOneShotHeader("Language", Localization.CurrentCode);
                return Server.Get(response, "players/self/rewards");
            }, callback);

        /// <summary>Claims a reward for the player's wealth or likes. On success, the document is updated before the callback is called.</summary>
        public static IEnumerator ClaimProgressionReward(
            bool isWealthProgression, int rewardValue, Action<ResponseCode, PlayerData.PendingServerEvents?, string> callback)
        {
            var path = $"players/self/progression-rewards?isWealthProgression={isWealthProgression}&rewardValue={rewardValue}";
            return Ask<PlayerData.PendingServerEvents>(response => Server.Put(response, path), callback,
                Says((FORBIDDEN, ApiTexts.RewardTooEarly), (LOCKED, ApiTexts.RewardBefore)), onSuccess: _ =>
                {
                    if (isWealthProgression) GameUtils.PlayerData.m_LastWealthRewardClaimed = rewardValue;
                    else GameUtils.PlayerData.m_LastSocialPointsRewardClaimed = rewardValue;
                });
        }

        /// <summary>Redeems a gift code as the player has typed it. The callback gets what the code brings.</summary>
        public static IEnumerator RedeemPromoCode(string code, Action<ResponseCode, PlayerData.PendingServerEvents?, string> callback) =>
            Ask<PlayerData.PendingServerEvents>(response => Server.Put(response, $"players/self/promo-code?code={Escape(code)}"), callback, answer =>
                answer is BAD_REQUEST or NOT_FOUND or CONFLICT or FORBIDDEN ? (answer, LocalizedTexts.ReedemError) : null);
    }
}
