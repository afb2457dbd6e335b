using System.Numerics;
using SkiaSharp;
using Starveil.Economy;
using Starveil.Ui;
using static Starveil.Audio.AudioManager;

namespace Starveil.Events;

/// <summary>
/// The bar above the jewel for an event with a ladder of rewards. It shows the progress to the next step, and its reward. After a level the bar fills
/// up, starts over with the remaining points, and claims the steps that it has passed.
/// </summary>
public sealed class TopHomeEventHandler : HomeEventHandler
{
    private const float BarHeight = 94, Left = 116, Right = 152, FarBelow = 420, Below = 122;

    private readonly Label m_Title = new()
    {
        Style = TypeScale.Label,
        Color = Palette.GoldLight,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
        AlignX = Align.START,
        AlignY = Align.START,
        Height = 40,
        Margin = new Edges(Left + Space.S / 2, 6, Right + 130, 0),
    };
    private readonly ProgressBar m_ProgressionSlider = new() { Height = 40, AlignY = Align.END, Margin = new Edges(Left, 0, Right, 9) };

    /// <summary>Glitters where the bar is growing.</summary>
    private readonly Element m_Tip = new Artwork(PaintTip) { Width = 0, Height = 0, BlocksTouches = false, Active = false };

    private readonly RewardHandler m_RewardHandler = new(76) { m_HideTagIfOnlyOneItem = true, AlignX = Align.END, Margin = new Edges(0, 0, 38, 12) };

    // What the bar shows: the points that the step needs, those that have been collected, and how many steps had been claimed.
    private int m_BarTarget, m_BarCurrent, m_BarClaimedSlot;

    public TopHomeEventHandler()
    {
        (Width, Height) = (null, BarHeight);
        (m_EventTimeHandler.Style, m_EventTimeHandler.Color, m_EventTimeHandler.Height) = (TypeScale.Caption, Palette.Mist, 40);
        (m_EventTimeHandler.AlignX, m_EventTimeHandler.AlignY, m_EventTimeHandler.Position) = (Align.END, Align.START, Vector2.Zero);
        m_EventTimeHandler.Margin = new Edges(0, 6, Right + Space.S / 2, 0);
        m_ProgressionSlider.Add(m_Tip);
        Children = [m_Title, m_ProgressionSlider, m_RewardHandler];
    }

    /// <summary>Whether to show the name and the time. Switch it off in the event's popup, which has its own heading.</summary>
    public bool HasHeading
    {
        get => m_Title.Active;
        init
        {
            m_Title.Active = m_EventTimeHandler.Active = value;
            if (value) return;
            (m_ProgressionSlider.AlignY, m_ProgressionSlider.Height, m_ProgressionSlider.Margin) = (Align.CENTER, 52, new Edges(Left, 0, Right, 0));
        }
    }

    /// <summary>Seconds for filling a whole bar.</summary>
    public float m_FillCompleteTime { get; init; } = 1;

    protected override (Vector2 From, Vector2 Beside) PathOfGain => (new(0, FarBelow), new(0, Below));

    private GenericEvent? Ladder => Joined as GenericEvent;

    public override IEnumerator InitializeEvent(string eventServerId, EVENT_TYPE type, DateTimeOffset? endDate, bool skipAppearAnimation,
        float animSpeed)
    {
        var appearance = base.InitializeEvent(eventServerId, type, endDate, skipAppearAnimation, animSpeed);
        if (Ladder is not { } ladder) return appearance;
        var (target, collected) = ladder.GetNextClaimCost();
        // Steps that have been reached but not claimed are still to come.
        (m_BarTarget, m_BarCurrent, m_BarClaimedSlot) = (target, Math.Min(collected, target), ladder.m_State.m_LastClaimedSlot);
        if (target == -1)
        {
            // No steps are left, so the bar is not even shown.
            TellEnd();
            return Hide();
        }
        (m_Title.Text, m_ProgressionSlider.Tone) = ($"{m_EventDataDef.m_NameTID}", m_EventDataDef.Tone);
        ShowBar(m_BarCurrent, target);
        ShowReward();
        // Runs on the managers, because the player may be in another section.
        PersistentManagers.Instance.StartRoutine(ShowPieceIcon());
        return appearance;
    }

