/*
 * Checks the sound tables of SoundBook in two ways: one test compares ids and names without
 * rendering, the other renders one sound per effect and measures it. Faults are gathered before
 * the assertion, so a single run names them together.
 */
using Starveil.Audio.Synth;
using static Starveil.Audio.AudioManager;

namespace Starveil.Game.Tests.Audio;

public sealed class SoundBookTests
{
    [Fact]
    public void EveryIdHasItsSoundAndEverySoundAFileOfItsOwn()
    {
        var ids = Enum.GetValues<SoundEffectId>().Except([SoundEffectId.NONE, SoundEffectId._LAST]);
        // Both sides are in ascending order, so a missing id, a repeated one or a stray NONE
        // breaks the equality.
        Assert.Equal(ids, SoundBook.Effects.Select(effect => effect.Id).Order());
        // Some disks do not tell capitals from small letters.
        var names = SoundBook.Effects.Concat(SoundBook.BoardEffects).Select(effect => effect.Name.ToUpperInvariant()).ToList();
        Assert.Equal(names.Distinct(), names);
    }

    /// <summary>All at the same volume: nothing clips, nothing sticks out of its class, loops have no seam.</summary>
    [Fact]
    public void EffectsHaveTheIntendedLoudnessAndNoClicksOrClipping()
    {
        var faults = SoundBook.Effects.Concat(SoundBook.BoardEffects).AsParallel().SelectMany(effect =>
        {
            // Steps and variants count from zero, so this is the last of both.
            var sound = effect.Render(effect.Steps - 1, effect.Variants - 1);
            var loudness = effect.Loops ? Loudness.Average(sound) : Loudness.Loudest(sound);
            // A one-shot must end near 0, a loop near its own first sample.
            return new[]
            {
                (Fault: $"{effect.Name} clips", Is: Units.Decibels(sound.Peak) > -1),
                (Fault: $"{effect.Name} has a loudness of {loudness:F1}", Is: Math.Abs(loudness - effect.Loudness) > 1.5),
                (Fault: $"{effect.Name} clicks at its end", Is: Math.Abs(sound.Left[^1] - (effect.Loops ? sound.Left[0] : 0)) > 0.02),
            };
        });
        Assert.Empty(faults.Where(fault => fault.Is).Select(fault => fault.Fault));
    }
}
