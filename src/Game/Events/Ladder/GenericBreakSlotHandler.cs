/*
 * Draws one step of a ladder as a row with a numbered badge, a progress bar, the reward and a sign
 * for its state. Setup binds the row to a reward, and UpdateValue then sets progress and state.
 * The bar's value doubles as the memory of what was last shown: UpdateValue compares it with the
 * new fill to decide between showing the state at once and playing Unlock. Both methods stop a
 * running Unlock first, since it writes to the same elements.
 */
using SkiaSharp;
using Starveil.Economy;
using Starveil.Ui;
using RewardClaimState = Starveil.Events.BattlepassRewardHandler.RewardClaimState;

namespace Starveil.Events;

/// <summary>A step on a ladder of rewards, with its progress and its reward.</summary>
public sealed class GenericBreakSlotHandler : Element
{
    /// <summary>The distance from the left edge of a reward to the end of its row.</summary>
    public const float ROOM_FOR_REWARD = RewardSize + 12 + WidthOfAmount + Space.S + SignSize;

    /// <summary>
    /// These widths make up ROOM_FOR_REWARD: 104 + 12 + 112 + 56 = 284, plus Space.S. The 12 and
    /// Space.S repeat the gaps of the rows built in the constructor, so change them together.
    /// </summary>
    private const float RewardSize = 104, WidthOfAmount = 112, SignSize = 56;
    private const float SecondsBeforeUnlock = 0.5f, Faded = 0.45f;

    private readonly StepBadge m_Badge = new();
    private readonly ProgressBar m_ProgressBar = new() { Height = 44, AlignY = Align.CENTER };
    private readonly Element m_Empty = new Hollow { Height = 44, AlignY = Align.CENTER };
    private readonly RewardHandler m_Reward = new(RewardSize) { HasTag = false, AlignY = Align.CENTER };
    private readonly Label m_TextAmount = new()
    {
        Style = TypeScale.Number,
        Color = Palette.Ink,
        AlignX = Align.START,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
        Width = WidthOfAmount,
    };
    private readonly Sign m_Claimed = new(Icons.Check, Palette.Go, SignSize) { Name = "Claimed" };
    private readonly Sign m_Locked = new(Icons.Lock, Palette.Off, SignSize) { Name = "Locked" };
    private readonly Badge m_Claimeable = new() { Name = "Claimeable", Text = "!", Tone = Palette.Go };

    private Tone m_Tone;
    private Routine? m_Unlock;

    public GenericBreakSlotHandler()
    {
        (Height, Padding) = (136, new Edges(Space.S, 0));
        Children =
        [
            new Row
            {
                Gap = Space.S,
                Children =
                [
                    m_Badge, new Element { Grow = 1, Children = [m_Empty, m_ProgressBar] }, new Row { Gap = 12, Children = [m_Reward, m_TextAmount] },
                    new Element { Width = SignSize, Children = [m_Claimed, m_Locked, m_Claimeable] },
                ],
            },
        ];
    }

    private bool IsCurrent { get; set => Repaint(ref field, value); }

    /// <param name="index">Counted from 0.</param>
    public void Setup(PurchaseDef reward, int index, Tone tone)
    {
        m_Unlock?.Stop();
        (m_Badge.Text, m_Tone, m_ProgressBar.Tone) = ($"{index + 1}", tone, tone);
        m_Reward.Setup(reward, bundleImageIndex: 0);
        // Read after m_Reward.Setup, so that the amount belongs to the new reward.
        m_TextAmount.Text = m_Reward.m_TextAmount;
        Repaint();
    }

    /// <param name="fill">1 for a step that is reached.</param>
    /// <param name="isNews">Whether to animate what has changed since the player last looked.</param>
    public void UpdateValue(float fill, bool isClaimed, bool isCurrent, bool isNews)
    {
        m_Unlock?.Stop();
        // The old value is kept before it is overwritten, because Unlock starts the bar from it. A
        // claim outranks the fill: unclaimed, 0.4 gives LOCKED and 1 gives CLAIMEABLE, but a
        // claimed step is CLAIMED at either.
        var (before, state) = (m_ProgressBar.Value,
            isClaimed ? RewardClaimState.CLAIMED : fill >= 1 ? RewardClaimState.CLAIMEABLE : RewardClaimState.LOCKED);
        (IsCurrent, m_ProgressBar.Value) = (isCurrent, fill);
        (m_ProgressBar.Active, m_Empty.Active) = (fill > 0, fill <= 0);
        // Only crossing 1 is animated: from 0.6 to 1 plays Unlock, while from 0.2 to 0.6, or from
        // 1 to 1, shows the state directly.
        if (isNews && fill >= 1 && before < 1) m_Unlock = StartRoutine(Unlock(before, state));
        else ShowState(state);
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Card(area);
        if (IsCurrent) canvas.Outline(area, Radius.TILE, 6, m_Tone.Light, m_Tone.Base);
    }

    private void ShowState(RewardClaimState state)
    {
        // A claimed step still counts as reached, so only LOCKED empties the badge.
        m_Badge.Reached = state == RewardClaimState.LOCKED ? 0 : 1;
        m_Reward.Alpha = m_TextAmount.Alpha = state == RewardClaimState.CLAIMED ? Faded : 1;
        (m_Claimed.Active, m_Claimeable.Active, m_Locked.Active) =
            (state == RewardClaimState.CLAIMED, state == RewardClaimState.CLAIMEABLE, state == RewardClaimState.LOCKED);
    }

    private IEnumerator Unlock(float before, RewardClaimState state)
    {
        try
        {
            // The row goes back to its locked look first, so that the bar fills before the badge
            // and the sign change.
            ShowState(RewardClaimState.LOCKED);
            yield return m_ProgressBar.RunTo(1, SecondsBeforeUnlock).From(before);
            yield return m_Badge.Reach();
        }
        finally
        {
            // This also runs if the animation fails midway, so the row still ends with a full bar
            // and its real state.
            m_ProgressBar.Value = 1;
            ShowState(state);
        }
    }
}
