/*
 * Sets up a small board around one element, so that its visual can be tested without a full level.
 * The constructor starts the simulator, hands it to new gameplay managers and finds the piece.
 * Take prepares a visual for that piece, and GiveBack detaches it and restores the break values
 * remembered at the start. Both work on the same visual, so they can alternate, but GiveBack needs
 * a Take before it.
 */
using System.Numerics;
using Starveil.LevelPlay;
using Starveil.LevelVisuals;
using Starveil.Rules.Tests.Simulation;
using Element = Starveil.Rules.Tests.Simulation.Element;

namespace Starveil.Game.Tests.LevelVisuals;

/// <summary>A board that holds a single element, and the visual that shows it.</summary>
internal sealed class ElementBoard
{
    private const int Layers = 6;

    /// <summary>
    /// Break values and properties for elements that need their own. Those not listed are placed
    /// with a value of 1 and no properties.
    /// </summary>
    private static readonly Dictionary<Element, (int Value, (string, string)[] Properties)> Placements = new()
    {
        [Element.GIFT_BOX] = (3, []),
        [Element.LETTER_BOX] = (4, []),
        [Element.PERFUME_CASE] = (1, [("Colours", "2345")]),
        [Element.VASE] = (2, []),
        [Element.LION] = (2, []),
        [Element.FROST] = (2, []),
        [Element.SAFE] = (4, []),
        [Element.PIGGY_BANK] = (2, []),
        [Element.CURTAIN] = (1, [("GoalId", "6"), ("GoalAmount", "9"), ("Size", "3,2")]),
        [Element.WEDDING_RING] = (1, [("CompanionID", "32")]),
        [Element.MAGIC_VAULT] = (1, [("CompanionID", "19")]),
        [Element.CROWN] = (6, [("Colours", "42354")]),
        [Element.SHELF] = (1, [("SecondaryBreakValue", "2")]),
        [Element.BREEZE] = (1, [("BombData", "9,9,0,0")]),
        [Element.HEDGE] = (3, []),
        [Element.TEA_POT] = (5, [("BombData", "1,0,0,10")]),
        [Element.BRICK_WALL] = (1, [("SecondaryBreakValue", "3")]),
        [Element.VELVET] = (2, []),
        [Element.HEAVY_PEARL] = (1, [("BombData", "9,9,0,0")]),
        [Element.JACKPOT_PIG] = (1, [("GoalId", "-1"), ("GoalAmount", "2")]),
        [Element.LAMP] = (2, []),
        [Element.ALEXANDRITE] = (1, [("Colours", "343")]),
    };

    private readonly Element m_Element;
    private readonly int m_BreakValue;
    private readonly int[] m_CellValues;
    private PieceVisuals? m_Visual;

    public ElementBoard(HeadlessHost host, Element element)
    {
        m_Element = element;
        Host = host;
        var managers = host.Root.Add(new SceneObject { Name = "Gameplay" }).AddComponent(new GameplayManagers());
        Board = managers.m_VisualizationManager;
        Board.m_Board.Position = new Vector3(-2, -2, 0);
        Simulator = Level().Start();
        managers.m_GameManager.m_SimulatorManager.m_GameSimulator = Simulator;
        // Searches the layers of the cell where Level puts the element, skipping empty ones. First
        // throws if the element is not there, so Piece is never null.
        Piece = Enumerable.Range(0, Layers).Select(layer => Simulator.m_Board.m_Board[1, 3, layer])
            .First(piece => piece?.m_ExternalID == (byte)element)!;
        // Remembered before a test can damage the piece, because GiveBack returns to these values.
        m_BreakValue = Piece.GetBreakValue(0, 0);
        m_CellValues = [.. Piece.m_GroupPositions.Select(cell => cell.GetBreakValue(0, 0))];
    }

    public HeadlessHost Host { get; }
    public VisualizationManager Board { get; }
    public Simulator Simulator { get; }
    public Piece Piece { get; }

    /// <summary>The cells that it covers, from its upper left one.</summary>
    public (int Width, int Height) Size => Piece switch
    {
        { m_GroupPositions: { Count: > 0 } cells } => (cells.Count, 1),
        Block block => (block.m_Width, block.m_Height),
        _ => (1, 1),
    };

    /// <summary>A visual as the pools hand it out, which then follows the piece as in a level.</summary>
    public PieceVisuals Take(bool follows = true)
    {
        // Created once and then reused, so a later Take gets a visual that has already been
        // through use, as from a pool.
        m_Visual ??= PieceTemplates.Find(Piece.m_ExternalID)!.Instantiate();
        m_Visual.Owner.SetParent(Board.m_Board);
        m_Visual.Owner.Active = true;
        m_Visual.Reset();
        m_Visual.OnTPose();
        // Comes after Reset and OnTPose, so that they cannot undo anything set up for this piece.
        m_Visual.SetLogicPiece(Piece);
        m_Visual.GetTransform().Position = new Vector3((float)Piece.m_Position.x, (float)Piece.m_Position.y, 0);
        // Without this routine, the visual changes only when the test itself calls it.
        if (follows) m_Visual.StartRoutine(Follow(m_Visual));
        return m_Visual;
    }

    /// <summary>Takes the visual back as the pools do, and the piece back to how it was placed.</summary>
    public void GiveBack()
    {
        // Detached before the break values are restored, so the visual no longer holds the piece
        // when they jump back.
        m_Visual!.SetLogicPiece(null);
        m_Visual.Owner.SetParent(Board.Owner);
        m_Visual.ClearAllParticles();
        m_Visual.Owner.Active = false;
        Piece.SetBreakValue(m_BreakValue);
        for (var i = 0; i < m_CellValues.Length; i++) Piece.m_GroupPositions[i].SetBreakValue(m_CellValues[i]);
    }

    /// <summary>
    /// Has no end of its own: it updates the visual once per step for as long as the routine is
    /// run.
    /// </summary>
    private static IEnumerator Follow(PieceVisuals visual)
    {
        while (true)
        {
            visual.UpdateState(false);
            yield return null;
        }
    }

    /// <summary>Five by five cells without gems, the element near the upper left corner; groups run to the right.</summary>
    private TestLevel Level()
    {
        // Without refills the empty cells stay empty, and nothing but the element is on the board.
        var level = new TestLevel(1, ".....", ".....", ".....", ".....", ".....") { Refills = false };
        var (value, properties) = Placements.GetValueOrDefault(m_Element, (1, []));
        if (m_Element is not (Element.CHAIN or Element.SHELF or Element.BRICK_WALL)) return level.Put(m_Element, 1, 3, value, properties);
        // A group takes the cells x = 1, 2 and 3 of row 3. The first two point right to their
        // neighbour, and the last has no direction, which ends the group.
        level.Put(m_Element, 1, 3, value, [.. properties, ("Dir", "Right")]).Put(m_Element, 2, 3, value, [.. properties, ("Dir", "Right")]);
        return level.Put(m_Element, 3, 3, value, properties);
    }
}
