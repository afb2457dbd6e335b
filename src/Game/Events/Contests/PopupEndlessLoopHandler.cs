/*
 * Lets a player join an endless loop or see its ranking, on one popup with two views of which one
 * is active. Open checks the connection and the event, loads the popup and calls Initialize, which
 * picks the view from the player's data. Joining runs as a routine that can outlast the popup, so
 * it remembers which showing it began in. While the request runs, m_IsSubscribing blocks both
 * closing and a second request.
 */
using System.Numerics;
using Starveil.App;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Events;

/// <summary>An endless loop of levels: the invitation for players who have not joined, and the ranking for those who have.</summary>
[Popup(PopupType.ENDLESS_LOOP, PopupMemoryMode.ON_DEMAND)]
public sealed class PopupEndlessLoopHandler : EventPopupBase
{
    private readonly EventPoster m_SubscribeGameObject = new();
    private readonly Button m_NotNowButton = new()
    {
        Name = "NotNow",
        Tone = Palette.Calm,
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Anchors = Anchors.Bottom,
        Position = new Vector2(0, 172),
        Width = 360,
        Height = 100,
    };
    private readonly EventPaper m_RankingGameObject = RankingPopupBase.CreatePaper();
    private readonly EventRanking<LeaderboardEndlessEntryHandler> m_Ranking = new(() => new LeaderboardEndlessEntryHandler());
    private string m_EventId = "";
    /// <summary>
    /// True from the start of a request to join until its end, including an end by an exception.
    /// </summary>
    private bool m_IsSubscribing;

    private static PersistentManagers Managers => PersistentManagers.Instance;
    private static PlayerData Player => GameUtils.PlayerData;

    /// <summary>Shows a loop unless it is over, or there is no connection.</summary>
    /// <param name="eventId">If empty, the loop that the player is in.</param>
    public static void Open(string eventId = "")
    {
        var popups = Managers.m_PopupManager;
        // Has to come before the checks below, which look up the event by this id.
        if (eventId == "") eventId = Player.GetActiveEndlessLoop();
        // The connection is checked first, so an offline player is told about that and not that
        // the event has ended. An event passes if the player has joined it or if it is still on
        // offer.
        if (!Managers.IsOnline()) GameUtils.ShowToast(LocalizedTexts.OnlineRequired);
        else if (Player.GetEndlessLoopEvent(eventId) == null && FindOffer(eventId) == null) GameUtils.ShowToast(LocalizedTexts.EventEnded);
        else Managers.StartRoutine(popups.LoadOnDemandPopup(PopupType.ENDLESS_LOOP, () => popups.PushPopup(PopupType.ENDLESS_LOOP, onSetup: Show)));

        void Show(PopupHandler popup) => popup.GetComponent<PopupEndlessLoopHandler>()!.Initialize(eventId, EVENT_TYPE.ENDLESS_LOOP);
    }

    public override void Initialize(string eventId, EVENT_TYPE type)
    {
        m_EventId = eventId;
        // Player data decides: a joined loop leads to its ranking, even when it is no longer on
        // offer.
        if (Player.GetEndlessLoopEvent(eventId) is { } joined) ShowRanking(joined);
        else ShowSubscribe();
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        (m_SubscribeGameObject.m_ButtonEnter.OnClick, m_NotNowButton.OnClick) = (OnEnterClicked, popup.ClosePopup);
        m_SubscribeGameObject.Add(m_NotNowButton);
        m_RankingGameObject.Rows = [m_Ranking];
        return new Element { Children = [m_SubscribeGameObject, m_RankingGameObject] };
    }

    /// <summary>Keeps the popup open until the server has answered a request to join.</summary>
    protected internal override bool OnClose() => !m_IsSubscribing;

    /// <summary>
    /// Drops a ranking request that is still open, so that a late reply does not fill a closed
    /// popup.
    /// </summary>
    protected internal override void OnAfterClose() => m_Ranking.Cancel();

    /// <summary>
    /// Returns null both for an unknown event and for one whose end date has been reached.
    /// </summary>
    private static EventsApi.Event? FindOffer(string eventId) =>
        Managers.m_EventManager.GetActiveEventWithId(eventId) is { } offered && offered.endDate > GameClock.UtcNow ? offered : null;

