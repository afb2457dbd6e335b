using Starveil.App;
using Starveil.Net;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The base class for popups of contests: a tall paper with the event's banner. The popup closes when the event ends.</summary>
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

    /// <summary>Fills the popup for a player who takes part.</summary>
    protected abstract void Setup(RankingEvent joined, RankingEvent.RankingEventDef definition, EventDataDef template);

    /// <summary>Returns the first reward for a place.</summary>
    protected static PurchaseDef.Item? FindReward(RankingEvent joined, int position) =>
        joined.GetPositionBasedReward(position, isSecondary: false)?.m_Items?.FirstOrDefault();

    /// <summary>Returns a request for the players who compete with the player, or for the same team.</summary>
    protected Func<Action<ResponseCode, PoolLeaderboardResponse?, string>, IEnumerator> AskForRivals(RankingEvent joined) =>
        onReply => EventsApi.GetPoolLeaderboard(m_EventId, joined.m_State.m_PoolId ?? "", GameUtils.PlayerData.m_CurrentTeamId ?? "", onReply);

    /// <summary>Called if the player does not take part.</summary>
    protected virtual void ShowEnter()
    {
        GameUtils.ShowToast(LocalizedTexts.EventEnded);
        Leave();
    }

    protected virtual void OnEnded() => Leave();

    /// <summary>Lets a character explain the popup if it is new to the player, once it has opened completely.</summary>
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
