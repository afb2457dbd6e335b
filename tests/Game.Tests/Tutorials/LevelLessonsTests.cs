/*
 * Plays the lessons of levels through a LevelStage, which enters a level and gives access to its
 * board, popups and pointer. The main theory waits for the hand at each forced step, tries other
 * moves, and then makes the shown one through Follow; after the last step, a normal move must
 * count again. Further tests cover the introduction of new pieces, lessons cut off by leaving the
 * level, and a lesson whose tool can't be used.
 */
using System.Numerics;
using Starveil.Game.Tests.LevelPlay;
using Starveil.LevelPlay;
using Starveil.Menus;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.Game.Tests.Tutorials;

/// <summary>The lessons of levels, on the real boards.</summary>
public sealed class LevelLessonsTests : IDisposable
{
    private readonly LevelStage m_Stage = new();

    /// <summary>
    /// The stage is created before this body runs, so this setting comes last and holds.
    /// </summary>
    public LevelLessonsTests() => GameUtils.AreTutorialsSkipped = false;

    private static TutorialManager Tutorials => PersistentManagers.Instance.m_TutorialManager;

    private TutorialHandHandler Hand => m_Stage.Host.Get<Canvas>("Lesson").GetComponentInChildren<TutorialHandHandler>()!;

    public void Dispose() => m_Stage.Dispose();

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(8)]
    [InlineData(9)]
    [InlineData(14)]
    [InlineData(17)]
    [InlineData(18)]
    [InlineData(19)]
    public void LessonsAllowOnlyTheShownMovesUntilTheyEnd(int level)
    {
        m_Stage.EnterLevel(level);
        // Some tools come with a present.
        m_Stage.Host.Advance(4);
        m_Stage.Popups.PopAllPopups();
        // From here on, i counts forced steps only, not the places in the lesson's own list.
        var steps = LevelLessons.All.Find(lesson => lesson.m_Level == level)!.m_Steps.Where(step => step.IsForced).ToList();
        for (var i = 0; i < steps.Count; i++)
        {
            m_Stage.Host.RunUntil(() => Hand.IsActive);
            m_Stage.Host.Advance(0.4);
            Pictures.Save(m_Stage.Host, $"lesson-{level}-{i}");
            var shown = steps[i].m_ForcedCells;
            // Tries the moves that start anywhere but at the first shown cell, and all of them if
            // the step shows no cells. ToList takes a copy, as the driver may renew its list
            // meanwhile.
            foreach (var move in m_Stage.Driver.m_PossibleMoves!.Where(move => shown.Count == 0 || move.m_Piece1.m_TilePosition != shown[0]).ToList())
                m_Stage.Driver.ApplyBotAction(new GameAI.GameAction(move, 0));
            // An accepted move would have set pieces in motion, so a board at rest shows that they
            // were refused.
            Assert.True(m_Stage.Simulator.IsBoardStable());
            Follow(steps[i], $"lesson-{level}-{i}-used");
            m_Stage.Settle();
        }
        m_Stage.Host.Advance(1);
        Pictures.Save(m_Stage.Host, $"lesson-{level}-last");
        m_Stage.Host.Tap(new Vector2(540, 1500));
        m_Stage.Host.Advance(0.5);
        Assert.False(Tutorials.InProgress);
        Assert.False(Hand.IsActive);
        // The same kind of bot action that was refused during the lesson must now add exactly one
        // move.
        var before = m_Stage.Simulator.m_Board.m_MovesMade;
        m_Stage.Driver.ApplyBotAction(new GameAI.GameAction(m_Stage.Driver.m_PossibleMoves![0], 0));
        m_Stage.Settle();
        Assert.Equal(before + 1, m_Stage.Simulator.m_Board.m_MovesMade);
    }

    [Fact]
    public void EveryNewPieceIsOnItsBoardAndIsIntroduced()
    {
        foreach (var lesson in LevelLessons.All.Where(lesson => lesson.m_ShowAsNew))
        {
            m_Stage.EnterLevel(lesson.m_Level);
            m_Stage.Host.Advance(4);
            Assert.True(Tutorials.InProgress, $"Level {lesson.m_Level} does not introduce anything.");
            if (lesson.m_Level is 6 or 16 or 92) Pictures.Save(m_Stage.Host, $"lesson-{lesson.m_Level}");
            // A single tap has to end the introduction, or the lesson would still run when the
            // next level is entered.
            m_Stage.Host.Tap(new Vector2(540, 1500));
            m_Stage.Host.Advance(0.2);
            Assert.False(Tutorials.InProgress, $"Level {lesson.m_Level} goes on introducing.");
        }
    }

    [Fact]
    public void ALessonEndsWithItsLevelAndStartsAgainWithTheNextAttempt()
    {
        m_Stage.EnterLevel(3);
        m_Stage.Host.RunUntil(() => Hand.IsActive);
        GameMenusManager.Instance.GoToMenus();
        m_Stage.Host.RunUntil(() => GameMenusManager.Instance.IsInMenus);
        Assert.Equal((false, false), (Tutorials.InProgress, Hand.IsActive));
        m_Stage.EnterLevel(3);
        m_Stage.Host.RunUntil(() => Hand.IsActive);
        // Goes straight from the running lesson of level 3 to another level, where a hand left
        // behind would show.
        m_Stage.EnterLevel(12);
        m_Stage.Host.Advance(4);
        Assert.Equal((false, false), (Tutorials.InProgress, Hand.IsActive));
    }

    /// <summary>When designers change a board, they may forget the lesson that refers to it.</summary>
    [Fact]
    public void ALessonEndsIfItsToolCannotBeUsed()
    {
        var lessons = GameUtils.DataManager.GetTutorialData().m_GameplayTutorials;
        var besideTheBoard = new Vector2Int(0, 0);
        // At the front of the list, a search from the start meets this lesson before the level's
        // own.
        lessons.Insert(0, new()
        {
            m_Level = 8,
            m_Steps = [new() { m_ForcedPowerUp = PowerUp.POWERUP_TYPE.SINGLE, m_ForcedCells = [besideTheBoard] }],
        });
        try
        {
            m_Stage.EnterLevel(8);
            Assert.True(Tutorials.InProgress);
            m_Stage.Host.Advance(4);
            m_Stage.Popups.PopAllPopups();
            m_Stage.Host.Advance(2);
            // The lesson doesn't mention cell (4, 4). That it can be switched shows that the board
            // is free again.
            Assert.Equal((false, true), (Tutorials.InProgress, Tutorials.IsCellSwitchable(4, 4)));
        }
        finally
        {
            // Runs even if an assertion fails, so that the made-up lesson doesn't stay in the
            // list. It is still at index 0.
            lessons.RemoveAt(0);
        }
    }

    private void Follow(GameplayTutorialStep step, string picture)
    {
        var cells = step.m_ForcedCells.Select(cell => m_Stage.PlaceOf(cell.x, cell.y)).ToList();
        // Drag expects a way and not a target: from (100, 300) to (220, 300) it is (120, 0).
        if (step.m_ForceSwitch) m_Stage.Host.Drag(cells[0], cells[1] - cells[0]);
        else if (step.m_ForceClickCell) m_Stage.Host.Tap(cells[0]);
        else
        {
            // Whoever puts the power-up away is led to it again.
            m_Stage.Host.Tap($"{step.m_ForcedPowerUp}");
            m_Stage.Host.Advance(0.5);
            m_Stage.Gameplay.m_PowerUpsManager.UnsetActivePowerUp();
            m_Stage.Host.Advance(0.5);
            m_Stage.Host.Tap($"{step.m_ForcedPowerUp}");
            m_Stage.Host.Advance(0.5);
            Pictures.Save(m_Stage.Host, picture);
            // A power-up step without cells is the shuffle, which is set off by its own button and
            // not on the board.
            if (cells.Count > 0) m_Stage.Host.Tap(cells[0]);
            else m_Stage.Host.Tap(LocalizedTexts.ShuffleButton);
            m_Stage.Host.Advance(3);
        }
    }
}
