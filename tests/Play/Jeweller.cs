/*
 * Plays a session around finished jewels: turning one, reading its certificate, watching it being
 * made, dressing another, photographing it and going home. Each station starts on the screen where
 * the one before ended, so their order matters. The panel below the jewel is the common landmark:
 * SeesPanel tells when the view of a jewel is ready again. Choose opens the menu of that view and
 * picks an entry by its height. Unlocking and sharing are confirmed by the saved game and by a
 * file.
 */
using Starveil.Game.Tests.Jewels;
using Starveil.Rules;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>Somebody who has finished every jewel and now takes the time to look at them.</summary>
internal sealed class Jeweller(Desktop desktop, string program, string data, string pictures) : Person(desktop, program, data, pictures)
{
    private static readonly (float, float) BesidePopups = (40, 300);

    public override string Name => "a jeweller";

    public override (string Name, Action Play)[] Stations =>
    [
        ("takes a jewel out of the collection and turns it", TakeJewel),
        ("reads its certificate", ReadCertificate),
        ("sees it made once more", SeeItMade),
        ("goes over to another jewel and gives it a new look", DressAnother),
        ("photographs it and finds the picture among their own", TakePhoto),
        ("goes home", GoHome),
    ];

    private string Photos => Path.Combine(Data, "photos");

    private void TakeJewel()
    {
        Collector.Settle(Data);
        // Has to be set before Start, because the program inherits the environment of this process
        // when it is started. TakePhoto later looks for the shared picture in this folder.
        Environment.SetEnvironmentVariable("XDG_PICTURES_DIR", Photos);
        Start();
        WaitForHome(BesidePopups);
        Window.Press("Collection", 293, 1798, () => Window.SeesPaper(55, 900));
        PhotographAfter(2, "collection");
        Window.Press("Perigee", 557, 937, SeesPanel);
        PhotographAfter(2, "jewel");
        // The panel is away while the jewel is held, so the check and the picture run before the
        // mouse button is released. Afterwards the panel has to return.
        Window.Drag(440, 800, 640, 780, beforeRelease: () =>
        {
            Window.WaitFor("the panel to make room for the turning jewel", () => !SeesPanel());
            Photograph("jewel-turning");
        });
        Window.WaitFor("the panel", SeesPanel);
    }

    private void ReadCertificate()
    {
        Window.Press("Certificate", 92, 220, () => Window.SeesPaper(540, 1700));
        PhotographAfter(2, "certificate");
        // The pressed spot itself loses its paper colour, which shows that the page has changed.
        Window.Press("Statistics", 740, 814, () => !Window.SeesPaper(740, 814));
        PhotographAfter(1, "statistics");
        Window.PressRound("Close", Palette.Craft);
    }

    private void SeeItMade()
    {
        Choose("See it made", 584);
        // The delay also gives the making time to hide the panel. Otherwise the wait below could
        // end on the panel that was there before.
        PhotographAfter(4, "making");
        Window.WaitFor("its end", SeesPanel);
    }

    private void DressAnother()
    {
        Choose("Choose a jewel", 472);
        PhotographAfter(3, "choice");
        Window.Press("Second jewel", 800, 600, SeesPanel);
        PhotographAfter(2, "second-jewel");
        // This tap is not checked by itself. If it selects nothing, the step below fails, as no
        // look of jewel 1 gets unlocked.
        Window.Tap(345, 1507);
        Window.Press("Unlock", Palette.Go, () => LooksOf(1) > 0);
        PhotographAfter(1, "new-look");
    }

    private void TakePhoto()
    {
        Choose("Take a photo", 361);
        Window.WaitFor("the camera", () => Window.SeesPaper(540, 1670));
        PhotographAfter(1, "camera");
        Window.Press("Shutter", 540, 1730, () => Window.Sees(Palette.Go));
        PhotographAfter(1, "print");
        Window.Press("Share", Palette.Go, () => File.Exists(Path.Combine(Photos, "Starveil.jpg")));
        PhotographAfter(1, "shared");
        Window.Press("Close", 92, 104, SeesPanel);
    }

    private void GoHome()
    {
        // Paper at (55, 900) marks the collection, as in TakeJewel: it appears on the way back and
        // goes on the way home.
        Window.Press("Back", 540, 1858, () => Window.SeesPaper(55, 900));
        Window.Press("Home", 640, 1798, () => !Window.SeesPaper(55, 900));
        WaitForHome(BesidePopups);
        Photograph("home");
        Close();
    }

    private void Choose(string option, float y)
    {
        // Paper at (980, 361) means that the menu is open. It has to be seen before an entry is
        // pressed, and its absence then shows that the choice was taken.
        Window.Press("Options", 988, 220, () => Window.SeesPaper(980, 361));
        Window.Press(option, 700, y, () => !Window.SeesPaper(980, 361));
    }

    /// <summary>The panel with the looks lies below the jewel.</summary>
    private bool SeesPanel() => Window.SeesPaper(100, 1740);

    /// <summary>
    /// Goes by the saved game, so an unlocked look counts once it is saved. The player must own the
    /// jewel, as a missing one is not handled.
    /// </summary>
    private int LooksOf(int jewel) => Saved.Player!.m_Jewels.Find(other => other.defId == jewel)!.GetAmountOfCustomizationsUnlocked();
}
