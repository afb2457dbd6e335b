/*
 * Covers what the viewer does with a server: trading a rare jewel on the marketplace, news of a
 * sale, and liking a friend's gallery. The scripted server answers in a set order or holds an
 * answer back, and the headless desktop records the pages that would open in a browser. The save
 * has two finished jewels, of which 29 can be traded and 0 can't. Most tests open a jewel through
 * the menus, tap buttons by their text, then compare the requests sent with what is shown.
 */
using System.Net;
using System.Numerics;
using Starveil.App;
using Starveil.Content;
using Starveil.Game.Tests.Net;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using GallerySource = Starveil.Gallery.GallerySlotHandler.GallerySource;
using MintStatus = Starveil.Jewels.ViewerUIHandler.MintStatus;

namespace Starveil.Game.Tests.Jewels;

/// <summary>What the viewer asks of the server: likes, and a place on the marketplace.</summary>
public sealed class ViewerOnlineTests : IDisposable
{
    private const int RareJewel = 29;
    private const string MintRequest = "POST players/self/mint";

    private readonly ErrorLog m_Errors = new();
    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;

    public ViewerOnlineTests()
    {
        m_App = new TestApp(m_Server);
        m_App.StartWithSave(player =>
        {
            player.m_Level = 25;
            foreach (var id in new[] { 0, RareJewel })
            {
                // Removing the jewel first keeps the save from holding it twice. The instance id
                // matters for the rare one: together with the definition id it forms the inGameId
                // 29_a in the server's answers.
                player.m_Jewels.RemoveAll(jewel => jewel.defId == id);
                player.m_Jewels.Add(new JewelData { defId = id, instanceId = id == 0 ? null : "a", completionDate = GameClock.UtcNow });
            }
        });
        // The {0} is filled with the escaped mint or collectible id, so "m 1" becomes m%201 in the
        // expected addresses.
        GameUtils.DataManager.SetURLs(new Dictionary<string, string>
        {
            [$"{UrlId.VELK_MINT}"] = "https://market/mint/{0}",
            [$"{UrlId.VELK_COLLECTION}"] = "https://market/mine",
            [$"{UrlId.VELK_COLLECTIBLE_PAGE}"] = "https://market/jewel/{0}",
        });
    }

    private HeadlessHost Host => m_App.Host;
    private static MenusScreenManager Menus => MenusScreenManager.Instance;
    private static ViewerUIHandler Viewer => Menus.m_ViewerController.m_ViewerHandler;

    public void Dispose()
    {
        m_App.Dispose();
        m_Errors.Dispose();
    }

