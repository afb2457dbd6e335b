/*
 * Shows a key picture, a progress bar and a badge for what the player earns next. ShowNextReward
 * serves ordinary steps and can animate from the values shown before; ShowLoopableReward serves
 * the coins after the last step and sets its values at once. Both stop a running animation and
 * write the final values through Show. Run then only replays the way there, and puts those final
 * values back when it ends.
 */
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Events;

/// <summary>The keys collected for the next step of the season pass or, after the last step, for the next coins.</summary>
public sealed class PassHeader : Element
{
    private const float SecondsOfRun = 1, SecondsOfShortRun = 0.5f;

    private readonly PictureElement m_Key = new() { Width = 108, Height = 108 };
    private readonly ProgressBar m_ImageProgressBar = new() { Tone = Palette.Prize, Height = 56, Grow = 1, AlignY = Align.CENTER };
    private readonly StepBadge m_NextReward = new() { Reached = 1 };

    /// <summary>
    /// The step shown last, compared with the next one to see whether the badge has moved on.
    /// </summary>
    private int m_ShownNextStepIndex = -1;
    private Routine? m_Run;

    public PassHeader()
    {
        Height = 124;
        AddComponent(new TutorialHighlightHandler(HighlightedElement.BP_PROGRESS_BAR) { Ground = TutorialHighlightHandler.LiftedGround.PAPER });
        Children = [new Row { Gap = Space.S, Children = [m_Key, m_ImageProgressBar, m_NextReward] }];
    }

    /// <summary>The keys collected for the next step.</summary>
    public int Collected { get; private set; }

    public IPicture? Key { set => m_Key.Picture = value; }

    /// <param name="isNews">Whether the bar starts from where the player last saw it.</param>
    public void ShowNextReward(int step, int collected, int needed, bool isNews)
    {
        // A run still going would keep writing its old values over the new ones.
        m_Run?.Stop();
        // Remembers what is on screen before Show overwrites it; the animation starts from here.
        var (shown, from, text) = (m_ShownNextStepIndex, m_ImageProgressBar.Value, m_ImageProgressBar.Text);
        Show(step, collected / (float)needed, collected, needed);
        // Runs only if something grew: a higher step, or a fuller bar on the same step.
        if (isNews && (shown < step || from < m_ImageProgressBar.Value)) m_Run = StartRoutine(Run(shown, from, text));
    }

    public void ShowLoopableReward(BattlePassEvent pass)
    {
        m_Run?.Stop();
        var (coins, perBonus, collected) = pass.GetExtraRewardAmounts();
        var isFull = coins >= BattlePassEvent.BattlePassDef.MAX_EXTRA_REWARD_AMOUNT;
        // The highest integer stands in for a step number, above any real step. A full store of
        // coins shows a full bar, whatever keys are collected.
        Show(int.MaxValue, isFull ? 1 : collected / (float)perBonus, collected, perBonus);
        // Has to follow Show, which writes the step number into the badge.
        m_NextReward.Text = LocalizedTexts.Extra;
        if (isFull) m_ImageProgressBar.Text = Economy.EconomyTexts.Max;
    }

    private void Show(int step, float fill, int collected, int needed)
    {
        (m_ShownNextStepIndex, Collected, m_ImageProgressBar.Value) = (step, collected, fill);
        (m_NextReward.Text, m_ImageProgressBar.Text) = ($"{step}", $"{collected}/{needed}");
    }

    /// <summary>Fills the bar from the last shown value. However many steps were passed, it starts over only once.</summary>
    private IEnumerator Run(int shownStep, float from, string? shownText)
    {
        var (step, fill, text) = (m_NextReward.Text, m_ImageProgressBar.Value, m_ImageProgressBar.Text);
        // On a step change the way leads over the end of the bar. From 0.75 to a fill of 0.5 on a
        // later step it is 0.5 + 1 - 0.75 = 0.75, so the value runs up to 1.5.
        var way = shownStep < m_ShownNextStepIndex ? fill + 1 - from : fill - from;
        try
        {
            // Brings back the old number and text until the bar has passed its end.
            if (shownStep < m_ShownNextStepIndex) (m_NextReward.Text, m_ImageProgressBar.Text) = ($"{shownStep}", shownText);
            yield return ValueTween.Number(this, from, from + way, way < 0.5f ? SecondsOfShortRun : SecondsOfRun, value =>
            {
                // Beyond 1 the new step is shown and the bar continues from zero: a value of 1.5
                // is drawn as 0.5.
                if (value > 1) (m_NextReward.Text, m_ImageProgressBar.Text) = (step, text);
                m_ImageProgressBar.Value = value > 1 ? value - 1 : value;
            });
        }
        finally
        {
            (m_NextReward.Text, m_ImageProgressBar.Value, m_ImageProgressBar.Text) = (step, fill, text);
        }
    }
}
