using Starveil.App;
using Starveil.Menus;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>
/// The button of a live event: the remaining time, the number of rewards to claim, and what the last level has earned in the event.
/// </summary>
public class HomeEventHandler : EventTile, IHomeEventHandler
{
    private const float SecondsBeforeRewards = 0.4f;

    // Levels that were played before the button existed have already been counted.
    private Simulator.GameplayStats? m_LastShownGame = GameUtils.GameLogic.m_LastGameStats;

    public HomeEventHandler() => OnClick = OnEventClicked;

    protected string m_EventId { get; private set; } = "";
    protected EVENT_TYPE m_EventType { get; private set; }
    protected EventDataDef m_EventDataDef { get; private set; } = new();

    /// <summary>The icon that flies in for a gain.</summary>
    protected IPicture? m_CurrencyIcon { get; set => Repaint(ref field, value); }

    protected static PersistentManagers Managers => PersistentManagers.Instance;

    /// <summary>The event in the player's document; null if the player no longer takes part.</summary>
    protected IEvent? Joined => GameUtils.PlayerData.GetEvent(m_EventId, m_EventType);

    private bool IsOver => Joined?.GetEventStateBase().IsRunning(GameClock.UtcNow) != true;

    public virtual IEnumerator InitializeEvent(string eventServerId, EVENT_TYPE type, DateTimeOffset? endDate, bool skipAppearAnimation,
        float animSpeed)
    {
        (m_EventId, m_EventType) = (eventServerId, type);
        if (GameUtils.DataManager.GetEventDataDef(Joined?.GetEventDefBase()?.m_TemplateId) is not { } shown)
        {
            Log.Error($"Trying to initialize an event with a null EventDataDef: {eventServerId}");
            return Hide();
        }
        m_EventDataDef = shown;
        (Name, Sign, m_CurrencyIcon) = (shown.m_TemplateId, shown.m_RewardsImage, shown.m_EventCurrencyIcon);
        Tone = shown.Tone with { Deep = shown.m_SecondaryColor };
        if (GetComponent<TutorialHighlightHandler>() == null) AddComponent(new TutorialHighlightHandler(shown.m_ElementKey));
        UpdateView();
        return skipAppearAnimation ? Nothing() : Appear(animSpeed);
    }

    public virtual void UpdateView()
    {
        if (IsOver) TellEnd();
        else ShowTime(Joined!.GetEventStateBase().m_EndDate, OnTimeUp);
        UpdateUnclaimedBubble();
    }

    public void UpdateUnclaimedBubble()
    {
        if (Joined is BattlePassEvent pass)
            ShowUnclaimed(pass.GetUnclaimedRewardsAmount(isMainProgression: true) + pass.GetUnclaimedRewardsAmount(isMainProgression: false));
        else
            ShowUnclaimed(0);
    }

    public virtual int GetEventIncrease()
    {
        if (GameUtils.GameLogic.m_LastGameStats is not { } game || game == m_LastShownGame || IsOver) return 0;
        var gained = (Joined!.GetEventDefBase() as GameplayProgressiveEventDefBase)?.GetAmountProgressed(game) ?? 0;
        return m_EventType switch
        {
            EVENT_TYPE.ENDLESS_LOOP => Math.Min(gained, 1),
            // The other rankings show the player's points only in their popup.
            EVENT_TYPE.GLOBAL_RANKING when Joined.GetEventStateBase().GetPoolType() != EventDefBase.POOL_TYPE.TEAMS => 0,
            _ => gained,
        };
    }

    public virtual IEnumerator ShowEventIncrease(float animSpeed)
    {
        var gained = GetEventIncrease();
        m_LastShownGame = GameUtils.GameLogic.m_LastGameStats;
        if (gained > 0) yield return TakeGain(m_CurrencyIcon, gained, animSpeed);
        UpdateUnclaimedBubble();
    }

    public IEnumerator EndEvent() => Disappear();

    /// <summary>Claims all steps that have been reached, and shows their rewards.</summary>
    /// <param name="claim">Claims the next step and returns its reward; null if it has not been reached.</param>
    /// <param name="celebrate">Shows the steps before their rewards.</param>
    protected IEnumerator ClaimSteps(Func<PurchaseDef?> claim, string title, string subtitle = "", Func<IEnumerator>? celebrate = null)
    {
        var steps = new List<PurchaseDef>();
        while (claim() is { } step) steps.Add(step);
        var items = steps.SelectMany(step => step.m_Items ?? []).ToList();
        // The player already has the rewards. If they leave the home screen now, they see them later.
        var news = items.Count == 0 ? null : Managers.m_EventManager.AddPendingUpdateReward(
            $"{m_EventId}/{steps[0].m_Id}", title, subtitle, items, RewardUpdateSource.CLAIMED_REWARD, m_EventDataDef.m_TemplateId);

        using (MenusScreenManager.Instance.ExpectRewards(items))
        {
            if (celebrate != null) yield return celebrate();
            if (news != null) yield return Wait.Seconds(SecondsBeforeRewards);
        }
        if (news != null) yield return MenusScreenManager.Instance.m_HomeScreenController.ShowReward(news);
    }

    /// <summary>Reports the end of the event, so that the button is removed when the player is at home.</summary>
    protected void TellEnd() => Managers.m_EventManager.AddPendingUpdateEvent(m_EventId, EventUpdateType.ENDED, m_EventType, openPopup: false);

    private void OnTimeUp()
    {
        TellEnd();
        Managers.StartRoutine(Managers.m_EventManager.UpdateEvents(forceUpdate: false, isSetup: false));
    }

    private void OnEventClicked()
    {
        if (IsOver) return;
        if (m_EventDataDef.RequiresConnection && !Managers.IsOnline())
        {
            GameUtils.ShowToast(LocalizedTexts.OnlineRequired);
            return;
        }
        OpenPopup(m_EventDataDef.m_PopupType, popup => popup.GetComponent<EventPopupBase>()!.Initialize(m_EventId, m_EventType));
    }
}
