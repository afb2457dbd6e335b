/*
 * Checks which haptic effects reach the device and when a timed pattern calls back. The
 * constructor runs some frames before it listens, and m_Felt then collects the effects in the
 * order they are played.
 */
namespace Starveil.Game.Tests.App.Device;

public sealed class VibrationTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly List<Haptic> m_Felt = [];

    public VibrationTests()
    {
        m_App.Host.RunFrames();
        m_App.Host.World.Device.Vibration.Played += m_Felt.Add;
    }

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void AWeakEffectNeverCutsOffAStrongerOne()
    {
        // Seven effects at the same moment leave four: the second medium one is dropped as a
        // repeat, the medium piece and the click are weaker than the explosion before them, and
        // the warning still comes through.
        VibrationManager.PlayBreakPieceVibrationLight();
        VibrationManager.PlaySmallExplosionVibration();
        VibrationManager.PlaySmallExplosionVibration();
        VibrationManager.PlayBigExplosionVibration();
        VibrationManager.PlayBreakPieceVibrationMedium();
        VibrationManager.PlayButtonClickVibration();
        VibrationManager.PlayWarningVibration();
        Assert.Equal([Haptic.LIGHT_IMPACT, Haptic.MEDIUM_IMPACT, Haptic.HEAVY_IMPACT, Haptic.WARNING], m_Felt);

        m_App.Host.Advance(1);
        VibrationManager.PlayButtonClickVibration();
        Assert.Equal(Haptic.LIGHT_IMPACT, m_Felt[^1]);
    }

    [Fact]
    public void APatternCallsBackAtItsIntervalsUnlessVibrationIsOff()
    {
        var calls = new List<(double, bool)>();
        Play();
        m_App.Host.Advance(1);
        // The first call comes after 0.1 seconds and is marked true, and the other three follow
        // 0.05 seconds apart.
        Assert.Equal([(0.1, true), (0.15, false), (0.2, false), (0.25, false)], calls);

        calls.Clear();
        m_App.Managers.m_SettingsManager.SetBoolSetting(SettingsManager.BoolSetting.VIBRATION, false);
        Play();
        m_App.Host.Advance(1);
        // With vibration off the callbacks stop too, not just the haptics.
        Assert.Empty(calls);

        void Play()
        {
            // Times are taken from here and rounded to hundredths.
            var start = m_App.Host.Clock.Time;
            var steps = VibrationManager.PlayHapticTimeDelay(
                0.1f, 4, 0.05f, VibrationManager.VibrationLevel.LIGHT, first => calls.Add((Math.Round(m_App.Host.Clock.Time - start, 2), first)));
            m_App.Managers.StartRoutine(steps);
        }
    }
}
