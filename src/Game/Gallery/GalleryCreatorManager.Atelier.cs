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

    private const int MostAttempts = 2, SecondsBetweenAttempts = 10;

    private readonly Hold m_Painting = new();
    private Routine? m_Keeping, m_WishFading;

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

    /// <summary>
    /// Offers the picture that was painted before the player was interrupted. Ends when they have kept or discarded it, or have left.
    /// </summary>
    public IEnumerator HandlePendingGalleryCreation()
    {
        ShowWaiting("");
        yield return DecideAboutPicture();
        // If the picture can't be downloaded, the player can wish for another one. The next login offers this one again.
        if (IsWatched) ForgetPendingPicture();
    }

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

    /// <summary>Whether the player sees the picture, or waits for it.</summary>
    private bool IsWatched => IsOpen && m_CurrentScreen is CreatorScreen.WAITING or CreatorScreen.RESULT;

    /// <summary>Whether a picture was finished while the player was away.</summary>
    internal static bool HasUnseenPicture => !string.IsNullOrEmpty(State.m_PendingGalleryGenerationId);

    private void OnCreatePromptClicked()
    {
        if (m_Painting.IsHeld)
        {
            // The player has left the atelier before its last picture was finished.
            ShowWaiting("");
            return;
        }
        if (Player.GetCurrentAITickets() > 0 || HasUnseenPicture)
        {
            // Runs on the managers, so that it continues when the player leaves the section.
            Managers.StartRoutine(GenerateEntrance(m_PromptInput.Text));
            return;
        }
        GameUtils.ShowToast(LocalizedTexts.GalleryTicketRequired);
        OnAITicketsButtonClicked();
    }

    /// <summary>Lets the player do something else while the server is busy.</summary>
    private void Leave()
    {
        if (m_CurrentScreen == CreatorScreen.WAITING) GameUtils.ShowToast(GalleryTexts.PaintedMeanwhile);
        SetScreen(CreatorScreen.HOME);
    }

    private IEnumerator GenerateEntrance(string wish)
    {
        using (m_Painting.Take(nameof(GenerateEntrance)))
        {
            try
            {
                ShowWaiting(HasUnseenPicture ? "" : wish);
                // A new picture would replace one that the server has not kept yet, or that the player has not seen.
                yield return Wait.Until(() => m_Keeping is not { IsDone: false });
                yield return HasUnseenPicture ? DecideAboutPicture() : PaintAndDecide(wish);
            }
            finally
            {
                // Whatever has gone wrong, the player must not be stuck on the waiting screen.
                if (IsWatched) SetScreen(CreatorScreen.ENTRANCE_AI);
            }
        }
        // Offers the picture to a player who has left before it was finished.
        Menus?.RepeatHomeSequence();
    }

    private IEnumerator PaintAndDecide(string wish)
    {
        TrackingService.TrackGalleryAiCreate();
        var (code, picture, message, player) = (ResponseCode.UNDEFINED, (PlayerApi.GenerateImageResponse?)null, "", Player.id);
        // Until the player has decided, the same words return the same picture at no extra cost. So the request can be repeated if its response was
        // lost: twice while the player waits, and as often as necessary if they have left.
        for (var attempt = 1; !IsDestroyed; attempt++)
        {
            yield return PlayerApi.GenerateGalleryImage(wish, (result, reply, text) => (code, picture, message) = (result, reply, text));
            if (code != ResponseCode.CONNECTION_ERROR || attempt >= MostAttempts && IsWatched) break;
            if (attempt < MostAttempts) continue;
            var next = Managers.World.Clock.RealTime + SecondsBetweenAttempts * attempt;
            yield return Wait.Until(() => IsWatched || IsDestroyed || Managers.World.Clock.RealTime > next);
        }
        if (IsDestroyed)
        {
            // A login has rebuilt the menus. It brings the picture, too, unless that was finished later.
            yield return Wait.Until(() => !Managers.m_Reloading);
            if (picture == null || Player.id != player || State.m_PendingGalleryGenerationId == picture.generationId) yield break;
        }
        if (code != ResponseCode.SUCCESS || picture == null)
        {
            Log.Error($"Error generating image: {message}");
            GameUtils.ShowErrorPopup(code, message);
            yield break;
        }
        PayForPicture(picture);
        if (IsWatched) yield return DecideAboutPicture();
    }

    /// <summary>
    /// Applies what the server has done: it has taken the ticket and granted the reward. From now on it also offers the picture at every login.
    /// </summary>
    private static void PayForPicture(PlayerApi.GenerateImageResponse picture)
    {
        (State.m_PendingGalleryUrl, State.m_PendingGalleryGenerationId) = (picture.imageUrl, picture.generationId);
        // The server takes no second ticket for a picture whose first response was lost. It may not know of tickets that the player got meanwhile.
        var tickets = Player.GetCurrentAITickets();
        GameUtils.GameLogic.AddCurrency(Global.CURRENCY_TYPE.AI_TICKETS, Math.Max((picture.aiTickets ?? tickets - 1) - tickets, -1));
        if (picture.serverEvent is { } reward) GameUtils.GameLogic.ProcessServerEventTracked(reward);
        GameUtils.GameLogic.Save();
        TrackingService.SendGameTracking(GameTrackingRequest.GalleryCreationStarted());
    }

    /// <summary>
    /// Downloads a painted picture and lets the player keep or discard it. If they do neither, it is offered again next time. Ends at once if they
    /// leave.
    /// </summary>
    private IEnumerator DecideAboutPicture()
    {
        var (url, generationId) = (State.m_PendingGalleryUrl, State.m_PendingGalleryGenerationId ?? "");
        var (picture, isThere) = ((ImagePicture?)null, string.IsNullOrEmpty(url));
        if (!isThere) ExternalImageLoader.DownloadImage(url!, result => (picture, isThere) = (result, true));
        yield return Wait.Until(() => isThere || !IsWatched);
        if (!IsWatched) yield break;
        if (picture == null)
        {
            GameUtils.ShowErrorPopup(ResponseCode.CONNECTION_ERROR, LocalizedTexts.ConnectionError);
            yield break;
        }

        var (decision, isKept) = (Decision.KEEP, false);
        while (decision == Decision.KEEP && !isKept && IsWatched)
        {
            yield return ShowResult(picture, choice => decision = choice);
            if (decision != Decision.KEEP) break;
            // Runs on the managers, so that it continues when the player leaves.
            m_Keeping = Managers.StartRoutine(KeepPicture(picture, generationId, () => isKept = true));
            yield return Wait.Until(() => m_Keeping.IsDone || !IsWatched);
        }
        if (decision == Decision.KEEP)
        {
            if (isKept && IsWatched) yield return HangNewEntrance();
            yield break;
        }
        if (decision == Decision.DISCARD) DiscardPicture(generationId);
        m_ImageResult.Picture = null;
        picture.Dispose();
    }

    /// <summary>Asks the server to keep the picture. If that fails, the picture is offered again.</summary>
    private IEnumerator KeepPicture(ImagePicture picture, string generationId, Action onKept)
    {
        (m_ButtonResultSave.State, m_ButtonResultBack.State) = (ButtonState.BUSY, ButtonState.DISABLED);
        (m_ContainerSaveConfirmation.Active, m_ButtonLeave.Active) = (false, true);
        var url = State.m_PendingGalleryUrl;
        ForgetPendingPicture();
        return PlayerApi.ResolveGalleryImage(m_SelectedGallerySlot, generationId, accept: true, (code, _, message) =>
        {
            if (code != ResponseCode.SUCCESS)
            {
                (State.m_PendingGalleryUrl, State.m_PendingGalleryGenerationId) = (url, generationId);
                GameUtils.ShowErrorPopup(code, message);
                return;
            }
            // An earlier choice that could not be saved would replace the picture.
            State.m_GalleryId = null;
            GameUtils.GameLogic.Save();
            ExternalImageLoader.SaveGallery(Player.m_AvatarVisuals.m_GalleryId!, picture);
            if (IsOpen) ShowEntrance(m_ImageEntrance);
            onKept();
        });
    }

    /// <summary>Discards the picture, even if the request fails.</summary>
    private void DiscardPicture(string generationId)
    {
        ForgetPendingPicture();
        GameUtils.GameLogic.Save();
        Managers.StartRoutine(PlayerApi.ResolveGalleryImage(m_SelectedGallerySlot, generationId, accept: false, callback: null));
    }

    private static void ForgetPendingPicture() => (State.m_PendingGalleryUrl, State.m_PendingGalleryGenerationId) = ("", "");

    /// <summary>Celebrates the new entrance, and then shows it to the player as visitors see it.</summary>
    private IEnumerator HangNewEntrance()
    {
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
        m_ButtonResultSave.State = m_ButtonResultBack.State = ButtonState.ENABLED;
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
