using Group = Starveil.Rules.Global.ABTestingIDs;

namespace Starveil.Rules;

/// <summary>The test groups into which new players are drawn, each with its weight: content/catalogue/groups.txt.</summary>
public static class TestGroups
{
    public static OrderedDictionary<Group, int> Read(string contentFolder)
    {
        var groups = new OrderedDictionary<Group, int>();
        foreach (var line in ContentLine.ReadWhole(Path.Combine(contentFolder, "catalogue", "groups.txt")))
        {
            line.Expect("group");
            ReadGroup(line, groups);
        }
        return groups;
    }

    /// <summary>Reads a test group and its weight, which follow the word "group".</summary>
    public static void ReadGroup(ContentLine line, OrderedDictionary<Group, int> groups) =>
        groups[line.Name<Group>("a test group")] = line.Whole("its weight");

    public static Group Draw(OrderedDictionary<Group, int> groups, Random random)
    {
        var total = groups.Values.Sum();
        var drawn = total > 0 ? random.Next(total) : 0;
        foreach (var (group, weight) in groups)
        {
            if (drawn < weight) return group;
            drawn -= weight;
        }
        return Group.DEFAULT;
    }
}
