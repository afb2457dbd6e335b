using Starveil.App;
using Starveil.Net;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>
/// What the popups of contests have in common: tall paper under the event's banner, and the end of the popup with that of the event.
/// </summary>
public abstract class RankingPopupBase : EventPopupBase
{
    protected EventPaper m_Paper { get; } = CreatePaper();

    protected string m_EventId { get; private set; } = "";

    protected static PersistentManagers Managers => PersistentManagers.Instance;

    public sealed override void Initialize(string eventId, EVENT_TYPE type)
    {
        m_EventId = eventId;
        if (GameUtils.PlayerData.GetRankingEvent(eventId) is not { m_Def: { } definition } joined) ShowEnter();
        else if (GameUtils.DataManager.GetEventDataDef(definition.m_TemplateId) is { } template) Show(joined, definition, template);
    }

    /// <summary>Paper that fills the screen, for a long list.</summary>
    internal static EventPaper CreatePaper() => new()
    {
        Width = 1008,
        Height = 1720,
        Gap = Space.S,
        RoomAround = new Edges(Space.M, Space.S, Space.S, 12),
    };

    /// <summary>Fills the popup for whoever takes part.</summary>
    protected abstract void Setup(RankingEvent joined, RankingEvent.RankingEventDef definition, EventDataDef template);

    /// <summary>What a place brings first of all.</summary>
    protected static PurchaseDef.Item? FindReward(RankingEvent joined, int position) =>
        joined.GetPositionBasedReward(position, isSecondary: false)?.m_Items?.FirstOrDefault();

    /// <summary>Asks who competes with the player, or for the same team.</summary>
    protected Func<Action<ResponseCode, PoolLeaderboardResponse?, string>, IEnumerator> AskForRivals(RankingEvent joined) =>
        onReply => EventsApi.GetPoolLeaderboard(m_EventId, joined.m_State.m_PoolId ?? "", GameUtils.PlayerData.m_CurrentTeamId ?? "", onReply);

    /// <summary>The player does not take part.</summary>
    protected virtual void ShowEnter()
    {
        GameUtils.ShowToast(LocalizedTexts.EventEnded);
        Leave();
    }

    protected virtual void OnEnded() => Leave();

    /// <summary>Lets somebody explain the popup when it is new to the player, once it stands still.</summary>
    protected void Explain(TutorialConfigMenus.TutorialTrigger trigger)
    {
        StartRoutine(ExplainWhenPossible());

        IEnumerator ExplainWhenPossible()
        {
            yield return Managers.m_PopupManager.WaitUntilPopupAnimationIsCompleted();
            GameUtils.TryLaunchMenusTutorial(trigger, markDone: true);
        }
    }

    private void Show(RankingEvent joined, RankingEvent.RankingEventDef definition, EventDataDef template)
    {
        AudioShortcuts.PlaySoundEffect(AudioManager.SoundEffectId.LUXE_CHALLENGE_POPUP);
        m_Paper.Banner.Setup(template, $"{template.m_DescriptionTID}");
        m_Paper.Banner.SetTime(joined.m_State.m_EndDate, OnEnded);
        Setup(joined, definition, template);
    }
}
