/*
 * Collects the authoring mistakes of one level as sentences in a list, which stays empty when none
 * are found. Run first reads the level's drops and goals, then lays out the grid and examines its
 * cells, and last builds a board to judge the state before the first move. Each of these stages
 * starts only while the list is empty. The checks return nothing: they add to the shared list
 * through Report, so one stage can yield several messages.
 */
using Behaviour = Starveil.Simulation.Board.BlockEvents;

namespace Starveil.Rules;

/// <summary>
/// Builds the board of a level as a player would get it, and looks for mistakes: blocks that lack properties, pieces that aren't loaded, gems that
/// match before the first move, and boards without a possible move. Every message names the level, the field and, if there is one, the cell.
/// </summary>
public sealed class LevelCheck
{
    /// <summary>The gems and boosters that every board can make.</summary>
    private static readonly IEnumerable<int> AlwaysNeeded = Enumerable.Range(2, 10);

    private readonly GameLogicManager m_Rules;
    private readonly Level m_Level;
    private readonly List<string> m_Problems = [];

    private LevelCheck(GameLogicManager rules, Level level) => (m_Rules, m_Level) = (rules, level);

    /// <summary>Everything that is wrong with a level whose cells and pieces the rules know.</summary>
    public static List<string> Run(GameLogicManager rules, Level level)
    {
        var check = new LevelCheck(rules, level);
        try
        {
            check.CheckDrops();
            check.CheckGoals();
            // A board cannot be built from faulty drops.
            if (check.m_Problems.Count > 0) return check.m_Problems;
            var (layout, error) = rules.LayOut(level, level.LvlIdx, loop: null);
            if (layout == null)
            {
                check.Report(nameof(level.PreIDs), error);
                return check.m_Problems;
            }

            check.CheckLayers(layout.Board);
            check.CheckBlocks(layout.Board);
            // The start is judged on the board that seed 1 gives; no other seed is tried.
            if (check.m_Problems.Count == 0) check.CheckStart(rules.BuildLevel(layout, seed: 1).m_Board);
        }
        catch (Exception problem) when (problem is InvalidDataException or FormatException or ContentException)
        {
            // The exception ends the remaining checks, but problems found before it stay in the
            // list. Its final full stop is cut because Report adds one.
            check.Report(nameof(level.sBIDs), problem.Message.TrimEnd('.'));
        }
        return check.m_Problems;
    }

    private void Report(string field, string problem) => m_Problems.Add($"Level {m_Level.LvlIdx}, {field}: {problem}.");

    private void Report(Piece piece, string problem) => Report(nameof(m_Level.sBIDs), $"{piece.Describe()} {problem}");

    private static string Name(Piece piece) => $"{piece.m_Name} ({piece.m_ExternalID})";

    private void CheckDrops()
    {
        if (m_Level.RefL.Count > 0 && m_Level.StdDrops.Sum(drop => drop.rt) < 1) Report(nameof(m_Level.StdDrops), "no gem can drop in");
        // A blocker drops when a draw from 0 to 99 reaches SvsBRate, so 99 still lets the draw 99
        // ask for a blocker, while 100 lets none. Once blockers are asked for, their weights must
        // not sum to 0.
        if (m_Level.SvsBRate < 100 && m_Level.BlkDrops.Sum(drop => drop.rt) < 1)
        {
            Report(nameof(m_Level.BlkDrops), $"{nameof(m_Level.SvsBRate)} asks for blockers, but none can drop in");
        }
        foreach (var drops in m_Level.CustDrops)
        {
            // The three lists are read by the same index, so their lengths must agree. With w = 9,
            // columns 0 to 8 pass and 9 is reported.
            if (drops.ids.Count != drops.rt.Count || drops.ids.Count != drops.bV.Count || drops.col.Exists(x => x < 0 || x >= m_Level.w))
            {
                Report(nameof(m_Level.CustDrops), "each piece needs a rate and a break value, and each column must lie in the grid");
            }
        }

        int[] dropping =
        [
            .. m_Level.GetDropableBlockersIDs(), .. m_Level.GetCustomDropsIDs(), .. m_Level.g.Where(goal => goal.rate > 0).Select(goal => goal.ID),
        ];
        foreach (int id in dropping.Distinct()) CheckCopy(id, "drops in");
        CheckLoaded([.. AlwaysNeeded, .. dropping], "it may appear on the board");
    }

    /// <summary>Pieces that appear during the level carry no properties.</summary>
    private void CheckCopy(int id, string how)
    {
        // Only the first needed property is named. An id that is unknown or isn't a block passes
        // here.
        if (m_Rules.m_LoadedPieces.GetValueOrDefault(id) is Block block && BlockProperties.GetNeeded(block).FirstOrDefault() is { } property)
        {
            Report(nameof(m_Level.PreIDs), $"{Name(block)} {how}, but works only where the level gives it \"{property}\"");
        }
    }

