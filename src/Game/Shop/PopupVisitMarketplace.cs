/*
 * Invites the player to a web page for trading jewels. Layout builds the popup and connects the
 * button, Setup fills in the translated title and button text, and a click asks the data manager
 * for the address and opens it.
 */
using Starveil.App;
using Starveil.Characters;
using Starveil.Content;
using Starveil.Ui;

namespace Starveil.Shop;

/// <summary>Leads to the marketplace, where players trade exclusive jewels.</summary>
[Popup(PopupManager.PopupType.VISIT_MARKETPLACE, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupVisitMarketplace : CustomPopupBehaviour
{
    /// <summary>
    /// Start of the text keys used here; with "TID_VISIT" it gives "POPUPS/MARKETPLACE/TID_VISIT".
    /// </summary>
    private const string Area = "POPUPS/MARKETPLACE/";

    private readonly PopupPaper m_Paper = new() { Width = 888, Gap = Space.S };
    private readonly Label m_PageOpens = new SimpleTidParser(Area + "TID_PAGE_OPENS")
    {
        Style = TypeScale.Body,
        Color = Palette.Ink,
        Padding = new Edges(0, Space.S),
    };
    private readonly Button m_VisitButton = new() { Name = "Visit", Width = 540, Height = 150, Style = TypeScale.Title };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_VisitButton.OnClick = OnVisitClicked;
        m_PageOpens.AddComponent(new UrlHandler());
        m_Paper.Guest = new PopupGuest("CORVIN");
        m_Paper.Rows =
        [
            new SimpleTidParser(Area + "TID_CORVINS_CORNER") { Style = TypeScale.Heading with { Size = 42 }, Color = Palette.Ink },
            m_PageOpens,
        ];
        m_Paper.Foot = m_VisitButton;
        return m_Paper;
    }

    /// <summary>
    /// The title and the button take finished strings, so they are translated here, whereas the
    /// labels in the rows are given their keys.
    /// </summary>
    protected internal override void Setup() =>
        (m_Paper.Title, m_VisitButton.Text) = (TextFormatter.Translate(Area + "TID_MARKETPLACE"), TextFormatter.Translate(Area + "TID_VISIT"));

    /// <summary>
    /// Without a known address nothing is opened, and a toast says that a connection is required.
    /// </summary>
    private static void OnVisitClicked()
    {
        // The address comes from the server.
        if (GameUtils.DataManager.GetURL(UrlId.VELK_SHOP) is { } url) GameUtils.OpenUrlCounted(UrlId.VELK_SHOP, url);
        else GameUtils.ShowToast(LocalizedTexts.OnlineRequired);
    }
}
