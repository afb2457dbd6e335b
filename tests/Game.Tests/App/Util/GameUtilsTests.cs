/*
 * Covers helpers of GameUtils and the deep link handler: null-tolerant getters, dates, referral
 * codes, sharing and the choice of menu tutorials. Each test has its own TestApp, because the
 * helpers are static and reach the managers of the running app.
 */
using Starveil.Tutorials;
using static Starveil.Tutorials.TutorialConfigMenus;

namespace Starveil.Game.Tests.App.Util;

public sealed class GameUtilsTests : IDisposable
{
    private const TutorialTrigger Trigger = TutorialTrigger.GALLERY_OPEN;

    private readonly TestApp m_App = new();

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void GettersReturnDefaultsWhileThereIsNoPlayerOrGame()
    {
        Assert.Null(GameUtils.PlayerData);
        Assert.Null(GameUtils.GetProfile());
        Assert.Equal((Level.DIFFICULTY.NORMAL, false), GameUtils.GetNextLevelDifficulty());
        // With the host gone there are no managers either, and the getters must still return null
        // instead of throwing.
        m_App.Host.Dispose();
        Assert.Null(GameUtils.DataManager);
        Assert.Null(GameUtils.PlayerData);
        Assert.Null(GameUtils.PlayerLocalState);
    }

    [Fact]
    public void DatesAreTruncatedAndComparedInTheirOwnTimeZones()
    {
        var late = new DateTimeOffset(2025, 3, 1, 23, 30, 0, TimeSpan.FromHours(2));
        // DateTimeOffset compares instants, so the expected values show that the local date and
        // hour are kept while the offset becomes zero. 23:30 at +2 is 21:30 UTC, yet the hour
        // stays 23.
        Assert.Equal(new DateTimeOffset(2025, 3, 1, 0, 0, 0, TimeSpan.Zero), GameUtils.StartOfDay(late));
        Assert.Equal(new DateTimeOffset(2025, 3, 1, 23, 0, 0, TimeSpan.Zero), GameUtils.TruncateToHour(late));
        // Both instants fall on March 1 in UTC, at 21:30 and 22:10, but their own calendars say
        // March 1 and March 2, and those decide.
        Assert.False(GameUtils.IsSameDay(late, new DateTimeOffset(2025, 3, 2, 0, 10, 0, TimeSpan.FromHours(2))));
        Assert.True(GameUtils.IsSameDay(late, new DateTimeOffset(2025, 3, 1, 1, 0, 0, TimeSpan.FromHours(-8))));
    }

    [Fact]
    public void TheFirstReferralCodeIsKept()
    {
        // An empty code does not count as the first one, so "ondine" can still be stored
        // afterwards. The restart shows that the code is saved and not just held in memory.
        DeepLinkHandler.HandleReferalCode("");
        Assert.Equal("", DeepLinkHandler.GetDeepLinkReferralParam());
        DeepLinkHandler.HandleReferalCode("ondine");
        DeepLinkHandler.HandleReferalCode("corvin");
        m_App.Restart(after: TimeSpan.Zero);
        Assert.Equal("ondine", DeepLinkHandler.GetDeepLinkReferralParam());
    }

    [Fact]
    public void SharingCopiesTheTextAndSavesAScreenshot()
    {
        var (host, closed) = (m_App.Host, 0);
        var folder = Directory.CreateTempSubdirectory("starveil-pictures-");
        host.Desktop.PictureFolder = folder.FullName;
        host.RunFrames();
        GameUtils.OpenShareSheet("Look at my score!", "https://example.org", withScreenshot: true, () => closed++);
        // The text is on the clipboard at once, but the screenshot needs further frames, so the
        // callback has not run yet.
        Assert.Equal(("Look at my score! https://example.org", 0), (host.Desktop.Clipboard, closed));
        host.RunFrames(2);
        Assert.Equal(1, closed);
        Assert.True(host.Shows($"Copied. Picture saved: {Path.Combine(folder.Name, "Starveil.jpg")}"));
        Assert.True(folder.GetFiles("*.jpg").Single().Length > 1000);
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// The result pairs a tutorial with its index in the base list, which is also the index of its
    /// seen flag. Overrides are searched first, and an enabled one with the right trigger ends the
    /// search even if it yields nothing: the one without an id gives null, although index 2 would
    /// match.
    /// </summary>
    [Fact]
    public void TutorialsOfATestGroupReplaceThoseWithTheSameId()
    {
        var data = new TutorialData
        {
            m_MenusTutorials =
            [
                new() { m_UniqueId = MenuTutorialId.FINISH_JEWEL, m_Trigger = TutorialTrigger.WEALTH },
                new() { m_UniqueId = MenuTutorialId.UNLOCK_SOCIAL, m_Trigger = Trigger, m_Disable = true },
                new() { m_UniqueId = MenuTutorialId.UNLOCK_GALLERY, m_Trigger = Trigger },
                new() { m_Trigger = TutorialTrigger.WEALTH },
            ],
        };
        var player = new PlayerData();
        // Index 0 has another trigger and index 1 is disabled, so index 2 is the first match.
        Assert.Equal((2, data.m_MenusTutorials[2]), Find(null));

        var disabled = new TutorialConfigMenus { m_UniqueId = MenuTutorialId.FINISH_JEWEL, m_Trigger = Trigger, m_Disable = true };
        var other = new TutorialConfigMenus { m_UniqueId = MenuTutorialId.FINISH_JEWEL, m_Trigger = Trigger };
        // The disabled override is skipped and the next one takes over index 0 through its id,
        // although the base tutorial there has a different trigger. With only the disabled one,
        // the search falls back to index 2.
        Assert.Equal((0, other), Find(new() { m_MenusTutorials = [disabled, other] }));
        Assert.Equal((2, data.m_MenusTutorials[2]), Find(new() { m_MenusTutorials = [disabled] }));

        // Without an id, a test group's tutorial replaces no other one, so it is never shown.
        Assert.Null(Find(new() { m_MenusTutorials = [new() { m_Trigger = Trigger }] }));

        // Once the player has seen a tutorial, its replacement counts as done, too, and no other one is shown instead.
        player.SetMenusTutorialFlag(0, true);
        Assert.Null(Find(new() { m_MenusTutorials = [other] }));
        Assert.False(IsPending(new() { m_MenusTutorials = [other] }));

        // A disabled tutorial still counts as pending.
        player.SetMenusTutorialFlag(2, true);
        // Index 1 is disabled and index 2 is now seen, so nothing can be shown. Index 1 has not
        // been seen, which keeps the pending check true.
        Assert.Null(Find(null));
        Assert.True(IsPending(null));

        (int, TutorialConfigMenus)? Find(TutorialDataOverrides? overrides) => GameUtils.FindMenusTutorial(Trigger, data, overrides, player);
        bool IsPending(TutorialDataOverrides? overrides) => GameUtils.HasPendingMenusTutorial(Trigger, data, overrides, player);
    }
}
