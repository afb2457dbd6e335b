using System.Text.Json.Nodes;

namespace Starveil.Net;

/// <summary>
/// The two games that can lie on the device: that of the player who is signed in, and that of somebody without an account. Each can become the
/// other, and the program may be killed on the way.
/// </summary>
internal sealed class SavedGames(PersistentManagers managers)
{
    private readonly GameLogicManager m_Rules = managers.m_OrrinDataManager.m_GameLogicManager;

    private static string GuestsPath => JsonFileUtility.GetDataPath(PlayerData.LOCAL_ID);

    /// <summary>The text of the game without an account; null when there is none.</summary>
    public string? LoadGuests() => m_Rules.LoadLocal(GuestsPath);

    /// <summary>The text of the player's own game as it is now; null when there is none.</summary>
    public string? LoadPlayers() => m_Rules.m_PlayerData is { } played && played.id == GameUtils.GetUserId()
        ? MessageJson.ToJson(played)
        : m_Rules.LoadLocal(JsonFileUtility.GetPlayerDataFilePath());

    /// <summary>Whoever has played without an account has one now. False when the disk does not take it, and nothing has changed.</summary>
    public bool GiveToPlayer()
    {
        if (!Rename(GuestsPath, JsonFileUtility.GetPlayerDataFilePath(), GameUtils.GetUserId())) return false;
        if (m_Rules.m_SaveProblem == null) m_Rules.DeleteLocal(GuestsPath);
        return true;
    }

    /// <summary>The server has forgotten the player, who is signed out and goes on without an account. False as above.</summary>
    public bool LeaveToGuest(CloudHandler cloud)
    {
        var path = JsonFileUtility.GetPlayerDataFilePath();
        // Whoever is signed in saves no other game, so one without an account is older.
        if (File.Exists(path)) SetGuestsAside();
        if (!Rename(path, GuestsPath, PlayerData.LOCAL_ID)) return false;
        // Not earlier: a start without a connection looks for the game of whoever is signed in.
        cloud.LogoutUser();
        if (m_Rules.m_SaveProblem == null) m_Rules.DeleteLocal(path);
        return true;
    }

    public void SetGuestsAside() => SetAside(GuestsPath);

    public void SetPlayersAside() => SetAside(JsonFileUtility.GetPlayerDataFilePath());

    /// <summary>
    /// The game under another name, be it played at the moment or not. Its journal stays behind: a server that takes a game over asks for none, and
    /// one that has taken it, without the device hearing of it, must not be told the same twice.
    /// </summary>
    private bool Rename(string from, string to, string id)
    {
        if (m_Rules.m_PlayerData is { } played && m_Rules.m_PlayerDataPath == from)
        {
            managers.m_LastPlayerId = played.id = id;
            played.m_PendingEventsToValidate = [];
            m_Rules.m_PlayerDataPath = to;
            m_Rules.SaveOnDevice();
            return true;
        }
        if (m_Rules.LoadLocal(from) is not { } text) return true;
        var document = JsonNode.Parse(text)!;
        document[nameof(PlayerData.id)] = id;
        document[nameof(PlayerData.m_PendingEventsToValidate)] = new JsonArray();
        try
        {
            SafeFile.Write(to, document.ToJsonString(MessageJson.Writing));
            return true;
        }
        catch (Exception cause) when (cause is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[SavedGames] {to} cannot be written: {cause.Message}");
            return false;
        }
    }

    private static void SetAside(string path)
    {
        if (SafeFile.SetAside(path) is { } aside) Log.Info($"[SavedGames] A game was put aside as {aside}", toCrashReport: true);
    }
}
