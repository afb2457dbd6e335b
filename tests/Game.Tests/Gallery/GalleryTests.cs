/*
 * Plays the gallery through the whole game without a screen, against a scripted game server and a
 * server for pictures. A test first scripts answers with m_Server.On, then calls Open to start the
 * game with a prepared save, and then taps, types and drags. Host.Advance lets game time pass and
 * m_App.WaitFor goes on until a condition holds, so each must follow an action before its effect
 * is checked. Delay holds an answer back until its TaskCompletionSource is set, which lets the
 * player leave or log in meanwhile. Results are read from the requests that the server received
 * and from the player's data.
 */
using System.Net;
using System.Numerics;
using SkiaSharp;
using Starveil.App;
using Starveil.Entrances;
using Starveil.Gallery;
using Starveil.Game.Tests.Content;
using Starveil.Game.Tests.Net;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Social;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using Section = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Game.Tests.Gallery;

/// <summary>The player's own gallery: its entrance, the jewels in the window, and the atelier.</summary>
public sealed class GalleryTests : IDisposable
{
    /// <summary>
    /// Method and path together are the key for On, Delay and Sent. DecideRequest stands for both
    /// keeping and discarding a picture; only the accept value in the path of a sent request tells
    /// them apart.
    /// </summary>
    private const string SaveRequest = "PUT players/self/gallery-entrance", PaintRequest = "POST players/self/gallery-image",
        DecideRequest = "PUT players/self/gallery-image";

    private readonly ErrorLog m_Errors = new();
    private readonly ScriptedServer m_Server = new();
    private readonly PictureServer m_Pictures = new();
    private readonly TestApp m_App;

    /// <summary>
    /// The app needs the scripted server, and a field initializer can't refer to another instance
    /// field, so it is created here.
    /// </summary>
    public GalleryTests() => m_App = new TestApp(m_Server);

    private HeadlessHost Host => m_App.Host;
    private static PlayerData Player => GameUtils.PlayerData;
    /// <summary>
    /// Looked up at each use, because the menus exist only once Open has started the game.
    /// </summary>
    private static GalleryCreatorManager Gallery => MenusScreenManager.Instance.m_GalleryCreatorManager;

    /// <summary>
    /// The app stops before the picture server that it downloads from.
    /// </summary>
    public void Dispose()
    {
        m_App.Dispose();
        m_Pictures.Dispose();
        m_Errors.Dispose();
    }

    /// <summary>
    /// With no entrance in the save, the first tap on "Open" asks for a choice instead of opening.
    /// Only the second tap, after a choice, saves.
    /// </summary>
    [Fact]
    public void TheEntranceChosenOnTheFirstVisitIsSavedAtOnce()
    {
        Open(entrance: null);
        Pictures.Save(Host, "gallery-first-visit");
        Host.Tap("Open");
        Assert.True(Host.Shows(GalleryTexts.ChooseEntrance));

        // Two offers are tapped in a row to show that the last one counts: the saved id has to
        // come from Offers[1], not from Offers[4].
        Host.Tap(Offers[4]);
        Host.Tap(Offers[1]);
        Pictures.Save(Host, "gallery-first-visit-chosen");
        // Read before the next tap, because Offers only finds buttons that are still visible.
        var chosen = $"premade_{Offers[1].m_Index}";
        Host.Tap("Open");
        Assert.Equal((true, chosen, false), SavedEntrance());
        Assert.Equal((chosen, chosen), (Player.m_AvatarVisuals.m_GalleryId, Player.m_GallerySlots[0]));
    }

