/*
 * Gathers the translated texts for the social screens under short names. Each property looks its
 * text up again whenever it is read and nothing is stored here, so a caller that keeps the string
 * in a label has to read the property again to get a newer translation. Keys of the friends and
 * profile groups go through the two helpers at the end, while texts shared with other screens give
 * their whole key.
 */
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The texts on the screens of friends, rankings and profiles.</summary>
internal static class SocialTexts
{
    public static string Galleries => OfFriends("TID_GALLERIES");
    /// <summary>
    /// Takes a whole key, because the text lies outside the friends group and OfFriends would add
    /// the wrong prefix.
    /// </summary>
    public static string Friends => TextFormatter.Translate("MENUS/SCREEN/TID_SECTION_SOCIAL");
    public static string Ranking => TextFormatter.Translate("MENUS/HOME/TID_RANKING");
    public static string Requests => OfFriends("TID_REQUESTS");
    public static string Players => OfFriends("TID_PLAYERS");
    /// <summary>
    /// The key speaks of clubs, so search for that word when looking for this text.
    /// </summary>
    public static string Teams => TextFormatter.Translate("MENUS/SCREEN/TID_SECTION_CLUBS");
    public static string World => OfFriends("TID_WORLD");
    public static string PopularGalleries => OfFriends("TID_POPULAR_GALLERIES");
    public static string FriendsGalleries => OfFriends("TID_FRIENDS_GALLERIES");
    public static string NoRequests => OfFriends("TID_NO_REQUESTS");
    public static string YourCode => OfFriends("TID_YOUR_CODE");
    public static string CopyCode => OfFriends("TID_COPY_CODE");
    public static string Invite => OfFriends("TID_INVITE");
    public static string Send => OfFriends("TID_SEND");
    public static string Remove => OfFriends("TID_REMOVE");
    public static string GalleriesOffline => OfFriends("TID_GALLERIES_OFFLINE");
    public static string NoTeamsFound => TextFormatter.Translate("MENUS/TEAM/TID_NO_TEAMS_FOUND");
    public static string GiveCode => OfFriends("TID_GIVE_CODE");
    public static string Or => OfFriends("TID_OR");
    public static string EnterCode => OfFriends("TID_ENTER_CODE");
    public static string CodeFormat => OfFriends("TID_CODE_FORMAT");
    public static string AboutAccount => OfFriends("TID_ABOUT_ACCOUNT");
    public static string Connect => OfFriends("TID_CONNECT");
    public static string FindTeam => OfFriends("TID_FIND_TEAM");
    public static string You => OfFriends("TID_YOU");

    /// <summary>
    /// From here on the keys belong to the profile group.
    /// </summary>
    public static string YourProfile => OfProfile("TID_YOUR_PROFILE");
    public static string Colours => OfProfile("TID_COLOURS");
    public static string PlayingSince => OfProfile("TID_PLAYING_SINCE");
    public static string Likes => OfProfile("TID_LIKES");
    public static string JewelsFinished => OfProfile("TID_JEWELS_FINISHED");
    public static string FirstTryWins => OfProfile("TID_FIRST_TRY_WINS");
    public static string NewLooks => OfProfile("TID_NEW_LOOKS");
    public static string HelpGiven => OfProfile("TID_HELP_GIVEN");
    public static string HelpReceived => OfProfile("TID_HELP_RECEIVED");
    public static string ThisName => OfProfile("TID_THIS_NAME");
    public static string NameOnlyOnce => OfProfile("TID_NAME_ONLY_ONCE");
    public static string KeepName => OfProfile("TID_KEEP_NAME");

    /// <summary>
    /// These three also use whole keys, each from a different group.
    /// </summary>
    public static string Level => TextFormatter.Translate("GAMEPLAY/SCREEN/TID_LEVEL");
    public static string Collection => TextFormatter.Translate("MENUS/SCREEN/TID_SECTION_COLLECTION");
    public static string Visit => TextFormatter.Translate("POPUPS/MARKETPLACE/TID_VISIT");

    /// <summary>
    /// Puts the group in front of the name: TID_YOU becomes MENUS/FRIENDS/TID_YOU. Callers pass
    /// only the last part of the key.
    /// </summary>
    private static string OfFriends(string name) => TextFormatter.Translate($"MENUS/FRIENDS/{name}");
    private static string OfProfile(string name) => TextFormatter.Translate($"MENUS/PROFILE/{name}");
}
