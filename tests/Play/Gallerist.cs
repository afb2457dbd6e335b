using System.Diagnostics;
using Starveil.Game.Tests.Jewels;
using Starveil.Rules;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>Somebody with finished jewels, who opens a gallery for them and visits another one.</summary>
internal sealed class Gallerist(Desktop desktop, string program, string data, string pictures) : Person(desktop, program, data, pictures)
{
    private const float Gallery = 108, Social = 756, Shelf = 1450;

    public override string Name => "a gallerist";

    public override (string Name, Action Play)[] Stations =>
    [
        ("chooses an entrance and opens the gallery", OpenGallery),
        ("has another entrance painted", HaveEntrancePainted),
        ("puts jewels into the window and changes their order", ArrangeJewels),
        ("takes a picture and passes it on", TakePicture),
        ("visits a neighbour", VisitNeighbour),
    ];


    private void OpenGallery()
    {
        // At this level, nothing else is waiting for the player at home.
        Collector.Settle(Data, player => (player.m_Level, player.m_RealAITickets) = (9, 1));
        Start();
        EnterByDoor("door");
        Window.WaitFor("home", () => Window.Sees(Palette.Go));
        // On the first visit, the screen has no bar and no button yet.
        GoTo(Gallery, isThere: () => !Window.Sees(Palette.Go));
        PhotographAfter(1, "entrances");
        Window.Tap(540, 500);
        PhotographAfter(1, "chosen-entrance");
        Window.Press("Open", Palette.Go);
        EnterByDoor("opening");
        Window.WaitFor("the choice to be saved", () =>
            Document.m_AvatarVisuals.m_GalleryId?.StartsWith("premade_", StringComparison.Ordinal) == true);
    }

    private void HaveEntrancePainted()
    {
        Window.Press("Change", Palette.Go);
        PhotographAfter(1, "wish");
        Window.Tap(540, 800);
        Window.Type("a lighthouse in a snowstorm with two foxes");
        Window.Press("Paint", Palette.Go);
        Window.WaitFor("the picture", () => Window.Sees(Palette.Go));
        PhotographAfter(1, "painted");
        Window.Press("Keep", Palette.Go);
        EnterByDoor("new-door");
        PhotographAfter(1, "new-entrance");
        Expect(Document.m_AvatarVisuals.HasGeneratedGalleryEquipped() && Document.GetCurrentAITickets() == 0,
            "The painted entrance has not cost one ticket.");
    }

    private void ArrangeJewels()
    {
        foreach (var (place, jewel) in new[] { (0, 0), (1, 3), (2, 1) })
        {
            Window.Tap(PlaceOf(place), Shelf);
            PhotographAfter(1, "jewels");
            Window.Tap(jewel % 2 == 0 ? 300 : 780, 380 + jewel / 2 * 620);
            PhotographAfter(1, "jewel-on-show");
        }
        Window.Drag(PlaceOf(0), Shelf, PlaceOf(2), Shelf);
        PhotographAfter(1, "other-order");
        Window.WaitFor("the order to be saved", () => Document.m_FavouriteJewels.Select(jewel => jewel.defId).SequenceEqual([3, 1, 0]));
    }

    private void TakePicture()
    {
        Window.Tap(988, 100);
        PhotographAfter(1, "picture");
        Window.Tap(540, 900);
        PhotographAfter(1, "picture-alone");
        Window.Tap(540, 900);
        Thread.Sleep(TimeSpan.FromSeconds(1));
        TapUntil("the gallery behind the picture", 92, 104, () => IsOpen(Gallery));
    }

    private void VisitNeighbour()
    {
        GoTo(Social);
        PhotographAfter(1, "neighbours");
        TapUntil("a gallery", 640, 450, () => !IsOpen(Social));
        Photograph("curtains");
        PhotographAfter(5, "visit");
        // The bar that closes the gallery is in the same place as the sections, so one tap too many must not open another section.
        TapUntil("the way back", Social, 1860, () => IsOpen(Social));
    }

    private void GoTo(float section, Func<bool>? isThere = null)
    {
        TapUntil("the section", section, 1800, isThere ?? (() => IsOpen(section)));
        Thread.Sleep(TimeSpan.FromSeconds(1));
    }

    /// <summary>Its button stands out from the bar.</summary>
    private bool IsOpen(float section) => Window.ColourAt(section, 1696) is { Red: > 110 and < 150, Green: > 40 and < 80, Blue: > 90 and < 120 };

    /// <summary>Taps again and again, as somebody does on a busy machine.</summary>
    private void TapUntil(string what, float x, float y, Func<bool> isThere)
    {
        var sinceTap = new Stopwatch();
        Window.WaitFor(what, () =>
        {
            if (isThere()) return true;
            if (sinceTap.IsRunning && sinceTap.Elapsed < TimeSpan.FromSeconds(3)) return false;
            Window.Tap(x, y);
            sinceTap.Restart();
            return false;
        });
    }

    /// <summary>The middle of a place in the window.</summary>
    private static float PlaceOf(int place) => 177 + 242 * place;
}
