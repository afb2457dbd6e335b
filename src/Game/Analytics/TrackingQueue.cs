using Starveil.Net;

namespace Starveil.Analytics;

/// <summary>
/// The records that the game's own server has not received yet, by player. Each record is on the disk from when it is created until the server has
/// it. Records have no id: if the server gets one twice, it recognises it by its time. Files and long lists are handled in the background.
/// </summary>
internal sealed class TrackingQueue(BackgroundWriter writer)
{
    // If there is no server for months, only the newest records are kept. A batch is limited because it has to be serialised within a frame.
    private const int MostRecords = 5000, MostAtOnce = 500;
    private const int SecondsBetweenChecks = 10, SecondsBeforeNextTry = 5, MostSecondsBeforeNextTry = 300;

    /// <summary>By player. Only tasks of the writer may access them.</summary>
    private readonly Dictionary<string, List<GameTrackingRequest>> m_Records = [];

    /// <summary>The players whose file has been read in this run. Reading it again would bring back records that are being sent.</summary>
    private readonly HashSet<string> m_Loaded = [];

    private readonly Hold m_Sending = new();
    private bool m_HasNews;

    /// <summary>The player whose document was loaded last. During a sign-in, that is still the previous player.</summary>
    private string? m_Player;

    private static PersistentManagers Managers => PersistentManagers.Instance;

    /// <summary>Called when a player's document has been loaded. Reads their records.</summary>
    public void Load()
    {
        var user = m_Player = GameUtils.GetUserId();
        if (m_Loaded.Add(user))
        {
            var (path, guestsPath) = (JsonFileUtility.GetGameTrackingFilePath(user), JsonFileUtility.GetGameTrackingFilePath(PlayerData.LOCAL_ID));
            writer.Do(() => Load(user, path, guestsPath));
        }
        StartFlush();
    }

    /// <summary>Stores a record for the current player. It is dropped if no document has been loaded yet.</summary>
    public void Add(GameTrackingRequest record)
    {
        if (m_Player is not { } user) return;
        var path = JsonFileUtility.GetGameTrackingFilePath(user);
        writer.Do(() =>
        {
            var records = m_Records[user];
            records.Add(record);
            if (records.Count > MostRecords) records.RemoveRange(0, records.Count - MostRecords);
            Save(records, path);
        });
        StartFlush();
    }

    private void StartFlush()
    {
        m_HasNews = true;
        if (!m_Sending.IsHeld) Managers.StartRoutine(Flush());
    }

    /// <summary>Sends what there is, a batch at a time, until nothing is left.</summary>
    private IEnumerator Flush()
    {
        using var sending = m_Sending.Take(nameof(TrackingQueue));
        var secondsBeforeNextTry = SecondsBeforeNextTry;
        // Players without an account are not on the server yet, so it could not store their records.
        while (m_HasNews && GameUtils.GetUserId() is var user && user != PlayerData.LOCAL_ID && m_Loaded.Contains(user))
        {
            if (!Managers.IsOnline())
            {
                yield return Wait.Seconds(SecondsBetweenChecks);
                continue;
            }
            m_HasNews = false;
            var batch = writer.Do(() => m_Records[user].Take(MostAtOnce).ToList());
            yield return batch;
            if (batch.Result.Count == 0) continue;

            // There may be more after this batch.
            m_HasNews = true;
            var code = ResponseCode.UNDEFINED;
            var message = new GameTrackingRequests(batch.Result);
            yield return Area.Tell(
                response => Area.Server.PostWithBody(response, message, "players/self/game-tracking"), (result, _) => code = result);
            if (code == ResponseCode.SUCCESS)
            {
                var path = JsonFileUtility.GetGameTrackingFilePath(user);
                writer.Do(() => Forget(user, batch.Result, path));
                secondsBeforeNextTry = SecondsBeforeNextTry;
                continue;
            }
            // Players see errors, and they need not know that the server is away.
            if (code.IsAway) Log.Info($"[TrackingQueue] The server is unavailable: {code}");
            else Log.Error($"Error sending the game-t ({code})", withStackTrace: true);
            yield return Wait.Seconds(secondsBeforeNextTry);
            secondsBeforeNextTry = Math.Min(2 * secondsBeforeNextTry, MostSecondsBeforeNextTry);
        }
    }

    private void Load(string user, string path, string guestsPath)
    {
        var records = m_Records[user] = Read(path);
        if (user == PlayerData.LOCAL_ID) return;
        // What the player did without an account belongs to their account now.
        var earlier = m_Records.GetValueOrDefault(PlayerData.LOCAL_ID) ?? Read(guestsPath);
        if (earlier.Count == 0) return;
        records.InsertRange(0, earlier);
        if (!Save(records, path)) return;
        earlier.Clear();
        Save(earlier, guestsPath);
    }

    private void Forget(string user, List<GameTrackingRequest> sent, string path)
    {
        var records = m_Records[user];
        records.RemoveAll(new HashSet<GameTrackingRequest>(sent, ReferenceEqualityComparer.Instance).Contains);
        Save(records, path);
    }

    private static List<GameTrackingRequest> Read(string path)
    {
        try
        {
            var records = SafeFile.Read(
                path, MessageJson.FromJson<List<GameTrackingRequest>>, (message, _) => Log.Warning($"[TrackingQueue] {message}"));
            return records ?? [];
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[TrackingQueue] {cause.Message}");
            return [];
        }
    }

    /// <summary>False if the disk refused. The next record tries again.</summary>
    private static bool Save(List<GameTrackingRequest> records, string path)
    {
        try
        {
            SafeFile.Write(path, MessageJson.ToJson(records));
            return true;
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"[TrackingQueue] {cause.Message}");
            return false;
        }
    }
}
