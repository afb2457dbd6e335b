namespace Starveil.Backend.Progress;

/// <summary>
/// Reduces a game from elsewhere to what the content can have given its player: only what the catalogue knows, and no more than decades of playing
/// bring. The length of the document, and the time that every later step with it takes, then depend on the content and not on the sender. Genuine
/// games keep everything.
/// </summary>
internal static class Belongings
{
    /// <summary>The most jewels, and the most slots of the gallery. Season passes bring 13 of each in a year.</summary>
    private const int MostCollected = 300;

    /// <summary>The most entries of any list that the catalogue doesn't bound. Genuine games have a few.</summary>
    private const int MostOthers = 100;

    /// <summary>Call this before anything else goes through the game: any list can be missing, or have millions of entries.</summary>
    public static void Limit(PlayerData game, GameLogicManager rules)
    {
        game.m_Jewels = [.. Known(game.m_Jewels).Where(jewel => rules.GetJewelDef(jewel.defId) != null).Take(MostCollected)];
        foreach (var jewel in game.m_Jewels) Limit(jewel, rules.GetJewelDef(jewel.defId)!);
        // Begin with the latest: what the present season lends may have been lent before.
        game.m_UnlockedVisualElements =
        [
            .. Known(game.m_UnlockedVisualElements).Reverse()
                .Where(element => rules.GetVisualElementDef(element.m_Type, element.m_Id) != null && IsId(element.m_EventId))
                .DistinctBy(element => (element.m_Type, element.m_Id, element.m_EventId == null)).Reverse(),
        ];

        game.m_FavouriteJewels = [.. Known(game.m_FavouriteJewels).Take(MostOthers)];
        game.m_GallerySlots = [.. (game.m_GallerySlots ?? []).Take(MostCollected)];
        game.m_OneTimeRewards = [.. (game.m_OneTimeRewards ?? []).Take(MostOthers)];
        game.m_AccountBuffs = [.. Known(game.m_AccountBuffs).Where(buff => IsId(buff.m_SourceId)).Take(MostOthers)];
        game.m_StoredTries = new(Known(game.m_StoredTries).Where(life => IsId(life.Value)));
        game.m_SetProgressionStars = new(Known(game.m_SetProgressionStars));
        game.m_UserQuests = new(Known(game.m_UserQuests).Where(tasks => Enum.GetNames<QuestDef.QUEST_TIME>().Contains(tasks.Key)));
        foreach (var tasks in game.m_UserQuests.Values)
            tasks.m_Quests?.m_QStates = [.. Known(tasks.m_Quests.m_QStates).Where(task => IsId(task.m_Id)).Take(MostOthers)];
        (game.lastBuild, game.m_FriendId, game.m_MaxLivesEvent) = (IdOf(game.lastBuild), IdOf(game.m_FriendId), IdOf(game.m_MaxLivesEvent));
    }

    private static void Limit(JewelData jewel, JewelDef def)
    {
        jewel.instanceId = IdOf(jewel.instanceId);
        jewel.steps = [.. (jewel.steps ?? []).Where(id => def.m_StepDefs.Exists(step => step.m_Id == id)).Distinct()];
        if (jewel.customization is not { } parts) return;
        var choices = def.m_CustomizationOptionDefs.Select((option, part) => (Part: $"{part}", option.m_Customizations.Length))
            .ToDictionary(option => option.Part, option => option.Length);
        jewel.customization = new(parts.Where(part => part.Value != null && choices.ContainsKey(part.Key)));
        foreach (var (part, looks) in jewel.customization)
            looks.unlockedIdx = looks.unlockedIdx?.Where(choice => choice >= 0 && choice < choices[part]).Distinct().ToList();
    }

    private static IEnumerable<T> Known<T>(List<T>? all) where T : class => (all ?? []).Where(one => one != null);

    private static IEnumerable<KeyValuePair<string, T>> Known<T>(OrderedDictionary<string, T>? all) =>
        (all ?? []).Where(one => one.Value != null && IsId(one.Key)).Take(MostOthers);

    private static bool IsId(string? text) => text is not { Length: > Ids.LONGEST };

    private static string? IdOf(string? text) => IsId(text) ? text : null;
}
