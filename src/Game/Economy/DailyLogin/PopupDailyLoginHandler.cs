/*
 * Shows the week's presents and claims today's. Setup derives each slot's state from the player's
 * count of daily rewards and remembers today's slot in m_ClaimableSlot. A click first claims
 * through the game logic; only on success does ClaimRoutine animate that slot, wait and close the
 * popup.
 */
using Starveil.App;
using Starveil.Home;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>The daily login: a week of presents, one a day.</summary>
[Popup(PopupManager.PopupType.DAILY_LOGIN, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupDailyLoginHandler : CustomPopupBehaviour
{
    private const int DaysOfWeek = 7;
    private const float SecondsToClaim = 0.5f;

    private DailyLoginSlotHandler? m_ClaimableSlot;

    protected internal override void Setup()
    {
        var isDoubled = GameUtils.PlayerData.HasBuff(PlayerData.ACCOUNT_BUFFS.DAILY_REWARD_X2);
        m_Paper.Title = HomeTexts.DailyLogin;
        m_ContainerDoubleRewards.Active = isDoubled;
        m_DoubleRewardsText.Text = HomeTexts.RewardsDoubled;
        m_ClaimButton.Text = LocalizedTexts.Claim + (isDoubled ? " <sprite name=double_reward>" : "");

        // The remainder restarts the calendar after seven rewards. With a count of 9, today is 2:
        // slots 0 and 1 are claimed, slot 2 is claimable and the later ones are blocked.
        var (week, today) = (GameUtils.GameLogic.GetDailyRewards(), GameUtils.PlayerData.dailyRewardAmount % DaysOfWeek);
        // Cleared first, because no slot is claimable when today lies beyond the days in week.
        // ClaimRoutine then only waits and closes.
        m_ClaimableSlot = null;
        for (var i = 0; i < m_Slots.Length; i++)
        {
            m_Slots[i].Active = i < week.Count;
            if (i >= week.Count) continue;
            var state = i < today ? DailyLoginSlotState.CLAIMED : i > today ? DailyLoginSlotState.BLOCKED : DailyLoginSlotState.CLAIMEABLE;
            m_Slots[i].Setup(i + 1, state, week[i].m_Items);
            if (i == today) m_ClaimableSlot = m_Slots[i];
        }
    }

    private void OnClaimClicked()
    {
        if (!GameUtils.GameLogic.ClaimDailyReward(out _))
        {
            m_PopupHandler.ClosePopup();
            GameUtils.ShowErrorPopup(ResponseCode.UNKNOWN, LocalizedTexts.UnknownError);
            return;
        }
        // Runs on the managers, so that input is unblocked even if the popup closes.
        PersistentManagers.Instance.StartRoutine(ClaimRoutine());
    }

    private IEnumerator ClaimRoutine()
    {
        GameUtils.BlockInput(true);
        try
        {
            m_ClaimableSlot?.SetState(DailyLoginSlotState.CLAIMING);
            m_ClaimableSlot?.ShowFlyingClaimRewards();
            yield return Wait.Seconds(SecondsToClaim);
        }
        finally
        {
            // Unblocks input even if the animation throws, whereas the popup is closed below only
            // after a normal end.
            GameUtils.BlockInput(false);
        }
        m_PopupHandler.ClosePopup();
    }
}
