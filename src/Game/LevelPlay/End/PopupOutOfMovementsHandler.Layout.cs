/*
 * Assembles the popup that sells extra moves: the offer, the card with what may be lost, the
 * battlepass offer, the pay button and the purse. Layout arranges elements that are mostly created
 * as fields, while Setup and ShowReward write the changing texts and pictures into them. Layout
 * also creates m_SeeBoard, which Setup resets, so it has to run before Setup.
 */
using SkiaSharp;
using Starveil.Economy;
using Starveil.LevelVisuals;
using Starveil.Shop;
using Starveil.Ui;

namespace Starveil.LevelPlay;

public sealed partial class PopupOutOfMovementsHandler
{
    /// <summary>
    /// Tells the shop where it was opened from, both by a tap on the purse and by a payment that
    /// fails. Setup appends BP to it for the battlepass offer.
    /// </summary>
    private const string Source = "shop_fromOutOfMoves";

    private readonly PopupPaper m_Paper = new() { Gap = Space.S };
    private readonly MovesCounter m_ExtraMovesLabel = new() { Sign = "+" };
    private readonly Label m_KeepPlayingInfoText = new() { Style = TypeScale.Body, Color = Palette.Ink };
    private readonly PictureElement m_RocketImage = PictureOf(Sprite.ROCKET, 172), m_BombImage = PictureOf(Sprite.BOMB, 172);
    private readonly PictureElement m_LosingPicture = new() { Width = 100, Height = 100 };
    private readonly Label m_LosingText = new() { Style = TypeScale.Body, Color = Palette.Ink, AlignX = Align.START, Grow = 1 };
    private readonly Card m_LosingRewardPanel = new();
    private readonly ShopBattlepassHandler m_ShopBattlepassHandler = new();
    private readonly CurrencyTracker m_GoldTracker = new(Global.CURRENCY_TYPE.SOFT)
    {
        Name = "Purse",
        Anchors = Anchors.Point(0.5f, 334 / Canvas.HEIGHT),
        OnClick = () => ShopPopupHandler.Open(Source),
    };

    private readonly SimpleTidParser m_PlayOn = new("GAMEPLAY/SCREEN/TID_PLAY_ON")
    {
        Style = TypeScale.Heading,
        Color = SKColors.White,
        Finish = TextFinish.Edge(Palette.Go.Deep),
    };

    private readonly Label m_Price = new() { Style = TypeScale.Heading, Color = SKColors.White, Finish = TextFinish.Edge(Palette.Go.Deep) };
    /// <summary>
    /// Created in Layout rather than here, because it needs the finished background.
    /// </summary>
    private CanvasPopupController m_SeeBoard = null!;

    protected internal override Element Layout(PopupHandler popup)
    {
        // A careless tap must not lose the level.
        popup.m_BackgroundClosesPopup = false;
        // One card serves all rewards: ShowReward swaps its picture and text, and
        // ShowNextLostReward scales the panel around them.
        m_LosingRewardPanel.Children = [new Row { Gap = Space.S, Children = [m_LosingPicture, m_LosingText] }];
        m_Paper.Rows =
        [
            new Row { Gap = Space.S, Justify = Justify.CENTER, Children = [m_ExtraMovesLabel, m_RocketImage, m_BombImage] },
            m_KeepPlayingInfoText, m_LosingRewardPanel, m_ShopBattlepassHandler,
        ];
        m_Paper.Foot = new Button { Name = "PlayOn", Width = 660, Height = 150, OnClick = PayAndContinue, Children = [BuildPrice()] };
        // The paper and the purse share one background, so the controller that receives this
        // background handles them together.
        var background = new PopupBackgroundController(new Element { Children = [m_Paper, m_GoldTracker] });
        m_SeeBoard = new CanvasPopupController(background)
        {
            m_SeeBoardText = () => LevelTexts.SeeBoard,
            m_HideBoardText = () => LevelTexts.BackToOffer,
        };
        return new Element { Children = [background, m_SeeBoard] };
    }

    private static PictureElement PictureOf(Sprite sprite, float size) => new() { Picture = new PiecePicture(sprite), Width = size, Height = size };

    /// <summary>
    /// The button gets a row instead of a plain text, because a coin picture stands between the
    /// words and the price.
    /// </summary>
    private Row BuildPrice() => new()
    {
        Gap = Space.S,
        Justify = Justify.CENTER,
        Margin = new Edges(0, 0, 0, 11),
        Children =
        [
            m_PlayOn,
            new Element { AlignY = Align.CENTER, Children = [PictureOf(Sprite.COIN, 64)] },
            m_Price,
        ],
    };
}
