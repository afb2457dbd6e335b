/*
 * Keeps two looks, the saved one and the one being tried out, and works from the difference
 * between them. Setup sets both to the current look, builds the choices and marks the chosen ones.
 * Each choice passes through Select, which redraws the preview and updates the save button.
 * HasChanges decides both whether saving is possible and whether closing leads to a question, so
 * each way of saving has to leave the two looks equal and the name field empty.
 */
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Social;

/// <summary>Edits the portrait, frame and colours of the player's profile, and the name, which can be chosen only once.</summary>
[Popup(PopupType.PROFILE_EDIT, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupProfileEditHandler : CustomPopupBehaviour
{
    /// <summary>The saved look of the profile, and the look that it would have after saving.</summary>
    private Look m_Saved, m_Selected;

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static PopupManager Popups => Managers.m_PopupManager;

    private bool HasNameTyped => m_EditPlayerName.Active && m_InputField.Text.Length > 0;

    public static void Open() => Popups.PushPopup(PopupType.PROFILE_EDIT);

    protected internal override void Setup()
    {
        m_SaveButton.Text = LocalizedTexts.Save;
        m_Paper.Title = SocialTexts.YourProfile;
        (m_PortraitTab.Text, m_FrameTab.Text, m_ColourTab.Text) = (LocalizedTexts.Avatar, LocalizedTexts.Frame, SocialTexts.Colours);
        (m_InputField.Text, m_InputField.Placeholder) = ("", LocalizedTexts.TypeName);
        m_AlertMessage.Setup();
        var profile = GameUtils.GetProfile();
        var visuals = profile.visuals!;
        m_PlayerName.Text = TextFormatter.FormatProfileName(profile, useNamelessText: true);
        // The pencil button and the name field appear only while the player has no name.
        m_ChangeNameButton.Active = m_EditPlayerName.Active = string.IsNullOrEmpty(GameUtils.PlayerData.m_Username);
        // Includes a frame that a season has lent, for as long as it can be used.
        m_Saved = m_Selected = new Look(visuals.GetAvatarId(), visuals.GetFrameId(), visuals.GetThemeId());
        // Has to come before ShowSelected, which searches the new items for those to mark.
        BuildInventory();
        m_Tabs.Select(m_PortraitTab);
        // Reaches RefreshSaveButton through Select and ShowPreview. The looks are equal and the
        // field is empty, so the save button starts disabled.
        ShowSelected();
    }

    /// <summary>
    /// Also runs after SaveAndClose, but by then SaveChanges has removed all differences and no
    /// question appears.
    /// </summary>
    protected internal override void OnAfterClose()
    {
        if (HasChanges())
            GameUtils.ShowConfirmationPopup(LocalizedTexts.QuitEditing, LocalizedTexts.SaveChangesBeforeQuitting, SaveAfterClose, onCancel: null,
                showConfirm: true, showCancel: false, LocalizedTexts.Save);
    }

    /// <summary>
    /// Subscribed only while enabled, so a popup that is not in use does not rebuild its choices.
    /// </summary>
    protected override void OnEnabled() => GameUtils.PlayerData.OnVisualElementAdded += OnVisualElementAdded;

    protected override void OnDisabled()
    {
        // The player may already be gone when the game closes.
        if (GameUtils.PlayerData is { } player) player.OnVisualElementAdded -= OnVisualElementAdded;
    }

    private bool HasChanges() => m_Selected != m_Saved || HasNameTyped;

    private void OnVisualElementAdded(PlayerData.VisualElement element)
    {
        // Everything is rebuilt, because a new element can turn a locked item into an owned one
        // and so change its place. ShowSelected then marks the look being tried out, so unsaved
        // choices are kept.
        BuildInventory();
        ShowSelected();
    }

    private void Select(Look look)
    {
        m_Selected = look;
        ShowPreview();
    }

    private void ShowPreview()
    {
        m_Theme.Setup(m_Selected.Theme);
        // The ink belongs to the theme, so it is read after the theme has been set up.
        m_PlayerName.Color = m_Theme.Ink;
        Show(m_Avatar);
        m_Avatar.SetFrame(GameUtils.DataManager.GetFrameData(m_Selected.Frame));
        foreach (var frame in m_Frames.Children.OfType<SelectableFrame>())
        {
            // Each frame on offer is shown around the chosen portrait, so a new portrait has to
            // reach all of them. The frame itself comes from the item's own id.
            Show(frame.m_View);
            frame.m_View.SetFrame(GameUtils.DataManager.GetFrameData(frame.m_Id));
        }
        RefreshSaveButton();

        void Show(AvatarView view)
        {
            var (player, visuals) = (GameUtils.PlayerData, GameUtils.PlayerData.m_AvatarVisuals);
            if (m_Selected.Avatar == UploadedPicture) view.SetUrlImage(player.id, visuals.m_ImageUrlUpdateTime, visuals.m_ImageUrl ?? "");
            else view.SetAvatar(GameUtils.DataManager.GetAvatarData(m_Selected.Avatar));
        }
    }

    private void RefreshSaveButton() => m_SaveButton.State = HasChanges() ? ButtonState.ENABLED : ButtonState.DISABLED;

    private void OnSaveButtonClicked()
    {
        // Without a typed name the look is saved at once. With one, the default portrait is
        // refused first, and otherwise the look waits until the server has accepted the name.
        if (!HasNameTyped) SaveAndClose();
        else if (m_Selected.Avatar == DefaultPortrait) GameUtils.ShowToast(LocalizedTexts.PleaseSelectAnAvatar);
        else RequestNameChange(m_InputField.Text.ToUpperInvariant(), m_AlertMessage);
    }

    private void SaveAndClose()
    {
        // Saving comes before closing, or OnAfterClose would still find changes and ask about
        // them.
        SaveChanges();
        m_PopupHandler.ClosePopup();
    }

    private void SaveChanges()
    {
        // Emptied before the early return, so a typed name no longer counts even if the look is
        // unchanged.
        m_InputField.Text = "";
        if (m_Selected == m_Saved) return;
        if (!GameUtils.GameLogic.SetAvatarVisuals(m_Selected.Avatar, m_Selected.Frame, m_Selected.Theme))
        {
            // A frame that a season had lent may be gone by now.
            GameUtils.ShowToast(LocalizedTexts.FailSaveChanges);
            // After a refusal the tried look is dropped. The line below then changes nothing, and
            // closing does not ask about the refused look.
            m_Selected = m_Saved;
        }
        m_Saved = m_Selected;
    }

    /// <summary>
    /// As a record struct it compares by value, which HasChanges and SaveChanges rely on.
    /// </summary>
    private readonly record struct Look(int Avatar, int Frame, int Theme);
}
