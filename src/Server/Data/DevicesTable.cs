namespace Starveil.Backend.Data;

/// <summary>Which player a device belongs to, by a hash of the device's id.</summary>
internal static class DevicesTable
{
    public static Task<string?> FindPlayerOfDevice(this Work work, string hash) =>
        work.Find<string>("SELECT player FROM devices WHERE hash = @hash", new { hash });

    public static Task BindDevice(this Work work, string hash, string player) => work.Execute(
        "INSERT INTO devices (hash, player) VALUES (@hash, @player) ON CONFLICT (hash) DO UPDATE SET player = @player", new { hash, player });
}
