using System.Numerics;
using SkiaSharp;
using Starveil.Characters;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Menus;

/// <summary>
/// Takes the place of a section that the player cannot use, because it is locked or not available. A character says what there will be, and a button
/// leads to the next level, or to the jewel that has to be finished first.
/// </summary>
public sealed class SectionNotice : Element
{
    private const float PaperTop = 1090;

    private readonly SpeakingFigure m_Guide = new()
    {
        Width = 420,
        Height = 500,
        Anchors = Anchors.TopLeft,
        Pivot = new(0.5f, 1),
        Position = new(330, PaperTop + 10),
    };
    private readonly PictureElement m_Lock = new()
    {
        Picture = new PiecePicture(Sprite.PADLOCK),
        Width = 400,
        Height = 400,
        Anchors = Anchors.TopLeft,
        Position = new(770, PaperTop - 150),
    };

    private readonly Label m_Words = new()
    {
        Style = TypeScale.Body with { Size = 40 },
        Color = Palette.Ink,
        AlignY = Align.CENTER,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly Label m_Title = new()
    {
        Style = TypeScale.Title with { Size = 72 },
        Color = SKColors.White,
        Finish = FestiveText.Gold,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly Button m_Play = new()
    {
        Grow = 1,
        Style = TypeScale.Title,
        OnClick = () => MenusScreenManager.Instance.OnPlayClickedFromLockedSection(),
    };
    private readonly Button m_Craft = new()
    {
        Grow = 1,
        Style = TypeScale.Title,
        Tone = Palette.Craft,
        OnClick = () => MenusScreenManager.Instance.OnCraftClickedFromLockedSection(),
    };

    /// <summary>Shows three examples of what the section has to offer. The middle one is the largest.</summary>
    public SectionNotice(Element left, Element middle, Element right) => Children =
    [
        Hang(left, 230, 320), Hang(right, 850, 320), Hang(middle, 540, 440),
        m_Guide,
        new Panel
        {
            Height = 190,
            AlignY = Align.START,
            Margin = new Edges(60, PaperTop, 60, 0),
            Padding = new Edges(Space.L, Space.S),
            Children = [m_Words],
        },
        m_Lock,
        new Element { Height = 130, AlignY = Align.START, Margin = new Edges(50, 1310, 50, 0), Children = [m_Title] },
        new Row { Gap = Space.M, Height = 170, AlignY = Align.START, Margin = new Edges(140, 1460, 140, 0), Children = [m_Craft, m_Play] },
    ];

    /// <summary>Says what it takes to unlock the section.</summary>
    /// <param name="about">What the player can do in the section.</param>
    /// <param name="isJewelMissing">True if the player has reached the level, but has not finished the first jewel.</param>
    public void ShowLocked(string guide, string about, string requirement, bool isJewelMissing = false) =>
        Show(guide, about, requirement, isLocked: true, canPlay: !isJewelMissing, canCraft: isJewelMissing);

    /// <summary>Says why the section is not available, although the player has unlocked it.</summary>
    public void ShowAway(string guide, string reason, MenusScreenManager.MenuSection section) =>
        Show(guide, reason, MenuTexts.NameOf(section), isLocked: false, canPlay: true, canCraft: true);

    private void Show(string guide, string words, string title, bool isLocked, bool canPlay, bool canCraft)
    {
        (m_Guide.Pose, m_Words.Text, m_Title.Text) = (guide, words, title);
        (m_Lock.Active, m_Play.Active, m_Craft.Active) = (isLocked, canPlay, canCraft);
        (m_Play.Text, m_Craft.Text) = (MenuTexts.Play, LocalizedTexts.Craft);
        m_Guide.Position = m_Guide.Position with { X = isLocked ? 330 : Canvas.WIDTH / 2 };
    }

    private static Element Hang(Element exhibit, float x, float size)
    {
        (exhibit.Width, exhibit.Height, exhibit.Anchors, exhibit.Position) = (size, size, Anchors.TopLeft, new Vector2(x, 340));
        return exhibit;
    }
}
