using Kind = Starveil.Rules.PlayerData.PLAYER_EVENTS;

namespace Starveil.Rules;

/// <summary>
/// The last part of every operation: when its conditions are met and the document is changed, it adds one entry to the journal, from which the server
/// replays what the player did, and saves. An operation that is refused does neither.
/// </summary>
public sealed partial class GameLogicManager
{
    /// <summary>Saves the player's document. Does nothing while a level is running, when only the file on the device is written.</summary>
    public void Save()
    {
        if (m_CurrentGame == null) OnSavePlayerData?.Invoke();
    }

    /// <summary>Writes the device's own file, when there are a player and a path.</summary>
    public void SaveOnDevice()
    {
        if (HasFile)
        {
            FillSaveBuffer();
            WriteSaveBuffer(m_PlayerDataPath);
        }
    }

    /// <summary>
    /// Writes the file on the device in the background, so that a running level does not wait for the disk. The task ends when the file is written.
    /// </summary>
    public Task SaveMoveOnDevice()
    {
        if (HasFile)
        {
            FillSaveBuffer();
            var path = m_PlayerDataPath;
            m_Writing = Task.Run(() => WriteSaveBuffer(path));
        }
        return m_Writing;
    }

    /// <summary>Writes the device's own file and returns its text, which can be long; empty when there is no player or no path.</summary>
    public string SaveLocal() => HasFile ? SaveLocal(m_PlayerDataPath) : "";

    /// <summary>The player's document. Throws if there is none, which is a mistake of the caller.</summary>
    private PlayerData Player => m_PlayerData ?? throw new InvalidOperationException("No player is installed: call SetPlayerData first.");

    private Simulator CurrentGame => m_CurrentGame ?? throw new InvalidOperationException("No level is running.");

    private void JournalAndSave(Kind kind, params string?[] parameters)
    {
        Journal(kind, parameters);
        Save();
    }

    private void Journal(Kind kind, params string?[] parameters) => Append(NewEntry(kind, parameters));

    /// <summary>
    /// Journals an action in the running level. The level's statistics are a single object that keeps changing, so only the newest entry refers to
    /// them.
    /// </summary>
    private void JournalGameplay(Kind kind, params string?[] parameters)
    {
        m_LastGameplayEvent?.m_GStats = null;
        m_LastGameplayEvent = NewEntry(kind, parameters);
        m_LastGameplayEvent.m_GStats = CurrentGame.GetGameStats();
        Append(m_LastGameplayEvent);
    }

    private static PlayerData.PendingEvents NewEntry(Kind kind, params string?[] parameters) =>
        new() { m_Event = kind, m_Params = parameters.Length == 0 ? null : [.. parameters] };

    // If there is no journal, nobody checks the player.
    private void Append(PlayerData.PendingEvents entry) => m_PlayerData?.m_PendingEventsToValidate?.Add(entry);
}
