/*
 * Shows one reached mark and has the server grant its rewards. Setup must run before the popup is
 * used, since it stores the track, the mark and the callback that the claim needs. The claim
 * button starts the Claim routine, whose answer goes to OnClaimResponse; only success leads on to
 * Finish, which calls the callback and closes the popup. A preview goes straight from the button
 * to Finish.
 */
using SkiaSharp;
using Starveil.Content;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using ProgressionType = Starveil.Economy.PopupProgressionHandler.ProgressionType;

namespace Starveil.Economy;

/// <summary>
/// The popup for a mark that the player's wealth or likes have reached: its rewards, and the materials that it unlocks. The server grants the
/// rewards.
/// </summary>
[Popup(PopupManager.PopupType.WEALTH_INCREASE, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupWealthIncreasedHandler : CustomPopupBehaviour
{
    private ProgressionDef.ProgressionData m_ProgressionData = new();
    private ProgressionType m_Type;
    private Action? m_OnClaimed;
    private bool m_IsPreview;

    private bool IsWealth => m_Type == ProgressionType.WEALTH;

    private static PersistentManagers Managers => PersistentManagers.Instance;

    /// <summary>Shows the first mark of wealth without granting anything. For developers.</summary>
    public static void Test() => Managers.m_PopupManager.PushPopup(PopupManager.PopupType.WEALTH_INCREASE, onSetup: popup =>
    {
        var behaviour = popup.GetComponent<PopupWealthIncreasedHandler>()!;
        behaviour.Setup(ProgressionType.WEALTH, GameUtils.GameLogic.GetWealthProgressionRewards()[0], onClaimed: null);
        // Has to come after Setup, which resets the flag to false.
        behaviour.m_IsPreview = true;
    });

    /// <param name="onClaimed">Called when the player has received the rewards.</param>
    public void Setup(ProgressionType type, ProgressionDef.ProgressionData step, Action? onClaimed)
    {
        (m_Type, m_ProgressionData, m_OnClaimed, m_IsPreview) = (type, step, onClaimed, false);
        AudioShortcuts.PlaySoundEffect(IsWealth ? AudioManager.SoundEffectId.WEALTH_INCREASE : AudioManager.SoundEffectId.ACHIEVEMENT);
        m_TextWealthValue.Text = IsWealth ? TextFormatter.FormatWealth(step.m_Amount, withIcon: true) : TextFormatter.FormatLikes(step.m_Amount);
        m_TextSubtitle.Text = IsWealth ? LocalizedTexts.WealthIncreaseName : LocalizedTexts.PopularityIncreaseName;
        // A mark can have a text of its own, such as MENUS/TID_POPULARITY_INCREASE_DESC_500 for
        // 500 likes. Where none is found, the general text is used.
        m_TextSpecialText.Text = Localization.Find($"MENUS/TID_{(IsWealth ? "WEALTH" : "POPULARITY")}_INCREASE_DESC_{step.m_Amount}")
            ?? (IsWealth ? LocalizedTexts.WealthIncreaseDesc : LocalizedTexts.PopularityIncreaseDesc);
        m_ButtonClaim.Text = LocalizedTexts.Claim;
        // The views of the last claim have flown away.
        m_Rewards.DestroyChildren();
        foreach (var item in step.m_Rewards) m_Rewards.Add(new RewardHandler(RewardSize) { IsLit = true }).Setup(item);
        SetupUnlockedMaterials(IsWealth ? FindUnlockedMaterials(step.m_Amount) : []);
        (m_ContainerBackgroundWealth.Active, m_ContainerBackgroundGallery.Active) = (IsWealth, !IsWealth);
        // The mark counts as seen once it is shown, even if the player closes the popup without
        // claiming.
        if (IsWealth) GameUtils.GameLogic.SetLastLuxeIncreaseSeen(step.m_Amount);
        else ExternalImageLoader.SetProfileGalleryImage(GameUtils.GetProfile(), m_ImageBackgroundGallery);
    }

    /// <summary>
    /// Takes the amount of the mark, not the player's present wealth, so a late claim still shows
    /// what this mark unlocks. Missing material data gives an empty list.
    /// </summary>
    private static IReadOnlyList<UnlockedMaterial> FindUnlockedMaterials(int wealth) =>
        GameUtils.DataManager.GetJewelMaterialData()?.FindUnlockedAt(wealth) ?? [];

    private void OnClaimClicked()
    {
        if (m_IsPreview) Finish();
        else Managers.StartRoutine(Claim());
    }

    /// <summary>
    /// The busy button and the blocked input keep a second tap from sending the same claim again.
    /// Both are undone in the finally block, so that after a refused claim the player can try once
    /// more.
    /// </summary>
    private IEnumerator Claim()
    {
        m_ButtonClaim.State = ButtonState.BUSY;
        GameUtils.BlockInput(true);
        try
        {
            // Sends only the track and the amount of the mark; what the player receives comes back
            // with the response.
            yield return PlayerApi.ClaimProgressionReward(IsWealth, m_ProgressionData.m_Amount, OnClaimResponse);
        }
        finally
        {
            m_ButtonClaim.State = ButtonState.ENABLED;
            GameUtils.BlockInput(false);
        }
    }

    private void OnClaimResponse(ResponseCode code, PlayerData.PendingServerEvents? reward, string message)
    {
        // Returning here leaves the popup open with its rewards, and the callback isn't called.
        if (code != ResponseCode.SUCCESS)
        {
            GameUtils.ShowErrorPopup(code, message);
            return;
        }
        var menus = MenusScreenManager.Instance;
        // The flights begin first, so that the counters wait for them.
        menus.HandleFlyingRewards(m_Rewards.GetComponentsInChildren<RewardHandler>());
        // A success without events is accepted: nothing is processed, but the claim still
        // finishes. The home screen is refreshed after this, so that it is set up from the state
        // that the events leave.
        if (reward != null) GameUtils.GameLogic.ProcessServerEventTracked(reward);
        menus.m_HomeScreenController.m_CollectionValueTracker.SetupExclamation();
        menus.m_HomeScreenController.SetupHomeMenusButtons();
        if (IsWealth) menus.m_FullscreenWealthAnimHandler.Play(0);
        Finish();
    }

    private void Finish()
    {
        // For a card of the track this is Reload, which sets up all cards again and so can open
        // the next reward. It is null for the preview.
        m_OnClaimed?.Invoke();
        m_PopupHandler.ClosePopup();
    }
}
