namespace Starveil.Economy;

/// <summary>The place where flying currency arrives, and who hears of it.</summary>
public sealed class CurrencyReceiver : Element
{
    /// <summary>Gets what each icon stands for, but for the last one.</summary>
    public Action<int>? m_OnCurrencyReachedAction { get; set; }

    public Action<int>? m_OnLastCurrencyReachedAction { get; set; }
}
