using Starveil.Content;
using Starveil.Events;
using Starveil.Net;
using Starveil.Settings;
using Starveil.Ui;
using PopupType = Starveil.Ui.PopupManager.PopupType;

namespace Starveil.Menus;

/// <summary>Steps of the sequence at home that do not belong to any other screen.</summary>
public sealed partial class MenusScreenManager
{
    private const string LastNewsKey = "LastNewsId";

    // The levels from which the player is asked to rate the game. After a yes, they are not asked again.
    private static readonly (string Key, int FromLevel)[] RatingQuestions = [("RateUs_Seen_1", 16), ("RateUs_Seen_2", 46)];

    /// <summary>
    /// Lets the player accept or reject an entrance that was painted before they were interrupted. If they leave, it is offered again next time.
    /// </summary>
    private IEnumerator OfferPaintedEntrance()
    {
        var wasInteractable = m_MainPanel.Interactable;
        SetSection(MenuSection.GALLERY, force: true);
        m_MainPanel.Interactable = true;
        try
        {
            yield return m_GalleryCreatorManager.HandlePendingGalleryCreation();
        }
        finally
        {
            if (!IsDestroyed)
            {
                m_MainPanel.Interactable = wasInteractable;
                SetSection(MenuSection.HOME, force: true);
            }
        }
    }

    /// <summary>
    /// Queues rewards of events and from the server, which a later step shows. If there is nothing to show, a reward is claimed at once.
    /// </summary>
    private static object? QueuePendingEventRewards()
    {
        var (rules, events) = (GameUtils.GameLogic, Managers.m_EventManager);
        // Claiming a reward changes the document, so both loops run over copies.
        foreach (var (state, _, id, _) in GameUtils.PlayerData.GetAllEventsStateBase(includeOld: true))
        {
            if (state.m_Reward is not { } reward) continue;
            // In contests, the first number is the player's place.
            var subtitle = reward.m_IntData is [var place, ..] ? EventTexts.Place(place) : LocalizedTexts.SubtitleEvent;
            if (reward.m_PurchaseDef is { m_Items.Count: > 0 } present)
                events.AddPendingUpdateReward($"Rewards_{id}", LocalizedTexts.TitleEvent, subtitle, present.m_Items, RewardUpdateSource.EVENT, id);
            else
                rules.ClaimReward(id);
        }
        foreach (var (key, change) in GameUtils.PlayerData.m_PendingServerEventsToValidate.ToArray())
        {
            if (change.m_Event is not (PlayerData.SERVER_EVENTS.EVENT_REWARD
                or PlayerData.SERVER_EVENTS.SERVER_REWARD or PlayerData.SERVER_EVENTS.EVENT_CLAIM))
                continue;
            if (change is { m_StringData: [var title, var subtitle, ..], m_PurchaseDef.m_Items: { } items })
            {
                events.AddPendingUpdateReward($"Event_{change.m_Id}", TextFormatter.Translate(title), TextFormatter.Translate(subtitle), items,
                    RewardUpdateSource.SERVER_EVENT, $"{change.m_Id}");
            }
            else
            {
                rules.ProcessServerEventTracked(key);
            }
        }
        return null;
    }

    /// <summary>Enters the player for every ranking that is open to them, one after the other, and shows the new ones.</summary>
    private IEnumerator AutoSubscribeRankingEvents()
    {
        var hasEntered = false;
        foreach (var ranking in Managers.m_EventManager.GetActiveEvents().ToArray())
        {
            if (!CanEnter(ranking)) continue;
            yield return EventsApi.SubscribeToEvent(ranking.id, (code, _, _) =>
            {
                hasEntered |= code == ResponseCode.SUCCESS;
                if (code != ResponseCode.SUCCESS)
                {
                    Log.Error($"Error trying to subscribe to event {ranking.id}", withStackTrace: true);
                }
                else if (ranking.isPermanent)
                {
                    GameUtils.PlayerData.permanentEventsSubscribed.Add(ranking.id);
                    GameUtils.GameLogic.Save();
                }
            });
        }
        // The home sequence may have shown the new events before the server answered.
        yield return Wait.Until(() => !m_HomeSequence.IsHeld);
        if (hasEntered && Managers.m_EventManager.GetPendingUpdates().Count > 0) RepeatHomeSequence();

        static bool CanEnter(EventsApi.Event ranking)
        {
            var player = GameUtils.PlayerData;
            if (ranking.type != EVENT_TYPE.GLOBAL_RANKING || ranking.endDate < GameClock.UtcNow
                || player.GetRankingEvent(ranking.id) != null || player.m_Level < ranking.requiredLevel)
                return false;
            if (ranking.inscriptionEndDate < GameClock.UtcNow || (ranking.isPermanent && player.permanentEventsSubscribed.Contains(ranking.id)))
                return false;
            return ranking.rankingEventDef?.m_RankingSubtype switch
            {
                EventDefBase.POOL_TYPE.SINGLE => player.GetActivePermanentEvent(EVENT_TYPE.GLOBAL_RANKING) == "",
                EventDefBase.POOL_TYPE.TEAMS or EventDefBase.POOL_TYPE.COOP => !string.IsNullOrEmpty(player.m_CurrentTeamId),
                _ => true,
            };
        }
    }

    /// <summary>The question that is due; null if there is none, or no store in which the player could rate the game.</summary>
    private static string? FindRatingKey()
    {
        if (Managers.Preferences.GetInt(PopupRateUsHandler.ACCEPTED_KEY) != 0 || !GameUtils.DataManager.HasURL(UrlId.SV_GOOGLE_PLAY)) return null;
        return RatingQuestions.FirstOrDefault(
            question => Managers.Preferences.GetInt(question.Key) == 0 && GameUtils.PlayerData.m_Level >= question.FromLevel).Key;
    }

    private static IEnumerator AskForRating()
    {
        var key = FindRatingKey()!;
        return Popups.Show(PopupType.RATE_US, _ =>
        {
            Managers.Preferences.Set(key, 1);
            Managers.Preferences.Save();
        });
    }

    /// <summary>The latest news; null if there is none that the player has not seen.</summary>
    private static ServerInfoRequests.News? FindNews() =>
        Managers.m_GameCachesManager.m_NewsManager.Value is { id: { } id } news && id != Managers.Preferences.GetText(LastNewsKey) ? news : null;

    private static IEnumerator ShowNews()
    {
        var news = FindNews()!;
        yield return Popups.Show(PopupType.CONFIRMATION, popup => popup.GetComponent<PopupConfirmationHandler>()!.Setup(
            LocalizedTexts.News, TextFormatter.Translate(news.message?.message ?? ""), null, null, showConfirm: false, showCancel: false, null, null,
            closeOnConfirm: true, busyOnConfirm: false, closeOnCancel: true));
        Managers.Preferences.Set(LastNewsKey, news.id!);
        Managers.Preferences.Save();
    }
}
