using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Shows the gold that the player has earned in the running level. The rules work out what they really get.</summary>
public sealed class CollectionGoldPanel : Element
{
    /// <summary>Where gold comes from. Each source can have its own limit.</summary>
    public enum GoldSource { UNDEFINED, COINS, ACTIONS, BOOSTERS }

    private const float ShakeAmplitude = 1.14f, ShakeDuration = 0.18f;

    private static readonly AnimationCurve ShakeCurve = AnimationCurve.Through((0, 0), (0.4f, 1), (1, 0));

    private readonly Dictionary<GoldSource, int> m_GoldBySource = [];
    private readonly Label m_GoldCounter = new()
    {
        Style = TypeScale.Number,
        Color = Palette.Ivory,
        Anchors = Anchors.Middle,
        Margin = new Edges(44, 0, 0, 0),
    };

    private Dictionary<GoldSource, int> m_MaxGoldBySource = [];
    private Tween? m_ShakeTween;

    public CollectionGoldPanel()
    {
        (Width, Height) = (200, 64);
        Children = [m_GoldCounter];
    }

    /// <summary>Resets the panel for a new level.</summary>
    /// <param name="limits">The most gold that each source can give. A source that is missing here has no limit.</param>
    public void Setup(Dictionary<GoldSource, int> limits)
    {
        m_MaxGoldBySource = limits;
        m_GoldBySource.Clear();
        ShowTotal();
    }

    /// <summary>Adds gold that has just arrived. Quick additions make one pulse.</summary>
    public void AddGoldWithAnimation(int amount, GoldSource source)
    {
        if (!IsActive) return;
        AddGold(amount, source);
        if (m_ShakeTween is not { IsPlaying: true })
        {
            m_ShakeTween ??= this.ScaleTo(ShakeAmplitude, ShakeDuration).With(ShakeCurve);
            m_ShakeTween.Play();
        }
        AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.COINS_COLLECT);
    }

    public void AddGold(int amount, GoldSource source)
    {
        m_GoldBySource[source] = Math.Min(LimitOf(source), m_GoldBySource.GetValueOrDefault(source) + amount);
        ShowTotal();
    }

    public bool IsSourceFull(GoldSource source) => m_GoldBySource.GetValueOrDefault(source) >= LimitOf(source);

    /// <summary>Where coins fly to, in the world of the board.</summary>
    public Vector3 GetTargetPosition() => GameplayManagers.Instance.m_VisualizationManager.m_Camera.ToWorld(ToCanvas(Coin));

    /// <summary>The centre of the coin, in the panel's own coordinates.</summary>
    private Vector2 Coin => new(Size.Y * 0.42f, Size.Y / 2);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Plate(area, area.Height / 2);
        PieceAtlas.Current.Draw(canvas, Sprite.COIN, Coin.X, Coin.Y, area.Height * 1.24f);
    }

    private int LimitOf(GoldSource source) => m_MaxGoldBySource.GetValueOrDefault(source, int.MaxValue);

    private void ShowTotal() => m_GoldCounter.Text = TextFormatter.FormatCoins(m_GoldBySource.Values.Sum());
}
