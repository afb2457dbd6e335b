/*
 * Lets go of a reward after different waits, so that praise is interrupted early, midway and late,
 * and expects each part to be hidden two seconds later.
 */
using Starveil.LevelVisuals;

namespace Starveil.Game.Tests.LevelVisuals;

public sealed class GameplayFeedbackTests
{
    [Theory]
    [InlineData(0.1)]
    [InlineData(0.8)]
    [InlineData(3)]
    public void PraiseDisappearsCompletelyWhenThePlayerContinues(double seconds)
    {
        using var app = new TestApp();
        var feedback = app.Host.Root.Add(new Canvas()).Add(new GameplayFeedbackHandler());
        app.Host.RunFrames();
        feedback.ShowReward(4);
        app.Host.Advance(0.05);
        // Without this check, the last one would also pass if nothing had ever appeared.
        Assert.Contains(feedback.Children, part => ((Element)part).IsVisible);
        app.Host.Advance(seconds);
        feedback.LetGo();
        app.Host.Advance(2);
        Assert.All(feedback.Children, part => Assert.False(((Element)part).IsVisible));
    }
}
