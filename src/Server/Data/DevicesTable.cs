namespace Starveil.Backend.Data;

/// <summary>Which player a device belongs to, by a hash of the device's id.</summary>
internal static class DevicesTable
{
    private const int MostDevices = 100;

    public static Task<string?> FindPlayerOfDevice(this Work work, string hash) =>
        work.Find<string>("SELECT player FROM devices WHERE hash = @hash", new { hash });

    /// <summary>
    /// Remembers that a device belongs to a player, unless the player already has very many. They can still play on the device, but the server won't
    /// recognise it.
    /// </summary>
    public static Task BindDevice(this Work work, string hash, string player) => work.Execute(
        """
        INSERT INTO devices (hash, player) SELECT @hash, @player WHERE (SELECT COUNT(*) FROM devices WHERE player = @player) < @MostDevices
        ON CONFLICT (hash) DO UPDATE SET player = @player
        """,
        new { hash, player, MostDevices });
}