    /// <summary>The player may close the window at any time.</summary>
    [Fact]
    public void EveryFinishedChangeIsSavedAtOnce()
    {
        Open(entrance: "premade_3");
        Pictures.Save(Host, "gallery-home");
        // Jewels 0, 1 and 2 are on show. Carrying the first to the third place moves the others
        // up, which gives 1, 2, 0.
        Carry(from: 0, to: 2, beforeRelease: () =>
        {
            // The others make room before the finger is lifted.
            Assert.Equal([1, 2, 0], Order);
            // The new order is on the screen already, but nothing may be sent while the finger is
            // still down.
            Assert.Empty(SavedOrders);
            Pictures.Save(Host, "gallery-dragging");
        });
        // Place 3 is empty, so the order stays as it is. No request may follow either, as the list
        // of saved orders below shows.
        Carry(from: 2, to: 3);
        Assert.Equal([1, 2, 0], Order);
        // The index is a place in the window and not a jewel's id: place 1 holds jewel 2 by now,
        // so 1 and 0 remain.
        Host.Tap(Slots[1].GetComponentsInChildren<RoundButton>().First(button => button is { Name: "Remove" }));
        Host.Advance(0.5);
        Assert.Equal([[1, 2, 0], [1, 0]], SavedOrders);

        Player.m_GallerySlots[1] = "premade_5";
        Host.Tap("Change");
        Host.Advance(0.5);
        Host.Tap(Gallery.GetComponentsInChildren<GalleryCreatorButtonHandler>().First(button => button is { IsVisible: true, m_Index: 1 }));
        Host.Advance(0.5);
        Assert.Equal((true, "premade_5", false), SavedEntrance());
        Assert.Equal("premade_5", Player.m_AvatarVisuals.m_GalleryId);
        Host.Tap("Close");
        Leave();
        // Two changes of the order and one of the entrance make three requests. A fourth would
        // mean that leaving saves again what has been saved already.
        Assert.Equal(3, SavedOrders.Count);
    }

    /// <summary>
    /// The player's data takes over an order only when the server has accepted it, while the window
    /// shows it at once. This test compares both with the requests, first with a slow answer and
    /// then with a failed one.
    /// </summary>
    [Fact]
    public void ALateResponseDoesNotOverwriteNewerChanges()
    {
        Open(entrance: "premade_3");
        // Holds back the answer for the order 1, 2, 0 while the player leaves, returns and makes
        // another change.
        var answer = m_Server.Delay(SaveRequest);
        Carry(from: 0, to: 2);
        Leave();
        Enter();
        // Swaps the first two of 1, 2, 0. The window must start from the unconfirmed order, or the
        // result would not be 2, 1, 0.
        Carry(from: 0, to: 1);
        Assert.Equal([2, 1, 0], Order);
        answer.SetResult();
        m_App.WaitFor(() => Player.m_FavouriteJewels.Select(jewel => jewel.defId).SequenceEqual([2, 1, 0]));
        Assert.Equal([2, 1, 0], Order);

        // If saving fails, the game tries again when the player leaves.
        m_Server.On(SaveRequest, HttpStatusCode.InternalServerError, Answer.Ok());
        // The window goes back to 1, 2, 0, but the server refuses it, so the player's data keeps
        // 2, 1, 0 until the next attempt succeeds.
        Carry(from: 0, to: 1);
        Assert.Equal([2, 1, 0], Player.m_FavouriteJewels.Select(jewel => jewel.defId));
        Leave();
        // The last two are equal because the refused order is sent once more on leaving.
        Assert.Equal([[1, 2, 0], [2, 1, 0], [1, 2, 0], [1, 2, 0]], SavedOrders);
        Assert.Equal([1, 2, 0], Player.m_FavouriteJewels.Select(jewel => jewel.defId));
    }

