/*
 * Picks the coin's frame from the world clock, 14 a second, so that coins in one world turn in
 * step.
 */
namespace Starveil.LevelVisuals;

/// <summary>A coin that turns in the air.</summary>
public sealed class SpinningCoin : Body
{
    private const float PicturesPerSecond = 14;

    private readonly PieceSprite m_Picture = new(Sprite.COIN) { Scale = new System.Numerics.Vector3(0.6f) };

    public SpinningCoin() => Add(m_Picture);

    protected override void OnUpdate() => m_Picture.Frame = (int)(World!.Clock.Time * PicturesPerSecond);
}
