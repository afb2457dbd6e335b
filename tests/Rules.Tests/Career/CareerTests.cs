/*
 * Runs whole simulated careers and checks their results: the average pace of twelve players, one
 * career up to the last jewel, and the replay of a month's journal. PlayUntil drives the first two
 * day by day and fails when a player gets stuck; the third counts days itself and plays real
 * boards. Each Career puts its own clock into the static GameClock, so careers must be played one
 * after another and never interleaved. Fixed seeds keep the draws the same from run to run.
 */
namespace Starveil.Rules.Tests;

/// <summary>Plays the game's own content from the first level on, and holds its economy to the plan.</summary>
public sealed class CareerTests(ITestOutputHelper output)
{
    /// <summary>
    /// Turns counts into indexes of Finished: the first set is complete with entry 4, the second
    /// with entry 9.
    /// </summary>
    private const int JewelsOfASet = 5;
    /// <summary>
    /// The numbers 0 to 11 serve as seeds, and each seed also moves the start by as many days.
    /// </summary>
    private const int Players = 12;

    /// <summary>The output shows the whole pace: look at it after changing prices or rewards.</summary>
    [Theory]
    [InlineData("average", 8, 0, 3, 8, 16, 16)]
    [InlineData("light", 4, 0, 6, 15, 31, 17)]
    [InlineData("eager", 20, 0, 2, 4, 7, 16)]
    [InlineData("struggling", 8, -0.15, 4, 9, 18, 17)]
    public void PlayersProgressAtThePlannedPace(
        string who, int levelsPerDay, double skill, int dayOfFirstSet, int dayOfSecondSet, int dayOfLevel100, int jewelsByThen)
    {
        // Select creates a career and plays it to its end before it creates the next, which the
        // shared clock requires. Going beyond level 100 makes sure that the milestone for 100
        // exists.
        List<Career> careers =
        [
            .. Enumerable.Range(0, Players).Select(day => PlayUntil(new Career(new Habits(levelsPerDay, skill), day), c => c.Player.m_Level > 100)),
        ];

        output.WriteLine($"{who} player, {levelsPerDay} levels a day\nlevel   day  diamonds  jewels   coins  Lustre   wealth");
        // Starts at 2 because a milestone is noted on a rise in level, so level 1 has none.
        foreach (int level in new[] { 2, 4, 10, 17, 24, 33, 42, 55, 71, 90, 100 })
        {
            var at = At(level);
            output.WriteLine($"{level,5}{at.Day,6:f1}{at.Diamonds,10:f0}{at.Jewels,8:f1}{at.Coins,8:f0}{at.Lustre,8:f0}{at.Wealth,9:f0}");
        }

        Assert.Equal(1, At(4).Jewels);
        // AssertNear widens the plan by a tenth and by one: a planned 3 admits 1.7 to 4.3, and a
        // planned 16 admits 13.4 to 18.6.
        AssertNear(dayOfFirstSet, careers.Average(career => career.Finished[JewelsOfASet - 1].Day));
        AssertNear(dayOfSecondSet, careers.Average(career => career.Finished[(2 * JewelsOfASet) - 1].Day));
        AssertNear(dayOfLevel100, At(100).Day);
        AssertNear(jewelsByThen, At(100).Jewels);
        // Counts over all twelve careers together, so a single failed purchase of moves is
        // tolerated.
        Assert.InRange(careers.Sum(career => career.TimesWithoutMoney), 0, 1);

        // Find gives null for a level that no milestone has, and Mean would then throw; the levels
        // asked for must have been reached by all careers.
        Milestone At(int level) => Mean([.. careers.Select(career => career.Milestones.Find(milestone => milestone.Level == level)!)]);
    }

