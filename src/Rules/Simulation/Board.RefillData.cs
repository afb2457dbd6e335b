namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>Where new pieces come from: a pool per kind, the weights between them, and columns with a pool of their own.</summary>
    public struct RefillData()
    {
        public int m_BlockVsGoalRate;
        public int m_StandardVsBlockerRate;

        /// <summary>The most pieces of a goal kind that may be on the board at once, by piece id.</summary>
        public Dictionary<int, int> m_MaxGoalInScreen = [];

        public RefillStructure m_Standard = new();
        public RefillStructure m_Block = new();
        public RefillStructure m_Goal = new();

        /// <summary>One entry per column; none where the column uses the common pools.</summary>
        public List<RefillStructure?> m_ColumnCustomRates = [];

        /// <summary>Links every candidate and every piece definition to the goal that counts it.</summary>
        public readonly void Initialize(List<Goal> goals, List<Piece> allPieces)
        {
            foreach (var goal in goals)
            {
                Link(m_Standard.m_Pieces, goal);
                Link(m_Block.m_Pieces, goal);
                Link(m_Goal.m_Pieces, goal);
                Link(allPieces, goal);
                foreach (var column in m_ColumnCustomRates)
                {
                    if (column != null) Link(column.m_Pieces, goal);
                }
            }
        }

        private static void Link(List<Piece> pieces, Goal goal)
        {
            foreach (var piece in pieces)
            {
                if (piece.m_ExternalID == goal.m_Target.m_ExternalID) piece.SetAsGoal(goal);
            }
        }
    }

    /// <summary>A pool of candidates for new pieces, each with its weight.</summary>
    public sealed class RefillStructure
    {
        public List<Piece> m_Pieces = [];
        public List<int> m_RefillRates = [];
        public int m_TotalRefillRate;
    }
}
