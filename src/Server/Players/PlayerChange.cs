using Starveil.Backend.Data;
using Starveil.Backend.Events;
using Starveil.Backend.Progress;

namespace Starveil.Backend.Players;

/// <summary>
/// A change to one player, who is locked until it ends. It gives access to the player's document and to the tables. Everything that it announces or
/// leaves for others takes effect together with the change, or not at all.
/// </summary>
public sealed class PlayerChange
{
    private readonly SortedSet<(string Topic, string Kind)> m_Signals = new(OrdinalPairs.Instance);
    private readonly List<(string Player, Notification.NotificationInstance Entry)> m_Entries = [];
    private GameLogicManager? m_Rules;

    /// <summary>The balances that the game knows about. Whatever this change takes from them is added to <see cref="PlayerNotes.Owed"/>.</summary>
    private List<int> m_Balances;

    private readonly int m_WealthBefore;
    private readonly Dictionary<string, int> m_PointsBefore;
    private bool m_IsDocumentMoved;

    private PlayerChange(Work work, PlayerRow row, PlayerData document, DateTimeOffset now)
    {
        (Work, Document, Now) = (work, document, now);
        (FriendCode, AccountId, Likes, IsBanned, HasBannedImages) = (row.FriendCode, row.Velk, row.Likes, row.Banned != 0, row.BannedImages != 0);
        Notes = PlayerNotes.Parse(row.Notes);
        m_Balances = Balances.Of(document);
        m_WealthBefore = document.m_RealCollectionValue;
        m_PointsBefore = Contest.CountPoints(document, now);
    }

    public string PlayerId => Document.id;

    /// <summary>The tables, in the transaction of this change.</summary>
    public Work Work { get; }

    public PlayerData Document { get; private set; }
    public PlayerNotes Notes { get; }
    public DateTimeOffset Now { get; }
    public string FriendCode { get; }

    /// <summary>The id of the linked account; null if there is none.</summary>
    public string? AccountId { get; set; }

    public long Likes { get; set; }
    public bool IsBanned { get; }
    public bool HasBannedImages { get; }

    /// <summary>
    /// The rules of the game, with this player's document. Only created if needed, because the first use in a process loads all levels.
    /// </summary>
    public GameLogicManager Rules => m_Rules ??= GameContent.GetRules(Document);

    /// <summary>The live documents that have changed.</summary>
    internal IReadOnlyCollection<string> Topics =>
        m_Signals.Select(signal => signal.Topic).Concat(m_IsDocumentMoved ? [Live.Topic.OfPlayer(PlayerId)] : []).ToHashSet();

    /// <summary>Refuses the request if the player is banned. Call this before changing anything that others can see.</summary>
    public void RefuseBanned()
    {
        if (IsBanned) throw new Refusal(StatusCodes.Status403Forbidden);
    }

    /// <summary>Replaces the player's document with another one, but keeps the player's id.</summary>
    public void Replace(PlayerData document)
    {
        document.id = PlayerId;
        document.FillGaps();
        (Document, m_Rules) = (document, null);
    }

    /// <summary>Marks the present balances as known to the game.</summary>
    internal void Settle() => m_Balances = Balances.Of(Document);

    /// <summary>Notifies a player that something has changed.</summary>
    public void SignalChange(string playerId, Notification.UserNotificationChange kind) => m_Signals.Add((Live.Topic.OfPlayer(playerId), $"{kind}"));

    /// <summary>Notifies all members of a team that something has changed.</summary>
    public void SignalChange(string teamId, TeamNotification.TeamNotificationChange kind) => m_Signals.Add((Live.Topic.OfTeam(teamId), $"{kind}"));

    /// <summary>Has the player's live document read and sent again, although none of its timestamps has changed.</summary>
    public void ResendDocument() => m_IsDocumentMoved = true;

    /// <summary>Notifies a player of a single event.</summary>
    public void Notify(string playerId, Global.NOTIFICATION_TYPE type, string? id, string? payload)
    {
        m_Signals.Add((Live.Topic.OfPlayer(playerId), Live.Topic.ENTRIES));
        m_Entries.Add((playerId, new() { type = type, id = id, payload = payload }));
    }

    /// <summary>
    /// Gives the player something, exactly once. It stays in the document until the game's journal confirms it. The game gets it in the reply to this
    /// request or, if that is lost, with the pending rewards.
    /// </summary>
    public PlayerData.PendingServerEvents Grant(
        PlayerData.SERVER_EVENTS kind, PurchaseDef? purchase, List<string>? texts = null, List<int>? numbers = null)
    {
        var grant = Describe(kind, purchase, texts, numbers);
        Document.m_PendingServerEventsToValidate.Add($"{grant.m_Id}", grant);
        return grant;
    }

    /// <summary>Creates a grant with an id that is unique for the player. The caller has to store it.</summary>
    public PlayerData.PendingServerEvents Describe(
        PlayerData.SERVER_EVENTS kind, PurchaseDef? purchase, List<string>? texts, List<int>? numbers) => new()
        {
            m_Id = Notes.LastGrant = Math.Max(Notes.LastGrant + 1, Now.ToUnixTimeMilliseconds()),
            m_Event = kind,
            m_PurchaseDef = purchase,
            m_StringData = texts,
            m_IntData = numbers,
        };

    /// <summary>
    /// Leaves something for another player, to be applied by that player's next change. No change writes to the document of another player.
    /// </summary>
    public Task LeaveFor(string playerId, Happening what, string data) =>
        Work.AddWaiting(playerId, $"{what}", data, Now.ToUnixTimeMilliseconds());

    /// <summary>Schedules something that will happen to this player.</summary>
    public Task Later(DateTimeOffset due, Happening what, string data) =>
        Work.AddLater(PlayerId, $"{what}", data, due.ToUnixTimeMilliseconds());

    /// <summary>Returns the document as the game expects it, including what is stored in other tables.</summary>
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
        // Always in the same order, so that two changes don't cause a deadlock.
        var now = Now.ToUnixTimeMilliseconds();
        foreach (var (topic, kind) in m_Signals)
        {
            var at = await Work.Signal(topic, kind, now);
            if (kind != Live.Topic.ENTRIES) continue;
            // The entries of a player need different times. The row of the timestamp is already locked, so no other change can add entries meanwhile.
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
