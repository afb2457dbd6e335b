/*
 * Draws one reward of a pass step and shows whether it is locked, ready to claim or claimed. Setup
 * decides what is shown and UpdateClaimStatus how it looks and reacts; the owner calls both and
 * supplies OnClick. The card does not claim anything itself: it only exposes its state, which the
 * owner's click handler checks. Paint combines the premium flag, the jewel flag and the state into
 * the background.
 */
using SkiaSharp;
using Starveil.Economy;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The card of a reward in the season pass. A tap claims the reward, or explains how to get it.</summary>
public sealed class BattlepassRewardHandler : PressableButton
{
    private const float PictureSize = 124, JewelSize = 172, Faded = 0.42f, HeightOfClaim = 92;

    private readonly bool m_IsPremium;
    private readonly RewardHandler m_Reward = new(PictureSize) { HasTag = false, m_ShowAmountAsNew = false, AlignY = Align.CENTER };
    private readonly Label m_TextAmount = new() { Style = TypeScale.Heading with { Size = 40 }, MaxLines = 1, Overflow = TextOverflow.SHRINK };
    private readonly Button m_ContainerClaim = new()
    {
        Name = "Claim",
        Height = HeightOfClaim,
        Style = TypeScale.Body with { Weight = FontWeight.BOLD, Swell = 0.02f },
        HasClickFeedback = false,
    };
    private readonly Sign m_ContainerClaimed = new(Icons.Check, Palette.Go);
    private readonly Sign m_ContainerLocked;
    private readonly Column m_Words = new() { Grow = 1, Justify = Justify.CENTER, Gap = 2 };

    /// <summary>
    /// Set by Setup; makes the picture larger and gives the card its glow and, on the premium side,
    /// a stronger ground.
    /// </summary>
    private bool m_HasJewel;

    public BattlepassRewardHandler(bool isPremium)
    {
        (m_IsPremium, Grow) = (isPremium, 1);
        m_ContainerLocked = new Sign(Icons.Lock, isPremium ? Palette.Calm : Palette.Off, 56);
        // Both signs share one place, which works because UpdateClaimStatus shows at most one of
        // them.
        foreach (var sign in new[] { m_ContainerClaimed, m_ContainerLocked }) (sign.Anchors, sign.Position) = (Anchors.MiddleRight, new(-44, 0));
        // The inner button passes its tap on to the card, so a tap on either ends in the same
        // handler.
        m_ContainerClaim.OnClick = Click;
        m_ContainerClaim.AddComponent(new ButtonAnimation());
        m_Words.Children = [m_TextAmount, m_ContainerClaim];
        Children = [new Row { Gap = 8, Margin = new Edges(18, 0, 16, 0), Children = [m_Reward, m_Words] }, m_ContainerClaimed, m_ContainerLocked];
    }

    public enum RewardClaimState { LOCKED = 0, CLAIMEABLE = 1, CLAIMED = 2 }

    /// <summary>Whether the reward consists of several items.</summary>
    public bool m_IsBundle { get; private set; }

    public RewardClaimState m_ClaimState { get; private set => Repaint(ref field, value); }

    /// <param name="bundleNumber">The higher the number, the richer the bundle looks.</param>
    public void Setup(PurchaseDef reward, int bundleNumber)
    {
        // Anything but exactly one item counts as a bundle, including a missing or empty list.
        m_IsBundle = reward.m_Items is not { Count: 1 };
        // Matches only when the jewel is the sole item; a jewel among other items leaves the card
        // plain.
        m_HasJewel = reward.m_Items is [{ m_ItemType: Global.ITEM_TYPE.JEWEL }];
        m_Reward.Setup(reward, bundleNumber);
        // Sets the size in both cases, so a card that is set up again does not keep the jewel
        // size.
        m_Reward.Width = m_Reward.Height = m_HasJewel ? JewelSize : PictureSize;
        (m_TextAmount.Text, m_ContainerClaim.Text) = (m_Reward.m_TextAmount, LocalizedTexts.Claim);
        m_TextAmount.Active = m_TextAmount.Text != "";
        Repaint();
    }

    /// <summary>
    /// Switches the three markers so that exactly the one for the given state is active. The
    /// alignment of the amount is read from the claim button, so the button has to be switched
    /// first.
    /// </summary>
    public void UpdateClaimStatus(RewardClaimState state)
    {
        m_ClaimState = state;
        (m_ContainerClaim.Active, m_ContainerClaimed.Active, m_ContainerLocked.Active) =
            (state == RewardClaimState.CLAIMEABLE, state == RewardClaimState.CLAIMED, state == RewardClaimState.LOCKED);
        m_Reward.Alpha = state == RewardClaimState.CLAIMED ? Faded : 1;
        (m_TextAmount.AlignX, m_TextAmount.Color) =
            (m_ContainerClaim.Active ? Align.CENTER : Align.START, state == RewardClaimState.CLAIMED ? Palette.InkSoft : Palette.Ink);
        // A locked card stays enabled, because a tap on it still has to reach the owner, which
        // explains how to get the reward.
        State = state == RewardClaimState.CLAIMED ? ButtonState.DISABLED : ButtonState.ENABLED;
        // A tap on a reward that can be claimed must claim it, and not open its tooltip.
        m_Reward.BlocksTouches = state != RewardClaimState.CLAIMEABLE;
    }

    /// <summary>Lets the claimed reward float away.</summary>
    public void PlayClaimAnimation() => GameUtils.PlayClaimFloatingAnimation(m_Reward.CanvasPosition, m_Reward.m_ImageReward, m_Reward.m_TextAmount);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Card(area);
        // The premium ground goes over the plain card, and the glow and the claim outline follow
        // so that they stay visible on it.
        if (m_IsPremium)
        {
            canvas.Round(area, Radius.TILE, m_HasJewel ? [Palette.Craft.Light, Palette.Craft.Base, Palette.Craft.Deep]
                : [Palette.Prize.Light.Fade(0.55), Palette.Prize.Base.Fade(0.55)]);
            canvas.Outline(area, Radius.TILE, 3, Palette.Gold, Palette.GoldDeep);
        }
        if (m_HasJewel) canvas.Glow(area.MidX, area.MidY, area.Height / 2, Palette.GoldLight.Fade(0.9));
        if (m_ClaimState == RewardClaimState.CLAIMEABLE) canvas.Outline(area, Radius.TILE, 7, Palette.Go.Light, Palette.Go.Base);
        // Darkens the card while it is pressed. Sink is capped at 1, so the veil goes no further
        // than 0.1; at a Sink of 0.5 it is 0.05.
        if (Sink > 0) canvas.Round(area, Radius.TILE, Palette.Night.Fade(0.1 * Math.Min(Sink, 1)));
    }
}
