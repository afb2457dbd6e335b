namespace Starveil.Simulation;

/// <content>Behaviours that depend on the source of a hit. A source is a match or a booster, identified by its pieces.</content>
public sealed partial class Board
{
    /// <summary>Every source counts once, however often it hits the block.</summary>
    private sealed class HitOnlyOnce(BehaviourAction apply) : ConditionalBehaviour(apply)
    {
        private readonly HashSet<long> m_Seen = [];

        public override void Apply(Block piece, List<Piece>? otherPieces, BREAK_TRIGGER trigger, Vector2Int vector, Board board)
        {
            if (otherPieces == null) return;
            foreach (var source in otherPieces)
            {
                if (!m_Seen.Add(source.m_SimulationID)) return;
            }
            m_Apply(piece, null, vector, 0);
        }
    }

    /// <summary>The first source counts once; every later one as often as it hits.</summary>
    private sealed class FirstHitUnique(BehaviourAction apply) : ConditionalBehaviour(apply)
    {
        private readonly List<long> m_FirstSource = [];

        public override void Apply(Block piece, List<Piece>? otherPieces, BREAK_TRIGGER trigger, Vector2Int vector, Board board)
        {
            if (otherPieces == null) return;
            if (m_FirstSource.Count == 0) m_FirstSource.AddRange(otherPieces.Select(source => source.m_SimulationID));
            else if (otherPieces.Exists(source => m_FirstSource.Contains(source.m_SimulationID))) return;
            m_Apply(piece, otherPieces, vector, 0);
        }
    }

    /// <summary>Nothing happens before the first booster; from then on every hit counts, except more of that booster when it is unique.</summary>
    private sealed class FirstHitIsBooster(BehaviourAction apply, bool isUnique) : ConditionalBehaviour(apply)
    {
        private readonly HashSet<long> m_FirstBooster = [];

        public bool WasHit { get; private set; }

        public override void Apply(Block piece, List<Piece>? otherPieces, BREAK_TRIGGER trigger, Vector2Int vector, Board board)
        {
            if (otherPieces == null || otherPieces.Exists(source => m_FirstBooster.Contains(source.m_SimulationID))) return;
            if (!WasHit)
            {
                if (trigger != BREAK_TRIGGER.BOOSTER || !otherPieces.Exists(source => source is Booster)) return;
                WasHit = true;
                if (isUnique) m_FirstBooster.UnionWith(otherPieces.Select(source => source.m_SimulationID));
            }
            m_Apply(piece, otherPieces, vector, 0);
        }
    }

    /// <summary>Each hit lowers the break value, but only down to 1, which triggers the actions. This never breaks the block.</summary>
    private sealed class OnLastStateReached(BehaviourAction apply, short extraTicks) : ConditionalBehaviour(apply)
    {
        public override void Apply(Block piece, List<Piece>? otherPieces, BREAK_TRIGGER trigger, Vector2Int vector, Board board)
        {
            if (piece.GetBreakValue(0, 0) < 2) return;
            board.HitPiece(piece, 0);
            if (piece.GetBreakValue(0, 0) == 1) m_Apply(piece, otherPieces, vector, extraTicks);
        }
    }
}
