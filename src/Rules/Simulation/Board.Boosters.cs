/*
 * Turns a booster that goes off into queued effects, and makes new boosters by copying the level's
 * templates. HandleBoosterSimple picks a Fire method by type; that method gets its timing from
 * GetEffectTicks, builds effects with identifiers of their own, adds them to m_EffectEvents and
 * then informs the listeners through a callback. Golden boosters, those of level 1, add to this: a
 * wider rocket, a second bomb, a double disco or a second drone. The second bomb does not use the
 * effect queue at first, but passes through three timed board changes in m_CurrentBreakEvents.
 */
using System.Globalization;

namespace Starveil.Simulation;

/// <content>Sets off single boosters and makes new ones from the level's templates.</content>
public sealed partial class Board
{
    private const int DefaultBombRadius = 2;

    /// <summary>Fires one booster: its effects are queued and it is out of play from now on.</summary>
    internal void HandleBoosterSimple(Booster booster, int x, int y, Piece? secondaryPiece, short extraInitialTime,
        bool isDroneTriggered, bool onlyEffects)
    {
        // Ends up in m_BreaksParentsOnPlay of rocket and bomb effects, so a booster set off by a
        // drone, or fired for its effects alone, is not broken by its own effect. Disco and drone
        // do not take this value.
        var breaksParent = !isDroneTriggered && !onlyEffects;
        switch (booster.m_BoosterType)
        {
            case Booster.BOOSTER_TYPE.ROCKET_H or Booster.BOOSTER_TYPE.ROCKET_V:
                FireRocket(booster, x, y, secondaryPiece, extraInitialTime, breaksParent, onlyEffects);
                break;
            case Booster.BOOSTER_TYPE.BOMB:
                FireBomb(booster, x, y, secondaryPiece, extraInitialTime, isDroneTriggered, breaksParent, onlyEffects);
                break;
            case Booster.BOOSTER_TYPE.DISCO:
                FireDisco(booster, x, y, secondaryPiece, extraInitialTime);
                // Holds the disco at its present row, as is done for drones below; MoveUpUntilCant
                // does not lift a piece in this state.
                booster.SetAnimBlockState(booster.m_TilePosition.y);
                break;
            case Booster.BOOSTER_TYPE.DRONE:
                FireDrone(booster, x, y, extraInitialTime, isDroneTriggered);
                booster.SetAnimBlockState(booster.m_TilePosition.y);
                break;
        }
        // Stands after the switch, so a type without a case also goes out of play, though it
        // queues no effect.
        booster.m_IsBlocked = true;
    }

    /// <summary>A new booster made from the level's first template of a type.</summary>
    internal Booster GetBoosterCopy(Booster.BOOSTER_TYPE type, double posX, double posY, int tileX, int tileY, byte layer,
        bool trackAsCreated, bool isGolden)
    {
        // The constructor refuses a level that lacks a template for a defined type, so this
        // normally finds one; UNDEFINED is not covered by that check.
        var template = m_Boosters.Find(booster => booster.m_BoosterType == type) ??
            throw new InvalidOperationException($"The level makes a booster {type}, but its pieces hold none.");
        var copy = template.GetCopy(posX, posY, tileX, tileY, GetNextPieceIDAndAdvance(), m_CurrentTick, layer);
        // The level is set before the tracking callback, so listeners already see a golden booster
        // as golden.
        if (isGolden) copy.SetBoosterLevel(1);
        if (trackAsCreated) OnPieceCreatedTracking?.Invoke(copy);
        return copy;
    }

    /// <summary>A new booster at rest in a cell.</summary>
    internal Booster GetBoosterCopy(Booster.BOOSTER_TYPE type, int x, int y, byte layer, bool trackAsCreated, bool isGolden) =>
        GetBoosterCopy(type, x, y, x, y, layer, trackAsCreated, isGolden);

    /// <summary>Writes a piece, or null, into a cell. Does not change the cell that the piece itself stores.</summary>
    internal void SetPieceOnBoard(int x, int y, int layer, Piece? piece) => m_Board[x, y, layer] = piece;

    /// <summary>Queues a booster that appears during the end of a won level, so that it is triggered in turn.</summary>
    internal void AddIfEndOfGameAndBooster(Piece piece)
    {
        // Immune boosters are left out because the bomb of GenerateSubsequentBomb already has its
        // own explosion scheduled and would otherwise be triggered twice.
        if (!m_EndGameBoostersStarted || m_EndGameBoosters == null || piece is not Booster { m_IsInmune: false } booster) return;
        // The first booster in an empty list sets the waiting time: at tick 100 with a delay of
        // 10, the next trigger is tick 110. Boosters that join a list with entries leave that tick
        // as it is.
        if (m_EndGameBoosters.Count == 0) m_NextEndGameBoosterTick = m_CurrentTick + m_CurrentGameConstants.m_EndGameBoostersDelay;
        m_EndGameBoosters.Add(booster);
    }

