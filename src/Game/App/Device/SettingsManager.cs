using Starveil.Ui;

namespace Starveil.App;

/// <summary>The player's settings on this device. Nothing is cached here: every call reads the preferences.</summary>
public sealed class SettingsManager : Manager
{
    public enum BoolSetting { UNDEFINED, MUSIC, SOUND, VIBRATION, HINTS, PURCHASES, CHAT, CHEATS, BATTERY_SAVING }

    public enum GameLanguage { English, Spanish, PortugueseBR, Japanese, SimplifiedChinese, Korean, German, French, Italian }

    private const string LanguageKey = "language";

    // By setting. These keys are stored on players' devices, so they must never change.
    private static readonly string[] Keys = ["", "music", "sound", "vibration", "hints", "purchases", "chat", "cheats", "battery_saving"];

    protected override string TimeLabel => "11_SettingsManager";

    private static PersistentManagers Managers => PersistentManagers.Instance;

    private static bool HasParentalControl => !string.IsNullOrEmpty(GameUtils.PlayerLocalState?.m_ParentalControlPinHash);

    public override void Initialize()
    {
        BeginInitialization();
        SetLanguageByID(GetLanguage());
        FinishInitialization();
    }

    public bool GetBoolSetting(BoolSetting setting) => setting switch
    {
        BoolSetting.MUSIC or BoolSetting.SOUND or BoolSetting.VIBRATION or BoolSetting.HINTS => IsOn(setting, otherwise: true),
        // Only a parental control can forbid these.
        BoolSetting.PURCHASES or BoolSetting.CHAT => !HasParentalControl || IsOn(setting, otherwise: false),
        BoolSetting.CHEATS or BoolSetting.BATTERY_SAVING => IsOn(setting, otherwise: false),
        _ => false,
    };

    /// <summary>Stores the setting and applies it.</summary>
    public void SetBoolSetting(BoolSetting setting, bool value)
    {
        if (setting == BoolSetting.UNDEFINED) return;
        Managers.Preferences.Set(Keys[(int)setting], value ? 1 : 0);
        Managers.Preferences.Save();
        switch (setting)
        {
            case BoolSetting.MUSIC: Managers.m_AudioManager.EnableMusic(value); break;
            case BoolSetting.SOUND: Managers.m_AudioManager.EnableSFX(value); break;
            case BoolSetting.VIBRATION: Managers.m_VibrationManager.SetEnabled(value); break;
            case BoolSetting.BATTERY_SAVING: World.Display.FrameRate = value ? 30 : 60; break;
        }
    }

    public void ToggleBoolSetting(BoolSetting setting) => SetBoolSetting(setting, !GetBoolSetting(setting));

    /// <summary>The chosen language, or else that of the device: a <see cref="GameLanguage"/> as a number.</summary>
    public static int GetLanguage() => Managers.Preferences.GetInt(LanguageKey, GetDefaultLanguage().Id);

    public static GameLanguage GetLanguage(int id) => LanguageIsSupported(id) ? (GameLanguage)id : GameLanguage.English;

    public static bool LanguageIsSupported(int id) => id >= 0 && id < Languages.All.Count;

    public static (int Id, GameLanguage Language) GetDefaultLanguage() => GetDefaultLanguage(Managers.World.Device);

    /// <summary>The supported language that fits the device's language best; English if none does.</summary>
    public static (int Id, GameLanguage Language) GetDefaultLanguage(Device device)
    {
        var spoken = device.Language.Split('-')[0];
        var id = Math.Max(Languages.All.FindIndex(language => language.DeviceLanguages.Contains(spoken)), (int)GameLanguage.English);
        return (id, (GameLanguage)id);
    }

    public void SetLanguageByID(int id)
    {
        if (LanguageIsSupported(id)) Localization.CurrentLanguage = id;
        else Log.Warning($"The language with id {id} does not exist");
        Managers.Preferences.Set(LanguageKey, id);
    }

    private static bool IsOn(BoolSetting setting, bool otherwise) => Managers.Preferences.GetInt(Keys[(int)setting], otherwise ? 1 : 0) == 1;
}
