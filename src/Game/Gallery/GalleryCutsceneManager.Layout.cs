/*
 * Builds the picture, curtains, sign and hand of the way into a gallery, and the two animations
 * that move them. The constructor prepares everything in an inactive container, which OnCreated
 * attaches to the owner. ShowGallery then rewinds both animations and activates the container;
 * PlaySequence plays m_AnimationShow and, after the tap or a short wait, m_AnimationHide, which
 * ends by calling Hide.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Menus;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.Gallery;

public sealed partial class GalleryCutsceneManager
{
    /// <summary>Behind the loading screen and popups, in front of the menus.</summary>
    private const int LayerOrder = 770;

    private const float SecondsToOpen = 0.9f, SecondsToEnter = 0.6f, SignTop = 170;

    // The centre of the door in most pictures.
    private static readonly Vector2 Door = new(540, 1180);

    /// <summary>
    /// The pivot is the door as a fraction of the canvas, so that scaling the picture zooms towards
    /// the door and not the middle.
    /// </summary>
    private readonly PictureElement m_ImageGallery = new() { Pivot = Door / new Vector2(Canvas.WIDTH, Canvas.HEIGHT) };
    /// <summary>
    /// The right curtain starts at the right edge and is mirrored by the negative scale in
    /// m_AnimationShow.
    /// </summary>
    private readonly HalfCurtain m_Left = new(), m_Right = new() { Position = new(Canvas.WIDTH, 0) };

    private readonly Label m_TextGalleryName = new()
    {
        Style = TypeScale.Title with { Size = 84 },
        Finish = FestiveText.Gold,
        Color = SKColors.White,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
        MaxWidth = 820,
        Margin = new Edges(70, 42),
    };

    private readonly Element m_Sign;
    private readonly TutorialHandHandler m_TutorialHand = new() { Anchors = Anchors.TopLeft, Position = Door };
    private readonly Canvas m_ContainerEntrance;
    private readonly Sequence m_AnimationShow, m_AnimationHide;

    public GalleryCutsceneManager()
    {
        m_Sign = new Element
        {
            Anchors = Anchors.Top,
            Pivot = new(0.5f, 0),
            Children =
            [
                new Artwork(PaintCords)
                {
                    // The cords hang from above the sign and overlap it by 8. With the sign at 170
                    // they begin at 170 + 8 - 600 = -422, so their upper ends stay out of sight.
                    Anchors = Anchors.Top,
                    Pivot = new(0.5f, 1),
                    Width = 400,
                    Height = 600,
                    Position = new(0, 8),
                    Floating = true,
                },
                new Plate { Corner = 56, Padding = default, Children = [m_TextGalleryName] },
            ],
        };
        m_ContainerEntrance = new Canvas
        {
            Name = "Gallery",
            Order = LayerOrder,
            Active = false,
            Solid = true,
            Children = [m_ImageGallery, m_Left, m_Right, m_Sign, m_TutorialHand],
        };

        // The curtains open by shrinking to no width at full height. The sign waits at 170 - 520 =
        // -350, above the screen.
        Vector2 closed = Vector2.One, open = new(0, 1), hidden = new(0, SignTop - 520);
        // Picture and curtains start together; the sign follows at 0.45 seconds and arrives as
        // they finish, at 0.9.
        m_AnimationShow = new Sequence(m_ContainerEntrance)
            .Append(m_ImageGallery.ScaleTo(1, SecondsToOpen).From(new Vector2(1.14f)).With(Ease.OUT_CUBIC))
            .Insert(0, m_Left.ScaleTo(open, SecondsToOpen).From(closed).With(Ease.OUT_CUBIC))
            .Insert(0, m_Right.ScaleTo(open, SecondsToOpen).From(new Vector2(-1, 1)).With(Ease.OUT_CUBIC))
            .Insert(SecondsToOpen / 2, m_Sign.MoveTo(new Vector2(0, SignTop), SecondsToOpen / 2).From(hidden).With(Ease.OUT_BACK));
        // The sign leaves within 0.3 seconds, and the fade runs from 0.18 to 0.6, ending together
        // with the zoom. Only then may Hide deactivate the container, or the end would be cut off.
        m_AnimationHide = new Sequence(m_ContainerEntrance)
            .Append(m_ImageGallery.ScaleTo(2.2f, SecondsToEnter).With(Ease.IN_OUT_QUAD))
            .Insert(0, m_Sign.MoveTo(hidden, SecondsToEnter / 2).With(Ease.IN_CUBIC))
            .Insert(SecondsToEnter * 0.3f, m_ContainerEntrance.FadeTo(0, SecondsToEnter * 0.7f).From(1f).With(Ease.LINEAR))
            .AppendCall(Hide);
    }

    protected override void OnCreated() => Owner.Add(m_ContainerEntrance);

    private static void PaintCords(SKCanvas canvas)
    {
        // Two cords, each 7 wide, near the edges of the 400 wide artwork.
        foreach (var x in new[] { 10, 384 }) canvas.Round(SKRect.Create(x, 0, 7, 600), 3, Palette.GoldShade, Palette.GoldLight, Palette.Gold);
    }
}
