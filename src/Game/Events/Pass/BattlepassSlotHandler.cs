using SkiaSharp;
using Starveil.Menus;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;
using RewardClaimState = Starveil.Events.BattlepassRewardHandler.RewardClaimState;

namespace Starveil.Events;

/// <summary>A step of the season pass: its number, the free reward, and the premium reward for players who have bought the pass.</summary>
public sealed class BattlepassSlotHandler : Element
{
    public const float HEIGHT = 178, GAP = 12, MIDDLE = 112;

    private const float SecondsOfWay = 0.5f, WidthOfWay = 24, RadiusOfBadge = 42;

    private readonly PopupBattlePassHandler m_Popup;
    private readonly BattlepassRewardHandler m_RewardFree = new(isPremium: false), m_RewardPremium = new(isPremium: true);
    private readonly StepBadge m_Badge = new();

    // Lessons point at the first free reward and at the season's jewel.
    private readonly TutorialHighlightHandler m_FreeHighlight = new(HighlightedElement.BP_FIRST_REWARD_FREE);
    private readonly TutorialHighlightHandler m_PremiumHighlight = new(HighlightedElement.BP_HIGHLIGHTED_PREMIUM_REWARD);

    private int m_StepIndex;
    private PurchaseDef m_FreeReward = new(), m_PremiumReward = new();
    private Routine? m_Unlock;

    public BattlepassSlotHandler(PopupBattlePassHandler popup)
    {
        (m_Popup, Height) = (popup, HEIGHT);
        (m_RewardFree.OnClick, m_RewardPremium.OnClick) = (OnFreeClaimClicked, OnPremiumClaimClicked);
        m_RewardFree.AddComponent(m_FreeHighlight);
        m_RewardPremium.AddComponent(m_PremiumHighlight);
        Children = [new Row { Children = [m_RewardFree, new Element { Width = MIDDLE, Children = [m_Badge] }, m_RewardPremium] }];
    }

    /// <summary>The progress from the previous step to this one, from 0 to 1.</summary>
    private float Fill { get; set => Repaint(ref field, value); }

    private bool IsCurrent { get; set => Repaint(ref field, value); }

    private BattlePassEvent? Pass => m_Popup.m_EventLogicLoaded;

    /// <param name="bundleNumber">The number of the premium reward, if it is a bundle.</param>
    public void Setup(int stepIndex, int bundleNumber)
    {
        m_Unlock?.Stop();
        (m_StepIndex, m_FreeReward, m_PremiumReward) =
            (stepIndex, Pass!.m_Def!.m_MainProgression![stepIndex].f, Pass.m_Def.m_SecondaryProgression![stepIndex].f);
        m_RewardFree.Setup(m_FreeReward, bundleNumber: 0);
        m_RewardPremium.Setup(m_PremiumReward, bundleNumber);
        (m_FreeHighlight.Enabled, m_PremiumHighlight.Enabled) = (stepIndex == 0, stepIndex == m_Popup.m_EventDataDef.m_IndexHighlightedPremiumReward);
        // The first step is a welcome present.
        (m_Badge.Text, m_Badge.Glyph) = ($"{stepIndex}", stepIndex == 0 ? Icons.Gift : null);
        Repaint();
    }

    /// <param name="fill">1 for a step that is reached.</param>
    /// <param name="isNews">Whether to animate what has changed since the player last looked.</param>
    public void UpdateValue(float fill, bool isCurrent, bool isNews)
    {
        m_Unlock?.Stop();
        var before = Fill;
        (Fill, IsCurrent) = (fill, isCurrent);
        if (isNews && fill >= 1 && before < 1) m_Unlock = StartRoutine(Unlock(before));
        else ShowStates();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        if (IsCurrent)
        {
            var (frame, tone) = (SKRect.Inflate(area, 14, 6), m_Popup.m_EventDataDef.Tone);
            canvas.Round(frame, Radius.TILE, tone.Light.Fade(0.35), tone.Light.Fade(0.2));
            canvas.Outline(frame, Radius.TILE, 4, tone.Base);
        }
        if (m_StepIndex == 0) return;
        // From the badge above to this one.
        var way = SKRect.Create(area.MidX - WidthOfWay / 2, area.MidY - HEIGHT - GAP + RadiusOfBadge, WidthOfWay, HEIGHT + GAP - RadiusOfBadge);
        canvas.Round(way, 0, Palette.Sand);
        canvas.Round(way with { Bottom = way.Top + (way.Height - RadiusOfBadge) * Fill }, 0, Palette.Prize.Base);
        canvas.Round(way with { Right = way.Left + 3 }, 0, Palette.GoldDeep.Fade(0.5));
        canvas.Round(way with { Left = way.Right - 3 }, 0, Palette.GoldDeep.Fade(0.5));
    }

