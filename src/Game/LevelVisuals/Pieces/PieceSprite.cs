namespace Starveil.LevelVisuals;

/// <summary>A picture of the piece atlas on the board. A one-cell sprite fills one cell.</summary>
public sealed class PieceSprite : SpriteBody
{
    public static readonly ClipProperty FrameProperty = new(
        target => new System.Numerics.Vector4(((PieceSprite)target).Frame), (target, value) => ((PieceSprite)target).Frame = (int)(value.X + 0.001f));

    public static readonly ClipProperty PhaseProperty = new(
        target => new System.Numerics.Vector4(((PieceSprite)target).Phase), (target, value) => ((PieceSprite)target).Phase = (int)(value.X + 0.001f));

    public static readonly ClipProperty GlowProperty = new(
        target => new System.Numerics.Vector4(((PieceSprite)target).Glow), (target, value) => ((PieceSprite)target).Glow = value.X);

    public PieceSprite(Sprite sprite, int frame = 0)
    {
        PixelsPerUnit = PieceAtlas.TILE / PieceAtlas.SPAN;
        (Sprite, Frame) = (sprite, frame);
    }

    public Sprite Sprite { get; set => Show(field = value, Frame + Phase); }

    /// <summary>Which of the sprite's pictures is shown: a step, a colour or a pose.</summary>
    public int Frame { get; set => Show(Sprite, (field = value) + Phase); }

    /// <summary>Added to the frame: where a looping movement begins, or which of two sets of pictures counts.</summary>
    public int Phase { get; set => Show(Sprite, Frame + (field = value)); }

    private void Show(Sprite sprite, int frame) => Picture = PieceAtlas.Current[sprite, frame];
}