    private void ShowSubscribe()
    {
        m_PopupHandler.SetClosable(false);
        (m_SubscribeGameObject.Active, m_RankingGameObject.Active) = (true, false);
        // Looks the offer up again, because time has passed since Open, and because this method
        // also runs after a failed attempt to join.
        if (FindOffer(m_EventId) is not { } offered || GameUtils.DataManager.GetEventDataDef(offered.GetTemplateId()) is not { } template)
        {
            Leave();
            return;
        }
        m_NotNowButton.Text = LocalizedTexts.Cancel;
        m_SubscribeGameObject.Setup(template, offered.endDate, () => Leave());
    }

    private void ShowRanking(EndlessLoopEvent joined)
    {
        m_PopupHandler.SetClosable(true);
        (m_SubscribeGameObject.Active, m_RankingGameObject.Active) = (false, true);
        if (GameUtils.DataManager.GetEventDataDef(joined.m_Def?.m_TemplateId) is not { } template) return;
        // Joined loops take their end date from the player's own state, not from the offer, which
        // may be gone by now.
        m_RankingGameObject.Banner.Setup(template, $"{template.m_DescriptionTID}");
        m_RankingGameObject.Banner.SetTime(joined.m_State.m_EndDate, () => Leave());
        // The empty third argument stands where the team contests pass the player's team, so this
        // ranking is asked for without one.
        m_Ranking.Load<PoolLeaderboardResponse>(m_EventId,
            onReply => EventsApi.GetPoolLeaderboard(m_EventId, joined.m_State.m_PoolId ?? "", "", onReply), FillLeaderboard,
            (_, _) => Log.Warning("[PopupEndlessLoopHandler] Some error happened while requesting Leaderboard"));

        void FillLeaderboard(PoolLeaderboardResponse reply) => m_Ranking.Fill(Standing.Of(reply), (row, _, standing) =>
        {
            // The reward is looked up by the position in the standing, not by the index of the
            // row. The returned value tells the ranking whether the row is the player's own.
            row.Setup(template.m_EventCurrencyIcon, standing.Position, standing.Profile, standing.Points, joined.GetReward(standing.Position));
            return standing.Profile.isPlayer;
        });
    }

    private void OnEnterClicked()
    {
        // Passes the current showing along, so that the routine can later tell whether the popup
        // was reopened.
        if (!m_IsSubscribing) Managers.StartRoutine(SubscribeToEvent(m_EventId, m_PopupHandler.Showing));
    }

    private IEnumerator SubscribeToEvent(string eventId, int showing)
    {
        m_IsSubscribing = true;
        (m_SubscribeGameObject.m_ButtonEnter.State, m_NotNowButton.State) = (ButtonState.BUSY, ButtonState.DISABLED);
        try
        {
            // The reply is ignored here. Whether joining worked is read from the player data
            // below.
            yield return EventsApi.SubscribeToEvent(eventId, (_, _, _) => { });
        }
        finally
        {
            // Has to be reset however the request ends, or OnClose would go on refusing to close
            // the popup.
            m_IsSubscribing = false;
            (m_SubscribeGameObject.m_ButtonEnter.State, m_NotNowButton.State) = (ButtonState.ENABLED, ButtonState.ENABLED);
        }
        // If the routine began with showing 4 and the popup is now at 5, it has been opened anew
        // and must not be changed or closed from here.
        var isShown = m_PopupHandler.IsOpen && m_PopupHandler.Showing == showing;
        if (Player.GetEndlessLoopEvent(eventId) == null)
        {
            GameUtils.ShowToast(LocalizedTexts.JoinError);
            // The loop may have ended in the meantime.
            if (isShown) ShowSubscribe();
            yield break;
        }
        // Saving and refreshing the menus happen even if the popup is gone, since the player has
        // joined either way.
        GameUtils.GameLogic.Save();
        MenusScreenManager.Instance.UpdatePlayButtonInfo();
        MenusScreenManager.Instance.m_HomeScreenController.RefreshEventsDisplay();
        if (isShown) Leave(skipAnimation: false);
        GameUtils.ShowToast(LocalizedTexts.JoinSuccess);
        // Comes last, so that the popup and the message do not wait for the pieces of the next
        // level.
        yield return GameUtils.DataManager.LoadAllPiecesFromLevel(GameUtils.GameLogic.GetNextLevelNumber());
    }
}
