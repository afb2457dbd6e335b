/*
 * Lays out and paints a gallery's entry in a list: its picture in a rim, the wealth, a like button
 * and a coin value that floats up. The constructor chooses between a wide form, with the details
 * below the picture, and a card, with them on top of it. SetRim and Paint share m_Rim and m_Foot:
 * SetRim insets the window by the width of the rim, and Paint draws the rim that shows around it.
 * m_Foot therefore has to be set before SetRim is called.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Social;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Gallery;

public sealed partial class GallerySlotHandler
{
    /// <summary>
    /// The size of the card form only; the wide form sets its own height.
    /// </summary>
    public const float WIDTH = 396, HEIGHT = 636;

    private const float Corner = 44, SecondsOfCoin = 0.7f, WidePictureHeight = 254;

    /// <summary>The portrait frame that also gives the gallery a golden rim.</summary>
    private const int GoldenFrame = 4;

    private readonly PictureElement m_ImageGallery = new();
    private readonly Element m_Window = new() { Clip = true };

    private readonly AvatarView m_FriendAvatar = new(124)
    {
        Anchors = Anchors.Point(0, 1),
        Pivot = new Vector2(0, 0.5f),
        Position = new Vector2(18, -168),
    };

    private readonly Label m_FriendName = RowText.Name();
    private readonly Label m_FriendWealth = RowText.Second();

    private readonly Button m_ButtonLike = new()
    {
        Name = "Like",
        Tone = Palette.Calm,
        Glyph = Icons.Thumb,
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Height = 88,
        AlignY = Align.END,
    };

    /// <summary>
    /// Lies over the other parts, so it must let touches through to them.
    /// </summary>
    private readonly Label m_AnimatedCoinValue = new()
    {
        Style = TypeScale.Title,
        Color = Palette.GoldLight,
        Finish = TextFinish.Edge(Palette.Umber),
        Anchors = Anchors.Middle,
        BlocksTouches = false,
    };

    private readonly Sequence m_AnimationCoin;
    private readonly TutorialHighlightHandler m_TutorialHighlight = new(HighlightedElement.FRIEND_ENTRY) { Enabled = false };

    /// <summary>The height of the space below the picture.</summary>
    private readonly float m_Foot;

    /// <summary>
    /// Change it through SetRim, which also adapts the margin of the window.
    /// </summary>
    private Rim m_Rim;

    /// <param name="isWide">Whether everything else is below the picture. For lists in which it is clear whose gallery this is.</param>
    public GallerySlotHandler(bool isWide = false)
    {
        (OnClick, m_ButtonLike.OnClick) = (Visit, OnLikeClick);
        AddComponent(m_TutorialHighlight);
        if (isWide)
        {
            (Height, m_Foot) = (WidePictureHeight + 102, 102);
            (m_FriendWealth.Style, m_FriendWealth.Color) = (TypeScale.Number with { Size = 34 }, Palette.Ink);
            (m_FriendWealth.AlignY, m_FriendWealth.Margin) = (Align.END, new Edges(0, 0, 0, 20));
            (m_ButtonLike.Width, m_ButtonLike.AlignX) = (230, Align.END);
            // Portrait and name are left out here. The height is 254 + 102 = 356, of which the
            // lower 102 hold the wealth and the like button.
            m_Window.Children = [m_ImageGallery];
            Children = [m_Window, m_FriendWealth, m_ButtonLike, m_AnimatedCoinValue];
        }
        else
        {
            // Leaves m_Foot at 0, so the picture takes the full height.
            LayOutCard();
        }
        // Rising takes 0.7 seconds, while growing (0.35) and fading in (0.175) start with it.
        // Fading out follows, so the whole lasts 1.05 seconds.
        m_AnimationCoin = new Sequence(m_AnimatedCoinValue)
            .Append(m_AnimatedCoinValue.MoveTo(new Vector2(0, -60), SecondsOfCoin).From(Vector2.Zero).With(Ease.OUT_CUBIC))
            .Join(m_AnimatedCoinValue.ScaleTo(1.12f, SecondsOfCoin / 2).From(new Vector2(0.6f)).With(Ease.OUT_BACK))
            .Join(m_AnimatedCoinValue.FadeTo(1, SecondsOfCoin / 4).From(0f))
            .Append(m_AnimatedCoinValue.FadeTo(0, SecondsOfCoin / 2));
        // The sequence starts at alpha 0, which keeps the label hidden until it is first played.
        m_AnimationCoin.Rewind();
        // USUAL is already the default of m_Rim; the call is needed for the margin and the rounded
        // corners of the window.
        SetRim(Rim.USUAL);
    }

    private enum Rim { USUAL, OWN, GOLDEN }

    private void LayOutCard()
    {
        (Width, Height) = (WIDTH, HEIGHT);
        (m_FriendName.Color, m_FriendName.Flow) = (Palette.Ivory, m_FriendName.Flow with { SmallestSize = 20 });
        m_FriendWealth.Color = Palette.GoldLight;
        // The left margin clears the portrait: 18 + 124 = 142, plus a gap of 10. Both are centred
        // on the same line, 168 above the bottom.
        var names = new Column
        {
            Anchors = new Anchors(0, 1, 1, 1),
            Pivot = new Vector2(0.5f, 0.5f),
            Position = new Vector2(0, -168),
            Margin = new Edges(152, 0, 20, 0),
            Children = [m_FriendName, m_FriendWealth],
        };
        // Taps on the portrait or the names go to the profile handler, while the slot's own click
        // is Visit.
        m_FriendAvatar.OnTap = names.OnTap = _ => OnProfileClicked();
        m_Window.Children = [m_ImageGallery, new Dusk(350)];
        m_ButtonLike.Margin = new Edges(22, 0, 22, 20);
        Children = [m_Window, names, m_FriendAvatar, m_ButtonLike, m_AnimatedCoinValue];
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        // Keeps shadow and rim around the picture alone, without the space below it.
        area.Bottom -= m_Foot;
        canvas.Shadow(area, Corner, 12, 14, 0.55);
        canvas.Round(area, Corner, Palette.GoldLight, m_Rim == Rim.USUAL ? Palette.GoldShade : Palette.Gold,
            m_Rim == Rim.USUAL ? Palette.Bronze : Palette.GoldDeep);
        // The corner shrinks by the same 8 as the area, which keeps this line parallel to the
        // outer edge.
        if (m_Rim == Rim.GOLDEN) canvas.Outline(SKRect.Inflate(area, -8, -8), Corner - 8, 4, Palette.Bronze.Fade(0.7), Palette.GoldLight);
        if (m_Rim == Rim.OWN) canvas.Outline(SKRect.Inflate(area, -5, -5), Corner - 5, 7, Palette.Calm.Light, Palette.Calm.Base);
    }

    private void SetRim(Rim rim)
    {
        Repaint(ref m_Rim, rim);
        var width = rim switch { Rim.GOLDEN => 15, Rim.OWN => 11, _ => 5 };
        // The bottom also leaves out the foot: a golden rim in the wide form gives 15 + 102 = 117.
        m_Window.Margin = new Edges(width, width, width, width + m_Foot);
        m_Window.ClipRadius = Corner - 6;
    }
}
