using SkiaSharp;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>The section of the player's finished jewels.</summary>
public sealed class SetsController : Element
{
    public const int UNLOCK_LEVEL = 4;

    private readonly PictureElement[] m_FirstJewels = [new(), new(), new()];
    private readonly SectionNotice m_Notice;

    public SetsController()
    {
        Active = false;
        var windows = m_FirstJewels.Select(jewel => new ShowWindow { Children = [jewel] }).ToArray();
        Add(m_Notice = new SectionNotice(windows[1], windows[0], windows[2]));
    }

    public void Show()
    {
        Active = true;
        for (var id = 0; id < m_FirstJewels.Length; id++) GameUtils.DataManager.GetJewelDataDef(id)?.m_JewelPreview.SetSmallImage(m_FirstJewels[id]);
        var player = GameUtils.PlayerData;
        var isLevelReached = player.m_Level >= UNLOCK_LEVEL;
        if (isLevelReached && player.HasOpenGallery()) m_Notice.ShowAway("ONDINE", MenuTexts.CollectionAtWork, MenusScreenManager.MenuSection.COLLECTION);
        else m_Notice.ShowLocked("ONDINE", MenuTexts.AboutCollection, Texts.Fill(LocalizedTexts.CollectionLocked, UNLOCK_LEVEL), isLevelReached);
    }

    public void Hide() => Active = false;
}