    /// <summary>
    /// Both the painting and the keeping fail once before they succeed. Of two tickets, one must be
    /// left at the end.
    /// </summary>
    [Fact]
    public void PaintingAnEntranceCostsOneTicketDespiteFailedRequests()
    {
        m_Server.On(PaintRequest, HttpStatusCode.ServiceUnavailable, Painted("p1", ticketsLeft: 1));
        m_Server.On(DecideRequest, HttpStatusCode.InternalServerError, Answer.Ok("g1"));
        Open(entrance: "premade_3", tickets: 2);
        Host.Tap("Change");
        Host.Advance(0.5);
        Pictures.Save(Host, "gallery-wish");
        // There is no wish yet, so this tap must not reach the server.
        Host.Tap("Paint");
        Assert.Empty(m_Server.Sent(PaintRequest));

        Host.Tap("Wish");
        Host.Type("A lighthouse in a snowstorm, with two foxes");
        Host.Tap("Paint");
        Host.Advance(0.5);
        Assert.True(Host.Shows(LocalizedTexts.TemporarilyDisabled));
        Pictures.Save(Host, "gallery-refused");
        Host.Tap("Close");
        Host.Advance(0.5);
        // A refused request costs nothing.
        Assert.Equal(2, Player.GetCurrentAITickets());

        var painting = m_Server.Delay(PaintRequest);
        // The wish is not typed again: it has to survive the refusal.
        Host.Tap("Paint");
        Host.Advance(6.6);
        Pictures.Save(Host, "gallery-waiting");
        painting.SetResult();
        m_App.WaitFor(() => Host.Shows(GalleryTexts.YourNewEntrance));
        Host.Advance(0.5);
        Pictures.Save(Host, "gallery-result");
        Assert.Equal(1, Player.GetCurrentAITickets());

        // The first response is lost.
        Host.Tap(GalleryTexts.Keep);
        Host.Advance(0.5);
        Host.Tap("Close");
        Host.Advance(0.5);
        // The window still offers the picture after the failure, so the same button works again.
        Host.Tap(GalleryTexts.Keep);
        Host.Advance(0.4);
        Pictures.Save(Host, "gallery-kept");
        Host.Advance(2);
        Pictures.Save(Host, "gallery-cutscene");
        // The picture was painted as "p1", but the entrance gets the id "g1" from the answer to
        // keeping it. It goes to slot 1, as slot 0 holds the entrance from the save.
        Assert.Equal(("g1", "g1", 1), (Player.m_AvatarVisuals.m_GalleryId, Player.m_GallerySlots[1], Player.GetCurrentAITickets()));
        Assert.Equal("", GameUtils.PlayerLocalState.m_PendingGalleryGenerationId);
    }

    /// <summary>The replies to a request for a picture are lost, and then the one to keeping it takes long.</summary>
    [Fact]
    public void PlayersCanLeaveWhileTheServerDoesNotAnswer()
    {
        m_Server.On(PaintRequest, Painted("p1", ticketsLeft: 1));
        m_Server.On(DecideRequest, Answer.Ok("g1"));
        Open(entrance: "premade_3", tickets: 2);
        var painting = m_Server.Delay(PaintRequest);
        Paint("A lighthouse");
        Host.Advance(3);
        Pictures.Save(Host, "gallery-leave");
        Host.Tap("Close");
        Host.Advance(0.5);
        Pictures.Save(Host, "gallery-left");
        Assert.True(Host.Shows(GalleryTexts.PaintedMeanwhile));

        // The painter has time for one picture after the other.
        Paint("A fox");
        // This second wish comes while the first is still unanswered. It must not reach the
        // server, which the check of all sent wishes below confirms.
        Host.Advance(0.5);
        Host.Tap("Close");
        GoTo(Section.HOME);
        // Tickets gained while a picture is being painted must not be lost when its answer
        // arrives.
        GameUtils.GameLogic.AddCurrency(Global.CURRENCY_TYPE.AI_TICKETS, 3);
        m_Server.IsReachable = false;
        painting.SetResult();
        // The scripted server also counts requests whose answers get lost, so the third one shows
        // that the game has tried again twice.
        m_App.WaitFor(() => m_Server.Sent(PaintRequest).Count == 3);
        m_Server.IsReachable = true;
        m_App.WaitFor(() => Host.Shows(GalleryTexts.YourNewEntrance));
        // Two tickets and three more make five, less one for the picture. The answer says that one
        // is left, so taking over its number would lose the three.
        Assert.Equal(4, Player.GetCurrentAITickets());
        Assert.All(m_Server.Sent(PaintRequest), sent => Assert.Equal("A lighthouse", sent.Read<string>()));

        var keeping = m_Server.Delay(DecideRequest);
        Host.Tap(GalleryTexts.Keep);
        Host.Advance(0.5);
        Pictures.Save(Host, "gallery-leave-while-keeping");
        Host.Tap("Close");
        Host.Advance(1);
        Assert.Equal(Section.HOME, MenusScreenManager.Instance.m_CurrentSection);
        GoTo(Section.COLLECTION);
        GoTo(Section.HOME);
        // The decision is still on its way, so coming home must not offer the picture a second
        // time.
        Assert.False(Host.Shows(GalleryTexts.YourNewEntrance));
        keeping.SetResult();
        m_App.WaitFor(() => Player.m_AvatarVisuals.m_GalleryId == "g1");
        Host.Advance(1);
        // The late answer changes the entrance, but must not pull the player away from home.
        Assert.Equal(Section.HOME, MenusScreenManager.Instance.m_CurrentSection);
    }