    public override IEnumerator ShowEventIncrease(float animSpeed)
    {
        yield return base.ShowEventIncrease(animSpeed);
        yield return ClaimSteps(() => GameUtils.GameLogic.ClaimGenericStep(m_EventId).reward, $"{m_EventDataDef.m_NameTID}",
            celebrate: InternalBarIncrease);
        if (Ladder?.GetNextClaimCost().target == -1) TellEnd();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Plate(area, area.Height / 2);
        m_CurrencyIcon?.Draw(canvas, SKRect.Create(area.Left + 14, area.Top + 4, area.Height - 8, area.Height - 8));
        var reward = new SKRect(area.Right - Right + 14, area.Top + 8, area.Right - 12, area.Bottom - 8);
        canvas.Round(reward, reward.Height / 2, Tone.Base.Fade(0.5), Tone.Deep);
    }

    private static void PaintTip(SKCanvas canvas)
    {
        canvas.Glow(0, 0, 64, SKColors.White.Fade(0.9));
        canvas.Glints(SKRect.Create(-44, -22, 88, 44), 9, 8);
    }

    /// <summary>Fills the bar from the last shown value to the current one. However many steps were passed, it starts over only once.</summary>
    private IEnumerator InternalBarIncrease()
    {
        if (Ladder is not { } ladder) yield break;
        var (target, collected) = ladder.GetNextClaimCost();
        var slot = ladder.m_State.m_LastClaimedSlot;
        var (isPassed, isCompleted) = (slot != m_BarClaimedSlot, target == -1);
        if (m_BarTarget <= 0 || !isPassed && collected == m_BarCurrent) yield break;

        var rest = (1 - (float)m_BarCurrent / m_BarTarget) * m_FillCompleteTime;
        var goesOn = isPassed && !isCompleted;
        Managers.m_AudioManager.PlaySoundEffectWithDuration(SoundEffectId.PROGRESS_BAR, rest + (goesOn ? m_FillCompleteTime : 0), fadeOut: 0.5f);
        var (shownTarget, from) = (m_BarTarget, m_BarCurrent);
        (m_BarTarget, m_BarCurrent, m_BarClaimedSlot) = (target, collected, slot);
        m_Tip.Active = true;
        try
        {
            yield return Fill(from, isPassed ? shownTarget : collected, shownTarget, rest);
            if (isCompleted) m_ProgressionSlider.Text = LocalizedTexts.Completed;
            if (!goesOn) yield break;
            ShowReward();
            ShowBar(0, target);
            if (collected > 0) yield return Fill(0, collected, target, m_FillCompleteTime);
        }
        finally
        {
            m_Tip.Active = false;
        }
    }

    private ValueTween Fill(int from, int to, int target, float seconds) =>
        ValueTween.Number(this, from, to, seconds, points => ShowBar(points, target));

    private void ShowBar(float points, int target)
    {
        m_ProgressionSlider.Text = $"{TextFormatter.FormatNumber((int)MathF.Round(points))}/{TextFormatter.FormatNumber(target)}";
        m_ProgressionSlider.Value = points / target;
        m_Tip.Anchors = Anchors.Point(m_ProgressionSlider.Value, 0.5f);
    }

    /// <summary>Shows the reward for the step in progress.</summary>
    private void ShowReward()
    {
        var items = Ladder!.m_Def!.m_MainProgression![Ladder.m_State.m_LastClaimedSlot].f.m_Items!;
        if (items is [var item]) m_RewardHandler.Setup(item);
        else m_RewardHandler.SetupBundle(items, bundleImageIndex: 0);
    }

    private IEnumerator ShowPieceIcon()
    {
        if (Ladder!.m_Def!.m_PieceId is not (> 0 and var piece)) yield break;
        yield return GameUtils.DataManager.LoadPiece(piece, template => m_CurrencyIcon = template?.Model.GetGoalSprite() ?? m_CurrencyIcon);
    }
}
