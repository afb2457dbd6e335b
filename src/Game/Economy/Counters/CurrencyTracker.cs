using SkiaSharp;
using Starveil.App;
using Starveil.Content;
using Starveil.Shop;
using Starveil.Ui;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using SoundEffectId = Starveil.Audio.AudioManager.SoundEffectId;

namespace Starveil.Economy;

/// <summary>
/// The counter of a currency: its icon on a dark pill, the amount, and a plus if the player can get more. It shows the player's balance without the
/// amounts that are still flying to the counter.
/// </summary>
public class CurrencyTracker : PressableButton
{
    /// <summary>Stands for an unlimited amount.</summary>
    protected const int Endless = int.MaxValue;

    private const int NothingYet = int.MinValue;
    private const float SecondsToCount = 0.25f;

    private static readonly ParticleStyle Glints = new()
    {
        Burst = 6,
        Limit = 48,
        Size = new(12, 34),
        Speed = new(60, 260),
        Drag = 0.9f,
        Life = new(0.3f, 0.7f),
        Glows = true,
        Colors = [SKColors.White, Palette.GoldLight, Palette.Gold.WithAlpha(0)],
    };

    private readonly Arrivals m_Arrivals = new();
    private readonly ShakeController m_ShakeController = new() { m_ShakeAmplitude = 1.1f, m_ShakeDuration = 0.3f };
    private readonly ParticleElement m_ParticleSystem = new(Glints);
    private int m_ShownAmount = NothingYet;
    private bool m_Tracked = true;

    public CurrencyTracker(Currency currency)
    {
        m_CurrencyType = currency;
        (Width, Height, Tone) = (currency == Currency.SOFT ? 260 : 220, 76, Palette.Calm);
        m_Receiver = Add(new CurrencyReceiver
        {
            Anchors = Anchors.MiddleLeft,
            Margin = new Edges(64, 0, 0, 0),
            Width = 94,
            Height = 94,
            BlocksTouches = false,
            m_OnCurrencyReachedAction = IncreaseAmount,
            m_OnLastCurrencyReachedAction = IncreaseAmount,
            Children = [m_ParticleSystem],
        });
        AddComponent(m_ShakeController);
        // For the other currencies, each screen sets its own action.
        if (currency == Currency.CUSTOMIZATION)
            OnClick = () => ShopPopupHandler.Open(PopupManager.PopupType.SHOP_CUSTOMIZATION_CURRENCY, "shop_fromCustomizations");
    }

    public Currency m_CurrencyType { get; }

    /// <summary>The icon, where flying currency arrives. Each arrival increases the counter.</summary>
    public CurrencyReceiver m_Receiver { get; }

    /// <summary>Whether to show a plus. The whole counter is the button.</summary>
    public bool CanAdd { get; set => Repaint(ref field, value); } = true;

    public override string? ShownText => m_ShownAmount == Endless ? "∞" : TextFormatter.FormatNumber(m_ShownAmount);

    public int GetAmount() => m_ShownAmount;

    public virtual void SetAmount(int amount)
    {
        if (amount == m_ShownAmount) return;
        m_ShownAmount = amount;
        Repaint();
    }

    /// <summary>Shows the current balance and follows it again.</summary>
    public void Track()
    {
        m_Tracked = true;
        Refresh();
    }

    /// <summary>
    /// Freezes the counter until <see cref="Track"/> is called or the counter is hidden. Not needed for currency that flies to the counter: see <see
    /// cref="Expect"/>.
    /// </summary>
    public void Untrack() => m_Tracked = false;

    /// <summary>
    /// Leaves out an amount that the player already has but has not seen arrive yet. Every arrival adds its part. When the lease is disposed, the
    /// counter shows the full balance, whatever has happened to the flight.
    /// </summary>
    public IDisposable Expect(int amount) => m_Arrivals.Expect(amount);

    /// <summary>Changes the counter when an amount has arrived, or has left if it is negative.</summary>
    public void IncreaseAmount(int delta)
    {
        m_Arrivals.Arrive(delta);
        if (m_Tracked) Refresh();
        else if (m_ShownAmount != Endless) SetAmount(m_ShownAmount + delta);
        m_ShakeController.Shake();
        m_ParticleSystem.Particles.Play();
        var sound = m_CurrencyType switch
        {
            Currency.SOFT => delta < 0 ? SoundEffectId.NONE : SoundEffectId.COINS_COLLECT,
            Currency.HARD or Currency.TRIES => delta < 0 ? SoundEffectId.SWOOSH_2 : SoundEffectId.DIAMOND_COLLECT,
            _ => SoundEffectId.NONE,
        };
        PersistentManagers.Instance?.m_AudioManager.PlaySoundEffect(sound);
    }

    /// <summary>Counts up or down by an amount, then follows the balance again.</summary>
    public IEnumerator IncreaseAmountAnimated(int amountDelta)
    {
        var start = m_ShownAmount;
        Untrack();
        try
        {
            yield return ValueTween.Number(this, 0, 1, SecondsToCount, way => SetAmount((int)Math.Floor(start + amountDelta * (double)way)))
                .With(Ease.LINEAR);
        }
        finally
        {
            Track();
        }
    }

    protected override void OnEnabled()
    {
        // The language may have changed, and with it how numbers are written.
        Repaint();
        Refresh();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Refresh();
    }

    /// <summary>Resumes tracking: whatever paused it was closed with this screen.</summary>
    protected override void OnDisabled() => m_Tracked = true;

    protected override void Paint(SKCanvas canvas, SKRect area) =>
        canvas.Counter(ItemPictures.Currencies[m_CurrencyType], area, ShownText!, CanAdd, Sink);

    private void Refresh()
    {
        if (!m_Tracked || GameUtils.PlayerData is not { } player) return;
        var amount = BalanceOf(player);
        SetAmount(amount == Endless ? Endless : Math.Max(amount - m_Arrivals.Total, Math.Min(amount, 0)));
    }

    private int BalanceOf(PlayerData player) => m_CurrencyType switch
    {
        Currency.SOFT => player.GetCurrentSoftCurrency(),
        Currency.HARD => player.GetCurrentHardCurrency(),
        Currency.TRIES => player.GetCurrentTries(),
        Currency.AI_TICKETS => player.GetCurrentAITickets(),
        Currency.CUSTOMIZATION => player.GetCurrentCustomizationCurrency(),
        _ => throw new InvalidOperationException($"The player has no balance of {m_CurrencyType} that could be counted."),
    };
}
