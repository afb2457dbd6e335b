using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>
/// Plays effects that belong to places of the board and not to a piece. All of one style share their sources, which keeps a board full of breaking
/// pieces cheap to draw.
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
