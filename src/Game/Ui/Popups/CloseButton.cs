namespace Starveil.Ui;

/// <summary>The cross of a popup, wherever its layout puts it.</summary>
public sealed class CloseButton : RoundButton
{
    public CloseButton() : base(Icons.Cross, 92) => (Name, Tone) = ("Close", Palette.Craft);
}
