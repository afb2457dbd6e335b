/*
 * Maps the routes for friends onto steps that run within a change of the calling player. Asking by
 * friend code and by id both lead to Ask, which stores a request or, if the other player has
 * already asked, makes the friendship at once. Accepting in Resolve leads to the same Befriend
 * step, and both check first that there is room. Signals follow the work on the database: one
 * player is told about a request, both about a friendship that begins or ends.
 */
using static Starveil.Net.Notification.UserNotificationChange;
using static Starveil.Net.PlayerApi;

namespace Starveil.Backend.Friends;

/// <summary>Requests to become friends, to answer or withdraw such a request, and to end a friendship.</summary>
internal static class FriendsRequests
{
    /// <summary>
    /// Counts only requests that the player has sent and that are still open: with 49 another can
    /// be sent, with 50 it is refused. Requests received don't count.
    /// </summary>
    private const int MostOpenRequests = 50;

    public static void MapFriends(this IEndpointRouteBuilder api)
    {
        api.MapGet("players/self/friends", (Caller caller, Database database) =>
            database.Read(async work => await work.GetProfiles([.. (await work.GetFriends(caller.Id)).Keys])));
        api.MapGet("players/self/friend-requests", (Caller caller, Database database) => database.Read(work => ListRequests(work, caller.Id)));
        api.MapPost("players/self/friends", (string friendCode, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, async change => await Ask(change, await change.Work.FindByFriendCode(friendCode))))
            .RequireRateLimiting(Limits.FRIEND_REQUESTS);
        // An unknown id becomes null, so that Ask answers it with 404 just like an unknown friend
        // code.
        api.MapPost("players/self/friends/{id}/add", (string id, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, async change => await Ask(change, await change.Work.PlayerExists(id) ? id : null)))
            .RequireRateLimiting(Limits.FRIEND_REQUESTS);
        api.MapPost("players/self/friends/{id}/remove", (string id, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, async change =>
            {
                // Nobody is signalled unless Part reports that it did something, and ending a
                // friendship that doesn't exist is no error.
                if (await change.Work.Part(caller.Id, id)) SignalBoth(change, id, FRIEND_REMOVED);
            }));
        api.MapPost("players/self/friend-requests/{id}/resolve", (string id, bool accept, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, change => Resolve(change, id, accept)));
        api.MapPost("players/self/friend-requests/{id}/cancel", (string id, Caller caller, PlayerStore players) =>
            players.Change(caller.Id, async change =>
            {
                // Resolve takes requests with the same method as their receiver, so the sender has
                // to be checked here. A missing request gives null, which fails the same check and
                // ends in 404.
                var request = await change.Work.TakeFriendRequest(id, caller.Id);
                if (request?.Sender != caller.Id) throw new Refusal(StatusCodes.Status404NotFound);
                change.SignalChange(request.Receiver, FRIEND_REQUEST_CHANGE);
            }));
    }

    private static async Task<FriendRequestsResponse> ListRequests(Work work, string player)
    {
        var requests = await work.GetFriendRequests(player);
        // Profiles are fetched once for both lists. A player without a profile is missing here,
        // and the request is then listed with a null profile.
        var others = (await work.GetProfiles([.. requests.Select(OtherOf)])).ToDictionary(profile => profile.uId!);
        return new()
        {
            friendRequestsSent = [.. requests.Where(request => request.Sender == player).Select(WithOther)],
            friendRequestsReceived = [.. requests.Where(request => request.Receiver == player).Select(WithOther)],
        };

        string OtherOf(FriendRequestRow request) => request.Sender == player ? request.Receiver : request.Sender;

        FriendRequest WithOther(FriendRequestRow request) => Describe(request, others.GetValueOrDefault(OtherOf(request)));
    }

    private static async Task<FriendRequest> Ask(PlayerChange change, string? other)
    {
        change.RefuseBanned();
        var (work, player) = (change.Work, change.PlayerId);
        if (other == null) throw new Refusal(StatusCodes.Status404NotFound);
        // Holds requests in both directions, so the checks below have to look at the sender or
        // receiver to tell them apart.
        var open = await work.GetFriendRequests(player);
        if (other == player || await work.AreFriends(player, other) || open.Exists(request => request.Receiver == other))
            throw new Refusal(StatusCodes.Status400BadRequest);
        // Room is needed even to ask, and on both sides, not just when the friendship is made.
        await RequireRoom(work, player, other);

        // If the other player has already asked, this row isn't stored and only shapes the answer.
        var request = new FriendRequestRow { Id = Ids.New(), Sender = player, Receiver = other, At = change.Now.ToUnixTimeMilliseconds() };
        // The other player has already asked, so both agree.
        if (open.Exists(received => received.Sender == other)) await Befriend(change, other);
        else if (open.Count(sent => sent.Sender == player) >= MostOpenRequests) throw new Refusal(StatusCodes.Status403Forbidden);
        else
        {
            await work.AddFriendRequest(request);
            if (Townsperson.Is(other)) await Neighbours.ScheduleFriendship(change, other);
            change.SignalChange(other, FRIEND_REQUEST_CHANGE);
        }
        return Describe(request, (await work.GetProfiles([other])).FirstOrDefault());
    }

    private static async Task Resolve(PlayerChange change, string id, bool accept)
    {
        var request = await change.Work.FindFriendRequest(id);
        // Only the receiver may answer. For the sender, or if there is no such request, the result
        // is 404.
        if (request?.Receiver != change.PlayerId) throw new Refusal(StatusCodes.Status404NotFound);
        if (accept)
        {
            // Checked again, because either side may have gained friends since the request was
            // sent.
            await RequireRoom(change.Work, change.PlayerId, request.Sender);
            await Befriend(change, request.Sender);
        }
        else if (await change.Work.TakeFriendRequest(id, change.PlayerId) != null)
        {
            // Declining tells the sender only if the request was still there to take.
            change.SignalChange(request.Sender, FRIEND_REQUEST_CHANGE);
        }
    }

    private static async Task RequireRoom(Work work, string player, string other)
    {
        // Townspeople can have any number of friends.
        string[] sides = Townsperson.Is(other) ? [player] : [player, other];
        // A player who already has exactly the maximum is refused, since one more would exceed it.
        foreach (var side in sides)
            if (await work.CountFriends(side) >= Global.FRIENDS_MAX_AMOUNT) throw new Refusal(StatusCodes.Status412PreconditionFailed);
    }

    /// <summary>
    /// Checks neither room nor bans, so callers have to do that first. If the database reports
    /// failure, the refusal comes before anyone is signalled.
    /// </summary>
    internal static async Task Befriend(PlayerChange change, string other)
    {
        if (!await change.Work.Befriend(change.PlayerId, other, change.Now.ToUnixTimeMilliseconds()))
            throw new Refusal(StatusCodes.Status404NotFound);
        SignalBoth(change, other, FRIEND_ADDED);
    }

    private static void SignalBoth(PlayerChange change, string other, Notification.UserNotificationChange kind)
    {
        change.SignalChange(change.PlayerId, kind);
        change.SignalChange(other, kind);
    }

    private static FriendRequest Describe(FriendRequestRow request, Profile? other) => new()
    {
        id = request.Id,
        creationTime = DateTimeOffset.FromUnixTimeMilliseconds(request.At),
        fromUserId = request.Sender,
        toUserId = request.Receiver,
        profile = other,
    };
}
