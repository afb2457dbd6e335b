using Starveil.Tutorials;

namespace Starveil.Menus;

/// <summary>Shows new players the way home from the other sections.</summary>
public sealed partial class MenusScreenManager
{
    private const int FirstLevelWithoutHint = 11;
    private const float SecondsBeforeHint = 5;

    private Routine? m_HomeButtonHint;

    private TutorialHandHandler HomeButtonHand => m_BottomHomeBar.m_HomeButtonHand;

    private void SetupHomeButtonHint(MenuSection section)
    {
        m_HomeButtonHint?.Stop();
        m_HomeButtonHint = null;
        HomeButtonHand.Hide();
        if (section != MenuSection.HOME && GameUtils.PlayerData.m_Level < FirstLevelWithoutHint)
            m_HomeButtonHint = StartRoutine(HomeButtonHintRoutine());
    }

    /// <summary>Points at the home button when the player has not done anything for a while.</summary>
    private IEnumerator HomeButtonHintRoutine()
    {
        var (input, tutorials) = (World.Input, Managers.m_TutorialManager);
        for (var idle = 0f; idle < SecondsBeforeHint;)
        {
            yield return null;
            // The home button is hidden while the player looks at a jewel.
            var isBusy = input.IsAnythingHeld || input.WasAnythingPressed || tutorials.InProgress || m_CurrentSection == MenuSection.HOME
                || !m_BottomHomeBar.Active || Popups.GetCurrentPopup() != null;
            idle = isBusy ? 0 : idle + World.Clock.DeltaTime;
        }
        while (true)
        {
            yield return Wait.Until(() => !tutorials.InProgress);
            HomeButtonHand.ShowHandClickingTargetStaticPosition();
            yield return Wait.Until(() => tutorials.InProgress);
            HomeButtonHand.Hide();
        }
    }
}
