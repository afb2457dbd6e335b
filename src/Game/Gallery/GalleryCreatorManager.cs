using SkiaSharp;
using Starveil.Content;
using Starveil.Entrances;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>The section of the player's own gallery.</summary>
public sealed class GalleryCreatorManager : Element
{
    private readonly SectionNotice m_Notice = new(Show("porthole"), Show("veil"), Show("harbour"));

    public GalleryCreatorManager()
    {
        Active = false;
        Add(m_Notice);
    }

    /// <summary>Stands in for an entrance that is on its way.</summary>
    public IPicture m_SpriteGalleryLoading { get; } = new PaintedPicture((canvas, area) => PaintBareWall(canvas, area, degrees: 0));

    /// <summary>Stands in for an entrance that could not be had.</summary>
    public IPicture m_SpriteGalleryError { get; } = new PaintedPicture((canvas, area) => PaintBareWall(canvas, area, degrees: 12));

    /// <summary>The entrances that everybody can choose.</summary>
    public IReadOnlyList<CaskelData<IPicture>> m_PremadeGalleryRefs { get; } =
        [.. EntranceArtist.Premade.Select(entrance => new CaskelData<IPicture>(ContentFolder.PremadeGallery(entrance.Number)))];

    /// <summary>Opens the section.</summary>
    public void SetupBase()
    {
        Active = true;
        var player = GameUtils.PlayerData;
        var isLevelReached = player.m_Level >= Global.GALLERY_UNLOCK_LEVEL;
        if (isLevelReached && player.HasOpenGallery())
        {
            m_Notice.ShowAway("ONDINE_UPSET", LocalizedTexts.ConnectionError, MenusScreenManager.MenuSection.GALLERY);
            return;
        }
        var requirement = isLevelReached ? LocalizedTexts.GalleryEmpty : Texts.Fill(LocalizedTexts.GalleryLocked, Global.GALLERY_UNLOCK_LEVEL);
        m_Notice.ShowLocked("ONDINE_THINKING", MenuTexts.AboutGallery, requirement, isJewelMissing: isLevelReached);
    }

    public void Close() => Active = false;

    private static PictureElement Show(string scene) => new()
    {
        Picture = new PaintedPicture((canvas, area) => canvas.RoomPicture(Room.All.Find(room => room.Scene == scene)!, area)),
    };

    /// <summary>An empty frame hangs there, crooked when nothing will come into it.</summary>
    private static void PaintBareWall(SKCanvas canvas, SKRect area, float degrees)
    {
        canvas.Round(area, 0, Palette.Mauve, Palette.Velvet, Palette.Plum);
        var half = MathF.Min(area.Width, area.Height) * 0.24f;
        canvas.Save();
        canvas.RotateDegrees(degrees, area.MidX, area.MidY - half);
        var frame = new SKRect(area.MidX - half, area.MidY - half, area.MidX + half, area.MidY + half);
        canvas.Outline(frame, half * 0.14f, half * 0.12f, Palette.GoldLight, Palette.GoldDeep);
        canvas.Restore();
    }
}
