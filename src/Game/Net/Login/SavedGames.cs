using System.Text.Json.Nodes;

namespace Starveil.Net;

/// <summary>
/// The two games that can be on the device: that of the player who is signed in, and one without an account. Each can become the other, and neither
/// is lost if the program is killed in between.
/// </summary>
internal sealed class SavedGames(PersistentManagers managers)
{
    private readonly GameLogicManager m_Rules = managers.m_OrrinDataManager.m_GameLogicManager;

    private static string GuestsPath => JsonFileUtility.GetDataPath(PlayerData.LOCAL_ID);

    /// <summary>The game without an account, as JSON; null if there is none.</summary>
    public string? LoadGuests() => m_Rules.LoadLocal(GuestsPath);

    /// <summary>The current state of the signed-in player's game, as JSON; null if there is none.</summary>
    public string? LoadPlayers() => m_Rules.m_PlayerData is { } played && played.id == GameUtils.GetUserId()
        ? MessageJson.ToJson(played)
        : m_Rules.LoadLocal(JsonFileUtility.GetPlayerDataFilePath());

    /// <summary>Gives the game without an account to the player who is now signed in. False if the disk refused; nothing has changed then.</summary>
    public bool GiveToPlayer()
    {
        if (!Rename(GuestsPath, JsonFileUtility.GetPlayerDataFilePath(), GameUtils.GetUserId())) return false;
        if (m_Rules.m_SaveProblem == null) m_Rules.DeleteLocal(GuestsPath);
        return true;
    }

    /// <summary>
    /// Signs out a player whom the server has forgotten. Their game becomes one without an account. False if the disk refused; nothing has changed
    /// then.
    /// </summary>
    public bool LeaveToGuest(CloudHandler cloud)
    {
        var path = JsonFileUtility.GetPlayerDataFilePath();
        // While a player is signed in, only their own game is saved, so the one without an account is older.
        if (File.Exists(path)) SetGuestsAside();
        if (!Rename(path, GuestsPath, PlayerData.LOCAL_ID)) return false;
        // Sign out last, because a start without a connection looks for the game of the player who is signed in.
        cloud.LogoutUser();
        if (m_Rules.m_SaveProblem == null) m_Rules.DeleteLocal(path);
        return true;
    }

    public void SetGuestsAside() => SetAside(GuestsPath);

    public void SetPlayersAside() => SetAside(JsonFileUtility.GetPlayerDataFilePath());

    /// <summary>
    /// Moves a game to another file and id, whether or not it is being played. The journal is dropped: a server that takes over a whole game does not
    /// need it, and a server that already has the game must not get the same entries twice.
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
        if (SafeFile.SetAside(path) is { } aside) Log.Info($"[SavedGames] A game was set aside as {aside}", toCrashReport: true);
    }
}
