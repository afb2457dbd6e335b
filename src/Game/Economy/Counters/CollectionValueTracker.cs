using Starveil.App;
using Starveil.Menus;
using Starveil.Ui;
using SoundEffectId = Starveil.App.AudioManager.SoundEffectId;

namespace Starveil.Economy;

/// <summary>
/// The value of the player's collection. It runs up when a jewel becomes more precious, and leads to the rewards that lie on its way.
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

    /// <summary>Whoever owns the counter sets its value.</summary>
    public bool m_HandleManually { get; init; }

    private bool IsCounting => m_Increase is { IsPlaying: true };

    /// <summary>Shows a value, at once or counting up to it with a sound. While it counts, it only gets another goal.</summary>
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

    /// <summary>Leaves off counting where it is.</summary>
    public void StopAnimation() => m_Increase?.Kill();

    /// <summary>Follows the value of the collection again, from its present one on.</summary>
    public void Track()
    {
        m_IsTracking = true;
        StopAnimation();
        if (GameUtils.PlayerData is { } player) ShowValue(player.GetTotalWealth());
    }

    /// <summary>Keeps what it shows while others play their own animations. Ends with <see cref="Track"/>, or when the counter is hidden.</summary>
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
        m_Caption?.Text = EconomyTexts.CollectionValue;
        if (!m_HandleManually) Follow();
    }

    protected override void OnUpdate()
    {
        if (!m_HandleManually) Follow();
    }

    /// <summary>Whoever had stopped it has gone with the screen.</summary>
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

    /// <summary>Takes notice when the collection has become worth more, or less.</summary>
    private void Follow()
    {
        if (!m_IsTracking || GameUtils.PlayerData is not { } player) return;
        var value = player.GetTotalWealth() - m_Arrivals.Total;
        if (value != (IsCounting ? m_TargetValue : m_ShownValue)) SetValue(value, animate: m_ShownValue != NothingYet);
    }

    /// <summary>Runs up to a value. There is nothing to celebrate about a lower one, which shows at once.</summary>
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
