/*
 * Drives a hold, a ticket source and an item pool through their whole life, one test for each. The
 * tests share no state, and each builds its own object.
 */
namespace Starveil.Engine.Tests.Util;

public sealed class UtilTests
{
    [Fact]
    public void AHoldLastsUntilItsLastLeaseEnds()
    {
        var hold = new Hold();
        var changes = new List<bool>();
        hold.Changed += () => changes.Add(hold.IsHeld);

        var (first, second) = (hold.Take("popup"), hold.Take("loading"));
        first.Dispose();
        // The repeated Dispose of the same lease must count for nothing. If it released again, the
        // hold would end here although "loading" is still out.
        first.Dispose();
        Assert.True(hold.IsHeld);
        Assert.Equal(["loading"], hold.Holders);
        second.Dispose();
        Assert.False(hold.IsHeld);
        Assert.Equal([true, false], changes);
    }

    [Fact]
    public void OnlyTheNewestTicketIsValid()
    {
        var picture = new LatestOnly();
        var old = picture.Next();
        Assert.True(old.IsLatest);
        var latest = picture.Next();
        Assert.Equal((false, true), (old.IsLatest, latest.IsLatest));
        picture.Cancel();
        Assert.False(latest.IsLatest);
        // A ticket that no LatestOnly handed out is invalid too.
        Assert.False(default(LatestOnly.Ticket).IsLatest);
    }

    [Fact]
    public void APoolReusesItemsAndDestroysTheSurplus()
    {
        var log = new List<string>();
        var made = 0;
        var pool = new Pool<string>(
            () => $"item{++made}", item => log.Add($"get {item}"), item => log.Add($"release {item}"), item => log.Add($"destroy {item}"),
            maxIdle: 2);

        string[] taken = [pool.Get(), pool.Get(), pool.Get()];
        foreach (var item in taken) pool.Release(item);
        // With maxIdle 2, the third item to come back is released first and then destroyed.
        Assert.Equal(["release item3", "destroy item3"], log.TakeLast(2));
        Assert.Throws<InvalidOperationException>(() => pool.Release(taken[0]));
        Assert.Equal(2, pool.IdleCount);

        // The item returned last is handed out first, so item2 leaves and Clear finds item1 alone.
        Assert.Same(taken[1], pool.Get());
        pool.Clear();
        Assert.Equal("destroy item1", log[^1]);
        pool.Release(taken[1]);
        Assert.Same(taken[1], pool.Get());
        Assert.Equal(3, made);
    }
}
