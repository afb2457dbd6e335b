namespace Starveil.Audio;

/// <summary>Plays every sound of the game: one music track at a time, and effects by id.</summary>
public sealed partial class AudioManager : Manager
{
    // Sounds are computed at their final loudness and played at half volume, which leaves headroom to make one stand out.
    private const float Volume = 0.5f, NormalDecibels = 6;

    private readonly SoundGroup m_MusicGroup = new() { Decibels = NormalDecibels };
    private readonly SoundGroup m_EffectsGroup = new() { Decibels = NormalDecibels };
    private SettingsManager m_SettingsManager = null!;

    /// <summary>Whether to log calls that are probably mistakes, such as stopping a sound twice.</summary>
    public bool m_LogginEnabled { get; set; }

    public SoundLibrary Library { get; private set; } = null!;

    protected override string TimeLabel => "01_AudioManager";

    public override void AddDependencies()
    {
        m_SettingsManager = PersistentManagers.Instance.m_SettingsManager;
        AddDependency(m_SettingsManager);
    }

    public override void Initialize()
    {
        BeginInitialization();
        StartMusic();
        StartEffects();
        Library = new SoundLibrary(PersistentManagers.Instance.DataFolder.PathOf("sounds"));
        // In the order in which they are needed. Without an audio device, nobody would hear them, so they are not computed.
        if (World.Sound.IsHeard) Library.PrepareInBackground([.. SoundBook.Effects, .. SoundBook.Songs, .. SoundBook.BoardEffects]);
        EnableMusic(m_SettingsManager.GetBoolSetting(SettingsManager.BoolSetting.MUSIC));
        EnableSFX(m_SettingsManager.GetBoolSetting(SettingsManager.BoolSetting.SOUND));
        FinishInitialization();
    }

    protected override void OnDestroyed() => Library?.Dispose();

    public void EnableMusic(bool on) => SetMixerGroupEnabled(m_MusicGroup, on);
    public void EnableSFX(bool on) => SetMixerGroupEnabled(m_EffectsGroup, on);

    private static void SetMixerGroupEnabled(SoundGroup group, bool on) => group.Decibels = on ? NormalDecibels : SoundGroup.SILENT;

    private void LogMessage(string text)
    {
        if (m_LogginEnabled) Log.Warning("[AudioManager]: " + text);
    }
}
