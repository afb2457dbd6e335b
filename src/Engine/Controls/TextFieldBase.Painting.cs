/*
 * Lays out and paints a field's text, selection and caret, and finds the index that belongs to a
 * pointer position. The layout is cached in m_Block, which must be set to null when text, style or
 * kind changes; the next use of Block then rebuilds it. CaretMoved adjusts m_Scrolled to keep the
 * caret in sight. CornerOf turns that into the place of the block, for painting and pointer alike,
 * so that a press hits the character seen there.
 */
using SkiaSharp;

namespace Starveil.Engine;

public partial class TextFieldBase
{
    private const double CaretBeat = 0.5;

    // Keeps the placeholder clear of the caret.
    private const float CaretGap = 6;

    private static readonly TextFlow OneLine = new() { Align = Align.START, Wraps = false, IsEven = false };
    private static readonly TextFlow ManyLines = new() { Align = Align.START, IsEven = false };

    private TextBlock? m_Block;
    private Vector2 m_Scrolled;
    private double m_CaretMovedAt;
    private bool m_IsCaretShown;

    // A PIN is shown as dots.
    private string Written => Kind == TextKind.PIN ? new string('•', Text.Length) : Text;

    /// <summary>
    /// The width is applied on every use, so a resize needs no new block. PIN dots match the text's
    /// UTF-16 units one to one, so caret indices fit both.
    /// </summary>
    private TextBlock Block => m_Block = (m_Block ?? new TextBlock(Written, Style, IsMultiline ? ManyLines : OneLine, isLiteral: true))
        .Within(new Vector2(Size.X - Padding.Horizontal, float.PositiveInfinity));

    internal void FocusChanged(bool hasFocus)
    {
        // Gaining and losing the focus both drop the selection.
        m_SelectionStart = m_Caret;
        CaretMoved();
    }

    /// <summary>Paints text or placeholder, selection and caret.</summary>
    protected void PaintText(SKCanvas canvas, SKRect area, SKColor color, SKColor placeholder, SKColor selection)
    {
        var room = new SKRect(Padding.Left, Padding.Top, area.Width - Padding.Right, area.Height - Padding.Bottom);
        var block = Block;
        var corner = CornerOf(block);
        var state = canvas.Save();
        // Scrolled text reaches beyond the padding and must not be painted there.
        canvas.ClipRect(room);
        if (HasFocus) PaintSelection(canvas, block, corner, selection);
        if (Text.Length > 0) block.Draw(canvas, corner.X, corner.Y, color);
        else canvas.Text(Placeholder, room.Left + CaretGap, room.MidY, Style, placeholder, SKTextAlign.Left);
        if (HasFocus && m_IsCaretShown)
        {
            var (top, height) = block.CaretAt(m_Caret);
            using var paint = new SKPaint { Color = color };
            canvas.DrawRect(SKRect.Create(corner.X + top.X - 1.5f, corner.Y + top.Y, 3, height), paint);
        }
        canvas.RestoreToCount(state);
    }

    protected internal override bool ListensTo(PointerKind kind) =>
        kind is PointerKind.PRESS or PointerKind.DRAG || base.ListensTo(kind);

    /// <summary>A press sets the caret, a drag selects text.</summary>
    protected internal override void Take(PointerKind kind, PointerEvent pointer)
    {
        if (kind is PointerKind.PRESS or PointerKind.DRAG)
        {
            TakeFocus();
            m_Caret = IndexAt(pointer.Position);
            // A drag leaves m_SelectionStart where the press put it, so the selection spans from
            // there to the pointer.
            if (kind == PointerKind.PRESS) m_SelectionStart = m_Caret;
            CaretMoved();
        }
        base.Take(kind, pointer);
    }

    /// <summary>
    /// One line takes its height from the style alone; several lines grow with the laid-out text.
    /// </summary>
    protected override Vector2 MeasureContent(Vector2 available) =>
        new(available.X < float.PositiveInfinity ? available.X : 400, IsMultiline ? Block.Size.Y : Style.Size * OneLine.LineHeight);

    protected override void OnUpdate()
    {
        if (!HasFocus) return;
        // Shown for the first half of each second since the last move: at 0.3 s yes, at 0.7 s no,
        // at 1.2 s again.
        var isShown = (World!.Clock.RealTime - m_CaretMovedAt) % (2 * CaretBeat) < CaretBeat;
        if (isShown == m_IsCaretShown) return;
        m_IsCaretShown = isShown;
        Repaint();
    }

    private void PaintSelection(SKCanvas canvas, TextBlock block, Vector2 corner, SKColor color)
    {
        using var paint = new SKPaint { Color = color };
        var (start, end) = Selection;
        // Paints element by element, as the selection may span lines. An element that ends on
        // another line, such as a line break, gets no rectangle.
        for (var i = start; i < end; i = Next(i))
        {
            var ((left, height), right) = (block.CaretAt(i), block.CaretAt(Next(i)).Top);
            if (right.Y == left.Y) canvas.DrawRect(SKRect.Create(corner.X + left.X, corner.Y + left.Y, right.X - left.X, height), paint);
        }
    }

    private int IndexAt(Vector2 canvasPosition) => Block.IndexAt(FromCanvas(canvasPosition) - CornerOf(Block));

    private int IndexBeside(int lines)
    {
        var (top, height) = Block.CaretAt(m_Caret);
        // Aims at the middle of the neighbouring line, half a caret height below its top, rather
        // than at the border between two lines.
        return Block.IndexAt(top + new Vector2(0, height * 0.5f + lines * Style.Size * OneLine.LineHeight));
    }

    private void TextChanged()
    {
        // Comes before the relayout, because MeasureContent reads Block and would get the old
        // text's height.
        m_Block = null;
        if (IsMultiline) Relayout();
        Repaint();
    }

    /// <summary>Shows the caret immediately and scrolls to it.</summary>
    private void CaretMoved()
    {
        Repaint();
        m_IsCaretShown = true;
        m_CaretMovedAt = World?.Clock.RealTime ?? 0;
        // Scrolls no further than needed. In a room 300 wide, a caret at 350 scrolls from 0 to 50;
        // moving it back to 20 then scrolls to 20.
        var room = Size - Padding.Sum;
        var (top, height) = Block.CaretAt(m_Caret);
        // The top of the caret stays in sight, even if the field is lower than a line or has no size yet.
        m_Scrolled = Vector2.Min(Vector2.Max(m_Scrolled, new Vector2(top.X - room.X, top.Y + height - room.Y)), top);
        // Text that fits is not scrolled; otherwise it would stay shifted after being shortened.
        if (Block.Size.X <= room.X) m_Scrolled.X = 0;
        if (Block.Size.Y <= room.Y) m_Scrolled.Y = 0;
    }

    private Vector2 CornerOf(TextBlock block)
    {
        var spare = Size.Y - Padding.Vertical - block.Size.Y;
        // Dividing by infinity gives 0, so several lines start at the top, while one line is
        // centred: 40 to spare puts it 20 down.
        return new Vector2(Padding.Left, Padding.Top + Math.Max(0, spare / (IsMultiline ? float.PositiveInfinity : 2))) - m_Scrolled;
    }
}
