/*
 * Checks the levels by their own fields and then with an engine. CheckLevels initializes the
 * shared piece mapping first, because CheckLevel looks up ids in it and RulesOfTheBoard hands it
 * to the engine. A level that passes the field checks goes on to LevelCheck, whose findings join
 * the same problem list.
 */
namespace Starveil.Rules;

public sealed partial class ContentCheck
{
    /// <summary>The maximum number of layers in a level, because a board has refill kinds for no more.</summary>
    private const int MostLayers = 6;

    private void CheckLevels()
    {
        m_Content.m_MappingContainer.Initialize();
        m_Content.m_Levels.ForEach(CheckLevel);
    }

    private void CheckLevel(LevelContainer container)
    {
        try
        {
            container.Initialize();
        }
        catch (ContentException problem)
        {
            // The message is added as it stands, and the return leaves only this container, so the
            // others are still checked.
            m_Problems.Add(problem.Message);
            return;
        }

        foreach (var level in container.GetAllLevelsContained())
        {
            int problems = m_Problems.Count;
            var name = $"Level {level.LvlIdx}";
            // Layers count from 0: if l is 3, RefL may hold 0 to 2, and 3 is reported.
            if (level.l > MostLayers || level.RefL.Exists(layer => layer < 0 || layer >= level.l))
            {
                Report(name, nameof(level.RefL), $"a level has at most {MostLayers} layers, and only these can refill");
            }
            if (level.d is < Level.DIFFICULTY.NORMAL or > Level.DIFFICULTY.SUPER_DIFFICULT)
            {
                Report(name, nameof(level.d), $"{level.d} is not a difficulty of a level");
            }
            if (level.m < 1) Report(name, nameof(level.m), "a level needs moves");

            var mapping = m_Content.m_MappingContainer;
            // Id 0 needs no mapping. Any other must be in the level's own mapping or in the shared
            // one.
            var isKnown = (int id) => id == 0 || level.PM.ContainsKey(id) || mapping.PM.ContainsKey(id);
            foreach (var id in level.sBIDs.Select(cell => cell.v).Distinct().Where(id => !isKnown(id)))
            {
                Report(name, nameof(level.sBIDs), $"the cell id {id} is in no piece mapping");
            }

            IEnumerable<int> pieces =
            [
                .. level.GetBoardIDs(mapping), .. level.GetGoalIDs(), .. level.GetDropableStandardIDs(), .. level.GetDropableBlockersIDs(),
                .. level.GetCustomDropsIDs(),
            ];
            // Except also drops repeated ids, so a missing piece is reported once per level.
            foreach (var id in pieces.Except(m_Pieces)) Report(name, nameof(level.PreIDs), $"there is no piece {id}");

            // An unchanged count means that this level has no problem so far. The first such level
            // makes m_Rules build the engine, which later ones share.
            if (problems == m_Problems.Count) m_Problems.AddRange(LevelCheck.Run(m_Rules.Value, level));
        }
    }

    /// <summary>Returns an engine with only the content that is needed to build a board.</summary>
    private static GameLogicManager RulesOfTheBoard(ServerDatabase content)
    {
        var rules = new GameLogicManager();
        content.GetPieces().ForEach(rules.AddLogicPiece);
        rules.SetPieceMapping(content.m_MappingContainer);
        rules.SetGameConstants(content.m_GameConstants);
        return rules;
    }
}
