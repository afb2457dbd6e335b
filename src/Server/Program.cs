using Starveil.Backend;

// The server as a program of its own, for many players.
var settings = CommandLine.Read(args);
if (settings == null) return 1;

await using var server = await GameServer.Start(settings);
Console.WriteLine($"Starveil's server answers at {server.BaseUrl}");
await CommandLine.WaitForEnd();
return 0;
