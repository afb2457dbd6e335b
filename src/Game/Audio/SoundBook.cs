using Starveil.Audio.Music;

namespace Starveil.Audio;

/// <summary>Every sound of the game.</summary>
public static class SoundBook
{
    /// <summary>What the game plays by an id.</summary>
    public static readonly IReadOnlyList<Effect> Effects = [.. MenuSounds.All, .. BoardSounds.All, .. RewardSounds.All];

    public static readonly IReadOnlyList<Song> Songs = [MenuMusic.Song, GameplayMusic.Song];

    /// <summary>What power-ups, materials and elements of the board play by the names of the fields that hold them.</summary>
    public static readonly IReadOnlyList<Effect> BoardEffects =
        [.. In(typeof(PowerUpSounds)), .. In(typeof(MaterialSounds)), .. In(typeof(ElementSounds))];

    private static IEnumerable<Effect> In(Type book) => book.GetFields().SelectMany(field => field.GetValue(null) switch
    {
        Effect effect => [effect],
        IEnumerable<Effect> effects => effects,
        _ => [],
    });
}
