using System.Net.ServerSentEvents;
using System.Runtime.CompilerServices;
using Microsoft.Extensions.Hosting;
using Starveil.Backend.Data;

namespace Starveil.Backend.Live;

/// <summary>Live documents: one for each player and one for each team, sent to the listeners whenever something has changed.</summary>
internal sealed class LiveDocuments : IDisposable
{
    private const int MostEntries = 50;

    /// <summary>For one player and one document. Broken connections count until the server notices them.</summary>
    private const int MostStreams = 10;

    private static readonly TimeSpan EntriesStay = TimeSpan.FromDays(7), BetweenPings = TimeSpan.FromSeconds(20);

    private readonly Database m_Database;
    private readonly PlayerStore m_Players;
    private readonly TownTalk m_Talk;
    private readonly TimeProvider m_Clock;
    private readonly CancellationToken m_End;

    /// <summary>By topic, the oldest first.</summary>
    private readonly Dictionary<string, List<Listener>> m_Listeners = [];

    public LiveDocuments(Database database, PlayerStore players, TownTalk talk, TimeProvider clock, IHostApplicationLifetime lifetime)
    {
        (m_Database, m_Players, m_Talk, m_Clock, m_End) = (database, players, talk, clock, lifetime.ApplicationStopping);
        database.OnMoved += Wake;
    }

    public void Dispose() => m_Database.OnMoved -= Wake;

    /// <summary>Streams the player's document, at once and after every change, with pings in between.</summary>
    public IAsyncEnumerable<SseItem<string>> ListenToPlayer(Caller caller, CancellationToken gone) =>
        Listen(caller.Id, Topic.OfPlayer(caller.Id), async () => MessageJson.ToJson(await GetOfPlayer(caller.Id)), gone);

    /// <summary>Streams the document of the player's team, at once and after every change, until the player leaves the team.</summary>
    public IAsyncEnumerable<SseItem<string>> ListenToTeam(Caller caller, string teamId, CancellationToken gone) =>
        Listen(caller.Id, Topic.OfTeam(teamId),
        async () => await GetTeamId(caller.Id) == teamId ? MessageJson.ToJson(await GetOfTeam(teamId)) : null, gone);

    /// <summary>Notes which build the player is using. If it has changed, all listeners of the player are notified.</summary>
    public async Task Welcome(Caller caller)
    {
        var notes = await m_Database.Read(work => work.GetNotes(caller.Id)) ?? throw new Refusal(StatusCodes.Status404NotFound);
        if (notes.Build == caller.Build) return;
        await m_Players.Change(caller.Id, change =>
        {
            change.Notes.Build = caller.Build;
            change.ResendDocument();
        });
    }

    public Task<Notification> GetOfPlayer(string playerId) => m_Database.Read(async work =>
    {
        var notes = await work.GetNotes(playerId) ?? throw new Refusal(StatusCodes.Status404NotFound);
        var entries = await work.GetEntries(playerId, (GameClock.UtcNow - EntriesStay).ToUnixTimeMilliseconds(), MostEntries);
        return new Notification
        {
            id = playerId,
            creationTime = default,
            lastBuild = notes.Build,
            lastDeviceId = notes.Device,
            timestamps = Times(await work.GetSignals(Topic.OfPlayer(playerId))),
            notifications = entries.ConvertAll(ToEntry),
        };
    });

    public async Task<TeamNotification> GetOfTeam(string teamId)
    {
        await m_Talk.CatchUp(teamId);
        return new()
        {
            id = teamId,
            creationTime = default,
            timestamps = Times(await m_Database.Read(work => work.GetSignals(Topic.OfTeam(teamId)))),
        };
    }

    public Task<string?> GetTeamId(string playerId) => m_Database.Read(work => work.FindTeamOf(playerId));

    private async IAsyncEnumerable<SseItem<string>> Listen(
        string playerId, string topic, Func<Task<string?>> read, [EnumeratorCancellation] CancellationToken gone)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(gone, m_End);
        var listener = new Listener(playerId);
        Add(listener, topic);
        try
        {
            for (string? last = null; !end.IsCancellationRequested && !listener.IsOver;)
            {
                if (await read() is not { } document) yield break;
                // The document is read for every ping, too, in case the notification of a change got lost.
                yield return document == last ? new("", "ping") : new(document, "document");
                last = document;
                await WaitForNews(listener, playerId, end.Token);
            }
        }
        finally
        {
            Remove(listener, topic);
        }
    }

    private void Add(Listener listener, string topic)
    {
        lock (m_Listeners)
        {
            if (!m_Listeners.TryGetValue(topic, out var all)) m_Listeners[topic] = all = [];
            var earlier = all.FindAll(other => other.PlayerId == listener.PlayerId && !other.IsOver);
            if (earlier.Count >= MostStreams) earlier[0].End();
            all.Add(listener);
        }
    }

    private void Remove(Listener listener, string topic)
    {
        lock (m_Listeners)
        {
            m_Listeners[topic].Remove(listener);
            if (m_Listeners[topic].Count == 0) m_Listeners.Remove(topic);
        }
    }

    /// <summary>Waits until the topic has changed, until the next ping, or until something that was due for the player has been applied.</summary>
    private async Task WaitForNews(Listener listener, string playerId, CancellationToken end)
    {
        var (now, due) = (m_Clock.GetUtcNow(), await m_Database.Read(work => work.FindNextDue(playerId)));
        var wait = due is { } time ? DateTimeOffset.FromUnixTimeMilliseconds(time) - now : BetweenPings;
        if (wait < BetweenPings)
        {
            if (wait > TimeSpan.Zero) await listener.Wait(wait, m_Clock, end);
            if (!end.IsCancellationRequested && m_Clock.GetUtcNow() - now >= wait) await m_Players.Change(playerId, _ => { });
        }
        else
        {
            await listener.Wait(BetweenPings, m_Clock, end);
        }
    }

    private void Wake(string? topic)
    {
        lock (m_Listeners)
        {
            var listeners = topic == null ? m_Listeners.Values.SelectMany(all => all) : m_Listeners.GetValueOrDefault(topic) ?? [];
            foreach (var listener in listeners) listener.Wake();
        }
    }

    private static OrderedDictionary<string, long> Times(List<SignalRow> signals) =>
        new(signals.Where(signal => signal.Kind != Topic.ENTRIES).Select(signal => KeyValuePair.Create(signal.Kind, signal.At)));

    private static Notification.NotificationInstance ToEntry(EntryRow row) =>
        new() { type = (Global.NOTIFICATION_TYPE)row.Type, timestamp = row.At, id = row.Id, payload = row.Payload };

    /// <summary>An open stream. Nothing of it is disposed of, because it may still be woken after its end.</summary>
    private sealed class Listener(string playerId)
    {
        private readonly SemaphoreSlim m_News = new(0, 1);

        public string PlayerId => playerId;
        public bool IsOver { get; private set; }

        public void End()
        {
            IsOver = true;
            Wake();
        }

        public void Wake()
        {
            lock (m_News)
                if (m_News.CurrentCount == 0) m_News.Release();
        }

        public async Task Wait(TimeSpan atMost, TimeProvider clock, CancellationToken end)
        {
            using var enough = new CancellationTokenSource(atMost, clock);
            using var any = CancellationTokenSource.CreateLinkedTokenSource(enough.Token, end);
            await m_News.WaitAsync(any.Token).ContinueWith(_ => { }, TaskScheduler.Default);
        }
    }
}
