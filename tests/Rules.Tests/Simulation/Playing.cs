namespace Starveil.Rules.Tests.Simulation;

/// <summary>Lets levels and boards run.</summary>
internal static class Playing
{
    public static void Run(this Simulator game, int ticks)
    {
        for (var tick = 0; tick < ticks; tick++) game.Tick();
    }

    /// <summary>The board alone: the level's own state stands still.</summary>
    public static void Run(this Board board, int ticks)
    {
        for (var tick = 0; tick < ticks; tick++) board.Tick();
    }

    /// <summary>One tick at least, until the board has come to rest.</summary>
    public static void Settle(this Simulator game) => new GameAI(game, default, new Random(1)).Settle();
}
