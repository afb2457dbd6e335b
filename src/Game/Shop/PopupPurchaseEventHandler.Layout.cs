/*
 * Lays out a purchase offer with a banner at the top, the contents below it and the buy button at
 * the foot. ShowBanner either shows the picture it is given or composes one, with the first item
 * large in the middle and others around it. It reads the items from m_Offer, which must be set by
 * then. The discount seal paints its own toothed disc under its text and lands when OnAfterOpen
 * runs.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Content;
using Starveil.Economy;
using Starveil.Ui;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Shop;

public sealed partial class PopupPurchaseEventHandler
{
    private const float HeightOfBanner = 552, CornerOfBanner = 44;

    /// <summary>The amount of coins that is shown as an open chest full of gold.</summary>
    private const int FullChest = 28000;

    /// <summary>The position, size and angle of the items around the gold.</summary>
    private static readonly (Vector2 Place, float Size, float Turn)[] Places =
    [
        (new(-286, 92), 176, -14), (new(294, -40), 196, 10), (new(-276, -104), 164, -8),
    ];

    private readonly PopupPaper m_Paper = new() { Gap = Space.S };
    private readonly ShopOfferHandler m_ShopOffer = ShopOfferHandler.CreateLarge();
    private readonly Element m_Things = new();
    private readonly PictureElement m_ImageBanner = new() { Width = 480, Height = 480, Anchors = Anchors.Middle, Position = new(0, 16) };
    private readonly DiscountSeal m_TextDiscount = new() { Anchors = Anchors.BottomRight, Position = new(-104, -88), Rotation = -10 };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_ShopOffer.m_ContainerButtonBuy.Button.OnClick = OnBuyClicked;
        (m_ShopOffer.m_ContainerButtonBuy.Width, m_ShopOffer.m_ContainerButtonBuy.Height) = (580, 166);
        // The rays measure 620 and the banner is 552 high, so they are clipped to its rounded
        // shape.
        var light = new Element
        {
            Clip = true,
            ClipRadius = CornerOfBanner,
            Margin = 3,
            Children = [new TurningRays(620, Palette.Candle.Fade(0.5)) { Anchors = Anchors.Middle }],
        };
        m_Paper.Rows =
        [
            new ShowWindow
            {
                Corner = CornerOfBanner,
                Height = HeightOfBanner,
                Margin = new Edges(-12, 0),
                Children = [light, m_Things, m_ImageBanner, m_TextDiscount],
            },
            m_ShopOffer,
        ];
        m_Paper.Foot = m_ShopOffer.m_ContainerButtonBuy;
        return m_Paper;
    }

    protected internal override void OnAfterOpen() => m_TextDiscount.Land();

    private void ShowBanner(IPicture? banner)
    {
        var kinds = ShopOfferPanelHandler.Group(m_Offer.purchaseDef.m_Items ?? []);
        // Both layers are reset before the early return, so nothing from an earlier call stays
        // behind, whichever kind of banner comes next.
        m_Things.DestroyChildren();
        m_ImageBanner.Picture = banner;
        if (banner != null || kinds.Count == 0) return;

        var main = kinds[0][0];
        // Coins get the same full chest whatever their amount. In Fan the amount counts: 5 gives
        // three pieces and 6 gives six, but CUSTOMIZATION is divided by 60 first.
        if (main is { m_ItemType: ItemType.CURRENCY, m_ItemId: (int)Global.CURRENCY_TYPE.SOFT })
            GameUtils.DataManager.GetGenericAssets()?.GetGoldImage(FullChest)?.ShowIn(m_ImageBanner);
        else m_ImageBanner.Picture = Fan.Of((Global.CURRENCY_TYPE)main.m_ItemId, main.m_Amount);
        // Skips the whole first kind, not just its first item. Zip stops at the shorter list, so
        // with five other items only the first three are shown, one for each entry in Places.
        foreach (var (item, (place, size, turn)) in kinds.Skip(1).SelectMany(items => items).Zip(Places))
            m_Things.Add(new RewardHandler(size) { HasTag = false, Anchors = Anchors.Middle, Position = place, Rotation = turn }).Setup(item);
    }

    /// <summary>The seal with the discount, which lands last.</summary>
    private sealed class DiscountSeal : Label
    {
        private const int Teeth = 18;

        public DiscountSeal()
        {
            Width = Height = 188;
            (Style, Color, Finish) = (TypeScale.Heading with { Size = 52 }, SKColors.White, TextFinish.Edge(Palette.Craft.Deep));
        }

        /// <summary>
        /// Shrinks from 1.4 times the size in 0.18 seconds; OUT_BACK goes slightly past the final
        /// size before it settles.
        /// </summary>
        public void Land() => this.ScaleTo(1, 0.18f).From(new Vector2(1.4f)).With(Ease.OUT_BACK).Play();

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            using var outline = new SKPathBuilder();
            for (var i = 0; i < Teeth * 2; i++)
            {
                // The 36 points are 10 degrees apart. Even ones lie on the full radius of 94 and
                // odd ones at 84, which makes 18 teeth.
                var (sin, cos) = MathF.SinCos(i * MathF.PI / Teeth);
                var reach = area.Width / 2 - (i % 2 == 0 ? 0 : 10);
                var point = new SKPoint(area.MidX + cos * reach, area.MidY + sin * reach);
                if (i == 0) outline.MoveTo(point);
                else outline.LineTo(point);
            }
            outline.Close();
            using var seal = outline.Detach();
            canvas.Shadow(SKRect.Inflate(area, -10, -10), area.Width / 2, 8, 8, 0.5);
            using (var gold = Surfaces.Vertical(area, Palette.GoldLight, Palette.Gold, Palette.GoldDeep)) canvas.DrawPath(seal, gold);
            // Reaches 76 from the middle, 8 less than the notches between the teeth, so a closed
            // ring of gold stays visible.
            canvas.Round(SKRect.Inflate(area, -18, -18), area.Width / 2, Palette.Craft.Light, Palette.Craft.Base);
            // The label's own painting comes last, or the disc would cover the text.
            base.Paint(canvas, area);
        }
    }
}
