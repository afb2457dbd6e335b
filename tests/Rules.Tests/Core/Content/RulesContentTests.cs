namespace Starveil.Rules.Tests;

public sealed class RulesContentTests
{
    [Fact]
    public void Loads()
    {
        var db = RulesContent.Read(Path.Combine(AppContext.BaseDirectory, "content"));
        Assert.Equal(8, db.m_JewelSets.Count);
    }
}
