/*
 * Builds a playable board from the grid and settings of a level, and refuses levels that
 * contradict themselves. The constructor stores the settings, sizes its caches to the grid, checks
 * the supplies and reads the floor; then it registers blocks, goals and groups, in that order.
 * RegisterBlocks sets the directions that BuildGroups follows, and the goals are listed before
 * groups are formed because ProcessGroupAt overwrites the cells of a chain with one piece.
 * Behaviours reach their triggers through AddBlockEvents, which is also used again when a group is
 * formed or grows.
 */
namespace Starveil.Simulation;

/// <content>Building the board of a level: caches, playable shape, groups of cells, block behaviours and goals.</content>
public sealed partial class Board
{
    /// <summary>The standard piece that takes no part in the choice of colours.</summary>
    private const int UncolouredStandardId = 5;

    /// <exception cref="InvalidDataException">The level's pieces, layers or goals contradict each other.</exception>
    public Board(Piece?[,,] board, Simulator.GameConstants currentGameConstants, List<Piece> allPieces, List<Goal> goals,
        List<int> refillLayers, RefillData refillData, int seed, bool doubleDiscoEnabled, Level.DIFFICULTY levelDifficulty,
        GameDifficulty difficultySetup, bool isBonusLevel, bool goldenBoostersEnabled)
    {
        // The grid is taken over, not copied, so forming groups writes into the caller's array.
        m_Board = board;
        m_Goals = goals;
        m_AllPieces = allPieces;
        m_Boosters = [.. allPieces.OfType<Booster>()];
        m_PowerUps = [.. allPieces.OfType<PowerUp>()];
        // Leaving out the uncoloured piece also keeps it out of m_EndGameColorNumbers below.
        m_StandardPieces = [.. allPieces.Where(piece => IsStandard(piece) && piece.m_ExternalID != UncolouredStandardId)];
        m_CurrentGameConstants = currentGameConstants;
        m_RefillData = refillData;
        m_Random = new VelkRandom(seed);
        m_DoubleDiscoEnabled = doubleDiscoEnabled;
        m_LevelDifficulty = levelDifficulty;
        m_IsBonusLevel = isBonusLevel;
        m_DifficultySetup = difficultySetup;
        m_GoldenBoostersEnabled = goldenBoostersEnabled;
        m_ColorNumbers = NumberColors(refillData.m_Standard.m_Pieces);
        m_EndGameColorNumbers = NumberColors(m_StandardPieces);
        m_ReplayData.m_SuperDiscoEnabled = doubleDiscoEnabled;
        m_ReplayData.m_Seed = seed;
        m_ReplayData.m_Difficulty = difficultySetup.m_CurrentDifficulty;

        var (sizeX, sizeY, sizeZ) = (board.GetLength(0), board.GetLength(1), board.GetLength(2));
        (m_BoardSizeX, m_BoardSizeY, m_BoardSizeZ) = (sizeX, sizeY, sizeZ);
        // New identifiers start above the number of cells: a 9 by 9 board with 3 layers sets 243,
        // and the first piece made later gets 244. The cast comes first so that the product is
        // computed as a long.
        m_CurrentPieces = (long)sizeX * sizeY * sizeZ;
        m_CacheMatches = new (Booster.BOOSTER_TYPE_GENERIC, Booster.BOOSTER_TYPE, List<Piece>?, long)[sizeX, sizeY, sizeZ];
        m_PendingToGeneratePositions = new long[sizeX, sizeY, sizeZ];
        // Marks the cells as unreserved; the default of 0 would read as a piece identifier.
        Flatten(m_PendingToGeneratePositions).Fill(-1);
        m_AuxBoard2DDiagMove = new bool[sizeX, sizeY, sizeZ];
        m_PiecesDelayed = new long[sizeX, sizeY, sizeZ];
        m_AmountAvalialeByColumn = new int[sizeZ, sizeX];
        m_ColumnLastSpawn = new long[sizeZ, sizeX];
        m_WeightsCache = new TileWeight[sizeX, sizeY];
        m_AuxPiecesBoard2D = new Piece?[sizeX, sizeY];
        m_BlockedPositions = new bool[sizeX, sizeY];
        m_AuxBoolBoard2D = new bool[sizeX, sizeY];
        m_AuxPieceSpawnMat = new int[sizeX, sizeY];
        m_AmountUnavaliableBottom = new int[sizeX];
        m_AmountUnavaliableTop = new int[sizeX];
        m_ShuffledPieces = new List<Piece>[sizeZ];
        for (var layer = 0; layer < sizeZ; layer++) m_ShuffledPieces[layer] = [];

        foreach (var layer in refillLayers)
        {
            if (layer < 0 || layer >= m_LayerTypes.Length)
            {
                throw new InvalidDataException($"Refill layer {layer} does not exist: layers run from 0 to {m_LayerTypes.Length - 1}.");
            }
            m_LayerTypes[layer] = LAYER_TYPE.REFILL;
        }
        // Needs m_Boosters and m_RefillData, which are set above.
        CheckSupplies(refillLayers.Count > 0);
        ReadShape();
        var grouped = m_PieceListsPool.GetItem();
        var pointedAt = RegisterBlocks(grouped);
        RegisterGoals();
        BuildGroups(grouped, pointedAt);
        // The list may go back to the pool only now, since BuildGroups goes through it twice.
        m_PieceListsPool.ReturnItem(grouped);
        m_RefillData.Initialize(m_Goals, m_AllPieces);
        OnPiecesBrokenNewEvent += (pieces, _, trigger) => m_BlockEvents.BreakPiecesTrigger(pieces, trigger);
        m_IsBoardStable = false;
    }

