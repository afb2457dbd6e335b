using Starveil.Analytics;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Net.PlayerApi;

namespace Starveil.Jewels;

/// <summary>Likes for other players, from their jewels and from the pictures of their galleries.</summary>
public sealed partial class JewelSceneManager
{
    // What a like brings when the server does not say.
    private const int UsualWealth = 100;

    /// <summary>Likes a player, if that is possible today, and says why not otherwise.</summary>
    /// <param name="onSuccess">Gets the wealth that the like has brought.</param>
    public void GiveLike(Profile owner, ButtonBase button, Action<int> onSuccess)
    {
        switch (PlayerApi.CanGiveSocialPoint(owner.uId ?? ""))
        {
            case SocialPointResult.ALREADY_GIVEN: GameUtils.ShowToast(LocalizedTexts.LikeAlreadyGiven); return;
            case SocialPointResult.MAX_SOCIAL_POINTS_GIVEN: GameUtils.ShowToast(LocalizedTexts.MaxLikesReached); return;
        }
        TrackingService.TrackLikePlayer();
        button.State = ButtonState.BUSY;
        // Whoever leaves meanwhile has given it all the same.
        Managers.StartRoutine(PlayerApi.GiveSocialPoint(owner.uId ?? "", Take));

        void Take(ResponseCode code, GiveSocialPointResponse? reply, string message)
        {
            if (code != ResponseCode.SUCCESS)
            {
                GameUtils.ShowToast(message);
                button.State = ButtonState.ENABLED;
                return;
            }
            if (reply?.serverEvent is { } reward) GameUtils.GameLogic.ProcessServerEventTracked(reward);
            button.State = ButtonState.LOOKS_DISABLED;
            owner.stats?.m_SocialPoints += 1;
            onSuccess(reply?.serverEvent?.m_PurchaseDef?.m_Items?.Find(IsWealth)?.m_Amount ?? UsualWealth);
        }

        static bool IsWealth(PurchaseDef.Item item) => item is { m_ItemType: Global.ITEM_TYPE.CURRENCY, m_ItemId: (int)Global.CURRENCY_TYPE.WEALTH };
    }
}
