namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>One move that the player can make, with the order in which hints are preferred.</summary>
    public struct PossibleMatchData : IComparable<PossibleMatchData>
    {
        public enum MATCH_TYPE
        {
            UNDEFINED = 0,

            /// <summary>Switching the two pieces makes a match where the first one arrives.</summary>
            MATCH = 1,

            /// <summary>Tapping the booster that both pieces name.</summary>
            CLICK = 2,

            /// <summary>Switching two neighbouring boosters.</summary>
            FUSION = 3,
            BOOSTER_SWITCH = 4,
        }

        public Piece m_Piece1;
        public Piece m_Piece2;
        public List<Piece> m_MatchPieces;
        public MATCH_TYPE m_MatchType;

        /// <summary>The booster that the move makes, UNDEFINED for none.</summary>
        public Booster.BOOSTER_TYPE m_BoosterType;

        public PossibleMatchData(Piece piece1, Piece piece2, List<Piece> matchPieces, MATCH_TYPE matchType, Booster.BOOSTER_TYPE boosterType)
        {
            m_Piece1 = piece1;
            m_Piece2 = piece2;
            m_MatchPieces = matchPieces;
            m_MatchType = matchType;
            m_BoosterType = boosterType;
        }

        /// <summary>Fusions first, then matches that make the better booster, then taps; bigger boosters first.</summary>
        public readonly int CompareTo(PossibleMatchData y) =>
            m_MatchType == y.m_MatchType ? y.m_BoosterType.CompareTo(m_BoosterType)
            : m_MatchType == MATCH_TYPE.FUSION ? -1
            : y.m_MatchType == MATCH_TYPE.FUSION ? 1
            : m_MatchType == MATCH_TYPE.MATCH && m_BoosterType > y.m_BoosterType ? -1
            : y.m_MatchType == MATCH_TYPE.MATCH && y.m_BoosterType > m_BoosterType ? 1
            : m_MatchType == MATCH_TYPE.CLICK ? -1
            : y.m_MatchType == MATCH_TYPE.CLICK ? 1
            : 0;
    }
}
