using SkiaSharp;
using Starveil.App;
using Starveil.Events;
using Starveil.Home;
using Starveil.Menus;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;
using FlyingCurrencies = System.Collections.Generic.IReadOnlyDictionary<
    Starveil.Rules.Global.CURRENCY_TYPE, Starveil.Home.HomeScreenController.FlyingCurrencyData>;

namespace Starveil.Economy;

/// <summary>
/// Shows what the player has just been given, from any source. What does not fit is on further pages. When the popup closes, the rewards on the last
/// page fly to their counters.
/// </summary>
[Popup(PopupType.GENERIC_REWARDS, PopupMemoryMode.ON_DEMAND)]
public sealed partial class PopupGenericRewardsHandler : CustomPopupBehaviour
{
    private const float SecondsToAppear = 0.25f, SecondsBetweenRewards = 0.1f;

    private List<PurchaseDef.Item> m_RemainingItems = [];
    private bool m_ShowFlyingRewards;
    private FlyingCurrencies? m_FlyingCurrenciesData;
    private IDisposable? m_Expected;

    /// <param name="items">The rewards. The list is not changed.</param>
    /// <param name="showFlyingRewards">Whether the rewards fly to their counters in the end. Otherwise they disappear with the popup.</param>
    /// <param name="eventDataDef">The event that the rewards come from. It provides the title and the picture.</param>
    /// <param name="flyingCurrenciesData">The counters of the screen below, if the rewards should fly there instead of to the home screen.</param>
    public void Setup(string title, string subtitle, IReadOnlyList<PurchaseDef.Item> items, bool showFlyingRewards = true,
        EventDataDef? eventDataDef = null, bool dailyTasks = false, FlyingCurrencies? flyingCurrenciesData = null)
    {
        (m_TextTitle.Text, m_TextSubtitle.Text) = (eventDataDef == null ? title : $"{eventDataDef.m_NameTID}", subtitle);
        (m_ShowFlyingRewards, m_FlyingCurrenciesData) = (showFlyingRewards, flyingCurrenciesData);
        ShowBubble(eventDataDef, dailyTasks);

        var merged = GameUtils.MergeItems(items);
        m_Expected?.Dispose();
        m_Expected = showFlyingRewards ? MenusScreenManager.Instance?.ExpectRewards(merged, flyingCurrenciesData) : null;
        m_Glints.Particles.Play();
        SelectLayout(merged.Count);
        ShowPage(merged);
    }

    protected internal override bool OnClose()
    {
        ClickFeedback.Give();
        if (m_RemainingItems.Count > 0)
        {
            ShowPage(m_RemainingItems);
            return false;
        }
        // From here on, the flights keep the counters from showing what has not arrived.
        StopExpecting();
        if (m_ShowFlyingRewards && MenusScreenManager.Instance is { } menus)
            menus.HandleFlyingRewards(m_RewardsContainer.GetComponentsInChildren<RewardHandler>(), flyingCurrenciesData: m_FlyingCurrenciesData);
        return true;
    }

    /// <summary>Needed if the popup is removed without <see cref="OnClose"/>.</summary>
    protected override void OnDisabled() => StopExpecting();

    private void StopExpecting()
    {
        m_Expected?.Dispose();
        m_Expected = null;
    }

    private void ShowPage(List<PurchaseDef.Item> items)
    {
        m_RewardsContainer.DestroyChildren();
        foreach (var (i, item) in items.Take(m_Slots).Index())
        {
            var reward = m_RewardsContainer.Add(new RewardHandler(m_RewardSize) { IsLit = true, Margin = m_RewardMargin });
            reward.Setup(item);
            reward.ScaleTo(1, SecondsToAppear).From(0f).With(Ease.OUT_BACK).Delay(i * SecondsBetweenRewards).Play();
        }
        m_RemainingItems = [.. items.Skip(m_Slots)];
        m_Button.Text = m_RemainingItems.Count > 0 ? EconomyTexts.Next : EconomyTexts.Collect;
        (m_More.Text, m_More.Active) = ($"+{m_RemainingItems.Count}", m_RemainingItems.Count > 0);
    }

    private void ShowBubble(EventDataDef? eventDataDef, bool dailyTasks)
    {
        var assets = GameUtils.DataManager.GetGenericAssets();
        if (eventDataDef != null) m_EventBubble.Show(eventDataDef.m_RewardsImage, eventDataDef.m_Color);
        else if (dailyTasks && assets?.GetDailyTasksBubble() is var (picture, color)) m_EventBubble.Show(picture, color);
        else m_EventBubble.Show(assets?.m_DefaultRewardImage, Palette.Craft.Base);
    }
}
