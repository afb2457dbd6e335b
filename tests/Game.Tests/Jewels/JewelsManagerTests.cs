/*
 * Tests the jewels manager on a bench with a chosen number of diamonds, without any screen
 * animating. A crafting step comes in two calls: the one before the animation pays and records it,
 * the one after tells the listeners. The last test plays through the whole progression, making the
 * steps of a jewel until none is left and then moving to the next.
 */
using Starveil.Game.Tests.Home;

namespace Starveil.Game.Tests.Jewels;

/// <summary>The notifications that screens get about the jewel on the bench.</summary>
public sealed class JewelsManagerTests
{
    [Fact]
    public void ListenersAreNotifiedOfACraftingStepAfterItsAnimation()
    {
        using var bench = new Bench(diamonds: 3);
        var (jewels, diary) = (bench.Jewels, new List<string>());
        jewels.m_OnActiveJewelUpgraded += (step, before, now) => diary.Add($"step {step}: {before} to {now}");
        jewels.m_OnCollectionValueChanged += wealth => diary.Add($"wealth {wealth}");
        Assert.True(jewels.ActiveJewelTryCompleteStepBeforeAnimation(0));
        Assert.Equal([0], jewels.GetActiveJewelPreviouslyAvailableStepIds()!);
        Assert.Equal([1], jewels.GetActiveJewelNewlyAvailableTaskIds()!);
        // The step is already made and the next one available, yet listeners hear nothing until
        // the second call. Wealth is then reported before the step.
        Assert.Empty(diary);
        jewels.ActiveJewelTryCompleteStepAfterAnimation(0);
        Assert.Equal([$"wealth {bench.Player.GetTotalWealth()}", "step 0: 250 to 500"], diary);
        // Reading the flag also clears it, so the second read gives false.
        Assert.Equal([true, false], [jewels.GetShouldPerformTaskCompleteAnimation(), jewels.GetShouldPerformTaskCompleteAnimation()]);

        Assert.True(jewels.ActiveJewelTryCompleteStepBeforeAnimation(1));
        // The reward exists only once the last step is made. It stays until it is read with clear
        // set to true, after which it is null.
        Assert.Null(jewels.GetCompletionReward(clear: false));
        Assert.True(jewels.ActiveJewelTryCompleteStepBeforeAnimation(2));
        Assert.False(jewels.ActiveJewelHasMoreSteps());
        Assert.Empty(jewels.GetActiveJewelNewlyAvailableTaskIds()!);
        Assert.NotNull(jewels.GetCompletionReward(clear: true));
        Assert.Null(jewels.GetCompletionReward(clear: true));
    }

    [Fact]
    public void AnUnaffordableCraftingStepChangesNothing()
    {
        using var bench = new Bench(diamonds: 0);
        Assert.False(bench.Jewels.ActiveJewelCanBeUpgraded());
        Assert.False(bench.Jewels.ActiveJewelTryCompleteStepBeforeAnimation(0));
        // A step that can't be paid for is still listed as available, so availability says nothing
        // about the balance.
        Assert.Equal([0], bench.Jewels.GetActiveJewelAvailableStepIds());
        Assert.False(bench.Jewels.GetShouldPerformTaskCompleteAnimation());
    }

    [Fact]
    public void TheNextJewelComesAfterTheLastStepUntilThereIsNoneLeft()
    {
        using var bench = new Bench(diamonds: 0);
        var (jewels, changes) = (bench.Jewels, 0);
        jewels.m_OnActiveJewelChanged += () => changes++;
        Assert.False(jewels.ActiveJewelTryMoveToNext());
        bench.Host.RunFrames();
        Assert.True(bench.Host.Shows("Reach level 4 to unlock the next jewel"));

        var seen = new List<int>();
        do
        {
            seen.Add(jewels.m_ActiveJewelDef.m_JewelDef.m_Id);
            while (jewels.ActiveJewelHasMoreSteps())
            {
                // The balance is set to exactly the cost of the upcoming step, so money never
                // stops the walk through the progression.
                bench.Player.m_RealHardCurrency = jewels.GetActiveJewelUpgradeCost();
                Assert.True(jewels.ActiveJewelTryCompleteStepBeforeAnimation(jewels.GetActiveJewelAvailableStepIds()[0]));
            }
            Assert.Equal(jewels.GetNextProgressionJewelDef() != null, jewels.NextJewelAvailable());
        }
        while (jewels.ActiveJewelTryMoveToNext());
        var progression = bench.Managers.m_OrrinDataManager.GetProgressionSets().SelectMany(set => set.m_JewelDataDefs);
        Assert.Equal(progression.Select(jewel => jewel.m_JewelDef.m_Id), seen);
        // The first jewel was active from the start, and the refused moves at the beginning and at
        // the end must not raise the event. That leaves one change fewer than jewels seen.
        Assert.Equal(seen.Count - 1, changes);
        Assert.Null(jewels.GetNextProgressionJewelDef());
        Assert.True(jewels.JewelIsLastOfSet());
    }
}
