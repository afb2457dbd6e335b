using System.Numerics;
using Starveil.Game.Tests.LevelPlay;
using Starveil.LevelVisuals;

namespace Starveil.Game.Tests.LevelVisuals;

public sealed class DeviceOrientationTests
{
    [Fact]
    public void TheLightFollowsThePointerAndComesToRestAgain()
    {
        using var session = new LevelSession();
        var host = session.App.Host;
        var constants = LevelSession.Gameplay.m_VisualizationManager.m_Constants;
        host.Advance(1);
        Assert.Equal(Quaternion.Identity, constants.m_ExtraAngles);

        host.MovePointer(new Vector2(1000, 960));
        host.Advance(1);
        var right = Vector3.Transform(Vector3.UnitZ, constants.m_ExtraAngles);
        Assert.InRange(right.X, 0.3f, 0.5f);
        Assert.InRange(right.Y, -0.02f, 0.02f);

        host.Advance(5);
        Assert.InRange(Vector3.Transform(Vector3.UnitZ, constants.m_ExtraAngles).X, -0.03f, 0.03f);
        LevelSession.GameMenus.GoToMenus();
        session.App.WaitFor(() => LevelSession.GameMenus.IsInMenus);
        Assert.Equal(Quaternion.Identity, constants.m_ExtraAngles);
    }
}
