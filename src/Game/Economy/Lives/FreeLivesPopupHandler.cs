/*
 * Lets the player claim stored lives one by one. Setup chooses between the grid of lives, advice
 * to join a team, and advice to ask the team. A tap goes to TryAddLive, which claims the life in
 * the rules before Collect plays the flight, so stopping the animation does not undo the claim.
 */
using Starveil.App;
using Starveil.Menus;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Economy;

/// <summary>The lives that team mates have given: each flies to the counter when the player takes it.</summary>
[Popup(PopupType.FREE_LIVES, PopupMemoryMode.MENU_ONLY)]
public sealed partial class FreeLivesPopupHandler : CustomPopupBehaviour
{
    private const int MostStoredLives = 10;

    private static GameLogicManager Rules => GameUtils.GameLogic;
    private static PlayerData Player => GameUtils.PlayerData;

    /// <summary>Whether the popup belongs to a level that has just ended, whose board is still behind it.</summary>
    private static bool IsInLevel => GameMenusManager.Instance is { IsInGameplay: true };

    protected internal override void Setup()
    {
        // Flights that were still running when the popup was last closed count as arrived.
        StopRoutines();
        // In a level, the popup must be left through ClosePopup, which leads on to the popup of
        // the lost level.
        m_PopupHandler.m_BackgroundClosesPopup = !IsInLevel;
        if (Player.m_StoredTries.Count > 0) ShowLives();
        else if (string.IsNullOrEmpty(Player.m_CurrentTeamId))
            ShowAdvice("MARIBEL", LivesTexts.TeamsShare, LivesTexts.JoinTeam, LocalizedTexts.Join, showsTotal: false);
        else ShowAdvice("ONDINE_THINKING", LivesTexts.NoneWaiting, LivesTexts.AskTeam, LocalizedTexts.Request, showsTotal: true);
    }

    private void ShowLives()
    {
        var profiles = GameUtils.DataManager.GetLoadedTeamMemberProfiles();
        // The key identifies the life and the value its giver. Without a loaded profile, the slot
        // falls back to a general name for a teammate.
        var stored = Player.m_StoredTries.ToList();
        foreach (var (i, slot) in m_Slots.Index())
        {
            slot.Active = i < stored.Count;
            if (slot.Active) slot.Setup(profiles?.GetValueOrDefault(stored[i].Value), stored[i].Key);
        }
        UpdateButtonsInteractability();
        ShowPanels(hasLives: true, showsTotal: true);
    }

    private void TryAddLive(FreeLifeSlotHandler slot)
    {
        if (!slot.IsClickable) return;
        if (!Rules.ClaimStoredLives(slot.m_Id))
        {
            GameUtils.ShowToast(LocalizedTexts.CannotClaimFreeLive);
            return;
        }
        // Must be set before the buttons are updated, or the slot could be tapped again while its
        // life is flying.
        slot.IsTaken = true;
        UpdateButtonsInteractability();
        ShowTotal();
        StartRoutine(Collect(slot));
    }

    private IEnumerator Collect(FreeLifeSlotHandler slot)
    {
        // One icon carries the whole amount, so it counts as the last one, and the receiver gets
        // just m_OnLastCurrencyReachedAction, with 1.
        using (m_LivesTracker.Expect(1)) yield return m_Flights.SpawnCurrencyToVisor(1, 1, slot.m_CurrencySpawner, m_LivesTracker.m_Receiver);
        yield return slot.FadeOut();
    }

    private void UpdateButtonsInteractability()
    {
        // Covers all slots, because one claim can change whether the rules allow another.
        foreach (var slot in m_Slots) slot.IsClickable = !slot.IsTaken && Rules.CanClaimStoredLives();
    }

    /// <summary>
    /// Serves both advice cases, joining a team and asking it for lives.
    /// </summary>
    private void NavigateToTeamSection()
    {
        m_PopupHandler.ClosePopup();
        MenusScreenManager.Instance.SetSection(MenusScreenManager.MenuSection.CLUBS);
    }

    private void ClosePopup()
    {
        if (IsInLevel) PersistentManagers.Instance.m_PopupManager.PopAndPushPopup(PopupType.LEVEL_FAILED);
        else m_PopupHandler.ClosePopup();
    }
}
