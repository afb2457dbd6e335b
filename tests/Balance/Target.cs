namespace Starveil.Balance;

/// <summary>
/// How often a first attempt should succeed without purchases, in percent: for the average player, at least for the newcomer, and the range for
/// the automatic player.
/// </summary>
internal readonly record struct Target(int Wins, int LowestNewcomer, int LowestAutomatic, int HighestAutomatic)
{
    public static Target Of(Level level) => level switch
    {
        { d: Level.DIFFICULTY.SUPER_DIFFICULT } => new(42, 0, 32, 60),
        { d: Level.DIFFICULTY.DIFFICULT } => new(60, 0, 30, 90),
        { LvlIdx: <= 5 } => new(99, 80, 80, 100),
        { LvlIdx: <= 21 } => new(93, 75, 70, 100),
        { LvlIdx: <= 50 } => new(87, 60, 56, 100),
        _ => new(84, 60, 56, 100),
    };

    /// <summary>How far the average player's wins are from the target.</summary>
    public double DistanceOf(double wins) => Math.Abs(wins - Wins);

    /// <summary>How many wins the newcomer lacks.</summary>
    public double DistanceOfNewcomer(double wins) => Math.Max(0, LowestNewcomer - wins);

    /// <summary>How far the automatic player has left its range.</summary>
    public double DistanceOfAutomatic(double wins) => Math.Max(0, Math.Max(LowestAutomatic - wins, wins - HighestAutomatic));
}