    /// <summary>The obstacle cells at the top of a column.</summary>
    public int CountUnavaliableAtTop(int i)
    {
        // Stops at the first free cell, so obstacles in the middle do not count. In a column of 9
        // with obstacles at y 8, 7 and 3, the result is 2; a column full of obstacles gives its
        // whole height.
        var count = 0;
        while (count < m_BoardSizeY && m_BlockedPositions[i, m_BoardSizeY - 1 - count]) count++;
        return count;
    }

    /// <summary>The obstacle cells at the bottom of a column.</summary>
    public int CountUnavaliableAtBottom(int i)
    {
        // Counts upwards from y 0 in the same way, so a column full of obstacles gives its whole
        // height here as well.
        var count = 0;
        while (count < m_BoardSizeY && m_BlockedPositions[i, count]) count++;
        return count;
    }

    /// <summary>
    /// Registers the behaviours of a block: with the board if the whole board triggers them, or else with the block. Blocks that are out of play are
    /// skipped.
    /// </summary>
    internal void AddBlockEvents(Block block)
    {
        if (block.GetEvents() is not { } events) return;
        foreach (var blockEvent in events)
        {
            var behaviours = new List<ConditionalBehaviour>();
            foreach (var conditional in blockEvent.m_EventConditions)
            {
                var actions = GetAction(conditional.m_EventActions);
                // Added last, so the flag is set after the configured actions have run. It tells
                // the board that a tick behaviour really acted, not just that the trigger fired.
                if (blockEvent.m_EventTrigger == BlockEvents.EVENT_TRIGGER.TICK) actions += (_, _, _, _) => m_HasTickEventActed = true;
                // A condition that yields no behaviour is dropped, and an event left with none is
                // not registered below.
                if (GetConditionalBehaviour(conditional.m_EventCondition, actions, block, conditional.m_EventActionsDelay) is { } behaviour)
                {
                    behaviours.Add(behaviour);
                }
            }
            if (behaviours.Count == 0) continue;
            // The numbering of the triggers decides here: values below 100, such as TICK, go to
            // the board, and values from 100, such as BLOCK_BREAK, go to the block. A new trigger
            // must be numbered to match.
            if (blockEvent.m_EventTrigger < BlockEvents.EVENT_TRIGGER.BLOCK_HIT)
            {
                // A board trigger has no cell of its own, so NoCell is passed and the block itself
                // is the target.
                m_BlockEvents.AddEvent(block, blockEvent.m_EventTrigger,
                    (pieces, trigger) => Apply(behaviours, block, block, pieces, trigger, NoCell));
            }
            else
            {
                block.AddEvent(blockEvent.m_EventTrigger,
                    (target, pieces, trigger, cell) => Apply(behaviours, block, target, pieces, trigger, cell));
            }
        }
    }

