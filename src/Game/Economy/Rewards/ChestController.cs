using System.Numerics;
using Starveil.Analytics;
using Starveil.App;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Ui;
using SoundEffectId = Starveil.Audio.AudioManager.SoundEffectId;

namespace Starveil.Economy;

/// <summary>
/// A chest in front of the menus. It flies in, opens with a tap, shows its rewards in an arc, and with another tap lets them fly to their counters.
/// Taps in between have no effect.
/// </summary>
public sealed partial class ChestController : Element
{
    private Routine? m_Steps;
    private bool m_IsInProgress;
    private bool m_IsTapped;

    private static int ActiveJewel => PersistentManagers.Instance.m_JewelsManager.m_ActiveJewelDef.m_JewelDef.m_Id;

    /// <summary>Whether the chest has appeared but has not shown all of its rewards yet.</summary>
    public bool InProgress() => m_IsInProgress;

    /// <param name="fromJewelCompletion">Whether the chest is for a finished jewel, which is celebrated afterwards.</param>
    /// <param name="position">The point on the canvas from which the chest flies in.</param>
    /// <param name="items">The rewards. The list is not changed.</param>
    /// <param name="onChestClosed">Called when the rewards start flying.</param>
    /// <param name="onRewardsCollected">Called when all rewards have arrived.</param>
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
            // Counters must not reveal the rewards before the chest does.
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
                // From here on, the flights keep the counters from showing what has not arrived.
                expected.Dispose();
                onChestClosed?.Invoke();
                // The chest still blocks touches on the menus in the meantime, because the celebration continues.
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

    /// <summary>Hides the chest, even if the menus are closed in the middle of the animation.</summary>
    private void PutAway()
    {
        m_IsInProgress = false;
        m_RewardsContainer.DestroyChildren();
        Active = false;
    }

    private static void PlaySound(SoundEffectId sound) => PersistentManagers.Instance?.m_AudioManager.PlaySoundEffect(sound);
}
