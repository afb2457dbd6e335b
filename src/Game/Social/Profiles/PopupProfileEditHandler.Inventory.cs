/*
 * Fills the grids of portraits, frames and colours from the game's data and the elements that the
 * player owns, and marks the current look in them. BuildInventory empties and refills the three
 * grids, then puts one extra tile in front of the portraits. ShowSelected has to follow each
 * rebuild, because the items to mark are new objects by then.
 */
using Starveil.Content;
using Starveil.Settings;
using Starveil.Ui;
using VisualType = Starveil.Rules.PlayerData.VisualElement.VisualType;

namespace Starveil.Social;

/// <summary>
/// The choices for the profile: first those for everybody, then those that the player has earned, then those that can still be earned.
/// </summary>
public sealed partial class PopupProfileEditHandler
{
    /// <summary>The portrait of players who have not chosen one. It is not offered.</summary>
    private const int DefaultPortrait = 0;

    /// <summary>
    /// Takes the place of a portrait's id when the uploaded picture is chosen. ShowPreview tests
    /// for it and loads the picture by its address instead of looking up a portrait.
    /// </summary>
    private const int UploadedPicture = -1;

    private void BuildInventory()
    {
        var (data, owned) = (GameUtils.DataManager, GameUtils.GameLogic.GetAvailableVisualElements());
        List<AvatarDataDef> portraits = [.. data.GetAvatarCollectionData().Where(avatar => avatar.m_AvatarDef.m_Id != DefaultPortrait)];
        Fill(m_Portraits, m_PortraitGroup, InOrder(portraits,
            avatar => avatar.m_AvatarDef.m_UnlockType, avatar => avatar.m_AvatarDef.m_Id, VisualType.AVATAR,
            (avatar, isUnlocked) => new SelectableAvatar(avatar.m_AvatarDef.m_Id, isUnlocked, new PictureElement { Picture = avatar.m_Sprite })));
        Fill(m_Frames, m_FrameGroup, InOrder(data.GetFrameCollectionData(),
            frame => frame.m_UnlockType, frame => frame.m_FrameDef.m_Id, VisualType.FRAME,
            (frame, isUnlocked) => new SelectableFrame(frame, isUnlocked, EndOf(frame))));
        Fill(m_Colours, m_ColourGroup, InOrder(data.GetThemeCollectionData(),
            theme => theme.m_ThemeDef.m_UnlockType, theme => theme.m_ThemeDef.m_Id, VisualType.THEME,
            (theme, isUnlocked) => new SelectableTheme(theme, isUnlocked)));
        // Has to come after the portraits are filled in, because Fill destroys all children of the
        // grid, this tile included.
        AddExternalAvatarItem();

        // Example: 1 is ALWAYS, 2 is PROGRESSION and owned, 3 is PROGRESSION and not owned, 4 is
        // TEMPORAL_EVENT and not owned. The result is 1 and 2 unlocked, then 3 locked, while 4 is
        // left out. Within each group the order of the source list is kept.
        IEnumerable<ProfileSelectableItem> InOrder<T>(
            IReadOnlyList<T> all, Func<T, Global.UNLOCK_TYPE> unlock, Func<T, int> id, VisualType type, Func<T, bool, ProfileSelectableItem> make)
        {
            // The owned list mixes portraits, frames and themes, so an id counts only together
            // with its type.
            bool IsOwned(T item) => owned.Exists(element => element.m_Type == type && element.m_Id == id(item));
            // The first Select covers the free and the owned items together and makes them
            // unlocked. Only the list joined after it is made locked.
            return all.Where(item => unlock(item) == Global.UNLOCK_TYPE.ALWAYS)
                .Concat(all.Where(item => unlock(item) != Global.UNLOCK_TYPE.ALWAYS && IsOwned(item))).Select(item => make(item, true))
                .Concat(all.Where(item => unlock(item) == Global.UNLOCK_TYPE.PROGRESSION && !IsOwned(item)).Select(item => make(item, false)));
        }

        // Frames of a season are taken off when it ends.
        DateTimeOffset? EndOf(FrameDataDef frame) => frame.m_UnlockType == Global.UNLOCK_TYPE.TEMPORAL_EVENT
            && owned.Find(element => element.m_Type == VisualType.FRAME && element.m_Id == frame.m_FrameDef.m_Id)?.m_EventId is { } season
            ? GameUtils.PlayerData.m_SubscribedBattlepass.GetValueOrDefault(season)?.m_State.m_EndDate
            : null;
    }

    /// <summary>
    /// The items are made lazily, while this loop runs. Each gets its group before it joins the
    /// grid.
    /// </summary>
    private static void Fill(Grid grid, ChoiceGroup group, IEnumerable<ProfileSelectableItem> items)
    {
        group.Clear();
        grid.DestroyChildren();
        foreach (var item in items)
        {
            item.Group = group;
            grid.Add(item);
        }
    }

    /// <summary>Puts the player's uploaded picture first. Players without an account get a link for connecting one instead.</summary>
    private void AddExternalAvatarItem()
    {
        var player = GameUtils.PlayerData;
        // Missing visuals and a missing or empty address all fail this pattern. A player with an
        // account but no picture then gets no extra tile.
        if (player.m_AvatarVisuals is { m_ImageUrl: { Length: > 0 } url } visuals)
        {
            var picture = new PictureElement();
            ExternalImageLoader.SetExternalAvatar(player.id, visuals.m_ImageUrlUpdateTime, url, picture);
            new SelectableAvatar(UploadedPicture, isUnlocked: true, picture) { Group = m_PortraitGroup }.SetParent(m_Portraits, 0);
        }
        else if (!GameUtils.PlayerLocalState.HasVelkId())
        {
            new ConnectTile { OnClick = PopupSectionsHandler.OpenAccount }.SetParent(m_Portraits, 0);
        }
    }

    /// <summary>Marks the current choices without treating them as new ones.</summary>
    private void ShowSelected()
    {
        // The copy and the final Select restore the whole look, even if marking an item makes its
        // group report a change.
        var selected = m_Selected;
        Mark(m_Portraits, m_PortraitGroup, selected.Avatar);
        Mark(m_Frames, m_FrameGroup, selected.Frame);
        Mark(m_Colours, m_ColourGroup, selected.Theme);
        Select(selected);

        static void Mark(Grid grid, ChoiceGroup group, int id)
        {
            // An id without an item, such as the default portrait, leaves the group unmarked,
            // though the preview still shows it. OfType passes over the tile for connecting an
            // account.
            if (grid.Children.OfType<ProfileSelectableItem>().FirstOrDefault(item => item.m_Id == id) is { } item) group.Select(item);
        }
    }
}
