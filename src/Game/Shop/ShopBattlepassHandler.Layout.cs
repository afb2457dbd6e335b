/*
 * Builds and paints the card that advertises the battle pass in the shop. The constructor lays out
 * the texts, the buy button and the picture; ShowSeason then fills them from a season and stores
 * the two colours that Paint uses. SetupExplanationMoves can afterwards replace the explanation
 * with the extra moves for a running level.
 */
using SkiaSharp;
using Starveil.Economy;
using Starveil.Events;
using Starveil.Ui;

namespace Starveil.Shop;

public sealed partial class ShopBattlepassHandler
{
    /// <summary>
    /// PictureEdge is the height of the card and the width of the picture. The picture is lower by
    /// the rim at top and bottom: 372 - 2 * 5 = 362.
    /// </summary>
    private const float PictureEdge = 372, TextWidth = 500, RimOfTile = 5;

    private readonly CardAppearance m_Appearance;
    private readonly Label m_TextTitle = new()
    {
        Style = TypeScale.Heading with { Size = 50 },
        Color = SKColors.White,
        AlignX = Align.START,
        Flow = new TextFlow { MaxLines = 1, Overflow = TextOverflow.SHRINK },
    };
    private readonly Label m_TextExplanation = new()
    {
        Style = TypeScale.Body with { Size = 33 },
        Color = Palette.Ivory,
        AlignX = Align.START,
        Grow = 1,
    };
    /// <summary>
    /// Hidden until SetupExplanationMoves shows it; ShowSeason hides it again.
    /// </summary>
    private readonly Label m_ExplanationMovesNumberText = new() { Style = TypeScale.Title, Color = SKColors.White, Active = false };
    /// <summary>
    /// Null unless the constructor was told to advertise lives. ShowSeason also uses this to choose
    /// between the two explanations.
    /// </summary>
    private readonly RewardHandler? m_ExplanationLives;
    private readonly PriceButton m_ContainerBuy = new(TypeScale.Button with { Size = 50 }, isOnPaper: false) { Width = 264, Height = 116 };
    private readonly TimerHandler m_TimerHandler = new() { Style = TypeScale.Label, Color = Palette.Ivory, Flow = new TextFlow { Wraps = false } };
    private readonly PictureElement m_ImageBackground = new()
    {
        Width = PictureEdge,
        Height = PictureEdge - 2 * RimOfTile,
        Anchors = Anchors.MiddleRight,
        Pivot = new(1, 0.5f),
    };
    /// <summary>
    /// Like the ground colour below, this is a plain field that Paint reads, so a change becomes
    /// visible only after a Repaint.
    /// </summary>
    private Tone m_Tone = Palette.Calm;
    private SKColor m_Ground = Palette.Night;

    /// <param name="tellsOfLives">Whether to advertise the unlimited lives that come with the pass.</param>
    public ShopBattlepassHandler(bool tellsOfLives = false)
    {
        (Height, m_Appearance) = (PictureEdge, AddComponent(new CardAppearance()));
        var explanation = new Row { Gap = Space.S, Grow = 1, Children = [m_ExplanationMovesNumberText] };
        // Added between the number of moves and the text, because the order of adding is the order
        // in the row.
        if (tellsOfLives) explanation.Add(m_ExplanationLives = new RewardHandler(84) { HasTag = false, AlignY = Align.CENTER });
        explanation.Add(m_TextExplanation);
        m_ContainerBuy.Button.OnClick = OnBuyClicked;
        Children =
        [
            m_ImageBackground,
            new Column
            {
                Width = TextWidth,
                AlignX = Align.START,
                Margin = new Edges(Space.M, 30, 0, 30),
                Children =
                [
                    m_TextTitle,
                    explanation,
                    new Row { Gap = Space.S, Children = [m_ContainerBuy, m_TimerHandler] },
                ],
            },
        ];
    }

    /// <summary>Advertises the moves that the pass adds to the running level, instead of its rewards.</summary>
    public void SetupExplanationMoves(int moves)
    {
        (m_ExplanationMovesNumberText.Text, m_TextExplanation.Text) = ($"+{moves}", Texts.Fill(LocalizedTexts.DiamondPassActivateMoves, moves));
        // Has to come after ShowSeason, which would hide the number and overwrite the explanation.
        // For 5 moves the number reads "+5".
        m_ExplanationMovesNumberText.Active = true;
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Shadow(area, Radius.BUTTON, 8, 9, 0.4);
        canvas.Round(area, Radius.BUTTON, m_Ground);
        // The clip keeps the glows and glints inside the rounded corners. It is lifted before the
        // outline, which would otherwise lose whatever part of its stroke lies outside the edge.
        canvas.Save();
        using var edge = new SKRoundRect(area, Radius.BUTTON);
        canvas.ClipRoundRect(edge, antialias: true);
        // Centre of the square at the right end that holds the picture, 186 from the right edge;
        // in an area that ends at 900, this is 714.
        var middle = area.Right - PictureEdge / 2;
        // The glows go from wide to narrow, so that the smaller, brighter ones lie on top and the
        // light gathers behind the picture.
        canvas.Glow(middle, area.MidY, 620, m_Tone.Base.Fade(0.9));
        canvas.Glow(middle, area.MidY, 330, m_Tone.Light.Fade(0.75));
        canvas.Glow(middle, area.MidY, 200, SKColors.White.Fade(0.35));
        canvas.Glints(new SKRect(area.Right - PictureEdge, area.Top + 16, area.Right - 16, area.Bottom - 16), 26, 5);
        canvas.Restore();
        canvas.Outline(area, Radius.BUTTON, RimOfTile, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
    }

    /// <summary>
    /// Accepts null: the title is then empty, the colours fall back to calm and night, and there is
    /// no picture.
    /// </summary>
    private void ShowSeason(EventDataDef? season)
    {
        m_TextTitle.Text = $"{season?.m_NameTID}";
        m_TextExplanation.Text = m_ExplanationLives == null ? ShopTexts.PassRewards : ShopTexts.PassLives;
        // Type, id and amount are fixed here, so the icon does not depend on the season.
        m_ExplanationLives?.Setup(new PurchaseDef.Item(Global.ITEM_TYPE.INF_LIFES, 0, 0));
        m_ExplanationMovesNumberText.Active = false;
        (m_Tone, m_Ground) = (season?.Tone ?? Palette.Calm, season?.m_SecondaryColor ?? Palette.Night);
        // The jewel of a season makes a better picture than its banner.
        m_ImageBackground.Picture = season is { m_HasExclusiveSet: false } ? season.m_BannerImage : null;
        // Runs after the picture has been set to the banner or cleared, so a season whose jewel is
        // not found keeps that state and not the picture of an earlier season.
        if (season != null) GameUtils.DataManager.GetJewelDataDef(season.m_HighlightedJewel)?.m_JewelPreview.SetBattlePassImage(m_ImageBackground);
        Repaint();
    }
}
