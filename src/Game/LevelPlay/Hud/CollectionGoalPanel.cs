using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.LevelPlay;

/// <summary>One goal of a level: what is wanted, and how many are left.</summary>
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

    /// <summary>It tells after a lost level what was missing.</summary>
    public bool m_IsRetryPopup { get; init; }

    /// <summary>Null for a panel that the level does not need.</summary>
    public Goal? m_LogicGoal { get; private set; }

    /// <summary>The board has counted the last piece, and it has arrived.</summary>
    public bool IsTicked { get; private set; }

    public void SetupPanel(Goal goal, IPicture icon)
    {
        m_LogicGoal = goal;
        (m_ShownAmount, IsTicked) = (0, false);
        m_Icon.Picture = icon;
        UpdatePanel(reset: true, 0, animate: true);
    }

    public void ClearGoal() => m_LogicGoal = null;

    /// <param name="reset">Shows what the goal says, and not what has arrived.</param>
    /// <param name="amount">How many have arrived; less than 0 when more are wanted.</param>
    /// <param name="animate">With a little light and a shake.</param>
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
        // A chain is still being wound in when its last link has been hit, and the goal is not reached before.
        if (!isCompleted && !IsCounterGoal()) m_AmountLeftLabel.Text = $"{Math.Max(m_ShownAmount, 1)}";
    }

    public bool GoalCompleted() => m_LogicGoal?.IsCompleted() == true;

    /// <summary>It counts what is collected instead of what is left, and is never done.</summary>
    public bool IsCounterGoal() => m_LogicGoal is { m_IsCounter: true };

    /// <summary>Pieces still have to arrive. The board is ahead of the screen: it has reached the goal before the last of them set out.</summary>
    public bool WantsPieces => IsCounterGoal() || !GoalCompleted() || m_ShownAmount > 0;

    /// <summary>In the world of the board: where pieces fly to.</summary>
    public Vector3 GetTargetPosition() => GameplayManagers.Instance.m_VisualizationManager.m_Camera.ToWorld(m_Icon.CanvasPosition);

    private void Show(int amount)
    {
        m_ShownAmount = amount;
        m_AmountLeftLabel.Text = $"{amount}";
    }

    private static void PlayGoalCompletedAudio() => AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.GOAL_COMPLETE);
}
