/*
 * Drives the jewel viewer inside a headless game, partly by taps on named controls and partly by
 * direct calls, and compares the viewer's state with what the screen shows. Each test gets its own
 * Bench, because xUnit creates a new instance of the class per test and disposes it afterwards.
 * The bench supplies finished jewels, the player and the host. Animations move on when a test
 * advances the host, whereas loading and saving on other threads are polled in real time by
 * WaitFor. Jewels of the player's own are opened with Open, those of others through
 * ShowOtherPlayerJewels.
 */
using System.Diagnostics;
using Starveil.App;
using Starveil.DevTools;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Ui;
using GallerySource = Starveil.Gallery.GallerySlotHandler.GallerySource;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Game.Tests.Jewels;

/// <summary>The viewer with jewels of the player's own and of others.</summary>
public sealed class ViewerTests : IDisposable
{
    private readonly Bench m_Bench = new(diamonds: 0);

    private HeadlessHost Host => m_Bench.Host;
    private ViewerUIHandler Viewer => m_Bench.Viewer.m_ViewerHandler;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;

    public void Dispose() => m_Bench.Dispose();

    [Fact]
    public void ALookIsTriedOnBoughtAndWorn()
    {
        var jewel = m_Bench.Finish(0);
        m_Bench.Player.m_RealCustomizationCurrency = 100;
        m_Bench.Player.m_RealMaxCollectionValue = 5000;
        Open(jewel);
        Assert.Equal(ViewerUIHandler.ViewerMode.CUSTOMIZATION, Viewer.m_Status);
        Assert.True(Host.Shows("First Light"));

        var option = Viewer.GetJewel()!.m_CustomizationOptions[0];
        var look = option.m_Customizations[0];
        Assert.Equal("14k gold", JewelMaterialData.GetCustomizationName(option.m_Type, look));
        Viewer.ShowCustomization(0, 0);
        // The dictionary maps the index of an option to the index of the look chosen for it, so
        // this buys and wears look 0 of option 0. Look 99 is refused further down with (false,
        // false).
        Assert.Equal((true, true), Viewer.SaveCustomization(new() { [0] = 0 }));
        Assert.Equal(0, jewel.GetJewelCustomizationData(0).equippedIdx);
        Assert.Equal(100 - look.m_Cost, m_Bench.Player.GetCurrentCustomizationCurrency());
        Assert.Equal(1000 + look.m_Value, Viewer.m_CurrentWealthValue);
        Pictures.Save(Host, "viewer-own");
        Assert.Equal((false, false), Viewer.SaveCustomization(new() { [0] = 99 }));

        Host.Tap("Back");
        Host.Advance(1.5);
        Assert.False(Viewer.Active);
        Assert.Equal(MenuSection.COLLECTION, Menus.m_CurrentSection);
        // The jewel at home has to be visible again once the viewer has been left, so the test
        // goes back there before it looks.
        Menus.SetSection(MenuSection.HOME);
        Host.Advance(1);
        Assert.True(m_Bench.Viewer.GetActiveJewel()!.IsJewelShown());
    }

    [Fact]
    public void FastBrowsingEndsAtTheRightJewelEvenIfLoadingIsSlow()
    {
        // The list mixes in a jewel with the id 4711 and one without a completion date here (id
        // 2). Browsing has to pass over both: it comes to rest first on 0, two steps on it reaches
        // 3, and a further step leads round to 0 again.
        var unknown = new JewelData { defId = 4711, completionDate = GameClock.UtcNow };
        JewelData[] jewels = [unknown, m_Bench.Finish(0), m_Bench.Finish(1), new JewelData { defId = 2 }, m_Bench.Finish(3)];
        // The second load takes 80 ms but the next two only 10 and 0, so a later request can be
        // answered before an earlier one. Once the queue is empty, loads have no delay.
        var delays = new Queue<int>([0, 80, 10, 0]);
        GameUtils.DataManager.m_Assets.Add("jewel", async name =>
        {
            await Task.Delay(delays.TryDequeue(out var delay) ? delay : 0);
            return Jewel.FindTemplate(int.Parse(name));
        });
        Menus.ShowOtherPlayerJewels(new Profile { uId = "zoe", name = "Zoe" }, jewels, GallerySource.POPULAR);
        WaitForJewel(0);
        Assert.Equal(ViewerUIHandler.ViewerMode.JEWEL, Viewer.m_Status);

        // Nothing is awaited between the two calls, so the second step is made while the jewel of
        // the first may still be loading.
        m_Bench.Viewer.ShowNextJewel();
        m_Bench.Viewer.ShowNextJewel();
        WaitForJewel(3);
        Host.Tap("Next");
        WaitForJewel(0);
        Host.Tap("Previous");
        WaitForJewel(3);
        Assert.True(Host.Shows("Night Watch (4/4)"));
        Assert.False(GameUtils.IsInputDisabled());
        Pictures.Save(Host, "viewer-visit");

        void WaitForJewel(int id)
        {
            // The right id alone isn't enough: input must be enabled and the cutscene over, so
            // that the next tap meets a viewer at rest.
            WaitFor(() => Viewer.IsVisible && !IsBusy() && Viewer.GetJewelData()?.defId == id);
            // The handler and the view manager each report a jewel, and a late load could leave
            // them with different ones.
            Assert.Equal(id, m_Bench.Viewer.m_JewelViewManager.GetJewelData()!.defId);
        }

        bool IsBusy() => GameUtils.IsInputDisabled() || m_Bench.Managers.m_GalleryCutsceneManager.IsPlaying;
    }

