/*
 * Shows the start notice on a headless host for a save file that may not be opened, and follows
 * the retry button to its callback. The exception type decides which cause the notice names.
 */
using Starveil.App;
using Starveil.Characters;
using Starveil.Ui;

namespace Starveil.Game.Tests.App;

public sealed class StartNoticeTests
{
    [Fact]
    public async Task TheNoticeShowsTheCauseAndOffersARetry()
    {
        using var host = new HeadlessHost();
        var answers = new List<string>();
        var blocked = new BlockedFile("/home/somebody-with-a-long-name/.local/share/Starveil/preferences.json", new UnauthorizedAccessException());
        host.Root.Add(StartNotice.CreateScreen(StartTexts.SaveDamaged, blocked.Describe(), () => answers.Add("leave"), () => answers.Add("again")));
        // Waits until the figure is painted, so that the saved picture does not depend on how fast
        // painting is.
        await SpeakingFigure.Paint("ONDINE_UPSET")!;
        host.Advance(0.5);
        Pictures.Save(host, "start-notice");
        Assert.Contains(StartTexts.FileForbidden, host.Describe());
        host.Tap(LocalizedTexts.MenusTryAgain);
        // Exactly one answer: the retry button calls the last callback and leaves the other alone.
        Assert.Equal(["again"], answers);
    }
}
