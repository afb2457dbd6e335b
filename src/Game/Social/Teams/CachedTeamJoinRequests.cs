using Starveil.Menus;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>Who would like to join the player's team.</summary>
public sealed class CachedTeamJoinRequests : CachedServerResource<SVPaginatedPayload<TeamApi.TeamRequest>>
{
    private const int FirstPage = 1;

    public bool HasPendingRequests() => Value?.records is { Count: > 0 };

    protected override IEnumerator Fetch(Action<ResponseCode, SVPaginatedPayload<TeamApi.TeamRequest>?, string> callback) =>
        TeamApi.GetJoinRequests(FirstPage, callback);

    protected override void OnValueUpdated(SVPaginatedPayload<TeamApi.TeamRequest>? value) =>
        MenusScreenManager.Instance?.m_HomeScreenController.SetupHomeMenusButtons();
}
