using Starveil.Content;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Rare jewels can also exist outside the game, on a marketplace where players trade them.</summary>
public sealed partial class JewelSceneManager
{
    /// <summary>The jewel that the marketplace has been asked to accept, until it answers.</summary>
    private JewelData? m_RequestedMint;

    /// <summary>Asks the marketplace to accept the jewel in the viewer, or shows the state of that request.</summary>
    public void OnMintButtonClicked()
    {
        var jewel = m_JewelViewManager.GetJewelData()!;
        if (!GameUtils.PlayerLocalState.HasVelkId())
        {
            Managers.StartRoutine(LoginApi.ConnectPlatformAccount(VelkOAuthManager.OAuthUrlType.REGISTER));
            return;
        }
        if (GameUtils.PlayerLocalState.IsPendingMint(jewel, out var mint))
        {
            ShowMint(mint);
            return;
        }
        GameUtils.ShowToast(LocalizedTexts.ProcessingMint);
        // Runs on the managers, because the menus are inactive during a level.
        if (jewel != m_RequestedMint) Managers.StartRoutine(Mint(jewel));
    }

    /// <summary>Opens the jewel's page on the marketplace.</summary>
    public void OnMarketplaceButtonClicked() =>
        OpenPage(UrlId.VELK_COLLECTIBLE_PAGE, UrlId.VELK_COLLECTIBLE_PAGE, m_JewelViewManager.GetJewelData()!.GetCollectibleId());

    /// <summary>Updates the viewer if it shows a jewel that has changed or been lost.</summary>
    /// <param name="jewel">Null if the jewel no longer belongs to the player.</param>
    public void ReloadJewel(AssetId id, JewelData? jewel)
    {
        if (!m_ViewerHandler.IsActive || m_ViewerHandler.GetJewelData()?.IsEqual(id) != true) return;
        if (jewel != null) m_ViewerHandler.RefreshCollectibleButtons();
        else Menus.CloseViewer();
    }

    private IEnumerator Mint(JewelData jewel)
    {
        var (code, mint, message) = (ResponseCode.UNDEFINED, (string?)null, "");
        m_RequestedMint = jewel;
        yield return PlayerApi.MintCollectible(Global.COLLECTIBLE_TYPE.JEWELS, jewel.GetAssetId(),
            (result, reply, text) => (code, mint, message) = (result, reply?.mintId, text));
        if (m_RequestedMint == jewel) m_RequestedMint = null;
        // Players who look at something else by now do not want to see a web page.
        var isShown = m_ViewerHandler.IsActive && m_ViewerHandler.GetJewelData() == jewel;
        switch (code)
        {
            case ResponseCode.SUCCESS or ResponseCode.CONFLICT when !isShown:
                GameUtils.ShowToast(LocalizedTexts.OnMintRequested);
                break;

            case ResponseCode.SUCCESS:
                ShowMint(mint);
                m_ViewerHandler.RefreshCollectibleButtons();
                break;

            // Already requested, on another device.
            case ResponseCode.CONFLICT:
                GameUtils.ShowToast(LocalizedTexts.OnMintRequested);
                OpenPage(UrlId.VELK_COLLECTION, UrlId.VELK_MINT);
                break;

            default:
                GameUtils.ShowErrorPopup(code, message);
                break;
        }
    }

    private static void ShowMint(string? id)
    {
        GameUtils.ShowToast(LocalizedTexts.OnMintRequested);
        OpenPage(UrlId.VELK_MINT, UrlId.VELK_MINT, id);
    }

    /// <param name="counted">The page under which the visit is counted.</param>
    private static void OpenPage(UrlId page, UrlId counted, string? id = null)
    {
        var address = GameUtils.DataManager.GetURL(page);
        GameUtils.OpenUrlCounted(counted, address == null ? null : Texts.Fill(address, Uri.EscapeDataString(id ?? "")));
    }
}
