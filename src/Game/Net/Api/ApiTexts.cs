/*
 * Looks up the translated message for each kind of refusal, under a key made of the common prefix,
 * mostly a group such as TEAM, and an identifier. Nothing is stored: every property goes through
 * Get again each time it is read. The texts fit the pairs that Area.Says takes, which replace the
 * usual message for a code.
 */
using Starveil.Ui;

namespace Starveil.Net;

/// <summary>Messages for requests that the server refuses.</summary>
internal static class ApiTexts
{
    /// <summary>
    /// Has no group in its key, unlike the others, so it resolves to ERROR/TID_TOO_FAST.
    /// </summary>
    public static string TooFast => Get("TID_TOO_FAST");

    public static string PendingRequest => Get("FRIENDS/TID_PENDING_REQUEST");
    public static string UserNotFound => Get("FRIENDS/TID_USER_NOT_FOUND");
    public static string MaximumFriendsOrRequests => Get("FRIENDS/TID_MAXIMUM_FRIENDS_OR_REQUESTS");
    public static string Credentials => Get("FRIENDS/TID_CREDENTIALS");

    public static string DailyLimit => Get("PLAYER/TID_DAILY_LIMIT");
    public static string RewardTooEarly => Get("PLAYER/TID_REWARD_TOO_EARLY");
    public static string RewardBefore => Get("PLAYER/TID_REWARD_BEFORE");
    public static string InvalidName => Get("PLAYER/TID_INVALID_NAME");
    public static string NameOfAccount => Get("PLAYER/TID_NAME_OF_ACCOUNT");
    public static string MintNotAvailable => Get("PLAYER/TID_MINT_NOT_AVAILABLE");
    public static string MintPending => Get("PLAYER/TID_MINT_PENDING");
    public static string MintMaximum => Get("PLAYER/TID_MINT_MAXIMUM");

    public static string CheckConnection => Get("PLAYER/TID_CHECK_CONNECTION");
    public static string NotRestored => Get("PLAYER/TID_NOT_RESTORED");

    public static string AlreadyReported => Get("SHOP/TID_ALREADY_REPORTED");

    public static string TeamNotFound => Get("TEAM/TID_TEAM_NOT_FOUND");
    public static string CannotJoin => Get("TEAM/TID_CANNOT_JOIN");
    public static string AlreadyInTeam => Get("TEAM/TID_ALREADY_IN_TEAM");
    public static string NotInTeam => Get("TEAM/TID_NOT_IN_TEAM");
    public static string WithoutTeam => Get("TEAM/TID_WITHOUT_TEAM");
    public static string NotInTeamOrMember => Get("TEAM/TID_NOT_IN_TEAM_OR_MEMBER");
    public static string NotLeader => Get("TEAM/TID_NOT_LEADER");
    public static string NoPermission => Get("TEAM/TID_NO_PERMISSION");
    public static string PlayerNotFound => Get("TEAM/TID_PLAYER_NOT_FOUND");
    public static string MemberNotFound => Get("TEAM/TID_MEMBER_NOT_FOUND");
    public static string AnythingNotFound => Get("TEAM/TID_ANYTHING_NOT_FOUND");
    public static string RequestNotFound => Get("TEAM/TID_REQUEST_NOT_FOUND");
    public static string CreateRequest => Get("TEAM/TID_CREATE_REQUEST");
    public static string UpdateRequest => Get("TEAM/TID_UPDATE_REQUEST");
    public static string ChangeRole => Get("TEAM/TID_CHANGE_ROLE");

    /// <summary>
    /// Adds the prefix that all keys here share, so callers must leave it out: TEAM/TID_NOT_LEADER
    /// becomes ERROR/TEAM/TID_NOT_LEADER. A text passed to Area.Says is translated at that moment,
    /// not when the refusal arrives, so a table that is kept also keeps its wording.
    /// </summary>
    private static string Get(string id) => TextFormatter.Translate($"ERROR/{id}");
}
