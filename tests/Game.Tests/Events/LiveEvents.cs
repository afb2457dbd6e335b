using Starveil.Rules;

namespace Starveil.Game.Tests.Events;

/// <summary>Lets a player take part in the events of the content, as the server does.</summary>
internal static class LiveEvents
{
    private static readonly Lazy<ServerDatabase> Definitions = new(
        () => RulesContent.ReadForPlayers(Path.Combine(AppContext.BaseDirectory, "content")));

    /// <param name="points">Collected so far; in an offer with several steps, those that have been taken.</param>
    /// <returns>The id of the event.</returns>
    public static string Join(this PlayerData player, string template, int points = 0, double days = 2, int number = 1)
    {
        var id = $"{template}-{number}";
        var (start, end) = (GameClock.UtcNow.AddDays(-1), GameClock.UtcNow.AddDays(days));
        switch (Definitions.Value.GetEventDefs().First(definition => definition.m_TemplateId == template))
        {
            case GenericEvent.GenericEventDef definition:
                (player.m_SubscribedGenericEvents[id] = new()).InitializeData(definition, start, end).m_CurrentPoints = points;
                break;
            case BattlePassEvent.BattlePassDef definition:
                (player.m_SubscribedBattlepass[id] = new()).InitializeData(definition, start, end).m_CurrentPoints = points;
                break;
            case ProgressivePurchaseEvent.ProgressivePurchaseDef definition:
                (player.m_SubscribedProgressivePurchase[id] = new()).InitializeData(definition, start, end).m_LastClaimedSlot = points;
                break;
            case var other:
                throw new ArgumentException($"{other.GetType().Name} is none that one plays alone.");
        }
        return id;
    }
}
