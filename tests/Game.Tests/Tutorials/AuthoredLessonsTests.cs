/*
 * Checks the lesson tables themselves: the moves that level lessons show, the levels marked as
 * teaching something, and the length of the texts in each language. The moves are played on a bare
 * simulation without a program around it, while the texts are measured against the room of the
 * speech box. The chosen language is shared by the whole process, so a theory case sets it and
 * Dispose puts it back to 0. The saved pictures are for people to look at; no assertion reads
 * them.
 */
using System.Numerics;
using Starveil.Characters;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.Game.Tests.Tutorials;

/// <summary>What authors of levels, texts and lessons can break without noticing.</summary>
public sealed class AuthoredLessonsTests : IDisposable
{
    public static TheoryData<int> EveryLanguage => [.. Enumerable.Range(0, Languages.All.Count)];

    public void Dispose() => Localization.CurrentLanguage = 0;

    [Fact]
    public void TheShownMovesCanBeMadeInEveryAttempt()
    {
        var content = RulesContent.Read(ContentFiles.Folder);
        // Lessons that start unforced or with a power-up are left out, because MakeShownMoves can
        // only switch and click cells.
        foreach (var lesson in LevelLessons.All.Where(lesson => lesson.m_Steps[0] is { IsForced: true, m_ForcePowerUpUse: false }))
            for (var attempt = 0; attempt < 6; attempt++) MakeShownMoves(content, lesson, attempt);
    }

    [Fact]
    public void EveryLevelThatTeachesSomethingHasALesson()
    {
        var levels = Directory.GetFiles(Path.Combine(ContentFiles.Folder, "levels"), "*.txt", SearchOption.AllDirectories);
        var teaching = from file in levels
                       where File.ReadAllText(file).Contains("# Teaches:")
                       select int.Parse(Path.GetFileNameWithoutExtension(file));
        // What Except leaves are levels marked in their file but missing from the table, so a
        // failure names them. A lesson for an unmarked level passes.
        Assert.Empty(teaching.Except(LevelLessons.All.Select(lesson => lesson.m_Level)));
    }

    /// <summary>Letters that have to shrink below this size are hard to read on a phone.</summary>
    [Theory]
    [MemberData(nameof(EveryLanguage))]
    public void TextsOfLessonsFitIntoTheSpeechBoxInEveryLanguage(int language)
    {
        const float smallest = 30;
        Localization.CurrentLanguage = language;
        List<TutorialStep> steps = [.. MenuLessons.All.SelectMany(lesson => lesson.m_Steps)
            .Concat<TutorialStep>(LevelLessons.All.SelectMany(lesson => lesson.m_Steps))
            .Where(step => step.m_TextConfiguration != TutorialStep.TextConfiguration.HIDE)];
        foreach (var id in steps.Select(step => step.m_TextTID))
        {
            // Width is limited and height isn't, so the text wraps at size 30 and its full height
            // can be compared with the room.
            var text = new TextBlock(TextFormatter.Translate(id), TypeScale.Body with { Size = smallest })
                .Within(new Vector2(TutorialTextHandler.Room.X, float.PositiveInfinity));
            Assert.True(text.Size.Y <= TutorialTextHandler.Room.Y, $"{id} takes {text.LineCount} lines in {Languages.All[language].Code}.");
        }
        SaveLongest(steps, $"speech-{Languages.All[language].Code}");
    }

    /// <summary>Keeps a picture of those who say most.</summary>
    private static void SaveLongest(List<TutorialStep> steps, string name)
    {
        using var host = new HeadlessHost();
        var screen = host.Root.Add(new Canvas());
        screen.Add(new Artwork(canvas => canvas.Quiet()));
        // Zip stops at the shorter list: each place after the first gets one text, beginning with
        // the longest.
        foreach (var (place, step) in Enum.GetValues<TutorialStep.TextConfiguration>().Skip(1)
            .Zip(steps.OrderByDescending(step => TextFormatter.Translate(step.m_TextTID).Length)))
        {
            SpeakingFigure.Paint($"{step.m_DialogueImage}")!.Wait();
            screen.Add(new TutorialTextHandler()).Show(place, TextFormatter.Translate(step.m_TextTID), step.m_DialogueImage);
        }
        host.Advance(0.5);
        Pictures.Save(host, name);
    }

    private static void MakeShownMoves(ServerDatabase content, TutorialConfigGameplay lesson, int attempt)
    {
        var rules = new GameLogicManager(content);
        var player = new PlayerData();
        player.ResetToDefault(0);
        (player.m_Level, player.m_Seed) = (lesson.m_Level, attempt);
        rules.SetPlayerData(player, null, null, saveLocal: false);
        var game = rules.StartSimulation([], player.abSelection).game!;
        List<Board.PossibleMatchData> moves = [];
        // The handler replaces the list each time, so it holds the matches announced last. It has
        // to be attached before the first Settle.
        game.m_Board.OnPossibleMovesGenerated += found => moves = [.. found];
        var hand = new GameAI(game, default, new Random(1));
        hand.Settle();
        foreach (var (i, step) in lesson.m_Steps.Where(step => step.IsForced).Index())
        {
            // For a step with a single cell, both are the same cell.
            var (from, to) = (step.m_ForcedCells[0], step.m_ForcedCells[^1]);
            // A booster at the start needs no match. Otherwise the pair must be listed in this
            // very direction.
            var isPossible = game.m_Board.GetSwitchTopPieceAt(from.x, from.y) is Booster
                || moves.Exists(move => move.m_Piece1.m_TilePosition == from && move.m_Piece2.m_TilePosition == to);
            Assert.True(isPossible, $"In attempt {attempt} of level {lesson.m_Level} nobody can make the move of step {i}.");
            if (step.m_ForceSwitch) game.Switch(from, to);
            else game.Click(from);
            hand.Settle();
        }
    }
}
