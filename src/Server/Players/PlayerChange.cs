using Starveil.Backend.Data;
using Starveil.Backend.Events;
using Starveil.Backend.Progress;

namespace Starveil.Backend.Players;

/// <summary>
/// The change of one player that is under way: their document, which nobody else can touch meanwhile, and the tables. What is announced or left
/// for others in here happens together with the change, or not at all.
/// </summary>
public sealed class PlayerChange
{
    private readonly SortedSet<(string Topic, string Kind)> m_Signals = new(OrdinalPairs.Instance);
    private readonly List<(string Player, Notification.NotificationInstance Entry)> m_Entries = [];
    private GameLogicManager? m_Rules;

    /// <summary>What the game knows that the player has, apart from what it is owed.</summary>
    private List<int> m_Balances;

    private readonly int m_WealthBefore;
    private readonly Dictionary<string, int> m_PointsBefore;
    private bool m_IsDocumentMoved;

    private PlayerChange(Work work, PlayerRow row, PlayerData document, DateTimeOffset now)
    {
        (Work, Document, Now) = (work, document, now);
        (FriendCode, AccountId, Likes, IsBanned, HasBannedImages) = (row.FriendCode, row.Velk, row.Likes, row.Banned != 0, row.BannedImages != 0);
        Notes = MessageJson.FromJson<PlayerNotes>(row.Notes);
        m_Balances = Balances.Of(document);
        m_WealthBefore = document.m_RealCollectionValue;
        m_PointsBefore = Contest.CountPoints(document, now);
    }

    public string PlayerId => Document.id;

    /// <summary>The tables, within the same transaction.</summary>
    public Work Work { get; }

    public PlayerData Document { get; private set; }
    public PlayerNotes Notes { get; }
    public DateTimeOffset Now { get; }
    public string FriendCode { get; }

    /// <summary>The linked account; null without one.</summary>
    public string? AccountId { get; set; }

    public long Likes { get; set; }
    public bool IsBanned { get; }
    public bool HasBannedImages { get; }

    /// <summary>
    /// The rules of the game, with this player's document. Not every change needs them, and the first one in a process reads all levels.
    /// </summary>
    public GameLogicManager Rules => m_Rules ??= GameContent.GetRules(Document);

    /// <summary>The live documents that have changed.</summary>
    internal IReadOnlyCollection<string> Topics =>
        m_Signals.Select(signal => signal.Topic).Concat(m_IsDocumentMoved ? [Live.Topic.OfPlayer(PlayerId)] : []).ToHashSet();

    /// <summary>Who is banned changes nothing that others see.</summary>
    public void RefuseBanned()
    {
        if (IsBanned) throw new Refusal(StatusCodes.Status403Forbidden);
    }

    /// <summary>Somebody else's document takes the place of the player's, who keeps their id.</summary>
    public void Replace(PlayerData document)
    {
        document.id = PlayerId;
        document.FillGaps();
        (Document, m_Rules) = (document, null);
    }

    /// <summary>The game knows everything that has happened to the document so far.</summary>
    internal void Settle() => m_Balances = Balances.Of(Document);

    /// <summary>Tells a player that something has changed.</summary>
    public void Announce(string playerId, Notification.UserNotificationChange kind) => m_Signals.Add((Live.Topic.OfPlayer(playerId), $"{kind}"));

    /// <summary>Tells all members of a team that something has changed.</summary>
    public void Announce(string teamId, TeamNotification.TeamNotificationChange kind) => m_Signals.Add((Live.Topic.OfTeam(teamId), $"{kind}"));

    /// <summary>Lets the player's own live document be looked at again, without news for the player.</summary>
    public void Wake() => m_IsDocumentMoved = true;

    /// <summary>Tells a player of something that happened once.</summary>
    public void Tell(string playerId, Global.NOTIFICATION_TYPE type, string? id, string? payload)
    {
        m_Signals.Add((Live.Topic.OfPlayer(playerId), Live.Topic.ENTRIES));
        m_Entries.Add((playerId, new() { type = type, id = id, payload = payload }));
    }

    /// <summary>
    /// Gives the player something. It waits in the document until the game's journal says that it was taken, and comes with the answer to this
    /// request or, if that gets lost, with the rewards. So nothing is given twice.
    /// </summary>
    public PlayerData.PendingServerEvents Grant(
        PlayerData.SERVER_EVENTS kind, PurchaseDef? purchase, List<string>? texts = null, List<int>? numbers = null)
    {
        var grant = Describe(kind, purchase, texts, numbers);
        Document.m_PendingServerEventsToValidate.Add($"{grant.m_Id}", grant);
        return grant;
    }

