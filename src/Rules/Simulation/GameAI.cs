namespace Starveil.Simulation;

/// <summary>
/// Plays a level by itself: to notice levels that cannot be won or never come to rest, and to balance the others. It sees the same
/// moves that a hint would show the player, and knows nothing of the goals.
/// </summary>
public class GameAI(Simulator currentGame, GameAI.AISpecs specs, Random random)
{
    /// <summary>Ticks after which a board that still moves by itself counts as stuck. The longest honest cascades end far earlier.</summary>
    public const int MAX_TICKS_TO_SETTLE = 2000;

    /// <summary>How the player chooses.</summary>
    public struct AISpecs
    {
        public enum PREFERENCE
        {
            MATCH = 0,
            BOOSTER = 1,

            /// <summary>Moves that make boosters.</summary>
            GENERATION = 2,
        }

        public PREFERENCE m_Preference;

        /// <summary>Any possible move, without a preference.</summary>
        public bool m_IsRandom;
    }

    /// <summary>One action that the player has chosen, and what it is worth to them.</summary>
    public readonly struct GameAction
    {
        public enum ACTION_TYPE
        {
            NONE = 0,
            SWITCH = 1,
            CLICK = 2,
        }

        public readonly ACTION_TYPE m_ActionType;
        public readonly Board.PossibleMatchData m_MatchData;
        public readonly int m_Value;

        public GameAction(Board.PossibleMatchData matchData, int value)
        {
            m_ActionType = matchData.m_MatchType == Board.PossibleMatchData.MATCH_TYPE.CLICK ? ACTION_TYPE.CLICK : ACTION_TYPE.SWITCH;
            m_MatchData = matchData;
            m_Value = value;
        }
    }

    private readonly List<GameAction> m_Actions = [];

    public Simulator m_CurrentGame { get; } = currentGame;
    public AISpecs m_AISpecs { get; } = specs;

    /// <summary>Plays on until the level is finished, without buying moves; true when it was won.</summary>
    /// <exception cref="InvalidOperationException">The level is stuck: it never comes to rest, or refuses every move.</exception>
    public bool Play()
    {
        PlayMoves();
        while (m_CurrentGame.GetBoardState() != Simulator.BOARD_STATE.GAME_FINISHED)
        {
            if (m_CurrentGame.GetBoardState() == Simulator.BOARD_STATE.WAIT_MOVES) m_CurrentGame.AddMovesAllowed(0);
            Settle();
        }
        return m_CurrentGame.WinConditionMet();
    }

    /// <summary>Plays on until the goals are reached or the moves are spent. What the level does with leftover moves comes after it.</summary>
    public void PlayMoves()
    {
        Settle();
        while (m_CurrentGame.GetBoardState() == Simulator.BOARD_STATE.PLAYING)
        {
            if (!Act())
            {
                throw new InvalidOperationException($"Level {m_CurrentGame.m_LevelID} refuses every move that it offers " +
                    $"after move {m_CurrentGame.GetMovesMade()} (seed {m_CurrentGame.GetGameSeed()}).");
            }
            Settle();
        }
    }

    /// <summary>Lets the level run until the board has come to rest, one tick at least.</summary>
    public void Settle()
    {
        var board = m_CurrentGame.m_Board;
        var (ticks, lastBooster) = (0, board.m_NextEndGameBoosterTick);
        do
        {
            m_CurrentGame.Tick();
            if (board.m_NextEndGameBoosterTick != lastBooster)
            {
                // Leftover moves fire one after the other: each is a move of its own.
                (ticks, lastBooster) = (0, board.m_NextEndGameBoosterTick);
            }
            else if (++ticks > MAX_TICKS_TO_SETTLE)
            {
                throw new InvalidOperationException($"Level {m_CurrentGame.m_LevelID} has not come to rest for {MAX_TICKS_TO_SETTLE} ticks " +
                    $"after move {m_CurrentGame.GetMovesMade()} (seed {m_CurrentGame.GetGameSeed()}).");
            }
        }
        while (!m_CurrentGame.IsBoardStable());
    }

    /// <summary>Makes the best move that the board accepts, by chance among equals; false when it accepts none.</summary>
    public virtual bool Act()
    {
        var isBlind = IsNextMoveBlind();
        m_Actions.Clear();
        foreach (var hint in m_CurrentGame.m_Board.m_PossibleMatchesHints)
        {
            m_Actions.Add(new GameAction(hint, isBlind ? 0 : GetValue(hint)));
        }
        while (m_Actions.Count > 0)
        {
            var index = FindBest();
            var action = m_Actions[index];
            m_Actions.RemoveAt(index);
            if (Do(action)) return true;
        }
        return false;
    }

    /// <summary>Makes a move; false when the board refuses it.</summary>
    protected virtual bool Do(GameAction action)
    {
        var move = action.m_MatchData;
        return action.m_ActionType == GameAction.ACTION_TYPE.CLICK
            ? m_CurrentGame.Click(move.m_Piece1.m_TilePosition)
            : m_CurrentGame.Switch(move.m_Piece1.m_TilePosition, move.m_Piece2.m_TilePosition);
    }

    /// <summary>The player takes any possible move this time.</summary>
    protected virtual bool IsNextMoveBlind() => m_AISpecs.m_IsRandom;

    /// <summary>The order of the hints, with the preferred kind of move before all others.</summary>
    protected virtual int GetValue(Board.PossibleMatchData hint)
    {
        const int Preferred = 100;
        var made = (int)hint.m_BoosterType;
        var isMatch = hint.m_MatchType == Board.PossibleMatchData.MATCH_TYPE.MATCH;
        var value = hint.m_MatchType switch
        {
            Board.PossibleMatchData.MATCH_TYPE.FUSION => Preferred - 1,
            Board.PossibleMatchData.MATCH_TYPE.CLICK => 1,
            _ => made == 0 ? 0 : 1 + made,
        };
        return m_AISpecs.m_Preference switch
        {
            AISpecs.PREFERENCE.MATCH when isMatch => value + Preferred,
            AISpecs.PREFERENCE.GENERATION when made != 0 => value + Preferred,
            _ => value,
        };
    }

    private int FindBest()
    {
        var (best, equals) = (0, 1);
        for (var i = 1; i < m_Actions.Count; i++)
        {
            var difference = m_Actions[i].m_Value - m_Actions[best].m_Value;
            if (difference > 0) (best, equals) = (i, 1);
            else if (difference == 0 && random.Next(++equals) == 0) best = i;
        }
        return best;
    }
}
