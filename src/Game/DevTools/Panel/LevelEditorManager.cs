/*
 * Fills a scrolling grid with one selector for each piece and break value, read from the board's
 * elements.json when the element is created. A tap on a selector comes back through OnSelected to
 * OnClick, which keeps at most one selected and shows its name in the header.
 */
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.DevTools;

/// <summary>A palette of every piece of the board, with each of its break values. Boosters are there in gold as well.</summary>
internal sealed class LevelEditorManager : Element
{
    /// <summary>
    /// Elements with an id below FirstPiece get no selector.
    /// </summary>
    private const int Columns = 9, FirstPiece = 2;

    private readonly Label m_NameBlockText =
        new() { Text = "-", Style = TypeScale.Body, Color = SKColors.White, AlignX = Align.START, AlignY = Align.CENTER, Grow = 1 };
    private readonly Grid m_PieceSelectorParent = new() { Columns = Columns, Gap = 6 };
    /// <summary>
    /// Null while nothing is selected. Only OnClick changes it, together with the IsSelected flags
    /// of the selectors.
    /// </summary>
    private PieceSelector? m_SelectedPieceSelector;

    public LevelEditorManager()
    {
        (Height, AlignY, Solid, Padding) = (740, Align.END, true, new Edges(24, 8));
        var close = new RoundButton(Icons.Cross, 76) { Name = "Close pieces", Tone = Palette.Calm, OnClick = () => Active = false };
        var header = new Row { Height = 92, Children = [m_NameBlockText, close] };
        Children = [new Column { Children = [header, new ScrollView { Grow = 1, Children = [m_PieceSelectorParent] }] }];
    }

    protected override void OnCreated()
    {
        foreach (var (id, element) in BoardContent.ReadElements(ContentFiles.ReadText(Path.Combine("board", "elements.json"))))
        {
            if (id < FirstPiece) continue;
            // Break values start at 1, so an element with a maximum of 0 adds nothing. A booster
            // with a maximum of 2 adds 1, 1_G, 2 and 2_G, in this order.
            for (var value = 1; value <= element.m_MaxBreakValue; value++)
            {
                Add(value, isGolden: false);
                if (element.GetPiece(id) is Booster) Add(value, isGolden: true);
            }

            void Add(int value, bool isGolden) =>
                m_PieceSelectorParent.Add(new PieceSelector(id, isGolden ? $"{value}_G" : $"{value}") { OnSelected = OnClick });
        }
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Round(area, 0, Palette.Night);

    /// <summary>Selects a piece, or deselects it if it was selected.</summary>
    private void OnClick(PieceSelector selector)
    {
        var before = m_SelectedPieceSelector;
        m_SelectedPieceSelector = selector == before ? null : selector;
        // The old selector is cleared before the new one is set. On a second tap both are the same
        // one, and the field is already null here, so it just goes dark.
        before?.IsSelected = false;
        m_SelectedPieceSelector?.IsSelected = true;
        m_NameBlockText.Text = m_SelectedPieceSelector == null ? "-" : Global.GetBlockName(selector.Id);
    }

    private sealed class PieceSelector : ButtonBase
    {
        private readonly string m_BValueText;

        public PieceSelector(int id, string value) => (Id, m_BValueText, Height) = (id, value, 136);

        public int Id { get; }
        public required Action<PieceSelector> OnSelected { get; init; }
        public bool IsSelected { get; set => Repaint(ref field, value); }

        protected override void Clicked() => OnSelected(this);

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Round(area, 10, IsSelected ? Palette.Go.Light : SKColors.White);
            // If no template is found for the id, the picture is left out, but the plate and the
            // value are still drawn.
            PieceTemplates.Find(Id)?.Model.GetGoalSprite().Draw(canvas, SKRect.Create(area.MidX - 44, area.Top + 6, 88, 88));
            canvas.Text(m_BValueText, area.MidX, area.Bottom - 22, TypeScale.Caption, Palette.Ink);
        }
    }
}
