namespace Starveil.Backend.Progress;

/// <summary>What a document holds that somebody could want more of than they have earned, always in the same order.</summary>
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

    /// <summary>What the game still has to hear of after a change that no journal tells: earlier debts, and what was taken now.</summary>
    public static List<int> Owe(List<int> owed, List<int> before, List<int> after) =>
        [.. before.Zip(after, (had, has) => Math.Max(0, had - has)).Select((taken, index) => owed.ElementAtOrDefault(index) + taken)];
}
