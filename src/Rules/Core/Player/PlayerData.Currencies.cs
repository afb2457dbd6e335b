/*
 * Reads and changes the player's balances: getters return the m_Real members, changes go through
 * their counterparts without Real, and spending more than the balance is refused outright.
 */
namespace Starveil.Rules;

public sealed partial class PlayerData
{
    public int GetCurrentSoftCurrency() => m_RealSoftCurrency;
    public int GetCurrentHardCurrency() => m_RealHardCurrency;
    public int GetCurrentCustomizationCurrency() => m_RealCustomizationCurrency;
    public int GetCurrentAITickets() => m_RealAITickets;
    public int GetTotalWealth() => m_RealCollectionValue;

    public void AddSoftCurrency(int amount)
    {
        m_SoftCurrency += amount;
        OnSoftCurrencyChangedTracking?.Invoke(amount, null);
    }

    /// <summary>Takes coins if there are enough; the source says what they were spent on.</summary>
    public bool SubstractSoftCurrency(int amount, string? source)
    {
        // Spending the exact balance is allowed: 100 of 100 leaves 0. A refusal changes and
        // reports nothing.
        if (m_SoftCurrency < amount) return false;
        m_SoftCurrency -= amount;
        // Negated, so spending 30 reports -30, after the balance has changed.
        OnSoftCurrencyChangedTracking?.Invoke(-amount, source);
        return true;
    }

    public void AddCustomizationCurrency(int amount) => m_CustomizationCurrency += amount;

    /// <summary>
    /// Unlike with coins, no tracking event is raised here.
    /// </summary>
    public bool SubstractCustomizationCurrency(int amount)
    {
        if (m_CustomizationCurrency < amount) return false;
        m_CustomizationCurrency -= amount;
        return true;
    }
}
