namespace Starveil.Backend.Jewels;

/// <summary>What players have to do to get the jewels that can't be crafted. The pages of these jewels describe it.</summary>
internal static class Deeds
{
    private static readonly (int Jewel, Predicate<PlayerChange> IsDone)[] All =
    [
        (25, HasFinishedBench),
        (26, change => change.Document.GetTotalWealth() >= 200_000),
        (27, change => change.Notes.WindowsWon >= 3),
        (32, change => change.Likes >= 300),
        (33, change => change.Document.GetTotalWealth() >= 100_000),
        (34, change => change.Document.m_Streak >= 25),
    ];

    /// <summary>Gives the player every jewel that they have earned but never had.</summary>
    public static void Reward(PlayerChange change)
    {
        foreach (var (jewel, isDone) in All)
            if (isDone(change)) MarketJewels.Give(change, jewel);
    }

    private static bool HasFinishedBench(PlayerChange change)
    {
        var finished = change.Document.m_Jewels.Where(jewel => jewel.IsCompleted()).Select(jewel => jewel.defId).ToHashSet();
        return GameContent.Definitions.m_Jewels.Values.Where(jewel => jewel.m_IsProgression).All(jewel => finished.Contains(jewel.m_Id));
    }
}
