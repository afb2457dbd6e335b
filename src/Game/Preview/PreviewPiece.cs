/*
 * Shows one sprite of the atlas as a body and, if it is a booster, sways it a little on each
 * update.
 */
using System.Numerics;
using Starveil.LevelVisuals;

namespace Starveil.Preview;

/// <summary>A piece that lies on the preview's board. Boosters cannot keep still.</summary>
internal sealed class PreviewPiece : SpriteBody
{
    private readonly PieceAtlas m_Atlas;
    private readonly Sprite m_Sprite;
    /// <summary>
    /// The values at rest. OnUpdate works from these, because changing Scale and Angle step by step
    /// would let them drift.
    /// </summary>
    private readonly float m_Size, m_Angle;

    public PreviewPiece(PieceAtlas atlas, Sprite sprite, float size = 1, float angle = 0)
    {
        (m_Atlas, m_Sprite, m_Size, m_Angle) = (atlas, sprite, size, angle);
        Picture = atlas[sprite];
        PixelsPerUnit = PieceAtlas.TILE / PieceAtlas.SPAN;
        (Scale, Angle) = (new Vector3(size), angle);
    }

    private bool IsBooster => m_Sprite is Sprite.ROCKET or Sprite.BOMB or Sprite.DRONE or Sprite.DISCO;

    protected override void OnUpdate()
    {
        if (!IsBooster) return;
        var time = (float)World!.Clock.Time;
        // Between -1 and 1; the column shifts the phase, so neighbours in a row are out of step. A
        // rocket of size 1.04 swells between 1.014 and 1.066.
        var sway = MathF.Sin(time * 2.4f + Position.X);
        Scale = new Vector3(m_Size * (1 + 0.025f * sway));
        Angle = m_Angle - 3 * sway;
        if (m_Sprite is Sprite.DRONE or Sprite.DISCO) Picture = m_Atlas[m_Sprite, (int)(time * 12)];
    }
}