    /// <summary>Leaves an immune bomb behind a golden one: it appears, is released and goes off. Returns the ticks until then.</summary>
    internal short GenerateSubsequentBomb(Booster booster, int x, int y, short initialTicks, int level, int bombRadius)
    {
        var bomb = GetBoosterCopy(Booster.BOOSTER_TYPE.BOMB, x, y, booster.m_Layer, trackAsCreated: true, isGolden: level == 1);
        // Radii other than 1 and 3 store no "area" property, and FireBomb then falls back to
        // DefaultBombRadius, which is 2.
        var size = bombRadius switch { 3 => "twice", 1 => "half", _ => null };
        if (size != null) bomb.SetExtraProperty("area", bombRadius.ToString(CultureInfo.InvariantCulture));
        PieceSpecialData?.Invoke(bomb, DescribeSpecialBomb(size));
        bomb.m_IsInmune = true;
        bomb.m_IsBlocked = true;
        // Reserves the cell under the bomb's identifier until it appears; a cell without a
        // reservation holds -1.
        m_PendingToGeneratePositions[x, y, booster.m_Layer] = bomb.m_SimulationID;

        // With initialTicks 5, an animation of 10 and an explosion delay of 3, the bomb appears at
        // 5, is released at 15 and goes off at 18. The explosion is queued before the release, but
        // the ticks of a change decide when it is applied.
        var released = initialTicks + m_CurrentGameConstants.m_SubsequentBombAnimationTime;
        var explodes = released + m_CurrentGameConstants.m_SubsequentBombExplosionDelayAfterAnimation;
        // Each change takes its own lists from the pool, because it returns them once applied; a
        // list shared between the three would be returned while another still needs it.
        m_CurrentBreakEvents.Add(GenerateBoardUpdateEvent(BREAK_TRIGGER.BOOSTER, m_PieceListsPool.GetItem(),
            m_PieceListsPool.GetItem(booster), initialTicks, generatedPieces: m_PieceListsPool.GetItem(bomb)));
        m_CurrentBreakEvents.Add(GenerateBoardUpdateEvent(BREAK_TRIGGER.BOOSTER, m_PieceListsPool.GetItem(),
            m_PieceListsPool.GetItem(booster), explodes, hitBoosters: m_PieceListsPool.GetItem(bomb)));
        m_CurrentBreakEvents.Add(GenerateBoardUpdateEvent(BREAK_TRIGGER.BOOSTER, m_PieceListsPool.GetItem(),
            m_PieceListsPool.GetItem(booster), released, unblockedPieces: m_PieceListsPool.GetItem(bomb)));
        return (short)explodes;
    }

    /// <summary>
    /// A bomb of the normal radius carries no SIZE entry, so listeners must cope with its absence.
    /// </summary>
    private static Dictionary<Piece.SPECIAL_CREATION_DATA, string> DescribeSpecialBomb(string? size)
    {
        var data = new Dictionary<Piece.SPECIAL_CREATION_DATA, string> { [Piece.SPECIAL_CREATION_DATA.CREATION] = "special" };
        if (size != null) data[Piece.SPECIAL_CREATION_DATA.SIZE] = size;
        return data;
    }

    private void FireRocket(Booster booster, int x, int y, Piece? secondaryPiece, short extraInitialTime, bool breaksParent, bool onlyEffects)
    {
        var isHorizontal = booster.m_BoosterType == Booster.BOOSTER_TYPE.ROCKET_H;
        var (start, interval) = GetEffectTicks(isHorizontal ? EffectBase.EFFECT_TYPE.ROW : EffectBase.EFFECT_TYPE.COLUMN, extraInitialTime);
        // A golden rocket gets width 2; the effect and the listeners receive the same number.
        var width = booster.m_BoosterLevel >= 1 ? 2 : 1;
        EffectBase effect = isHorizontal
            ? new EffectHorizontal(x, y, start, interval, booster, null, GetNextEffectIDAndAdvance(), width)
            : new EffectVertical(x, y, start, interval, booster, null, GetNextEffectIDAndAdvance(), width);
        effect.m_BreaksParentsOnPlay = breaksParent;
        m_EffectEvents.Add(effect);
        OnRocketTriggered?.Invoke([effect], secondaryPiece, width, extraInitialTime, onlyEffects);
    }

