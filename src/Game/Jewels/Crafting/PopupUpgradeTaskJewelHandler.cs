using System.Globalization;
using Starveil.Economy;
using Starveil.Menus;
using Starveil.Shop;
using Starveil.Tutorials;
using Starveil.Ui;
using SoundEffectId = Starveil.Audio.AudioManager.SoundEffectId;

namespace Starveil.Jewels;

/// <summary>
/// The bench: tags around the jewel show the steps that can be made next, for which the player pays with diamonds. The popup is hidden while a step
/// is made. It comes back with the steps that have become available or, after the last one, with the chest of the finished jewel.
/// </summary>
[Popup(PopupManager.PopupType.UPGRADE_JEWEL, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupUpgradeTaskJewelHandler : CustomPopupBehaviour
{
    private const float SecondsOfProgress = 0.5f, SecondsOfLastProgress = 1, SecondsOfGlitter = 3, SecondsBeforeChest = 1, SecondsToPress = 0.2f;

    // A tap that has waited longer than this is ignored.
    private const double SecondsToRemember = 0.75;

    private readonly Hold m_NewSteps = new();
    private Routine? m_Progress;
    private (int Step, CurrencyReceiver Receiver, int Cost, double Time)? m_Queued;

    /// <summary>Whether the last step has finished the jewel and its chest has not been shown yet.</summary>
    public bool m_ChestAnimationPending { get; private set; }

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static JewelsManager Jewels => Managers.m_JewelsManager;
    private static TutorialManager Tutorials => Managers.m_TutorialManager;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;

    protected internal override void Setup() => Refresh(afterStep: false);

    /// <summary>Shows the steps that have become available, after the animation of a step.</summary>
    public void SetupAfterStepCompleted() => Refresh(afterStep: true);

    /// <summary>Whether the player may turn the jewel now.</summary>
    public bool CanRotateJewel() =>
        !Tutorials.InProgress && m_Content.Interactable && m_PopupHandler.m_CanvasGroup.Interactable && !m_NewSteps.IsHeld
            && !m_ChestAnimationPending;

    /// <summary>Shows or hides everything, for the animation of a step.</summary>
    public void ChangeVisibility(bool visible)
    {
        m_Content.Alpha = m_TopStrip.Alpha = visible ? 1 : 0;
        m_Content.Interactable = m_Content.BlocksTouches = m_Backdrop.BlocksTouches = visible;
    }

    public void SetCanvasGroupAlpha(float alpha) => m_Content.Alpha = m_TopStrip.Alpha = Math.Clamp(alpha, 0, 1);

    /// <summary>Counts the value of the collection up to what it is now, after a step.</summary>
    public IEnumerator CountWealth()
    {
        m_TopStrip.Alpha = 1;
        yield return m_CollectionValueTracker.StepCraftAnimatedIncrease(GameUtils.PlayerData.GetTotalWealth());
    }

    /// <summary>The tag of the first step that the player can tap.</summary>
    public Element? GetButtonOfNextStep() => m_StepViews.Find(view => view.Active);

    protected internal override bool OnClose()
    {
        if (m_NewSteps.IsHeld) return false;
        Menus.m_ViewerController.OnCraftClosed(isFinished: m_ChestAnimationPending);
        return true;
    }

    protected internal override void OnAfterClose()
    {
        m_ChestAnimationPending = false;
        m_Queued = null;
        m_CollectionValueTracker.Track();
        m_DiamondTracker.Track();
        Menus.m_ViewerController.GetActiveJewel()?.m_Rotator.SetIdleMode();
    }

    private void Refresh(bool afterStep)
    {
        ChangeVisibility(true);
        m_CollectionValueTracker.Untrack();
        m_PopupHandler.SetClosable(true);
        m_PopupHandler.SetClosableWithoutVisuals(true);
        var value = GameUtils.GameLogic.GetJewelCurrentValue(Jewels.m_ActiveJewelData.GetAssetId());
        m_JewelNameLabel.Text = $"{Jewels.m_ActiveJewelDef.m_LocalizedName}".ToUpper(CultureInfo.CurrentCulture);
        m_TextJewelValue.Text = TextFormatter.FormatWealth(value, withIcon: true);
        m_CraftButton.Text = Jewels.ActiveJewelHasMoreSteps()
            ? $"{LocalizedTexts.Craft} {TextFormatter.FormatDiamonds(Jewels.GetActiveJewelUpgradeCost(), withIcon: true, iconSizePercent: 130)}"
            : LocalizedTexts.Craft;
        m_CraftButton.State = Jewels.ActiveJewelHasMoreSteps() ? ButtonState.ENABLED : ButtonState.DISABLED;

        // Called in any case, because it also resets the flag. A step whose popup was closed at once must not be shown at the next opening.
        var isNew = Jewels.GetShouldPerformTaskCompleteAnimation() && afterStep;
        var opened = isNew ? Jewels.GetActiveJewelNewlyAvailableTaskIds()! : [];
        ShowSteps([.. Jewels.GetActiveJewelAvailableStepIds().Except(opened)]);
        m_Progress?.Stop();
        if (isNew) m_Progress = StartRoutine(ShowProgress(opened));
        else SetProgress();
    }

    /// <summary>The bar fills up, then the new steps appear; after the last one, the chest.</summary>
    private IEnumerator ShowProgress(IReadOnlyList<int> opened)
    {
        using var newSteps = m_NewSteps.Take(nameof(ShowProgress));
        var isFinished = m_ChestAnimationPending = !Jewels.ActiveJewelHasMoreSteps();
        yield return ValueTween.Number(m_ProgressSlider, m_ProgressSlider.Value, Jewels.GetActiveJewelShare(),
            isFinished ? SecondsOfLastProgress : SecondsOfProgress, share => m_ProgressSlider.Value = share).With(Ease.IN_OUT_QUAD);
        Managers.m_AudioManager.PlaySoundEffectWithDuration(SoundEffectId.DIAMOND, SecondsOfGlitter, 0);
        m_ParticlesSlider.Particles.Play();
        SetProgress();
        ShowSteps(opened, added: true);
        if (isFinished)
        {
            yield return SpawnChest();
            yield break;
        }
        newSteps.Dispose();
        if (m_Queued is not { } queued) yield break;
        m_Queued = null;
        if (World.Clock.Time - queued.Time < SecondsToRemember) TryCompleteStepAndPerformAnimation(queued.Step, queued.Receiver, queued.Cost);
    }

    private void SetProgress()
    {
        m_ProgressSlider.Value = Jewels.GetActiveJewelShare();
        m_ProgressSlider.Text = $"{Jewels.GetActiveJewelProgress()}/{Jewels.GetActiveJewelMaxProgress()}";
    }

    /// <summary>Shows steps on tags, in place of the current ones or in addition to them.</summary>
    private void ShowSteps(IReadOnlyList<int> ids, bool added = false)
    {
        if (!added)
            foreach (var view in m_StepViews) view.Active = false;
        var definition = Jewels.m_ActiveJewelDef;
        definition.m_JewelView.m_BuilderTemplate.Load(jewel =>
        {
            // Another jewel may be on the bench by the time that this one has loaded.
            if (jewel == null || definition != Jewels.m_ActiveJewelDef) return;
            foreach (var id in ids)
            {
                if (m_StepViews.Find(view => !view.Active) is not { } free)
                {
                    Log.Error("[PopupUpgradeTaskJewelHandler] Not enough JewelTaskView, some available tasks will not be visible. Please, increase the amount.");
                    return;
                }
                free.Initialize(jewel.m_Components.First(step => step.m_Id == id),
                    definition.m_JewelDef.m_StepDefs.First(step => step.m_Id == id), added);
            }
        });
    }

    /// <summary>Shows the chest for a finished jewel. Its contents already belong to the player.</summary>
    private IEnumerator SpawnChest()
    {
        var jewel = Jewels.m_ActiveJewelDef.m_JewelDef;
        Menus.m_SetsController.m_JewelNotificationsHandler.AddPendingNotification(jewel.m_SetId, jewel.m_Id);
        using (World.Input.SoftBlock.Take("a finished jewel")) yield return Wait.Seconds(SecondsBeforeChest);
        var place = m_ChestIcon.CanvasPosition;
        // The chest is drawn above the menus but below popups.
        ChangeVisibility(false);
        Menus.m_ChestController.SpawnChest(LocalizedTexts.CongratulationsNewStar, LocalizedTexts.CongratulationsJewelryDesc,
            fromJewelCompletion: true, place, Jewels.GetCompletionReward(clear: true)?.m_Items ?? [],
            onChestClosed: m_PopupHandler.ClosePopup, OnRewardsCollected);

        void OnRewardsCollected()
        {
            Menus.OnHomeEnter(resetJewel: false, runEntry: false);
            // The lesson is about the player's first jewel.
            if (jewel.m_Id == 0) GameUtils.TryLaunchMenusTutorial(TutorialConfigMenus.TutorialTrigger.AFTER_CHEST_OPEN, markDone: true);
        }
    }

    private void TryCompleteNextStep()
    {
        if (Jewels.GetActiveJewelAvailableStepIds() is [var next, ..])
            EnqueueOrTryCompleteStepAndPerformAnimation(next, m_CraftButtonCurrencyReceiver, Jewels.GetActiveJewelUpgradeCost());
    }

    /// <summary>Handles every tap on a step. If the previous step is still being shown, the tap is queued for a moment.</summary>
    private void EnqueueOrTryCompleteStepAndPerformAnimation(int step, CurrencyReceiver receiver, int cost)
    {
        if (m_NewSteps.IsHeld) m_Queued = (step, receiver, cost, World.Clock.Time);
        else TryCompleteStepAndPerformAnimation(step, receiver, cost);
    }

    private void TryCompleteStepAndPerformAnimation(int step, CurrencyReceiver receiver, int cost)
    {
        m_DiamondTracker.Untrack();
        m_CollectionValueTracker.Untrack();
        if (!Jewels.ActiveJewelTryCompleteStepBeforeAnimation(step))
        {
            m_DiamondTracker.Track();
            m_CollectionValueTracker.Track();
            var missing = cost - GameUtils.PlayerData.GetCurrentHardCurrency();
            if (missing <= 0) GameUtils.ShowToast(LocalizedTexts.UnknownError);
            else Managers.StartRoutine(Managers.m_PopupManager.Show(PopupManager.PopupType.DIAMONDS,
                popup => popup.GetComponent<PopupNotEnoughDiamonds>()!.SetNotEnoughDiamonds(missing)));
            return;
        }
        m_Content.Interactable = false;
        m_PopupHandler.SetClosableWithoutVisuals(false);
        StartRoutine(PerformAnimation(step, receiver, cost));
    }

    /// <summary>Runs after a step has been paid for: a diamond flies to what was tapped, and then the making of the step is shown.</summary>
    private IEnumerator PerformAnimation(int step, CurrencyReceiver receiver, int cost)
    {
        using (World.Input.SoftBlock.Take("payment for a step"))
        {
            yield return null;
            Managers.m_AudioManager.PlaySoundEffect(SoundEffectId.DIAMOND_SPAWN);
            // A routine of its own, so that the step is shown even if the flight fails.
            yield return StartRoutine(m_Flights.SpawnCurrency(cost, spawnAmount: 1, m_DiamondSpawner, receiver,
                m_DiamondTracker.m_Receiver.CanvasPosition));
            Managers.m_AudioManager.PlaySoundEffect(SoundEffectId.DIAMOND_COLLECT);
            receiver.Parent!.GetComponent<ShakeController>()!.Shake();
            m_DiamondTracker.Track();
            yield return Wait.Seconds(SecondsToPress);
        }
        m_ChestAnimationPending = !Jewels.ActiveJewelHasMoreSteps();
        Jewels.ActiveJewelTryCompleteStepAfterAnimation(step);
    }
}
