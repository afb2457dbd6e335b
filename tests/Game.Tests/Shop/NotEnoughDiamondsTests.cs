/*
 * Checks by taps that a player at level 101 sees the NightDiamonds text behind Craft, both before
 * and after joining the contest that the scripted server announces.
 */
using Starveil.Game.Tests.Events;
using Starveil.Game.Tests.Net;
using Starveil.Net;
using Starveil.Shop;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;

namespace Starveil.Game.Tests.Shop;

public sealed class NotEnoughDiamondsTests
{
    [Fact]
    public void DiamondsComeFromTheLongNightAfterTheLastLevel()
    {
        var server = new ScriptedServer();
        using var app = new TestApp(server);
        var night = ScriptedContests.Announce("longnight", TimeSpan.FromDays(7));
        server.On("GET events", Answer.Ok(new GetActiveEventsResponse { events = [night] }));
        server.On("PUT events/subscribe/longnight-1", Answer.Ok(ScriptedContests.Enter(night)));
        app.StartWithSave(player => player.m_Level = 101);

        Tap("Craft");
        Assert.True(app.Host.Shows(ShopTexts.NightDiamonds));
        Pictures.Save(app.Host, "diamonds-of-the-night");
        Tap("Play");
        Tap("Join");
        Tap("Craft");
        Assert.True(app.Host.Shows(ShopTexts.NightDiamonds));

        void Tap(string button)
        {
            // The second after each tap lets the game react, so that the next tap or check meets
            // the new screen and not the one just left.
            app.Host.Tap(button);
            app.Host.Advance(1);
        }
    }
}
