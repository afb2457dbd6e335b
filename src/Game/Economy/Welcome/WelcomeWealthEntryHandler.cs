/*
 * Lays out one row with an avatar beside a name and a message, on a card painted behind them. The
 * row is built once and can be filled again for another profile through Setup.
 */
using SkiaSharp;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>A friend who has something nice to say about the player's jewels.</summary>
public sealed class WelcomeWealthEntryHandler : Element
{
    private const float RowHeight = 168;

    private readonly AvatarView m_Avatar = new(128) { AlignY = Align.CENTER };
    private readonly Label m_TextName = new()
    {
        Style = TypeScale.Caption with { Weight = FontWeight.BOLD },
        Color = Palette.InkSoft,
        AlignX = Align.START,
    };
    private readonly Label m_TextMessage = new() { Style = TypeScale.Heading with { Size = 42 }, Color = Palette.Ink, AlignX = Align.START };

    public WelcomeWealthEntryHandler()
    {
        (Height, Padding) = (RowHeight, new Edges(Space.M, 0));
        Add(new Row { Gap = Space.S, Children = [m_Avatar, new Column { Justify = Justify.CENTER, Children = [m_TextName, m_TextMessage] }] });
    }

    /// <summary>
    /// Draws a new compliment on each call, so filling a row again with the same profile may change
    /// its message.
    /// </summary>
    public void Setup(Profile profile)
    {
        m_Avatar.Setup(profile);
        m_TextName.Text = TextFormatter.FormatProfileName(profile, useNamelessText: true);
        m_TextMessage.Text = GetRandomCompliment();
    }

    /// <summary>
    /// COMPLIMENTS is the limit passed to the random generator, so it must match the texts that
    /// Compliment can return.
    /// </summary>
    public static string GetRandomCompliment() => EconomyTexts.Compliment(PersistentManagers.Instance.World.Random.Next(EconomyTexts.COMPLIMENTS));

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Card(area);
}
