using System.Numerics;
using SkiaSharp;
using Starveil.LevelPlay;

namespace Starveil.LevelVisuals;

/// <summary>
/// A flat picture of a piece, one for each colour and step, for templates that show a piece without animations. The creator of the view supplies
/// the pictures and tells it when to update.
/// </summary>
public sealed class PieceSpriteView : SpriteBody
{
    // Particles are in front of everything on the board, and the level's user interface is in front of them.
    private const int ParticlesOrder = 150, GameplayUIOrder = 200;

    /// <summary>The pictures of a piece in one colour: one for each step, from almost broken to untouched, and what remains when it breaks.</summary>
    public sealed record ColoredBreakableStruct(SpriteColor m_Color, params IReadOnlyList<SpritePicture> m_BreakableSprites)
    {
        public IReadOnlyList<SpritePicture> m_BrokenParticlesSprites { get; init; } = [];
        public IReadOnlyList<SKColor> m_ExplosionColors { get; init; } = [];
        public SpritePicture? m_GoalSprite { get; init; }
    }

    private Piece? m_TrackedPiece;
    private SpriteColor m_SpriteColor;

    /// <summary>The remaining value of the piece; 0 if it is not known.</summary>
    private int m_BreakStage;

    /// <summary>The pictures by colour. The first entry stands in for missing colours.</summary>
    public required IReadOnlyList<ColoredBreakableStruct> m_ColoredBreakableSprites { get; init; }

    /// <summary>Whether something else moves the view, so that it must not follow its piece.</summary>
    public bool m_IsUnderAnimationControl { get; set; }

    public IReadOnlyList<SpritePicture> GetBrokenPiecesSpriteList() =>
        Find(m_SpriteColor, look => look.m_BrokenParticlesSprites.Count > 0).m_BrokenParticlesSprites;

    public IReadOnlyList<SKColor> GetExplosionColorList() =>
        m_ColoredBreakableSprites.FirstOrDefault(look => look.m_Color == m_SpriteColor)?.m_ExplosionColors ?? [];

    public SpritePicture? GetGoalSpriteByColor(SpriteColor color) => Find(color, look => look.m_GoalSprite != null).m_GoalSprite;

    /// <summary>Shows a piece in its own layer of the board.</summary>
    public void CopyValues(Piece piece)
    {
        (m_TrackedPiece, m_SpriteColor) = (piece, piece.m_Color.ToSpriteColor());
        SetLayerGameplay(piece.m_Layer);
    }

    /// <summary>Updates the picture to the remaining value of a blocker.</summary>
    public void UpdateSprite(Piece piece)
    {
        m_BreakStage = piece is Block ? Math.Max(piece.GetBreakValue(0, 0), 1) : 0;
        RefreshSprite();
    }

    public void RefreshSprite() =>
        Picture = Find(m_SpriteColor, look => look.m_BreakableSprites.Count > 0).m_BreakableSprites[Math.Max(m_BreakStage - 1, 0)];

    public void UpdatePosition()
    {
        if (!m_IsUnderAnimationControl && m_TrackedPiece is { m_Position: var place }) Position = new Vector3((float)place.x, (float)place.y, 0);
    }

    public void SetLayerGameplay(int layer)
    {
        Order = 0;
        SetParent(GameplayManagers.Instance.m_GameManager.m_BoardLayerTransforms[layer]);
    }

    public void SetLayerParticles() => Order = ParticlesOrder;
    public void SetLayerGameplayUI() => Order = GameplayUIOrder;

    /// <summary>Resets the view, so that it can show another piece.</summary>
    public void Reset()
    {
        this.KillTweens();
        (m_TrackedPiece, m_SpriteColor, m_BreakStage, m_IsUnderAnimationControl) = (null, SpriteColor.UNDEFINED, 0, false);
        (Position, Scale, Order) = (Vector3.Zero, Vector3.One, 0);
    }

    private ColoredBreakableStruct Find(SpriteColor color, Func<ColoredBreakableStruct, bool> has) =>
        m_ColoredBreakableSprites.FirstOrDefault(look => look.m_Color == color && has(look)) ?? m_ColoredBreakableSprites[0];
}
