namespace Starveil.Menus;

/// <summary>Recorded levels, for developers who look for the cause of a problem.</summary>
public sealed partial class GameMenusManager
{
    /// <summary>The amount of everything that a replay can use up.</summary>
    private const int Plenty = 99, PlentyOfCoins = 1_000_000;

    /// <summary>
    /// Replays a recorded level, move by move, as a player like the one who was recorded. The player's own game comes back with the menus.
    /// </summary>
    public IEnumerator ReplayLevel(Board.ReplayData replay)
    {
        if (IsChangingScene) yield break;
        var rules = GameUtils.GameLogic;
        // If a level of the player's own game is still running, this ends it.
        rules.TriggerEndOfLevel(onlyLocalSave: false);
        rules.PutOwnGameAside(CreatePlayerOf(replay));
        rules.m_PlayerLocalState.m_LevelToLoad = replay.m_Level;
        rules.m_PlayerLocalState.m_PreBoostersSelected = [.. replay.m_PreBoosters];
        Gameplay.m_GameManager.m_SimulatorManager.SetReplayMoves(replay.m_Moves);
        yield return StartLevelRoutine();
    }

    private static PlayerData CreatePlayerOf(Board.ReplayData replay)
    {
        // Not the id of the player who is signed in, so the server is not asked to check this game.
        var player = new PlayerData { id = "replay" };
        player.ResetToDefault(GameUtils.GameLogic.GetFirstJewelId());
        (player.m_Level, player.m_Seed) = (replay.m_Level, replay.m_Seed);
        (player.m_Streak, player.m_GameDifficulty) = (replay.m_Streak, replay.m_Difficulty);
        player.m_PreBoosters = [.. player.m_PreBoosters.Select(_ => Plenty)];
        player.m_PowerUps = [.. player.m_PowerUps.Select(_ => Plenty)];
        player.m_RealSoftCurrency = PlentyOfCoins;
        return player;
    }
}
