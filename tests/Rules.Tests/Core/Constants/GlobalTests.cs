/*
 * Pins down lookups of the static Global class at their edges: an index past the last reward, an
 * id without a name, a result that the caller changes.
 */
namespace Starveil.Rules.Tests;

public class GlobalTests
{
    [Fact]
    public void TheLastWelcomeBackRewardRepeats()
    {
        Assert.Equal((1, "WelcomeBackInitialReward"), Global.GetWelcomeBackConfig(0));
        // Index 9 must still give a reward instead of failing, so the highest entry answers for
        // larger indexes.
        Assert.Equal((2160, "WelcomeBackReward"), Global.GetWelcomeBackConfig(9));
    }

    [Fact]
    public void FreePowerUpsAreReturnedAsACopy()
    {
        // Were the stored list handed out, this Clear would empty it and the next lookup would
        // find nothing.
        Global.GetFreePowerUpsInLevel(17).Clear();

        Assert.Equal([PowerUp.POWERUP_TYPE.COLUMN], Global.GetFreePowerUpsInLevel(17));
        Assert.Empty(Global.GetFreePowerUpsInLevel(9));
    }

    [Theory]
    [InlineData(38, "Brisa")]
    [InlineData(49, "Alternate piece")]
    [InlineData(50, "")]
    [InlineData(-1, "")]
    public void OnlyKnownBoardElementsHaveAName(int id, string name) => Assert.Equal(name, Global.GetBlockName(id));

    [Theory]
    [InlineData(7, "NOTIFICATIONS/TEAM/TID_COMPLETION_SET007")]
    [InlineData(1234, "NOTIFICATIONS/TEAM/TID_COMPLETION_SET1234")]
    public void ACompletedJewelSetHasItsOwnNotificationText(int setId, string textId) =>
        Assert.Equal(textId, Global.TEAM_NOTIFICATION.COMPLETE_SET(setId));
}
