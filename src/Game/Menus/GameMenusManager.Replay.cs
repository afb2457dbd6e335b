using MoveType = Starveil.Simulation.Board.ReplayData.ReplayMove.MOVE_TYPE;
using PowerUpKind = Starveil.Simulation.PowerUp.POWERUP_TYPE;

namespace Starveil.Menus;

/// <summary>Recorded levels, for those who look for what went wrong in one.</summary>
public sealed partial class GameMenusManager
{
    private const int SuperDiscos = 10;

    private static readonly PowerUpKind[] ReplayedPowerUps = [PowerUpKind.SINGLE, PowerUpKind.ROW, PowerUpKind.COLUMN, PowerUpKind.SHUFFLER];

    /// <summary>Plays a recorded level again, move by move. The player's document becomes that of the record, as far as levels depend on it.</summary>
    public IEnumerator ReplayLevel(Board.ReplayData replay)
    {
        if (IsChangingScene) yield break;
        var (player, local, managers) = (GameUtils.PlayerData, GameUtils.PlayerLocalState, PersistentManagers.Instance);
        (player.m_Level, local.m_LevelToLoad, player.m_Seed) = (replay.m_Level, replay.m_Level, replay.m_Seed);
        (player.m_Streak, player.m_GameDifficulty) = (replay.m_Streak, replay.m_Difficulty);
        if (replay.m_SuperDiscoEnabled) player.m_DoubleDiscoCount = SuperDiscos;
        player.m_SubscribedEndlessLoop.Clear();

        player.m_InfPreBoostersTimes = [.. player.m_InfPreBoostersTimes.Select(_ => 0L)];
        foreach (var booster in replay.m_PreBoosters.Where(booster => player.GetBoosterAmount(booster).Count < 1)) player.AddBooster((int)booster, 1);
        local.m_PreBoostersSelected = [.. replay.m_PreBoosters];
        foreach (var kind in ReplayedPowerUps)
        {
            var missing = replay.m_Moves.Count(move => move.m_Type == MoveType.POWER_UP && move.m_PowerUpType == kind) - player.GetPowerUpAmount(kind);
            if (missing > 0) player.AddPowerUp((int)kind, missing);
        }

        managers.HandlePlayerDataValidation(forceNotValidate: true);
        yield return Wait.Until(() => !managers.IsValidating());
        Gameplay.m_GameManager.m_SimulatorManager.SetReplayMoves(replay.m_Moves);
        yield return StartLevelRoutine();

        // The record may be of a player who has bought some.
        var moves = replay.m_Moves.Count(move => move.m_Type is MoveType.SWITCH or MoveType.CLICK);
        if (Gameplay.m_GameManager.m_SimulatorManager.m_GameSimulator is { } game && game.GetMovesAllowed() < moves) game.AddMovesAllowed(moves - game.GetMovesAllowed());
    }
}
