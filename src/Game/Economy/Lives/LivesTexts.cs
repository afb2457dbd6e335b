using Starveil.Ui;

namespace Starveil.Economy;

/// <summary>The words of the popups about lives.</summary>
internal static class LivesTexts
{
    public static string MoreLives => Get("TID_MORE_LIVES");

    /// <summary>Has a placeholder for the minutes.</summary>
    public static string LifeComesBack => Get("TID_LIFE_COMES_BACK");

    public static string FreeLives => Get("TID_FREE_LIVES");

    /// <summary>Has a placeholder for the price.</summary>
    public static string Refill => Get("TID_REFILL");

    public static string NoneWaiting => Get("TID_NONE_WAITING");
    public static string AskTeam => Get("TID_ASK_TEAM");
    public static string TeamsShare => Get("TID_TEAMS_SHARE");
    public static string JoinTeam => Get("TID_JOIN_TEAM");

    private static string Get(string name) => TextFormatter.Translate($"POPUPS/LIVES/{name}");
}
