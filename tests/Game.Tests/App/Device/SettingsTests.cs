/*
 * Checks the defaults of the settings, how they are stored, and what they change elsewhere. The
 * tests set values through the manager and read them back from it, from the raw preferences or
 * from the simulated device. The language has two sides that can differ: the id the player chose
 * and the language in use.
 */
using Starveil.Ui;
using static Starveil.App.SettingsManager;

namespace Starveil.Game.Tests.App.Device;

public sealed class SettingsTests : IDisposable
{
    private readonly TestApp m_App = new();

    /// <summary>
    /// Read anew at each use, so that after a Restart the tests ask the app's current manager.
    /// </summary>
    private SettingsManager Settings => m_App.Managers.m_SettingsManager;

    public void Dispose() => m_App.Dispose();

    [Theory]
    [InlineData(BoolSetting.MUSIC, "music", true)]
    [InlineData(BoolSetting.SOUND, "sound", true)]
    [InlineData(BoolSetting.VIBRATION, "vibration", true)]
    [InlineData(BoolSetting.HINTS, "hints", true)]
    [InlineData(BoolSetting.CHEATS, "cheats", false)]
    [InlineData(BoolSetting.BATTERY_SAVING, "battery_saving", false)]
    public void SettingsHaveDefaultsAndKeepChangesAfterARestart(BoolSetting setting, string key, bool atFirst)
    {
        Assert.Equal(atFirst, Settings.GetBoolSetting(setting));
        Settings.ToggleBoolSetting(setting);
        m_App.Restart(after: TimeSpan.Zero);
        Assert.Equal(!atFirst, Settings.GetBoolSetting(setting));
        // A switch is stored as 1 or 0, and -1 would show that nothing was written.
        Assert.Equal(atFirst ? 0 : 1, m_App.Preferences.GetInt(key, -1));

        // Only 1 counts as on: a stored 2 reads as off, even for a switch that is on by default.
        m_App.Preferences.Set(key, 2);
        Assert.False(Settings.GetBoolSetting(setting));
    }

    [Theory]
    [InlineData(BoolSetting.PURCHASES)]
    [InlineData(BoolSetting.CHAT)]
    public void PurchasesAndChatNeedPermissionUnderParentalControl(BoolSetting setting)
    {
        // Without a parental PIN, switching these off has no effect on what is read.
        Settings.SetBoolSetting(setting, false);
        Assert.True(Settings.GetBoolSetting(setting));

        GameUtils.PlayerLocalState.m_ParentalControlPinHash = "hash";
        Assert.False(Settings.GetBoolSetting(setting));
        Settings.SetBoolSetting(setting, true);
        Assert.True(Settings.GetBoolSetting(setting));
        // The key is the setting's name in lower case. With a PIN set and nothing stored, the
        // answer is no, so the default depends on the PIN.
        m_App.Preferences.Remove(setting.ToString().ToLowerInvariant());
        Assert.False(Settings.GetBoolSetting(setting));
    }

    [Fact]
    public void SwitchesTakeEffectAtOnce()
    {
        Settings.SetBoolSetting(BoolSetting.BATTERY_SAVING, true);
        // No frame runs in between, so the setter itself has to apply the change.
        Assert.Equal(30, m_App.Host.World.Display.FrameRate);
        Settings.SetBoolSetting(BoolSetting.BATTERY_SAVING, false);
        Assert.Equal(60, m_App.Host.World.Display.FrameRate);
        Settings.SetBoolSetting(BoolSetting.VIBRATION, false);
        Assert.False(m_App.Host.World.Device.Vibration.Enabled);
    }

    [Theory]
    [InlineData("ca-ES", GameLanguage.Spanish)]
    [InlineData("pt-PT", GameLanguage.PortugueseBR)]
    [InlineData("zh-Hant-TW", GameLanguage.SimplifiedChinese)]
    [InlineData("de", GameLanguage.German)]
    [InlineData("hi-IN", GameLanguage.English)]
    [InlineData("", GameLanguage.English)]
    public void TheGameSpeaksTheLanguageOfTheDeviceUntilThePlayerChooses(string device, GameLanguage expected)
    {
        m_App.Host.Desktop.Language = device;
        // The device's language is taken over while frames run. A regional variant falls back to
        // the nearest language on offer, such as pt-PT to Brazilian Portuguese, and Hindi or an
        // empty text gives English.
        m_App.Host.RunFrames();
        Assert.Equal((int)expected, Localization.CurrentLanguage);

        Settings.SetLanguageByID((int)GameLanguage.Korean);
        Assert.Equal(((int)GameLanguage.Korean, (int)GameLanguage.Korean), (GetLanguage(), Localization.CurrentLanguage));

        // A language of another version of the game.
        Settings.SetLanguageByID(42);
        // The unknown id is stored as it is, while the texts stay Korean. Only the conversion to
        // GameLanguage turns it into English.
        Assert.Equal((42, (int)GameLanguage.Korean), (GetLanguage(), Localization.CurrentLanguage));
        Assert.Equal(GameLanguage.English, GetLanguage(GetLanguage()));
    }
}
