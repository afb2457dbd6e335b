using System.Buffers;
using System.Diagnostics.CodeAnalysis;
using System.Text;
using System.Text.Json;

namespace Starveil.Rules;

/// <summary>The player's document: installing, saving, loading and resetting it, and the team it names.</summary>
public sealed partial class GameLogicManager
{
    /// <summary>Kept between saves, because a long journal makes the text big enough to trouble the garbage collector.</summary>
    private readonly ArrayBufferWriter<byte> m_SaveBuffer = new();

    /// <summary>The task that writes the buffer to the disk. Wait for it before using the buffer or the file, so that saves stay in order.</summary>
    private Task m_Writing = Task.CompletedTask;

    /// <summary>Why the newest save has not reached the disk; null if it has. The game continues, and each save tries again.</summary>
    public string? m_SaveProblem { get; private set; }

    /// <summary>
    /// Installs a player's document, or none if it is null. From now on, each save writes the file at the path if <paramref name="saveLocal"/> is
    /// set, and then calls <paramref name="OnSave"/> with the document.
    /// </summary>
    public void SetPlayerData(PlayerData? playerData, string? playerDataPath, Action<PlayerData?>? OnSave, bool saveLocal)
    {
        if (playerData != null) Repair(playerData);
        m_PlayerData = playerData;
        m_PlayerDataPath = playerDataPath;
        m_PlayerLocalState = new PlayerLocalState();
        m_AppliedServerEvents.Clear();
        OnSavePlayerData = () =>
        {
            if (saveLocal) SaveOnDevice();
            OnSave?.Invoke(m_PlayerData);
        };
    }

    /// <summary>Writes the document to a file and returns the text written.</summary>
    public string SaveLocal(string path)
    {
        FillSaveBuffer();
        SafeFile.Write(path, m_SaveBuffer.WrittenSpan);
        return Encoding.UTF8.GetString(m_SaveBuffer.WrittenSpan);
    }

    /// <summary>The text of a saved document; null when there is none.</summary>
    public string? LoadLocal(string path)
    {
        m_Writing.Wait();
        return SafeFile.Read(path, CheckDocument, (message, _) => RulesLog.Warning(message));

        static string CheckDocument(string text)
        {
            ParseDocument(text);
            return text;
        }
    }

    /// <summary>Parses a saved document; throws if the text is something else, even if it is valid JSON.</summary>
    public static PlayerData ParseDocument(string text)
    {
        var player = JsonSerializer.Deserialize<PlayerData>(text, GetCachedSerializer());
        return FindDamage(player) is { } damage ? throw new JsonException($"As a player's document, {damage}.") : player!;
    }

    public void DeleteLocal(string path)
    {
        m_Writing.Wait();
        SafeFile.Delete(path);
    }

    /// <summary>Turns the document into a new player's.</summary>
    public void ResetPlayer(bool skipIntro)
    {
        var firstJewelId = GetFirstJewelId();
        Player.ResetToDefault(firstJewelId);
        Player.m_CollectionValue = m_LoadedJewels[firstJewelId].m_BaseValue;
        Player.SetGameIntroFlag(skipIntro);
        Save();
    }

    /// <summary>
    /// Removes the player from their team and closes its ranking events for them. Returns the ids of those events. Events that are over stay as they
    /// are, because the server still has to pay for them.
    /// </summary>
    public List<string> RemoveTeam()
    {
        Player.m_CurrentTeamId = null;
        Player.m_CurrentTeamName = null;

        var closed = new List<string>();
        foreach (var (id, ranking) in Player.m_SubscribedRankingEvents)
        {
            var state = ranking.m_State;
            bool isUnpaid = !state.m_Claimed && state.HasEnded(Player.GetCurrentTimeOffset());
            if (state.m_PoolType is EventDefBase.POOL_TYPE.TEAMS or EventDefBase.POOL_TYPE.COOP && !isUnpaid)
            {
                (state.m_Claimed, state.m_PoolId) = (true, "");
                closed.Add(id);
            }
        }
        return closed;
    }

