/*
 * Runs one routine behind the download button: it asks the data manager for the next level and,
 * once that is there, swaps this popup for the level popup. m_IsDownloading ties together the
 * button state, the closable flag and the answer of OnClose, so the routine sets it before its
 * first wait and clears it before either outcome. A level that is not found leaves the popup open,
 * with the same button offering another try.
 */
using Starveil.Characters;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Downloads the pack of the next level, then opens the popup of that level.</summary>
[Popup(PopupManager.PopupType.DOWNLOAD, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class DownloadPopupHandler : CustomPopupBehaviour
{
    private readonly PopupPaper m_Paper = new() { Width = 860, Guest = new PopupGuest("MARIBEL") };
    private readonly SimpleTidParser m_Text = new("GAMEPLAY/SCREEN/TID_NEW_TRAYS_WAIT")
    {
        Style = TypeScale.Body,
        Color = Palette.Ink,
        Margin = Space.S,
    };

    private readonly Button m_DownloadButton = new() { Name = "Download", Width = 520, Height = 132 };

    /// <summary>Whether the download is running. The popup cannot be closed in the meantime.</summary>
    private bool m_IsDownloading
    {
        get;
        set
        {
            field = value;
            m_DownloadButton.State = value ? ButtonState.DISABLED : ButtonState.ENABLED;
            m_PopupHandler.SetClosable(!value);
        }
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        m_DownloadButton.OnClick = OnDownloadClicked;
        m_Paper.Rows = [m_Text];
        m_Paper.Foot = m_DownloadButton;
        return m_Paper;
    }

    protected internal override void Setup()
    {
        (m_Paper.Title, m_DownloadButton.Text) = (LevelTexts.NewTrays, LevelTexts.Fetch);
        // The setter does not compare values, so assigning false also enables the button and makes
        // the popup closable when the flag was already false.
        m_IsDownloading = false;
    }

    protected internal override bool OnClose() => !m_IsDownloading;

    private void OnDownloadClicked() => StartRoutine(DownloadRoutine());

    private IEnumerator DownloadRoutine()
    {
        var data = GameUtils.DataManager;
        m_IsDownloading = true;
        m_DownloadButton.Text = LevelTexts.Fetching;
        Level? level = null;
        // The callback hands the result over to the local; if it stays null, the check below is
        // skipped and the retry branch runs.
        yield return data.GetLevel(GameUtils.GameLogic.GetNextLevelNumber(), found => level = found);
        if (level != null) yield return data.StartAsyncCheck();
        m_IsDownloading = false;
        if (level == null)
        {
            Log.Error("DownloadPack: Level not found");
            m_DownloadButton.Text = LocalizedTexts.PopupsTryAgain;
            yield break;
        }
        // -1 stands for no chosen level, so PopupPlayLevelHandler.Setup falls back to
        // GetNextLevelNumber.
        GameUtils.PlayerLocalState.m_LevelToLoad = -1;
        MenusScreenManager.Instance.UpdatePlayButtonInfo();
        var popups = PersistentManagers.Instance.m_PopupManager;
        yield return popups.WaitUntilPopupAnimationIsCompleted();
        popups.PopAndPushPopup(PopupManager.PopupType.LEVEL_PLAY);
    }
}
