namespace Starveil.Rules;

/// <summary>Checks and repairs documents. A document must not only be complete, but also describe a game that fits the content.</summary>
public sealed partial class GameLogicManager
{
    /// <summary>
    /// Returns why a document can't be a player's game; null if it can. Call this before a document replaces another one. Otherwise, half a document
    /// could replace a complete one.
    /// </summary>
    public static string? FindDamage(PlayerData? player) => player switch
    {
        null => "it is empty",
        { m_Level: < 1 } => "it names no level",
        { m_Jewels: null or [] } => "it holds no jewel",
        _ => null,
    };

    /// <summary>Changes a document so that the rules can work with it.</summary>
    private void Repair(PlayerData player)
    {
        player.FillGaps();
        player.m_Level = Math.Clamp(player.m_Level, FirstLevel, FirstSpecialLevel - 1);

        var setup = GetDifficultySetup(player.abSelection);
        player.m_GameDifficulty = player.m_GameDifficulty > 0
            ? Math.Clamp(player.m_GameDifficulty, setup.m_MinDifficulty, setup.m_MaxDifficulty)
            : setup.m_DefaultDifficulty;
        player.m_HardLevelsOffset =
            Math.Clamp(
                player.m_HardLevelsOffset, setup.m_MinDifficulty - setup.m_DefaultDifficulty, setup.m_MaxDifficulty - setup.m_DefaultDifficulty);

        if (ProgressionJewels().Any()) RepairJewels(player);
    }

    /// <summary>
    /// Removes steps that the content has lost since they were crafted, and computes the wealth again: the value of the jewels plus what was granted
    /// directly.
    /// </summary>
    private void RepairJewels(PlayerData player)
    {
        foreach (var jewel in player.m_Jewels)
        {
            if (GetJewelDef(jewel.defId) is not { } def) continue;
            jewel.steps = [.. jewel.steps.Distinct().Where(id => def.m_StepDefs.Exists(step => step.m_Id == id))];
        }
        if (player.GetJewelData(player.m_CurrentJewel) is not { } current || GetJewelDef(current.defId) is not { m_IsProgression: true })
        {
            var last = ProgressionJewels().Select(def => player.GetProgressionJewel(def.m_Id)).LastOrDefault(jewel => jewel != null);
            player.m_CurrentJewel = (last ?? player.AddNewJewel(ProgressionJewels().First().m_Id, jewelBaseValue: 0)).GetAssetId();
        }

        var worth = player.m_Jewels.Sum(jewel => GetJewelDef(jewel.defId) is { } def ? (long)GetJewelCurrentValue(def, jewel) : 0);
        player.m_RealCollectionValue = (int)Math.Min(PlayerData.MaxAmount, player.m_RealPlayerExtraWealth + worth);
        player.m_RealMaxCollectionValue = Math.Max(player.m_RealMaxCollectionValue, player.m_RealCollectionValue);
    }
}
