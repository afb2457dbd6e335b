using static Starveil.Simulation.PowerUp;

namespace Starveil.Balance;

/// <summary>The tools that lessons hand out. Every player uses them before the first move, in the cell that the lesson shows.</summary>
internal static class FreeTools
{
    private static readonly Dictionary<int, (POWERUP_TYPE Tool, int X, int Y)> ByLevel = new()
    {
        [8] = (POWERUP_TYPE.SINGLE, 0, 5),
        [14] = (POWERUP_TYPE.ROW, 4, 4),
        [17] = (POWERUP_TYPE.COLUMN, 4, 4),
        [18] = (POWERUP_TYPE.SHUFFLER, 4, 4),
        [19] = (POWERUP_TYPE.GOLDIFIER, 2, 4),
    };

    public static void Use(GameAI player)
    {
        var game = player.m_CurrentGame;
        if (!ByLevel.TryGetValue(game.m_LevelID, out var free)) return;
        player.Settle();
        if (!game.CanApplyPowerUpAt(free.X, free.Y, free.Tool))
            throw new InvalidOperationException($"Level {game.m_LevelID}: the {free.Tool} of its lesson cannot be used at ({free.X}, {free.Y}).");
        game.ApplyPowerUpAt(free.X, free.Y, free.Tool, Board.POWER_UP_FREE_USED_ID);
    }
}
