namespace Starveil.Jewels;

/// <summary>Lets the player choose one of some jewels.</summary>
public sealed class ChooseJewelHandler : Element
{
    public ChooseJewelHandler() => Active = false;

    /// <param name="excluded">Jewels that cannot be chosen, and why.</param>
    public void Setup(string title, string subtitle, IReadOnlyList<JewelData> jewels, Action<JewelData> onChosen, IReadOnlyList<AssetId>? excluded, string excludedText) { }

    /// <param name="onChosen">Gets the place of the jewel in the list.</param>
    public void Setup(string title, string subtitle, IReadOnlyList<JewelData> jewels, Action<int> onChosen) { }

    public void Show(bool show) => Active = show;
}