    [Fact]
    public void PlayersCanFinishAllJewelSetsAndClaimTheRewardsOnTheWay()
    {
        var career = PlayUntil(new Career(new Habits(20, 0), seed: 0), career => !career.Logic.JewelHasMoreSteps(career.Player.m_CurrentJewel!));

        var sets = GameContent.Definitions.m_JewelSets;
        var progression = sets.SelectMany(set => set.m_JewelDefs).Where(jewel => jewel.m_IsProgression).ToList();
        output.WriteLine($"The last of {progression.Count} jewels is finished on day {career.Day}.");
        // Compares sequences, so the jewels must be finished in the order of the content, each
        // once.
        Assert.Equal(progression.Select(jewel => jewel.m_Id), career.Finished.Select(jewel => jewel.Jewel));
        Assert.All(progression, jewel => Assert.Contains(jewel.m_JewelCompletionReward, career.Claimed));

        var steps = GameContent.Definitions.m_GenericEvents.SelectMany(tasks => tasks.m_MainProgression!);
        Assert.All(steps, step => Assert.Contains(step.f.m_Id, career.Claimed));
        Assert.All(GameContent.Definitions.m_PlayerQuestsGroups[0].s.m_Reward, step => Assert.Contains(step.f.m_Id, career.Claimed));
        // Allows for a few days without a counted reward: a career that ends on day 60 must have
        // between 55 and 59.
        Assert.Equal(career.Day - 3, career.Player.dailyRewardAmount, tolerance: 2);
        Assert.InRange(career.Player.m_LastWealthRewardClaimed, 150_000, int.MaxValue);

        // Wealth is always the value of the jewels plus what was granted directly.
        var jewels = career.Player.m_Jewels.Sum(jewel => career.Logic.GetJewelCurrentValue(jewel.GetAssetId()));
        Assert.Equal(jewels + career.Player.m_PlayerExtraWealth, career.Player.GetTotalWealth());
    }

    /// <summary>Every change is in the journal: replaying it gives the same balances.</summary>
    [Theory]
    [InlineData("light", 1)]
    [InlineData("average", 2)]
    [InlineData("eager", 4)]
    public void ReplayingTheJournalOfAMonthGivesTheSameBalances(string who, int levelsPerDay)
    {
        // Day starts at 1 and PlayDay moves it on by one, so the loop plays thirty days and ends
        // on day 31.
        const int days = 30;
        var career = new Career(new Habits(levelsPerDay, 0), seed: 0, isAlone: true);
        while (career.Day <= days) career.PlayDay();
        var player = career.Player;
        output.WriteLine($"{who} player: level {player.m_Level}, {career.Finished.Count} jewels, "
            + $"{player.m_PendingEventsToValidate!.Count} entries, {Describe(player)}");

        // This career never plays a day; it lends a fresh player and rules to the replay. It also
        // takes over GameClock, so it must be created after the other one has finished playing.
        var server = new Career(new Habits(0, 0), seed: 0, isAlone: true);
        var result = JournalReplay.Run(server.Logic, player.m_PendingEventsToValidate);
        Assert.Null(result.Refusal);
        // Both players are described anew here, under the same clock, because the number of lives
        // depends on the time.
        Assert.Equal(Describe(player), Describe(server.Player));
        // Without a finished jewel the comparison would say little about crafting.
        Assert.InRange(career.Finished.Count, 1, int.MaxValue);

        static string Describe(PlayerData player) =>
            $"{player.m_RealSoftCurrency} coins, {player.m_RealHardCurrency} diamonds, {player.m_RealCustomizationCurrency} Lustre, "
            + $"{player.GetTotalWealth()} wealth, {player.GetCurrentTries()} lives, "
            + $"{player.m_Jewels.Sum(jewel => jewel.GetAmountOfCustomizationsUnlocked())} looks";
    }

    /// <summary>
    /// Checks the limit before each day, so at most 99 days are played. The message tells where the
    /// player stopped.
    /// </summary>
    private static Career PlayUntil(Career career, Func<Career, bool> isDone)
    {
        const int LongestCareer = 100;

        while (!isDone(career))
        {
            Assert.True(career.Day < LongestCareer, $"The player is stuck at level {career.Player.m_Level} with {career.Finished.Count} jewels.");
            career.PlayDay();
        }
        return career;
    }

    /// <summary>A tenth off the plan is chance, and so is a day.</summary>
    private static void AssertNear(double planned, double simulated) => Assert.InRange(simulated, (planned * 0.9) - 1, (planned * 1.1) + 1);

    /// <summary>
    /// Takes the level from the first entry, as all entries belong to the same level. An empty list
    /// would throw.
    /// </summary>
    private static Milestone Mean(List<Milestone> all) => new(all[0].Level, all.Average(at => at.Day), all.Average(at => at.Diamonds),
        all.Average(at => at.Jewels), all.Average(at => at.Coins), all.Average(at => at.Lustre), all.Average(at => at.Wealth));
}