    private void FireBomb(Booster booster, int x, int y, Piece? secondaryPiece, short extraInitialTime, bool isDroneTriggered,
        bool breaksParent, bool onlyEffects)
    {
        var (start, interval) = GetEffectTicks(EffectBase.EFFECT_TYPE.AREA, extraInitialTime);
        // A missing or unreadable "area" fails to parse and gives 2, while a stored "3" gives 3.
        // The radius is used for all four sides of the area.
        if (!int.TryParse(booster.GetExtraProperty("area"), CultureInfo.InvariantCulture, out var radius)) radius = DefaultBombRadius;
        // A golden bomb set off by a drone leaves no second bomb. The second one appears at the
        // tick at which the first blast starts, and gets level 0 so that it leaves no further
        // bomb. If a disco holds the booster, its radius is 1 instead of 2.
        if (booster.m_BoosterLevel >= 1 && !isDroneTriggered)
        {
            GenerateSubsequentBomb(booster, x, y, start, level: 0, bombRadius: booster.m_DiscoBlocked ? 1 : DefaultBombRadius);
            booster.m_IsBlocked = true;
        }
        var effect = new EffectArea(x, y, start, interval, radius, radius, radius, radius, booster, null, GetNextEffectIDAndAdvance())
        {
            m_BreaksParentsOnPlay = breaksParent,
        };
        m_EffectEvents.Add(effect);
        OnBombTriggered?.Invoke(effect, secondaryPiece, extraInitialTime, onlyEffects);
    }

    /// <summary>A disco clears the colour of the piece it was switched with; a tapped one chooses for itself.</summary>
    private void FireDisco(Booster booster, int x, int y, Piece? secondaryPiece, short extraInitialTime)
    {
        var (start, interval) = GetEffectTicks(EffectBase.EFFECT_TYPE.SELECTED_COLOR, extraInitialTime);
        // The colour counts only if the other piece is a standard block with a colour above NONE;
        // a tap, another booster or a blocker gives UNDEFINED. It is kept on the booster as well
        // as handed to the effect.
        booster.m_Color = secondaryPiece is Block { m_BlockType: Block.BLOCK_TYPE.STANDARD, m_Color: > Piece.COLOR.NONE }
            ? secondaryPiece.m_Color
            : Piece.COLOR.UNDEFINED;
        var effect = new EffectDisco(x, y, start, interval, booster, null, GetNextEffectIDAndAdvance(), EffectBase.EFFECT_TYPE.SELECTED_COLOR,
            booster.m_Color, isDouble: booster.m_BoosterLevel != 0 || m_DoubleDiscoEnabled);
        m_EffectEvents.Add(effect);
        OnDiscoTriggered?.Invoke(effect, secondaryPiece, extraInitialTime);
    }

    /// <summary>A drone hits its neighbours as it takes off; a golden one clears them and brings a second drone.</summary>
    private void FireDrone(Booster booster, int x, int y, short extraInitialTime, bool isDroneTriggered)
    {
        var (start, interval) = GetEffectTicks(EffectBase.EFFECT_TYPE.DRONE_SIMPLE, extraInitialTime);
        var drone = new EffectDrone(x, y, start, interval, booster, null, GetNextEffectIDAndAdvance()) { m_BreaksParentsOnPlay = true };
        // This copy is not placed on the board here. It is the source of the cross or blast below,
        // so those hits carry another identifier than the drone's own effect.
        var takeOff = GetBoosterCopy(Booster.BOOSTER_TYPE.DRONE, x, y, booster.m_Layer, extraFusionsCountAsCreated, isGolden: false);
        m_EffectEvents.Add(drone);
        if (booster.m_BoosterLevel != 1)
        {
            m_EffectEvents.Add(new EffectCross(x, y, start, 1, 0, 0, 0, 0, takeOff, null, GetNextEffectIDAndAdvance(), maxSizeX: 1, maxSizeY: 1));
            OnDroneTriggered?.Invoke([drone], extraInitialTime);
            return;
        }

        var blast = new EffectArea(x, y, start, interval, 1, 1, 1, 1, takeOff, null, GetNextEffectIDAndAdvance())
        {
            m_BreaksParentsOnPlay = !isDroneTriggered,
        };
        // The second drone needs its own booster as a source, and its effect is reported together
        // with the first. Effect identifiers are drawn in the order of construction, so moving
        // these statements changes the numbers.
        var second = GetBoosterCopy(Booster.BOOSTER_TYPE.DRONE, x, y, booster.m_Layer, extraFusionsCountAsCreated, isGolden: true);
        var secondDrone = new EffectDrone(x, y, start, interval, second, null, GetNextEffectIDAndAdvance());
        m_EffectEvents.Add(secondDrone);
        m_EffectEvents.Add(blast);
        OnDroneTriggered?.Invoke([drone, secondDrone], extraInitialTime);
    }

    /// <summary>
    /// Extra time shifts the start and leaves the interval alone: constants of 4 and 2 with 3 extra
    /// ticks give a start of 7 and an interval of 2.
    /// </summary>
    private (short Start, short Interval) GetEffectTicks(EffectBase.EFFECT_TYPE type, short extraInitialTime)
    {
        var (initial, interval) = m_CurrentGameConstants.GetMatchTicksByEffect(type);
        return ((short)(initial + extraInitialTime), interval);
    }
}
