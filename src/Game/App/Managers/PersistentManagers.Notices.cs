using Starveil.Analytics;
using Starveil.Content;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>What the player is told when the game cannot go on by itself. Nothing can be done before they have answered.</summary>
public sealed partial class PersistentManagers
{
    private const int SilentRetries = 2, SecondsBetweenRetries = 5, SecondsBetweenSaves = 5;

    /// <summary>How often something has failed in a row, by its name.</summary>
    private readonly Dictionary<string, int> m_Retries = [];

    private bool m_IsToldOfUnsavedGame;

    public void ClearRetries() => m_Retries.Clear();

    /// <summary>The player has opened the game on another device.</summary>
    public IEnumerator OpenAccessDetectedPopupRoutine()
    {
        yield return ShowNotice(LocalizedTexts.AccessDetected, LocalizedTexts.AccessDetectedDesc);
        QuitApplication();
    }

    /// <summary>Opens the page where the newest version is to be had.</summary>
    public void OpenDeviceStore(bool quit)
    {
        if (m_OrrinDataManager.GetURL(UrlId.SV_GOOGLE_PLAY) is { } address) World.Device.OpenAddress(address);
        if (quit) QuitApplication();
    }

    /// <summary>Tells of a failure and waits until the player wants to try again.</summary>
    /// <param name="onClose">The player can also close the notice, which does this instead.</param>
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

    /// <summary>The player is led to the newest version, and the program ends.</summary>
    private IEnumerator TellOfNewVersion()
    {
        yield return ShowNotice(LocalizedTexts.UpdateRequired, LocalizedTexts.UpdateRequiredMessage, LocalizedTexts.UpdateRequiredConfirm);
        OpenDeviceStore(quit: true);
    }

    private IEnumerator TellOfDamage(bool isAnythingLeft) =>
        ShowNotice(StartTexts.SaveDamaged, isAnythingLeft ? StartTexts.SaveRestored : StartTexts.SaveLost, LocalizedTexts.Accept);

    /// <summary>Nobody begins anew because a file cannot be opened: the player is told which one, and can try again as often as they like.</summary>
    private IEnumerator WaitForSavedGames()
    {
        while (BlockedFile.Find([ServerAccount.PathIn(DataFolder), .. Directory.GetFiles(DataFolder.Path, "*.dat")]) is { } blocked)
            yield return TellOfError(StartTexts.SaveDamaged, blocked.Describe(), "FILE_BLOCKED", onClose: QuitApplication);
    }

    /// <summary>
    /// The game goes on when it cannot be saved, but the player has to know, once each time that it begins. In a level each move tries again by
    /// itself.
    /// </summary>
    private void WatchSaves()
    {
        var rules = m_OrrinDataManager.m_GameLogicManager;
        var isSaved = rules.m_SaveProblem == null;
        if (!isSaved && !IsInLevel && m_TimerTicks % SecondsBetweenSaves == 0) rules.SaveMoveOnDevice();
        if (!isSaved && !m_IsToldOfUnsavedGame) StartRoutine(ShowNotice(StartTexts.SaveDamaged, StartTexts.SaveFailed, LocalizedTexts.Accept));
        m_IsToldOfUnsavedGame = !isSaved;
    }

    /// <summary>Tries again after a while, and only tells the player when that has not helped.</summary>
    private IEnumerator RetryOrTell(string source, string message, Action? onClose = null) => IsSilentRetry(source)
        ? WaitToRetry()
        : TellOfError(LocalizedTexts.Error, $"{LocalizedTexts.UnknownError}\n{message}".TrimEnd(), source, onClose);

    /// <summary>The server does not take what was played without it. In the end the player may go on with what the server has.</summary>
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

    /// <summary>Shows a notice as soon as that is possible, and goes on when it has closed. The player can answer also while input is off.</summary>
    /// <param name="onClose">What the second answer does; without a text for it, the cross.</param>
    private IEnumerator ShowNotice(string title, string message, string? confirmText = null, string? closeText = null, Action? onClose = null)
    {
        using var answering = m_InputManager.LetAnswer();
        yield return m_PopupManager.Show(PopupManager.PopupType.PRIORITY_CONFIRMATION, popup => popup.GetComponent<PopupConfirmationHandler>()!.Setup(
            title, message, onConfirm: () => { }, onClose, showConfirm: confirmText != null, showCancel: closeText != null, confirmText, closeText,
            closeOnConfirm: true, busyOnConfirm: false, closeOnCancel: true));
        // Whoever tries again at once must not do it for ever within one frame when there is no popup.
        yield return null;
    }

    private void SendTimeLabel(string label) => m_AnalyticsManager.SendTimeTrackingEvent(label, 0, AnalyticsManager.TimeTrackingType.MANAGER_EVENT);
}
