using Starveil.Backend.Data;

namespace Starveil.Backend.SignIn;

/// <summary>
/// Requests to register and sign in: as a guest, whom the server recognises by their device, with an account, or with an earlier token.
/// </summary>
internal static class SignInRequests
{
    private const int LongestDeviceId = 256;

    public static void MapSignIn(this IEndpointRouteBuilder api)
    {
        var open = api.MapGroup("").AddEndpointFilter(Envelope.OfServer);
        open.MapPost("cloud/auth/anonymous", (Tokens tokens) => tokens.SignIn(Ids.New(), isNewcomer: true));
        open.MapPost("cloud/auth/custom", (CloudTokenRequest request, Tokens tokens, Database database) =>
            SignIn(tokens.ReadCustom(request.token), tokens, database));
        open.MapPost("cloud/auth/refresh", (CloudTokenRequest request, Tokens tokens, Database database) =>
            SignIn(tokens.ReadRefresh(request.token), tokens, database));
        open.MapPost("auth/guest/register", Register).RequireAuthorization(Tokens.NEWCOMER);

        var platform = api.MapGroup("").AddEndpointFilter(Envelope.OfPlatform);
        platform.MapPost("auth/guest/login", async (GuestRequest request, Tokens tokens, Database database, PlayerStore players) =>
            await Login(await database.Read(work => work.FindPlayerOfDevice(Hash(request.deviceId))), tokens, players));
        platform.MapPost("auth/velk/login", async (VelkAuthRequest request, Tokens tokens, Database database, PlayerStore players) =>
        {
            var account = tokens.ReadAccount(request.authToken) ?? throw new Refusal(StatusCodes.Status401Unauthorized);
            return await Login(await database.Read(work => work.FindPlayerOfAccount(account)), tokens, players);
        });
        platform.MapPost("auth/velk/link", Link).RequireAuthorization(Tokens.PLAYER);
        platform.MapPut("users/self/eula", AcceptLicence).RequireAuthorization(Tokens.PLAYER);
    }

    private static async Task<CloudUserResponse> SignIn(string? playerId, Tokens tokens, Database database) =>
        playerId != null && await database.Read(work => work.PlayerExists(playerId))
            ? tokens.SignIn(playerId, isNewcomer: false)
            : throw new Refusal(StatusCodes.Status401Unauthorized);

    private static Task<LoginResponseSV> Login(string? playerId, Tokens tokens, PlayerStore players) => playerId == null
        ? throw new Refusal(StatusCodes.Status404NotFound)
        : players.Change(playerId, change => Welcome(change.Notes, playerId, tokens));

    /// <summary>Links the player to an account, for good.</summary>
    private static async Task Link(VelkAuthRequest request, Caller caller, Tokens tokens, PlayerStore players)
    {
        var account = tokens.ReadAccount(request.authToken) ?? throw new Refusal(StatusCodes.Status400BadRequest);
        await players.Change(caller.Id, async change =>
        {
            // The first reply was lost, and the game has asked again.
            if (change.AccountId == account) return;
            if (change.AccountId != null || await change.Work.FindPlayerOfAccount(account) != null) throw new Refusal(StatusCodes.Status409Conflict);
            change.AccountId = account;
        });
    }

    /// <summary>Registers a player under the id that they signed in with. If the device is already known, its player is signed in instead.</summary>
    private static async Task<LoginResponseSV> Register(GuestRequest request, Caller caller, Tokens tokens, Database database)
    {
        var device = Hash(request.deviceId);
        var notes = new PlayerNotes { Registered = GameClock.UtcNow, AcceptedLicence = request.eulaDate };
        var playerId = await database.Change(async work =>
        {
            if (await work.FindPlayerOfDevice(device) is { } known) return known;
            var player = NewPlayer.Create(caller.Id, request.country, notes);
            await work.Insert(PlayerColumns.Of(player, notes), await NewPlayer.FindFriendCode(work), GameClock.UtcNow.ToUnixTimeMilliseconds());
            await work.BindDevice(device, caller.Id);
            return caller.Id;
        });
        return Welcome(notes, playerId, tokens);
    }

    private static Task AcceptLicence(Caller caller, PlayerStore players) => players.Change(caller.Id, change =>
    {
        // If the clock is behind, players would otherwise be asked again at every start.
        change.Notes.AcceptedLicence = change.Now > ServerContent.LicenceDate ? change.Now : ServerContent.LicenceDate;
    });

    private static LoginResponseSV Welcome(PlayerNotes notes, string playerId, Tokens tokens) =>
        new() { authToken = tokens.CreateCustom(playerId), acceptEULA = notes.AcceptedLicence == default };

    /// <summary>Hashes the id of a device, or refuses the request if there is none.</summary>
    internal static string Hash(string deviceId) => deviceId is { Length: > 0 and <= LongestDeviceId }
        ? Notification.HashDevice(deviceId)
        : throw new Refusal(StatusCodes.Status400BadRequest);
}
