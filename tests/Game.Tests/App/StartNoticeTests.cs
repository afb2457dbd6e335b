using Starveil.App;
using Starveil.Ui;

namespace Starveil.Game.Tests.App;

public sealed class StartNoticeTests
{
    [Fact]
    public void ThePlayerReadsWhatIsWrongAndTriesAgainOrLeaves()
    {
        using var host = new HeadlessHost();
        var answers = new List<string>();
        var blocked = new BlockedFile("/home/somebody-with-a-long-name/.local/share/Starveil/preferences.json", new UnauthorizedAccessException());
        host.Root.Add(StartNotice.CreateScreen(StartTexts.SaveDamaged, blocked.Describe(), () => answers.Add("leave"), () => answers.Add("again")));
        // The figure is painted beside the frames.
        for (var i = 0; i < 50; i++, Thread.Sleep(10)) host.RunFrames();
        Pictures.Save(host, "start-notice");
        Assert.Contains(StartTexts.FileForbidden, host.Describe());
        host.Tap(LocalizedTexts.MenusTryAgain);
        Assert.Equal(["again"], answers);
    }
}
