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

    /// <summary>Brings the buffer to the disk. Whoever needs the buffer or the file waits for it, so that saves keep their order.</summary>
    private Task m_Writing = Task.CompletedTask;

    /// <summary>Why the newest save has not reached the disk; null when it has. The game goes on, and each save tries again.</summary>
    public string? m_SaveProblem { get; private set; }

    /// <summary>
    /// Installs a player's document and what saving does from now on: write the file at the path if asked to, then hand
    /// the document to the callback. Without a document the player is uninstalled.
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

    /// <summary>The player has left their team: its ranking events are closed for them, and their ids are returned.</summary>
    public List<string> RemoveTeam()
    {
        Player.m_CurrentTeamId = null;
        Player.m_CurrentTeamName = null;

        var closed = new List<string>();
        foreach (var (id, ranking) in Player.m_SubscribedRankingEvents)
        {
            if (ranking.m_State.m_PoolType is EventDefBase.POOL_TYPE.TEAMS or EventDefBase.POOL_TYPE.COOP)
            {
                ranking.m_State.m_Claimed = true;
                ranking.m_State.m_PoolId = "";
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

    /// <summary>The coins among it, without the gold that is found on the board.</summary>
    public int GetWinCoins(Level.DIFFICULTY diff) => AmountOf(GetWinPurchaseDef(diff), Global.CURRENCY_TYPE.SOFT);

    [MemberNotNullWhen(true, nameof(m_PlayerDataPath))]
    private bool HasFile => m_PlayerData != null && !string.IsNullOrEmpty(m_PlayerDataPath);

    /// <summary>
    /// The save time goes into the file: it tells which journal entries the file holds, and so which ones a server that has
    /// taken the file needs no more.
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
            // Whatever it is, it must not reach those who wait for the writing: they would all fail from then on.
            if (m_SaveProblem == null) RulesLog.Warning($"The player's document cannot be saved: {cause.Message}");
            m_SaveProblem = cause.Message;
        }
    }

    /// <summary>
    /// The document as it will be when the player leaves the level that they have won. Until then the level stays open, but a program that is killed
    /// meanwhile must not cost them the win.
    /// </summary>
    private PlayerData CopyWithWin(Simulator wonGame)
    {
        var rules = new GameLogicManager(this) { m_PlayerData = CopyPlayer(), m_CurrentGame = wonGame, m_LevelIsFree = m_LevelIsFree };
        rules.TriggerEndOfLevel(onlyLocalSave: true);
        return rules.m_PlayerData;
    }

    private PlayerData CopyPlayer()
    {
        // A journal can be far longer than the rest. Its entries do not change any more, but for the last one, which gives its statistics away.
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

    private static string CheckDocument(string text) => FindDamage(JsonSerializer.Deserialize<PlayerData>(text, GetCachedSerializer())) is { } damage
        ? throw new JsonException($"As a player's document, {damage}.")
        : text;
}