    /// <summary>Players can visit galleries from home, for example that of a friend on the tracks.</summary>
    [Fact]
    public void APictureThatIsFinishedDuringAVisitToAnotherGalleryIsOfferedAfterIt()
    {
        m_Server.On(PaintRequest, Painted("p1", ticketsLeft: 1));
        Open(entrance: "premade_3", tickets: 2);
        var painting = PaintAndLeave();
        GoTo(Section.HOME);
        var (menus, corvin) = (MenusScreenManager.Instance, MadeUpFriends.CreateCorvin());
        menus.ShowOtherPlayerJewels(corvin, corvin.favouriteJewels!, GallerySlotHandler.GallerySource.FRIEND);
        m_App.WaitFor(() => menus.m_ViewerController.GetActiveJewel() != null && !m_App.Managers.m_GalleryCutsceneManager.IsPlaying);
        painting.SetResult();
        // The ticket is taken when the answer has been handled, so from here on the picture is
        // ready and only the visit holds it back.
        m_App.WaitFor(() => Player.GetCurrentAITickets() == 1);
        Host.Advance(1);
        // The main panel would be active again if the picture had interrupted the visit.
        Assert.False(menus.m_MainPanel.Active);
        menus.CloseViewer();
        m_App.WaitFor(() => Host.Shows(GalleryTexts.YourNewEntrance));
    }

    /// <summary>Buttons in other sections lead home and open a popup there at once.</summary>
    [Fact]
    public void AFinishedPictureDoesNotAppearBehindAPopup()
    {
        FinishPictureInCollection();
        MenusScreenManager.Instance.OnPlayClickedFromLockedSection();
        Host.Advance(3);
        Assert.Equal(Section.HOME, MenusScreenManager.Instance.m_CurrentSection);

        // Once the popup is closed, coming home again offers the picture, so it was only put off.
        m_App.CloseWhatWaitsAtHome();
        GoTo(Section.COLLECTION);
        GoTo(Section.HOME);
        m_App.WaitFor(() => Host.Shows(GalleryTexts.YourNewEntrance));
    }

    /// <summary>The picture hides the jewels that the lesson is about.</summary>
    [Fact]
    public void TheLessonAboutTheOrderOfJewelsWaitsUntilANewPictureHasBeenSeen()
    {
        FinishPictureInCollection();
        // Minus one has every bit set, which marks all lessons as seen. Clearing flag 16 leaves
        // just the lesson about the order of jewels to be given.
        Player.m_MenusTutorialFlags = -1;
        Player.SetMenusTutorialFlag(16, false);
        GameUtils.AreTutorialsSkipped = false;
        GoTo(Section.HOME);
        m_App.WaitFor(() => Host.Shows(GalleryTexts.YourNewEntrance));
        Assert.False(m_App.Managers.m_TutorialManager.InProgress);

        // Discarding is a decision too, so the lesson may begin at the next visit to the gallery.
        Host.Tap(GalleryTexts.Discard);
        Host.Advance(0.5);
        Host.Tap("Confirm");
        Host.Advance(1);
        Enter();
        Assert.True(m_App.Managers.m_TutorialManager.InProgress);
    }

