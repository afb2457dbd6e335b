using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.LevelPlay;

/// <summary>One goal of a level: which piece it asks for, and how many are left.</summary>
public sealed partial class CollectionGoalPanel : Element
{
    private const float ShakeAmplitude = 1.16f, ShakeDuration = 0.2f;

    private static readonly AnimationCurve ShakeCurve = AnimationCurve.Through((0, 0), (0.4f, 1), (1, 0));

    private readonly Tween m_ShakeTween;
    private readonly Sequence m_GoalAchievedAnim;
    private int m_ShownAmount;

    public CollectionGoalPanel()
    {
        Children = Parts;
        m_ShakeTween = m_Icon.ScaleTo(ShakeAmplitude, ShakeDuration).With(ShakeCurve);
        m_GoalAchievedAnim = BuildAchievedAnimation();
    }

    /// <summary>Whether the panel belongs to the popup after a lost level, where it also marks goals that were missed.</summary>
    public bool m_IsRetryPopup { get; init; }

    /// <summary>The goal; null if the level does not need this panel.</summary>
    public Goal? m_LogicGoal { get; private set; }

    /// <summary>Whether the goal is reached and the last piece has also arrived on the screen.</summary>
    public bool IsTicked { get; private set; }

    public void SetupPanel(Goal goal, IPicture icon)
    {
        m_LogicGoal = goal;
        (m_ShownAmount, IsTicked) = (0, false);
        m_Icon.Picture = icon;
        UpdatePanel(reset: true, 0, animate: true);
    }

    public void ClearGoal() => m_LogicGoal = null;

    /// <param name="reset">Shows the goal's own number instead of counting what has arrived.</param>
    /// <param name="amount">How many pieces have arrived; negative if the goal asks for more.</param>
    /// <param name="animate">Adds a glint and a shake.</param>
    public void UpdatePanel(bool reset, int amount, bool animate)
    {
        if (m_LogicGoal is not { } goal) return;
        if (reset || m_ShownAmount == 0) m_GoalAchievedAnim.Rewind();
        if (goal.m_IsCounter)
        {
            Show(m_ShownAmount + amount);
            CheckGoalCompleted();
            return;
        }

        var left = Math.Max(reset ? goal.AmountLeft() : m_ShownAmount - amount, 0);
        if (left != m_ShownAmount)
        {
            if (animate && !reset) m_OnGoalUpdated.Particles.Play();
            Show(left);
            if (animate && !m_ShakeTween.IsPlaying) m_ShakeTween.Play();
        }
        CheckGoalCompleted();
    }

    /// <summary>Shows whether the goal is reached.</summary>
    public void CheckGoalCompleted()
    {
        var isCompleted = m_LogicGoal is { m_IsCounter: false } goal && goal.IsCompleted();
        var wasTicked = IsTicked;
        IsTicked = isCompleted && m_ShownAmount == 0;
        if (IsTicked && !wasTicked && !m_IsRetryPopup) m_GoalAchievedAnim.Play();
        m_CompletedPanel.Active = isCompleted;
        m_FailedPanel.Active = m_IsRetryPopup && !isCompleted && !IsCounterGoal();
        m_AmountLeftLabel.Active = !isCompleted && !m_FailedPanel.Active;
        // When the last link of a chain is hit, the chain still has to be wound in before the goal is reached. Show 1 until then.
        if (!isCompleted && !IsCounterGoal()) m_AmountLeftLabel.Text = $"{Math.Max(m_ShownAmount, 1)}";
    }

    public bool GoalCompleted() => m_LogicGoal?.IsCompleted() == true;

    /// <summary>Whether the panel counts up what is collected. Such a goal is never completed.</summary>
    public bool IsCounterGoal() => m_LogicGoal is { m_IsCounter: true };

    /// <summary>
    /// Whether pieces still have to fly here. The board runs ahead of the screen: it reaches the goal before the last pieces have set out.
    /// </summary>
    public bool WantsPieces => IsCounterGoal() || !GoalCompleted() || m_ShownAmount > 0;

    /// <summary>Where pieces fly to, in the world of the board.</summary>
    public Vector3 GetTargetPosition() => GameplayManagers.Instance.m_VisualizationManager.m_Camera.ToWorld(m_Icon.CanvasPosition);

    private void Show(int amount)
    {
        m_ShownAmount = amount;
        m_AmountLeftLabel.Text = $"{amount}";
    }

    private static void PlayGoalCompletedAudio() => AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.GOAL_COMPLETE);
}
