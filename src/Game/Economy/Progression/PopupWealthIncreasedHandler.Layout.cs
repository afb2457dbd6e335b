/*
 * Builds the reward popup: a picture with the amount at the top, a tray of rewards that overlaps
 * it, then the unlocked materials, a text and the claim button. The elements are fields because
 * Setup fills them anew for each mark, while Layout only arranges them. Setup also chooses between
 * the two backgrounds and passes the materials to SetupUnlockedMaterials, which makes one card for
 * each.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Content;
using Starveil.Jewels;
using Starveil.Ui;

namespace Starveil.Economy;

public sealed partial class PopupWealthIncreasedHandler
{
    private const float PaperWidth = 960, HeightOfPicture = 430, RimOfPaper = 9.5f, RewardSize = 210, HeightOfTray = 286,
        MaterialHeight = 240, MaterialSize = 108;
    private const int MaterialsInRow = 4, MostMaterials = 8;

    private readonly Label m_TextSubtitle = new()
    {
        Style = TypeScale.Heading with { Size = 42 },
        Color = Palette.Ivory,
        Finish = TextFinish.Edge(Palette.Plum.Fade(0.85)),
    };
    private readonly Label m_TextWealthValue = new()
    {
        Style = TypeScale.Display with { Size = 124 },
        Finish = FestiveText.Gold,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly Label m_TextSpecialText = new()
    {
        Style = TypeScale.Body with { Size = 34 },
        Color = Palette.InkSoft,
        Margin = new Edges(Space.L, 0),
    };
    /// <summary>
    /// Both backgrounds fill the same frame. Setup makes one of them active and the other inactive,
    /// so their order in the layout doesn't matter.
    /// </summary>
    private readonly Element m_ContainerBackgroundWealth = new Artwork(PaintSplendour), m_ContainerBackgroundGallery;
    private readonly PictureElement m_ImageBackgroundGallery = new();
    private readonly Row m_Rewards = new() { Gap = Space.M, Justify = Justify.CENTER };
    private readonly Label m_TextUnlocks = new() { Style = TypeScale.Body with { Weight = FontWeight.BOLD }, Color = Palette.InkSoft };
    private readonly Grid m_Materials = new() { Columns = MaterialsInRow, Gap = Space.S, CentersLastRow = true };
    private readonly Column m_ContainerUnlocks;
    private readonly Button m_ButtonClaim = new()
    {
        Name = "Claim reward",
        Width = 580,
        Height = 156,
        Style = TypeScale.Title,
        Anchors = Anchors.Bottom,
    };

    public PopupWealthIncreasedHandler()
    {
        // These elements contain other instance fields, which a field initializer can't refer to,
        // so they are made here. The dimming comes after the gallery picture to darken it behind
        // the subtitle and the amount.
        m_ContainerBackgroundGallery = new Element { Children = [m_ImageBackgroundGallery, new Artwork(canvas => canvas.Dim(0.4))] };
        m_ContainerUnlocks = new Column { Gap = Space.S, Margin = new Edges(Space.L, 0), Children = [m_TextUnlocks, m_Materials] };
        m_ButtonClaim.OnClick = OnClaimClicked;
    }

    /// <summary>
    /// The lower column starts at 430 - 120 = 310, so the tray, 286 high, covers the lower part of
    /// the picture and ends at 596. The column's margin of 120 at the bottom keeps its contents
    /// away from the claim button, which is anchored to the panel's lower edge and not part of the
    /// column.
    /// </summary>
    protected internal override Element Layout(PopupHandler popup) => new Panel
    {
        Width = PaperWidth,
        Anchors = Anchors.Middle,
        Padding = 0,
        Children =
        [
            // Its upper corners are those of the paper, its lower edge is straight.
            new Element
            {
                // This outer clip has square corners and cuts the taller element inside it at
                // HeightOfPicture.
                Clip = true,
                Height = HeightOfPicture,
                AlignY = Align.START,
                Margin = new Edges(RimOfPaper, RimOfPaper, RimOfPaper, 0),
                Children =
                [
                    new Element
                    {
                        // Higher than the outer clip by one corner radius, so that the rounded
                        // lower corners fall outside and only the upper ones are seen.
                        Clip = true,
                        ClipRadius = Radius.PANEL - RimOfPaper,
                        Height = HeightOfPicture + Radius.PANEL,
                        AlignY = Align.START,
                        Children = [m_ContainerBackgroundWealth, m_ContainerBackgroundGallery],
                    },
                    new Column { Margin = new Edges(Space.L, 50, Space.L, 0), Gap = 10, Children = [m_TextSubtitle, m_TextWealthValue] },
                ],
            },
            new Column
            {
                Gap = Space.M,
                Margin = new Edges(0, HeightOfPicture - 120, 0, 120),
                Children =
                [
                    new Plate { Corner = Radius.PANEL, Width = 580, Height = HeightOfTray, AlignX = Align.CENTER, Children = [m_Rewards] },
                    m_ContainerUnlocks, m_TextSpecialText,
                ],
            },
            m_ButtonClaim,
            new CloseButton { Anchors = Anchors.TopRight, Position = new(-28, 26) },
        ],
    };

    private static void PaintSplendour(SKCanvas canvas)
    {
        // The artwork starts one rim inside the paper, so the paper's middle is at 960 / 2 - 9.5 =
        // 470.5 in its own coordinates. Rays and glow would be off centre without this.
        const float middle = (PaperWidth / 2) - RimOfPaper;
        canvas.Round(new SKRect(0, 0, PaperWidth, HeightOfPicture), 0, Palette.Mauve, Palette.Velvet, Palette.Plum);
        canvas.Rays(middle, HeightOfPicture / 2, 720, Palette.Candle.Fade(0.55), 14, 0.02f);
        canvas.Glow(middle, HeightOfPicture / 2, 360, Palette.GoldLight.Fade(0.5));
        canvas.Glints(new SKRect(0, 0, PaperWidth, HeightOfPicture), 22, 9);
    }

    /// <summary>
    /// Called by each Setup. An empty list, which Setup passes for likes, hides the caption
    /// together with the grid.
    /// </summary>
    private void SetupUnlockedMaterials(IReadOnlyList<UnlockedMaterial> materials)
    {
        m_TextUnlocks.Text = LocalizedTexts.NewJewelry;
        m_ContainerUnlocks.Active = materials.Count > 0;
        // Setup can run again on the same popup, and the cards of the last mark would otherwise
        // stay in front of the new ones.
        m_Materials.DestroyChildren();
        // At most two rows of four fit. Of 11 materials the first 8 are shown and the other 3 left
        // out without a hint; with 5, the single card of the second row is centred.
        foreach (var material in materials.Take(MostMaterials)) m_Materials.Add(CreateCard(material));
    }

    private static Card CreateCard(UnlockedMaterial material)
    {
        var picture = new PictureElement { Width = MaterialSize, Height = MaterialSize, AlignX = Align.CENTER };
        material.m_DisplayImage.ShowIn(picture);
        if (material.m_IsShiny) picture.Add(new Shine());
        var name = new Label
        {
            Text = material.m_Name,
            Style = TypeScale.Caption with { Size = 28 },
            Color = Palette.Ink,
            // A single word can be long in German.
            Flow = new TextFlow { MaxLines = 3, Overflow = TextOverflow.SHRINK, SmallestSize = 20 },
            Grow = 1,
        };
        // The height is fixed so that all cards are equal. The picture takes 108 of it, and the
        // name grows into the rest, shrinking from size 28 to no less than 20.
        return new Card
        {
            Height = MaterialHeight,
            Padding = new Edges(10, 14),
            Children = [new Column { Children = [picture, name] }],
        };
    }
}
