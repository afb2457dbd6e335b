namespace Starveil.Balance;

/// <summary>Knows the goals as the average player does, but notices only a few of the possible moves, and takes the best of those.</summary>
internal sealed class Newcomer : AveragePlayer
{
    private const int Noticed = 4;
    private const int Overlooked = -1000;

    private readonly Random m_Eyes;
    private int m_Possible;

    public Newcomer(Simulator game, Random random) : base(game, random)
    {
        m_Eyes = random;
        game.m_Board.OnPossibleMovesGenerated += moves => m_Possible = moves.Count;
    }

    protected override bool IsNextMoveBlind() => false;

    protected override int GetValue(Board.PossibleMatchData hint) =>
        m_Eyes.Next(Math.Max(Noticed, m_Possible)) < Noticed ? base.GetValue(hint) : Overlooked;
}
