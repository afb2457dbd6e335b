namespace Starveil.Rules.Tests;

/// <summary>Reward tracks for tests: the steps' numbers, each with a reward that bears its index as amount of coins.</summary>
internal static class Track
{
    public static List<Level.Pair<PurchaseDef, int>> Of(params int[] numbers) =>
        [.. numbers.Select((number, step) => new Level.Pair<PurchaseDef, int>(Coins(step), number))];

    public static PurchaseDef Coins(int amount) => new() { m_Items = [new(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.SOFT, amount)] };

    /// <summary>The step that a reward of <see cref="Of"/> belongs to; null for no reward.</summary>
    public static int? StepOf(PurchaseDef? reward) => reward?.m_Items![0].m_Amount;
}
