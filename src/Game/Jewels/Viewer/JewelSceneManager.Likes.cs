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

    /// <summary>Gives another player a like or, if that is not possible today, says why.</summary>
    /// <param name="onSuccess">Receives the wealth that the like has earned.</param>
    public void GiveLike(Profile owner, ButtonBase button, Action<int> onSuccess)
    {
        switch (PlayerApi.CanGiveSocialPoint(owner.uId ?? ""))
        {
            case SocialPointResult.ALREADY_GIVEN: GameUtils.ShowToast(LocalizedTexts.LikeAlreadyGiven); return;
            case SocialPointResult.MAX_SOCIAL_POINTS_GIVEN: GameUtils.ShowToast(LocalizedTexts.MaxLikesReached); return;
        }
        TrackingService.TrackLikePlayer();
        button.State = ButtonState.BUSY;
        // Runs on the managers, so that the reward arrives even if the player leaves meanwhile.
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
