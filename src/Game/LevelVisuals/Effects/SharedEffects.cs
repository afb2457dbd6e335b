using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>
/// Plays effects that belong to a place on the board instead of a piece. All effects of one style share their particle sources, so that a board full
/// of breaking pieces is cheap to draw.
/// </summary>
public sealed class SharedEffects : Body
{
    private readonly Dictionary<EffectStyle, ParticleEffect> m_Effects = [];

    /// <param name="place">In cells of the board.</param>
    public void Play(EffectStyle style, Vector2 place)
    {
        if (!m_Effects.TryGetValue(style, out var effect)) m_Effects[style] = effect = Add(style.Create());
        effect.Play(place);
    }
}
