/*
 * Keeps the first page of join requests and refreshes the marks in the menus whenever the value
 * changes, whether by a fetch or by RemoveRequest.
 */
using Starveil.Menus;
using Starveil.Net;

namespace Starveil.Social;

/// <summary>The requests to join the player's team. Only members who may answer them get any.</summary>
public sealed class CachedTeamJoinRequests : CachedServerResource<SVPaginatedPayload<TeamApi.TeamRequest>>
{
    private const int FirstPage = 1;

    /// <summary>
    /// False as well when nothing has been fetched or the page has no list.
    /// </summary>
    public bool HasPendingRequests() => Value?.records is { Count: > 0 };

    /// <summary>Removes a request that the player has answered.</summary>
    public void RemoveRequest(string id)
    {
        // The list is changed in place, so the update has to be announced by hand, and only if
        // something was removed.
        if (Value?.records?.RemoveAll(request => request.id == id) > 0) OnValueUpdated(Value);
    }

    protected override IEnumerator Fetch(Action<ResponseCode, SVPaginatedPayload<TeamApi.TeamRequest>?, string> callback)
    {
        // Having no team, or no right to see requests, counts as success rather than an error.
        if (GameUtils.PlayerData?.m_CurrentTeamId is { Length: > 0 })
            yield return TeamApi.GetJoinRequests(FirstPage,
                (code, page, message) => callback(code == ResponseCode.FORBIDDEN ? ResponseCode.SUCCESS : code, page, message));
        else
            callback(ResponseCode.SUCCESS, null, "");
    }

    protected override void OnValueUpdated(SVPaginatedPayload<TeamApi.TeamRequest>? value)
    {
        if (MenusScreenManager.Instance is not { } menus) return;
        menus.m_HomeScreenController.SetupHomeMenusButtons();
        menus.m_TeamController.SetupJoinRequestExclamations();
    }
}
