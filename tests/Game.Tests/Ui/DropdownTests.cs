/*
 * Opens a dropdown with a tap, picks an entry by its text and checks that the list lies below the
 * box, reports the choice and closes.
 */
using Starveil.Ui;

namespace Starveil.Game.Tests;

public sealed class DropdownTests
{
    [Fact]
    public void AnOptionIsChosenFromTheListBelow()
    {
        using var host = new HeadlessHost();
        // No option has the index -1, so the 1 expected below must come from OnChange.
        var chosen = -1;
        var languages = new Dropdown
        {
            Options = ["English", "Deutsch", "Français"],
            Anchors = Anchors.Top,
            Width = 400,
            OnChange = option => chosen = option,
        };
        host.Root.Add(new Canvas { Children = [languages] });
        host.RunFrames();

        host.Tap(languages);
        Assert.True(host["Deutsch"].CanvasArea.Top >= languages.CanvasArea.Bottom);
        host.Tap("Deutsch");

        Assert.Equal(1, chosen);
        Assert.False(languages.IsOpen);
    }
}