    /// <summary>The login brings the picture if there is one. By the time of the next request, the player may have decided about it.</summary>
    [Fact]
    public void NoPictureIsPaintedForAWishFromBeforeALogin()
    {
        Open(entrance: "premade_3", tickets: 2);
        m_Server.On("PUT players/self/recover", Answer.Ok());
        LeaveWithoutConnection();
        Host.Advance(1);
        m_Server.IsReachable = true;
        m_App.LogInAgain();
        Host.Advance(60);
        // Both requests are from before the login: the first, whose answer was lost, and one
        // repetition. A whole minute with a connection must not add a third.
        Assert.Equal(2, m_Server.Sent(PaintRequest).Count);
    }

    /// <summary>Such a login does not bring the picture.</summary>
    [Fact]
    public void APictureThatIsFinishedAfterALoginIsPaidForAndOffered()
    {
        m_Server.On(PaintRequest, Painted("p1", ticketsLeft: 1));
        Open(entrance: "premade_3", tickets: 2);
        m_Server.On("PUT players/self/recover", Answer.Ok());
        // The session has the player but no pending picture. It is scripted after Open, because
        // Player has to be the player of the running game.
        m_Server.On("GET players/self/session", Answer.Ok(new SessionResponse { player = Player }));
        var painting = PaintAndLeave();
        // The request from before the login is still open here, and its answer must count although
        // the login knows nothing of it.
        m_App.LogInAgain();
        painting.SetResult();
        m_App.WaitFor(() => Host.Shows(GalleryTexts.YourNewEntrance));
        Assert.Equal(1, Player.GetCurrentAITickets());
    }

    /// <summary>After a long time without a connection, the next attempt can be minutes away.</summary>
    [Fact]
    public void ReturningToAnUnfinishedPictureTriesAgainAtOnce()
    {
        m_Server.On(PaintRequest, Painted("p1", ticketsLeft: 1));
        Open(entrance: "premade_3", tickets: 2);
        LeaveWithoutConnection();
        // The pauses between attempts have grown by now, so an attempt within the half second
        // below can only come from the player's return.
        Host.Advance(150);
        m_Server.IsReachable = true;
        // Counted just before the new wish, as the number of attempts during the long wait doesn't
        // matter.
        var attempts = m_Server.Sent(PaintRequest).Count;
        Paint("A fox");
        Host.Advance(0.5);
        Assert.Equal(attempts + 1, m_Server.Sent(PaintRequest).Count);
    }

    /// <summary>The server would replace the finished picture by the new one.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void AFinishedPictureIsOfferedBeforeTheNextOneIsPainted(int tickets)
    {
        m_Server.On(PaintRequest, Painted("p1", tickets - 1));
        Open("premade_3", tickets: tickets);
        var painting = PaintAndLeave();
        painting.SetResult();
        // Waits until the picture is paid for. With one ticket, none is left then, and the
        // finished picture must still be offered.
        m_App.WaitFor(() => Player.GetCurrentAITickets() == tickets - 1);
        Paint("A fox");
        m_App.WaitFor(() => Host.Shows(GalleryTexts.YourNewEntrance));
        Assert.Single(m_Server.Sent(PaintRequest));
    }

    /// <summary>Another entrance was chosen before, but could not be saved.</summary>
    [Fact]
    public void ANewPictureStaysAtTheEntranceIfThePlayerLeavesBeforeItIsKept()
    {
        m_Server.On(PaintRequest, Painted("p1", ticketsLeft: 1));
        m_Server.On(DecideRequest, Answer.Ok("g1"));
        Open(entrance: "premade_3", tickets: 2);
        // Has to come after Open, which scripts its own answer for saving.
        m_Server.On(SaveRequest, HttpStatusCode.ServiceUnavailable, Answer.Ok());
        Player.m_GallerySlots[1] = "premade_5";
        Player.AddGallerySlot(1);
        Host.Tap("Change");
        Host.Advance(0.5);
        Host.Tap(Gallery.GetComponentsInChildren<GalleryCreatorButtonHandler>().First(button => button is { IsVisible: true, m_Index: 1 }));
        Host.Advance(0.5);
        Host.Tap("Wish");
        Host.Type("A lighthouse");
        Host.Tap("Paint");
        var keeping = KeepAndLeave();
        // From here, "g1" is the entrance, while the failed request for "premade_5" has not been
        // repeated yet.
        keeping.SetResult();
        m_App.WaitFor(() => Player.m_AvatarVisuals.m_GalleryId == "g1");
        // Leaving is when the game repeats a failed save, so an outdated choice would replace the
        // new picture here.
        Leave();
        Assert.Equal("g1", Player.m_AvatarVisuals.m_GalleryId);
    }