    [Fact]
    public void APhotoShowsOnlyTheJewelAndIsSavedInThePictureFolder()
    {
        var folder = Directory.CreateTempSubdirectory("starveil-pictures-");
        Host.Desktop.PictureFolder = folder.FullName;
        Open(m_Bench.Finish(0));
        // The photograph is taken in the room that the player is trying out, and this room is still shown afterwards.
        var (view, panel) = (m_Bench.Viewer.m_JewelViewManager, Viewer.m_CustomizationPanel);
        var own = view.m_Room;
        panel.OnRoomButtonClicked();
        Host.Advance(0.5);
        Host.Tap(panel.GetComponentsInChildren<CustomizationMaterialButton>()[0]);
        var tried = view.m_Room;
        Assert.NotEqual(own, tried);
        Host.Tap("Options");
        Host.Advance(0.5);
        Host.Tap("Photo");
        Host.Advance(1);
        Assert.False(Host.Shows("First Light"));
        Assert.Equal(tried, view.m_Room);
        Host.Tap("Shutter");
        Host.Advance(1);
        Pictures.Save(Host, "viewer-photo");
        Host.Tap("Share");
        // The pattern demands exactly one file and more than 1000 bytes, so a file that exists but
        // is still empty doesn't end the wait.
        WaitFor(() => folder.GetFiles("Starveil.jpg") is [{ Length: > 1000 }]);
        Assert.Equal(LocalizedTexts.ShareScreenshotText, Host.Desktop.Clipboard);
        Host.Advance(1);

        // Two taps put one print away, not also the next one.
        Host.Tap("Shutter");
        Host.Advance(1);
        // The position is remembered because the second tap must hit the same spot even if the
        // first cross has gone by then.
        var cross = Host["ClosePrint"].CanvasPosition;
        Host.Tap(cross);
        Host.Advance(0.1);
        Host.Tap(cross);
        Host.Advance(0.3);
        Host.Tap("Shutter");
        Host.Advance(1);
        Host.Tap("ClosePrint");
        Host.Advance(1);

        Host.Tap("Close");
        Host.Advance(1);
        Assert.True(Host.Shows("First Light"));
        // Leaving the photo mode leads back to the mode from which it was entered, with the tried
        // room still in place.
        Assert.Equal((ViewerUIHandler.ViewerMode.CUSTOMIZATION, tried), (Viewer.m_Status, view.m_Room));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void ACertificateTellsOfEveryLookThatTheJewelHasHad()
    {
        var jewel = m_Bench.Finish(0);
        // The order is deliberately not ascending: the certificate lists the original first and
        // then the looks as they were unlocked, here 2 (rose gold) before 0 (14k gold).
        jewel.customization = new() { ["0"] = new() { unlockedIdx = [2, 0, 99] } };
        Open(jewel);
        Host.Tap("Certificate");
        Host.Advance(1);
        Pictures.Save(Host, "viewer-certificate");
        var looks = Host.Root.GetComponentsInChildren<MaterialLabelUIHandler>()
            .Select(line => string.Join(" | ", line.GetComponentsInChildren<Label>().Select(label => label.ShownText)));
        Assert.Equal(["BAND | 18k gold, 3.4 g | Original", "BAND | 18k rose gold, 3.4 g | \uFFFC$190", "BAND | 14k gold, 3.4 g | \uFFFC$50"],
            looks.Take(3));
        Host.Tap("StatisticsTab");
        Assert.True(Host.Shows(JewelTexts.DiamondsUsed));
    }

    [Fact]
    public void JewelEffectsAreReducedAtALowerResolutionScale()
    {
        var jewel = m_Bench.Viewer.GetActiveJewel()!;
        // The tuple holds mirroring, bloom and drawing scale. Each limit belongs to the lower
        // step: 0.96 still has everything, 0.95 already draws at 0.9, 0.9 also loses the mirroring
        // and 0.85 the bloom.
        Assert.Equal((true, true, 1), DrawnAt(0.96f));
        Assert.Equal((true, true, 0.9f), DrawnAt(0.95f));
        Assert.Equal((false, true, 0.8f), DrawnAt(0.9f));
        Assert.Equal((false, false, 0.75f), DrawnAt(0.85f));
        // The debug switch overrules the scale: even at 1, where mirroring and full size return,
        // bloom stays off.
        DebugManager.SetButtonState(DebugManager.DebugCommand.BLOOM, false);
        Assert.Equal((true, false, 1), DrawnAt(1));

        (bool, bool, float) DrawnAt(float scale)
        {
            jewel.ApplyResolutionScale(scale);
            return (jewel.m_Rendering.IsMirrored, jewel.m_Rendering.Blooms, jewel.m_Rendering.Scale);
        }
    }

    /// <summary>For what other threads do, which takes real time.</summary>
    private void WaitFor(Func<bool> condition)
    {
        // The condition is tested before the first frame, so nothing runs if it already holds.
        // Otherwise each turn runs frames, in which the game can take up finished work, and then
        // sleeps for a millisecond to give other threads time.
        for (var since = Stopwatch.StartNew(); !condition(); Thread.Sleep(1))
        {
            // Serves as the time limit: after 20 real seconds the assertion fails instead of
            // letting the test hang.
            Assert.InRange(since.Elapsed.TotalSeconds, 0, 20);
            Host.RunFrames();
        }
    }

    private void Open(JewelData jewel)
    {
        // The routine is started on the menus and needs the host's frames to get on, hence the
        // loop until it is done. The extra half second lets the opened viewer settle.
        var opening = Menus.StartRoutine(Menus.OpenCollectionRoutine(jewel, MenuSection.COLLECTION));
        Host.RunUntil(() => opening.IsDone);
        Host.Advance(0.5);
    }
}
