/*
 * Paints a card with two faces and turns it over with a scaling animation. A click first asks the
 * game whether the pick counts; only then is the card disabled and flipped. Setup returns the same
 * view to its face-down state, so it serves one game after another.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;
using CardConfig = Starveil.Events.CardsMinigameData.CardConfig;

namespace Starveil.Events;

/// <summary>A card that flips over when it is picked.</summary>
public sealed class MinigameCardVisuals : PressableButton
{
    private const float SecondsOfTurn = 0.32f, Rim = 7;

    private static readonly IPicture Coin = new PiecePicture(Sprite.COIN);

    private readonly Sequence m_Animation;
    private CardConfig m_Card;

    public MinigameCardVisuals(CardsMinigameHandler game)
    {
        (Name, Height) = ("Card", 356);
        // The width shrinks to zero in 0.16 seconds and grows back in another 0.16. The face
        // changes between the two halves, while the card has no width, so the swap itself is not
        // seen.
        m_Animation = new Sequence(this)
            .Append(this.ScaleTo(new Vector2(0, 1), SecondsOfTurn / 2).From(Vector2.One).With(Ease.IN_SINE))
            .AppendCall(() => IsFaceUp = true)
            .Append(this.ScaleTo(Vector2.One, SecondsOfTurn / 2).From(new Vector2(0, 1)).With(Ease.OUT_SINE));
        OnClick = () =>
        {
            // A refused pick leaves the card enabled and face down.
            if (!game.OnCardClicked(m_Card.m_Type)) return;
            // A card counts once.
            State = ButtonState.DISABLED;
            m_Animation.Play();
        };
    }

    /// <summary>
    /// Null while the card is face down, so the value is not given away as text.
    /// </summary>
    public override string? ShownText => IsFaceUp ? $"{m_Card.m_Value}" : null;

    private bool IsFaceUp { get; set => Repaint(ref field, value); }

    /// <summary>Puts a new card face down.</summary>
    public void Setup(CardConfig card)
    {
        // The animation is reused, so it goes back to its start before the next flip.
        m_Animation.Rewind();
        (m_Card, IsFaceUp, State) = (card, false, ButtonState.ENABLED);
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Shadow(area, Radius.BUTTON, 10, 10, 0.4);
        canvas.Round(area, Radius.BUTTON, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        // The rectangle is a copy, so shrinking it affects only this method. The gold painted
        // before stays visible as a rim of 7, and the faces reduce their corner radius by the same
        // 7 to run parallel to it.
        area.Inflate(-Rim, -Rim);
        if (IsFaceUp) PaintFront(canvas, area);
        else PaintBack(canvas, area);
    }

    private static void PaintBack(SKCanvas canvas, SKRect area)
    {
        canvas.Round(area, Radius.BUTTON - Rim, Palette.Calm.Base, Palette.Calm.Deep);
        area.Inflate(-16, -16);
        canvas.Outline(area, Radius.TILE, 3, Palette.Gold.Fade(0.8), Palette.GoldDeep.Fade(0.8));
        canvas.Glow(area.MidX, area.MidY, 110, Palette.Calm.Light.Fade(0.7));
        canvas.Icon(Icons.Star, area.MidX, area.MidY, 130, Palette.GoldLight, Palette.Gold);
    }

    private void PaintFront(SKCanvas canvas, SKRect area)
    {
        canvas.Round(area, Radius.BUTTON - Rim, SKColors.White, Palette.Cream);
        m_Card.m_Picture.Draw(canvas, SKRect.Create(area.MidX - 90, area.MidY - 130, 180, 180));
        // The number ends at the middle and the coin starts 8 to the right of it, so longer
        // numbers grow to the left without touching the coin. The coin spans Bottom - 90 to Bottom
        // - 30, centred on the height used for the text.
        canvas.Text($"{m_Card.m_Value}", area.MidX, area.Bottom - 60, TypeScale.Heading, Palette.Ink, SKTextAlign.Right);
        Coin.Draw(canvas, SKRect.Create(area.MidX + 8, area.Bottom - 90, 60, 60));
    }
}
