using System.Numerics;
using SkiaSharp;
using Starveil.Economy;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>A tag beside the jewel that names a step and its price. A tap pays for it.</summary>
public sealed class JewelStepView : PressableButton
{
    private const float PriceHeight = 60, PriceWidth = 132;

    // The area in which tags are placed. Recipes give positions from -1 to 1, and 0.55 is the margin of the screen.
    private static readonly SKRect Around = SKRect.Inflate(new SKRect(540, 800, 540, 800), (540 - Space.MARGIN) / 0.55f, 850);
    private static readonly Vector2 TagSize = new(304, 118);

    private readonly Label m_DescriptionLabel = new()
    {
        Style = TypeScale.Label,
        Overflow = TextOverflow.SHRINK,
        Margin = new Edges(20, 10, 20, PriceHeight / 2 + 6),
    };

    private readonly Label m_CostLabel = new()
    {
        Style = TypeScale.Number with { Size = 34 },
        Anchors = Anchors.Bottom,
        Width = PriceWidth,
        Height = PriceHeight,
    };

    private readonly Sequence m_FadeInAnimation;
    private int m_StepId;

    public JewelStepView()
    {
        (Width, Height, Active) = (TagSize.X, TagSize.Y, false);
        (Anchors, Pivot, TouchMargin) = (Anchors.TopLeft, new Vector2(0.5f), new Edges(0, 0, 0, PriceHeight / 2));
        Children = [m_DescriptionLabel, m_CostLabel, m_CurrencyReceiver];
        m_FadeInAnimation = new Sequence(this)
            .Append(this.ScaleTo(1, 0.28f).From(new Vector2(0.4f)).With(Ease.OUT_BACK))
            .Join(this.FadeTo(1, 0.14f).From(0f));
    }

    public int GetStepId() => m_StepId;

    /// <summary>Where the diamond lands that pays for the step.</summary>
    public CurrencyReceiver m_CurrencyReceiver { get; } = new() { Anchors = Anchors.Bottom, Width = 56, Height = 56, BlocksTouches = false };

    public int m_Cost { get; private set; }

    /// <summary>Shows a step, with a short animation or at once.</summary>
    public void Initialize(Jewel.JewelStep step, JewelDef.JewelStepDef definition, bool animated)
    {
        (m_StepId, m_Cost) = (definition.m_Id, definition.m_Cost);
        m_DescriptionLabel.Text = $"{step.m_Description}";
        SetAffordableVisuals();
        SetPosition(step.m_CraftingTaskPos);
        Active = Interactable = true;
        m_FadeInAnimation.Rewind();
        if (animated) m_FadeInAnimation.Play();
        else m_FadeInAnimation.Complete();
    }

    /// <summary>Shows whether the player can pay for the step now. If not, the tag still takes taps, to say why.</summary>
    public void SetAffordableVisuals()
    {
        var isAffordable = m_Cost <= GameUtils.PlayerData.GetCurrentHardCurrency();
        State = isAffordable ? ButtonState.ENABLED : ButtonState.LOOKS_DISABLED;
        m_DescriptionLabel.Color = isAffordable ? Palette.Ink : Palette.InkSoft;
        m_CostLabel.Text = TextFormatter.FormatDiamonds(m_Cost, withIcon: true, iconSizePercent: 130);
        m_CostLabel.Color = isAffordable ? SKColors.White : Palette.Craft.Deep;
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var isAffordable = State == ButtonState.ENABLED;
        area.Offset(0, 5 * Sink);
        canvas.Shadow(area, Radius.TILE, 10, 10, 0.5);
        canvas.Round(area, Radius.TILE, Palette.GoldDeep);
        canvas.Round(area with { Bottom = area.Bottom - 6 }, Radius.TILE,
            isAffordable ? [SKColors.White, Palette.Ivory] : [Palette.Cream, Palette.Sand]);
        var price = SKRect.Create(area.MidX - PriceWidth / 2, area.Bottom - PriceHeight / 2, PriceWidth, PriceHeight);
        canvas.ButtonBody(price, isAffordable ? Palette.Craft : Palette.Off, Sink, PriceHeight / 2);
    }

    /// <summary>Places the tag so that it extends from its point towards the middle, but never into the margin of the screen.</summary>
    private void SetPosition(Vector2 place)
    {
        var corner = new Vector2(Around.MidX + place.X * Around.Width / 2, Around.MidY - place.Y * Around.Height / 2)
            - TagSize * new Vector2(1 + MathF.Sign(place.X), 1 - MathF.Sign(place.Y)) / 2;
        corner.X = Math.Clamp(corner.X, Space.MARGIN, Canvas.WIDTH - Space.MARGIN - TagSize.X);
        Position = corner + TagSize / 2;
    }
}
