namespace Starveil.App;

/// <summary>What the player has set for this device. Nothing is held here: every question goes to the preferences.</summary>
public sealed class SettingsManager : Manager
{
    public enum BoolSetting { UNDEFINED, MUSIC, SOUND, VIBRATION, HINTS, PURCHASES, CHAT, CHEATS, BATTERY_SAVING }

    public enum GameLanguage { English, Spanish, PortugueseBR, Japanese, SimplifiedChinese, Korean, German, French, Italian }

    protected override string TimeLabel => "11_SettingsManager";

    public override void Initialize()
    {
        BeginInitialization();
        FinishInitialization();
    }

    public bool GetBoolSetting(BoolSetting setting) => throw new NotImplementedException();

    /// <summary>Stores the setting and applies it.</summary>
    public void SetBoolSetting(BoolSetting setting, bool value) => throw new NotImplementedException();

    public void ToggleBoolSetting(BoolSetting setting) => SetBoolSetting(setting, !GetBoolSetting(setting));

    /// <summary>The chosen language, or the one of the device: a <see cref="GameLanguage"/> as a number.</summary>
    public static int GetLanguage() => throw new NotImplementedException();

    public static GameLanguage GetLanguage(int id) => throw new NotImplementedException();
    public static bool LanguageIsSupported(int id) => Enum.IsDefined((GameLanguage)id);
    public static (int Id, GameLanguage Language) GetDefaultLanguage() => throw new NotImplementedException();
    public void SetLanguageByID(int id) => throw new NotImplementedException();
}
