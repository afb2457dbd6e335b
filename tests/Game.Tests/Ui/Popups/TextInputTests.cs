/*
 * Plays a user who types, presses keys and taps in popups on a headless host, and checks what the
 * caller receives; one more test covers the click count in opened addresses. Fill makes the setup
 * action for the text input: accepted text goes into m_Texts, and each close raises m_Closed. The
 * constructor runs before each test and has to announce the menu scene and enable input before
 * popups are pushed and used.
 */
using System.Numerics;
using System.Text;
using Starveil.Content;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Game.Tests.Ui.Popups;

public sealed class TextInputTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly List<string> m_Texts = [];
    private int m_Closed;

    public TextInputTests()
    {
        m_App.Host.RunFrames();
        Popups.OnSceneChanged(SceneType.MENUS);
        m_App.Managers.m_InputManager.EnableInput();
    }

    private PopupManager Popups => m_App.Managers.m_PopupManager;
    private HeadlessHost Host => m_App.Host;

    public void Dispose() => m_App.Dispose();

    [Fact]
    public void TheCallerCanRejectTheTextOrCloseThePopup()
    {
        Popups.PushPopup(PopupType.INPUT_STRING, onSetup: Fill(closable: true));
        Host.Type("Ad");
        Host.Advance(1);
        Pictures.Save(Host, "input-text");
        Host.Press(Key.ENTER);
        Host.Advance(0.3);
        Assert.True(Host.Shows("Three letters or more, please"));
        Pictures.Save(Host, "input-complaint");
        Host.Tap("Accept");
        Host.Advance(0.3);

        // The player writes on at once.
        Host.Type("a!");
        Host.Advance(0.3);
        Assert.True(Host.Shows("No !, please"));
        Host.Tap("Accept");
        Host.Advance(1);
        // "Ad" arrives twice, once by Enter and once by the button, and is refused both times.
        // Then "a" is added, "!" is dropped by the validator, and "Ada" closes the popup once.
        Assert.Equal(("Ad Ad Ada", 1, false), (string.Join(' ', m_Texts), m_Closed, Popups.HasAnyPopup()));
    }

    [Fact]
    public void AReopenedTextInputIsEmptyAndHasTheFocus()
    {
        Popups.PushPopup(PopupType.INPUT_STRING, skipAnimation: true, Fill(closable: true));
        Host.Type("Bea");
        // "Bea" is typed but never accepted, so it must neither reach m_Texts nor remain in the
        // field when the popup is opened again.
        Popups.PopPopup(skipAnimation: true);
        GameUtils.ShowConfirmationPopup("?", "", null, null, false, false);
        Host.Advance(1);
        Popups.PopAndPushPopup(PopupType.INPUT_STRING, onSetup: Fill(closable: false));
        Host.Advance(1);
        Pictures.Save(Host, "input-empty");
        Host.Type("Cleo");
        // The input isn't closable this time, so a tap near the corner must leave it open;
        // otherwise the Accept below would have nothing to deliver.
        Host.Tap(new Vector2(20, 20));
        Assert.Null(Host.Find<Element>("Close"));
        Host.Tap("Accept");
        Assert.Equal(["Cleo"], m_Texts);
    }

    [Fact]
    public void AnErrorIsShownEvenIfAnotherPopupIsOpening()
    {
        using var errors = new ErrorLog();
        Popups.PushPopup(PopupType.INPUT_STRING, onSetup: Fill(closable: true));
        // Raised with no frame in between, while the input popup has only begun to open.
        GameUtils.ShowErrorPopup(ResponseCode.CONFLICT, "The harbour is closed.");
        Host.Advance(1);
        Assert.True(Host.Shows("The harbour is closed."));
        Assert.Equal(1, errors.Count("CONFLICT: The harbour is closed."));
        Host.Tap(Popups.GetCurrentPopup()!.GetCloseButton()!);
        Host.Advance(1);
        // Closing the error must uncover the input popup beneath it, not close both.
        Assert.Equal("INPUT_STRING", Popups.GetCurrentPopup()?.Owner.Name);
    }

    [Fact]
    public void TheUrlOfAPageContainsItsClickCount()
    {
        GameUtils.OpenUrlCounted(UrlId.DISCORD, "https://example.org/club");
        GameUtils.OpenUrlCounted(UrlId.DISCORD, "https://example.org/club?a=1");
        GameUtils.OpenUrlCounted(UrlId.SUPPORT, null);
        // The address carries the count from before the click, so two clicks give 0 and 1 while
        // the stored value ends at 2. The parameter is joined with "?" or, if there is a query
        // already, with "&". A null address opens no page.
        Assert.Equal(["https://example.org/club?clickAmount=0", "https://example.org/club?a=1&clickAmount=1"],
            Host.Desktop.Browsed.Select(page => page.AbsoluteUri));
        Assert.Equal(2, m_App.Preferences.GetInt("urlClickAmount_DISCORD"));
    }

    /// <summary>
    /// The accept action captures the popup it was set up on, so it can close it: two letters bring
    /// the complaint, three close it.
    /// </summary>
    private Action<PopupHandler> Fill(bool closable) => popup => popup.GetComponent<PopupInputStringHandler>()!.Setup(
        new("Your name", "What shall we write on the shop sign?", "Type a name", TextKind.TEXT, 15, (text, alert) =>
        {
            m_Texts.Add(text);
            if (text.Length < 3) alert.Show("Three letters or more, please", 1);
            else popup.ClosePopup();
        })
        {
            CharacterValidator = Validate,
            OnClose = () => m_Closed++,
            Closable = closable,
        });

    /// <summary>
    /// Returns the character to keep, or null to drop it. Only letters pass, so digits and spaces
    /// are refused as well.
    /// </summary>
    private static Rune? Validate(string text, int index, Rune character, AlertMessage alert)
    {
        if (Rune.IsLetter(character)) return character;
        alert.Show($"No {character}, please", 1);
        return null;
    }
}
