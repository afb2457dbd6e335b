/*
 * Translates the fixed texts of the team screens by id. A property passes only the last part of
 * its id to one of two helpers, which put the group in front: Get for the menus, OfError for the
 * texts about changes to members. Nothing is kept here, so each read asks TextFormatter again.
 */
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The texts on the screens of teams.</summary>
internal static class TeamTexts
{
    /// <summary>
    /// This id belongs to another group, MENUS/SCREEN, so it is written in full. With Get it would
    /// become an id under MENUS/TEAM.
    /// </summary>
    public static string Teams => TextFormatter.Translate("MENUS/SCREEN/TID_SECTION_CLUBS");
    public static string Welcome => Get("TID_WELCOME");
    public static string WelcomeDesc => Get("TID_WELCOME_DESC");
    public static string JoinATeam => Get("TID_JOIN_A_TEAM");
    public static string Find => Get("TID_FIND");
    public static string Search => Get("TID_SEARCH");
    public static string NoTeamsFound => Get("TID_NO_TEAMS_FOUND");
    public static string NoTeamsAvailable => Get("TID_NO_TEAMS_AVAILABLE");
    public static string EditTeam => Get("TID_EDIT_TEAM");
    public static string Name => Get("TID_NAME");
    public static string Description => Get("TID_DESCRIPTION");
    public static string Banner => Get("TID_BANNER");
    public static string Leave => Get("TID_LEAVE");
    public static string LeaveEndsEvents => Get("TID_LEAVE_ENDS_EVENTS");
    public static string Edit => Get("TID_EDIT");
    public static string View => Get("TID_VIEW");
    public static string Promote => Get("TID_PROMOTE");
    public static string Demote => Get("TID_DEMOTE");
    public static string Kick => Get("TID_KICK");
    public static string KickConfirmation => Get("TID_KICK_CONFIRMATION");
    public static string PromoteConfirmation => Get("TID_PROMOTE_CONFIRMATION");
    public static string HandOver => Get("TID_HAND_OVER");
    public static string Help => Get("TID_HELP");
    public static string Helped => Get("TID_HELPED");
    public static string ChatEmpty => Get("TID_CHAT_EMPTY");

    /// <summary>
    /// These three ids are in the ERROR group, so they need OfError even though their names
    /// resemble Promote, Demote and Kick above.
    /// </summary>
    public static string Promoting => OfError("TID_PROMOTING");
    public static string Demoting => OfError("TID_DEMOTING");
    public static string Kicking => OfError("TID_KICKING");

    /// <summary>
    /// "TID_FIND" becomes "MENUS/TEAM/TID_FIND".
    /// </summary>
    private static string Get(string name) => TextFormatter.Translate($"MENUS/TEAM/{name}");
    private static string OfError(string name) => TextFormatter.Translate($"ERROR/TEAM/{name}");
}
