/*
 * Checks two lookups on hand-built definitions: which daily reward belongs to a number of claimed
 * days, and which item of a purchase matches a type and id.
 */
namespace Starveil.Rules.Tests;

public class DefinitionTests
{
    /// <summary>
    /// Ten initial days come first, then fourteen cyclic days repeat. After 31 claims, 31 - 10 = 21
    /// and 21 % 14 = 7, so cyclic day 7 is next and opens its own week. The weeks of the initial
    /// days are cut at their end: after 9 claims the week holds only days 7, 8 and 9.
    /// </summary>
    [Theory]
    [InlineData(3, "initial 3", "initial 0", 7)]
    [InlineData(9, "initial 9", "initial 7", 3)]
    [InlineData(10, "cyclic 0", "cyclic 0", 7)]
    [InlineData(31, "cyclic 7", "cyclic 7", 7)]
    [InlineData(38, "cyclic 0", "cyclic 0", 7)]
    public void DailyRewardsRepeatInACycleAfterTheInitialRewards(int claimed, string reward, string firstOfWeek, int daysOfWeek)
    {
        var rewards = new DailyRewardsDef { m_InitialRewards = Days(10, "initial"), m_CyclicRewards = Days(14, "cyclic") };

        Assert.Equal(reward, Name(rewards.GetDailyReward(claimed)));
        Assert.Equal(firstOfWeek, Name(rewards.GetDailyRewards(claimed)[0]));
        Assert.Equal(daysOfWeek, rewards.GetDailyRewards(claimed).Count);

        // Each reward hides its origin in its item: the id is the length of the name and the
        // amount is the day, which Name turns back into text.
        static List<DailyRewardsDef.DailyReward> Days(int count, string name) =>
            [
                .. from day in Enumerable.Range(0, count)
                   select new DailyRewardsDef.DailyReward { m_Items = [new(Global.ITEM_TYPE.CURRENCY, name.Length, day)] },
            ];

        static string Name(DailyRewardsDef.DailyReward reward) =>
            $"{(reward.m_Items[0].m_ItemId == "initial".Length ? "initial" : "cyclic")} {reward.m_Items[0].m_Amount}";
    }

    [Fact]
    public void GetItemReturnsTheFirstItemWithATypeAndId()
    {
        const int Soft = (int)Global.CURRENCY_TYPE.SOFT, Hard = (int)Global.CURRENCY_TYPE.HARD;
        var purchase = new PurchaseDef
        {
            m_Items = [new(Global.ITEM_TYPE.CURRENCY, Hard, 5), new(Global.ITEM_TYPE.CURRENCY, Soft, 100), new(Global.ITEM_TYPE.CURRENCY, Soft, 50)],
        };

        // The hard currency item in front is skipped, and the second soft item, worth 50, is not
        // reached.
        Assert.Equal(100, purchase.GetItem(Global.ITEM_TYPE.CURRENCY, Soft)?.m_Amount);
        Assert.Null(purchase.GetItem(Global.ITEM_TYPE.AVATAR, Soft));
        Assert.Null(new PurchaseDef().GetItem(Global.ITEM_TYPE.CURRENCY, Soft));
    }
}
