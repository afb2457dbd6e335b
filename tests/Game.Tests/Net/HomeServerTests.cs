/*
 * Runs the game against the real server that it starts for itself, instead of a scripted one. The
 * constructor moves the clock, records the licence as accepted and writes a saved game of level 2,
 * so that a start leads past the first level. The tests then begin or restart the app, wait for
 * the sign-in where they need the server, and check what is left of the player's data or what the
 * screen and browser show. A restart keeps the data folder, which is how game and server meet
 * again.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Content;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Ui;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Game.Tests.Net;

/// <summary>
/// The server that the game starts itself if no other one is given, and what game and server know of each other when they meet again.
/// </summary>
public sealed class HomeServerTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly ErrorLog m_Errors = new();

    public HomeServerTests()
    {
        // The client is set before the restart below and gets no server address, only the data
        // folder.
        m_App.CreateClient = () => WebRequestClient.Create([], m_App.Managers.DataFolder);
        m_App.IsInRealTime = () => true;
        // After the date of the newest licence agreement.
        Restart(days: 1000);
        m_App.WaitFor(m_App.Managers.m_OrrinDataManager.IsDataCollectionLoaded);
        // The file is written under the id "local", as nobody has signed in yet. Tests that need a
        // new player overwrite or delete it.
        SafeFile.Write(JsonFileUtility.GetPlayerDataFilePath(), MessageJson.ToJson(TestApp.CreatePlayer("local", level: 2)));
    }

    private string SavedGame => JsonFileUtility.GetPlayerDataFilePath();

    public void Dispose()
    {
        m_App.Dispose();
        m_Errors.Dispose();
    }

    [Fact]
    public void TheGameStartsOfflineAndConnectsInTheBackground()
    {
        foreach (var start in new[] { "first", "second" })
        {
            m_App.Begin();
            // Straight after the start, the level comes from the saved file and there is no
            // connection yet. The start is part of the tuple just so that a failure names the
            // round.
            Assert.Equal((start, 2, false), (start, GameUtils.PlayerData.m_Level, App.IsOnline()));
            var played = GameUtils.PlayerData;
            MenusScreenManager.Instance.SetSection(MenuSection.SOCIAL);
            // If the player has opened another section in the meantime, they stay there.
            var chosen = start == "first" ? MenuSection.SOCIAL : MenuSection.COLLECTION;
            // In the second round, the player leaves the section before the sign-in is done. The
            // end of the sign-in must not take them back to SOCIAL.
            if (start == "second") MenusScreenManager.Instance.SetSection(chosen);
            WaitForSignIn();
            m_App.Host.Advance(1);
            Assert.Equal(chosen, MenusScreenManager.Instance.m_CurrentSection);
            // Connecting has to fill in the object already in play, not replace it, as other code
            // may hold a reference to it. The friend code shows that the server's data has arrived
            // in it.
            Assert.Same(played, GameUtils.PlayerData);
            Assert.NotEmpty(played.friendCode!);
            Restart();
        }
    }

    /// <summary>During the first level, the player isn't signed in, so the game must not wait for that.</summary>
    [Fact]
    public void TheShopReportsAMissingConnectionDuringTheFirstLevel()
    {
        // This replaces the level 2 game from the constructor, so that the start leads into the
        // first level.
        SafeFile.Write(SavedGame, MessageJson.ToJson(TestApp.CreatePlayer("local")));
        App.StartRoutine(App.StartApplication());
        m_App.WaitFor(() => GameMenusManager.Instance is { IsInGameplay: true }, m_Errors);
        ShopPopupHandler.Open("level", LocalizedTexts.NotEnoughCoins);
        m_App.WaitFor(() => m_App.Host.Describe().Contains(LocalizedTexts.OnlineRequired), m_Errors);
    }

    /// <summary>A server at home has no general page that could replace a missing one.</summary>
    [Fact]
    public void TheMarketplaceOpensInTheBrowser()
    {
        m_App.Begin();
        WaitForSignIn();
        m_App.CloseWhatWaitsAtHome();
        App.StartRoutine(App.m_PopupManager.Show(PopupManager.PopupType.VISIT_MARKETPLACE));
        m_App.Host.Advance(1);
        m_App.Host.Tap("Visit");
        Assert.Contains("/velk/", Assert.Single(m_App.Host.Desktop.Browsed).AbsoluteUri);
    }

    /// <summary>New players read the licence before the game needs its server.</summary>
    [Fact]
    public void TheLicenceLeadsToItsPagesAtTheFirstStart()
    {
        File.Delete(SavedGame);
        // Restart has stored the licence as accepted, so deleting the saved game alone would not
        // bring the licence back.
        m_App.Preferences.Remove(DeviceIdentity.UniqueId);
        App.StartRoutine(App.StartApplication());
        m_App.WaitFor(() => m_App.Host.Shows("Accept"), m_Errors);
        m_App.Host.Advance(1);
        var links = m_App.Host.Root.GetComponentInChildren<UrlHandler>()!.Owner as Element;
        // The text holds more than one link. A tap 100 units right of its middle lands on the
        // privacy link.
        m_App.Host.Tap(new Vector2(links!.CanvasArea.MidX + 100, links.CanvasArea.MidY));
        m_App.WaitFor(() => m_App.Host.Desktop.Browsed.Count > 0, m_Errors);
        Assert.EndsWith("/velk/privacy", m_App.Host.Desktop.Browsed[0].AbsolutePath);

        // Accepting has to lead on into the first level, even after the browser was opened.
        m_App.Host.Tap("Accept");
        m_App.WaitFor(() => GameMenusManager.Instance is { IsInGameplay: true }, m_Errors);
    }

    /// <summary>
    /// The saved game is either gone (null), cut off in the middle, or valid JSON without any
    /// content. The last case can't be noticed by a parse error.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("half a docum")]
    [InlineData("{}")]
    public void ALostOrDamagedSavedGameIsRestoredFromTheServer(string? rest)
    {
        m_App.Begin();
        WaitForSignIn();
        GameUtils.GameLogic.SetMenusTutorialFlag(20, true);
        var flags = GameUtils.PlayerData.m_MenusTutorialFlags;
        // The files may be damaged only once the server has the change: no validation is running
        // and no entry is waiting. Otherwise the flag would be lost with the files.
        m_App.WaitFor(() => !App.IsValidating() && GameUtils.PlayerData.m_PendingEventsToValidate is [], m_Errors);
        var path = SavedGame;
        Restart();
        // The pattern also matches files whose names continue after that of the saved game. If one
        // of them stayed intact, the game could be restored without the server.
        foreach (var copy in Directory.GetFiles(App.DataFolder.Path, Path.GetFileName(path) + "*"))
        {
            File.Delete(copy);
            if (rest != null) File.WriteAllText(copy, rest);
        }
        m_App.Begin();
        Assert.Equal((2, flags), (GameUtils.PlayerData.m_Level, GameUtils.PlayerData.m_MenusTutorialFlags));
    }

    private void WaitForSignIn() => m_App.WaitFor(() => App.IsOnline(), m_Errors);

    private PersistentManagers App => m_App.Managers;

    /// <summary>
    /// Restarts the app the given number of days later. The licence is accepted after that, so its
    /// date is that of the new clock, and it is saved so that the next start doesn't stop at the
    /// licence.
    /// </summary>
    private void Restart(int days = 1)
    {
        m_App.Restart(TimeSpan.FromDays(days));
        m_App.Preferences.Set(DeviceIdentity.UniqueId, MessageJson.ToJson(m_App.Host.Clock.UtcNow));
        m_App.Preferences.Save();
    }
}
