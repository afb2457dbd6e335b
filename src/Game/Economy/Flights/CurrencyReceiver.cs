namespace Starveil.Economy;

/// <summary>The place where flying currency arrives, with the callbacks for its arrival.</summary>
public sealed class CurrencyReceiver : Element
{
    /// <summary>Called for every icon except the last one, with the amount that it stands for.</summary>
    public Action<int>? m_OnCurrencyReachedAction { get; set; }

    public Action<int>? m_OnLastCurrencyReachedAction { get; set; }
}
