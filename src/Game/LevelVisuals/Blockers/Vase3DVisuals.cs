using System.Numerics;

namespace Starveil.LevelVisuals;

/// <summary>A vase tips over to the other side with every hit.</summary>
public sealed class Vase3DVisuals() : Piece3DVisuals(Sprite.VASE)
{
    public override IEnumerator OnHit(bool playEffect)
    {
        m_AnimationTransform.Scale *= new Vector3(-1, 1, 1);
        yield return base.OnHit(playEffect);
    }
}
