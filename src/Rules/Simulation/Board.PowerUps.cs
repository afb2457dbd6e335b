namespace Starveil.Simulation;

/// <content>Power-ups act at once and use no move.</content>
public sealed partial class Board
{
    /// <summary>Applies a power-up; the caller has made sure that it can act at the cell.</summary>
    public void ApplyPowerUpAt(int x, int y, PowerUp.POWERUP_TYPE type)
    {
        switch (type)
        {
            case PowerUp.POWERUP_TYPE.SINGLE:
                m_EffectEvents.Add(new EffectArea(x, y, 0, Interval(), 0, 0, 0, 0, Source(Booster.BOOSTER_TYPE.BOMB), null,
                    GetNextEffectIDAndAdvance())
                { m_BlocksInput = true });
                break;
            case PowerUp.POWERUP_TYPE.ROW:
                m_EffectEvents.Add(new EffectHorizontal(x, y, 0, Interval(), Source(Booster.BOOSTER_TYPE.ROCKET_H), null,
                    GetNextEffectIDAndAdvance(), width: 1)
                { m_BlocksInput = true });
                break;
            case PowerUp.POWERUP_TYPE.COLUMN:
                m_EffectEvents.Add(new EffectVertical(x, y, 0, Interval(), Source(Booster.BOOSTER_TYPE.ROCKET_V), null,
                    GetNextEffectIDAndAdvance(), width: 1)
                { m_BlocksInput = true });
                break;
            case PowerUp.POWERUP_TYPE.SHUFFLER:
                if (ApplyShuffleInBoard())
                {
                    OnShuffleOccurred?.Invoke();
                }
                break;
            case PowerUp.POWERUP_TYPE.GOLDIFIER:
                (GetTopPieceAt(x, y) as Booster)?.SetBoosterLevel(1);
                break;
        }
        OnPossibleMovesGenerated?.Invoke([]);
        m_IsBoardStable = false;

        short Interval() => m_CurrentGameConstants.GetPowerUpTicksByType(type).Interval;
        Booster Source(Booster.BOOSTER_TYPE booster) => GetBoosterCopy(booster, x, y, 1, trackAsCreated: false, isGolden: false);
    }
}
