/*
 * Renders confirmation popups, a text input, a notice and tooltips on a headless host, checks that
 * their text stays inside its paper and the screen, and joins the pictures into one sheet for each
 * language. Ask opens, photographs and closes one confirmation popup, while the text input stays
 * open through three pictures. Each state goes through TakePicture, which adds to m_Pictures, and
 * SavePage comes last because it reads that list. xUnit builds a new instance for each theory
 * case, so the app and the list start fresh with each language.
 */
using SkiaSharp;
using Starveil.App;
using Starveil.Social;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;
using GameLanguage = Starveil.App.SettingsManager.GameLanguage;

namespace Starveil.Game.Tests.Ui.Popups;

/// <summary>Every popup that says something to the player, notices and tooltips, in all their states: one picture for each language.</summary>
public sealed class PopupPageTests : IDisposable
{
    private const int PicturesInARow = 4;
    /// <summary>
    /// Shrinks the saved pictures only; the checks in TakePicture compare canvas areas and don't
    /// depend on it.
    /// </summary>
    private const float Scale = 0.4f;

    private readonly TestApp m_App = new();
    private readonly List<SKImage> m_Pictures = [];

    private HeadlessHost Host => m_App.Host;
    private PopupManager Popups => m_App.Managers.m_PopupManager;

    /// <summary>
    /// xUnit also calls this after a failed assertion, so the pictures taken up to then are
    /// released.
    /// </summary>
    public void Dispose()
    {
        m_Pictures.ForEach(picture => picture.Dispose());
        m_App.Dispose();
    }

    [Theory]
    [InlineData(GameLanguage.English)]
    [InlineData(GameLanguage.German)]
    [InlineData(GameLanguage.Japanese)]
    [InlineData(GameLanguage.French)]
    [InlineData(GameLanguage.PortugueseBR)]
    public void PopupTextsFitInEveryLanguage(GameLanguage language)
    {
        Host.RunFrames();
        // Must come before the first LocalizedTexts access below, because the popups receive
        // finished strings and not text ids.
        Localization.CurrentLanguage = (int)language;
        Popups.OnSceneChanged(SceneType.MENUS);
        m_App.Managers.m_InputManager.EnableInput();

        Ask(PopupType.CONFIRMATION, LocalizedTexts.UnsavedChangesBuyTitle, LocalizedTexts.UnsavedChangesBuySubtitle);
        Ask(PopupType.CONFIRMATION, LocalizedTexts.QuitEditing, LocalizedTexts.SaveChangesBeforeQuitting,
            LocalizedTexts.Quit, LocalizedTexts.Continue);
        Ask(PopupType.CONFIRMATION, LocalizedTexts.Error, LocalizedTexts.ConnectionError, answers: 1);
        Ask(PopupType.CONFIRMATION, LocalizedTexts.Error, LocalizedTexts.UnhandledError, answers: 0);
        Ask(PopupType.CONFIRMATION, LocalizedTexts.ReportGallery, LocalizedTexts.ReportGalleryDesc, isBusy: true);
        Ask(PopupType.PRIORITY_CONFIRMATION, LocalizedTexts.Error, LocalizedTexts.RecoverError);
        Ask(PopupType.PRIORITY_CONFIRMATION, LocalizedTexts.Error, LocalizedTexts.ValidationError, answers: 0);
        Ask(PopupType.POPUP_LEAVE_TEAM, LocalizedTexts.LeaveTeam, string.Format(LocalizedTexts.LeaveConfirmation, "Salt and Solder"));

        var input = Open(PopupType.INPUT_STRING).GetComponent<PopupInputStringHandler>()!;
        // The accept action ignores the text and only complains, so Enter leaves the popup open
        // and the second picture shows the alert.
        input.Setup(new(LocalizedTexts.EnterName, LocalizedTexts.WhatName, LocalizedTexts.TypeName,
            TextKind.TEXT, 15, (_, alert) => alert.Show(LocalizedTexts.NameInUse, 1))
        {
            ShowAskTextInfo = true,
        });
        TakePicture();
        Host.Type("Ondine");
        Host.Press(Key.ENTER);
        TakePicture();
        input.SetBusy();
        Host.Advance(2);
        TakePicture();
        Popups.PopPopup(skipAnimation: true);

        // No picture is taken between the notice and the tooltips, so both appear together in the
        // last one.
        m_App.Managers.m_AlertMessageManager.Show(LocalizedTexts.ConnectionError, 1);
        Explain(LocalizedTexts.OpenGalleryFirst);
        TakePicture();
        SavePage($"popups-{language}");
    }

