using Starveil.Net;

namespace Starveil.Analytics;

/// <summary>
/// What the game still has to tell its server of each player. A record lies on the disk from when it is made until the server has it. Records have no
/// id: the server knows one that it gets twice by its moment. Files and long lists are worked on beside the game.
/// </summary>
internal sealed class TrackingQueue(BackgroundWriter writer)
{
    // Whoever plays for months without a server keeps the newest ones. Somebody has to put what is sent at once into words, within a frame.
    private const int MostRecords = 5000, MostAtOnce = 500;
    private const int SecondsBetweenChecks = 10, SecondsBeforeNextTry = 5, MostSecondsBeforeNextTry = 300;

    /// <summary>By player. Only the writer touches them.</summary>
    private readonly Dictionary<string, List<GameTrackingRequest>> m_Records = [];

    /// <summary>The players whose file was read in this run. Read again, it would bring back what is being sent.</summary>
    private readonly HashSet<string> m_Loaded = [];

    private readonly Hold m_Sending = new();
    private bool m_HasNews;

    /// <summary>Who came in last. Somebody who is just being signed in still plays as who they were before.</summary>
    private string? m_Player;

    private static PersistentManagers Managers => PersistentManagers.Instance;

    /// <summary>The player of now has come in.</summary>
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

    /// <summary>Before a player has come in there is nobody to whom a record could belong.</summary>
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
        // Without an account there is nobody on the server yet to whom the records could belong.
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

            // There may be more behind these.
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
            // A server that is away is nothing that a player would have to know of.
            if (code.IsAway) Log.Info($"[TrackingQueue] The server is away: {code}");
            else Log.Error($"Error sending the game-t ({code})", withStackTrace: true);
            yield return Wait.Seconds(secondsBeforeNextTry);
            secondsBeforeNextTry = Math.Min(2 * secondsBeforeNextTry, MostSecondsBeforeNextTry);
        }
    }

    private void Load(string user, string path, string guestsPath)
    {
        var records = m_Records[user] = Read(path);
        if (user == PlayerData.LOCAL_ID) return;
        // What somebody did without an account is theirs.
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

    /// <summary>False when the disk does not take it. The next record tries again.</summary>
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
