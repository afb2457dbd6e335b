using System.Numerics;
using Starveil.App;
using Starveil.Ui;
using static Starveil.Economy.AnimatedCoinsController;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;

namespace Starveil.Economy;

/// <summary>The place where flying currency starts. It shows the amount and defines how the icons fly.</summary>
public sealed class CurrencySpawner : Element
{
    private static readonly Vector2 BesideTheIcons = new(75, 0);

    private readonly Label m_AmountLabel = new()
    {
        Style = TypeScale.Title with { Size = 84 },
        Finish = FestiveText.Gold,
        Flow = new TextFlow { Wraps = false },
        Floating = true,
        Anchors = Anchors.Middle,
        Pivot = new Vector2(0, 0.5f),
        Active = false,
    };

    private readonly Sequence m_AmountLabelIntro;

    public CurrencySpawner(Currency currency)
    {
        m_CurrencyType = currency;
        Add(m_AmountLabel);
        m_AmountLabelIntro = new Sequence(m_AmountLabel)
            .Append(m_AmountLabel.ScaleTo(1, 0.25f).From(Vector2.Zero).With(Ease.OUT_BACK))
            .AppendDelay(0.7f)
            .Append(m_AmountLabel.FadeTo(0, 0.3f).From(1f))
            .AppendCall(() => m_AmountLabel.Active = false);
    }

    public Currency m_CurrencyType { get; }

    /// <summary>How far from the middle an icon may appear.</summary>
    public float m_OriginRadius { get; init; }

    /// <summary>Seconds between two icons.</summary>
    public float m_SpawnRate { get; init; } = 0.035f;

    /// <summary>Seconds that an icon rests before it flies.</summary>
    public float m_IdleTime { get; init; } = 0.12f;

    /// <summary>Whether icons grow when they appear, instead of having their full size at once.</summary>
    public bool m_UseIntroAnimation { get; init; } = true;

    public PathProperties m_PathProperties { get; init; } = BowTo(left: true);

    /// <summary>Called for every icon that sets out, with the amount that it stands for.</summary>
    public Action<int>? m_OnCurrencySpawnedAction { get; set; }

    /// <summary>Returns a path that rises in a wide curve, starting out to one side.</summary>
    public static PathProperties BowTo(bool left) => new(PathProperties.CoinPathType.HERMITE)
    {
        m_Duration = 0.45f,
        m_CoinEase = Ease.IN_OUT_QUAD,
        m_OriginVelocityMagnitude = 1800,
        m_OriginVelocityAngleOffset = left ? -33 : 33,
        m_GoalVelocityMagnitude = 2500,
        m_GoalVelocityAngleOffset = left ? 23 : -23,
    };

    /// <summary>Shows the amount beside the icons, and plays the sound of the currency.</summary>
    public void StartSpawning(int amount, Vector2 origin)
    {
        PersistentManagers.Instance?.m_AudioManager.PlaySoundEffect(m_CurrencyType switch
        {
            Currency.SOFT => AudioManager.SoundEffectId.COINS_SPAWN,
            Currency.HARD => AudioManager.SoundEffectId.DIAMOND_SPAWN,
            Currency.TRIES or Currency.AI_TICKETS => AudioManager.SoundEffectId.SWOOSH_2,
            _ => AudioManager.SoundEffectId.NONE,
        });
        m_AmountLabel.Text = $"+{TextFormatter.FormatNumber(amount)}";
        m_AmountLabel.Active = true;
        m_AmountLabel.CanvasPosition = origin + BesideTheIcons;
        m_AmountLabelIntro.Rewind();
        m_AmountLabelIntro.Play();
    }
}
