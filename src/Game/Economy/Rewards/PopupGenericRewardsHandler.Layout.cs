/*
 * Builds the popup's elements and fits the grid to the number of rewards. Layout assembles the
 * tree and connects the button; after that, Setup fills it in a fixed order: ShowBubble picks the
 * picture, SelectLayout sets the slots, size and margin, and ShowPage reads these to create the
 * rewards. SelectLayout must therefore run before the first ShowPage, and it is not run again for
 * further pages.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Economy;

public sealed partial class PopupGenericRewardsHandler
{
    private static readonly ParticleStyle Glints = new()
    {
        Pictures = [LightPictures.Glint],
        Rate = 7,
        Area = new Vector2(460, 460),
        Size = new(26, 64),
        Life = new(0.9f, 1.8f),
        Glows = true,
        Colors = [Palette.GoldLight.WithAlpha(0), Palette.GoldLight, Palette.Gold.WithAlpha(0)],
    };

    private readonly Bubble m_EventBubble = new();
    private readonly Label m_TextTitle = new()
    {
        Style = TypeScale.Title with { Size = 84 },
        Finish = FestiveText.Gold,
        Flow = new TextFlow { LineHeight = 1.1f, MaxLines = 2, Overflow = TextOverflow.SHRINK },
        Margin = new Edges(0, Space.S, 0, 0),
    };
    private readonly Label m_TextSubtitle = new()
    {
        Style = TypeScale.Body,
        Color = Palette.Ivory,
        Finish = TextFinish.Edge(Palette.Plum.Fade(0.8)),
        Margin = new Edges(0, Space.S / 2, 0, Space.M),
    };

    /// <summary>
    /// Holds the velvet and the grid on top of each other. SelectLayout gives it the size of the
    /// cells plus a border of Space.M on each side.
    /// </summary>
    private readonly Element m_Tray = new() { AlignX = Align.CENTER };
    private readonly Plate m_Velvet = new() { Corner = Radius.PANEL };
    private readonly Grid m_RewardsContainer = new() { CentersLastRow = true, AlignY = Align.CENTER };
    /// <summary>
    /// Its own click feedback is off because OnClose gives it, for every page; otherwise it would
    /// come twice.
    /// </summary>
    private readonly Button m_Button = new()
    {
        Width = 580,
        Height = 166,
        AlignX = Align.CENTER,
        Margin = new Edges(0, Space.L, 0, 0),
        HasClickFeedback = false,
    };
    /// <summary>
    /// Sits on the button and shows how many rewards are still to come. ShowPage hides it on the
    /// last page.
    /// </summary>
    private readonly Badge m_More = new() { Tone = Palette.Calm, Position = new Vector2(-16, 12) };
    private readonly ParticleElement m_Glints = new(Glints) { BlocksTouches = false };
    /// <summary>
    /// Rewards per page, as columns times rows. ShowPage takes this many and keeps the rest for the
    /// next page.
    /// </summary>
    private int m_Slots;
    /// <summary>
    /// The margin fills a reward up to its cell: with four rewards, 252 + 2 * 49 = 350.
    /// </summary>
    private float m_RewardSize, m_RewardMargin;

    protected internal override Element Layout(PopupHandler popup)
    {
        popup.m_IntroAudioSound = AudioManager.SoundEffectId.OPEN_REWARD;
        m_Button.Style = TypeScale.Title with { Size = 76 };
        // Also serves as the button for the next page: while rewards remain, OnClose shows them
        // and returns false, which keeps the popup open.
        m_Button.OnClick = popup.ClosePopup;
        m_Button.Add(m_More);
        m_Tray.Children = [m_Velvet, m_RewardsContainer];
        return new Element
        {
            Children =
            [
                new RewardsBackdrop(),
                new Column
                {
                    AlignY = Align.CENTER,
                    Margin = new Edges(60, 0),
                    Children = [m_EventBubble, m_TextTitle, m_TextSubtitle, m_Tray, m_Button],
                },
                m_Glints,
            ],
        };
    }

    /// <summary>
    /// Chooses the layout for a number of rewards: the fewer there are, the larger they are. Later pages keep the size of the first one.
    /// </summary>
    private void SelectLayout(int count)
    {
        // The integer divisions round the rows up: three rewards get (3 + 1) / 2 = 2 rows, seven
        // get (7 + 2) / 3 = 3. Rows stop at three, so ten rewards show nine on the first page and
        // one on the second. The last two values are the sides of a cell and of the reward in it.
        var (columns, rows, cell, size) = count switch
        {
            1 => (1, 1, 620, 484),
            <= 4 => (2, (count + 1) / 2, 350, 252),
            _ => (3, Math.Min((count + 2) / 3, 3), 272, 196),
        };
        (m_Slots, m_RewardSize, m_RewardMargin) = (columns * rows, size, (cell - size) / 2);
        // A single reward stands free, without the panel behind it.
        m_Velvet.Active = count != 1;
        (m_Tray.Width, m_Tray.Height) = (columns * cell + 2 * Space.M, rows * cell + 2 * Space.M);
        (m_RewardsContainer.Columns, m_RewardsContainer.Width) = (columns, columns * cell);
    }

    /// <summary>Shows where the rewards come from: the picture of an event or of the daily tasks, or else a present.</summary>
    private sealed class Bubble : Element
    {
        private const float Diameter = 228;

        /// <summary>
        /// May be null, in which case only the coloured disc with its rim is drawn.
        /// </summary>
        private IPicture? m_Picture;
        private SKColor m_Color;

        public Bubble() => (Width, Height, AlignX) = (Diameter, Diameter, Align.CENTER);

        public void Show(IPicture? picture, SKColor color)
        {
            (m_Picture, m_Color) = (picture, color);
            // The picture and colour are plain fields, so a change is not seen without this.
            Repaint();
        }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Shadow(area, Diameter / 2, 12, 14, 0.5);
            canvas.Round(area, Diameter / 2, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
            // Shrinks the area in place, so everything after it is drawn inside a gold rim 9 wide.
            // The picture is inset by another 14, which leaves it 228 - 18 - 28 = 182 across.
            area.Inflate(-9, -9);
            canvas.Round(area, Diameter / 2, m_Color.Blend(SKColors.White, 0.35f), m_Color, m_Color.Blend(Palette.Night, 0.35f));
            canvas.Glow(area.MidX, area.MidY - 10, Diameter * 0.46f, SKColors.White.Fade(0.4));
            m_Picture?.Draw(canvas, SKRect.Inflate(area, -14, -14));
        }
    }
}
