using Starveil.Analytics;
using Starveil.Content;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Social;
using Starveil.Ui;
using static Starveil.Gallery.GalleryCreatorButtonHandler;

namespace Starveil.Gallery;

/// <summary>
/// The atelier, which paints an entrance from the player's own words, for one ticket. The server keeps the picture until the player has kept or
/// discarded it, so if anything goes wrong before that, it is offered again.
/// </summary>
public sealed partial class GalleryCreatorManager
{
    private const string HasCreatedKey = "HasCreatedGallery";

    // This many fit next to each other.
    private const int UsualSlots = 4;

    private readonly Hold m_Painting = new();
    private Routine? m_WishFading;

    /// <summary>The slot of the current entrance, or the one for the new picture.</summary>
    private int m_SelectedGallerySlot;

    private enum Decision { NONE, KEEP, DISCARD }

    /// <summary>Lets the player describe a new entrance, or choose another of their pictures.</summary>
    public void SetupEntrance()
    {
        SetScreen(CreatorScreen.ENTRANCE_AI);
        m_ButtonGenerate.Text = Texts.Fill(LocalizedTexts.ButtonPrompt, TextFormatter.FormatAiTickets(1, withIcon: true));
        m_PromptInput.Text = "";
        OnPromptChanged("");

        var current = string.IsNullOrEmpty(State.m_GalleryId) ? Player.m_AvatarVisuals.m_GalleryId : State.m_GalleryId;
        m_SelectedGallerySlot = Math.Max(Player.m_GallerySlots.IndexOf(current), 0);
        m_ContainerPromptGallerySlots.Active = Player.m_GallerySlots.Count > 1;
        FillSlots(m_AIGallerySlots, CreatorButtonMode.CHOOSE_GALLERY, Math.Max(Player.m_GallerySlots.Count, UsualSlots));
        m_ScrollRectAIGallerySlots.Offset = default;
    }

    /// <summary>Offers the picture that was painted before the player was interrupted. Ends when they have kept or discarded it.</summary>
    public IEnumerator HandlePendingGalleryCreation() => DecideAbout(State.m_PendingGalleryUrl, State.m_PendingGalleryGenerationId);

    /// <summary>Puts another of the player's pictures at the entrance.</summary>
    internal void OnAiButtonClicked(int slot)
    {
        if (!GameUtils.GameLogic.SetAIGeneratedGalleryVisuals(slot))
        {
            GameUtils.ShowToast(LocalizedTexts.CreateAiGalleryFirst);
            return;
        }
        m_SelectedGallerySlot = slot;
        Select(m_AIGallerySlots, slot);
        ShowEntrance(m_ImageEntrance);
        SaveChanges();
    }

    /// <summary>Selects the slot for the new picture.</summary>
    internal void OnGalleryToReplaceChosen(int slot)
    {
        m_SelectedGallerySlot = slot;
        Select(m_GallerySlotsSaveConfirmation, slot);
    }

    private void OnPromptChanged(string text) =>
        m_ButtonGenerate.State = string.IsNullOrWhiteSpace(text) ? ButtonState.DISABLED : ButtonState.ENABLED;

    private static void OnAITicketsButtonClicked()
    {
        if (!Managers.m_TutorialManager.InProgress) ShopPopupHandler.Open(PopupManager.PopupType.SHOP_AI_TICKETS, "shop_ateliers");
    }

    private void OnCreatePromptClicked()
    {
        if (Player.GetCurrentAITickets() > 0)
        {
            // Runs on the managers, so that it continues when the player leaves the section.
            Managers.StartRoutine(GenerateEntrance(m_PromptInput.Text));
            return;
        }
        GameUtils.ShowToast(LocalizedTexts.GalleryTicketRequired);
        OnAITicketsButtonClicked();
    }

    private IEnumerator GenerateEntrance(string wish)
    {
        if (m_Painting.IsHeld) yield break;
        using var painting = m_Painting.Take(nameof(GenerateEntrance));
        try
        {
            yield return PaintAndDecide(wish);
        }
        finally
        {
            // Whatever has gone wrong, the player must not be stuck on the waiting screen.
            if (IsOpen && m_CurrentScreen != CreatorScreen.HOME) SetScreen(CreatorScreen.ENTRANCE_AI);
        }
    }

