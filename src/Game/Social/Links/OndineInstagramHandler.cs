using System.Globalization;
using Starveil.Content;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The link in the side menu to the page with Ondine's sketches. It is visible while there is a post that the player has not seen.</summary>
public sealed class OndineInstagramHandler : ListRow
{
    private const string LAST_POST_TIME_KEY = "LastInstaPostTime";

    private static long m_LastPostTime;

    public OndineInstagramHandler() : base(Icons.Camera) => OnClick = Visit;

    private static Preferences Preferences => PersistentManagers.Instance.Preferences;

    /// <summary>Sets the time of Ondine's latest post, as reported by the server.</summary>
    public static void SetInstagramPostTime(DateTimeOffset? time) => m_LastPostTime = time?.ToUnixTimeSeconds() ?? m_LastPostTime;

    /// <summary>Whether there is a post that the player has not seen.</summary>
    public static bool IsExclamationActive() =>
        long.TryParse(Preferences.GetText(LAST_POST_TIME_KEY, "0"), CultureInfo.InvariantCulture, out var seen) && seen < m_LastPostTime;

    public void SetUp()
    {
        Active = IsExclamationActive();
        Text = LocalizedTexts.NewOndineInstagram;
        if (!Active) MenusScreenManager.Instance?.SetupOptionsExclamation();
    }

    private void Visit()
    {
        Preferences.Set(LAST_POST_TIME_KEY, m_LastPostTime.ToString(CultureInfo.InvariantCulture));
        Preferences.Save();
        SetUp();
        if (GameUtils.DataManager.GetURL(UrlId.ONDINE_INSTAGRAM) is { } address) World!.Device.OpenAddress(address);
    }
}
