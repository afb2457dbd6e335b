/*
 * Shows one step of the track as a card beside it, and paints the step's mark and the line to it
 * as well. The popup creates a card once for each index and then reuses it for both tracks, so
 * Setup has to set everything that depends on the step, the track or the state. The popup decides
 * the state; Progress keeps it for Paint and for the click. A click on a claimable card opens the
 * reward popup, which calls the popup's Reload after the claim.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Content;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Economy;

/// <summary>The card at one mark of the track, with the coins and the other reward for it.</summary>
public sealed class ProgressionSlotHandler : PressableButton
{
    /// <summary>
    /// A card's inner edge is 270 - 416 / 2 = 62 from the middle of the track. The mark takes 58 /
    /// 2 = 29 of this, which leaves 33 of the connecting line in view.
    /// </summary>
    private const float CardWidth = 416, CardHeight = 236, Corner = 36, FromMiddle = 270, NodeSize = 58, RewardSize = 146, RoomOfReward = 186;

    private readonly PopupProgressionHandler m_Popup;
    private readonly int m_Index;
    private readonly RewardHandler m_RewardHandler = new(RewardSize) { Anchors = Anchors.MiddleLeft, Position = new(100, 14) };
    private readonly Label m_TextType = new()
    {
        Style = TypeScale.Caption,
        Color = Palette.InkSoft,
        AlignX = Align.START,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly Label m_TextName = new()
    {
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Color = Palette.Ink,
        AlignX = Align.START,
        Flow = new TextFlow { MaxLines = 2, LineHeight = 1.06f, Overflow = TextOverflow.SHRINK },
    };
    private readonly Label m_TextGold = new() { Style = TypeScale.Number, Color = Palette.Ink, AlignX = Align.START };
    private readonly Label m_TextWealth = new() { Style = TypeScale.Label, Color = Palette.GoldLight };
    /// <summary>
    /// Holds the reward and the texts apart from the signs, so that a claimed card can fade without
    /// fading its check mark.
    /// </summary>
    private readonly Element m_Content;
    private readonly Badge m_Exclamation = new() { Text = "!", Anchors = Anchors.TopRight, Position = new(-14, 12) };
    private readonly Sign m_ContainerClaimed = new(Icons.Check, Palette.Go, 64) { Anchors = Anchors.TopRight, Position = new(-22, 18) };
    private readonly Sign m_ContainerLocked = new(Icons.Lock, Palette.Off, 64) { Anchors = Anchors.TopRight, Position = new(-22, 18) };
    private readonly ButtonAnimation m_AnimationReady = new() { m_TriggerManually = true, m_PunchScaleStrength = new(0.03f) };

    private readonly TutorialHighlightHandler m_TutorialHighlight = new(HighlightedElement.PROGRESSION_SLOT) { Enabled = false };

    private ProgressionDef.ProgressionData m_Step = new();

    /// <param name="index">The index of the step. Cards are on the left and on the right in turn.</param>
    public ProgressionSlotHandler(PopupProgressionHandler popup, int index)
    {
        (m_Popup, m_Index, Width, Height) = (popup, index, CardWidth, CardHeight);
        // With this anchor, x is the distance from the middle of the track, as Setup and PaintNode
        // expect.
        Anchors = Anchors.Top;
        m_Content = new Element
        {
            Children =
            [
                m_RewardHandler,
                new Column
                {
                    Margin = new Edges(RoomOfReward, Space.M, Space.S, Space.S),
                    Justify = Justify.CENTER,
                    Gap = 6,
                    Children = [m_TextType, m_TextName, m_TextGold],
                },
            ],
        };
        Children = [m_Content, new Plate { Anchors = Anchors.Top, Children = [m_TextWealth] }, m_Exclamation, m_ContainerClaimed, m_ContainerLocked];
        OnClick = OnSlotClicked;
        AddComponent(m_AnimationReady);
        AddComponent(m_TutorialHighlight);
    }

    public enum ProgressionSlotState { LOCKED = 0, CLAIMABLE = 1, CLAIMED = 2 }

    /// <summary>
    /// Paint depends on the state, so a change has to repaint the card.
    /// </summary>
    public ProgressionSlotState Progress { get; private set => Repaint(ref field, value); }

    /// <summary>
    /// Even indices are on the left: 0 left, 1 right, 2 left. The sliders use the same rule to put
    /// names on the side without a card, so the sides can only be changed for both together.
    /// </summary>
    private bool IsLeft => IsLeftOf(m_Index);

    /// <summary>Whether the card of a step is to the left of the track.</summary>
    internal static bool IsLeftOf(int index) => index % 2 == 0;

    public void Setup(ProgressionDef.ProgressionData step, bool isWealth, ProgressionSlotState state)
    {
        (m_Step, Progress) = (step, state);
        // Must equal the number of steps that the popup used for the track's height. PlaceOf
        // measures from the upper end, so one step too many would move the card down by 330.
        var count = (isWealth ? GameUtils.GameLogic.GetWealthProgressionRewards() : GameUtils.GameLogic.GetLikesProgressionRewards()).Length;
        // Index 0 belongs to step 1, as step 0 is the start of the track and has no card. With 10
        // steps, card 0 is at (-270, 4220) and card 1 at (270, 3890).
        Position = new Vector2(IsLeft ? -FromMiddle : FromMiddle, PopupProgressionHandler.PlaceOf(m_Index + 1, count));
        // The coins must be the first reward and the other one the last. An empty list would
        // throw, and a single entry would appear in both places. Rewards in between are only seen
        // in the reward popup.
        var (coins, reward) = (step.m_Rewards[0], step.m_Rewards[^1]);
        m_RewardHandler.Setup(reward, hideDuration: true);
        m_TextType.Text = TextFormatter.ItemTypeName(reward.m_ItemType, (Global.CURRENCY_TYPE)reward.m_ItemId);
        m_TextName.Text = TextFormatter.GetItemTypeName(reward.m_ItemType, reward.m_ItemId);
        // Some rewards have the same text for type and name, which would otherwise appear twice.
        m_TextType.Active = m_TextType.Text != m_TextName.Text;
        m_TextGold.Text = TextFormatter.FormatCoins(coins.m_Amount, withIcon: true, iconSizePercent: 140);
        m_TextWealth.Text = isWealth ? TextFormatter.FormatWealth(step.m_Amount, withIcon: true) : TextFormatter.FormatLikes(step.m_Amount);
        (m_Exclamation.Active, m_ContainerClaimed.Active, m_ContainerLocked.Active) =
            (state == ProgressionSlotState.CLAIMABLE, state == ProgressionSlotState.CLAIMED, state == ProgressionSlotState.LOCKED);
        m_Content.Alpha = state == ProgressionSlotState.CLAIMED ? 0.5f : 1;
        // Only the picture of a locked reward is faded; its texts stay readable, so that the
        // player sees what comes next.
        m_RewardHandler.Alpha = state == ProgressionSlotState.LOCKED ? 0.5f : 1;
        // With marks in ascending order, the popup makes at most one card claimable, so the lesson
        // has a single card to point at.
        m_TutorialHighlight.Enabled = state == ProgressionSlotState.CLAIMABLE;
        // The animation is triggered by hand and the card is reused, so it has to be stopped when
        // the state is no longer claimable.
        if (state == ProgressionSlotState.CLAIMABLE) m_AnimationReady.Play();
        else m_AnimationReady.Stop();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        // The mark is painted for every state, before the claimed card returns early.
        PaintNode(canvas, area);
        if (Progress == ProgressionSlotState.CLAIMED)
        {
            canvas.Round(area, Corner, Palette.Cream.Fade(0.55), Palette.Sand.Fade(0.55));
            return;
        }
        // The order matters: the halo lies behind the card, while the ivory face and the golden
        // outline cover the plain one.
        if (Progress == ProgressionSlotState.CLAIMABLE) canvas.Halo(area, Corner);
        canvas.Card(area, Corner);
        if (Progress != ProgressionSlotState.CLAIMABLE) return;
        canvas.Round(area, Corner, Palette.Ivory, Palette.Prize.Light);
        canvas.Outline(area, Corner, 8, Palette.Gold, Palette.GoldDeep);
    }

    /// <summary>Paints the mark on the track, and the line between mark and card.</summary>
    private void PaintNode(SKCanvas canvas, SKRect area)
    {
        // Finds the middle of the track from the card, so this paints outside the card's own area.
        // For a left card from 0 to 416, the middle is 208 + 270 = 478 and the line runs from 416
        // to 478; for a right card it runs from -62 to 0.
        var (middle, isReached) = (area.MidX + (IsLeft ? FromMiddle : -FromMiddle), Progress != ProgressionSlotState.LOCKED);
        var (left, right) = IsLeft ? (area.Right, middle) : (middle, area.Left);
        canvas.Round(new SKRect(left, area.MidY - 5, right, area.MidY + 5), 0, Palette.GoldLight, Palette.GoldDeep);
        var node = SKRect.Create(middle - NodeSize / 2, area.MidY - NodeSize / 2, NodeSize, NodeSize);
        canvas.Round(node, NodeSize / 2, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        // Shrinks the rectangle in place from 58 to 46, which leaves a golden rim of 6 around the
        // inner colour.
        node.Inflate(-6, -6);
        // The colour follows the card's state, not the player's value. With marks at 100 and 200,
        // a value of 250 and nothing claimed, the second mark stays dark although the gold has
        // passed it, because the first reward has to be claimed before it.
        canvas.Round(node, NodeSize / 2, isReached ? [Palette.GoldLight, Palette.Gold] : [Palette.Velvet, Palette.Plum]);
    }

    /// <summary>
    /// Clicks on locked and claimed cards do nothing. The track and the step are read when the
    /// popup is set up, not at the moment of the click.
    /// </summary>
    private void OnSlotClicked()
    {
        if (Progress == ProgressionSlotState.CLAIMABLE)
            PersistentManagers.Instance.m_PopupManager.PushPopup(PopupType.WEALTH_INCREASE, onSetup: popup =>
                popup.GetComponent<PopupWealthIncreasedHandler>()!.Setup(m_Popup.m_Type, m_Step, m_Popup.Reload));
    }
}