    private IEnumerator PaintAndDecide(string wish)
    {
        TrackingService.TrackGalleryAiCreate();
        ShowWaiting(wish);
        var (code, picture, message) = (ResponseCode.UNDEFINED, (PlayerApi.GenerateImageResponse?)null, "");
        using (Managers.World.Input.SoftBlock.Take(nameof(GenerateEntrance)))
        {
            // Until the player has decided, the same words return the same picture at no extra cost. So the request can be repeated if its response
            // was lost.
            for (var attempt = 0; attempt < 2 && code is ResponseCode.UNDEFINED or ResponseCode.CONNECTION_ERROR; attempt++)
                yield return PlayerApi.GenerateGalleryImage(wish, (result, reply, text) => (code, picture, message) = (result, reply, text));
        }
        if (code != ResponseCode.SUCCESS || picture == null)
        {
            Log.Error($"Error generating image: {message}");
            GameUtils.ShowErrorPopup(code, message);
            yield break;
        }
        PayForPicture(picture);
        yield return DecideAbout(picture.imageUrl, picture.generationId);
    }

    /// <summary>
    /// Applies what the server has done: it has taken the ticket and granted the reward. From now on it also offers the picture at every login.
    /// </summary>
    private static void PayForPicture(PlayerApi.GenerateImageResponse picture)
    {
        (State.m_PendingGalleryUrl, State.m_PendingGalleryGenerationId) = (picture.imageUrl, picture.generationId);
        // The server takes no second ticket for a picture whose first response was lost.
        var tickets = Player.GetCurrentAITickets();
        GameUtils.GameLogic.AddCurrency(Global.CURRENCY_TYPE.AI_TICKETS, (picture.aiTickets ?? tickets - 1) - tickets);
        if (picture.serverEvent is { } reward) GameUtils.GameLogic.ProcessServerEventTracked(reward);
        GameUtils.GameLogic.Save();
        TrackingService.SendGameTracking(GameTrackingRequest.GalleryCreationStarted());
    }

    /// <summary>Downloads a painted picture and lets the player keep or discard it. If they do neither, it is offered again next time.</summary>
    private IEnumerator DecideAbout(string? url, string? generationId)
    {
        // A picture that was painted just now is on the waiting screen already.
        if (m_CurrentScreen != CreatorScreen.WAITING) ShowWaiting("");
        ImagePicture? picture = null;
        using (Managers.World.Input.SoftBlock.Take(nameof(DecideAbout)))
        {
            var isThere = string.IsNullOrEmpty(url);
            if (!isThere)
            {
                ExternalImageLoader.DownloadImage(url!, result => (picture, isThere) = (result, true));
                yield return Wait.Until(() => isThere);
            }
        }
        if (picture == null)
        {
            GameUtils.ShowErrorPopup(ResponseCode.CONNECTION_ERROR, LocalizedTexts.ConnectionError);
            yield break;
        }

        var decision = Decision.NONE;
        for (var isSettled = false; !isSettled;)
        {
            yield return ShowResult(picture, choice => decision = choice);
            if (decision == Decision.NONE) break;
            yield return Settle(generationId ?? "", decision == Decision.KEEP, done => isSettled = done);
        }
        if (decision == Decision.KEEP)
        {
            ExternalImageLoader.SaveGallery(Player.m_AvatarVisuals.m_GalleryId!, picture);
            yield return HangNewEntrance();
            yield break;
        }
        m_ImageResult.Picture = null;
        picture.Dispose();
    }

    /// <summary>
    /// Tells the server whether the player keeps the picture. Discarding it always works, even if the request fails; a picture is only kept when the
    /// server has confirmed it.
    /// </summary>
    private IEnumerator Settle(string generationId, bool accept, Action<bool> isSettled)
    {
        using var block = Managers.World.Input.SoftBlock.Take(nameof(Settle));
        m_ButtonResultSave.State = m_ButtonResultAccept.State = ButtonState.BUSY;
        var (code, message) = (ResponseCode.UNDEFINED, "");
        yield return PlayerApi.ResolveGalleryImage(m_SelectedGallerySlot, generationId, accept,
            (result, _, text) => (code, message) = (result, text));
        if (accept && code != ResponseCode.SUCCESS)
        {
            GameUtils.ShowErrorPopup(code, message);
            yield break;
        }
        (State.m_PendingGalleryUrl, State.m_PendingGalleryGenerationId) = ("", "");
        GameUtils.GameLogic.Save();
        isSettled(true);
    }

    /// <summary>Celebrates the new entrance, and then shows it to the player as visitors see it.</summary>
    private IEnumerator HangNewEntrance()
    {
        State.m_GalleryId = null;
        if (!IsOpen) yield break;
        Present();
        var reward = GameUtils.GameLogic.GetPurchaseDef(Global.GENERATE_GALLERY_REWARD_ID)?.m_Items?
            .Find(item => item.m_ItemType == Global.ITEM_TYPE.CURRENCY && item.m_ItemId == (int)Global.CURRENCY_TYPE.WEALTH);
        var celebration = Menus.m_FullscreenWealthAnimHandler;
        celebration.Play(reward?.m_Amount ?? 0);
        yield return Wait.Until(() => celebration is { Active: false } or { IsDestroyed: true });
        yield return PlayOwnGalleryCutscene();
    }