    /// <summary>
    /// The number of answers picks the buttons: 0 shows none, 1 only confirm, 2 both.
    /// </summary>
    private void Ask(PopupType type, string title, string text, string? confirm = null, string? cancel = null, int answers = 2, bool isBusy = false)
    {
        var question = Open(type).GetComponent<PopupConfirmationHandler>()!;
        // Neither answer closes the popup, so it is still there for the picture after Confirm, and
        // Ask can pop it itself.
        question.Setup(title, text, () => { }, () => { }, showConfirm: answers > 0, showCancel: answers > 1, confirm, cancel,
            closeOnConfirm: false, busyOnConfirm: isBusy, closeOnCancel: false);
        if (question is PopupConfirmationWithImageHandler withImage) withImage.SetImage(TeamBanner.All[3]);
        if (isBusy) question.Confirm();
        TakePicture();
        Popups.PopPopup(skipAnimation: true);
    }

    private PopupHandler Open(PopupType type)
    {
        // No frame is run between starting the load and the push, and callers use the returned
        // handler at once.
        m_App.Managers.StartRoutine(Popups.LoadOnDemandPopup(type));
        return Popups.PushPopup(type, skipAnimation: true)!;
    }

    /// <summary>Light and dark boxes beside things on every side of the screen.</summary>
    private void Explain(string text)
    {
        var page = Host.Root.Add(new Canvas { Children = [new Panel()] });
        // Four heights at two sides give eight tooltips, with light and dark taking turns from
        // height to height.
        foreach (var (isBlack, height) in new[] { (false, 0.1f), (true, 0.3f), (false, 0.7f), (true, 0.9f) })
        {
            foreach (var x in new[] { 0.1f, 0.9f })
            {
                var thing = page.Add(new RoundButton(Icons.Gear) { Anchors = Anchors.Point(x, height) });
                var provider = thing.AddComponent(new InfoTooltipProvider { m_BlackTooltip = isBlack });
                Host.RunFrames();
                page.Add(new InfoTooltipHandler(isBlack)).SetUp(text, provider);
            }
        }
    }

    /// <summary>Nothing that is said may leave its paper, and no paper the screen.</summary>
    private void TakePicture()
    {
        Host.Advance(0.5);
        m_Pictures.Add(Host.TakePicture(Scale));
        var screen = new SKRect(0, 0, Canvas.WIDTH, Canvas.HEIGHT);
        foreach (var element in Host.Root.GetComponentsInChildren<Element>().Where(element => element is { IsVisible: true, ShownText.Length: > 0 }))
        {
            // Text outside a paper is held to the screen alone. Text inside one must pass both
            // tests, which also catches a paper that carries its text over the screen's edge.
            var room = element.GetComponentInParents<PopupPaper>()?.CanvasArea ?? screen;
            Assert.True(room.Contains(element.CanvasArea) && screen.Contains(element.CanvasArea),
                $"{element.ShownText} at {element.CanvasArea} leaves {room}.");
        }
    }

    private void SavePage(string name)
    {
        var (width, height) = (m_Pictures[0].Width, m_Pictures[0].Height);
        // Rounds up, so a last row that is only partly filled still gets its height: 12 pictures
        // need (12 + 3) / 4 = 3 rows, a 13th would need 4.
        var rows = (m_Pictures.Count + PicturesInARow - 1) / PicturesInARow;
        using var page = SKSurface.Create(new SKImageInfo(PicturesInARow * width, rows * height));
        // Fills the sheet row by row, taking the first picture's size for each cell. Picture 6
        // lands in column 6 % 4 = 2 and row 6 / 4 = 1, both counted from zero.
        foreach (var (i, picture) in m_Pictures.Index())
            page.Canvas.DrawImage(picture, i % PicturesInARow * width, i / PicturesInARow * height, SKSamplingOptions.Default);
        using var all = page.Snapshot();
        Pictures.Save(all, name);
    }
}
