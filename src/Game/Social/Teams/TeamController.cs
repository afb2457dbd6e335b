using SkiaSharp;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The section of the player's team.</summary>
public sealed class TeamController : Element
{
    private readonly SectionNotice m_Notice = new(Show(3), Show(0), Show(4));

    public TeamController()
    {
        Active = false;
        Add(m_Notice);
    }

    public void Show()
    {
        Active = true;
        if (GameUtils.PlayerData.m_Level >= Global.TEAM_UNLOCK_LEVEL) m_Notice.ShowAway("ONDINE_UPSET", LocalizedTexts.ConnectionError, MenusScreenManager.MenuSection.CLUBS);
        else m_Notice.ShowLocked("MARIBEL", MenuTexts.AboutClubs, Texts.Fill(LocalizedTexts.ClubsLocked, Global.TEAM_UNLOCK_LEVEL));
    }

    public void Hide() => Active = false;

    public void IncreaseTeamWealth(int amount) { }

    private static PictureElement Show(int banner) => new() { Picture = TeamBanner.All[banner] };
}