    /// <summary>
    /// The owner is checked when the trigger fires, not at registration, and once for the whole
    /// list: a behaviour that blocks its owner does not stop the ones after it in the same call.
    /// </summary>
    private void Apply(List<ConditionalBehaviour> behaviours, Block owner, Block target, List<Piece>? pieces, BREAK_TRIGGER trigger,
        Vector2Int cell)
    {
        if (owner.m_IsBlocked) return;
        foreach (var behaviour in behaviours) behaviour.Apply(target, pieces, trigger, cell, this);
    }

    /// <summary>
    /// Turns a chain of grouped pieces that starts at a piece into one group: its last piece then fills every cell of the chain and
    /// lists one marker per cell. A chain that ends at a group built earlier joins it.
    /// </summary>
    internal void ProcessGroupAt(Piece p)
    {
        // For a chain A to B to C, where C has no direction, this collects A, B and a marker of C.
        // Reversed, the list starts at C's cell; C then fills the three cells, keeps the list and
        // gets the behaviours.
        var members = new List<Piece>();
        var layer = p.GetLayer();
        var cur = p;
        while (cur != null && cur.m_ExternalID == p.m_ExternalID)
        {
            // Fill puts the representative into the cells of a finished group, so a chain that
            // runs into one meets a piece that already has group positions.
            if (cur.m_GroupPositions.Count > 0)
            {
                JoinGroup(members, cur);
                return;
            }
            // The end piece becomes the representative and is listed by a marker, so that its
            // group does not contain the piece itself.
            if (cur.m_Direction == default)
            {
                members.Add(GetGroupMarker(cur));
                break;
            }
            // A chain can start outside a circle and run into it; without this check the loop
            // would not end.
            if (members.Contains(cur))
            {
                throw new InvalidDataException($"The chain of pieces leads back to itself: {cur.Describe()}.");
            }
            // Pieces passed on the way lose the flag, and BuildGroups relies on that to find
            // chains that were not processed.
            cur.m_IsGrouped = false;
            members.Add(cur);
            // RegisterBlocks has already refused directions that leave the board, so the index is
            // valid.
            var next = cur.m_TilePosition + cur.m_Direction;
            cur = m_Board[next.x, next.y, layer];
        }
        // The last piece pointed at an empty cell or at another kind of piece. It becomes the
        // representative after all: a marker takes its place in the list and its flag is restored.
        if (cur == null || cur.m_ExternalID != p.m_ExternalID)
        {
            var last = members[^1];
            members[^1] = GetGroupMarker(last);
            last.m_IsGrouped = true;
        }
        // The representative's own cell must come first, because JoinGroup finds the
        // representative through entry 0.
        members.Reverse();
        var end = members[0].m_TilePosition;
        var representative = m_Board[end.x, end.y, layer]!;
        Fill(members, representative, layer);
        representative.SetGroupPieces(members);
        // Registered after the group is set, so that behaviours are built for a block that knows
        // its cells. The cast requires grouped pieces to be blocks.
        AddBlockEvents((Block)representative);
    }

