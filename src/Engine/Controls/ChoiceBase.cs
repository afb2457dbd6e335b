namespace Starveil.Engine;

/// <summary>One of several choices of which at most one is selected, such as tabs or the avatars in a grid. The theme adds the looks.</summary>
public abstract class ChoiceBase : ButtonBase
{
    public ChoiceGroup? Group { get; set; }

    public bool IsSelected
    {
        get;
        internal set
        {
            if (field == value) return;
            field = value;
            SelectionChanged();
        }
    }

    protected override void Clicked()
    {
        Group?.Select(this);
        base.Clicked();
    }

    /// <summary>Called when <see cref="IsSelected"/> has changed.</summary>
    protected virtual void SelectionChanged() => Repaint();
}

/// <summary>Keeps at most one of its choices selected.</summary>
public sealed class ChoiceGroup
{
    public ChoiceBase? Selected { get; private set; }

    /// <summary>Called when another choice has been selected, by the player or by the program.</summary>
    public Action<ChoiceBase>? OnChange { get; set; }

    public void Select(ChoiceBase choice)
    {
        if (choice == Selected) return;
        Clear();
        Selected = choice;
        choice.IsSelected = true;
        OnChange?.Invoke(choice);
    }

    public void Clear()
    {
        if (Selected != null) Selected.IsSelected = false;
        Selected = null;
    }
}
