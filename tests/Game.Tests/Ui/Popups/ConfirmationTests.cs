/*
 * Checks question popups, error popups and short alert messages as a player meets them, by tapping
 * in a headless app. Ask loads and opens a popup whose two callbacks write "yes" or "no" into
 * m_Answers, and the tests then compare that list and what is on the screen. The constructor has
 * to announce a scene and enable input before anything can be opened and tapped.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Game.Tests.Ui.Popups;

public sealed class ConfirmationTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly List<string> m_Answers = [];

    public ConfirmationTests()
    {
        m_App.Host.RunFrames();
        Popups.OnSceneChanged(SceneType.MENUS);
        m_App.Managers.m_InputManager.EnableInput();
    }

    private PopupManager Popups => m_App.Managers.m_PopupManager;
    private HeadlessHost Host => m_App.Host;

    public void Dispose() => m_App.Dispose();

    [Theory]
    [InlineData("Leave", "yes")]
    [InlineData("Keep editing", "no")]
    [InlineData("Close", "no")]
    public void EveryButtonOfAQuestionAnswersItOnce(string button, string answer)
    {
        Ask(PopupType.CONFIRMATION, "Leave", "Keep editing");
        Save("question");
        // A tap beside the popup doesn't close it, because the caller needs an answer.
        Host.Tap(new Vector2(20, 20));
        // The place is worked out before the first tap, because the button may be gone by the
        // second. Both taps then hit the same spot, and a second answer would show up in the list.
        var finger = Middle(button);
        Host.Tap(finger);
        Host.Tap(finger);
        Host.Advance(1);
        Assert.Equal([answer], m_Answers);
        Assert.Null(Popups.GetCurrentPopup());
    }

    [Fact]
    public void UnusedButtonsAreHiddenAndOthersHaveDefaultTexts()
    {
        // An empty confirm text counts as none and gives the default one, while the cancel button
        // is hidden by showCancel.
        Ask(PopupType.CONFIRMATION, "", null, showCancel: false);
        Assert.True(Host.Shows(LocalizedTexts.Accept));
        Assert.Null(Host.Find<Element>("Cancel"));
        Save("one-answer");
    }

    /// <summary>
    /// A notice without a cancel button offers "Close" instead, which also answers "no", so there
    /// is a way to decline in both cases.
    /// </summary>
    [Theory]
    [InlineData(true, "Give up")]
    [InlineData(false, "Close")]
    public void ANoticeStaysOpenUntilItIsAnswered(bool showCancel, string otherAnswer)
    {
        foreach (var (button, answer) in new[] { ("Try again", "yes"), (otherAnswer, "no") })
        {
            Ask(PopupType.PRIORITY_CONFIRMATION, "Try again", "Give up", showCancel);
            Save("notice");
            Assert.Equal(showCancel, Host.Find<Element>("Close") == null);
            // This tap lands beside the popup. If it answered or closed the notice, the answer or
            // the count checked below would be wrong.
            Host.Tap(new Vector2(20, 20));
            Host.Tap(button);
            Host.Advance(1);
            Assert.Equal(answer, m_Answers.Last());
        }
        Assert.Equal(2, m_Answers.Count);
    }

    /// <summary>A request can fail long after the player made it.</summary>
    [Fact]
    public void AnErrorWaitsUntilThePlayerHasAnsweredAQuestion()
    {
        using var errors = new ErrorLog();
        Ask(PopupType.CONFIRMATION, "Leave", "Keep editing");
        // The error arrives while the question is open. It must neither replace the question nor
        // get lost, so it is looked for after the answer.
        GameUtils.ShowErrorPopup(ResponseCode.CONFLICT, "The harbour is closed.");
        Host.Advance(1);
        Host.Tap("Leave");
        Host.Advance(1);
        Assert.Equal(["yes"], m_Answers);
        Assert.True(Host.Shows("The harbour is closed."));
    }

    [Fact]
    public void ARequestKeepsThePopupOpenAndItsButtonBusy()
    {
        Ask(PopupType.CONFIRMATION, "Report", "Cancel", isRequest: true);
        Host.Tap("Report");
        var button = Host.Get<Button>("Confirm");
        // The popup is still open after the first tap, so this one reaches a busy button and must
        // not add a second answer.
        Host.Tap(button);
        Host.Advance(1);
        Save("busy");
        Assert.Equal((ButtonState.BUSY, 1), (button.State, m_Answers.Count));
        // The popup is still open, so asking again only runs its setup anew, and that has to
        // release the busy button.
        Ask(PopupType.CONFIRMATION, "Report", "Cancel");
        Assert.Equal(ButtonState.ENABLED, button.State);
    }

    [Fact]
    public void ButtonsWithLongTextsAreStackedVertically()
    {
        Ask(PopupType.CONFIRMATION, "Trotzdem verlassen", "Weiter bearbeiten", title: "Ohne Speichern verlassen?");
        Save("german");
        // Vertical positions grow downwards, so the cancel button lies below the confirm button.
        Assert.True(Host["Cancel"].CanvasArea.Top >= Host["Confirm"].CanvasArea.Bottom);
    }

    [Fact]
    public void AnAlertMessageReplacesThePreviousOneAndDisappears()
    {
        var notices = m_App.Managers.m_AlertMessageManager;
        notices.Show("This needs a connection", 0.5f);
        Host.Advance(0.6);
        Save("toast");
        notices.Show("Saved", 0.5f);
        // An empty message must not wipe out the one before it, which is why "Saved" is still
        // expected 0.6 seconds later.
        notices.Show("", 0.5f);
        Host.Advance(0.6);
        Assert.Equal((true, false), (Host.Shows("Saved"), Host.Shows("This needs a connection")));
        Host.Advance(3);
        Assert.False(notices.m_AlertMessage.IsActive);

        notices.Show("Saved", 0.5f);
        notices.Hide();
        Assert.False(notices.m_AlertMessage.IsActive);
    }

    private void Ask(PopupType type, string confirm, string? cancel, bool showCancel = true, string title = "Leave without saving?", bool isRequest = false)
    {
        // The popup has to be loaded before it can be pushed.
        m_App.Managers.StartRoutine(Popups.LoadOnDemandPopup(type));
        Popups.PushPopup(type, onSetup: popup => popup.GetComponent<PopupConfirmationHandler>()!.Setup(
            title, "Your new portrait has not been saved yet.", () => m_Answers.Add("yes"), () => m_Answers.Add("no"),
            showConfirm: true, showCancel, confirm, cancel,
            closeOnConfirm: !isRequest, busyOnConfirm: isRequest, closeOnCancel: true));
        Host.Advance(1);
    }

    private Vector2 Middle(string element) => new(Host[element].CanvasArea.MidX, Host[element].CanvasArea.MidY);

    private void Save(string name) => Pictures.Save(Host, $"popup-{name}");
}
