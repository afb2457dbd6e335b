using Starveil.Economy;

namespace Starveil.Menus;

/// <summary>What happens when the player arrives at home: what they have won flies in, followed by everything else that waits for them.</summary>
public sealed partial class MenusScreenManager
{
    private const float SecondsOfWealth = 0.8f;

    // Held until the winnings of the last level fly in. Meanwhile, the counters leave them out.
    private IDisposable? m_DiamondToCome, m_CoinsToCome, m_WealthToCome;

    // Whether the arrival is over, so that later visits to home are not part of it.
    private bool m_SceneShowDone;

    private static bool WasEndlessLoop => GameUtils.GameLogic.m_LastGameStats is { m_IsEndlessLoop: true };

    /// <summary>The gifts that each account gets only once.</summary>
    public OneTimeRewardsController m_OneTimeRewardsController { get; } = new();

    /// <summary>Called when the menus appear, for the first time or after a level. Ends when the player can do what they like.</summary>
    public IEnumerator OnShowScene()
    {
        m_TutorialStopUsed = m_SceneShowDone = false;
        m_MainPanel.Interactable = false;
        Routine? entry = null;
        try
        {
            UpdatePlayButtonInfo();
            m_HomeScreenController.SetupButtons();
            HandleCurrenciesBeforeHomeShown();
            m_CurrentSection = MenuSection.HOME;
            TurnJewelToFront();
            SetupOptionsExclamation();
            yield return m_ShowAnimation;
            // If a popup leads the player into a level meanwhile, this ends together with the menus.
            entry = StartRoutine(HomeEntryRoutine(fromGameplay: true));
            yield return entry;
            m_SceneShowDone = true;
            m_SectionsPreparation?.Stop();
            if (Owner.IsActive) m_SectionsPreparation = StartRoutine(PrepareSections());
        }
        finally
        {
            entry?.Stop();
            // However the arrival ends, the counters must show what the player has.
            ExpectNothing();
            m_MainPanel.Interactable = true;
        }
    }

    /// <summary>Called when home has been opened.</summary>
    /// <param name="resetJewel">Turns the jewel back to the front.</param>
    /// <param name="runEntry">Shows everything that waits for the player.</param>
    public void OnHomeEnter(bool resetJewel, bool runEntry)
    {
        if (resetJewel) TurnJewelToFront();
        if (runEntry) StartRoutine(HomeEntryRoutine(fromGameplay: false));
    }

    private void TurnJewelToFront()
    {
        if (m_ViewerController.GetActiveJewel() is not { } jewel) return;
        if (CraftingPopup == null) jewel.SetDefaultRotation(instant: true);
        jewel.m_Rotator.SetIdleMode();
    }

    private IEnumerator HomeEntryRoutine(bool fromGameplay)
    {
        // In the background, so that the player does not wait for the server.
        Managers.StartRoutine(Managers.m_PurchaseManager.TryToTriggerPendingClientPurchases());
        yield return CheckOneTimeRewards();
        yield return HomePopupSequence(fromGameplay);
    }

    private IEnumerator CheckOneTimeRewards()
    {
        if (m_HomeSequence.IsHeld) yield break;
        using var running = m_HomeSequence.Take(nameof(CheckOneTimeRewards));
        yield return m_OneTimeRewardsController.HandleOneTimeRewards();
    }

    /// <summary>
    /// Makes the counters leave out the winnings of the last level, which the rules have already granted. This has to start before the menus are
    /// visible.
    /// </summary>
    private void HandleCurrenciesBeforeHomeShown()
    {
        ExpectNothing();
        var local = GameUtils.PlayerLocalState;
        if (!local.m_WonLastGame) return;
        var (coins, wealth) = (local.m_CoinsLastGame, local.m_WealthLastGame);
        var home = m_HomeScreenController;
        if (!WasEndlessLoop) m_DiamondToCome = home.m_DiamondTracker.Expect(1);
        if (coins > 0) m_CoinsToCome = home.m_GoldTracker.Expect(coins);
        if (wealth <= 0) return;
        m_WealthToCome = home.m_CollectionValueTracker.Expect(wealth);
        home.m_CollectionValueTracker.SetValue(GameUtils.PlayerData.GetTotalWealth() - wealth, animate: false);
    }

    private void ExpectNothing()
    {
        m_DiamondToCome?.Dispose();
        m_CoinsToCome?.Dispose();
        m_WealthToCome?.Dispose();
    }

    private IEnumerator HandleCurrenciesAfterHomeShown(bool wonLastGame, int coins, int wealth, int customizationCurrency)
    {
        if (!wonLastGame) yield break;
        var home = m_HomeScreenController;
        m_DiamondToCome?.Dispose();     // From here on, the flight itself keeps its amount out of the counter.
        if (!WasEndlessLoop) yield return home.WinDiamond();
        m_CoinsToCome?.Dispose();
        if (coins > 0) yield return home.WinCoins(coins);
        if (customizationCurrency > 0) yield return home.WinCustomizationCurrency(customizationCurrency);
        if (wealth <= 0) yield break;
        m_FullscreenWealthAnimHandler.Play(wealth);
        m_WealthToCome?.Dispose();      // Now the counter runs up to the new wealth by itself.
        yield return Wait.Seconds(SecondsOfWealth);
    }
}