    public void SetTeam(string teamId, string teamName) => (Player.m_CurrentTeamId, Player.m_CurrentTeamName) = (teamId, teamName);

    /// <summary>The short code of a difficulty, as the ids of the win rewards carry it.</summary>
    public static string GetLevelDifficultyString(Level.DIFFICULTY diff) => diff switch
    {
        Level.DIFFICULTY.NORMAL => "N",
        Level.DIFFICULTY.DIFFICULT => "D",
        Level.DIFFICULTY.SUPER_DIFFICULT => "SD",
        _ => throw new ArgumentException("Invalid difficulty"),
    };

    /// <summary>What winning a level grants; null below the level from which there are rewards.</summary>
    public PurchaseDef? GetWinPurchaseDef(Level.DIFFICULTY diff) => m_PlayerData?.m_Level < Global.UNLOCK_LEVEL_REWARDS
        ? null
        : m_LoadedPurchases.GetValueOrDefault($"WinLevel_{GetLevelDifficultyString(diff)}");

    /// <summary>Returns the coins in the reward for winning, without the gold that is found on the board.</summary>
    public int GetWinCoins(Level.DIFFICULTY diff) => AmountOf(GetWinPurchaseDef(diff), Global.CURRENCY_TYPE.SOFT);

    [MemberNotNullWhen(true, nameof(m_PlayerDataPath))]
    private bool HasFile => m_PlayerData != null && !string.IsNullOrEmpty(m_PlayerDataPath);

    /// <summary>
    /// Writes the document into the buffer. The save time in it tells which journal entries the file contains, so that they can be dropped once a
    /// server has accepted the file.
    /// </summary>
    private void FillSaveBuffer()
    {
        m_Writing.Wait();
        var document = m_CurrentGame is { m_GameStats.m_IsWin: true } && Player.m_Playing ? CopyWithWin(m_CurrentGame) : Player;
        document.UpdateSaveTime();
        m_SaveBuffer.ResetWrittenCount();
        using (var writer = new Utf8JsonWriter(m_SaveBuffer, new JsonWriterOptions { Encoder = GetCachedSerializer().Encoder }))
        {
            JsonSerializer.Serialize(writer, document, GetCachedSerializer());
        }
    }

    private void WriteSaveBuffer(string path)
    {
        try
        {
            SafeFile.Write(path, m_SaveBuffer.WrittenSpan);
            m_SaveProblem = null;
        }
        catch (Exception cause)
        {
            // Catches everything, because an exception would be thrown again wherever the game waits for the task.
            if (m_SaveProblem == null) RulesLog.Warning($"The player's document cannot be saved: {cause.Message}");
            m_SaveProblem = cause.Message;
        }
    }

    /// <summary>
    /// Returns a copy of the document as it will be after the player has left the level that they have won. The level stays open until then, but the
    /// player keeps the win even if the program is killed.
    /// </summary>
    private PlayerData CopyWithWin(Simulator wonGame)
    {
        var rules = new GameLogicManager(this) { m_PlayerData = CopyPlayer(), m_CurrentGame = wonGame, m_LevelIsFree = m_LevelIsFree };
        rules.TriggerEndOfLevel(onlyLocalSave: true);
        return rules.m_PlayerData;
    }

    private PlayerData CopyPlayer()
    {
        // The journal can be far longer than the rest, so its entries are shared. Only the last one can still change: it will lose its statistics.
        var journal = Player.m_PendingEventsToValidate;
        try
        {
            Player.m_PendingEventsToValidate = null;
            var copy = Copy(Player);
            copy.m_PendingEventsToValidate = journal?.ConvertAll(entry => entry != m_LastGameplayEvent
                ? entry
                : new PlayerData.PendingEvents { m_Event = entry.m_Event, m_Params = entry.m_Params, m_TimeStamp = entry.m_TimeStamp });
            return copy;
        }
        finally
        {
            Player.m_PendingEventsToValidate = journal;
        }
    }
}
