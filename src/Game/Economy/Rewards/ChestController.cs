using System.Numerics;
using Starveil.Analytics;
using Starveil.App;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Ui;
using SoundEffectId = Starveil.App.AudioManager.SoundEffectId;

namespace Starveil.Economy;

/// <summary>
/// A chest over the menus: it flies in, waits for a tap, opens, holds its rewards up in an arc, and with another tap lets them fly to where they
/// belong. Taps in between do nothing.
/// </summary>
public sealed partial class ChestController : Element
{
    private Routine? m_Steps;
    private bool m_IsInProgress;
    private bool m_IsTapped;

    private static int ActiveJewel => PersistentManagers.Instance.m_JewelsManager.m_ActiveJewelDef.m_JewelDef.m_Id;

    /// <summary>From when it appears until all of its rewards are out.</summary>
    public bool InProgress() => m_IsInProgress;

    /// <param name="fromJewelCompletion">It belongs to a finished jewel, which is celebrated after it.</param>
    /// <param name="position">From where on the canvas it comes.</param>
    /// <param name="items">Stay as they are.</param>
    /// <param name="onChestClosed">The rewards start flying.</param>
    /// <param name="onRewardsCollected">They have all arrived.</param>
    public void SpawnChest(string title, string subtitle, bool fromJewelCompletion, Vector2 position, IReadOnlyList<PurchaseDef.Item> items,
        Action? onChestClosed = null, Action? onRewardsCollected = null)
    {
        m_Steps?.Stop();
        (m_TextTitle.Text, m_TextSubtitle.Text) = (title, subtitle);
        if (fromJewelCompletion) TrackingService.TrackChestOpenStart(ActiveJewel);
        Active = true;
        m_Steps = StartRoutine(Run());

        IEnumerator Run()
        {
            var rewards = GameUtils.MergeItems(items);
            var menus = MenusScreenManager.Instance!;
            // Counters must not tell before the chest does.
            using var expected = menus.ExpectRewards(rewards);
            try
            {
                m_IsInProgress = true;
                yield return FlyIn(position);
                ShowTapText(LocalizedTexts.TapToOpen);
                yield return WaitForTap();
                PlaySound(SoundEffectId.CHEST_OPEN);
                HideTapText();
                yield return Open();
                yield return LayOutRewards(rewards);
                m_IsInProgress = false;

                ShowTapText(LocalizedTexts.TapToContinue);
                yield return WaitForTap();
                HideTapText();
                yield return Close();
                menus.HandleFlyingRewards(m_RewardsContainer.GetComponentsInChildren<RewardHandler>());
                // The flights leave out themselves what has not arrived.
                expected.Dispose();
                onChestClosed?.Invoke();
                // Meanwhile it keeps taps off the menus, because the celebration goes on.
                yield return menus.WaitForFlights();
            }
            finally
            {
                PutAway();
            }
            onRewardsCollected?.Invoke();
            if (!fromJewelCompletion) yield break;
            TrackingService.TrackChestOpenEnd(ActiveJewel);
            var managers = PersistentManagers.Instance;
            managers.StartRoutine(managers.m_PopupManager.Show(PopupManager.PopupType.JEWEL_COMPLETED,
                popup => popup.GetComponent<PopupJewelCompletedHandler>()!.Setup(acquired: false, onClosed: null)));
        }
    }

    private IEnumerator WaitForTap()
    {
        m_IsTapped = false;
        yield return Wait.Until(() => m_IsTapped);
        ClickFeedback.Give();
    }

    /// <summary>Also when the menus go away in the middle of it.</summary>
    private void PutAway()
    {
        m_IsInProgress = false;
        m_RewardsContainer.DestroyChildren();
        Active = false;
    }

    private static void PlaySound(SoundEffectId sound) => PersistentManagers.Instance?.m_AudioManager.PlaySoundEffect(sound);
}
