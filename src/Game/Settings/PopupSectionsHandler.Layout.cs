/*
 * Builds the side menu, a paper on the right with the player's avatar, name, team, likes, account
 * box and rows, and the animations that slide it in and out. Layout creates the tree and connects
 * taps to their handlers. Setup later writes the player's data into the fields, which is why those
 * elements are fields while the plain containers exist only inside the tree.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.Settings;

public sealed partial class PopupSectionsHandler
{
    /// <summary>
    /// Left is the strip that stays free beside the paper. It sets both the paper's margin and the
    /// distance of the slide, so the two stay in step.
    /// </summary>
    private const float Left = 230, SecondsOfSlide = 0.32f;

    private readonly AvatarView m_Avatar = new(250) { Anchors = Anchors.Top, Pivot = new(0.5f, 0) };
    private readonly Label m_UsernameText = new() { Style = TypeScale.Title, Color = Palette.Ink, Overflow = TextOverflow.SHRINK, Height = 84 };
    private readonly Label m_TeamText = new() { Color = Palette.InkSoft };
    private readonly Label m_LikesText = new() { Color = Palette.Ivory };
    private readonly Label m_VelkIdText = new() { Color = Palette.Ink };
    private readonly Button m_VelkIdButton = new() { Name = "Account", Height = 124 };
    private readonly Badge m_SaveProgressExclamation = new() { Text = "!", Position = new(-8, 4) };
    private readonly ListRow m_Settings = new(Icons.Gear) { Name = "Settings" }, m_Shop = new(Icons.Bag) { Name = "Shop" };
    private readonly ListRow m_Boutique = new(Icons.Gem) { Name = "Boutique" }, m_JoinUs = new(Icons.Club) { Name = "JoinUs" };
    private readonly OndineInstagramHandler m_OndineInstagramHandler = new();

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Avatar.OnTap = _ => OnAvatarClicked();
        (m_VelkIdButton.OnClick, m_Settings.OnClick, m_Shop.OnClick) = (OnVelkIdClicked, OnSettingsClicked, OnShopClicked);
        (m_Boutique.OnClick, m_JoinUs.OnClick) = (OnBoutiqueClicked, OnJoinUsClicked);
        // A child of the button, so the mark is placed relative to it and moves with it.
        m_VelkIdButton.Add(m_SaveProgressExclamation);

        var paper = new Side
        {
            Margin = new Edges(Left, 0, 0, 0),
            Children =
            [
                new Column
                {
                    Gap = Space.L,
                    Margin = new Edges(Space.L, 170, Space.M, 0),
                    Children =
                    [
                        new Element { Height = 262, Children = [m_Avatar] },
                        new Column
                        {
                            Gap = 10,
                            Children =
                            [
                                m_UsernameText, m_TeamText,
                                new Plate { AlignX = Align.CENTER, MinWidth = 220, Height = 68, Children = [m_LikesText] },
                            ],
                        },
                        new Hollow { Padding = Space.M, Children = [new Column { Gap = Space.S, Children = [m_VelkIdText, m_VelkIdButton] }] },
                        new RowList(m_Settings, m_Shop, m_Boutique, m_JoinUs, m_OndineInstagramHandler),
                    ],
                },
                new CloseButton { Width = 100, Height = 100, Anchors = Anchors.TopLeft, Position = new(4, 176) },
            ],
        };
        // The paper's left edge rests at 230, so this offset takes it to 230 + WIDTH - 230 + 60,
        // which is 60 past the right edge of the canvas.
        var outside = new Vector2(Canvas.WIDTH - Left + 60, 0);
        popup.m_IntroAnimation = new Sequence(paper).Append(paper.MoveTo(Vector2.Zero, SecondsOfSlide).From(outside).With(Ease.OUT_CUBIC));
        // Leaves in half the time of the entrance, 0.16 instead of 0.32 seconds, and ends where
        // the entrance begins.
        popup.m_OutroAnimation = new Sequence(paper).Append(paper.MoveTo(outside, SecondsOfSlide / 2).From(Vector2.Zero).With(Ease.IN_CUBIC));
        return paper;
    }

    /// <summary>Paper that hangs in from the right edge of the screen.</summary>
    private sealed class Side : Element
    {
        public Side() => Solid = true;

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            // The panel reaches 100 beyond the area at the top, right and bottom, so its outline
            // there falls outside and just the left edge shows.
            canvas.Panel(SKRect.Inflate(area with { Right = area.Right + 100 }, 0, 100), 72);
            canvas.Glow(area.MidX, 280, 330, Palette.Gold.Fade(0.5));
        }
    }
}
