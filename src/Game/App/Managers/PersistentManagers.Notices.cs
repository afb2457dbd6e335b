using Starveil.Analytics;
using Starveil.Content;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>Notices for when the game cannot continue by itself. They block everything else until the player answers.</summary>
public sealed partial class PersistentManagers
{
    private const int SilentRetries = 2, SecondsBetweenRetries = 5, SecondsBetweenSaves = 5;

    /// <summary>How often each operation has failed in a row, by its name.</summary>
    private readonly Dictionary<string, int> m_Retries = [];

    private bool m_IsToldOfUnsavedGame;

    public void ClearRetries() => m_Retries.Clear();

    /// <summary>Tells the player that they have opened the game on another device, and ends the program on this one.</summary>
    public IEnumerator OpenAccessDetectedPopupRoutine()
    {
        yield return ShowNotice(LocalizedTexts.AccessDetected, LocalizedTexts.AccessDetectedDesc);
        QuitApplication();
    }

    /// <summary>Opens the page where the newest version can be downloaded.</summary>
    public void OpenDeviceStore(bool quit)
    {
        if (m_OrrinDataManager.GetURL(UrlId.SV_GOOGLE_PLAY) is { } address) World.Device.OpenAddress(address);
        if (quit) QuitApplication();
    }

    /// <summary>Reports a failure and waits until the player wants to try again.</summary>
    /// <param name="onClose">If set, the player can also close the notice, which calls this instead.</param>
    public IEnumerator TellOfError(string title, string message, string source, Action? onClose = null)
    {
        SendTimeLabel($"PopupError{source}");
        return ShowNotice(title, message, LocalizedTexts.MenusTryAgain, onClose: onClose);
    }

    private IEnumerator TellOfConnectionError()
    {
        SendTimeLabel("ConnectionError");
        return ShowNotice(LocalizedTexts.NetworkError, LocalizedTexts.ConnectionError, LocalizedTexts.MenusTryAgain);
    }

    /// <summary>Sends the player to the newest version and ends the program.</summary>
    private IEnumerator TellOfNewVersion()
    {
        yield return ShowNotice(LocalizedTexts.UpdateRequired, LocalizedTexts.UpdateRequiredMessage, LocalizedTexts.UpdateRequiredConfirm);
        OpenDeviceStore(quit: true);
    }

    private IEnumerator TellOfDamage(bool isAnythingLeft) =>
        ShowNotice(StartTexts.SaveDamaged, isAnythingLeft ? StartTexts.SaveRestored : StartTexts.SaveLost, LocalizedTexts.Accept);

    /// <summary>
    /// Waits until all save files can be opened, so that no player loses their game to a locked file. They see which file it is, and can try again as
    /// often as they like.
    /// </summary>
    private IEnumerator WaitForSavedGames()
    {
        while (BlockedFile.Find([ServerAccount.PathIn(DataFolder), .. Directory.GetFiles(DataFolder.Path, "*.dat")]) is { } blocked)
            yield return TellOfError(StartTexts.SaveDamaged, blocked.Describe(), "FILE_BLOCKED", onClose: QuitApplication);
    }

    /// <summary>
    /// Warns the player when saving begins to fail. The game continues, and saving is tried again: every few seconds in the menus, with every move in
    /// a level.
    /// </summary>
    private void WatchSaves()
    {
        var rules = m_OrrinDataManager.m_GameLogicManager;
        var isSaved = rules.m_SaveProblem == null;
        if (!isSaved && !IsInLevel && m_TimerTicks % SecondsBetweenSaves == 0) rules.SaveMoveOnDevice();
        if (!isSaved && !m_IsToldOfUnsavedGame) StartRoutine(ShowNotice(StartTexts.SaveDamaged, StartTexts.SaveFailed, LocalizedTexts.Accept));
        m_IsToldOfUnsavedGame = !isSaved;
    }

    /// <summary>Waits before the next try. The player is only told after several failures in a row.</summary>
    private IEnumerator RetryOrTell(string source, string message, Action? onClose = null) => IsSilentRetry(source)
        ? WaitToRetry()
        : TellOfError(LocalizedTexts.Error, $"{LocalizedTexts.UnknownError}\n{message}".TrimEnd(), source, onClose);

    /// <summary>
    /// For when the server rejects progress that was made offline. After several tries, the player may continue with the server's progress instead.
    /// </summary>
    private IEnumerator AskForProgress(Action discard) => IsSilentRetry("RECOVER_FAILED")
        ? WaitToRetry()
        : ShowNotice(LocalizedTexts.Error, LocalizedTexts.RecoverError, LocalizedTexts.MenusTryAgain, StartTexts.TakeOnlineProgress, () =>
        {
            ClearRetries();
            discard();
        });

    private bool IsSilentRetry(string source)
    {
        var count = m_Retries[source] = m_Retries.GetValueOrDefault(source) + 1;
        if (count > SilentRetries) return false;
        Log.Warning($"Silent retry {source} attempt {count}");
        return true;
    }

    private static IEnumerator WaitToRetry()
    {
        yield return Wait.Seconds(SecondsBetweenRetries);
    }

    /// <summary>Shows a notice as soon as possible, and ends when it has closed. The player can answer even if input is disabled.</summary>
    /// <param name="onClose">Called by the second button or, if there is no text for it, by the cross.</param>
    private IEnumerator ShowNotice(string title, string message, string? confirmText = null, string? closeText = null, Action? onClose = null)
    {
        using var answering = m_InputManager.LetAnswer();
        yield return m_PopupManager.Show(PopupManager.PopupType.PRIORITY_CONFIRMATION, popup => popup.GetComponent<PopupConfirmationHandler>()!.Setup(
            title, message, onConfirm: () => { }, onClose, showConfirm: confirmText != null, showCancel: closeText != null, confirmText, closeText,
            closeOnConfirm: true, busyOnConfirm: false, closeOnCancel: true));
        // If no popup could be shown, a caller that tries again at once would otherwise loop for ever within one frame.
        yield return null;
    }

    private void SendTimeLabel(string label) => m_AnalyticsManager.SendTimeTrackingEvent(label, 0, AnalyticsManager.TimeTrackingType.MANAGER_EVENT);
}
