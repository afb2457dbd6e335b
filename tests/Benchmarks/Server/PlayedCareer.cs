using Microsoft.Extensions.Time.Testing;
using Starveil.Net;
using Starveil.Rules.Tests;

namespace Starveil.Benchmarks;

/// <summary>
/// The first levels of a career, played by a machine this morning, as the game uploads them. New players are all alike, so it fits every one.
/// </summary>
internal sealed class PlayedCareer
{
    public PlayedCareer(int levels)
    {
        var clock = new FakeTimeProvider(DateTimeOffset.UtcNow.AddHours(-6));
        GameClock.Source = clock;
        GameDatabase.Initialize(RulesContent.Read(Path.Combine(AppContext.BaseDirectory, "content")));
        var rules = GameDatabase.GetLogicManagerCopy(new PlayerData());
        rules.ResetPlayer(skipIntro: false);
        var player = rules.m_PlayerData!;
        var random = new Random(1);
        while (player.m_Level <= levels)
        {
            if (rules.StartSimulation([], player.abSelection).error is { Length: > 0 } error) throw new InvalidOperationException(error);
            new JournalingPlayer(rules, random, clock.Advance).PlayToTheEnd(buysMoves: false);
            clock.Advance(TimeSpan.FromMinutes(1));
            var upload = new ValidateDataRequest { playerData = player, eventsToValidate = [.. player.m_PendingEventsToValidate!], validate = true };
            Uploads.Add(MessageJson.ToJson(upload));
            player.m_PendingEventsToValidate!.Clear();
        }
        GameClock.Source = TimeProvider.System;
    }

    /// <summary>The bodies of the requests, one for each time a level was played.</summary>
    public List<string> Uploads { get; } = [];
}
