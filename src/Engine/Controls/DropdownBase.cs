namespace Starveil.Engine;

/// <summary>
/// A button that opens a list of options in front of everything else. The list closes when an option is chosen or the player presses elsewhere.
/// The theme's class creates the list, whose entries call <see cref="Choose"/>.
/// </summary>
public abstract class DropdownBase : ButtonBase
{
    private const int InFront = 1050;

    private Element? m_List;

    public IReadOnlyList<string> Options { get; set => Repaint(ref field, value); } = [];

    /// <summary>The index of the chosen option. Setting it does not call <see cref="OnChange"/>.</summary>
    public int Selected { get; set => Repaint(ref field, value); }

    /// <summary>Called when the player has chosen another option.</summary>
    public Action<int>? OnChange { get; set; }

    public override string? ShownText => Selected < Options.Count ? Options[Selected] : null;

    public bool IsOpen => m_List != null;

    public void Open()
    {
        if (IsOpen) return;
        m_List = MakeList();
        m_List.Floating = true;
        Add(m_List);
        m_List.Lift(InFront);
        Repaint();
    }

    public void Close()
    {
        m_List?.Destroy();
        m_List = null;
        Repaint();
    }

    public void Choose(int option)
    {
        Close();
        if (option == Selected) return;
        Selected = option;
        OnChange?.Invoke(option);
    }

    /// <summary>Creates the list, with an entry for every option. Its anchors determine its position relative to the button.</summary>
    protected abstract Element MakeList();

    protected override void Clicked()
    {
        if (IsOpen) Close();
        else Open();
        base.Clicked();
    }

    protected override void OnUpdate()
    {
        var input = World!.Input;
        if (IsOpen && input.WasPointerPressed && !IsOrHolds(input.At(input.PointerPosition))) Close();
    }

    protected override void OnDisabled() => Close();
}
