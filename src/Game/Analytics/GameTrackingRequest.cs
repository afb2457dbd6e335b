namespace Starveil.Analytics;

/// <summary>Something that a player did, as the game's own server wants to know it. The names are those on the way there.</summary>
public sealed class GameTrackingRequest
{
    public DateTimeOffset timestamp { get; init; } = GameClock.UtcNow;
    public string build { get; init; } = PersistentManagers.GetBuildVersion(withGroup: true);
    public Global.TRACKING_TYPES type { get; init; }
    public Dictionary<string, string>? parameters { get; private set; }

    /// <summary>The player is offered more moves.</summary>
    /// <param name="currencyOwned">The currency of the price.</param>
    public static GameTrackingRequest BuyMovesView(int level, int cost, int currencyOwned)
    {
        var request = new GameTrackingRequest { type = Global.TRACKING_TYPES.BUY_MOVES_VIEW };
        request.SetParameter("level", $"{level}");
        request.SetParameter("cost", $"{cost}");
        request.SetParameter("currencyOwned", $"{currencyOwned}");
        return request;
    }

    public void SetParameter(string key, string value) => (parameters ??= [])[key] = value;
}
