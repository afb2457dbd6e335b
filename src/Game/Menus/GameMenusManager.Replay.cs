namespace Starveil.Menus;

/// <summary>Recorded levels, for those who look for what went wrong in one.</summary>
public sealed partial class GameMenusManager
{
    /// <summary>Of everything that can be used up.</summary>
    private const int Plenty = 99, PlentyOfCoins = 1_000_000;

    /// <summary>
    /// Plays a recorded level again, move by move, in the game of a player like the one who was recorded. The own game comes back with the menus.
    /// </summary>
    public IEnumerator ReplayLevel(Board.ReplayData replay)
    {
        if (IsChangingScene) yield break;
        var rules = GameUtils.GameLogic;
        // A level of the own game that is still running is over.
        rules.TriggerEndOfLevel(onlyLocalSave: false);
        rules.PutOwnGameAside(CreatePlayerOf(replay));
        rules.m_PlayerLocalState.m_LevelToLoad = replay.m_Level;
        rules.m_PlayerLocalState.m_PreBoostersSelected = [.. replay.m_PreBoosters];
        Gameplay.m_GameManager.m_SimulatorManager.SetReplayMoves(replay.m_Moves);
        yield return StartLevelRoutine();
    }

    private static PlayerData CreatePlayerOf(Board.ReplayData replay)
    {
        // The server checks only the game of whoever is signed in.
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
