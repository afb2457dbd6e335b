/*
 * Lists three level difficulties with the number of keys that winning each one gives, above a play
 * button. The owner provides the actions for playing and closing, and calls Setup with the
 * collected keys and the key picture. Setup passes the picture on to the lines, which take their
 * counts from the game rules and draw that many keys themselves.
 */
using SkiaSharp;
using Starveil.Menus;
using Starveil.Ui;
using Difficulty = Starveil.Rules.Level.DIFFICULTY;

namespace Starveil.Events;

/// <summary>Tells where the keys of the season pass come from.</summary>
public sealed class PassKeys : Element
{
    private readonly PopupPaper m_Paper = new() { Width = 890, Gap = 12 };
    private readonly Label m_How = new() { Style = TypeScale.Heading, Color = Palette.Ink, Overflow = TextOverflow.SHRINK };
    private readonly Button m_Play = new() { Name = "PlayForKeys", Width = 540, Height = 156, Style = TypeScale.Title, AlignX = Align.CENTER };
    /// <summary>
    /// The order here is the order of the rows on the paper.
    /// </summary>
    private readonly Line[] m_Lines =
    [
        new(Difficulty.NORMAL, Palette.Go), new(Difficulty.DIFFICULT, Palette.Craft), new(Difficulty.SUPER_DIFFICULT, Palette.Calm),
    ];

    public PassKeys(Action onPlay, Action onClose)
    {
        (m_Play.OnClick, m_Paper.CloseButton.OnClick) = (onPlay, onClose);
        m_Paper.Rows = [m_How, .. m_Lines];
        m_Paper.Foot = m_Play;
        Children = [m_Paper];
    }

    /// <param name="collected">The keys collected for the next step.</param>
    public void Setup(int collected, IPicture? key)
    {
        (m_Paper.Title, m_How.Text, m_Play.Text) = ($"{PopupBattlePassHandler.KEY_ICON} {collected}", PassTexts.KeysHow, MenuTexts.Play);
        // The names are set here too, so the lines have no text before the first Setup.
        foreach (var line in m_Lines) line.Setup(key);
    }

    /// <summary>A kind of level, and the keys for winning one.</summary>
    private sealed class Line : Element
    {
        private const float KeySize = 92, Pitch = 58;

        private readonly Difficulty m_Difficulty;
        private readonly Tone m_Tone;
        private readonly Label m_Name = new()
        {
            Style = TypeScale.Body with { Weight = FontWeight.BOLD },
            Color = Palette.Ink,
            AlignX = Align.START,
            MaxLines = 1,
            Overflow = TextOverflow.SHRINK,
        };
        private IPicture? m_Key;

        public Line(Difficulty difficulty, Tone tone)
        {
            (m_Difficulty, m_Tone, Height) = (difficulty, tone, 124);
            // Keeps the name clear of the keys, so it needs the difficulty assigned above. Three
            // keys take 3 * 58 + 92 - 58 = 208, the same width that Paint covers.
            m_Name.Margin = new Edges(84, 0, Space.S + Keys * Pitch + KeySize - Pitch, 0);
            Children = [m_Name];
        }

        /// <summary>
        /// Asked from the rules at each use, so the margin and the drawing rest on the same source.
        /// </summary>
        private int Keys => Global.GetBattlepassPointsGainedByDifficulty(m_Difficulty);

        public void Setup(IPicture? key)
        {
            // The last case covers normal levels and any other value.
            m_Name.Text = m_Difficulty switch
            {
                Difficulty.DIFFICULT => LocalizedTexts.MenusHard,
                Difficulty.SUPER_DIFFICULT => LocalizedTexts.SuperHard,
                _ => LocalizedTexts.Normal,
            };
            Repaint(ref m_Key, key);
        }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Card(area);
            // A square of 36 with a radius of 18 comes out as a round dot in the colour of the
            // difficulty.
            canvas.Round(SKRect.Create(area.Left + Space.S, area.MidY - 18, 36, 36), 18, m_Tone.Light, m_Tone.Base);
            // Draws from left to right, ending at the right edge. Keys are 92 wide but only 58
            // apart, so each one overlaps its left neighbour by 34. Without a picture nothing is
            // drawn.
            for (var i = Keys; i > 0; i--) m_Key?.Draw(canvas,
                SKRect.Create(area.Right - Space.S / 2 - KeySize - (i - 1) * Pitch, area.MidY - KeySize / 2, KeySize, KeySize));
        }
    }
}
