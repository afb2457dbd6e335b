using Starveil.Content;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>The usual ways to tell the player something, and to lead them out of the game.</summary>
public static partial class GameUtils
{
    private const float SecondsOfToast = 0.5f, SecondsOfFade = 0.25f;

    /// <summary>
    /// Asks a question at once; null when another popup is just coming or going. An answer needs to be wanted and to have something to do, and
    /// either answer closes the popup.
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

    /// <summary>Tells that a request has failed, as soon as a popup can be shown.</summary>
    /// <param name="code">For the log only: every failure looks the same to the player.</param>
    public static void ShowErrorPopup(ResponseCode code, string message)
    {
        Log.Error($"{code}: {message}", withStackTrace: true);
        var managers = PersistentManagers.Instance;
        managers.StartRoutine(ShowWhenPossible());

        IEnumerator ShowWhenPossible()
        {
            yield return managers.m_PopupManager.WaitUntilPopupAnimationIsCompleted();
            ShowConfirmationPopup(LocalizedTexts.Error, message, null, null, showConfirm: false, showCancel: false);
        }
    }

    /// <summary>Does something in the dark, while the player can do nothing.</summary>
    public static IEnumerator FadeRoutineAction(IEnumerator onBlackScreen)
    {
        BlockInput(true);
        return GameMenusManager.Instance.PerformFade(onBlackScreen, duringFade: null, SecondsOfFade);
    }

    /// <summary>A short notice that goes by itself.</summary>
    public static void ShowToast(string text) => PersistentManagers.Instance.m_AlertMessageManager.Show(text, SecondsOfToast);

    /// <summary>Opens a page of the web and tells it how often the player has been there before.</summary>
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
