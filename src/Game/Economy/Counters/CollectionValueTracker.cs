using Starveil.App;
using Starveil.Menus;
using Starveil.Ui;
using SoundEffectId = Starveil.Audio.AudioManager.SoundEffectId;

namespace Starveil.Economy;

/// <summary>
/// The counter for the value of the player's collection. It counts up when a jewel becomes more valuable, and a tap opens the rewards for the value.
/// </summary>
public sealed partial class CollectionValueTracker : ButtonBase
{
    private const float SecondsToCount = 0.8f, SecondsBeforeCount = 0.75f;
    private const int NothingYet = -1;

    private readonly Arrivals m_Arrivals = new();
    private int m_ShownValue = NothingYet;
    private int m_TargetValue;
    private ValueTween? m_Increase;
    private bool m_IsTracking = true;

    /// <summary>Whether the owner of the counter sets its value. Otherwise the counter follows the player's collection.</summary>
    public bool m_HandleManually { get; init; }

    private bool IsCounting => m_Increase is { IsPlaying: true };

    /// <summary>
    /// Shows a value, either at once or by counting up to it with a sound. If the counter is already counting, only its target changes.
    /// </summary>
    public void SetValue(int value, bool animate)
    {
        if (animate)
        {
            PlaySound(SoundEffectId.LUXE_INCREASE);
            CountTo(value);
        }
        else
        {
            StopAnimation();
            ShowValue(value);
        }
        SetupExclamation();
    }

    /// <summary>Marks the counter when a reward for the value can be claimed.</summary>
    public void SetupExclamation() => m_Exclamation.Active = GameUtils.PlayerData != null && GameUtils.GameLogic.CanClaimWealthProgressionReward();

    /// <summary>Stops counting where the counter is.</summary>
    public void StopAnimation() => m_Increase?.Kill();

    /// <summary>Shows the current value of the collection and follows it again.</summary>
    public void Track()
    {
        m_IsTracking = true;
        StopAnimation();
        if (GameUtils.PlayerData is { } player) ShowValue(player.GetTotalWealth());
    }

    /// <summary>Freezes the counter while other animations play, until <see cref="Track"/> is called or the counter is hidden.</summary>
    public void Untrack() => m_IsTracking = false;

    /// <summary>Leaves out a gain that is still to be celebrated, until the lease is disposed.</summary>
    public IDisposable Expect(int amount) => m_Arrivals.Expect(amount);

    /// <summary>Celebrates a crafting step or a reward: the gain over the whole screen, then the counter runs up to the new value.</summary>
    public IEnumerator StepCraftAnimatedIncrease(int value)
    {
        var wasTracking = m_IsTracking;
        Untrack();
        try
        {
            MenusScreenManager.Instance?.m_FullscreenWealthAnimHandler.Play(value - m_ShownValue);
            PlaySound(SoundEffectId.LUXE_INCREASE);
            yield return Wait.Seconds(SecondsBeforeCount);
            CountTo(value);
            yield return Wait.Until(() => !IsCounting);
        }
        finally
        {
            m_IsTracking |= wasTracking;
        }
    }

    protected override void OnEnabled()
    {
        // The language may have changed, and with it how numbers are written.
        m_Caption?.Text = EconomyTexts.CollectionValue;
        if (m_ShownValue != NothingYet) ShowValue(m_ShownValue);
        if (!m_HandleManually) Follow();
    }

    protected override void OnUpdate()
    {
        if (!m_HandleManually) Follow();
    }

    /// <summary>Resumes tracking: whatever paused it was closed with this screen.</summary>
    protected override void OnDisabled() => m_IsTracking = true;

    protected override void Clicked()
    {
        var managers = PersistentManagers.Instance!;
        if (!managers.IsOnline())
        {
            GameUtils.ShowToast(LocalizedTexts.OnlineRequired);
            return;
        }
        if (managers.m_TutorialManager.InProgress || MenusScreenManager.CraftingPopup?.CanRotateJewel() == false) return;
        ClickFeedback.Give();
        PopupProgressionHandler.Open(PopupProgressionHandler.ProgressionType.WEALTH);
    }

    /// <summary>Updates the counter if the value of the collection has changed.</summary>
    private void Follow()
    {
        if (!m_IsTracking || GameUtils.PlayerData is not { } player) return;
        var value = player.GetTotalWealth() - m_Arrivals.Total;
        if (value != (IsCounting ? m_TargetValue : m_ShownValue)) SetValue(value, animate: m_ShownValue != NothingYet);
    }

    /// <summary>Counts up to a value. A lower value is shown at once, because there is nothing to celebrate.</summary>
    private void CountTo(int value)
    {
        m_TargetValue = value;
        if (IsCounting) return;
        var start = m_ShownValue;
        if (value <= start)
        {
            ShowValue(value);
            return;
        }
        m_Increase = ValueTween.Number(this, 0, 1, SecondsToCount, way => ShowValue((int)Math.Round(start + (m_TargetValue - start) * (double)way)))
            .With(Ease.LINEAR);
        m_Increase.Play();
    }

    private static void PlaySound(SoundEffectId sound) => PersistentManagers.Instance?.m_AudioManager.PlaySoundEffect(sound);
}
