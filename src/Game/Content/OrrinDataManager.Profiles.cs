using Starveil.Net;

namespace Starveil.Content;

/// <summary>The profiles of other players, fetched once in a run.</summary>
public sealed partial class OrrinDataManager
{
    /// <summary>
    /// Calls back with a player's profile, or with null if it is not available. Known profiles, and the player's own, come at once.
    /// </summary>
    public void GetTeamMemberProfile(string? id, Action<Profile?> onReceived)
    {
        if (!string.IsNullOrEmpty(id) && id == GameUtils.PlayerData?.id) onReceived(GameUtils.GetProfile());
        else if (string.IsNullOrEmpty(id)) onReceived(null);
        else if (m_LocalData.m_TeamMembersProfiles?.GetValueOrDefault(id) is { } known) onReceived(known);
        else StartRoutine(PlayerApi.GetProfile(id, (code, profile, message) => onReceived(Receive(id, code, profile, message))));
    }

    /// <summary>Calls back once with all profiles, in the order of their ids. Null stands for each that is not available.</summary>
    public void GetTeamMembersProfiles(IReadOnlyList<string>? ids, Action<Profile?[]> onReceived)
    {
        var profiles = new Profile?[ids?.Count ?? 0];
        var pending = profiles.Length;
        if (pending == 0) onReceived(profiles);
        for (var i = 0; i < profiles.Length; i++)
        {
            var place = i;
            GetTeamMemberProfile(ids![i], profile =>
            {
                profiles[place] = profile;
                if (--pending == 0) onReceived(profiles);
            });
        }
    }

    /// <summary>Stores a profile that has arrived with another reply, unless that player's is already known.</summary>
    public void AddTeamMemberProfile(Profile profile)
    {
        if (profile.uId != null) (m_LocalData.m_TeamMembersProfiles ??= []).TryAdd(profile.uId, profile);
    }

    public void AddTeamMemberProfileList(IEnumerable<Profile>? profiles)
    {
        foreach (var profile in profiles ?? []) AddTeamMemberProfile(profile);
    }

    /// <summary>All known profiles; null if there have been none since the last clearing.</summary>
    public IReadOnlyDictionary<string, Profile>? GetLoadedTeamMemberProfiles() => m_LocalData.m_TeamMembersProfiles;

    public bool TeamMemberProfileListLoaded() => m_LocalData.m_TeamMembersProfiles != null;

    /// <summary>Forgets all profiles. Call this when the player's team has changed.</summary>
    public void ClearTeamMemberProfiles() => m_LocalData.m_TeamMembersProfiles = null;

    private Profile? Receive(string id, ResponseCode code, Profile? profile, string message)
    {
        if (code != ResponseCode.SUCCESS || profile == null)
        {
            Log.Error(message);
            return null;
        }
        return (m_LocalData.m_TeamMembersProfiles ??= [])[id] = profile;
    }
}