    /// <summary>
    /// Handles chains that branch: if D points at B in the finished group of A, B and C, D's cell
    /// is filled with C and D is appended to the group's list.
    /// </summary>
    private void JoinGroup(List<Piece> members, Piece head)
    {
        var first = head.m_GroupPositions[0].m_TilePosition;
        var representative = (Block)m_Board[first.x, first.y, head.GetLayer()]!;
        Fill(members, representative, head.GetLayer());
        head.m_GroupPositions.AddRange(members);
        // The old behaviours are removed from both the board and the block before they are
        // registered again; otherwise they would act twice at one trigger.
        m_BlockEvents.DeleteEvents(representative.m_SimulationID);
        representative.ResetEvents();
        AddBlockEvents(representative);
    }

    /// <summary>
    /// The cells share one piece, so BreakPiece finds the same identifier in each of them when it
    /// clears the group. The members keep their own positions, which the group's list depends on.
    /// </summary>
    private void Fill(List<Piece> members, Piece representative, int layer)
    {
        foreach (var member in members) m_Board[member.m_TilePosition.x, member.m_TilePosition.y, layer] = representative;
    }

    /// <summary>
    /// The marker gets a new identifier, is not reported as created and is not flagged as grouped.
    /// </summary>
    private Piece GetGroupMarker(Piece piece)
    {
        var marker = GetPieceCopyWrapper(piece, piece.m_Position.x, piece.m_Position.y, piece.m_TilePosition.x, piece.m_TilePosition.y,
            piece.GetLayer(), false);
        marker.m_IsGrouped = false;
        return marker;
    }

    /// <summary>Refuses a level that would run out of something in the middle of the game.</summary>
    private void CheckSupplies(bool refills)
    {
        foreach (var type in Enum.GetValues<Booster.BOOSTER_TYPE>())
        {
            if (type != Booster.BOOSTER_TYPE.UNDEFINED && !m_Boosters.Exists(booster => booster.m_BoosterType == type))
            {
                throw new InvalidDataException($"The pieces of the level lack the booster {type}: matches and fusions make all kinds.");
            }
        }
        // An empty list of dropping pieces is accepted as long as no layer refills.
        if (refills && m_RefillData.m_Standard.m_Pieces.Count == 0)
        {
            throw new InvalidDataException("The level refills its board, but no standard piece drops.");
        }
    }

    private void ReadShape()
    {
        for (var x = 0; x < m_BoardSizeX; x++)
        {
            for (var y = 0; y < m_BoardSizeY; y++)
            {
                if (m_Board[x, y, 0] is not Tile tile)
                {
                    throw new InvalidDataException($"Cell ({x}, {y}) has no floor: layer 0 needs a tile in every cell.");
                }
                m_BlockedPositions[x, y] = tile.GetTileType() == Tile.TILE_TYPE.OBSTACLE;
            }
            // Must follow the inner loop, since the counts read the blocked cells of the finished
            // column.
            m_AmountUnavaliableTop[x] = CountUnavaliableAtTop(x);
            m_AmountUnavaliableBottom[x] = CountUnavaliableAtBottom(x);
        }
    }

    /// <summary>Registers every block once and collects the grouped pieces; returns the cells that a grouped piece points at.</summary>
    private bool[,] RegisterBlocks(List<Piece> grouped)
    {
        var pointedAt = new bool[m_BoardSizeX, m_BoardSizeY];
        for (var y = 0; y < m_BoardSizeY; y++)
        {
            // The scan runs upwards and from right to left, which fixes the order in which
            // behaviours are registered and groups are built.
            for (var x = m_BoardSizeX - 1; x >= 0; x--)
            {
                for (var layer = 1; layer < m_BoardSizeZ; layer++)
                {
                    var piece = m_Board[x, y, layer];
                    if (piece == null) continue;
                    if (piece.m_IsGrouped)
                    {
                        // Must come before m_Direction is read; a direction of zero marks the end
                        // of a chain.
                        piece.SetDirection();
                        grouped.Add(piece);
                        if (piece.m_Direction != default)
                        {
                            var next = new Vector2Int(x, y) + piece.m_Direction;
                            if (next.x < 0 || next.y < 0 || next.x >= m_BoardSizeX || next.y >= m_BoardSizeY)
                            {
                                throw new InvalidDataException($"The property \"Dir\" of {piece.Describe()} points off the board.");
                            }
                            pointedAt[next.x, next.y] = true;
                        }
                    }
                    else if (piece is Block block && (!block.IsNxM() || block.m_TilePosition == new Vector2Int(x, y)))
                    {
                        AddBlockEvents(block);
                    }
                }
            }
        }
        return pointedAt;
    }

