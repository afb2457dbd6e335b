namespace Starveil.Audio;

public static class AudioFadeUtility
{
    /// <summary>Changes the volume of a source evenly, in game time.</summary>
    public static IEnumerator FadeVolume(SoundSource source, float duration, float targetVolume)
    {
        var (start, time) = (source.Volume, 0f);
        while (time < duration)
        {
            time += PersistentManagers.Instance.World.Clock.DeltaTime;
            source.Volume = float.Lerp(start, targetVolume, Math.Min(time / duration, 1));
            yield return null;
        }
    }
}
