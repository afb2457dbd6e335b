namespace Starveil.Audio;

/// <summary>Plays the sounds of an animated object, whose animations ask for them by name.</summary>
public sealed class AudioHandler : Component
{
    private AudioManager? m_AudioManager;

    public GameUtils.Pair<string, SoundClip?>[] m_AudioPairings { get; init; } = [];

    protected override void OnCreated() => m_AudioManager = PersistentManagers.Instance?.m_AudioManager;

    public void PlaySound(string name)
    {
        if (Array.Find(m_AudioPairings, pair => pair.first == name).second is { } clip) m_AudioManager?.PlaySoundEffect(clip, 0.5f);
        else Log.Error("Audio clip not found " + name, withStackTrace: true);
    }

    public void PlayJewelSound(string name) => PlaySound(name);

    /// <summary>Animations call this, but it has no effect.</summary>
    public void CallPitchUpBend(float amount) { }
}