    /// <summary>Shows the new picture until the player has decided, or has left the section.</summary>
    private IEnumerator ShowResult(IPicture picture, Action<Decision> onDecided)
    {
        var decision = Decision.NONE;
        SetScreen(CreatorScreen.RESULT);
        m_ImageResult.Picture = picture;
        m_ContainerSaveConfirmation.Active = false;
        m_ButtonResultSave.State = m_ButtonResultAccept.State = ButtonState.ENABLED;
        var free = Player.m_GallerySlots.FindIndex(string.IsNullOrEmpty);
        m_SelectedGallerySlot = Math.Max(free, 0);
        m_ButtonResultSave.OnClick = free >= 0 ? Keep : ShowSaveConfirmationScreen;
        m_ButtonResultAccept.OnClick = Keep;
        m_ButtonResultBack.OnClick = () => GameUtils.ShowConfirmationPopup(LocalizedTexts.AlertTitle, LocalizedTexts.DiscardWarning, Discard,
            onCancel: null, showConfirm: true, showCancel: false, confirmText: GalleryTexts.Discard);

        m_ContainerOndine.Active = Managers.Preferences.GetInt(HasCreatedKey) == 0 && free >= 0;
        Managers.Preferences.Set(HasCreatedKey, 1);
        m_Ondine.Setup(MadeUpFriends.CreateOndine());
        yield return Wait.Until(() => decision != Decision.NONE || !IsOpen);
        onDecided(decision);

        void Keep() => Decide(Decision.KEEP);
        void Discard() => Decide(Decision.DISCARD);

        void Decide(Decision choice)
        {
            if (decision != Decision.NONE) return;
            decision = choice;
            TrackingService.SendGameTracking(GameTrackingRequest.GalleryCreationFinished(saved: choice == Decision.KEEP));
        }
    }

    /// <summary>Lets the player choose which picture the new one replaces, because no slot is free.</summary>
    private void ShowSaveConfirmationScreen()
    {
        m_ContainerSaveConfirmation.Active = true;
        m_ShowSaveConfirmationAnimation.Rewind();
        m_ShowSaveConfirmationAnimation.Play();
        FillSlots(m_GallerySlotsSaveConfirmation, CreatorButtonMode.SAVE_RESULT, Player.m_GallerySlots.Count);
        m_ScrollRectGallerySlotsSaveConfirmation.Offset = default;
    }

    /// <summary>Shows the pictures in the player's slots. Slots that they have not won yet are locked.</summary>
    private void FillSlots(Row row, CreatorButtonMode mode, int count)
    {
        while (row.Children.Count < count) row.Add(new GalleryCreatorButtonHandler { Width = SlotWidth, Height = SlotHeight });
        var slots = Player.m_GallerySlots;
        foreach (var (i, button) in row.Children.Cast<GalleryCreatorButtonHandler>().Index())
        {
            button.Active = i < count;
            if (i >= slots.Count) button.SetupLocked();
            else if (slots[i] is not { Length: > 0 } gallery) button.SetupEmpty(this, i, mode);
            else if (mode == CreatorButtonMode.SAVE_RESULT)
                button.SetupConfirmSave(this, i, i == m_SelectedGallerySlot, image => ShowPicture(gallery, image));
            else if (Profile.AvatarVisuals.IsPremadeGallery(gallery, out var premade))
                button.SetupPredefined(this, i, FindPremadeGallery(premade, isSmall: true), i == m_SelectedGallerySlot, isFirstEntrance: false);
            else button.SetupAI(this, i, i == m_SelectedGallerySlot, image => ExternalImageLoader.SetGalleryImage(gallery, image));
        }
    }

    private void ShowPicture(string gallery, PictureElement image)
    {
        if (Profile.AvatarVisuals.IsPremadeGallery(gallery, out var premade)) FindPremadeGallery(premade, isSmall: true).ShowIn(image);
        else ExternalImageLoader.SetGalleryImage(gallery, image);
    }

    private static void Select(Row row, int slot)
    {
        foreach (var button in row.Children.Cast<GalleryCreatorButtonHandler>()) button.SetSelected(button.m_Index == slot && !button.IsLocked);
    }

    /// <summary>Shows the canvas that is being painted. The words of the wish vanish letter by letter, as if they went into the picture.</summary>
    private void ShowWaiting(string wish)
    {
        if (!IsOpen) return;
        SetScreen(CreatorScreen.WAITING);
        m_TextWish.Text = wish.Length > 0 ? $"“{Markup.Escape(wish)}”" : "";
        m_WishFading?.Stop();
        m_WishFading = StartRoutine(Fade());

        IEnumerator Fade()
        {
            yield return m_WishFader.FadeOff();
            m_TextWish.Text = "";
        }
    }
}
