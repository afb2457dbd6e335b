/*
 * Splits a power-up into a read-only test and the action itself, both switching on the same type.
 * Single, row and column queue an effect in m_EffectEvents, so HasEffects turns true, while the
 * shuffler and the goldifier change pieces directly. Callers run CanApplyPowerUpAt first, because
 * ApplyPowerUpAt checks neither the bounds nor the result.
 */
namespace Starveil.Simulation;

/// <content>Power-ups act at once and use no move.</content>
public sealed partial class Board
{
    /// <summary>Whether a power-up finds something to act on.</summary>
    public bool CanApplyPowerUpAt(int x, int y, PowerUp.POWERUP_TYPE type)
    {
        switch (type)
        {
            case PowerUp.POWERUP_TYPE.SINGLE:
                return IsInBounds(x, y) && GetTopPieceAt(x, y) != null;
            case PowerUp.POWERUP_TYPE.ROW:
                // Only y has to be on the board, as column 0 stands in for x; one piece anywhere
                // in the row is enough.
                return IsInBounds(0, y) && Enumerable.Range(0, m_BoardSizeX).Any(column => GetTopPieceAt(column, y) != null);
            case PowerUp.POWERUP_TYPE.COLUMN:
                return IsInBounds(x, 0) && Enumerable.Range(0, m_BoardSizeY).Any(row => GetTopPieceAt(x, row) != null);
            case PowerUp.POWERUP_TYPE.SHUFFLER:
                return GetTopPieces().Count(piece => piece is Booster or Block { m_BlockType: Block.BLOCK_TYPE.STANDARD }) >= 2;
            case PowerUp.POWERUP_TYPE.GOLDIFIER:
                // Level 0 passes and level 1 is refused, so a golden booster can't use up a
                // goldifier.
                return IsInBounds(x, y) && GetTopPieceAt(x, y) is Booster { m_BoosterLevel: < 1 };
            default:
                return false;
        }
    }

    /// <summary>Applies a power-up; the caller has made sure that it can act at the cell.</summary>
    public void ApplyPowerUpAt(int x, int y, PowerUp.POWERUP_TYPE type)
    {
        switch (type)
        {
            case PowerUp.POWERUP_TYPE.SINGLE:
                Start(new EffectArea(x, y, 0, Interval(), 0, 0, 0, 0, Source(Booster.BOOSTER_TYPE.BOMB), null, GetNextEffectIDAndAdvance()));
                break;
            case PowerUp.POWERUP_TYPE.ROW:
                Start(new EffectHorizontal(x, y, 0, Interval(), Source(Booster.BOOSTER_TYPE.ROCKET_H), null, GetNextEffectIDAndAdvance(), width: 1));
                break;
            case PowerUp.POWERUP_TYPE.COLUMN:
                Start(new EffectVertical(x, y, 0, Interval(), Source(Booster.BOOSTER_TYPE.ROCKET_V), null, GetNextEffectIDAndAdvance(), width: 1));
                break;
            case PowerUp.POWERUP_TYPE.SHUFFLER:
                if (ApplyShuffleInBoard()) OnShuffleOccurred?.Invoke();
                break;
            case PowerUp.POWERUP_TYPE.GOLDIFIER:
                (GetTopPieceAt(x, y) as Booster)?.SetBoosterLevel(1);
                break;
        }
        // Listeners get an empty list, while m_PossibleMatchesHints keeps its content.
        OnPossibleMovesGenerated?.Invoke([]);
        // Must stay after the switch: ApplyShuffleInBoard does nothing and returns false once this
        // flag is down.
        m_IsBoardStable = false;

        short Interval() => m_CurrentGameConstants.GetPowerUpTicksByType(type).Interval;
        Booster Source(Booster.BOOSTER_TYPE booster) => GetBoosterCopy(booster, x, y, 1, trackAsCreated: false, isGolden: false);
        void Start(EffectBase effect)
        {
            effect.m_BlocksInput = true;
            m_EffectEvents.Add(effect);
        }
    }
}
