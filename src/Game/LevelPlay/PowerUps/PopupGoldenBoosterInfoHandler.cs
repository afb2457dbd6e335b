/*
 * Shows a row of four golden booster pictures above a text that the opener supplies. Setup fills
 * in the title and the text, and Layout arranges the same paper and label, so a new text needs no
 * new layout.
 */
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Explains the gauge of golden boosters.</summary>
[Popup(PopupManager.PopupType.GOLDEN_BOOSTER_INFO, PopupManager.PopupMemoryMode.GAMEPLAY_ONLY)]
public sealed class PopupGoldenBoosterInfoHandler : CustomPopupBehaviour
{
    /// <summary>
    /// The pictures stand in this order in the row.
    /// </summary>
    private static readonly Sprite[] Boosters = [Sprite.GOLDEN_DRONE, Sprite.GOLDEN_ROCKET, Sprite.GOLDEN_BOMB, Sprite.GOLDEN_DISCO];

    private readonly PopupPaper m_Paper = new();
    private readonly Label m_TextDescription = new()
    {
        Style = TypeScale.Body with { Size = 40 },
        Color = Palette.Ink,
        Margin = new Edges(Space.S, 0, Space.S, Space.S),
    };

    /// <summary>Called by the opener at every showing.</summary>
    public void Setup(string text) => (m_Paper.Title, m_TextDescription.Text) = (LevelTexts.GoldenBooster, text);

    protected internal override Element Layout(PopupHandler popup)
    {
        // The query is lazy and runs once, in the spread below, so each layout makes new pictures
        // but reuses the label.
        var pictures = Boosters.Select(sprite => new PictureElement { Picture = new PiecePicture(sprite), Width = 190, Height = 190 });
        m_Paper.Rows = [new Row { Justify = Justify.BETWEEN, Children = [.. pictures] }, m_TextDescription];
        return m_Paper;
    }
}