    private void ShowStates()
    {
        m_Badge.Reached = Fill >= 1 ? 1 : 0;
        m_RewardFree.UpdateClaimStatus(FindState(isFree: true));
        m_RewardPremium.UpdateClaimStatus(FindState(isFree: false));
    }

    /// <summary>Returns the state of a reward. The player's document decides, because buying the pass also claims a step.</summary>
    private RewardClaimState FindState(bool isFree) =>
        Pass is not { } pass ? RewardClaimState.LOCKED
        : pass.GetClaimedSteps(isFree).Contains(m_StepIndex) ? RewardClaimState.CLAIMED
        : Fill >= 1 && (isFree || pass.m_State.m_IsPremium) ? RewardClaimState.CLAIMEABLE
        : RewardClaimState.LOCKED;

    /// <summary>Fills the line up to this step and lights up the badge. Nothing can be claimed until then.</summary>
    private IEnumerator Unlock(float before)
    {
        try
        {
            m_Badge.Reached = 0;
            m_RewardFree.UpdateClaimStatus(RewardClaimState.LOCKED);
            m_RewardPremium.UpdateClaimStatus(RewardClaimState.LOCKED);
            m_RewardFree.Interactable = m_RewardPremium.Interactable = false;
            yield return ValueTween.Number(this, before, 1, SecondsOfWay, fill => Fill = fill);
            yield return m_Badge.Reach();
        }
        finally
        {
            m_RewardFree.Interactable = m_RewardPremium.Interactable = true;
            Fill = 1;
            ShowStates();
        }
    }

    private void OnFreeClaimClicked()
    {
        if (m_RewardFree.m_ClaimState == RewardClaimState.CLAIMEABLE) ClaimReward(isFree: true);
        else if (!m_RewardFree.m_IsBundle) m_Popup.ShowEarnSeasonPoints();
    }

    /// <summary>
    /// Claims the premium reward or explains how to get it. The first one comes with the purchase, so a tap offers that even though it is a bundle.
    /// </summary>
    private void OnPremiumClaimClicked()
    {
        if (m_RewardPremium.m_ClaimState == RewardClaimState.CLAIMEABLE) ClaimReward(isFree: false);
        else if (m_RewardPremium.m_IsBundle && m_StepIndex > 0) return;
        else if (Pass is { m_State.m_IsPremium: true }) m_Popup.ShowEarnSeasonPoints();
        else m_Popup.OnActivateClicked();
    }

    private void ClaimReward(bool isFree)
    {
        if (!GameUtils.GameLogic.ClaimBattlePassStep(m_Popup.m_ServerEventId, isFree, m_StepIndex).claimed)
        {
            GameUtils.ShowToast(LocalizedTexts.ErrorClaim);
            return;
        }
        ShowStates();
        MenusScreenManager.Instance.m_HomeScreenController.m_EventContainerManager.UpdateEventUnclaimed(m_Popup.m_ServerEventId);
        var (view, items) = isFree ? (m_RewardFree, m_FreeReward.m_Items ?? []) : (m_RewardPremium, m_PremiumReward.m_Items ?? []);
        var jewel = items.FindLast(IsFinishedJewel)?.m_ItemId;
        m_Popup.HandleOnClaim(m_StepIndex, isFree, jewel);
        if (jewel != null) return;
        if (items.Count == 1) view.PlayClaimAnimation();
        else
            PersistentManagers.Instance.StartRoutine(MenusScreenManager.Instance.ShowPendingReward(
                $"{m_Popup.m_EventDataDef.m_NameTID}", LocalizedTexts.GenericEventTaskRewardSubtitle, items, eventDataDef: m_Popup.m_EventDataDef));

        static bool IsFinishedJewel(PurchaseDef.Item item) =>
            item.m_ItemType == Global.ITEM_TYPE.JEWEL && GameUtils.DataManager.GetJewelDataDef(item.m_ItemId) is { m_JewelDef.m_StepDefs.Count: 0 };
    }
}
