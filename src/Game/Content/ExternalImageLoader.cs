using Starveil.Jewels;

namespace Starveil.Content;

/// <summary>Fetches pictures that belong to players.</summary>
public static class ExternalImageLoader
{
    /// <summary>Shows the entrance of a player's gallery.</summary>
    public static void SetProfileGalleryImage(Profile profile, PictureElement image)
    {
        var number = int.TryParse(profile.visuals?.m_GalleryId?.Split('_')[^1], out var premade) ? premade : 0;
        image.Picture = new PaintedPicture((canvas, area) => canvas.Draw(Room.All[number % Room.All.Count], area.Height * 0.67f, area.Height));
    }
}
