namespace Starveil.Rules;

public sealed partial class PlayerData
{
    public int GetCurrentSoftCurrency() => m_RealSoftCurrency;
    public int GetCurrentHardCurrency() => m_RealHardCurrency;
    public int GetCurrentCustomizationCurrency() => m_RealCustomizationCurrency;
    public int GetCurrentAITickets() => m_RealAITickets;
    public int GetTotalWealth() => m_RealCollectionValue;

    public void AddSoftCurrency(int amount) => throw new NotImplementedException();

    /// <summary>Takes coins if there are enough; the source says what they were spent on.</summary>
    public bool SubstractSoftCurrency(int amount, string? source) => throw new NotImplementedException();

    public void AddCustomizationCurrency(int amount) => throw new NotImplementedException();
    public bool SubstractCustomizationCurrency(int amount) => throw new NotImplementedException();
}
