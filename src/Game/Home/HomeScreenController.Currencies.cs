using System.Numerics;
using Starveil.Economy;
using Starveil.Menus;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using FlyingCurrencies = System.Collections.Generic.IReadOnlyDictionary<
    Starveil.Rules.Global.CURRENCY_TYPE, Starveil.Home.HomeScreenController.FlyingCurrencyData>;

namespace Starveil.Home;

/// <summary>The counters of the top panel, and the currencies that fly to them.</summary>
public sealed partial class HomeScreenController
{
    private const int MostCustomizationIcons = 10;

    private readonly Hold m_CoinFlights = new(), m_CustomizationFlights = new();

    public CurrencyTracker m_GoldTracker { get; } = new(Currency.SOFT);
    public CurrencyTracker m_DiamondTracker { get; } = new(Currency.HARD);
    public LivesTracker m_LivesTracker { get; } = new() { m_ShowExclamationIsLivesAvaliable = true };
    public CollectionValueTracker m_CollectionValueTracker { get; } = new();

    /// <summary>Only visible while currency flies to it.</summary>
    public CurrencyTracker m_CustomizationTracker { get; } = new(Currency.CUSTOMIZATION) { CanAdd = false, Active = false };

    // The places where currencies from a level appear. The amounts are shown there, too, so these are in front of the jewel.
    public CurrencySpawner m_GoldSpawner { get; } = new(Currency.SOFT) { Anchors = Anchors.TopLeft, Position = new(260, 1150), m_OriginRadius = 30 };
    public CurrencySpawner m_DiamondSpawner { get; } = new(Currency.HARD) { Anchors = Anchors.TopLeft, Position = new(540, 1150) };
    public CurrencySpawner m_LivesSpawner { get; } = new(Currency.TRIES) { Anchors = Anchors.TopLeft, Position = new(540, 1150) };

    public CurrencySpawner m_CustomizationSpawner { get; } = new(Currency.CUSTOMIZATION)
    {
        Anchors = Anchors.TopLeft,
        Position = new(750, 1150),
        m_OriginRadius = 30,
        m_PathProperties = CurrencySpawner.BowTo(left: false),
    };

    public CurrencyReceiver m_GoldReceiver => m_GoldTracker.m_Receiver;
    public CurrencyReceiver m_DiamondReceiver => m_DiamondTracker.m_Receiver;
    public CurrencyReceiver m_LivesReceiver => m_LivesTracker.m_Receiver;
    public CurrencyReceiver m_CustomizationReceiver => m_CustomizationTracker.m_Receiver;

    /// <summary>Whether coins are flying to their counter.</summary>
    public bool m_CoinsAnimationInProgress => m_CoinFlights.IsHeld;

    public bool m_CustomizationAnimationInProgress => m_CustomizationFlights.IsHeld;

    private static AnimatedCoinsController Flights => MenusScreenManager.Instance!.m_AnimatedCoinsController;

    /// <summary>Lets coins fly to their counter, which counts them. They already belong to the player.</summary>
    /// <param name="spawnPosition">Where the coins appear, on the canvas. By default, beside the jewel.</param>
    /// <param name="currencyData">The counters of another screen, to be used in place of these.</param>
    public IEnumerator WinCoins(int realAmount, Vector2? spawnPosition = null, FlyingCurrencies? currencyData = null)
    {
        using var flight = m_CoinFlights.Take(nameof(WinCoins));
        var icons = realAmount switch { < 10 => realAmount, < 200 => 10 + (realAmount - 1) / 10, _ => 20 };
        yield return Fly(FindCurrency(Currency.SOFT, currencyData)!, realAmount, icons, spawnPosition);
    }

    /// <summary>Lets Lustre fly to its counter, one flight at a time. It already belongs to the player.</summary>
    public IEnumerator WinCustomizationCurrency(int realAmount, Vector2? spawnPosition = null, FlyingCurrencies? currencyData = null)
    {
        var currency = FindCurrency(Currency.CUSTOMIZATION, currencyData)!;
        using var incoming = currency.m_Tracker.Expect(realAmount);
        yield return Wait.Until(() => !m_CustomizationAnimationInProgress);
        using var flight = m_CustomizationFlights.Take(nameof(WinCustomizationCurrency));
        incoming.Dispose();
        var icons = Math.Min((realAmount + 9) / 10, MostCustomizationIcons);
        using var counter = currency.m_Tracker == m_CustomizationTracker ? new Visit(m_CustomizationTracker) : null;
        yield return Fly(currency, realAmount, icons, spawnPosition);
        if (counter != null) yield return counter.Leave();
    }

    /// <summary>Lets the diamond of a won level fly to its counter.</summary>
    public IEnumerator WinDiamond() => Fly(new(m_DiamondTracker, m_DiamondSpawner, m_DiamondReceiver), 1, 1, null);

    /// <summary>Lets a single life fly to its counter, without showing the amount. The counter does not wait for it.</summary>
    public IEnumerator WinHeart(Vector2? spawnPosition = null) => Flights.SpawnCurrency(1, 1, m_LivesSpawner, m_LivesReceiver, spawnPosition);

    /// <summary>Finds the counter of a currency that can fly: on the given screen, or else at home. Null for other currencies.</summary>
    internal FlyingCurrencyData? FindCurrency(Currency currency, FlyingCurrencies? currencyData) =>
        currencyData?.GetValueOrDefault(currency) ?? currency switch
        {
            Currency.SOFT => new(m_GoldTracker, m_GoldSpawner, m_GoldReceiver),
            Currency.CUSTOMIZATION => new(m_CustomizationTracker, m_CustomizationSpawner, m_CustomizationReceiver),
            _ => null,
        };

    private static IEnumerator Fly(FlyingCurrencyData currency, int amount, int icons, Vector2? from)
    {
        using var incoming = currency.m_Tracker.Expect(amount);
        currency.m_Tracker.Track();
        yield return Flights.SpawnCurrencyToVisor(amount, icons, currency.m_Spawner, currency.m_Receiver, from);
    }

    /// <summary>Shows a counter for a while.</summary>
    private sealed class Visit : IDisposable
    {
        private const float SecondsToFade = 0.15f, SecondsToRead = 0.2f;

        private readonly CurrencyTracker m_Tracker;

        public Visit(CurrencyTracker tracker)
        {
            m_Tracker = tracker;
            tracker.Active = true;
            tracker.FadeTo(1, SecondsToFade).From(0f).Play();
        }

        public IEnumerator Leave()
        {
            yield return m_Tracker.FadeTo(0, SecondsToFade).Delay(SecondsToRead);
        }

        public void Dispose() => m_Tracker.Active = false;
    }

    /// <summary>Where a currency comes from, where it lands, and the counter that counts it.</summary>
    public sealed record FlyingCurrencyData(CurrencyTracker m_Tracker, CurrencySpawner m_Spawner, CurrencyReceiver m_Receiver);
}
