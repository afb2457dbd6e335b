using Starveil.Analytics;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Net.PlayerApi;

namespace Starveil.Jewels;

/// <summary>Likes that the player gives others, for their jewels or their galleries.</summary>
public sealed partial class JewelSceneManager
{
    // The wealth that a like earns if the server does not say.
    private const int UsualWealth = 100;

    /// <summary>The players whose like the server has not confirmed yet.</summary>
    private readonly HashSet<string> m_LikesOnTheirWay = [];

    /// <summary>Whether a like for another player has been sent, and the server has not answered yet.</summary>
    public bool IsGivingLike(Profile owner) => m_LikesOnTheirWay.Contains(owner.uId ?? "");

    /// <summary>Gives another player a like or, if that is not possible today, says why.</summary>
    /// <param name="onAnswered">Receives the wealth that the like has earned; null if the server has refused it.</param>
    public void GiveLike(Profile owner, Action<int?> onAnswered)
    {
        switch (PlayerApi.CanGiveSocialPoint(owner.uId ?? ""))
        {
            case SocialPointResult.ALREADY_GIVEN: GameUtils.ShowToast(LocalizedTexts.LikeAlreadyGiven); return;
            case SocialPointResult.MAX_SOCIAL_POINTS_GIVEN: GameUtils.ShowToast(LocalizedTexts.MaxLikesReached); return;
        }
        if (!m_LikesOnTheirWay.Add(owner.uId ?? "")) return;
        TrackingService.TrackLikePlayer();
        // Runs on the managers, so that the reward arrives even if the player leaves meanwhile.
        Managers.StartRoutine(PlayerApi.GiveSocialPoint(owner.uId ?? "", Take));

        void Take(ResponseCode code, GiveSocialPointResponse? reply, string message)
        {
            m_LikesOnTheirWay.Remove(owner.uId ?? "");
            if (code == ResponseCode.SUCCESS)
            {
                if (reply?.serverEvent is { } reward) GameUtils.GameLogic.ProcessServerEventTracked(reward);
                owner.stats?.m_SocialPoints += 1;
            }
            else
            {
                GameUtils.ShowToast(message);
            }
            // Updates all like buttons: this may have been the last like of the day, or another try is possible.
            GameUtils.PlayerData.NotifyLikeGiven();
            onAnswered(code == ResponseCode.SUCCESS ? reply?.serverEvent?.m_PurchaseDef?.m_Items?.Find(IsWealth)?.m_Amount ?? UsualWealth : null);
        }

        static bool IsWealth(PurchaseDef.Item item) => item is { m_ItemType: Global.ITEM_TYPE.CURRENCY, m_ItemId: (int)Global.CURRENCY_TYPE.WEALTH };
    }
}
