/*
 * Plays a level session with and without a gyroscope and checks that reflections turn and the tilt
 * setting appears only with one, and that the angles are back at identity in the menus.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Game.Tests.LevelPlay;
using Starveil.LevelPlay;

namespace Starveil.Game.Tests.LevelVisuals;

public sealed class DeviceOrientationTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ReflectionsFollowTheTiltOnlyOnDevicesWithAGyroscope(bool tells)
    {
        // Null means a device without the sensor. The steady turn about y moves the angles away
        // from identity within the second that follows.
        var gyroscope = tells ? new Gyroscope { AngularVelocity = new Vector3(0, 30, 0) } : null;
        using var session = new LevelSession(prepare: _ => PersistentManagers.Instance.Owner.World!.Device.Gyroscope = gyroscope);
        var (host, constants) = (session.App.Host, LevelSession.Gameplay.m_VisualizationManager.m_Constants);
        host.MovePointer(new Vector2(1000, 960));
        host.Advance(1);
        Assert.Equal(tells, constants.m_ExtraAngles != Quaternion.Identity);

        session.Shown<MatchSettingsController>().Single().ToggleSettings();
        host.Advance(1);
        Assert.Equal(tells, host.Shows(LevelTexts.Tilt));

        LevelSession.GameMenus.GoToMenus();
        session.App.WaitFor(() => LevelSession.GameMenus.IsInMenus);
        Assert.Equal(Quaternion.Identity, constants.m_ExtraAngles);
    }
}
