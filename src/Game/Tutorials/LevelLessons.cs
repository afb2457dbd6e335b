/*
 * Lists the tutorials that run inside levels, one configuration per level with its steps in order.
 * The list is built once, and its objects are shared by everyone who reads it. Switch, Click and
 * Use make steps that force a certain move on certain cells, while Meet makes a whole lesson with
 * a single step that waits for one of the given pieces to appear. Steps that only show something
 * are written out, because no helper sets a highlighted element.
 */
using static Starveil.Simulation.PowerUp;
using static Starveil.Tutorials.GameplayTutorialStep;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Tutorials;

/// <summary>
/// The lessons in levels that bring something new. Their cells refer to the boards of these levels, which begin the same in every attempt.
/// </summary>
public static class LevelLessons
{
    /// <summary>By level, ascending.</summary>
    public static List<TutorialConfigGameplay> All { get; } =
    [
        new()
        {
            // Two forced switches, then a remark about the goal that forces nothing. The cells of
            // the second switch have to fit the board as the first one leaves it, so changing one
            // step or the level's board affects the steps after it.
            m_Level = 1,
            m_Steps =
            [
                Switch("1_0", (4, 6), (4, 5)),
                Switch("1_1", (3, 2), (2, 2)),
                new()
                {
                    m_TextTID = Id("1_2"),
                    m_TextConfiguration = TextConfiguration.CENTER,
                    m_HighlightedElement = HighlightedElement.GAMEPLAY_GOAL,
                },
            ],
        },
        new()
        {
            m_Level = 2,
            m_Steps =
            [
                Switch("2_0", (4, 2), (4, 1)),
                Click("2_1", (4, 1)),
                new()
                {
                    m_TextTID = Id("10_0"),
                    m_TextConfiguration = TextConfiguration.CENTER,
                    m_ShowWhenPieceAppears = PieceAppearanceTrigger.GOLDEN_BOOSTER,
                    m_HighlightedElement = HighlightedElement.BOOSTER_UPGRADE_VISOR,
                },
            ],
        },
        new() { m_Level = 3, m_Steps = [Switch("3_0", (5, 1), (4, 1)), Click("3_1", (4, 1))] },
        new() { m_Level = 4, m_Steps = [Switch("4_0", (5, 1), (4, 1)), Click("4_1", (4, 1))] },
        new() { m_Level = 5, m_Steps = [Switch("5_0", (4, 2), (4, 1)), Switch("5_1", (4, 1), (4, 2))] },
        Meet(6, 12),
        Meet(7, 44),
        new() { m_Level = 8, m_Steps = [Use("8_0", POWERUP_TYPE.SINGLE, (0, 5))] },
        new()
        {
            m_Level = 9,
            m_Condition = TutorialConfigGameplay.TutorialCondition.HAS_FUSED_BOOSTERS,
            m_ConditionValue = false,
            m_Steps = [Switch("9_0", (3, 1), (4, 1))],
        },
        Meet(11, 21),
        new() { m_Level = 14, m_Steps = [Use("14_0", POWERUP_TYPE.ROW, (4, 4))] },
        Meet(15, 16),
        Meet(16, 24, 25, 26, 28),
        new() { m_Level = 17, m_Steps = [Use("17_0", POWERUP_TYPE.COLUMN, (4, 4))] },
        new() { m_Level = 18, m_Steps = [Use("18_0", POWERUP_TYPE.SHUFFLER)] },
        new() { m_Level = 19, m_Steps = [Use("19_0", POWERUP_TYPE.GOLDIFIER, (2, 4))] },
        Meet(20, 31),
        Meet(21, 20),
        Meet(28, 39),
        Meet(31, 29),
        Meet(35, 18),
        Meet(41, 14),
        Meet(43, 37),
        Meet(46, 22),
        Meet(52, 43),
        Meet(58, 35),
        Meet(62, 45),
        Meet(66, 42),
        Meet(69, 40),
        Meet(71, 49),
        Meet(73, 17),
        Meet(77, 32),
        Meet(80, 48),
        Meet(83, 36),
        Meet(86, 46),
        Meet(88, 38),
        Meet(92, 33, 19),
        Meet(96, 15),
    ];

    /// <summary>
    /// Completes the id of a text: "1_0" becomes "TUTORIALS/LEVELS/TID_1_0". The numbers are mostly
    /// level and step, but nothing reads them as such: the last step of level 2 uses "10_0".
    /// </summary>
    private static string Id(string text) => $"TUTORIALS/LEVELS/TID_{text}";

    /// <summary>
    /// Forces a switch between two cells, stored in the order from, to. Switch("1_0", (4, 6), (4,
    /// 5)) allows for the cells (4, 6) and (4, 5).
    /// </summary>
    private static GameplayTutorialStep Switch(string text, (int X, int Y) from, (int X, int Y) to) =>
        new() { m_TextTID = Id(text), m_ForceSwitch = true, m_ForcedCells = [new(from.X, from.Y), new(to.X, to.Y)] };

    /// <summary>
    /// Forces a click on a single cell. In levels 2 to 4 it follows a switch and names the cell
    /// where that switch ended, such as (4, 1).
    /// </summary>
    private static GameplayTutorialStep Click(string text, (int X, int Y) cell) =>
        new() { m_TextTID = Id(text), m_ForceClickCell = true, m_ForcedCells = [new(cell.X, cell.Y)] };

    /// <summary>
    /// Forces the use of a power-up. The cells are optional: the shuffler of level 18 gets none,
    /// which leaves the list of forced cells empty rather than null.
    /// </summary>
    private static GameplayTutorialStep Use(string text, POWERUP_TYPE type, params (int X, int Y)[] cells) =>
        new() { m_TextTID = Id(text), m_ForcedPowerUp = type, m_ForcedCells = [.. cells.Select(cell => new Vector2Int(cell.X, cell.Y))] };

    /// <summary>The lesson of a level with new pieces.</summary>
    private static TutorialConfigGameplay Meet(int level, params int[] pieces) => new()
    {
        m_Level = level,
        m_ShowAsNew = true,
        m_Steps = [new() { m_TextTID = Id($"{level}_0"), m_ShowWhenPieceAppears = PieceAppearanceTrigger.PIECE_ID, m_PieceId = pieces }],
    };
}
