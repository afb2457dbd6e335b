using Starveil.Entrances;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>The texts of the screens of the gallery.</summary>
internal static class GalleryTexts
{
    /// <summary>On the button beside the entrance.</summary>
    public static string Change => Get("TID_CHANGE");

    public static string DragToOrder => Get("TID_DRAG_TO_ORDER");
    public static string ChooseEntrance => Get("TID_CHOOSE_ENTRANCE");

    /// <summary>On the button that opens the gallery to visitors.</summary>
    public static string Open => Get("TID_OPEN");

    public static string NewEntrance => Get("TID_NEW_ENTRANCE");
    public static string DescribeDoor => Get("TID_DESCRIBE_DOOR");
    public static string DescribeHint => Get("TID_DESCRIBE_HINT");
    public static string YourPictures => Get("TID_YOUR_PICTURES");

    public static string BeingPainted => Get("TID_BEING_PAINTED");
    public static string PaintedMeanwhile => Get("TID_PAINTED_MEANWHILE");
    public static string YourNewEntrance => Get("TID_YOUR_NEW_ENTRANCE");
    public static string OndineLikesIt => Get("TID_ONDINE_LIKES_IT");
    public static string Keep => Get("TID_KEEP");
    public static string Discard => Get("TID_DISCARD");

    /// <summary>The question which picture to replace, when no slot is free.</summary>
    public static string WhichGoes => Get("TID_WHICH_GOES");
    public static string WhichGoesDesc => Get("TID_WHICH_GOES_DESC");

    public static string NameOf(Premade entrance) => $"{new TextReference($"GALLERY/ENTRANCES/TID_ENTRANCE_{entrance.Number}", entrance.Name)}";

    /// <summary>The name of a gallery, after its owner.</summary>
    public static string TitleOf(Profile owner) => owner.isPlayer && string.IsNullOrEmpty(owner.name)
        ? Get("TID_YOUR_GALLERY")
        : Texts.Fill(Get("TID_GALLERY_OF"), TextFormatter.FormatProfileName(owner, useNamelessText: true));

    private static string Get(string name) => TextFormatter.Translate($"MENUS/GALLERY/{name}");
}
