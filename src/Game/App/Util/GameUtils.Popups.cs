using Starveil.Content;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>Standard popups and notices, and links to web pages.</summary>
public static partial class GameUtils
{
    private const float SecondsOfToast = 0.5f, SecondsOfFade = 0.25f;

    /// <summary>
    /// Asks a question at once. Null if another popup is just opening or closing. A button is only shown if it also has a callback. Both buttons
    /// close the popup.
    /// </summary>
    public static PopupHandler? ShowConfirmationPopup(
        string title, string message, Action? onConfirm, Action? onCancel, bool showConfirm, bool showCancel,
        string? confirmText = null, string? cancelText = null)
    {
        var popup = PersistentManagers.Instance?.m_PopupManager.PushPopup(PopupManager.PopupType.CONFIRMATION);
        popup?.GetComponent<PopupConfirmationHandler>()!.Setup(title, message, onConfirm, onCancel, showConfirm, showCancel, confirmText, cancelText,
            closeOnConfirm: true, busyOnConfirm: false, closeOnCancel: true);
        return popup;
    }

    /// <summary>Tells the player that a request has failed, as soon as a popup can be shown and they have answered any question.</summary>
    /// <param name="code">For the log only: every failure looks the same to the player.</param>
    public static void ShowErrorPopup(ResponseCode code, string message)
    {
        Log.Error($"{code}: {message}", withStackTrace: true);
        PersistentManagers.Instance.StartRoutine(ShowWhenPossible());

        IEnumerator ShowWhenPossible()
        {
            // Questions use the same popup, and their callers would wait for the answer for ever.
            yield return Wait.Until(() => !PersistentManagers.Instance.m_PopupManager.m_IsInTransition && !IsQuestionOpen());
            ShowConfirmationPopup(LocalizedTexts.Error, message, null, null, showConfirm: false, showCancel: false);
        }
    }

    private static bool IsQuestionOpen() =>
        PersistentManagers.Instance.m_PopupManager.GetPopupFromType(PopupManager.PopupType.CONFIRMATION) is { IsOpen: true } popup
            && popup.GetComponent<PopupConfirmationHandler>()!.IsQuestion;

    /// <summary>Runs a routine while the screen is black and input is disabled.</summary>
    public static IEnumerator FadeRoutineAction(IEnumerator onBlackScreen)
    {
        BlockInput(true);
        return GameMenusManager.Instance.PerformFade(onBlackScreen, duringFade: null, SecondsOfFade);
    }

    /// <summary>Shows a short notice that disappears by itself.</summary>
    public static void ShowToast(string text) => PersistentManagers.Instance.m_AlertMessageManager.Show(text, SecondsOfToast);

    /// <summary>Opens a web page. Its address says how often the player has opened it before.</summary>
    public static void OpenUrlCounted(UrlId urlId, string? url)
    {
        if (string.IsNullOrEmpty(url))
        {
            Log.Warning($"[GameUtils] There is no address for {urlId}.");
            return;
        }
        var (managers, key) = (PersistentManagers.Instance, GetUrlClickKey(urlId));
        var clicks = managers.Preferences.GetInt(key);
        managers.Preferences.Set(key, clicks + 1);
        managers.Preferences.Save();
        managers.World.Device.OpenAddress($"{url}{(url.Contains('?') ? '&' : '?')}clickAmount={clicks}");
    }

    public static string GetUrlClickKey(UrlId urlId) => $"urlClickAmount_{urlId}";
}
