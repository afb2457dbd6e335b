/*
 * Plays the part of somebody who taps through the settings on a headless host, then checks the
 * front popup, the stored preferences and the pages sent to the browser. A test first creates its
 * app, usually with Start, because App and Host read m_App. Open does most of the tapping: it
 * searches the front popup, or the whole screen if there is none, and lets a second pass. Where
 * the outcome depends on the server, a ScriptedServer holds the answers by request. Dispose ends
 * the app and resets the time of the Instagram post, which is set through a static method.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Content;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Settings;
using Starveil.Social;
using Starveil.Ui;
using static Starveil.App.SettingsManager.BoolSetting;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Game.Tests.Settings;

/// <summary>The side menu and the popups behind it, by taps.</summary>
public sealed class SettingsPopupsTests : IDisposable
{
    /// <summary>
    /// Null until a test creates it. The test of mail addresses never does, so Dispose has to allow
    /// for null.
    /// </summary>
    private TestApp? m_App;

    private TestApp App => m_App!;
    private HeadlessHost Host => App.Host;

    public void Dispose()
    {
        m_App?.Dispose();
        // A test sets this time to 1,700,000,000 without going through its app. Put back here, it
        // can't offer a new picture in the next test.
        OndineInstagramHandler.SetInstagramPostTime(DateTimeOffset.UnixEpoch);
    }

    [Fact]
    public void TheUnsavedProgressMarkDisappearsOnceTheAccountIsOpened()
    {
        Start();
        Assert.True(MenusScreenManager.Instance.m_HomeScreenController.m_OptionsExclamation.Active);
        Open("Settings");
        Pictures.Save(Host, "side-menu");
        // Opening the side menu isn't what counts: the mark goes with the account popup, and the
        // preference records that.
        Open("Account");
        Assert.False(MenusScreenManager.Instance.m_HomeScreenController.m_OptionsExclamation.Active);
        Assert.Equal(1, App.Preferences.GetInt("SaveProgressClicked"));
    }

    [Fact]
    public void ANewPictureOfOndineIsOfferedUntilThePlayerHasSeenIt()
    {
        Start();
        OndineInstagramHandler.SetInstagramPostTime(DateTimeOffset.FromUnixTimeSeconds(1_700_000_000));
        Open("Settings");
        // The tap stores the time of the post as the last one seen. The row is missing the next
        // time because the post is no newer than that.
        Open(LocalizedTexts.NewOndineInstagram);
        Assert.Equal("1700000000", App.Preferences.GetText("LastInstaPostTime"));
        Open("Close");
        Open("Settings");
        Assert.False(Host.Shows(LocalizedTexts.NewOndineInstagram));
    }

    [Fact]
    public void OnlyLinksThatTheServerProvidesAreShown()
    {
        Start();
        Open("Settings");
        Assert.Null(Host.Find<ListRow>("JoinUs"));
        Open("Close");
        // Two of the three links get an address, so the third has to stay hidden although the
        // popup itself can now be opened.
        GameUtils.DataManager.SetURLs(new Dictionary<string, string>
        {
            ["DISCORD"] = "https://talk.test",
            ["ONDINE_INSTAGRAM"] = "https://pictures.test",
        });
        Open("Settings");
        Open("JoinUs");
        Pictures.Save(Host, "links");
        Assert.Equal((true, true, false),
            (Host.Shows("Talk to other players"), Host.Shows("Pictures from the workshop"), Host.Shows("Starveil on the web")));
    }

    /// <summary>Translations can make a link too short for a finger, or move it into a button.</summary>
    [Theory]
    [InlineData(PopupType.ABOUT, "VELK_TOU", "VELK_PP")]
    [InlineData(PopupType.ACCEPT_EULA, "VELK_TOU", "VELK_PP")]
    [InlineData(PopupType.VISIT_MARKETPLACE, "VELK_SHOP")]
    public void LinksInTextsCanBeTappedInEveryLanguage(PopupType type, params string[] pages)
    {
        Start();
        GameUtils.DataManager.SetURLs(pages.ToDictionary(page => page, page => $"https://page.test/{page}"));
        try
        {
            // CurrentLanguage is a position in Languages.All, which is why the loop needs the
            // index as well as the language.
            foreach (var (i, language) in Languages.All.Index())
            {
                Localization.CurrentLanguage = i;
                // One callback serves all three types. Only a popup with a PopupAcceptEulaHandler
                // is set up, and it is told not to send a request.
                App.Managers.StartRoutine(App.Managers.m_PopupManager.Show(type,
                    popup => popup.GetComponent<PopupAcceptEulaHandler>()?.Setup(sendRequest: false)));
                Host.Advance(1);
                Pictures.Save(Host, $"links-{type}-{language.Code}");
                var popup = App.Managers.m_PopupManager.GetCurrentPopup()!;
                // The label with the links is found through its UrlHandler, so the test needs no
                // name for it in any of the popups.
                var text = (Label)popup.Owner.GetComponentInChildren<UrlHandler>()!.Owner;
                Assert.DoesNotContain(popup.Owner.GetComponentsInChildren<ButtonBase>(), button => button.CanvasArea.IntersectsWith(text.CanvasArea));
                foreach (var page in pages)
                {
                    // At the upper edge, because the links are in the first line.
                    var (left, top) = (text.CanvasArea.Left, text.CanvasArea.Top + 1);
                    // One point per unit of width: a label 400 wide gives 400 points, from left +
                    // 0 to left + 399. The number of points that hit a link is therefore its width
                    // in canvas units.
                    var points = Enumerable.Range(0, (int)text.CanvasArea.Width).Select(x => new Vector2(left + x, top));
                    var ofLink = points.Where(point => text.LinkAt(point) == page).ToList();
                    Assert.True(ofLink.Count >= 88, $"{language.Code}: {page} is too short");
                    // The tap goes to the middle of the link. Of 88 points, that is the one with
                    // index 44.
                    Host.Tap(ofLink[ofLink.Count / 2]);
                    // The list of visited pages grows with the pages and languages, so only its
                    // last entry belongs to this tap.
                    Assert.Equal($"/{page}", Host.Desktop.Browsed[^1].AbsolutePath);
                }
                popup.ClosePopupSkipAnim();
                Host.Advance(1);
            }
        }
        finally
        {
            // The language is static and would outlive this test. It is reset even if a check
            // fails halfway through the languages.
            Localization.CurrentLanguage = 0;
        }
    }

    [Fact]
    public void SwitchesChangeTheirSettings()
    {
        Start();
        var device = App.Managers.m_SettingsManager;
        // Hints start switched off, so that at least one switch is tested from off to on. The loop
        // compares with the value before the tap and works in both directions.
        device.SetBoolSetting(HINTS, false);
        OpenSettings();
        Pictures.Save(Host, "settings");
        foreach (var (text, setting) in new[] { ("Music", MUSIC), ("Sound", SOUND), ("Vibration", VIBRATION), ("Show hints", HINTS) })
        {
            var before = device.GetBoolSetting(setting);
            Open(text);
            Assert.Equal(!before, device.GetBoolSetting(setting));
        }

        // If the device blocks notifications, the switch stays off, and a popup explains why.
        Open("Notifications");
        // The first tap must end with notifications off. Only then does the test deny the
        // permission, so the second tap is an attempt to switch them on.
        Assert.False(App.Managers.m_ScheduleNotificationsManager.NotificationsAreEnabled());
        Host.World.Device.Notifications.Permission = NotificationPermission.DENIED;
        Open("Notifications");
        Assert.True(Host.Shows(LocalizedTexts.NotificationsEnableDesc));
        Assert.False(App.Managers.m_ScheduleNotificationsManager.NotificationsAreEnabled());

        // The player goes to the settings of the device, allows notifications, and comes back.
        Open("Confirm");
        // Losing and regaining the focus stands for the visit to the device's settings. The
        // permission changes in between, and the return alone must switch notifications on,
        // without another tap.
        Host.World.TellFocus(false);
        Host.World.Device.Notifications.Permission = NotificationPermission.AUTHORIZED;
        Host.World.TellFocus(true);
        Assert.True(App.Managers.m_ScheduleNotificationsManager.NotificationsAreEnabled());
    }

    [Fact]
    public void ChangingTheLanguageReloadsTheMenus()
    {
        Start();
        OpenSettings();
        Open("Language");
        Pictures.Save(Host, "language");
        Open("English");
        // Tapping English leaves the popup open, whereas German leads to a confirmation and a
        // reload.
        Assert.Equal(PopupType.LANGUAGE, Popup);

        // The reload creates another GameMenusManager. Without the old one to compare with, the
        // wait could end at once on the menus that are about to go.
        var scene = GameMenusManager.Instance;
        Open("German");
        Host.Tap("Confirm");
        App.WaitFor(() => GameMenusManager.Instance is { IsHandlingMenusOnShowScene: true } other && other != scene);
        App.CloseWhatWaitsAtHome();
        Assert.Equal((6, "Zuhause"), (SettingsManager.GetLanguage(), MenusScreenManager.Instance.m_BottomHomeBar.m_Buttons[2].ShownText));
        // Open finds the button by its name, which isn't translated. Only the text shown is
        // German.
        Open("Settings");
        Assert.True(Host.Shows("Einstellungen"));
    }

    [Theory]
    [InlineData("DEFAULT", false)]
    [InlineData("SV_GOOGLE_PLAY", true)]
    public void PlayersAreAskedToRateTheGameWhereThereIsAStore(string page, bool isAsked)
    {
        // Doesn't use Start, because the addresses must be known before the game begins: whether
        // to ask for a rating is decided by the time StartWithSave returns.
        m_App = new TestApp(new ScriptedServer());
        GameUtils.DataManager.SetURLs(new Dictionary<string, string> { [page] = "https://page.test" });
        App.StartWithSave(player => player.m_Level = 50);
        Assert.Equal((isAsked ? 1 : 0, 0), (App.Preferences.GetInt("RateUs_Seen_1"), App.Preferences.GetInt("RateUs_Seen_2")));

        // Shows the popup directly, so the rest of the test also runs in the case where the player
        // wasn't asked.
        App.Managers.StartRoutine(App.Managers.m_PopupManager.Show(PopupType.RATE_US));
        Host.Advance(1);
        Pictures.Save(Host, "rate");
        Open("Rate");
        Assert.Equal("https://page.test/", Assert.Single(Host.Desktop.Browsed).AbsoluteUri);
        Assert.Equal(1, App.Preferences.GetInt("RateUs_Accepted"));
    }

    [Theory]
    [InlineData(null, "signup?startSocial=email")]
    [InlineData("velk of ada", "login")]
    public void TheAccountPopupOpensTheSignUpOrLoginPage(string? velkId, string page)
    {
        var server = new ScriptedServer();
        // The login attempt stays PENDING whenever the game asks about it. So it doesn't finish by
        // itself, and the test can cancel it and return to the login options.
        server.On("POST /api/oauth/authentications",
            Answer.Ok(new Starveil.Net.AuthAttemptCreationResponse { id = "try-1", key = "key", status = "PENDING" }));
        server.On("GET /api/oauth/authentications/try-1", Answer.Ok(new Starveil.Net.AuthAttemptResponse { id = "try-1", status = "PENDING" }));
        Start(server);
        // Must be set before the account popup opens. Without an id the player is offered the
        // sign-up page, with one the login page.
        GameUtils.PlayerLocalState.m_VelkId = velkId;
        OpenSettings();
        Open("Account");
        Pictures.Save(Host, velkId == null ? "save-progress" : "account");
        Open(velkId == null ? "SignUp" : "LogIn");
        Assert.StartsWith($"https://server.test/velk/{page}", Assert.Single(Host.Desktop.Browsed).AbsoluteUri);
        Open("Cancel");
        Assert.Equal(PopupType.LOGIN_OPTIONS, Popup);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AGiftCodeGrantsTheServersGiftOrShowsAnError(bool isKnown)
    {
        var gift = new PlayerData.PendingServerEvents
        {
            m_Id = 7,
            m_Event = PlayerData.SERVER_EVENTS.SERVER_ITEM,
            m_PurchaseDef = new PurchaseDef { m_Items = [new(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.SOFT, 300)] },
            m_StringData = ["MENUS/TID_CLAIM", "MENUS/TID_COMPLETED"],
        };
        var server = new ScriptedServer();
        Start(server);
        server.On("PUT players/self/promo-code", isKnown ? Answer.Ok(gift) : System.Net.HttpStatusCode.NotFound);
        var coins = GameUtils.PlayerData.m_RealSoftCurrency;

        OpenSettings();
        Open("Code");
        Host.Type("Star & veil");
        Host.Tap(LocalizedTexts.Accept);
        // Waits until the request has been sent, then gives the game a moment to deal with the
        // answer.
        App.WaitFor(() => server.Sent("PUT players/self/promo-code").Count > 0);
        Host.Advance(0.2);
        // The space and the ampersand must be escaped. A bare & would end the parameter, and the
        // server would get only the first part of the code.
        Assert.Equal("players/self/promo-code?code=Star%20%26%20veil", server.Sent("PUT players/self/promo-code")[0].Path);
        Assert.Equal(coins + (isKnown ? 300 : 0), GameUtils.PlayerData.m_RealSoftCurrency);
        Assert.Equal(!isKnown, Host.Shows(LocalizedTexts.ReedemError));
    }

    [Fact]
    public void ParentalControlIsSetUpByMailAndProtectedByAPin()
    {
        var server = new ScriptedServer();
        Start(server);
        var device = App.Managers.m_SettingsManager;
        var (away, refused) = (System.Net.HttpStatusCode.ServiceUnavailable, System.Net.HttpStatusCode.BadRequest);
        // The answers are used in this order. The first pass of the loop meets "away" for the mail
        // and "refused" for the code; the second gets its mail, then "away" for the code, and the
        // hash of the PIN on the repeated try.
        server.On("PUT users/self/parental-control/request", away, Answer.Ok());
        server.On("PUT users/self/parental-control/activate", refused, away, Answer.Ok(PinTries.GenerateSha512("2468")));
        OpenSettings();

        // The first code is wrong, and nothing has changed.
        foreach (var isSet in new[] { false, true })
        {
            Open("Parents");
            Open("Purchases");
            // Without a PIN the tap leads to the setup, and the switch itself must not move.
            Assert.True(device.GetBoolSetting(PURCHASES));
            Host.Type("nobody");
            Open("Accept");
            // "nobody" isn't a mail address, so nothing may be sent for it. The second pass skips
            // the one request that the first has made.
            Assert.Empty(server.Sent("PUT users/self/parental-control/request").Skip(isSet ? 1 : 0));
            Host.Tap("Input");
            Host.Type("@house.example");
            Open("Accept");
            Assert.Equal(!isSet, Host.Shows(WebRequestClient.GetDefaultErrorText(ResponseCode.SERVICE_UNAVAILABLE)));
            Host.Type("ab12c");
            // The field turns the code into capitals, and the request checked below carries it in
            // that form.
            Assert.True(Host.Shows("AB12C"));
            Open("Accept");
            Pictures.Save(Host, "new-pin");
            Host.Type("2468");
            Host.Tap("Repeated");
            Host.Type("2468");
            Open("Continue");
            // The server was unavailable and didn't check the code, so the player can try again.
            if (isSet) Open("Continue");
            // After the refused code the player is back in the settings, where the next pass can
            // open "Parents" again. After the accepted one the page for parents is open.
            Assert.Equal(isSet ? PopupType.PARENTAL_CONTROL : PopupType.SETTINGS, Popup);
        }
        // Index 1 is the second activation, the one that met an unavailable server. Index 0 is the
        // refused one from the first pass.
        Assert.Contains("AB12C", server.Sent("PUT users/self/parental-control/activate")[1].Body);
        Pictures.Save(Host, "parents");
        // Now that a PIN exists and the page is open, the same tap changes the switch at once.
        Open("Purchases");
        Assert.False(device.GetBoolSetting(PURCHASES));
        Open("Close");

        // Once the page has been closed, it asks for the PIN before it opens again.
        Open("Parents");
        Host.Type("2468");
        Open("Continue");
        Assert.Equal(PopupType.PARENTAL_CONTROL, Popup);
    }

    [Fact]
    public void AForbiddenPurchaseLeadsToTheSwitchThatAllowsIt()
    {
        Start();
        // Puts the hash straight into the local state, which spares this test the setup by mail.
        GameUtils.PlayerLocalState.m_ParentalControlPinHash = PinTries.GenerateSha512("2468");
        App.Managers.m_PopupManager.PushPopup(PopupType.ENTER_PARENTAL_CONTROL_PIN, onSetup: popup =>
            popup.GetComponent<PopupEnterPinHandler>()!.Setup(PopupEnterPinHandler.PinPopupMode.PURCHASE, () => { }, () => { }, popOnSuccess: true));
        Host.Advance(1);
        Pictures.Save(Host, "enter-pin-for-purchase");
        Open("Parents");
        Host.Tap("Pin");
        Host.Type("2468");
        Open("Continue");
        Open("Purchases");
        Assert.True(App.Managers.m_SettingsManager.GetBoolSetting(PURCHASES));
    }

    [Fact]
    public void TheParentalPinCannotBeBypassed()
    {
        var server = new ScriptedServer();
        server.On("PUT players/self/recover", Answer.Ok());
        m_App = new TestApp(server);
        App.StartWithSave(player => player.m_Level = 40);
        OpenSettings();
        Open("Parents");
        // The server tells of the PIN while the page is open.
        GameUtils.PlayerLocalState.m_ParentalControlPinHash = PinTries.GenerateSha512("2468");
        Open("Purchases");
        Assert.Equal(PopupType.INPUT_STRING, Popup);
        Open("Close");

        // Five wrong tries: the first four are told that the PIN is incorrect, the fifth that
        // there were too many attempts.
        foreach (var isLast in new[] { false, false, false, false, true })
        {
            AskForPin("1111");
            Assert.True(Host.Shows(isLast ? LocalizedTexts.PinTooManyAttempts : LocalizedTexts.PinIncorrect));
            Open("Close");
        }
        // Even the right PIN is of no use now: the popup stays in front instead of giving way to
        // the page.
        AskForPin("2468");
        Assert.Equal(PopupType.ENTER_PARENTAL_CONTROL_PIN, Popup);

        // Neither a restart nor a day in between ends the lock. The PIN now comes with the session
        // at login, and the right one is still refused until another 60 seconds have passed with
        // the game running.
        App.Restart(after: TimeSpan.FromDays(1));
        App.BeginWithSave(player => (player.m_Level, player.m_SaveTimeTicks) = (40, 1),
            session => session.parentalControlPinHash = PinTries.GenerateSha512("2468"));
        App.CloseWhatWaitsAtHome();
        OpenSettings();
        AskForPin("2468");
        Assert.Equal(PopupType.ENTER_PARENTAL_CONTROL_PIN, Popup);
        Pictures.Save(Host, "enter-pin");
        Host.Advance(60);
        // The PIN is still in the field, so confirming it again is enough.
        Open("Continue");
        Assert.Equal(PopupType.PARENTAL_CONTROL, Popup);

        void AskForPin(string pin)
        {
            Open("Parents");
            Host.Type(pin);
            Open("Continue");
        }
    }

    /// <summary>
    /// An address needs exactly one @, no spaces, and a dot between non-empty parts of the domain:
    /// "a@.." has dots but nothing around them. Letters outside ASCII are allowed in the domain.
    /// </summary>
    [Theory]
    [InlineData("a@b.c", true)]
    [InlineData("ada@münchen.example", true)]
    [InlineData("a@b", false)]
    [InlineData("a@b@c.d", false)]
    [InlineData("a b@c.d", false)]
    [InlineData("  ", false)]
    [InlineData("a@..", false)]
    public void OnlyValidMailAddressesAreAccepted(string email, bool isAddress) => Assert.Equal(isAddress, InputValidator.IsEmail(email));

    /// <summary>
    /// Relies on popups being named after their PopupType. Throws if no popup is open or the name
    /// is not one of the type's values, which fails the test.
    /// </summary>
    private PopupType Popup => Enum.Parse<PopupType>(App.Managers.m_PopupManager.GetCurrentPopup()!.Owner.Name);

    private void Start(ScriptedServer? server = null)
    {
        m_App = new TestApp(server);
        App.StartWithSave(player => player.m_Level = 40);
    }

    /// <summary>
    /// Both taps look for the same name: the first finds the button at home that opens the side
    /// menu, the second the entry in that menu.
    /// </summary>
    private void OpenSettings()
    {
        Open("Settings");
        Open("Settings");
        Assert.Equal(PopupType.SETTINGS, Popup);
    }

    /// <summary>Taps something of the front most popup, or of home, and waits for what that opens.</summary>
    private void Open(string nameOrText)
    {
        // Searching only the front popup keeps the tap away from elements with the same name or
        // text behind it.
        var front = App.Managers.m_PopupManager.GetCurrentPopup()?.Owner ?? Host.Root;
        // Takes the first match and throws if there is none, so a missing control fails the test
        // here. The popup's own paper is left out, as it isn't something to tap.
        var target = front.GetComponentsInChildren<Element>()
            .First(found => found.IsActive && (found.Name == nameOrText || found.ShownText == nameOrText) && found is not PopupPaper);
        // A match by text can be a label inside a button. The tap then goes to the button around
        // it.
        Host.Tap(target.GetComponentInParents<ButtonBase>() ?? target);
        Host.Advance(1);
    }
}