    /// <summary>The server would replace a picture that it has not kept yet by the new one.</summary>
    [Fact]
    public void TheNextPictureIsNotPaintedBeforeTheLastOneIsKept()
    {
        m_Server.On(PaintRequest, Painted("p1", ticketsLeft: 1));
        m_Server.On(DecideRequest, HttpStatusCode.ServiceUnavailable);
        Open(entrance: "premade_3", tickets: 2);
        Paint("A lighthouse");
        var keeping = KeepAndLeave();
        // The wish is made while the decision about the first picture is open. When that fails,
        // the first picture is offered again, and the wish must not have been sent.
        Paint("A fox");
        Host.Advance(0.5);
        keeping.SetResult();
        m_App.WaitFor(() => Host.Shows(GalleryTexts.YourNewEntrance));
        Assert.Single(m_Server.Sent(PaintRequest));
    }

    /// <summary>
    /// The login brings a picture that the player has not decided about, so it appears at home
    /// without a visit to the gallery.
    /// </summary>
    [Fact]
    public void AnUndecidedPictureIsOfferedAgainAtTheNextLogin()
    {
        m_Server.On(DecideRequest, HttpStatusCode.NotFound);
        Open(entrance: "premade_3", pending: Picture("p1", ticketsLeft: 1));
        m_App.WaitFor(() => Host.Shows(GalleryTexts.YourNewEntrance));
        Assert.False(MenusScreenManager.Instance.m_BottomHomeBar.Active);

        // If saving the picture fails, the player can still discard it.
        Host.Tap(GalleryTexts.Keep);
        Host.Advance(0.5);
        Host.Tap("Close");
        Host.Advance(0.5);
        Host.Tap(GalleryTexts.Discard);
        Host.Advance(0.5);
        Pictures.Save(Host, "gallery-discard");
        Host.Tap("Confirm");
        Host.Advance(1);
        Assert.Equal(Section.HOME, MenusScreenManager.Instance.m_CurrentSection);
        // The first request was to keep the picture and the second to discard it.
        Assert.Equal([true, false], m_Server.Sent(DecideRequest).Select(sent => sent.Path.Contains("accept=True")));
        Assert.Equal("premade_3", Player.m_AvatarVisuals.m_GalleryId);
    }

    /// <summary>
    /// The picture is known from the login, but its download takes long. The player closes the
    /// window before it arrives, which must not count as a decision.
    /// </summary>
    [Fact]
    public void APictureIsOfferedAgainIfThePlayerDoesNotWaitForItAtHome()
    {
        // Set before Open, because the login already starts the download.
        var download = m_Pictures.Delay("p1.jpg");
        Open(entrance: "premade_3", pending: Picture("p1", ticketsLeft: 1));
        m_App.WaitFor(() => Host.Shows(GalleryTexts.BeingPainted));
        Host.Tap("Close");
        m_App.CloseWhatWaitsAtHome();
        download.SetResult();
        GoTo(Section.COLLECTION);
        GoTo(Section.HOME);
        m_App.WaitFor(() => Host.Shows(GalleryTexts.YourNewEntrance));
    }

    /// <summary>
    /// The painting succeeds, but there is no file at the address in the answer. The player can't
    /// judge a picture that they have not seen, so no decision may be sent for them.
    /// </summary>
    [Fact]
    public void APictureThatFailedToDownloadIsOfferedAgain()
    {
        m_Server.On(PaintRequest,
            Answer.Ok(new PlayerApi.GenerateImageResponse { imageUrl = m_Pictures.Address + "missing.jpg", generationId = "p1", aiTickets = 1 }));
        Open(entrance: "premade_3", tickets: 2);
        Paint("a fox");
        m_App.WaitFor(() => Host.Shows(LocalizedTexts.ConnectionError));
        Host.Advance(0.5);
        Host.Tap("Close");
        Host.Advance(0.5);
        Assert.True(Host.Shows(GalleryTexts.NewEntrance));
        Assert.Empty(m_Server.Sent(DecideRequest));

        // The picture is offered again at home.
        m_Pictures.Put("missing.jpg", SKColors.Red);
        Host.Tap("Close");
        GoTo(Section.HOME);
        m_App.WaitFor(() => Host.Shows(GalleryTexts.YourNewEntrance));
    }

