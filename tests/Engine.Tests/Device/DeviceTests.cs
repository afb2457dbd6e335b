/*
 * Checks the device services against the headless host's desktop, which records opened addresses
 * and shown notifications instead of acting on them. Problems don't surface as exceptions here but
 * as reports to World.Faults, which the constructor collects in m_Faults. Timed behaviour follows
 * the host's clock, so the tests advance it rather than wait. The language test is the exception:
 * it creates a real WindowDesktop and changes an environment variable.
 */
namespace Starveil.Engine.Tests.Device;

public sealed class DeviceTests : IDisposable
{
    private readonly HeadlessHost m_Host = new();
    private readonly List<string> m_Faults = [];

    public DeviceTests() => m_Host.World.Faults.Reported += (message, _) => m_Faults.Add(message);

    /// <summary>
    /// The type needs its qualifier because the plain name would mean this namespace, which ends in
    /// Device too.
    /// </summary>
    private Engine.Device Device => m_Host.World.Device;

    public void Dispose() => m_Host.Dispose();

    /// <summary>
    /// The scheme decides, in upper or lower case, and a space in the query does no harm. A refused
    /// address returns false, reports one fault and never reaches the browser.
    /// </summary>
    [Theory]
    [InlineData("https://example.org/a?b=c d", true)]
    [InlineData("HTTP://example.org", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("/usr/bin/env", false)]
    [InlineData("--help", false)]
    [InlineData("", false)]
    public void OnlyWebAddressesAreOpened(string address, bool isOpened)
    {
        Assert.Equal(isOpened, Device.OpenAddress(address));
        Assert.Equal(isOpened ? 1 : 0, m_Host.Desktop.Browsed.Count);
        Assert.Equal(isOpened ? 0 : 1, m_Faults.Count);
    }

    [Fact]
    public void SharingCopiesTheTextAndSavesThePicture()
    {
        var folder = Directory.CreateTempSubdirectory("starveil-pictures-");
        m_Host.Desktop.PictureFolder = folder.FullName;
        var first = Device.Share("Look!", [1, 2], "jewel.jpg");
        var second = Device.Share("Look again!", [3], "jewel.jpg");
        Assert.Equal("Look again!", Device.Clipboard);
        // Both files are read after the second call, which proves that an equal name does not
        // overwrite the earlier picture.
        Assert.Equal([1, 2], File.ReadAllBytes(first!));
        Assert.Equal([3], File.ReadAllBytes(second!));

        // A file in place of the folder makes saving fail. The text is still copied, the result is
        // null and one fault is reported.
        m_Host.Desktop.PictureFolder = first!;
        Assert.Null(Device.Share("No room", [4], "jewel.jpg"));
        Assert.Equal(("No room", 1), (Device.Clipboard, m_Faults.Count));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void AVibrationPlaysForAMomentUnlessDisabled()
    {
        var felt = new List<Haptic>();
        Device.Vibration.Played += felt.Add;
        Device.Vibration.Play(Haptic.HEAVY_IMPACT);
        Assert.True(Device.Vibration.IsPlaying);
        // The vibration ends by itself within this time; nothing has to stop it.
        m_Host.Advance(0.5);
        Assert.False(Device.Vibration.IsPlaying);
        Device.Vibration.Enabled = false;
        // While disabled, Played isn't raised either, so the list keeps just the first one.
        Device.Vibration.Play(Haptic.WARNING);
        Assert.Equal([Haptic.HEAVY_IMPACT], felt);
    }

    [Fact]
    public void ADueNotificationIsShownOnceIfThePlayerIsAway()
    {
        foreach (var seconds in new[] { 1, 3 })
            Device.Notifications.Schedule($"{seconds}", $"After {seconds}", "Come back", TimeSpan.FromSeconds(seconds));
        // The five steps end at 1.1, 2.2, 3.3, 4.4 and 5.5 seconds. The first notification falls
        // due while the player is here and is dropped for good; the second falls due at 3, is
        // shown at 3.3 and not repeated.
        foreach (var isPlayerHere in new[] { true, true, false, false, false })
        {
            m_Host.Advance(1.1);
            Device.Notifications.ShowDue(isPlayerHere);
        }
        Assert.Equal(["After 3: Come back"], m_Host.Desktop.Notified);
    }

    [Fact]
    public void NotificationsAreListedReplacedAndDelivered()
    {
        Assert.Equal(NotificationPermission.AUTHORIZED, Device.Notifications.RequestPermission());
        Device.Notifications.Schedule("lives", "Lives", "All refilled", TimeSpan.FromSeconds(5));
        // The same id replaces the earlier entry, so the 2 seconds count: it is delivered after 3,
        // when the first one would still be waiting.
        Device.Notifications.Schedule("lives", "Lives", "All refilled", TimeSpan.FromSeconds(2));
        Device.Notifications.Schedule("day", "Hello", "Come back", TimeSpan.FromDays(1));
        m_Host.Advance(3);
        Assert.Equal("lives", Assert.Single(Device.Notifications.Delivered).Id);
        // The notification for the next day is still pending here; cancelling is separate from
        // removing what was delivered.
        Device.Notifications.CancelAll();
        Assert.Empty(Device.Notifications.Scheduled);
        Device.Notifications.RemoveDelivered();
        Assert.Empty(Device.Notifications.Delivered);
    }

    /// <summary>
    /// The encoding after the dot and the variant after the @ are cut off, and the underscore
    /// becomes a hyphen.
    /// </summary>
    [Theory]
    [InlineData("pt_BR.UTF-8", "pt-BR")]
    [InlineData("ca_ES@valencia", "ca-ES")]
    [InlineData("ja", "ja")]
    public void TheLanguageFollowsTheSystemLocale(string setting, string expected)
    {
        if (OperatingSystem.IsWindows()) return; // it has a setting of its own
        // The variable belongs to the whole process, so it's put back even if the assertion fails.
        var before = Environment.GetEnvironmentVariable("LC_ALL");
        Environment.SetEnvironmentVariable("LC_ALL", setting);
        try
        {
            Assert.Equal(expected, new WindowDesktop().Language);
        }
        finally
        {
            Environment.SetEnvironmentVariable("LC_ALL", before);
        }
    }
}
