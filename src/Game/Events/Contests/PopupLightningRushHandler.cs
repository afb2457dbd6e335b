/*
 * Offers a contest on a poster and, once the player has joined, shows the ranking on the paper.
 * The base class chooses between ShowEnter and Setup from the player's data, and exactly one of
 * the two views is active after either. Joining runs as a routine that blocks input, then calls
 * Initialize again to make that choice anew.
 */
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Events;

/// <summary>A contest that players join in this popup, which then shows the ranking.</summary>
[Popup(PopupType.EVENT_LIGHTNING_RUSH, PopupMemoryMode.ON_DEMAND)]
public sealed class PopupLightningRushHandler : RankingPopupBase
{
    private readonly EventPoster m_ContainerEnter = new();
    private readonly EventRanking<EventLeaderboardEntryHandler> m_Ranking = new(() => new EventLeaderboardEntryHandler());

    protected internal override Element Layout(PopupHandler popup)
    {
        m_ContainerEnter.m_ButtonEnter.OnClick = OnJoinClicked;
        // The poster needs its own close button, as the paper is inactive while the poster shows.
        // Copying the position keeps both in the same spot.
        m_ContainerEnter.Add(new CloseButton { Anchors = Anchors.TopRight, Position = m_Paper.CloseButton.Position, OnClick = popup.ClosePopup });
        m_Paper.Rows = [m_Ranking];
        m_Paper.CloseButton.OnClick = popup.ClosePopup;
        return new Element { Children = [m_ContainerEnter, m_Paper] };
    }

    protected internal override void OnAfterClose() => m_Ranking.Cancel();

    protected override void ShowEnter()
    {
        (m_ContainerEnter.Active, m_Paper.Active) = (true, false);
        // Both the offer and its template are needed for the poster. If either is missing, the
        // event is treated as ended and the popup leaves.
        if (Managers.m_EventManager.GetActiveEventWithId(m_EventId) is { } offered
            && GameUtils.DataManager.GetEventDataDef(offered.GetTemplateId()) is { } template)
            m_ContainerEnter.Setup(template, offered.endDate, OnEnded);
        else
            OnEnded();
    }

    protected override void OnEnded() => Leave(skipAnimation: false);

    protected override void Setup(RankingEvent joined, RankingEvent.RankingEventDef definition, EventDataDef template)
    {
        (m_ContainerEnter.Active, m_Paper.Active) = (false, true);
        // AskForRivals builds the request and Fill gets its reply; a failure goes straight to the
        // error popup.
        m_Ranking.Load(m_EventId, AskForRivals(joined),
            reply => m_Ranking.Fill(Standing.Of(reply), (row, _, standing) =>
            {
                row.SetupWithScore(template.m_EventCurrencyIcon, standing.Position, standing.Profile, standing.Points,
                    FindReward(joined, standing.Position));
                return standing.Profile.isPlayer;
            }),
            GameUtils.ShowErrorPopup);
    }

    private void OnJoinClicked() => Managers.StartRoutine(Join(m_EventId, m_PopupHandler.Showing));

    private IEnumerator Join(string eventId, int showing)
    {
        // These values stay if the callback is not called, so a request without an answer counts
        // as a failure.
        var (code, problem) = (ResponseCode.UNKNOWN, "");
        GameUtils.BlockInput(true);
        m_ContainerEnter.m_ButtonEnter.State = ButtonState.LOOKS_DISABLED;
        try
        {
            yield return EventsApi.SubscribeToEvent(eventId, (reply, _, message) => (code, problem) = (reply, message));
        }
        finally
        {
            // Runs even if the request throws, since otherwise input would stay blocked for the
            // whole game.
            GameUtils.BlockInput(false);
            m_ContainerEnter.m_ButtonEnter.State = ButtonState.ENABLED;
        }
        if (code != ResponseCode.SUCCESS)
        {
            GameUtils.ShowErrorPopup(code, problem);
            yield break;
        }
        // Shown even if the popup has closed, because the player has joined regardless.
        GameUtils.ShowToast(LocalizedTexts.JoinSuccess);
        // The popup may have closed in the meantime, when the time to join ran out.
        if (m_PopupHandler.IsOpen && m_PopupHandler.Showing == showing) Initialize(eventId, EVENT_TYPE.GLOBAL_RANKING);
    }
}
