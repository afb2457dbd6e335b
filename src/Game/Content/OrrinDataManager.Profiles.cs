using Starveil.Net;

namespace Starveil.Content;

/// <summary>The profiles of other players, fetched once in a run.</summary>
public sealed partial class OrrinDataManager
{
    /// <summary>Hands over a player's profile, or null when it cannot be had. Their own and known ones come at once.</summary>
    public void GetTeamMemberProfile(string? id, Action<Profile?> onReceived)
    {
        if (!string.IsNullOrEmpty(id) && id == GameUtils.PlayerData?.id) onReceived(GameUtils.GetProfile());
        else if (string.IsNullOrEmpty(id)) onReceived(null);
        else if (m_LocalData.m_TeamMembersProfiles?.GetValueOrDefault(id) is { } known) onReceived(known);
        else StartRoutine(PlayerApi.GetProfile(id, (code, profile, message) => onReceived(Receive(id, code, profile, message))));
    }

    /// <summary>Hands over all of them at once, in the order of their ids, with null for each that cannot be had.</summary>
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

    /// <summary>Remembers a profile that came with something else, unless there is one already.</summary>
    public void AddTeamMemberProfile(Profile profile)
    {
        if (profile.uId != null) (m_LocalData.m_TeamMembersProfiles ??= []).TryAdd(profile.uId, profile);
    }

    public void AddTeamMemberProfileList(IEnumerable<Profile>? profiles)
    {
        foreach (var profile in profiles ?? []) AddTeamMemberProfile(profile);
    }

    /// <summary>All that are known; null when nobody has asked since the last clearing.</summary>
    public IReadOnlyDictionary<string, Profile>? GetLoadedTeamMemberProfiles() => m_LocalData.m_TeamMembersProfiles;

    public bool TeamMemberProfileListLoaded() => m_LocalData.m_TeamMembersProfiles != null;

    /// <summary>Forgets them, for the player's team has changed.</summary>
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
