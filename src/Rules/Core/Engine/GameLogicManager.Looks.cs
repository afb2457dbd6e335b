using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;
using VisualType = Starveil.Rules.PlayerData.VisualElement.VisualType;

namespace Starveil.Rules;

/// <summary>The player's look, and what the menus have already shown them.</summary>
public sealed partial class GameLogicManager
{
    private const int UploadedPicture = -1;

    /// <summary>Sets the player's avatar (-1 for the uploaded picture), frame and colour theme, either all or none.</summary>
    public bool SetAvatarVisuals(int avatarId, int frameId, int themeId)
    {
        var visuals = new Profile.AvatarVisuals(Player.m_AvatarVisuals);
        bool usesPicture = avatarId == UploadedPicture && !string.IsNullOrEmpty(visuals.m_ImageUrl);
        if (usesPicture) Wear(visuals, VisualType.AVATAR, avatarId);

        if (!(usesPicture || TryWear(visuals, VisualType.AVATAR, avatarId))
            || !TryWear(visuals, VisualType.FRAME, frameId)
            || !TryWear(visuals, VisualType.THEME, themeId))
        {
            return false;
        }

        Player.SetAvatarVisuals(visuals);
        JournalAndSave(Kind.SET_PROFILE, $"{avatarId}", $"{frameId}", $"{themeId}");
        return true;
    }

    /// <summary>Sets an unlocked element if the player may use it. Elements from a battle pass can only be used while the pass is running.</summary>
    public static bool CheckVisualElement(
        PlayerData.VisualElement visualElement,
        Global.UNLOCK_TYPE defUnlockType,
        PlayerData player,
        Profile.AvatarVisuals avatarVisuals)
    {
        switch (defUnlockType)
        {
            case Global.UNLOCK_TYPE.ALWAYS or Global.UNLOCK_TYPE.REWARD or Global.UNLOCK_TYPE.PROGRESSION:
                Wear(avatarVisuals, visualElement.m_Type, visualElement.m_Id);
                return true;
            case Global.UNLOCK_TYPE.TEMPORAL_EVENT when player.IsBattlePassRunning(visualElement.m_EventId):
                WearForNow(avatarVisuals, visualElement.m_Type, visualElement.m_Id);
                return true;
            default:
                return false;
        }
    }

    public void SetMenusTutorialFlag(int flag, bool value)
    {
        Player.SetMenusTutorialFlag(flag, value);
        JournalAndSave(Kind.MENUS_TUTORIAL, $"{flag}", $"{value}");
    }

    public void SetGameIntroFlag(bool value)
    {
        Player.SetGameIntroFlag(value);
        JournalAndSave(Kind.GAME_INTRO_FLAG, $"{value}");
    }

    /// <summary>Remembers the wealth title shown; true when it is higher than any before.</summary>
    public bool SetLastLuxeIncreaseSeen(int wealthValue)
    {
        bool isHigher = Player.SetLastLuxeIncreaseSeen(wealthValue);
        JournalAndSave(Kind.LUXE_INCREASE, $"{wealthValue}");
        return isHigher;
    }

    public void SetPredefinedGallery(int index) => m_PlayerLocalState.m_GalleryId = Profile.AvatarVisuals.GetPremadeGalleryId(index);

    /// <summary>Chooses the generated gallery saved in a slot; false when the slot is empty or doesn't exist.</summary>
    public bool SetAIGeneratedGalleryVisuals(int gallerySlot)
    {
        string? galleryId = Player.m_GallerySlots.ElementAtOrDefault(gallerySlot);
        if (string.IsNullOrEmpty(galleryId)) return false;

        m_PlayerLocalState.m_GalleryId = galleryId;
        return true;
    }

    private bool TryWear(Profile.AvatarVisuals visuals, VisualType type, int id)
    {
        if (GetVisualElementDef(type, id) is not { } def) return false;

        if (def.m_UnlockType == Global.UNLOCK_TYPE.ALWAYS)
        {
            Wear(visuals, type, id);
            return true;
        }

        // The same element may have come from several events; one that still runs is enough.
        return Player.m_UnlockedVisualElements.Exists(element =>
            element.m_Type == type && element.m_Id == id && CheckVisualElement(element, def.m_UnlockType, Player, visuals));
    }

    private static void Wear(Profile.AvatarVisuals visuals, VisualType type, int id)
    {
        switch (type)
        {
            case VisualType.AVATAR:
                (visuals.m_ImageId, visuals.m_TemporalImageId) = (id, -1);
                break;
            case VisualType.FRAME:
                (visuals.m_FrameId, visuals.m_TemporalFrameId) = (id, -1);
                break;
            case VisualType.THEME:
                (visuals.m_ColorId, visuals.m_TemporalColorId) = (id, -1);
                break;
        }
    }

    private static void WearForNow(Profile.AvatarVisuals visuals, VisualType type, int id)
    {
        switch (type)
        {
            case VisualType.AVATAR:
                visuals.m_TemporalImageId = id;
                break;
            case VisualType.FRAME:
                visuals.m_TemporalFrameId = id;
                break;
            case VisualType.THEME:
                visuals.m_TemporalColorId = id;
                break;
        }
    }
}
