namespace Starveil.Backend.Progress;

/// <summary>The amounts in a document that a cheat would want to raise, always in the same order.</summary>
internal static class Balances
{
    public static List<int> Of(PlayerData player) =>
    [
        player.m_Level,
        player.m_RealSoftCurrency,
        player.m_RealHardCurrency,
        player.m_RealCustomizationCurrency,
        player.m_RealAITickets,
        .. player.m_PreBoosters,
        .. player.m_PowerUps,
    ];

    /// <summary>
    /// Returns what requests have taken from the balances without the game knowing yet: the earlier amounts, plus what this change has taken.
    /// </summary>
    public static List<int> Owe(List<int> owed, List<int> before, List<int> after) =>
        [.. before.Zip(after, (had, has) => Math.Max(0, had - has)).Select((taken, index) => owed.ElementAtOrDefault(index) + taken)];
}
