/*
 * Lists three links to pages outside the game. Layout places the entries once they are
 * constructed, and Setup gives each its text, upon which an entry without an address hides itself.
 */
using Starveil.Content;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>Where else players of Starveil meet.</summary>
[Popup(PopupManager.PopupType.JOIN_US, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupJoinUsHandler : CustomPopupBehaviour
{
    /// <summary>
    /// The entries below pick their page by position, so a new order here would put addresses under
    /// the wrong icons and texts.
    /// </summary>
    private static readonly UrlId[] Pages = [UrlId.DISCORD, UrlId.ONDINE_INSTAGRAM, UrlId.DEFAULT];

    private readonly SocialMediaEntryController m_Talk = new(Icons.Talk, Pages[0]), m_Pictures = new(Icons.Photo, Pages[1]);
    private readonly SocialMediaEntryController m_Web = new(Icons.Globe, Pages[2]);
    private readonly PopupPaper m_Paper = new() { Width = 860 };

    /// <summary>Whether the server has provided the address of at least one page.</summary>
    public static bool HasPages => Pages.Any(page => GameUtils.DataManager.GetURL(page) != null);

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Paper.Rows = [new RowList(m_Talk, m_Pictures, m_Web)];
        return m_Paper;
    }

    protected internal override void Setup()
    {
        m_Paper.Title = Translate("TID_MORE");
        m_Talk.SetUp(Translate("TID_TALK"));
        m_Pictures.SetUp(Translate("TID_PICTURES"));
        m_Web.SetUp(Translate("TID_WEB"));

        // Completes the key: TID_TALK is looked up as POPUPS/LINKS/TID_TALK.
        static string Translate(string name) => TextFormatter.Translate($"POPUPS/LINKS/{name}");
    }
}