    private Answer Painted(string id, int ticketsLeft) => Answer.Ok(Picture(id, ticketsLeft));

    /// <summary>
    /// The picture is the same for any wish; tests tell pictures apart by their id. Put makes the
    /// file available and returns its address.
    /// </summary>
    private PlayerApi.GenerateImageResponse Picture(string id, int ticketsLeft) => new()
    {
        imageUrl = m_Pictures.Put($"{id}.jpg", EntranceArtist.PaintJpeg("a lighthouse in a snowstorm, with two foxes")),
        generationId = id,
        aiTickets = ticketsLeft,
    };

    /// <summary>
    /// Searched anew at each use, so an index refers to the buttons that are visible at that
    /// moment.
    /// </summary>
    private static GalleryCreatorButtonHandler[] Offers =>
        [.. Gallery.GetComponentsInChildren<GalleryCreatorButtonHandler>()
            .Where(button => button is { IsVisible: true, m_Mode: GalleryCreatorButtonHandler.CreatorButtonMode.TUTORIAL })];

    /// <summary>
    /// Reads the latest save request: whether the entrance changed, its id, and whether the jewels
    /// changed. It fails if nothing has been saved yet.
    /// </summary>
    private (bool, string?, bool) SavedEntrance()
    {
        var saved = m_Server.Sent(SaveRequest)[^1].Read<UpdateGalleryEntranceRequest>();
        return (saved.galleryChanged, saved.galleryId, saved.favouritesChanged);
    }

    private GalleryFeaturedJewelHandler[] Slots =>
        [.. Gallery.GetComponentsInChildren<GalleryFeaturedJewelHandler>().Where(slot => slot.BlocksTouches)];

    /// <summary>
    /// Empty places have no jewel and give null, which OfType leaves out. Three jewels in four
    /// places give three ids.
    /// </summary>
    private IEnumerable<int> Order => Slots.Select(slot => slot.m_JewelData?.defId).OfType<int>();

    /// <summary>
    /// Has one entry per save request, also for those that only change the entrance, so its count
    /// is the number of all saves. Each request must contain the jewels.
    /// </summary>
    private List<int[]> SavedOrders =>
        [.. m_Server.Sent(SaveRequest).Select(sent => sent.Read<UpdateGalleryEntranceRequest>().favourites!.Select(jewel => jewel.defId).ToArray())];

    /// <summary>
    /// Drags what is at one place to another, and waits long enough afterwards for the save request
    /// to be sent.
    /// </summary>
    private void Carry(int from, int to, Action? beforeRelease = null)
    {
        // Both positions are read before the finger goes down, because the places may move during
        // the drag.
        var (start, end) = (Slots[from].CanvasPosition, Slots[to].CanvasPosition);
        Host.Press(start);
        // Ten small steps, as a finger would move: the first goes a tenth of the way, the last
        // ends exactly at the target. Dividing by 10f matters, as whole numbers would give 0 until
        // the last step.
        for (var way = 1; way <= 10; way++) Host.MovePointer(Vector2.Lerp(start, end, way / 10f));
        Host.Advance(0.1);
        beforeRelease?.Invoke();
        Host.Release();
        Host.Advance(0.5);
    }

