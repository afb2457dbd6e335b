namespace Starveil.Balance;

/// <summary>How often a first attempt should succeed without purchases, in percent: for the average player, and the range for the automatic one.</summary>
internal readonly record struct Target(int Wins, int LowestAutomatic, int HighestAutomatic)
{
    public static Target Of(Level level) => level switch
    {
        { d: Level.DIFFICULTY.SUPER_DIFFICULT } => new(42, 32, 60),
        { d: Level.DIFFICULTY.DIFFICULT } => new(60, 30, 90),
        { LvlIdx: <= 5 } => new(99, 80, 100),
        { LvlIdx: <= 10 } => new(97, 80, 100),
        { LvlIdx: <= 21 } => new(93, 80, 100),
        { LvlIdx: <= 50 } => new(87, 56, 100),
        _ => new(84, 56, 100),
    };

    /// <summary>How far the average player's wins are from the target.</summary>
    public double DistanceOf(double wins) => Math.Abs(wins - Wins);

    /// <summary>How far the automatic player has left his range.</summary>
    public double DistanceOfAutomatic(double wins) => Math.Max(0, Math.Max(LowestAutomatic - wins, wins - HighestAutomatic));
}
