using System.Globalization;
using Starveil.Content;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>Leads from the side menu to the page on which Ondine shows her sketches. It is there while she has shown something new.</summary>
public sealed class OndineInstagramHandler : ListRow
{
    private const string LAST_POST_TIME_KEY = "LastInstaPostTime";

    private static long m_LastPostTime;

    public OndineInstagramHandler() : base(Icons.Camera) => OnClick = Visit;

    private static Preferences Preferences => PersistentManagers.Instance.Preferences;

    /// <summary>The server has told when she showed something last.</summary>
    public static void SetInstagramPostTime(DateTimeOffset? time) => m_LastPostTime = time?.ToUnixTimeSeconds() ?? m_LastPostTime;

    /// <summary>The player has not seen it yet.</summary>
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