    /// <summary>The player has four finished jewels, of which some are on show.</summary>
    private void Open(string? entrance, int onShow = 3, int tickets = 2, PlayerApi.GenerateImageResponse? pending = null)
    {
        m_Server.On(SaveRequest, Answer.Ok());
        m_App.BeginWithSave(player =>
        {
            (player.m_Level, player.m_RealAITickets, player.m_AvatarVisuals.m_GalleryId, player.m_GallerySlots[0]) =
                (25, tickets, entrance, entrance);
            // The first three are on show by default, which gives the order 0, 1, 2 that the tests
            // start from. Jewel 5 is finished but not on show.
            foreach (var id in new[] { 0, 1, 2, 5 })
            {
                var jewel = player.m_Jewels.Find(jewel => jewel.defId == id);
                if (jewel == null) player.m_Jewels.Add(jewel = new JewelData { defId = id });
                // A jewel is finished when all steps of its definition are done, so they are
                // copied from there.
                jewel.steps = [.. GameUtils.DataManager.GetJewelDataDef(id)!.m_JewelDef.m_StepDefs.Select(step => step.m_Id)];
                jewel.completionDate = GameClock.UtcNow;
            }
            player.m_FavouriteJewels = [.. player.m_Jewels.Take(onShow).Select(jewel => jewel.GetAssetId())];
        }, session => session.pendingImageGeneration = pending);
        // A pending picture is offered at home after the login. Closing what waits there would
        // close it too, so the test goes on from home itself.
        if (pending != null) return;
        m_App.CloseWhatWaitsAtHome();
        Enter();
    }

    /// <summary>Wishes for a new entrance.</summary>
    private void Paint(string wish)
    {
        // Needs the gallery to be open. It doesn't wait for an answer, so callers let time pass or
        // wait for a text.
        Host.Tap("Change");
        Host.Advance(0.5);
        Host.Tap("Wish");
        Host.Type(wish);
        Host.Tap("Paint");
    }

    /// <summary>Wishes for a new entrance, and leaves. The server only answers when the result is set.</summary>
    private TaskCompletionSource PaintAndLeave()
    {
        // The answer must be held back before the wish is sent, or it could arrive before the
        // player has left.
        var answer = m_Server.Delay(PaintRequest);
        Paint("A lighthouse");
        Host.Advance(0.5);
        Host.Tap("Close");
        return answer;
    }

    /// <summary>Wishes for a new entrance, and leaves. The picture is finished while the player is in their collection.</summary>
    private void FinishPictureInCollection()
    {
        // Calls Open itself, so a test that uses this must not do so before.
        m_Server.On(PaintRequest, Painted("p1", ticketsLeft: 1));
        Open(entrance: "premade_3", tickets: 2);
        var painting = PaintAndLeave();
        GoTo(Section.COLLECTION);
        painting.SetResult();
        // The number of tickets falls from two to one when the answer has been handled, which is
        // the sign that the picture is ready.
        m_App.WaitFor(() => Player.GetCurrentAITickets() == 1);
    }

    /// <summary>Wishes for a new entrance, and leaves. The connection has gone by then, so the game tries again and again.</summary>
    private void LeaveWithoutConnection()
    {
        var painting = PaintAndLeave();
        // The request is sent while there is a connection, and only its answer is lost. That is
        // why the server sees a second request for the same wish.
        m_Server.IsReachable = false;
        painting.SetResult();
        m_App.WaitFor(() => m_Server.Sent(PaintRequest).Count == 2);
    }

    /// <summary>Keeps the new picture, and leaves. The server only answers when the result is set.</summary>
    private TaskCompletionSource KeepAndLeave()
    {
        // The picture must be on the screen before it can be kept, so callers need not wait for it
        // themselves.
        m_App.WaitFor(() => Host.Shows(GalleryTexts.YourNewEntrance));
        Host.Advance(0.5);
        var answer = m_Server.Delay(DecideRequest);
        Host.Tap(GalleryTexts.Keep);
        Host.Advance(0.5);
        Host.Tap("Close");
        return answer;
    }

    private void Enter() => GoTo(Section.GALLERY);

    /// <summary>
    /// Goes to the collection and not home, since a finished picture would be offered there.
    /// Changes that could not be saved are sent again on the way out.
    /// </summary>
    private void Leave() => GoTo(Section.COLLECTION);

    private void GoTo(Section section)
    {
        MenusScreenManager.Instance.SetSection(section);
        // Gives the section a second to open, so callers can tap and check at once.
        Host.Advance(1);
    }
}
