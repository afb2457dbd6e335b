using System.Numerics;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>
/// The featured jewels, which the player can choose, replace, remove and drag into order. Changes are made to a copy, which is sent to the server
/// after every finished change, because the player may close the window at any time.
/// </summary>
public sealed partial class GalleryCreatorManager
{
    private readonly Hold m_Saving = new();

    /// <summary>The jewel that the chosen one will replace; null to add one.</summary>
    private JewelData? m_JewelToReplace;

    private static bool IsOtherEntranceChosen => !string.IsNullOrEmpty(State.m_GalleryId) && State.m_GalleryId != Player.m_AvatarVisuals.m_GalleryId;

    public void SetupFeaturedJewels()
    {
        var jewels = GetFavouritesEditList();
        foreach (var (i, slot) in m_FeaturedJewels.Index())
        {
            if (i < jewels.Count && GameUtils.GameLogic.GetJewelData(jewels[i]) is ({ } rules, { } jewel)
                && GameUtils.DataManager.GetJewelDataDef(jewel.defId) is { } definition)
                slot.Setup(this, definition, jewel, GameLogicManager.GetJewelCurrentValue(rules, jewel), isRemovable: jewels.Count > 1);
            else slot.SetupEmpty(this);
        }
    }

    /// <summary>Opens or closes the list from which the player chooses a jewel for a free slot.</summary>
    internal void ShowChooseJewel(bool show)
    {
        m_JewelToReplace = null;
        if (show)
        {
            m_ChooseJewelHandler.Setup(LocalizedTexts.FeaturedJewelry.ToUpperInvariant(), LocalizedTexts.FeaturedJewelryDesc,
                Player.GetFinishedJewels(forceOneJewel: true, addCollectibles: true), OnFeaturedJewelChosen, GetFavouritesEditList(),
                LocalizedTexts.JewelryAlreadyEquipped);
        }
        m_ChooseJewelHandler.Show(show);
    }

    internal void ShowChooseJewelToReplace(JewelData jewel)
    {
        ShowChooseJewel(true);
        m_JewelToReplace = jewel;
    }

    /// <summary>Shows or hides the jewel that is being dragged.</summary>
    internal void SetDragMode(bool isOn) => m_DraggableJewelSlot.Active = isOn;

    internal void RefreshSlotsVisibility()
    {
        foreach (var slot in m_FeaturedJewels) slot.SetVisible(true);
    }

    /// <summary>Moves the other jewels out of the way of the one that is being dragged.</summary>
    internal void CarryOver(JewelData carried, Vector2 pointer)
    {
        var under = Array.Find(m_FeaturedJewels, slot => slot.CanvasArea.Contains(pointer.X, pointer.Y));
        if (under?.m_JewelData is not { } other || other.IsEqual(carried)) return;
        MoveJewelToAnotherSlot(carried, other);
        RefreshSlotsVisibility();
        under.SetVisible(false);
    }

    /// <summary>Removes a jewel from the gallery; false if it is the last one.</summary>
    internal bool TryRemoveJewel(JewelData jewel)
    {
        if (!State.RemoveJewelFavourite(jewel.GetAssetId())) return false;
        SetupFeaturedJewels();
        SaveChanges();
        return true;
    }

    /// <summary>Sends what has changed; false if there is nothing to send.</summary>
    internal bool SaveChanges()
    {
        // When the current request ends, newer changes are sent as well.
        if (m_Saving.IsHeld) return true;
        if (!HaveFavouritesChanged() && !IsOtherEntranceChosen) return false;
        Managers.StartRoutine(SendChanges());
        return true;
    }

    private IEnumerator SendChanges()
    {
        using var saving = m_Saving.Take(nameof(SendChanges));
        var (player, state) = (Player, State);
        do
        {
            state.m_FavouriteJewels?.RemoveAll(id => player.GetJewelData(id) == null);
            var request = new UpdateGalleryEntranceRequest
            {
                galleryChanged = IsOtherEntranceChosen,
                galleryId = string.IsNullOrEmpty(state.m_GalleryId) ? player.m_AvatarVisuals.m_GalleryId : state.m_GalleryId,
                favouritesChanged = HaveFavouritesChanged(),
                favourites = [.. state.m_FavouriteJewels is { Count: > 0 } chosen ? chosen : player.m_FavouriteJewels],
            };
            var code = ResponseCode.UNDEFINED;
            yield return PlayerApi.UpdateGalleryEntrance(request, (result, _) => code = result);
            // Changes that could not be saved stay in the copy, and are sent with the next one.
            if (code != ResponseCode.SUCCESS || Player != player) yield break;
            Keep(request, player, state);
        } while (HaveFavouritesChanged() || IsOtherEntranceChosen);
    }

    /// <summary>Applies what the server has accepted. Anything that the player has changed since then is still unsaved.</summary>
    private void Keep(UpdateGalleryEntranceRequest saved, PlayerData player, PlayerLocalState state)
    {
        if (saved.favouritesChanged) player.m_FavouriteJewels = saved.favourites!;
        if (saved.galleryChanged) player.HangGallery(saved.galleryId!);
        if (state.m_GalleryId == saved.galleryId) state.m_GalleryId = null;
        // On the next visit, an old copy would undo whatever has happened to the jewels by then.
        if (!IsOpen && !HaveFavouritesChanged()) state.m_FavouriteJewels = null;
        GameUtils.GameLogic.Save();
    }

    /// <summary>Makes the copy to edit, unless there still is one whose changes could not be saved.</summary>
    private void PrepareFavouritesEditCopy()
    {
        var isJustEmptied = m_IsLesson && Managers.m_TutorialManager.InProgress && State.m_FavouriteJewels != null;
        if (!isJustEmptied && !HaveFavouritesChanged()) State.SetFavouriteJewels(Player.m_FavouriteJewels);
    }

    private List<AssetId> GetFavouritesEditList()
    {
        if (State.m_FavouriteJewels == null) PrepareFavouritesEditCopy();
        return State.m_FavouriteJewels!;
    }

    /// <summary>Whether the copy has unsaved changes. An empty copy has none, because every gallery features at least one jewel.</summary>
    private static bool HaveFavouritesChanged() => State.m_FavouriteJewels is { Count: > 0 } chosen
        && !(chosen.Count == Player.m_FavouriteJewels.Count && chosen.Zip(Player.m_FavouriteJewels).All(pair => pair.First == pair.Second));

    private void OnFeaturedJewelChosen(JewelData chosen)
    {
        var (id, replaced) = (chosen.GetAssetId(), m_JewelToReplace?.GetAssetId());
        m_JewelToReplace = null;
        var isChanged = replaced == null ? !State.IsJewelFavourite(id) && State.MakeJewelFavourite(id)
            : State.IsJewelFavourite(id) ? State.SwapJewelFavouritePositions(id, replaced)
            : State.ReplaceJewelFavourite(id, replaced);
        if (!isChanged) return;
        SetupFeaturedJewels();
        SaveChanges();
    }

    private void MoveJewelToAnotherSlot(JewelData dragged, JewelData target)
    {
        var from = Array.FindIndex(m_FeaturedJewels, slot => slot.m_JewelData?.IsEqual(dragged) == true);
        var to = Array.FindIndex(m_FeaturedJewels, slot => slot.m_JewelData?.IsEqual(target) == true);
        if (!State.MoveJewelFavouriteToPosition(dragged.GetAssetId(), to)) return;
        var step = Math.Sign(to - from);
        for (var passed = from; passed != to; passed += step) m_FeaturedJewels[passed].PlayAnim(fromRight: step > 0);
        SetupFeaturedJewels();
    }
}
