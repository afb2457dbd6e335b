/*
 * Turns gold earned on the board into coins that fly to the collection panel. Extra gold for an
 * action and gold carried by a broken or collected piece both end in the same flight routine,
 * which starts at a world position and credits the panel under a gold source. That source decides
 * which of the limits given to the panel in Setup applies.
 */
using System.Numerics;
using Starveil.LevelVisuals;
using GoldSource = Starveil.LevelPlay.CollectionGoldPanel.GoldSource;

namespace Starveil.LevelPlay;

/// <summary>Gold that the player earns on the board flies to the counter.</summary>
public sealed partial class SimulatorManager
{
    private void ReceiveExtraGold(int coins, List<Piece>? pieces, short delayTicks, Board.REWARDED_ACTION action, Goal? goal)
    {
        switch (action)
        {
            case Board.REWARDED_ACTION.PLAYER_BOOSTER or Board.REWARDED_ACTION.AUTO_BOOSTER or Board.REWARDED_ACTION.BOOSTER_COMBINATION:
                // The start position is read now, before the delay, so it stays put even if the
                // piece moves meanwhile.
                Fly(PlaceOf(pieces![0]), GoldSource.ACTIONS, 1);
                break;
            case Board.REWARDED_ACTION.AUTO_MATCH:
                Fly(PlaceOf(pieces![1]), GoldSource.ACTIONS, 1);
                break;
            // Needs a goal; if its target has no panel, no coins fly and no gold is added.
            case Board.REWARDED_ACTION.GOAL_COMPLETED when Hud.GetTargetCollectionPanel(goal!.m_Target) is { } panel:
                Fly(panel.GetTargetPosition(), GoldSource.UNDEFINED, 10);
                break;
        }

        void Fly(Vector3 start, GoldSource source, int divisor) =>
            StartRoutine(RunAfterTicks(delayTicks, FlyCoinsToGoldCounter(coins, start, source, divisor)));
    }

    /// <summary>Collects the gold that a coin or a rewarded booster carries.</summary>
    private void ReceiveGoldFromPiece(Piece piece)
    {
        // Boosters get their own branch, so one without a reward never reaches the coin test.
        if (piece is Booster booster)
        {
            if (booster is { m_IsRewarded: true, m_RewardAmount: > 0 })
                StartRoutine(FlyCoinsToGoldCounter(booster.m_RewardAmount, PlaceOf(piece), GoldSource.BOOSTERS, 1));
        }
        else if (piece.m_ExternalID == Simulator.COIN_ID && !m_CollectionRewardPanel.IsSourceFull(GoldSource.COINS))
        {
            StartRoutine(FlyCoinsToGoldCounter(1, PlaceOf(piece), GoldSource.COINS, 1));
        }
    }

    /// <param name="amountDivisor">The least amount of gold that each coin on the screen stands for.</param>
    private IEnumerator FlyCoinsToGoldCounter(int amount, Vector3 start, GoldSource source, int amountDivisor)
    {
        // The larger divisor wins: 2 coins give 1, 8 give 2 and 9 give 4, while a completed goal
        // keeps its 10.
        amountDivisor = Math.Max(amountDivisor, amount > 8 ? 4 : amount > 2 ? 2 : 1);
        yield return m_AnimatedCoinsController.WinGameplayCoins(amount, start, m_CollectionRewardPanel.GetTargetPosition(), amountDivisor,
            value => m_CollectionRewardPanel.AddGoldWithAnimation(value, source));
        VibrationManager.PlayBreakPieceVibrationLight();
    }

    /// <summary>The position of a piece in world coordinates.</summary>
    private static Vector3 PlaceOf(Piece piece) =>
        Vector3.Transform(new Vector3((float)piece.m_Position.x, (float)piece.m_Position.y, 0), Gameplay.m_VisualizationManager.m_Board.PlaceInWorld);
}
