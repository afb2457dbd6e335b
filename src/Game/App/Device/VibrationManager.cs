namespace Starveil.App;

/// <summary>Short vibrations, named by what they stand for. A weaker one never interrupts a stronger one.</summary>
public sealed class VibrationManager : Manager
{
    public enum VibrationLevel { NONE, LIGHT, MEDIUM, HIGH, OTHER }

    private static readonly VibrationGate Gate = new();

    private SettingsManager m_SettingsManager = null!;

    protected override string TimeLabel => "12_VibrationManager";

    private static Vibration? Device => PersistentManagers.Instance?.World.Device.Vibration;

    public override void AddDependencies()
    {
        m_SettingsManager = PersistentManagers.Instance.m_SettingsManager;
        AddDependency(m_SettingsManager);
    }

    public override void Initialize()
    {
        BeginInitialization();
        SetEnabled(m_SettingsManager.GetBoolSetting(SettingsManager.BoolSetting.VIBRATION));
        FinishInitialization();
    }

    public void SetEnabled(bool enabled) => World.Device.Vibration.Enabled = enabled;

    public static void PlayButtonClickVibration() => Play(VibrationLevel.LIGHT, Haptic.LIGHT_IMPACT);
    public static void PlaySmallExplosionVibration() => Play(VibrationLevel.MEDIUM, Haptic.MEDIUM_IMPACT);
    public static void PlayBigExplosionVibration() => Play(VibrationLevel.HIGH, Haptic.HEAVY_IMPACT);
    public static void PlayBreakPieceVibrationLight() => Play(VibrationLevel.LIGHT, Haptic.LIGHT_IMPACT);
    public static void PlayBreakPieceVibrationMedium() => Play(VibrationLevel.MEDIUM, Haptic.MEDIUM_IMPACT);

    /// <summary>Always plays, even during a stronger vibration.</summary>
    public static void PlayWarningVibration() => Device?.Play(Haptic.WARNING);

    /// <summary>
    /// Runs a pattern of vibrations at equal intervals. The callback plays each of them, and gets true for the first one. It is never called if
    /// vibration is switched off or a stronger effect is playing.
    /// </summary>
    public static IEnumerator PlayHapticTimeDelay(float startDelay, int times, float delay, VibrationLevel level, Action<bool> callback)
    {
        if (Device is not { Enabled: true } || !Gate.TryPlay(level)) yield break;
        yield return Wait.Seconds(startDelay);
        for (var i = 0; i < times; i++)
        {
            callback(i == 0);
            yield return Wait.Seconds(delay);
        }
    }

    public static IEnumerator DelayedVibration(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }

    public static IEnumerator PlayAfterTime(float seconds, Action action) => DelayedVibration(seconds, action);

    private static void Play(VibrationLevel level, Haptic effect)
    {
        if (Gate.TryPlay(level)) Device?.Play(effect);
    }

    /// <summary>Remembers how strong the last effect was. While it plays, only a stronger one may replace it.</summary>
    private sealed class VibrationGate
    {
        private VibrationLevel m_Level;

        public bool TryPlay(VibrationLevel level)
        {
            if (Device is { IsPlaying: true } && m_Level >= level) return false;
            Device?.Stop();
            m_Level = level;
            return true;
        }
    }
}
