using System.Numerics;
using Starveil.App;
using Starveil.Economy;
using Starveil.Events;
using Starveil.Home;
using Starveil.Ui;
using static Starveil.Economy.AnimatedCoinsController;
using Currency = Starveil.Rules.Global.CURRENCY_TYPE;
using FlyingCurrencies = System.Collections.Generic.IReadOnlyDictionary<
    Starveil.Rules.Global.CURRENCY_TYPE, Starveil.Home.HomeScreenController.FlyingCurrencyData>;
using Item = Starveil.Rules.PurchaseDef.Item;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Menus;

/// <summary>Shows the player what they have just received.</summary>
public sealed partial class MenusScreenManager
{
    private const int InFrontOfPopups = PopupManager.LAYER_ORDER + 1;
    private const float SecondsBetweenRewards = 0.15f, SecondsToVanish = 0.5f, SecondsForWealth = 0.25f, SecondsAfterPopup = 0.75f;

    private static readonly PathProperties ToPlayButton = new(PathProperties.CoinPathType.STRAIGHT) { m_CoinEase = Ease.IN_BACK, m_Duration = 0.35f };

    private readonly Element m_FlyingRewards = new() { Name = "FlyingRewards", BlocksTouches = false };
    private readonly List<AnimatedFloatingReward> m_AnimatedFloatingRewards = [];
    private readonly Hold m_RewardFlights = new();

    /// <summary>Lets currencies fly in front of everything, even popups.</summary>
    public AnimatedCoinsController m_AnimatedCoinsController { get; } = new();

    public ChestController m_ChestController { get; } = new();
    public FullscreenWealthAnimHandler m_FullscreenWealthAnimHandler { get; } = new();

    /// <summary>Shows rewards in their popup, and waits until everything has flown to its place. The list is not changed.</summary>
    public IEnumerator ShowPendingReward(string title, string subtitle, IReadOnlyList<Item>? items, bool showFlyingRewards = true,
        EventDataDef? eventDataDef = null, bool dailyTasks = false, FlyingCurrencies? flyingCurrenciesData = null)
    {
        // Extra moves only count in a level.
        var shown = items?.Where(item => !GameUtils.IsExtraMoves(item)).ToList();
        if (shown is not { Count: > 0 }) yield break;

        // The player already has the rewards, but the counters must not show them before the popup does.
        using var expected = showFlyingRewards ? ExpectRewards(shown, flyingCurrenciesData) : null;
        yield return Popups.Show(PopupManager.PopupType.GENERIC_REWARDS, popup =>
        {
            popup.GetComponent<PopupGenericRewardsHandler>()!
                .Setup(title, subtitle, shown, showFlyingRewards, eventDataDef, dailyTasks, flyingCurrenciesData);
            expected?.Dispose();
        });
        yield return Wait.Seconds(SecondsAfterPopup);
        yield return WaitForFlights();
    }

    /// <summary>Waits until every reward has reached its place.</summary>
    public IEnumerator WaitForFlights()
    {
        var home = m_HomeScreenController;
        yield return Wait.Until(() => !m_RewardFlights.IsHeld && !home.m_CoinsAnimationInProgress && !home.m_CustomizationAnimationInProgress);
    }

    /// <summary>Shows the rewards of daily tasks: in a chest if one of the tasks gives several things, otherwise in the popup.</summary>
    public IEnumerator TryShowDailyQuestsRewards(IReadOnlyList<PurchaseDef> rewardDefinitions)
    {
        var items = rewardDefinitions.SelectMany(reward => reward.m_Items ?? []).ToList();
        if (rewardDefinitions.All(reward => reward.m_Items is not { Count: > 1 }))
        {
            yield return ShowPendingReward(LocalizedTexts.DailyTasks, LocalizedTexts.DailyTasksRewardsDesc, items, dailyTasks: true);
            yield break;
        }
        var isDone = false;
        m_ChestController.SpawnChest(LocalizedTexts.DailyTasks, LocalizedTexts.DailyTasksRewardsDesc, fromJewelCompletion: false,
            m_FlyingRewards.CanvasPosition, items, onRewardsCollected: () => isDone = true);
        yield return Wait.Until(() => isDone);
    }

    /// <summary>
    /// Takes over the views of rewards and lets them fly to their places, one after another: currencies to their counters, and what helps in levels
    /// to the play button. In a level, there are only the counters that the caller passes.
    /// </summary>
    public void HandleFlyingRewards(IEnumerable<RewardHandler> rewardViews,
        Action? onLastRewardHandled = null, FlyingCurrencies? flyingCurrenciesData = null)
    {
        if (!IsActive)
        {
            m_FlyingRewards.KillTweens();
            m_FlyingRewards.Alpha = 1;
        }
        FlightHost.StartRoutine(HandleFlyingRewardsRoutine([.. rewardViews], onLastRewardHandled, flyingCurrenciesData));
    }

    /// <summary>Lets a claimed reward float away from its place.</summary>
    /// <param name="position">On the canvas.</param>
    public void PlayClaimFloatingAnimation(Vector2 position, IPicture? sprite, string text)
    {
        var reward = m_AnimatedFloatingRewards.Find(floating => !floating.IsPlaying());
        if (reward == null) m_AnimatedFloatingRewards.Add(reward = m_FlyingRewards.Add(new AnimatedFloatingReward()));
        reward.PlayClaimAnimation(position, sprite, text);
    }

