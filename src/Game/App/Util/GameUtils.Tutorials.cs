using Starveil.Tutorials;

namespace Starveil.App;

public static partial class GameUtils
{
    /// <summary>Whether no tutorial starts. True for automatic players and replays, which could not follow one.</summary>
    public static bool AreTutorialsSkipped { get => field || GameLogic is { IsOwnGameAside: true }; set; }

    /// <summary>Starts the first tutorial of the menus for this trigger that the player has not done yet. False if there is none.</summary>
    /// <param name="markDone">Whether the tutorial counts as done now. Tutorials with a step for that ignore this.</param>
    /// <param name="firstStep">The step to start with, for a player who was interrupted.</param>
    public static bool TryLaunchMenusTutorial(TutorialConfigMenus.TutorialTrigger trigger, bool markDone, int firstStep = 0) =>
        FindMenusTutorial(trigger, DataManager.GetTutorialData(), GetTutorialOverrides(), PlayerData) is var (number, tutorial)
        && Launch(number, tutorial, markDone, firstStep);

    /// <summary>Starts the first tutorial of the menus that is due, unless another one is running. False if none has started.</summary>
    public static bool TryLaunchDueMenusTutorial() => !PersistentManagers.Instance.m_TutorialManager.InProgress
        && FindDueMenusTutorial(DataManager.GetTutorialData(), GetTutorialOverrides(), PlayerData) is var (number, tutorial)
        && Launch(number, tutorial, markDone: true, tutorial.m_FirstStepAtHome);

    /// <summary>Whether a tutorial of the menus is due. It starts as soon as the player is at home.</summary>
    public static bool IsMenusTutorialDue() =>
        !AreTutorialsSkipped && FindDueMenusTutorial(DataManager.GetTutorialData(), GetTutorialOverrides(), PlayerData) != null;

    /// <summary>Whether the player still has to do the menus' tutorial for this trigger. A disabled tutorial counts, too.</summary>
    public static bool HasPendingMenusTutorial(TutorialConfigMenus.TutorialTrigger trigger) =>
        HasPendingMenusTutorial(trigger, DataManager.GetTutorialData(), GetTutorialOverrides(), PlayerData);

    /// <summary>Whether the player's next level has a tutorial that announces something new.</summary>
    public static bool IsNextLevelTutorialShownAsNew()
    {
        var next = GameLogic.GetNextLevels();
        return !next.inEndlessLoop && FindGameplayTutorial(next.playerLevel) is { m_ShowAsNew: true };
    }

    /// <summary>The tutorial of a level for the player's test group.</summary>
    public static TutorialConfigGameplay? FindGameplayTutorial(int level)
    {
        return GetTutorialOverrides()?.m_GameplayTutorials.Find(IsOfLevel) ?? DataManager.GetTutorialData().m_GameplayTutorials.Find(IsOfLevel);

        bool IsOfLevel(TutorialConfigGameplay tutorial) => tutorial.m_Level == level;
    }

    internal static (int Number, TutorialConfigMenus Tutorial)? FindMenusTutorial(
        TutorialConfigMenus.TutorialTrigger trigger, TutorialData data, TutorialDataOverrides? overrides, PlayerData player)
    {
        // A test group's replacement keeps the number of the original tutorial, by which the player's document remembers what is done.
        if (overrides?.m_MenusTutorials.Find(IsStartable) is { } other)
        {
            var place = FindUndone(data, player, tutorial => IsReplacedBy(other, tutorial));
            return place < 0 ? null : (place, other);
        }
        var number = FindUndone(data, player, IsStartable);
        return number < 0 ? null : (number, data.m_MenusTutorials[number]);

        bool IsStartable(TutorialConfigMenus tutorial) => tutorial.m_Trigger == trigger && !tutorial.m_Disable;
    }

    /// <summary>If a test group has a replacement for a tutorial, only the replacement decides when it is due.</summary>
    internal static (int Number, TutorialConfigMenus Tutorial)? FindDueMenusTutorial(
        TutorialData data, TutorialDataOverrides? overrides, PlayerData player)
    {
        var candidates =
            from entry in data.m_MenusTutorials.Select((tutorial, number) => (number, tutorial))
            where !player.GetMenusTutorialFlag(entry.number)
            let other = overrides?.m_MenusTutorials.Find(other => IsReplacedBy(other, entry.tutorial))
            orderby other == null, other == null ? 0 : overrides!.m_MenusTutorials.IndexOf(other)
            select (entry.number, tutorial: other ?? entry.tutorial);
        foreach (var (number, tutorial) in candidates)
            if (tutorial.IsTriggered(player)) return (number, tutorial);
        return null;
    }

    internal static bool HasPendingMenusTutorial(
        TutorialConfigMenus.TutorialTrigger trigger, TutorialData data, TutorialDataOverrides? overrides, PlayerData player)
    {
        var other = overrides?.m_MenusTutorials.Find(tutorial => tutorial.m_Trigger == trigger);
        return FindUndone(data, player, tutorial => other == null ? tutorial.m_Trigger == trigger : IsReplacedBy(other, tutorial)) >= 0;
    }

    /// <summary>Whether a test group sees one tutorial in place of the other. Tutorials without an id are unrelated.</summary>
    private static bool IsReplacedBy(TutorialConfigMenus other, TutorialConfigMenus tutorial) =>
        other.m_UniqueId != TutorialConfigMenus.MenuTutorialId.NONE && other.m_UniqueId == tutorial.m_UniqueId;

    private static bool Launch(int number, TutorialConfigMenus tutorial, bool markDone, int firstStep)
    {
        if (AreTutorialsSkipped) return false;
        if (markDone && !tutorial.m_SaveAfterStep) GameLogic.SetMenusTutorialFlag(number, true);
        PersistentManagers.Instance.m_TutorialManager.LaunchMenusTutorial(number, tutorial, force: false, firstStep);
        return true;
    }

    private static int FindUndone(TutorialData data, PlayerData player, Predicate<TutorialConfigMenus> matches)
    {
        for (var number = 0; number < data.m_MenusTutorials.Count; number++)
            if (!player.GetMenusTutorialFlag(number) && matches(data.m_MenusTutorials[number])) return number;
        return -1;
    }

    private static TutorialDataOverrides? GetTutorialOverrides() => DataManager.GetTutorialDataOverrides(PlayerData.abSelection);
}
