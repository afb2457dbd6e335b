/*
 * Loads a real server process with many simulated players and prints how fast it answers. The
 * inner Measure runs once for each database with the same prepared uploads: a first visitor warms
 * the server up, a second gives the time without competition, and then the crowd comes. The
 * crowd's visitors add their times to one shared bag, from which the summary is computed.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using Starveil.Backend.Tests;

namespace Starveil.Benchmarks;

/// <summary>
/// Measures the server's own program, on both databases, with a crowd of players who sign up, upload the levels that they have won and look around.
/// They share the machine with it.
/// </summary>
internal static class ServerReport
{
    private const int Players = 1000, AtOnce = 50;

    public static void Run() => Measure().GetAwaiter().GetResult();

    private static async Task Measure()
    {
        if (Postgres.IsInstalled) await CrowdReport.Measure();
        var career = new PlayedCareer(levels: 5);
        await Measure("SQLite", database: null, career);
        if (Postgres.IsInstalled) await Measure("PostgreSQL", await Postgres.CreateDatabase(), career);
        else Console.WriteLine("PostgreSQL is not installed.");
    }

    private static async Task Measure(string name, string? database, PlayedCareer career)
    {
        var folder = Directory.CreateTempSubdirectory("starveil-load-").FullName;
        using (var server = await ServerProcess.Start(folder, database))
        {
            // Nothing is read from this visit, so the costs of the first requests stay out of the
            // numbers.
            await new Visitor(server.BaseUrl, []).Visit(career);
            var alone = new Visitor(server.BaseUrl, []);
            await alone.Visit(career);
            Console.WriteLine($"{name}: a level is checked in {alone.MedianOf("validate"):F1} ms when nobody else is there");

            var (times, places, clock) = (new ConcurrentBag<double>(), new SemaphoreSlim(AtOnce), Stopwatch.StartNew());
            // All 1,000 tasks start at once, but the semaphore lets only 50 visit at a time; the
            // others wait without blocking threads.
            await Task.WhenAll(Enumerable.Range(0, Players).Select(async _ =>
            {
                await places.WaitAsync();
                await new Visitor(server.BaseUrl, times).Visit(career);
                places.Release();
            }));
            // The median and the percentile are read by position: of 7,000 times, the 99th
            // percentile is at index 6,930.
            var sorted = times.Order().ToList();
            Console.WriteLine($"  {Players} players, {AtOnce} at once: {sorted.Count / clock.Elapsed.TotalSeconds:F0} requests a second, "
                + $"median {sorted[sorted.Count / 2]:F1} ms, 99th percentile {sorted[sorted.Count * 99 / 100]:F1} ms, {server.Memory >> 20} MB, "
                + $"{server.ProcessorTime.TotalMilliseconds / sorted.Count:F2} ms of all processors for a request");
        }
        // Runs after the block has disposed of the server, which worked in this folder.
        Directory.Delete(folder, recursive: true);
    }
}
