using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>The gold that the player has earned in the running level. It only shows it: what they get is worked out by the rules.</summary>
public sealed class CollectionGoldPanel : Element
{
    /// <summary>Where gold comes from. Each source has a limit of its own; without one it has none.</summary>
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

    /// <summary>Begins a level.</summary>
    /// <param name="limits">The most that each source can give.</param>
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

    /// <summary>In the world of the board: where coins fly to.</summary>
    public Vector3 GetTargetPosition() => GameplayManagers.Instance.m_VisualizationManager.m_Camera.ToWorld(ToCanvas(Coin));

    /// <summary>The middle of the coin, in its own coordinates.</summary>
    private Vector2 Coin => new(Size.Y * 0.42f, Size.Y / 2);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Plate(area, area.Height / 2);
        PieceAtlas.Current.Draw(canvas, Sprite.COIN, Coin.X, Coin.Y, area.Height * 1.24f);
    }

    private int LimitOf(GoldSource source) => m_MaxGoldBySource.GetValueOrDefault(source, int.MaxValue);

    private void ShowTotal() => m_GoldCounter.Text = TextFormatter.FormatCoins(m_GoldBySource.Values.Sum());
}
