namespace Starveil.Ui;

/// <summary>Steps through a list of values with a button on each side. At first the first one is selected.</summary>
public sealed class CounterSelector<T> : Element
{
    private readonly Label m_SelectedOptionTextLabel = new() { Style = TypeScale.Body, Color = Palette.Ink, Grow = 1, AlignY = Align.CENTER };
    private int m_SelectedIndex;

    public CounterSelector()
    {
        Children =
        [
            new Row
            {
                Gap = Space.S,
                Children =
                [
                    new RoundButton(Icons.Minus, 84) { Name = "Less", Tone = Palette.Calm, OnClick = () => Step(-1) },
                    m_SelectedOptionTextLabel,
                    new RoundButton(Icons.Plus, 84) { Name = "More", Tone = Palette.Calm, OnClick = () => Step(1) },
                ],
            },
        ];
    }

    public required IReadOnlyList<CounterSelectorItem> m_Options { get; init; }

    /// <summary>Whether the first value comes after the last one.</summary>
    public bool m_WrapAround { get; init; }

    /// <summary>Called before every step. If it returns false, the present value stays selected.</summary>
    public Func<T, bool>? Allows { get; set; }

    public int GetSelectedIndex() => m_SelectedIndex;
    public T GetSelectedValue() => m_Options[m_SelectedIndex].value;

    public void SetSelectedOption(int index)
    {
        if (Allows?.Invoke(m_Options[index].value) == false) return;
        m_SelectedIndex = index;
        ShowSelected();
    }

    /// <summary>Updates the text, because the player may have changed the language while it was hidden.</summary>
    protected override void OnEnabled() => ShowSelected();

    private void ShowSelected() => m_SelectedOptionTextLabel.Text = TextFormatter.Translate(m_Options[m_SelectedIndex].label);

    private void Step(int by)
    {
        var next = m_SelectedIndex + by;
        if (m_WrapAround) next = (next + m_Options.Count) % m_Options.Count;
        if (next >= 0 && next < m_Options.Count) SetSelectedOption(next);
    }

    /// <param name="label">The id of its text.</param>
    public readonly record struct CounterSelectorItem(T value, string label);
}
