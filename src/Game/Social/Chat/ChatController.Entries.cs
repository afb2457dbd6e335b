using System.Globalization;
using System.Numerics;
using Starveil.Net;
using static Starveil.Net.TeamApi.TeamEvent;

namespace Starveil.Social;

/// <summary>The rows of the chat: one for each entry that can be shown, and one for each day.</summary>
public sealed partial class ChatController
{
    private const float SecondsOfFadeIn = 0.15f, SecondsOfRising = 0.2f, SecondsOfFolding = 0.25f, Rise = 30;

    /// <summary>New entries only scroll the chat if its end is closer than this. Otherwise the player is reading older ones.</summary>
    private const float NearEnd = 300;

    // By the id of the entry, or the day.
    private readonly Dictionary<string, Element> m_Rows = [];

    /// <summary>Builds all rows again and shows the newest entry.</summary>
    /// <param name="isFresh">Whether the chat has just been loaded. Otherwise it has missed changes, which are fetched now.</param>
    public void InstantiateChat(bool isFresh)
    {
        (m_EmptyBanner.Picture, m_EmptyText.Text) = (GameUtils.GetTeamBannerSprite(Team.m_CurrentTeam?.logoId ?? 0), TeamTexts.ChatEmpty);
        m_ContainerChatEntries.DestroyChildren();
        m_Rows.Clear();
        ShowEntries();
        m_ScrollRectChat.Offset = m_ScrollRectChat.MaxOffset;
        m_ScrollRectChat.Alpha = 0;
        m_ScrollRectChat.FadeTo(1, SecondsOfFadeIn).Play();
        SetupInput();
        Refresh(isFresh ? Part.NONE : Part.ALL);
    }

    /// <summary>
    /// Adds rows for new entries and removes those of entries that are gone. All other rows stay as they are, including their animations.
    /// </summary>
    private void ShowEntries()
    {
        var (isNew, isAtEnd) = (m_Rows.Count == 0, m_ScrollRectChat.MaxOffset.Y - m_ScrollRectChat.Offset.Y < NearEnd);
        var gone = m_Rows.Keys.ToHashSet();
        var (place, day) = (0, DateTime.MinValue);
        // A day has its heading even if the player may not read what was written on it. Otherwise the chat would seem to be empty.
        foreach (var entry in m_Chat.Entries.Where(entry => entry.type != TeamEventType.REQUEST_LIVES || HasRow(entry)))
        {
            var date = entry.creationTime.ToLocalTime().Date;
            if (date != day)
            {
                var heading = Place(date.ToString("O", CultureInfo.InvariantCulture), () => new ChatDateEntryHandler(date));
                ((ChatDateEntryHandler)heading).Setup();
            }
            day = date;
            if (HasRow(entry) && Place(entry.id, () => CreateRow(entry)) is ChatLivesHandler lives) lives.Setup(entry);
        }
        foreach (var id in gone)
        {
            m_Rows[id].Destroy();
            m_Rows.Remove(id);
        }
        m_Empty.Active = m_Rows.Count == 0;
        if (isAtEnd) m_ScrollRectChat.Offset = m_ScrollRectChat.MaxOffset;
        NoteOwnRequests();
        Managers.m_GameCachesManager.m_LastTeamMessageSeenManager.MarkRead(m_Chat.LastTime);

        Element Place(string id, Func<Element> create)
        {
            gone.Remove(id);
            var isShown = m_Rows.TryGetValue(id, out var row);
            row ??= m_Rows[id] = create();
            if (!isShown || m_ContainerChatEntries.Children[place] != row) row.SetParent(m_ContainerChatEntries, place);
            if (!isShown && !isNew) Appear(row);
            place++;
            return row;
        }
    }

    /// <summary>Whether an entry has a row. A request that enough members have helped with keeps its row only until the row has shown that.</summary>
    private bool HasRow(TeamApi.TeamEvent entry) => entry.type switch
    {
        TeamEventType.REQUEST_LIVES => entry.counter < MAX_COUNTER || m_Rows.ContainsKey(entry.id),
        TeamEventType.MESSAGE or TeamEventType.REQUEST_LIKES => IsChatAllowed,
        TeamEventType.NOTIFICATION or TeamEventType.NOTIFICATION_ACHIEVEMENT => true,
        _ => false,
    };

    private Element CreateRow(TeamApi.TeamEvent entry) => entry.type switch
    {
        TeamEventType.REQUEST_LIVES => new ChatLivesHandler(entry) { OnHelped = Add, OnFull = () => FoldAway(entry.id) },
        TeamEventType.REQUEST_LIKES => new ChatGalleryHandler(entry),
        TeamEventType.MESSAGE => new ChatEntryHandler(entry),
        _ => new ChatNotificationHandler(entry),
    };

    /// <summary>Adds the entry for what the player has just written, requested or given.</summary>
    private void Add(TeamApi.TeamEvent entry)
    {
        m_Chat.Add(entry);
        if (IsActive) ShowEntries();
    }

    private static void Appear(Element row) => new Sequence(row)
        .Append(row.MoveTo(default, SecondsOfRising).From(new Vector2(0, Rise)).With(Ease.OUT_CUBIC))
        .Join(row.FadeTo(1, SecondsOfRising).From(0f))
        .Play();

    private void FoldAway(string id)
    {
        if (!m_Rows.Remove(id, out var row)) return;
        row.Clip = true;
        new Sequence(row)
            .Append(ValueTween.Number(row, row.Size.Y, 0, SecondsOfFolding, height => row.Height = height))
            .Join(row.FadeTo(0, SecondsOfFolding))
            .AppendCall(row.Destroy)
            .Play();
    }
}
