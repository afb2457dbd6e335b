namespace Starveil.Rules;

/// <summary>The events that the document raises, and the balances that raise them.</summary>
public sealed partial class PlayerData
{
    /// <summary>The number of lives.</summary>
    public event Action<int>? OnLivesChanged;

    /// <summary>The new balance, before it is stored.</summary>
    public event Action<int>? OnSoftCurrencyChanged;

    /// <summary>The change and what it was spent on, once it is stored.</summary>
    public event Action<int, string?>? OnSoftCurrencyChangedTracking;

    /// <summary>The new balance, before it is stored.</summary>
    public event Action<int>? OnHardCurrencyChanged;

    /// <summary>The new balance, before it is stored.</summary>
    public event Action<int>? OnCustomizationCurrencyChanged;

    /// <summary>The new balance, before it is stored.</summary>
    public event Action<int>? OnAITicketsChanged;

    /// <summary>The new total wealth, before it is stored.</summary>
    public event Action<int>? OnCollectionValueChanged;

    /// <summary>The server has answered a like.</summary>
    public event Action? OnLikeGiven;

    public event Action? OnPreBoostersChanged;
    public event Action? OnPowerUpsChanged;

    /// <summary>The player's own profile after a change of name or looks.</summary>
    public event Action<Profile>? OnProfileDataChanged;

    public event Action<VisualElement>? OnVisualElementAdded;
    public event Action? OnStreakChanged;

    private int m_SoftCurrency { get => m_RealSoftCurrency; set => m_RealSoftCurrency = Announce(OnSoftCurrencyChanged, value); }
    internal int m_HardCurrency { get => m_RealHardCurrency; set => m_RealHardCurrency = Announce(OnHardCurrencyChanged, value); }
    internal int m_CustomizationCurrency
    {
        get => m_RealCustomizationCurrency;
        set => m_RealCustomizationCurrency = Announce(OnCustomizationCurrencyChanged, value);
    }

    internal int m_AITickets { get => m_RealAITickets; set => m_RealAITickets = Announce(OnAITicketsChanged, value); }

    /// <summary>The total wealth. Its old value is recorded at the first change after the server has accepted the document.</summary>
    internal int m_CollectionValue
    {
        get => m_RealCollectionValue;
        set
        {
            OnCollectionValueChanged?.Invoke(value);
            if (value != m_RealCollectionValue) m_PreviousCollectionValue ??= m_RealCollectionValue;
            m_RealCollectionValue = value;
            m_RealMaxCollectionValue = Math.Max(m_RealMaxCollectionValue, value);
        }
    }

    /// <summary>Raises <see cref="OnLikeGiven"/>, after the server's response has been copied into the document.</summary>
    public void NotifyLikeGiven() => OnLikeGiven?.Invoke();

    internal void NotifyPowerUpsChanged() => OnPowerUpsChanged?.Invoke();

    /// <summary>The time that every rule of the document goes by.</summary>
    public DateTimeOffset GetCurrentTimeOffset() => GameClock.UtcNow;

    public long GetCurrentTimeTicks() => GameClock.UtcNow.UtcTicks;

    public void UpdateSaveTime() => m_SaveTimeTicks = GetCurrentTimeTicks();

    // Listeners hear of a new amount while the document still has the old one.
    private static int Announce(Action<int>? listeners, int value)
    {
        listeners?.Invoke(value);
        return value;
    }
}
