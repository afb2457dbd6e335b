using System.Numerics;
using Starveil.LevelPlay;

namespace Starveil.LevelVisuals;

/// <summary>The place of the visual on the board, and what is in front of and behind it.</summary>
public partial class Piece3DVisuals
{
    private const float HintScale = 1.25f, HintWay = 0.1f;

    /// <summary>The offset of the shadow under an enlarged piece, in cells per unit of extra scale.</summary>
    private static readonly Vector3 ShadowDirection = new(0.75f, -0.4f, 0);

    private readonly PieceSprite m_ShadowObject;

    private Vector2 m_ExtraDisplacement;
    private Sequence? m_HintSequence;

    /// <summary>Whether the piece is hidden above the edge of the board while it falls in.</summary>
    public bool m_IsMaskable { get; init; }

    /// <summary>The angles at which neighbouring cells show the piece in turn, so that they do not all look the same.</summary>
    public IReadOnlyList<float> m_TurnsByCell { get; init; } = [];

    protected bool m_Highlighted { get; private set; }

    public override void UpdateState(bool force)
    {
        if (m_CurrentState == PieceVisualState.SIMULATING || force)
        {
            if (m_LogicPiece is not { } piece) return;
            var place = new Vector3((float)piece.m_Position.x + m_ExtraDisplacement.X, (float)piece.m_Position.y + m_ExtraDisplacement.Y, 0);
            GetTransform().Position = place;
            if (!m_AnimationHandler.IsPlaying)
            {
                if (m_AnimationClips.ContainsKey(PieceAnimationTrigger.ON_IDLE) && Owner.IsActive) OnIdle();
                else if (m_AnimationHandler.Enabled) m_AnimationHandler.Enabled = false;
            }
        }
        UpdateShadows(false);
    }

    /// <summary>Shows a separate shadow under a piece that is larger than normal. Otherwise the shadow in the picture itself is enough.</summary>
    public override void UpdateShadows(bool force)
    {
        var lift = m_AnimationTransform.Scale.X - 1;
        if (lift <= 0 && !m_ShadowObject.Active) return;
        m_ShadowObject.Active = lift > 0;
        if (lift <= 0) return;
        (m_ShadowObject.Sprite, m_ShadowObject.Frame) = (m_Picture.Sprite, m_Picture.Frame + m_Picture.Phase);
        m_ShadowObject.Angle = m_Picture.Angle;
        m_ShadowObject.Position = ShadowDirection * lift / m_AnimationTransform.Scale;
    }

    public override Body? GetShadowObject() => m_ShadowObject;

    public override void Highlight(bool on)
    {
        // A visual inside another one is lifted with it.
        if (m_IsInside || on == m_Highlighted || m_LogicPiece is not { } piece || Game is not { } game) return;
        m_Highlighted = on;
        GetTransform().SetParent((on ? game.m_HighlightLayerTransform : game.m_BoardLayerTransforms)[piece.m_Layer]);
    }

    public override void OnHint(float loopDuration, int loopCount) =>
        PlayHint(loopCount, m_AnimationTransform.ScaleTo(HintScale, loopDuration / 2));

    public override void OnHintPieceSwitch(float loopDuration, int loopCount, Vector2 direction) =>
        PlayHint(loopCount, HintMove(loopDuration, direction));

    /// <summary>Completes the hint at once. It moves back and forth an even number of times, so the piece ends where it began.</summary>
    public override void CancelHint()
    {
        m_HintSequence?.Kill(complete: true);
        m_HintSequence = null;
    }

    /// <summary>Moves a large block from its first cell, the upper left one, to the middle of its cells.</summary>
    protected virtual void SetPieceExtraDisplacement(Piece? piece)
    {
        if (piece is Block block) m_ExtraDisplacement = new Vector2(block.m_Width - 1, 1 - block.m_Height) / 2;
    }

    protected void PlayHint(int loopCount, params Tween[] motions)
    {
        CancelHint();
        m_HintSequence = new Sequence(Owner).Loop(2 * loopCount, LoopMode.YOYO);
        foreach (var motion in motions) m_HintSequence.Insert(0, motion);
        m_HintSequence.Play();
    }

    protected Tween HintMove(float loopDuration, Vector2 direction) =>
        m_AnimationTransform.MoveTo(new Vector3(direction * HintWay, 0), loopDuration / 2).Additive();

    /// <summary>Calls back for every cell of the piece, with its position relative to the visual.</summary>
    private void ForEachCell(Action<Vector2> call)
    {
        if (m_LogicPiece is { m_GroupPositions: { Count: > 0 } cells })
        {
            foreach (var member in cells)
            {
                var cell = member.m_TilePosition - m_LogicPiece.m_TilePosition;
                call(new Vector2(cell.x, cell.y));
            }
            return;
        }
        var (width, height) = m_LogicPiece is Block block ? (block.m_Width, block.m_Height) : ((short)1, (short)1);
        for (var x = 0; x < width; x++)
            for (var y = 0; y < height; y++) call(new Vector2(x - (width - 1) / 2f, y - (height - 1) / 2f));
    }

    /// <summary>Hides the part of the piece that is still above the board, until the piece rests or has fallen by one cell.</summary>
    private IEnumerator MaskWhileEntering(Piece piece)
    {
        var inside = piece.m_Position.y - 1;
        while (m_LogicPiece == piece && piece.m_Position.y != piece.m_TilePosition.y && piece.m_Position.y > inside && !piece.m_IsBlocked
            && GameplayManagers.Instance?.m_VisualizationManager is { } board)
        {
            m_Picture.Top = board.GetColumnEdge((int)MathF.Round((float)piece.m_Position.x)) - (float)piece.m_Position.y;
            yield return null;
        }
        if (m_LogicPiece == piece) m_Picture.Top = float.PositiveInfinity;
    }

    private void TurnByCell(Piece piece)
    {
        if (m_TurnsByCell.Count == 0) return;
        var count = m_TurnsByCell.Count;
        var cell = piece.m_TilePosition;
        m_Picture.Angle = m_TurnsByCell[(cell.x % count + cell.y % count) % count];
    }
}