    private void CheckLoaded(IEnumerable<int> ids, string why)
    {
        foreach (int id in ids.Distinct().Except(m_Level.PreIDs))
        {
            // The name is blank when GetLogicPiece returns null; the id still tells which piece is
            // meant.
            Report(nameof(m_Level.PreIDs), $"lacks {m_Rules.GetLogicPiece(id)?.m_Name} ({id}): {why}");
        }
    }

    private void CheckLayers(Piece?[,,] pieces)
    {
        for (int x = 0; x < pieces.GetLength(0); x++)
        {
            for (int y = 0; y < pieces.GetLength(1); y++)
            {
                for (int layer = 0; layer < pieces.GetLength(2); layer++)
                {
                    var piece = pieces[x, y, layer];
                    // An empty cell fails on layer 0, because null is not a Tile, but passes on
                    // the layers above.
                    if (layer == 0 ? piece is not Tile : piece is Tile)
                    {
                        Report(nameof(m_Level.sBIDs), $"cell ({x}, {y}, {layer}): the floor must fill layer 0, and nothing else");
                    }
                }
            }
        }
    }

    private void CheckBlocks(Piece?[,,] pieces)
    {
        // Distinct makes sure that a block found in several cells is examined once.
        foreach (var block in pieces.OfType<Block>().Distinct())
        {
            var conditions = (block.m_BlockEvents ?? []).SelectMany(behaviour => behaviour.m_EventConditions);
            foreach (var action in conditions.SelectMany(condition => condition.m_EventActions).Distinct())
            {
                switch (action)
                {
                    case Behaviour.EVENT_ACTION.BOMB:
                        // The result is dropped: the call counts only if it throws, since Run
                        // turns the exceptions it catches into a problem.
                        BlockProperties.GetBombExtents(block);
                        break;
                    case Behaviour.EVENT_ACTION.COLOR_CHANGE:
                        CheckColors(block);
                        break;
                    case Behaviour.EVENT_ACTION.GENERATE:
                        CheckGenerator(block);
                        break;
                }
            }
        }
    }

    private void CheckColors(Block block)
    {
        var colors = BlockProperties.GetColors(block);
        // The last entry doesn't count as a start: of three colours, only the first two pass. With
        // one entry or none, Take yields nothing and the block is reported.
        if (!colors.Take(colors.Count - 1).Contains(block.m_Color))
        {
            Report(block, $"starts {block.m_Color}, which \"{Global.BLOCK_PROPERTIES_NAMES.Colours}\" must name before its last digit");
        }
    }

    private void CheckGenerator(Block block)
    {
        int id = block.m_GenerationSpecs.m_GeneratedPieceId;
        // The name and the layer offset used below come from the generated piece, so an unknown id
        // ends the check here.
        if (!m_Rules.m_LoadedPieces.TryGetValue(id, out var generated))
        {
            Report(block, $"makes pieces {id}, which don't exist");
            return;
        }
        CheckLoaded([id], $"{Name(block)} makes it");
        CheckCopy(id, $"is made by {Name(block)}");
        int layer = block.m_Layer + Board.GetLayerOffset(generated);
        // Layer 0 belongs to the floor. With l = 3, a block on layer 2 and an offset of 1 give
        // layer 3, which is reported; an offset of 0 gives 2, which passes.
        if (layer < 1 || layer >= m_Level.l) Report(block, $"makes {Name(generated)} on layer {layer}, which the level doesn't have");
    }

    private void CheckGoals()
    {
        // Id 0 is an empty slot and is skipped. An unknown id yields null, which is not a Block,
        // so it counts as faulty too. Several bad goals give one message.
        if (m_Level.g.Any(goal => goal.ID != 0 && m_Rules.m_LoadedPieces.GetValueOrDefault(goal.ID) is not Block))
        {
            Report(nameof(m_Level.g), "a goal must be a gem or a blocker");
        }
    }

    private void CheckStart(Board board)
    {
        foreach (string fault in board.FindStartFaults()) Report(nameof(m_Level.sBIDs), fault);
        // A coin level runs until its moves are spent.
        if (m_Level.isB) return;
        // A level that is already won gets this message alone. Otherwise Find picks the first
        // pointless goal, and later ones are not named.
        if (board.GoalsCompleted()) Report(nameof(m_Level.g), "the level is won before the first move: it needs a goal of at least 1");
        else if (board.GetGoals().Find(IsPointless) is { } goal) Report(nameof(m_Level.g), $"the goal {Name(goal.m_Target)} must be at least 1");
    }

    /// <summary>Whether a goal is complete from the start, and no piece can add to it, as piggy banks add coins.</summary>
    private bool IsPointless(Goal goal) => goal.m_Visible && goal.IsCompleted() && !m_Rules.m_LoadedPieces.Values
        .Select(piece => piece.GetGenerationSpecs())
        .Any(makes => makes.m_IncrementsGoal && makes.m_GeneratedPieceId == goal.m_Target.m_ExternalID);
}
