/*
 * Builds the popup for a player who has run out of lives: a heart with the size of the refill,
 * advice, a season pass offer and two buttons, one for free lives and one for the refill. Layout
 * connects the buttons to their actions. ShowTexts fills in what depends on the stored lives and
 * the price, and Setup calls it at the end of its choices because it reads their results.
 */
using SkiaSharp;
using Starveil.App;
using Starveil.Home;
using Starveil.LevelVisuals;
using Starveil.Shop;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Economy;

public sealed partial class PopupMoreLivesHandler
{
    private readonly PopupPaper m_Paper = new() { Gap = Space.S };
    private readonly Label m_Amount = new()
    {
        Style = TypeScale.Display with { Size = 96 },
        Color = SKColors.White,
        Finish = TextFinish.Edge(Palette.Craft.Deep),
        Anchors = Anchors.Middle,
        Position = new(-8, -8),
    };
    private readonly Label m_Advice = new() { Style = TypeScale.Body, Color = Palette.Ink };
    private readonly Button m_ButtonFreeLives = new() { Name = "FreeLives" }, m_ButtonPaidLives = new() { Name = "Refill" };
    private readonly Badge m_FreeLivesExclamation = new() { Text = "!", Anchors = Anchors.TopRight, Position = new(-20, 6), BlocksTouches = false };
    private readonly ShopBattlepassHandler m_ShopBattlepassHandler = new(tellsOfLives: true);
    /// <summary>
    /// Setup shows one of the two counters: lives outside a level, gold after a level.
    /// </summary>
    private readonly LivesTracker m_VisorLives = HomeScreenController.PlaceLives(new());
    private readonly CurrencyTracker m_VisorGold = new(Global.CURRENCY_TYPE.SOFT)
    {
        Anchors = Anchors.Point(0.5f, 334 / Canvas.HEIGHT),
        OnClick = () => ShopPopupHandler.Open(PopupType.SHOP, Source),
    };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_ButtonFreeLives.OnClick = () => Popups.PopAndPushPopup(PopupType.FREE_LIVES);
        m_ButtonFreeLives.Add(m_FreeLivesExclamation);
        m_ButtonPaidLives.OnClick = OnRefillClicked;
        m_Paper.CloseButton.OnClick = ClosePopup;
        m_Paper.Rows =
        [
            new Element
            {
                // The row is 20 lower than the heart, which therefore reaches beyond it. The
                // amount follows the heart in the list so that it is drawn on top.
                Height = 250,
                Children =
                [
                    new PictureElement
                    {
                        Picture = new PiecePicture(Sprite.HEART),
                        Width = 270,
                        Height = 270,
                        Anchors = Anchors.Middle,
                    },
                    m_Amount,
                ],
            },
            m_Advice, m_ShopBattlepassHandler,
        ];
        m_ButtonFreeLives.Height = m_ButtonPaidLives.Height = 140;
        m_Paper.Foot = new Column { Gap = Space.S, Width = 640, Children = [m_ButtonFreeLives, m_ButtonPaidLives] };
        return new Element { Children = [m_Paper, m_VisorLives, m_VisorGold] };
    }

    /// <summary>
    /// Needs m_LivesPurchase and the visibility of the refill button to be set already.
    /// </summary>
    private void ShowTexts(int stored)
    {
        m_Paper.Title = LivesTexts.MoreLives;
        m_Advice.Text = Texts.Fill(LivesTexts.LifeComesBack, Global.LIVE_REFRESH_TIME_MINS);
        m_ButtonFreeLives.Text = LivesTexts.FreeLives;
        // The free option gets the more prominent colour.
        m_ButtonFreeLives.Tone = stored > 0 ? Palette.Go : Palette.Calm;
        // The refill takes over the tone Go when no life is stored. With 0 stored, the buttons are
        // Calm and Go; with 2 stored, they are Go and Craft.
        m_ButtonPaidLives.Tone = stored > 0 ? Palette.Craft : Palette.Go;
        // The amount describes the refill, so it disappears together with that button.
        m_Amount.Active = m_ButtonPaidLives.Active;
        // Without a purchase definition there is no amount or price to show, and Setup has hidden
        // the refill button. Of the items, the first one gives the number of lives: an amount of 5
        // reads "+5".
        if (m_LivesPurchase is not { m_Items: [var lives, ..], m_Source: { } source }) return;
        m_Amount.Text = $"+{lives.m_Amount}";
        m_ButtonPaidLives.Text = Texts.Fill(LivesTexts.Refill, TextFormatter.FormatCoins((int)source.m_Price, withIcon: true));
    }
}
