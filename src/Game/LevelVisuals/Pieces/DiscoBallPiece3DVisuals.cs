namespace Starveil.LevelVisuals;

/// <summary>The mirror ball. Once it has gone off, coloured light plays around it.</summary>
public sealed class DiscoBallPiece3DVisuals() : Booster3DVisuals(Sprite.DISCO, Sprite.GOLDEN_DISCO)
{
    private readonly SuperDiscoVisualsHandler m_SuperDisco = new();
    private readonly BeamsBody m_Light = new([.. DiscoLights.COLORS, .. DiscoLights.COLORS], length: 2.4f, spread: 22) { Order = 1, Speed = 70, Active = false };

    public override void SetLogicPiece(Piece? piece)
    {
        base.SetLogicPiece(piece);
        m_SuperDisco.SetSuperLightBallEnabled(piece != null && Game is { m_IsSuperLightBallActive: true });
    }

    public override IEnumerator OnLoop()
    {
        m_Light.Active = true;
        yield return base.OnLoop();
    }

    public override IEnumerator OnUnLoop(bool idle)
    {
        m_Light.Active = false;
        yield return base.OnUnLoop(idle);
    }

    protected override void AddParts()
    {
        m_Model.Add(m_Light);
        // Behind the ball itself.
        m_SuperDisco.SetParent(m_Model, 0);
    }
}
