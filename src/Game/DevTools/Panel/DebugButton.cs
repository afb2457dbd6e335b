/*
 * Draws a button of the developer panel and holds its optional text field. The delegate isOn
 * decides the kind: without it the button is an action, with it a switch whose colour Refresh
 * takes from the delegate. The button does not know what it does; its creator sets OnClick and
 * reads Argument, Number or WholeNumber there.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.DevTools;

/// <summary>One command of the panel: an action in white, or a switch in green or red. Some have a field for an argument.</summary>
internal sealed class DebugButton : ButtonBase
{
    private static readonly TextStyle Small = TypeScale.Caption with { Weight = FontWeight.BOLD };

    private readonly Func<bool>? m_IsOn;
    private readonly Label m_Text =
        new() { Style = Small, AlignX = Align.START, AlignY = Align.CENTER, Grow = 1, MaxLines = 2, Overflow = TextOverflow.SHRINK };
    private readonly ArgumentField? m_InputField;

    public DebugButton(string command, string? argument, Func<bool>? isOn)
    {
        (m_IsOn, Height, Name) = (isOn, 84, command);
        // Only the visible text loses its underscores: WIN_LEVEL is shown as "WIN LEVEL", but Name
        // stays WIN_LEVEL.
        m_Text.Text = command.Replace('_', ' ');
        if (argument != null) m_InputField = new ArgumentField { Text = argument, Name = $"{command} value" };
        Children = [new Row { Margin = new Edges(12, 8, 8, 8), Gap = 4, Children = m_InputField == null ? [m_Text] : [m_Text, m_InputField] }];
        Refresh();
    }

    public string Text { set => m_Text.Text = value; }

    /// <summary>
    /// Empty when the button has no field, and setting it then has no effect.
    /// </summary>
    public string Argument
    {
        get => m_InputField?.Text ?? "";
        set => m_InputField?.Text = value;
    }

    /// <summary>The number in the field; 0 if there is none.</summary>
    public float Number => float.TryParse(Argument, out var number) && float.IsFinite(number) ? number : 0;

    /// <summary>
    /// Limited before the cast, so that the number fits an int: 5e9 becomes 1000000000. The cast
    /// cuts off decimals, so 2.9 gives 2 and -2.9 gives -2.
    /// </summary>
    public int WholeNumber => (int)Math.Clamp(Number, -1e9f, 1e9f);

    /// <summary>
    /// The colour does not follow the state by itself, so call this after the state has changed.
    /// </summary>
    public void Refresh() =>
        m_Text.Color = m_IsOn?.Invoke() switch { true => Palette.Go.Light, false => Palette.Craft.Light, null => SKColors.White };

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Round(area, 12, IsPressed ? Palette.Velvet : Palette.Plum);
        canvas.Outline(area, 12, 2, Palette.Velvet);
    }

    private sealed class ArgumentField : TextFieldBase
    {
        public ArgumentField() => (Style, Padding, Width) = (TypeScale.Label, new Edges(4), 84);

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Round(area, 8, Palette.Ivory);
            if (HasFocus) canvas.Outline(area, 8, 4, Palette.Info.Base);
            PaintText(canvas, area, Palette.Ink, Palette.InkSoft, Palette.Info.Light);
        }
    }
}
