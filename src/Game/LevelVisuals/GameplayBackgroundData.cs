using Starveil.Content;
using Starveil.Jewels;

namespace Starveil.LevelVisuals;

/// <summary>What is seen behind the board of a level, and while one is being loaded.</summary>
public sealed class GameplayBackgroundData
{
    public enum BackgroundType { FIRST_LEVELS, BONUS }

    /// <summary>From then on players see the entrance of their own gallery.</summary>
    private const int FirstGalleryLevel = 7;

    /// <summary>Nothing behind the board may compete with the pieces.</summary>
    private const float Dimmed = 0.25f;

    public IReadOnlyDictionary<BackgroundType, IPicture> m_BackgroundsData { get; init; } = new Dictionary<BackgroundType, IPicture>
    {
        [BackgroundType.FIRST_LEVELS] = Find("The Workshop").ToPicture(),
        [BackgroundType.BONUS] = Find("The Sealed Vault").ToPicture(),
    };

    /// <param name="translucent">For behind the board.</param>
    public void ApplyBackground(int level, PictureElement image, bool translucent)
    {
        image.Strength = translucent ? Dimmed : 1;
        if (GameUtils.GetNextLevelDifficulty().IsBonus) image.Picture = m_BackgroundsData[BackgroundType.BONUS];
        else if (level >= FirstGalleryLevel) ExternalImageLoader.SetProfileGalleryImage(GameUtils.GetProfile(), image);
        else image.Picture = m_BackgroundsData[BackgroundType.FIRST_LEVELS];
    }

    private static Room Find(string name) => Room.All.Find(room => room.Name == name)!;
}
