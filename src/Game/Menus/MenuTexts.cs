using Starveil.Ui;

namespace Starveil.Menus;

/// <summary>The texts on the screens of the menus.</summary>
internal static class MenuTexts
{
    public static string Play => Get("TID_PLAY");

    /// <summary>What the player will find in a section.</summary>
    public static string AboutClubs => Get("TID_ABOUT_CLUBS");
    public static string AboutCollection => Get("TID_ABOUT_COLLECTION");
    public static string AboutGallery => Get("TID_ABOUT_GALLERY");
    public static string AboutSocial => Get("TID_ABOUT_SOCIAL");

    public static string NameOf(MenusScreenManager.MenuSection section) => Get($"TID_SECTION_{section}");

    private static string Get(string name) => TextFormatter.Translate($"MENUS/SCREEN/{name}");
}