    /// <summary>Something for the player with an id that nothing else of theirs has. It is up to the caller where it waits.</summary>
    public PlayerData.PendingServerEvents Describe(
        PlayerData.SERVER_EVENTS kind, PurchaseDef? purchase, List<string>? texts, List<int>? numbers) => new()
        {
            m_Id = Notes.LastGrant = Math.Max(Notes.LastGrant + 1, Now.ToUnixTimeMilliseconds()),
            m_Event = kind,
            m_PurchaseDef = purchase,
            m_StringData = texts,
            m_IntData = numbers,
        };

    /// <summary>Leaves something for another player, whose own next change takes it up. Nobody writes another one's document.</summary>
    public Task LeaveFor(string playerId, Happening what, string data) =>
        Work.AddWaiting(playerId, $"{what}", data, Now.ToUnixTimeMilliseconds());

    /// <summary>Something will happen to this player at its time.</summary>
    public Task Later(DateTimeOffset due, Happening what, string data) =>
        Work.AddLater(PlayerId, $"{what}", data, due.ToUnixTimeMilliseconds());

    /// <summary>The document as the player gets it, with what stands in tables of its own.</summary>
    public async Task<PlayerData> GetDocumentToSend()
    {
        (Document.velkId, Document.friendCode, Document.banned, Document.bannedImages) = (AccountId, FriendCode, IsBanned, HasBannedImages);
        Document.m_PendingEventsToValidate = [];
        Document.m_Stats.m_SocialPoints = (int)Likes;
        Document.friends = await Work.GetFriends(PlayerId);
        (Document.m_CurrentTeamId, Document.m_CurrentTeamName) = await Work.FindTeamName(PlayerId);
        return Document;
    }

    internal static async Task<PlayerChange> Begin(Work work, string playerId)
    {
        var now = GameClock.UtcNow;
        var row = await work.Lock(playerId, now.ToUnixTimeMilliseconds()) ?? throw new Refusal(StatusCodes.Status404NotFound);
        var document = MessageJson.FromJson<PlayerData>(row.Document);
        document.FillGaps();
        var change = new PlayerChange(work, row, document, now);
        foreach (var happening in await work.TakeHappenings(playerId, now.ToUnixTimeMilliseconds()))
        {
            var (what, at) = (Enum.Parse<Happening>(happening.What), DateTimeOffset.FromUnixTimeMilliseconds(happening.At));
            await Happenings.Apply(change, what, happening.Data, at);
        }
        return change;
    }

    internal async Task Finish()
    {
        Document.m_PendingEventsToValidate = [];
        Notes.Owed = Balances.Owe(Notes.Owed, m_Balances, Balances.Of(Document));
        await Work.Update(PlayerColumns.Of(Document, Notes), AccountId, Likes);
        if (Document.m_RealCollectionValue != m_WealthBefore) await Work.MoveWealthOfTeam(PlayerId, Document.m_RealCollectionValue - m_WealthBefore);
        foreach (var (pool, points) in Contest.CountPoints(Document, Now))
            if (m_PointsBefore.GetValueOrDefault(pool) != points) await Work.SetPoints(pool, PlayerId, points);
        // Always in the same order, or two changes could wait for each other.
        var now = Now.ToUnixTimeMilliseconds();
        foreach (var (topic, kind) in m_Signals)
        {
            var at = await Work.Signal(topic, kind, now);
            if (kind != Live.Topic.ENTRIES) continue;
            // The entries of one player have different times: the number that has just moved keeps others from writing theirs meanwhile.
            foreach (var (player, entry) in m_Entries.Where(entry => Live.Topic.OfPlayer(entry.Player) == topic))
            {
                await Work.AddEntry(player, at, entry);
                at = await Work.Signal(topic, kind, now);
            }
        }
    }

    private sealed class OrdinalPairs : IComparer<(string Topic, string Kind)>
    {
        public static readonly OrdinalPairs Instance = new();

        public int Compare((string Topic, string Kind) a, (string Topic, string Kind) b) =>
            string.CompareOrdinal(a.Topic, b.Topic) is var order and not 0 ? order : string.CompareOrdinal(a.Kind, b.Kind);
    }
}
