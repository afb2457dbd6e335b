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

    /// <summary>
    /// Installs a player's document and what saving does from now on: write the file at the path if asked to, then hand
    /// the document to the callback. Without a document the player is uninstalled.
    /// </summary>
    public void SetPlayerData(PlayerData? playerData, string? playerDataPath, Action<PlayerData?>? OnSave, bool saveLocal)
    {
        playerData?.FillGaps();
        m_PlayerData = playerData;
        m_PlayerDataPath = playerDataPath;
        m_PlayerLocalState = new PlayerLocalState();
        OnSavePlayerData = () =>
        {
            if (saveLocal)
            {
                SaveOnDevice();
            }
            OnSave?.Invoke(m_PlayerData);
        };
    }

    /// <summary>Writes the document to a file and returns the text written.</summary>
    public string SaveLocal(string path)
    {
        WriteDocument(path);
        return Encoding.UTF8.GetString(m_SaveBuffer.WrittenSpan);
    }

    /// <summary>The text of a saved document; null when there is none.</summary>
    public string? LoadLocal(string path) => SafeFile.Read(path, CheckDocument, (message, _) => RulesLog.Warning(message));

    public void DeleteLocal(string path) => SafeFile.Delete(path);

    /// <summary>Turns the document into a new player's.</summary>
    public void ResetPlayer(bool skipIntro)
    {
        var firstJewelId = GetFirstJewelId();
        Player.ResetToDefault(firstJewelId);
        Player.m_CollectionValue = m_LoadedJewels[firstJewelId].m_BaseValue;
        Player.SetGameIntroFlag(skipIntro);
        Save();
    }

    /// <summary>The player has left his team: its ranking events are closed for him, and their ids are returned.</summary>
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
    private void WriteDocument(string path)
    {
        Player.UpdateSaveTime();
        m_SaveBuffer.ResetWrittenCount();
        using (var writer = new Utf8JsonWriter(m_SaveBuffer, new JsonWriterOptions { Encoder = GetCachedSerializer().Encoder }))
        {
            JsonSerializer.Serialize(writer, Player, GetCachedSerializer());
        }
        SafeFile.Write(path, m_SaveBuffer.WrittenSpan);
    }

    private static string CheckDocument(string text) => JsonSerializer.Deserialize<PlayerData>(text, GetCachedSerializer()) != null
        ? text
        : throw new JsonException("The document says nothing.");
}