    /// <summary>Until disposed, makes the counters leave out rewards that the player has, but has not seen arrive.</summary>
    public IDisposable ExpectRewards(IEnumerable<Item> items, FlyingCurrencies? flyingCurrenciesData = null) => new Leases(
        [.. items.Where(item => item.m_ItemType == ItemType.CURRENCY).Select(item => (Currency)item.m_ItemId == Currency.WEALTH
            ? m_HomeScreenController.m_CollectionValueTracker.Expect(item.m_Amount)
            : m_HomeScreenController.FindCurrency((Currency)item.m_ItemId, flyingCurrenciesData)?.m_Tracker.Expect(item.m_Amount))]);

    /// <summary>Until disposed, shows the counters in front of everything except flights.</summary>
    public IDisposable LiftTopPanel() => m_HomeScreenController.m_ContainerTopPanel.Lift(InFrontOfPopups + 1);

    private IEnumerator HandleFlyingRewardsRoutine(List<RewardHandler> views, Action? onLastRewardHandled, FlyingCurrencies? flyingCurrenciesData)
    {
        using var flight = m_RewardFlights.Take(nameof(HandleFlyingRewards));
        var expected = views.ConvertAll(view => ExpectRewards([view.m_Item!], flyingCurrenciesData));
        var home = m_HomeScreenController;
        try
        {
            // Read all places first, because taking one view away moves the others.
            foreach (var (view, place) in views.Zip(views.ConvertAll(view => view.CanvasPosition)))
            {
                view.SetParentInPlace(m_FlyingRewards);
                view.CanvasPosition = place;
            }
            Tween? last = null;
            foreach (var (i, view) in views.Index())
            {
                yield return Wait.Seconds(SecondsBetweenRewards);
                var (item, place) = (view.m_Item!, view.CanvasPosition);
                last = IsActive && item.m_ItemType is ItemType.GAMEPLAY_BOOSTER or ItemType.GAMEPLAY_POWERUP or ItemType.INF_GAMEPLAY_BOOSTER
                    ? FlyToPlayButton(view)
                    : view.ScaleTo(0, SecondsToVanish).With(Ease.IN_BACK);
                last.OnFinished(view.Destroy).Play();

                // From here on, the flight itself keeps its amount out of the counter.
                expected[i].Dispose();
                if (!IsActive && !(item.m_ItemType == ItemType.CURRENCY && flyingCurrenciesData?.ContainsKey((Currency)item.m_ItemId) == true))
                    continue;
                if (item.m_ItemType == ItemType.INF_LIFES) StartRoutine(home.WinHeart(place));
                if (item.m_ItemType == ItemType.CURRENCY)
                {
                    switch ((Currency)item.m_ItemId)
                    {
                        case Currency.SOFT: FlightHost.StartRoutine(home.WinCoins(item.m_Amount, place, flyingCurrenciesData)); break;
                        case Currency.CUSTOMIZATION:
                            FlightHost.StartRoutine(home.WinCustomizationCurrency(item.m_Amount, place, flyingCurrenciesData));
                            break;
                        case Currency.WEALTH:
                            home.StartRoutine(home.m_CollectionValueTracker.StepCraftAnimatedIncrease(GameUtils.PlayerData.GetTotalWealth()));
                            yield return Wait.Seconds(SecondsForWealth);
                            break;
                    }
                }
            }
            yield return last;
        }
        finally
        {
            foreach (var view in views) view.Destroy();
            foreach (var lease in expected) lease.Dispose();
        }
        onLastRewardHandled?.Invoke();
    }

    private Tween FlyToPlayButton(RewardHandler view)
    {
        var button = m_HomeScreenController.m_PlayButtonHandler;
        return GetTweenFromPathProperties(view, ToPlayButton, new Vector3(view.CanvasPosition, 0), new Vector3(button.CanvasPosition, 0),
            place => view.CanvasPosition = new Vector2(place.X, place.Y)).OnFinished(button.OnRewardGainedVFX);
    }

    /// <summary>Runs the flights. Those to the menus end together with the menus.</summary>
    private Behaviour FlightHost => IsActive ? this : m_FlyingRewards;

    /// <summary>Adds the elements that move in front of the menus.</summary>
    private void AddRewards()
    {
        // In front of popups, because a jewel can be finished while its popup is still open.
        Owner.Add(m_ChestController).Lift(InFrontOfPopups);
        Owner.Add(m_FullscreenWealthAnimHandler).Lift(InFrontOfPopups);
        // Not on the canvas of the menus, which is inactive during a level.
        Owner.Parent!.Add(new Canvas { Name = "Flights", Order = InFrontOfPopups + 2, Children = [m_FlyingRewards] });
        m_FlyingRewards.AddComponent(m_AnimatedCoinsController);
    }

    private sealed class Leases(IDisposable?[] leases) : IDisposable
    {
        public void Dispose()
        {
            foreach (var lease in leases) lease?.Dispose();
        }
    }
}
