/*
 * Shows one chest, whose look and behaviour follow from a single state. Setup fills in the event,
 * slot and threshold and may run again for another slot, and UpdateClaimStatus then derives
 * everything visible from the state. A tap on a chest that can be claimed starts Claim, which asks
 * the server for the reward, marks the chest as claimed and shows what was won. Claim works with
 * its own copies of event and slot, because the fields can change while it waits.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.App;
using Starveil.Content;
using Starveil.LevelVisuals;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using Item = Starveil.Rules.PurchaseDef.Item;

namespace Starveil.Events;

/// <summary>A chest on the way to a team's treasure. Once the team has reached it, every member can open it for themselves.</summary>
public sealed class TeamTreasureRewardHandler : Element
{
    public enum TreasureRewardState { LOCKED = 0, CLAIMEABLE = 1, CLAIMED = 2 }

    private static readonly IPicture Closed = new PiecePicture(Sprite.SEA_CHEST), Open = new PiecePicture(Sprite.SEA_CHEST, Frame: 1);

    private readonly PictureElement m_Picture = new() { Width = 184, Height = 184, AlignX = Align.CENTER };
    private readonly Button m_ButtonClaim = new() { Height = 78, Style = TypeScale.Body with { Weight = FontWeight.BOLD } };
    private readonly Label m_TextValue = new() { Style = TypeScale.Body with { Weight = FontWeight.BOLD }, Color = Palette.GoldLight, Height = 78 };
    private readonly Sign m_ContainerClaimed = new(Icons.Check, Palette.Go) { Anchors = Anchors.Point(0.8f, 0.8f) };
    private readonly ButtonAnimation m_BounceAnimation = new() { m_TriggerManually = true };
    private readonly InfoTooltipProvider m_TooltipProvider = new();
    private EventDataDef? m_Template;
    private TreasureRewardState m_State;
    private string m_EventId = "";
    private int m_SlotIndex;

    public TeamTreasureRewardHandler()
    {
        Width = 230;
        m_Picture.Add(m_ContainerClaimed);
        m_ButtonClaim.OnClick = OnClick;
        // The whole element reacts to taps, not just the button, so taps arrive in every state and
        // OnClick has to check it.
        OnTap = _ => OnClick();
        AddComponent(m_BounceAnimation);
        AddComponent(m_TooltipProvider);
        // Button and threshold share one place below the picture; UpdateClaimStatus keeps exactly
        // one of them active.
        Children = [new Column { Justify = Justify.END, Children = [m_Picture, new Element { Children = [m_ButtonClaim, m_TextValue] }] }];
    }

    /// <param name="threshold">The points that the team needs to reach the chest.</param>
    public void Setup(EventDataDef template, string eventId, int slotIndex, int threshold, TreasureRewardState state, IReadOnlyList<Item> items)
    {
        (m_Template, m_EventId, m_SlotIndex, Name) = (template, eventId, slotIndex, $"Chest{slotIndex}");
        (m_TextValue.Text, m_ButtonClaim.Text) = (TextFormatter.FormatNumber(threshold), LocalizedTexts.Claim);
        m_TooltipProvider.SetContentText(TextFormatter.FormatItems(items));
        UpdateClaimStatus(state);
    }

    private void UpdateClaimStatus(TreasureRewardState state)
    {
        m_State = state;
        // LOCKED and CLAIMED both show the threshold and the tooltip; only CLAIMEABLE swaps them
        // for the button.
        var isReached = state == TreasureRewardState.CLAIMEABLE;
        (m_ButtonClaim.Active, m_TextValue.Active, m_TooltipProvider.Enabled) = (isReached, !isReached, !isReached);
        m_ContainerClaimed.Active = state == TreasureRewardState.CLAIMED;
        m_Picture.Picture = state == TreasureRewardState.CLAIMED ? Open : Closed;
        if (isReached) m_BounceAnimation.Play();
        else m_BounceAnimation.Stop();
        Repaint();
    }

    protected override void OnEnabled()
    {
        if (m_State == TreasureRewardState.CLAIMEABLE) m_BounceAnimation.Play();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        if (m_State == TreasureRewardState.CLAIMEABLE) canvas.Glow(area.MidX, area.Top + 110, 140, Palette.GoldLight.Fade(0.9));
    }

    private void OnClick()
    {
        // The template can't be null here, as only Setup makes a chest claimable, and it sets the
        // template first.
        if (m_State == TreasureRewardState.CLAIMEABLE) PersistentManagers.Instance.StartRoutine(Claim(m_Template!, m_EventId, m_SlotIndex));
    }

    private IEnumerator Claim(EventDataDef template, string eventId, int slot)
    {
        // These values count as a failure, so a request that ends without calling back leads to
        // the error popup.
        var (code, reward, problem) = (ResponseCode.UNKNOWN, (PlayerData.PendingServerEvents?)null, "");
        GameUtils.BlockInput(true);
        try
        {
            yield return EventsApi.ClaimEventSlotReward(eventId, slot,
                (reply, payload, message) => (code, reward, problem) = (reply, payload, message));
        }
        finally
        {
            // Runs even if the request throws, and before any popup that needs input.
            GameUtils.BlockInput(false);
        }
        // A success without a reward is also an error. The state stays CLAIMEABLE, so the player
        // can tap again.
        if (code != ResponseCode.SUCCESS || reward == null)
        {
            GameUtils.ShowErrorPopup(code, problem);
            yield break;
        }
        // If Setup has moved this element from slot 2 to slot 3 meanwhile, the reply for slot 2
        // must not open chest 3.
        if ((m_EventId, m_SlotIndex) == (eventId, slot)) UpdateClaimStatus(TreasureRewardState.CLAIMED);
        if (GameUtils.GameLogic.ProcessServerEventTracked(reward))
            yield return MenusScreenManager.Instance.ShowPendingReward($"{template.m_NameTID}", LocalizedTexts.Claimed, reward.m_PurchaseDef?.m_Items,
                showFlyingRewards: false, template);
    }
}
