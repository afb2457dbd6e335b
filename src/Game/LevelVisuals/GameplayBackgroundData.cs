using Starveil.Content;
using Starveil.Jewels;

namespace Starveil.LevelVisuals;

/// <summary>The background of a level: behind the board, and on the loading screen.</summary>
public sealed class GameplayBackgroundData
{
    public enum BackgroundType { FIRST_LEVELS, BONUS }

    /// <summary>The first level with the entrance of the player's own gallery as its background.</summary>
    private const int FirstGalleryLevel = 7;

    /// <summary>The strength of the background behind a board, where it must not distract from the pieces.</summary>
    private const float Dimmed = 0.25f;

    public IReadOnlyDictionary<BackgroundType, IPicture> m_BackgroundsData { get; init; } = new Dictionary<BackgroundType, IPicture>
    {
        [BackgroundType.FIRST_LEVELS] = Find("The Workshop").ToPicture(),
        [BackgroundType.BONUS] = Find("The Sealed Vault").ToPicture(),
    };

    /// <param name="translucent">Whether to dim the picture for use behind a board.</param>
    public void ApplyBackground(int level, PictureElement image, bool translucent)
    {
        image.Strength = translucent ? Dimmed : 1;
        if (GameUtils.GetNextLevelDifficulty().IsBonus) image.Picture = m_BackgroundsData[BackgroundType.BONUS];
        else if (level >= FirstGalleryLevel) ExternalImageLoader.SetProfileGalleryImage(GameUtils.GetProfile(), image);
        else image.Picture = m_BackgroundsData[BackgroundType.FIRST_LEVELS];
    }

    private static Room Find(string name) => Room.All.Find(room => room.Name == name)!;
}
