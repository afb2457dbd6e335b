/*
 * Shows a single notice in place of the section: below the unlock level it names the level needed,
 * and from that level on it reports a connection error.
 */
using SkiaSharp;
using Starveil.Characters;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The section of friends and rankings.</summary>
public sealed class LeaderboardController : Element
{
    private readonly SectionNotice m_Notice = new(Show(3, 2), Show(0, 8), Show(7, 5));

    public LeaderboardController()
    {
        Active = false;
        Add(m_Notice);
    }

    public void Show()
    {
        Active = true;
        if (GameUtils.PlayerData.m_Level >= Global.FRIENDS_UNLOCK_LEVEL) m_Notice.ShowAway("ONDINE_UPSET", LocalizedTexts.ConnectionError, MenusScreenManager.MenuSection.SOCIAL);
        else m_Notice.ShowLocked("CORVIN", MenuTexts.AboutSocial, Texts.Fill(LocalizedTexts.SocialLocked, Global.FRIENDS_UNLOCK_LEVEL));
    }

    public void Hide() => Active = false;

    /// <summary>
    /// Both numbers are positions in the catalogues, so they must exist there. In an area 200 wide,
    /// the avatar is drawn with size 160.
    /// </summary>
    private static PictureElement Show(int avatar, int frame) => new()
    {
        Picture = new PaintedPicture((canvas, area) =>
            canvas.Avatar(area.MidX, area.MidY, area.Width * 0.8f, Avatars.All[avatar], AvatarFrames.All[frame])),
    };
}
