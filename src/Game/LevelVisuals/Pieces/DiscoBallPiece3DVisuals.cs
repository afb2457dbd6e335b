namespace Starveil.LevelVisuals;

/// <summary>
/// A disco, which looks like a mirror ball. Once it has gone off, coloured light surrounds it and rays mark the pieces that it has chosen.
/// </summary>
public sealed class DiscoBallPiece3DVisuals() : Booster3DVisuals(Sprite.DISCO, Sprite.GOLDEN_DISCO)
{
    private readonly SuperDiscoVisualsHandler m_SuperDisco = new();
    private readonly BeamsBody m_Light = new([.. DiscoLights.COLORS, .. DiscoLights.COLORS], length: 2.4f, spread: 22)
    {
        Order = 1,
        Speed = 70,
        Active = false,
    };

    private readonly LaserRay m_Laser = new();

    public override void SetLogicPiece(Piece? piece)
    {
        base.SetLogicPiece(piece);
        m_Laser.Clear();
        m_SuperDisco.SetSuperLightBallEnabled(piece != null && Game is { m_IsSuperLightBallActive: true });
    }

    /// <summary>Marks a piece with a ray of its colour until the piece disappears.</summary>
    public void Choose(PieceVisuals target) => m_Laser.AddTarget(target, PieceEffects.ColorOf(target.GetLogicPiece()?.m_Color ?? Piece.COLOR.NONE));

    public override IEnumerator OnLoop()
    {
        m_Light.Active = true;
        yield return base.OnLoop();
    }

    public override IEnumerator OnUnLoop(bool idle)
    {
        m_Light.Active = false;
        m_Laser.Clear();
        yield return base.OnUnLoop(idle);
    }

    protected override void AddParts()
    {
        m_Model.Add(m_Light);
        m_ParticlesTransform.Add(m_Laser);
        // Behind the ball itself.
        m_SuperDisco.SetParent(m_Model, 0);
    }
}
