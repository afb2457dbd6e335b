namespace Starveil.LevelVisuals;

/// <summary>A booster. A golden one is all gold and moves in its own way.</summary>
public class Booster3DVisuals(Sprite sprite, Sprite stacked) : Piece3DVisuals(sprite)
{
    private readonly Sprite m_DefaultMaterial = sprite, m_StackedMaterial = stacked;

    protected Booster? m_Booster { get; private set; }

    public override void SetLogicPiece(Piece? piece)
    {
        base.SetLogicPiece(piece);
        m_Booster = (Booster?)piece;
        if (m_Booster != null) m_Picture.Sprite = m_Booster.m_BoosterLevel > 0 ? m_StackedMaterial : m_DefaultMaterial;
    }

    public override int GetAnimationVersion() => m_Booster is { m_BoosterLevel: > 0 } ? 1 : 0;
}
