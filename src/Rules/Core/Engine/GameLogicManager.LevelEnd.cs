namespace Starveil.Rules;

/// <summary>The end of a level: live events and tasks count it, then the player gets the result of the win or the loss.</summary>
public sealed partial class GameLogicManager
{
    // The kinds of events that levels advance, in the order in which they count one.
    private static readonly EVENT_TYPE[] KindsThatCountLevels =
    [
        EVENT_TYPE.BATTLEPASS, EVENT_TYPE.ENDLESS_LOOP, EVENT_TYPE.SOLO_PROGRESSION, EVENT_TYPE.GLOBAL_RANKING,
    ];

    /// <summary>Ends the running level with its current result. Does nothing if no level is running.</summary>
    public void TriggerEndOfLevel(bool onlyLocalSave)
    {
        if (m_PlayerData?.m_Playing != true || m_CurrentGame == null) return;

        var stats = m_LastGameStats = m_CurrentGame.GetGameStats();
        JournalGameplay(PlayerData.PLAYER_EVENTS.GAMEPLAY_END_LEVEL);
        // Copied because the board may continue until the player has left it, but nothing that happens from now on is paid.
        m_LastGameplayEvent!.m_GStats = Copy(stats);
        m_LastGameplayEvent = null;

        ProcessEndOfLevelResults(stats);
        CheckQuestsGameplay(stats);

        var difficulty = GetLevel(m_CurrentGame.m_LevelID)?.d ?? Level.DIFFICULTY.NORMAL;
        if (m_CurrentGame.WinConditionMet()) OnLevelWin(difficulty, GoldOf(stats), stats.m_IsEndlessLoop, stats.m_ABId);
        else OnLevelLose(difficulty, stats.m_ABId);

        // Written twice, so that the backup of the file contains the result, too.
        SaveOnDevice();
        if (onlyLocalSave) SaveOnDevice();
        else Save();
    }

    /// <summary>Lets the running live events count a finished level.</summary>
    public void ProcessEndOfLevelResults(Simulator.GameplayStats gameStats)
    {
        var now = Player.GetCurrentTimeOffset();
        foreach (var (_, record) in KindsThatCountLevels.SelectMany(Player.EventsOf))
        {
            if (record.GetEventStateBase().IsRunning(now)) record.CountLevel(gameStats);
        }
    }

    /// <summary>
    /// Pays for a won level and advances the player. The difficulty returns to its default, but every win of a hard level makes the next hard ones
    /// harder.
    /// </summary>
    public void OnLevelWin(Level.DIFFICULTY diff, int extraGold, bool isEndlessLoop, Global.ABTestingIDs abId)
    {
        _ = GetLevelDifficultyString(diff); // A level of no valid difficulty is refused before anything changes.
        var reward = GetWinPurchaseDef(diff);
        var setup = GetDifficultySetup(abId);
        ProcessPurchase(reward);

        Player.m_GameDifficulty = setup.m_DefaultDifficulty;
        Player.OnLevelWin(increaseLevel: !isEndlessLoop, inEndlessLoop: isEndlessLoop, returnLife: !m_LevelIsFree);
        if (diff != Level.DIFFICULTY.NORMAL)
        {
            double increase = diff == Level.DIFFICULTY.SUPER_DIFFICULT
                ? setup.m_DifficultySuperHardLevelsOffsetIncreaseOnWin
                : setup.m_DifficultyHardLevelsOffsetIncreaseOnWin;
            Player.m_HardLevelsOffset = Player.m_HardLevelsOffset < 0
                ? 0
                : Math.Min(setup.m_MaxDifficulty - setup.m_DefaultDifficulty, Player.m_HardLevelsOffset + increase);
        }

        m_PlayerLocalState.m_LevelToLoad = -1;
        m_PlayerLocalState.m_WonLastGame = true;
        m_PlayerLocalState.m_CoinsLastGame = AmountOf(reward, Global.CURRENCY_TYPE.SOFT) + extraGold;
        m_PlayerLocalState.m_CustomizationCurrencyLastGame = AmountOf(reward, Global.CURRENCY_TYPE.CUSTOMIZATION);
        m_PlayerLocalState.m_WealthLastGame = AmountOf(reward, Global.CURRENCY_TYPE.WEALTH);

        Player.AddSoftCurrency(extraGold);
        CloseLevel();
    }

    /// <summary>Records a lost level. After enough losses in a row, the next levels of the same difficulty get easier.</summary>
    public void OnLevelLose(Level.DIFFICULTY diff, Global.ABTestingIDs abId)
    {
        m_PlayerLocalState.m_WonLastGame = false;
        m_PlayerLocalState.m_CoinsLastGame = 0;
        m_PlayerLocalState.m_CustomizationCurrencyLastGame = 0;
        m_PlayerLocalState.m_WealthLastGame = 0;
        CloseLevel();
        Player.OnLevelLose();

        var setup = GetDifficultySetup(abId);
        if (Player.m_Streak > -setup.m_LoseStreakDifficultyThreshold) return;

        switch (diff)
        {
            case Level.DIFFICULTY.SUPER_DIFFICULT:
                LowerHardLevelsOffset(
                    setup.m_DifficultySuperHardLevelsOffsetDecreaseOnLose,
                    setup.m_DifficultySuperHardLevelsOffsetDecreaseOnLoseBelow0);
                break;
            case Level.DIFFICULTY.DIFFICULT:
                LowerHardLevelsOffset(
                    setup.m_DifficultyHardLevelsOffsetDecreaseOnLose,
                    setup.m_DifficultyHardLevelsOffsetDecreaseOnLoseBelow0);
                break;
            default:
                Player.m_GameDifficulty = Math.Max(setup.m_MinDifficulty, Player.m_GameDifficulty - setup.m_DifficultyDecreaseOnLose);
                break;
        }

        // Above zero the offset falls fast but stops there; below zero it falls slowly, down to the lowest difficulty.
        void LowerHardLevelsOffset(double above0, double below0) => Player.m_HardLevelsOffset = Player.m_HardLevelsOffset > 0
            ? Math.Max(0, Player.m_HardLevelsOffset - above0)
            : Math.Max(-(setup.m_DefaultDifficulty - setup.m_MinDifficulty), Player.m_HardLevelsOffset - below0);
    }

    private void CloseLevel()
    {
        m_PlayerLocalState.m_ComingBackFromMatch = true;
        m_CurrentGame = null;
        Player.m_Playing = false;
    }

    private Board.DifficultySetup GetDifficultySetup(Global.ABTestingIDs abId) => m_GameConstants?.GetDifficultySetup(abId) ?? new();

    /// <summary>The gold that the player earned on the board.</summary>
    private static int GoldOf(Simulator.GameplayStats stats) => stats.m_CoinsBroken + stats.m_ActionsGold + stats.m_EndOfLevelGold;

    private static int AmountOf(PurchaseDef? reward, Global.CURRENCY_TYPE currency) =>
        reward?.GetItem(Global.ITEM_TYPE.CURRENCY, (int)currency)?.m_Amount ?? 0;
}
