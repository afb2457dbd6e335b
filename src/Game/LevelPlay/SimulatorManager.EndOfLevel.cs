using Starveil.Menus;
using Starveil.Ui;
using static Starveil.Audio.AudioManager;
using static Starveil.LevelVisuals.GameplayEffectsManager;

namespace Starveil.LevelPlay;

/// <summary>The level is won or lost, or waits for the player to buy moves.</summary>
public sealed partial class SimulatorManager
{
    /// <summary>Blocks the player's input on the board from the end of a level on.</summary>
    private IDisposable? m_InputEnd;

    /// <summary>Continues after the player has bought moves.</summary>
    public void AddMovesAndKeepPlaying() => Hud.UpdateMoves(m_GameSimulator!.GetMovesLeft(), gameOver: false, message: null, notify: true);

    /// <summary>Ends the level as lost after the player has declined to buy moves.</summary>
    public void NoMovesAdded() => GameUtils.GameLogic.RejectAddMoves();

    private void HandleGameEnded(bool won) => StartRoutine(EndGame(won));

    private IEnumerator EndGame(bool won)
    {
        m_InputEnd ??= Input.m_InputBlock.Take("end of the level");
        using (m_SimulationPause.Take("end of the level"))
        {
            yield return Gameplay.m_GameManager.EndGameRoutine(won);
            if (!won || Gameplay.m_GameManager.m_SkipAnimPressed)
            {
                StopSimulation();
                yield break;
            }
            yield return TurnMovesIntoBoosters();
        }
    }

    /// <summary>Sends the leftover moves to the pieces that become boosters. Then the board continues, and the boosters go off.</summary>
    private IEnumerator TurnMovesIntoBoosters()
    {
        var movesLeft = m_GameSimulator!.GetMovesLeft();
        var reward = GameUtils.GameLogic.GetWinCoins(m_CurrentLevel!.d);
        if (reward > 0) m_CollectionRewardPanel.AddGoldWithAnimation(reward, CollectionGoldPanel.GoldSource.UNDEFINED);
        var source = Hud.GetMovesToBoostersSourcePosition();
        foreach (var (old, booster) in m_MovesToBoosters)
        {
            if (GetPieceAt(old.m_SimulationID) is not { } visual) continue;
            Hud.UpdateMoves(--movesLeft, m_GameSimulator.GameIsOver(), message: null, notify: false);
            AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_PROJECTILE);
            var time = 0.2f * (visual.GetTransform().WorldPosition - source).Length() / source.Length();
            PlayTrail(source, visual.GetTransform(), time, TrailType.CONVERSION, VibrationManager.PlayBreakPieceVibrationLight);
            yield return Wait.Seconds(0.1);
            ReplaceByBooster(old, booster);
        }
        var gold = StartRoutine(Hud.PlayGoldRewardsToCenter());
        if (m_MovesToBoosters.Count > 0) yield return Wait.Seconds(1);
        yield return gold;
    }

    private void HandleWaitMoves()
    {
        if (!m_IsReplaying) StartRoutine(AskForMoves());
    }

    private IEnumerator AskForMoves()
    {
        var game = m_GameSimulator!;
        yield return Wait.Seconds(0.5);
        // The player may have left the level after the last move.
        if (game != GameUtils.GameLogic.GetCurrentGame()) yield break;
        Hud.HideGameplaySettings();
        if (Gameplay.m_PowerUpsManager.IsPowerUpActive) Gameplay.m_PowerUpsManager.UnsetActivePowerUp();
        var canBuy = GameUtils.GameLogic.PurchaseRetryAvailable();
        yield return PersistentManagers.Instance.m_PopupManager.Show(
            canBuy ? PopupManager.PopupType.OUT_OF_MOVES : PopupManager.PopupType.LEVEL_FAILED);
        // The popup may have been closed without an answer. The level must not wait for one forever.
        var isOpen = game == GameUtils.GameLogic.GetCurrentGame() && GameMenusManager.Instance.IsInGameplay;
        if (isOpen && game.GetBoardState() == Simulator.BOARD_STATE.WAIT_MOVES) Gameplay.m_GameManager.OnMovesNotAdded();
    }
}
