using Starveil.App;
using Starveil.Menus;
using Starveil.Tutorials;

namespace Starveil.Game.Tests.Tutorials;

/// <summary>Players who end the program in the middle of a lesson.</summary>
public sealed class InterruptedLessonsTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly Pupil m_Pupil;

    public InterruptedLessonsTests()
    {
        m_Pupil = new Pupil(m_App);
        GameUtils.AreTutorialsSkipped = false;
    }

    private TutorialManager Tutorials => m_App.Managers.m_TutorialManager;

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void WhoeverLeavesAtAnyStepLosesNothingAndCanGoOn()
    {
        const int steps = 5;
        for (var step = 0; step <= steps; step++)
        {
            m_App.BeginWithSave(player => (player.m_Level, player.m_RealHardCurrency) = (2, 1));
            m_App.WaitFor(() => Tutorials.InProgress);
            for (var i = 0; i < step; i++)
            {
                m_Pupil.Look();
                m_Pupil.DoWhatIsShown();
            }
            m_App.Restart(TimeSpan.FromMinutes(1));
            m_App.Begin();
            m_App.WaitFor(() => Tutorials.InProgress || !GameMenusManager.Instance.IsHandlingMenusOnShowScene);
            if (Tutorials.InProgress) m_Pupil.Follow($"menus-9-again-{step}");
            m_Pupil.AssertFree();
            var player = GameUtils.PlayerData;
            Assert.Equal((0, 1, true), (player.GetCurrentHardCurrency(), player.m_Jewels[0].steps.Count, player.GetMenusTutorialFlag(9)));
            m_App.Restart(TimeSpan.FromMinutes(1));
        }
    }
}
