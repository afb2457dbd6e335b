namespace Starveil.Audio;

/// <summary>A sound that the game can ask the <see cref="AudioManager"/> for. It is played as soon as it has been rendered, and silent until then.</summary>
public abstract class SoundClip(string name)
{
    public string Name => name;
}
