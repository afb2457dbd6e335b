using System.Globalization;
using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>Knows whether others have written in the team's chat since the player last looked.</summary>
public sealed class TeamChatUnreadTracker
{
    // In milliseconds of Unix time.
    private const string LastSeenKey = "LastTeamMessageSeen";

    private bool m_IsUnread;

    private static Preferences Preferences => PersistentManagers.Instance.Preferences;

    private static long LastSeen => long.TryParse(Preferences.GetText(LastSeenKey), CultureInfo.InvariantCulture, out var time) ? time : 0;

    public bool IsUnread() => m_IsUnread;

    /// <summary>Marks everything up to a time as read, and nothing later: the clock may have been ahead.</summary>
    public void MarkRead(DateTimeOffset newest)
    {
        SetUnread(false);
        var time = newest.ToUnixTimeMilliseconds();
        if (time == LastSeen) return;
        Preferences.Set(LastSeenKey, time.ToString(CultureInfo.InvariantCulture));
        Preferences.Save();
    }

    /// <summary>Marks the chat as unread after something has happened in it, unless the player is looking at it.</summary>
    public void Refresh()
    {
        if (MenusScreenManager.Instance?.m_TeamController.m_ChatController.IsActive != true) SetUnread(true);
    }

    /// <summary>Checks the chat that is loaded at a login for unread entries.</summary>
    public void OnTeamEvents(List<TeamApi.TeamEvent>? entries)
    {
        var lastSeen = LastSeen;
        SetUnread(entries?.Exists(entry =>
            entry.userId != GameUtils.PlayerData?.id && entry.creationTime.ToUnixTimeMilliseconds() > lastSeen) == true);
    }

    private void SetUnread(bool value)
    {
        if (m_IsUnread == value) return;
        m_IsUnread = value;
        MenusScreenManager.Instance?.m_HomeScreenController.SetupHomeMenusButtons();
    }
}
