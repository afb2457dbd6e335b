/*
 * Checks the popup of daily tasks on a headless menu screen. The constructor raises the player to
 * the unlocking level, has the game create its daily quests and then replaces their states with
 * four known ones, so each test starts from the same progress. The tests change that progress
 * through the shared player data, open the popup with the real popup manager and read the slots
 * that are active. Time passes only when a test advances the host.
 */
using Starveil.Economy;
using Starveil.Ui;
using static Starveil.Game.Tests.Economy.RewardsScreen;
using static Starveil.Rules.QuestDef;

namespace Starveil.Game.Tests.Economy;

/// <summary>The popup of the daily tasks tells how far the player is, and goes when their day is over.</summary>
public sealed class DailyTasksTests : IDisposable
{
    private readonly RewardsScreen m_Screen = new();

    public DailyTasksTests()
    {
        Player.m_Level = Global.DAILY_TASKS_UNLOCK;
        GameUtils.GameLogic.CheckNewDailyQuests();
        // Not in the order of the catalogue, and one that it does not know any more.
        string[] tasks = ["q_win3", "q_forgotten", "q_drones", "q_coins"];
        // Each task starts at 3. The id q_forgotten has no definition to show, so four states give
        // three slots, in the order of this list.
        Progress.m_Quests!.m_QStates = [.. tasks.Select(id => new PlayerData.QuestState { m_Id = id, m_CurrentValue = 3 })];
        Progress.m_CurrentPoints = 30;
    }

    private static PlayerData.PlayerQuestsProgress Progress => Player.m_UserQuests[$"{QUEST_TIME.DAILY}"];

    public void Dispose() => m_Screen.Dispose();

    [Fact]
    public void ThePopupShowsTheProgressOfEachTask()
    {
        Open();
        Assert.Equal(["Win 3 levels", "Make 20 drones: match four in a square", "Earn 150 coins in levels"],
            Shown<DailyTaskSlotHandler>().Select(FirstText));
        Assert.True(m_Screen.Host.Shows("3/20") && m_Screen.Host.Shows("3/150") && m_Screen.Host.Shows("30/60"));
        Assert.False(m_Screen.Host.Shows(EconomyTexts.AllTasksDone));
        Assert.Equal(3, m_Screen.ShownRewards().Count());
        m_Screen.Popups.PopPopup(skipAnimation: true);

        // 150 reaches the highest of the targets (3, 20 and 150), so each task is done and its
        // slot must go.
        foreach (var state in Progress.m_Quests!.m_QStates) state.m_CurrentValue = 150;
        Open();
        Assert.Empty(Shown<DailyTaskSlotHandler>());
        Assert.True(m_Screen.Host.Shows(EconomyTexts.AllTasksDone));
    }

    [Fact]
    public void ThePopupClosesWhenItsTasksExpire()
    {
        // Three seconds of the day are left: the popup is still open after 2 seconds and gone
        // after 5.
        Progress.m_Quests!.m_StartDate = GameClock.UtcNow.AddDays(-1).AddSeconds(3);
        Open();
        m_Screen.Host.Advance(2);
        Assert.True(m_Screen.Popups.HasAnyPopup());
        m_Screen.Host.Advance(3);
        Assert.False(m_Screen.Popups.HasAnyPopup());
    }

    private void Open()
    {
        m_Screen.Popups.PushPopup(PopupManager.PopupType.DAILY_QUESTS_POPUP, skipAnimation: true);
        m_Screen.Host.RunFrames(2);
    }

    /// <summary>
    /// Slots can stay in the tree while inactive, so they are filtered by IsActive.
    /// </summary>
    private IEnumerable<T> Shown<T>() where T : Element =>
        m_Screen.Popups.GetCurrentPopup()!.Owner.GetComponentsInChildren<T>().Where(element => element.IsActive);

    private static string? FirstText(Element element) => element.GetComponentInChildren<Label>()!.ShownText;
}
