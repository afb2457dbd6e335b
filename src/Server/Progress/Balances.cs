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
    /// Returns a document that holds only what a check compares. The rest can be made up, and so large that going through it would take minutes.
    /// </summary>
    public static PlayerData CopyFrom(PlayerData player) => new()
    {
        m_Level = player.m_Level,
        m_RealSoftCurrency = player.m_RealSoftCurrency,
        m_RealHardCurrency = player.m_RealHardCurrency,
        m_RealCustomizationCurrency = player.m_RealCustomizationCurrency,
        m_RealAITickets = player.m_RealAITickets,
        m_PreBoosters = player.m_PreBoosters,
        m_PowerUps = player.m_PowerUps,
        m_DoubleDiscoCount = player.m_DoubleDiscoCount,
        m_PendingEventsToValidate = player.m_PendingEventsToValidate,
    };

    /// <summary>Adds amounts to the currencies, which are all that requests take from a player.</summary>
    public static void AddCurrencies(PlayerData player, IEnumerable<int> amounts)
    {
        if (amounts.ToArray() is not [_, var coins, var diamonds, var lustre, var tickets, ..]) return;
        player.m_RealSoftCurrency += coins;
        player.m_RealHardCurrency += diamonds;
        player.m_RealCustomizationCurrency += lustre;
        player.m_RealAITickets += tickets;
    }

    /// <summary>
    /// Returns what requests have taken from the balances without the game knowing yet: the earlier amounts, plus what this change has taken.
    /// </summary>
    public static List<int> Owe(List<int> owed, List<int> before, List<int> after) =>
        [.. before.Zip(after, (had, has) => Math.Max(0, had - has)).Select((taken, index) => owed.ElementAtOrDefault(index) + taken)];
}