    [Fact]
    public void ARareJewelGoesToTheMarketplaceOnceHoweverOftenThePlayerAsks()
    {
        var jewel = Open(0);
        Assert.Equal(MintStatus.UNDEFINED, Viewer.m_CollectibleStatus);
        Menus.CloseViewer();
        Host.Advance(1.5);

        jewel = Open(RareJewel);
        GameUtils.PlayerLocalState.m_VelkId = "ada@platform";
        // One answer for each of the first three taps: a refusal, which opens a popup and no page;
        // a conflict, which leads to the player's own collection; and a success, which leads to
        // the page for minting.
        m_Server.On(MintRequest, HttpStatusCode.Forbidden, HttpStatusCode.Conflict,
            Answer.Ok(new MintResponse { inGameId = $"{RareJewel}_a", mintId = "m 1" }));
        Pictures.Save(Host, "viewer-mint");
        Host.Tap("Trade");
        Host.Advance(1);
        Assert.Empty(Host.Desktop.Browsed);
        m_App.Managers.m_PopupManager.PopPopup(skipAnimation: true);
        Host.Tap("Trade");
        Host.Advance(0.5);
        Host.Tap("Trade");
        Host.Advance(0.5);
        Assert.Equal(MintStatus.PENDING_MINT, Viewer.m_CollectibleStatus);
        Host.Tap("Trade");
        Host.Advance(0.5);
        // The fourth tap sent nothing, because the mint was already pending. It opened the same
        // page again with a higher clickAmount.
        Assert.Equal(3, m_Server.Sent(MintRequest).Count);

        // Once the jewel has collectible data, its number is shown and the button leads to the
        // page of the collectible, with clickAmount starting at 0 again.
        jewel.collectibleData = new CollectibleData { id = "c1", number = 17 };
        Menus.m_ViewerController.ReloadJewel(jewel.GetAssetId(), jewel);
        Assert.True(Host.Shows("#17"));
        Host.Tap("Trade");
        Assert.Equal(
            [
                "https://market/mine?clickAmount=0", "https://market/mint/m%201?clickAmount=1",
                "https://market/mint/m%201?clickAmount=2", "https://market/jewel/c1?clickAmount=0",
            ],
            Host.Desktop.Browsed.Select(page => page.AbsoluteUri));

        // Reloading with null stands for a jewel that is gone, and closes the viewer.
        Menus.m_ViewerController.ReloadJewel(jewel.GetAssetId(), null);
        Host.Advance(1.5);
        Assert.False(Viewer.Active);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PlayersCanLeaveWhileTheMarketplaceDoesNotAnswer(bool isInLevel)
    {
        Open(RareJewel);
        GameUtils.PlayerLocalState.m_VelkId = "ada@platform";
        m_Server.On(MintRequest, Answer.Ok(new MintResponse { inGameId = $"{RareJewel}_a", mintId = "m 1" }));
        var answer = m_Server.Delay(MintRequest);
        Host.Tap("Trade");
        Host.Advance(0.5);
        // The first request is still waiting, so this second tap must not send another.
        Host.Tap("Trade");
        Host.Tap("Back");
        Host.Advance(1.5);
        Assert.False(Viewer.Active);
        if (isInLevel) GameMenusManager.Instance.StartLevel();
        m_App.WaitFor(() => GameMenusManager.Instance.IsInGameplay == isInLevel);
        // The answer arrives after the viewer has closed, either in the menus or in a level. The
        // player gets a message, but no page may open over what they are doing now.
        answer.SetResult();
        m_App.WaitFor(() => Host.Shows(LocalizedTexts.OnMintRequested));
        Assert.Single(m_Server.Sent(MintRequest));
        Assert.Empty(Host.Desktop.Browsed);
    }

    [Fact]
    public void TheLineAboutTheMarketplaceIsNotCutInAnyLanguage()
    {
        Open(RareJewel);
        foreach (var (i, language) in Languages.All.Index())
        {
            Localization.CurrentLanguage = i;
            // The line has to be filled in again after a change of language, before it can be
            // measured.
            Viewer.RefreshCollectibleButtons();
            Host.RunFrames();
            var line = Host.Get<Label>(LocalizedTexts.OnMarketplaceOpen);
            // Lays out the text again at the label's width but with unlimited height, which gives
            // the number of lines it really wants. The label itself could hide the excess by
            // cutting it.
            var text = new TextBlock(line.Text, line.Style).Within(new Vector2(line.Size.X, float.PositiveInfinity));
            Assert.True(text.LineCount <= line.MaxLines, $"It takes {text.LineCount} lines in {language.Code}.");
        }
    }

    [Fact]
    public void NewsOfTheMarketplaceComesInThePlayersLanguage()
    {
        Localization.CurrentLanguage = (int)SettingsManager.GameLanguage.German;
        var news = new Starveil.Net.Notification { notifications = [], timestamps = [] };
        m_Server.On("GET notifications/self", _ => Answer.Ok(new NotificationsResponse { notification = news }));
        m_App.Managers.m_NotificationManager.OnLogin();
        Host.RunFrames();
        var sold = new JewelData { defId = RareJewel, instanceId = "a" };
        // Added after login, so the sale arrives with a later poll as something new. The server
        // hands out this same object each time.
        news.notifications.Add(new() { type = Global.NOTIFICATION_TYPE.REMOVE_JEWEL, timestamp = 2, payload = MessageJson.ToJson(sold) });
        Host.Clock.SetUtcNow(Host.Clock.UtcNow.AddMinutes(6));
        // Runs a second at a time and stops as soon as the message shows, so that it can't come
        // and go unnoticed within one long advance.
        for (var seconds = 0; seconds < 33 && !Host.Shows("Du hast dein Schmuckstück verkauft: Regenbummel"); seconds++) Host.Advance(1);
        Assert.True(Host.Shows("Du hast dein Schmuckstück verkauft: Regenbummel"));
    }

    [Fact]
    public void AVisitorCanLikeAGalleryOnlyOnce()
    {
        var friend = new Profile
        {
            uId = "bea",
            name = "Bea",
            stats = new PlayerData.Stats { m_SocialPoints = 41 },
            favouriteJewels = [GameUtils.PlayerData.m_Jewels[0]],
        };
        // The first like fails and the second succeeds, so the test sees both the way back and the
        // lasting result.
        m_Server.On("PUT players/bea/social-points", HttpStatusCode.InternalServerError,
            Answer.Ok(new GiveSocialPointResponse { lastSocialPointTime = GameClock.UtcNow, dailySocialPoints = [new() { m_OwnerId = "bea" }] }));
        Menus.ShowOtherPlayerJewels(friend, friend.favouriteJewels, GallerySource.FRIEND);
        m_App.WaitFor(() => Viewer.IsVisible && !m_App.Managers.m_GalleryCutsceneManager.IsPlaying);
        Host.Advance(1.5);
        var like = Host.Get<Button>("Like");
        Host.Tap(like);
        Host.Advance(0.5);
        // After the failure the button can be used again and the count is back at 41.
        Assert.Equal((ButtonState.ENABLED, 41), (like.State, friend.stats.m_SocialPoints));
        Host.Tap(like);
        Host.Advance(0.4);
        Pictures.Save(Host, "viewer-liked");
        Host.Advance(2);
        // The button only looks disabled. It still takes taps, so that the player can be told why
        // nothing happens, and such a tap sends no third request.
        Assert.Equal((ButtonState.LOOKS_DISABLED, JewelTexts.Liked, 42), (like.State, like.Text, friend.stats.m_SocialPoints));
        Host.Tap(like);
        Host.Advance(0.3);
        Assert.True(Host.Shows(LocalizedTexts.LikeAlreadyGiven));
        Assert.Equal(2, m_Server.Sent("PUT players/bea/social-points").Count);
    }

    /// <summary>
    /// Returns the very object in the player's save, so a test can change it and pass it to
    /// ReloadJewel. The player must own a jewel with this id.
    /// </summary>
    private JewelData Open(int id)
    {
        var jewel = GameUtils.PlayerData.m_Jewels.Find(jewel => jewel.defId == id)!;
        m_App.Run(Menus.OpenCollectionRoutine(jewel, MenusScreenManager.MenuSection.COLLECTION));
        Host.Advance(1);
        return jewel;
    }
}
