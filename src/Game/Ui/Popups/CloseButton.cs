namespace Starveil.Ui;

/// <summary>The close button of a popup. It works wherever the layout puts it.</summary>
public sealed class CloseButton : RoundButton
{
    public CloseButton() : base(Icons.Cross, 92) => (Name, Tone) = ("Close", Palette.Craft);
}
