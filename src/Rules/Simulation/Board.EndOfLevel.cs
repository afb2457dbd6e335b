using BoosterType = Starveil.Simulation.Booster.BOOSTER_TYPE;
using Generic = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;

namespace Starveil.Simulation;

/// <content>Boosters that do not come from matches: leftover moves, pre-level boosters and gifts. They replace standard pieces.</content>
public sealed partial class Board
{
    /// <summary>
    /// Turns the leftover moves of a won level into boosters. These, and all boosters that are on the board, will now fire one after
    /// the other; each carries its coins, until the cap is reached.
    /// </summary>
    internal void EndGameAction()
    {
        m_IsBoardStable = false;
        m_MovesToBoostersGold = 0;
        List<Booster> boosters = [];
        List<Piece> candidates = [];
        foreach (var piece in GetTopPieces())
        {
            if (piece is Booster booster) boosters.Add(Reward(booster));
            else if (piece is Block { m_BlockType: Block.BLOCK_TYPE.STANDARD }) candidates.Add(piece);
        }
        var rotation = m_CurrentGameConstants.m_GenerationRotation ?? [];
        var conversions = Math.Min(rotation.Length == 0 ? 0 : m_MovesAllowed - m_MovesMade, candidates.Count);
        List<(Piece Old, Piece New)> converted = [];
        for (var i = 0; i < conversions; i++)
        {
            var old = TakeRandom(candidates);
            var booster = Reward(PutBoosterInPlaceOf(old, rotation[i % rotation.Length]));
            boosters.Add(booster);
            converted.Add((old, booster));
        }
        OnMovesToBoostersPerformed?.Invoke(converted);
        foreach (var (old, _) in converted) OnPiecesBrokenNew?.Invoke([old], 0, BREAK_TRIGGER.END_OF_MATCH_CONVERSION);
        m_EndGameBoosters = boosters;
    }

    /// <summary>
    /// Places boosters now or, with <paramref name="whenStable"/>, when the board has settled. While there are too few pieces to
    /// replace, they wait for a later chance.
    /// </summary>
    internal void AddBoostersToBoard(List<Generic> boosters, string id, bool whenStable)
    {
        if (whenStable || !TryPlaceBoosters(boosters, id)) m_BlockEvents.m_BoardStable += Place;

        void Place()
        {
            if (TryPlaceBoosters(boosters, id)) m_BlockEvents.m_BoardStable -= Place;
        }
    }

    /// <summary>The coins of the boosters that fire at the end.</summary>
    public int GetEndOfLevelExtraGold() => m_MovesToBoostersGold;

    /// <summary>The coins of rewarded actions.</summary>
    public int GetActionsExtraGold() => m_ActionExtraGold;

    /// <summary>Returns the coins that a normal booster of this type pays at the end of a level. A golden one pays twice as much.</summary>
    internal int GetBoosterValue(Booster booster)
    {
        foreach (var pair in m_CurrentGameConstants.m_EndLevelBoosterValue ?? [])
        {
            if (pair.first == booster.m_BoosterType) return pair.second;
        }
        return 0;
    }

    private Booster Reward(Booster booster)
    {
        var cap = m_CurrentGameConstants.m_MaxGoldBoosters;
        var price = GetBoosterValue(booster) * (booster.m_BoosterLevel > 0 ? 2 : 1);
        // A price that is as high as the limit pays nothing. Any other one pays at most what is left.
        price = price < cap ? Math.Min(price, cap - m_MovesToBoostersGold) : 0;
        if (price > 0)
        {
            booster.SetRewarded(true, price);
            m_MovesToBoostersGold += price;
        }
        return booster;
    }

    private bool TryPlaceBoosters(List<Generic> boosters, string id)
    {
        List<Piece> candidates = [];
        foreach (var piece in GetTopPieces())
        {
            if (piece is Block { m_BlockType: Block.BLOCK_TYPE.STANDARD, m_IsBlocked: false }) candidates.Add(piece);
        }
        if (candidates.Count < boosters.Count) return false;
        List<(Piece Old, Piece New)> converted = [];
        foreach (var kind in boosters)
        {
            var old = TakeRandom(candidates);
            var type = kind switch
            {
                Generic.DRONE => BoosterType.DRONE,
                Generic.ROCKET => m_Random.Next(2) != 0 ? BoosterType.ROCKET_V : BoosterType.ROCKET_H,
                Generic.BOMB => BoosterType.BOMB,
                Generic.DISCO => BoosterType.DISCO,
                _ => BoosterType.UNDEFINED,
            };
            if (type == BoosterType.UNDEFINED) continue;
            var booster = PutBoosterInPlaceOf(old, type);
            UpdateGoal(old, increaseNeeded: false, removePiece: false);
            converted.Add((old, booster));
        }
        OnPiecesConversion?.Invoke(converted, id);
        return true;
    }

    private Booster PutBoosterInPlaceOf(Piece old, BoosterType type)
    {
        var cell = old.m_TilePosition;
        var booster = GetBoosterCopy(type, cell.x, cell.y, old.m_Layer, trackAsCreated: true, isGolden: false);
        SetPieceOnBoard(cell.x, cell.y, old.m_Layer, booster);
        return booster;
    }

    private Piece TakeRandom(List<Piece> candidates)
    {
        var index = m_Random.Next(candidates.Count);
        var piece = candidates[index];
        candidates.RemoveAt(index);
        return piece;
    }

    /// <summary>The top piece of every cell that has one, column by column from the bottom.</summary>
    private IEnumerable<Piece> GetTopPieces()
    {
        for (var x = 0; x < m_BoardSizeX; x++)
        {
            for (var y = 0; y < m_BoardSizeY; y++)
            {
                if (GetTopPieceAt(x, y) is { } piece) yield return piece;
            }
        }
    }
}
