using Starveil.LevelPlay;
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>Shows how many boosters still have to be made before the next one is golden.</summary>
public sealed partial class FeedbackIconsHandler : Element
{
    /// <summary>Whole gauges a second.</summary>
    private const float IncreaseSpeed = 0.8f;

    private Tween? m_Fill;
    private int m_Count, m_MaxCount = 1;

    public FeedbackIconsHandler()
    {
        Children = Parts;
        OnTap = _ => OpenTooltipMessage();
    }

    /// <summary>Whether the gauge looks full and glows.</summary>
    private bool m_IsCharged { get; set => Repaint(ref field, value); }

    /// <summary>How full the gauge looks, 0 to 1.</summary>
    private float m_Slider { get; set => Repaint(ref field, value); }

    /// <summary>Resets the gauge for a new level.</summary>
    /// <param name="maxCount">How many boosters have to be made.</param>
    public void SetupProgression(int count, int maxCount)
    {
        m_Fill?.Kill();
        m_MaxCount = Math.Max(maxCount, 1);
        m_Count = Math.Clamp(count, 0, m_MaxCount);
        m_Slider = Share;
        m_IsCharged = IsProgressionFull();
        ShowCount();
        StopParticles();
    }

    /// <summary>Fills the gauge up to the number of boosters that have been made.</summary>
    public void UpdateFeedbackIcons(int count)
    {
        count = Math.Clamp(count, 0, m_MaxCount);
        if (count == m_Count) return;
        m_Count = count;
        m_IsCharged = false;
        ShowCount();
        if (count > 0) m_LoadParticles.Particles.Play();
        if (IsProgressionFull())
        {
            m_FullParticle.Particles.Play();
            m_LoadedFullAddedEffect.Particles.Play();
        }
        else
        {
            m_FullParticle.Particles.Stop();
        }

        // If the gauge is still filling up for the last booster, it continues from there.
        m_Fill?.Kill();
        m_Fill = ValueTween.Number(this, m_Slider, Share, Math.Max(Share - m_Slider, 0) / IncreaseSpeed, value => m_Slider = value)
            .With(Ease.LINEAR).OnFinished(Charge);
        m_Fill.Play();
    }

    public bool IsProgressionFull() => m_Count == m_MaxCount;

    private float Share => m_Count / (float)m_MaxCount;

    private void Charge()
    {
        if (!IsProgressionFull()) return;
        m_IsCharged = true;
        AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.GOLDEN_BOOSTER_FULL);
    }

    /// <summary>Tells the player what the gauge is for.</summary>
    private void OpenTooltipMessage()
    {
        if (PersistentManagers.Instance.m_TutorialManager.InProgress) return;
        var left = m_MaxCount - m_Count;
        var text = left < 1 ? LocalizedTexts.GoldenBoosterInfo1 : Texts.Fill(LocalizedTexts.GoldenBoosterInfo2, left);
        PersistentManagers.Instance.m_PopupManager.PushPopup(PopupManager.PopupType.GOLDEN_BOOSTER_INFO,
            onSetup: popup => popup.GetComponent<PopupGoldenBoosterInfoHandler>()!.Setup(text));
    }
}
