namespace Starveil.Simulation;

/// <content>Two boosters switched with each other.</content>
public sealed partial class Board
{
    /// <summary>Starts the effects of a combination at a cell; every one of them waits for the extra ticks as well.</summary>
    internal void HandleBoosterFusion(Booster booster1, Booster booster2, int x, int y, short extraInitialTicks) =>
        throw new NotImplementedException();
}
