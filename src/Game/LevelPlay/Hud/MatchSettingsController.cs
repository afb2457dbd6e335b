using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>The small panel that unfolds from the settings button of a level. The board takes no input while it is open.</summary>
public sealed partial class MatchSettingsController : SceneObject
{
    private readonly ButtonBase m_ButtonOptions;
    private readonly Canvas m_Canvas = new() { Name = "Settings", Order = LevelLayers.SETTINGS, Active = false };
    private readonly Element m_Panel, m_TiltEntry, m_GyroscopeSettingsCanvas = new TiltSettings();
    private readonly Sequence m_ShowAnimation, m_HideAnimation;
    private IDisposable? m_InputBlock, m_BrightButton;

    /// <param name="options">The button that opens and closes it.</param>
    public MatchSettingsController(ButtonBase options)
    {
        m_ButtonOptions = options;
        m_TiltEntry = Setting(Icons.Tilt, LevelTexts.Tilt, new Glyph(Icons.Forward, 44) { Color = Palette.InkSoft }, ToggleGyroscopeSettings);
        m_Panel = BuildPanel();
        m_Canvas.Children =
        [
            new Artwork(canvas => canvas.Dim(0.6)) { Solid = true, OnTap = _ => HideSettings() },
            m_Panel,
            m_GyroscopeSettingsCanvas,
        ];
        Children = [m_Canvas];
        m_ShowAnimation = new Sequence(this)
            .Append(m_Panel.ScaleTo(1, 0.25f).From(new System.Numerics.Vector2(0.85f)).With(Ease.OUT_BACK))
            .Insert(0, m_Canvas.FadeTo(1, 0.15f).From(0))
            .OnFinished(() => (m_Shown, m_Animating) = (true, false));
        m_HideAnimation = new Sequence(this)
            .Append(m_Canvas.FadeTo(0, 0.16f).From(1))
            .OnFinished(() => m_Animating = m_Canvas.Active = false);
    }

    private bool m_Shown { get; set; }
    private bool m_Animating { get; set; }

    private static SettingsManager Settings => PersistentManagers.Instance.m_SettingsManager;
    private static GameplayManagers Gameplay => GameplayManagers.Instance;

    public bool IsShown() => m_Shown;

    /// <summary>Opens or closes the panel, unless it is moving, a tutorial needs the player elsewhere, or a character is speaking.</summary>
    public void ToggleSettings()
    {
        RefreshSwitches();
        if (m_Animating || Gameplay.m_UIManager.IsMessageShowing()) return;
        if (!PersistentManagers.Instance.m_TutorialManager.CanClickGameplayUIElements()) return;
        if (m_Shown) Close();
        else Open();
    }

    public void HideSettings()
    {
        // If the level ends while the panel is opening, it would otherwise stay open over the next level.
        if (m_ShowAnimation.IsPlaying) m_ShowAnimation.Complete();
        if (m_Shown) Close();
    }

    private void Open()
    {
        m_InputBlock = Gameplay.m_GameManager.m_SimulatorInputManager.m_InputBlock.Take("settings panel");
        m_BrightButton = m_ButtonOptions.Lift(LevelLayers.SETTINGS_BUTTON);
        m_GyroscopeSettingsCanvas.Active = false;
        m_Animating = m_Canvas.Active = true;
        m_ShowAnimation.Rewind();
        m_ShowAnimation.Play();
    }

    private void Close()
    {
        m_InputBlock?.Dispose();
        m_BrightButton?.Dispose();
        (m_Shown, m_Animating) = (false, true);
        m_HideAnimation.Rewind();
        m_HideAnimation.Play();
    }

    private void ToggleGyroscopeSettings() => m_GyroscopeSettingsCanvas.Active = !m_GyroscopeSettingsCanvas.Active;

    private void RefreshSwitches()
    {
        m_SettingMusic.IsOn = Settings.GetBoolSetting(SettingsManager.BoolSetting.MUSIC);
        m_SettingSFX.IsOn = Settings.GetBoolSetting(SettingsManager.BoolSetting.SOUND);
        m_TiltEntry.Active = Gameplay.m_DeviceOrientationManager.m_HasGyroscope;
    }

    /// <summary>Asks whether to leave the level. Does nothing while the board is still moving.</summary>
    private void AttemptToQuitLevel()
    {
        if (!Gameplay.m_GameManager.m_SimulatorManager.IsBoardStable()) return;
        HideSettings();
        StartRoutine(PersistentManagers.Instance.m_PopupManager.Show(PopupManager.PopupType.QUIT_LEVEL));
    }
}