    /// <summary>Lists the goal pieces and the generators on the board and links them to their goals.</summary>
    private void RegisterGoals()
    {
        foreach (var goal in m_Goals)
        {
            // The entry is made even if no such piece is on the board yet, so RegisterGoal can
            // index it directly.
            if (!m_CurrentGoalInScreen.TryAdd(goal.m_Target.m_ExternalID, []))
            {
                throw new InvalidDataException($"Two goals of the level ask for piece {goal.m_Target.m_ExternalID}.");
            }
        }
        for (var x = 0; x < m_BoardSizeX; x++)
        {
            for (var y = 0; y < m_BoardSizeY; y++)
            {
                for (var layer = 1; layer < m_BoardSizeZ; layer++)
                {
                    if (m_Board[x, y, layer] is { } piece) RegisterGoal(piece);
                }
            }
        }
    }

    private void RegisterGoal(Piece piece)
    {
        if (FindGoal(piece.m_ExternalID) is { } goal)
        {
            piece.SetAsGoal(goal);
            // Keyed by identifier, so a block that covers several cells is listed once.
            m_CurrentGoalInScreen[piece.m_ExternalID].TryAdd(piece.m_SimulationID, piece);
        }
        var specs = piece.GetGenerationSpecs();
        // A generator that is not itself a goal is listed under its own number, but linked to the
        // goal of the piece it makes. FindGoal gives null if no goal asks for that piece.
        if (piece is Block && !piece.IsGoal() && specs.m_GenerationType != Piece.GenerationSpecs.GENERATION_TYPE.UNDEFINED)
        {
            if (!m_CurrentGoalInScreen.TryGetValue(piece.m_ExternalID, out var generators))
            {
                m_CurrentGoalInScreen[piece.m_ExternalID] = generators = [];
            }
            generators.TryAdd(piece.m_SimulationID, piece);
            piece.SetAsGoal(FindGoal(specs.m_GeneratedPieceId));
        }
    }

    private Goal? FindGoal(int targetId) => m_Goals.Find(goal => goal.m_Target.m_ExternalID == targetId);

    /// <summary>
    /// Starts at pieces that nothing points at, so that chains are followed from their first piece.
    /// In a circle such as A to B to A there is no such piece; its members stay flagged and without
    /// positions, which the second loop detects.
    /// </summary>
    private void BuildGroups(List<Piece> grouped, bool[,] pointedAt)
    {
        foreach (var piece in grouped)
        {
            if (!pointedAt[piece.m_TilePosition.x, piece.m_TilePosition.y]) ProcessGroupAt(piece);
        }
        foreach (var piece in grouped)
        {
            if (piece.m_IsGrouped && piece.m_GroupPositions.Count == 0)
            {
                throw new InvalidDataException($"The chain of {piece.Describe()} has no first piece: its directions form a circle.");
            }
        }
    }

    /// <summary>
    /// Numbers start at 1, so 0 means that no piece in the list has the colour. If two pieces share
    /// a colour, the later one sets the number.
    /// </summary>
    private static int[] NumberColors(List<Piece> pieces)
    {
        var numbers = new int[(int)Piece.COLOR.COUNT];
        for (var i = 0; i < pieces.Count; i++) numbers[(int)pieces[i].GetColor()] = i + 1;
        return numbers;
    }
}
