using SkiaSharp;
using Starveil.Content;
using Starveil.Jewels;
using Starveil.Ui;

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
        [BackgroundType.FIRST_LEVELS] = RoomPicture("The Workshop"),
        [BackgroundType.BONUS] = RoomPicture("The Sealed Vault"),
    };

    /// <param name="translucent">For behind the board.</param>
    public void ApplyBackground(int level, PictureElement image, bool translucent)
    {
        if (GameUtils.GetNextLevelDifficulty().IsBonus) image.Picture = m_BackgroundsData[BackgroundType.BONUS];
        else if (level >= FirstGalleryLevel) ExternalImageLoader.SetProfileGalleryImage(GameUtils.GetProfile(), image);
        else image.Picture = m_BackgroundsData[BackgroundType.FIRST_LEVELS];
        if (translucent && image.Picture is { } picture) image.Picture = Dim(picture);
    }

    /// <summary>Painted as one opaque picture: a translucent element of this size would cost a layer in every frame.</summary>
    private static PaintedPicture Dim(IPicture picture) => new((canvas, area) =>
    {
        canvas.Quiet();
        using var paint = new SKPaint { Color = SKColors.White.Fade(Dimmed) };
        canvas.SaveLayer(area, paint);
        picture.Draw(canvas, area);
        canvas.Restore();
    });

    private static PaintedPicture RoomPicture(string name) => new((canvas, area) => canvas.Draw(Room.All.Find(room => room.Name == name)!, area.Height * 0.67f, area.Height));
}
