/*
 * Turns the ticks of effects into break events in m_CurrentBreakEvents. HandleEffectTick asks an
 * effect which positions it reaches, while HandleBreakingEffectTick asks it for one piece at a
 * time. A disco works in two stages that are linked by m_DiscoBlocked: HitPositionsWithDisco and
 * HandleSelectedConvertTick set the flag, and EndConversion or HandleRemoveSelectedColor later
 * scans the board for it to find what is held. Lists from m_PieceListsPool that go into an event
 * are left with that event; a list that ends up unused goes back to the pool at once.
 */
namespace Starveil.Simulation;

/// <content>What the effects of boosters do to the board, tick by tick.</content>
public sealed partial class Board
{
    /// <summary>One tick of an effect: what it reaches is hit, held or turned into boosters.</summary>
    internal void HandleEffectTick(EffectBase effect)
    {
        var positions = effect.TickEffect(this);
        var broken = m_PieceListsPool.GetItem();
        // The sources break with the first tick that finds the effect playing or being removed.
        // Clearing the flag afterwards keeps later ticks from breaking them again.
        if (effect.m_BreaksParentsOnPlay && effect.m_EffectState is EffectBase.EFFECT_STATE.PLAYING or EffectBase.EFFECT_STATE.REMOVE)
        {
            AddSources(effect, broken);
            effect.m_BreaksParentsOnPlay = false;
        }
        // These two endings add their own break events, so they must run before the early return
        // below: the tick that ends an effect may reach no position at all.
        switch (effect.m_EffectType, effect.m_EffectState)
        {
            case (EffectBase.EFFECT_TYPE.SELECTED_CONVERT, EffectBase.EFFECT_STATE.BREAKING):
                EndConversion((EffectDisco)effect);
                break;
            case (EffectBase.EFFECT_TYPE.SELECTED_COLOR, EffectBase.EFFECT_STATE.REMOVE):
                HandleRemoveSelectedColor((EffectDisco)effect);
                break;
        }
        if (positions.Count == 0 && broken.Count == 0)
        {
            m_PieceListsPool.ReturnItem(broken);
            return;
        }
        // A tick counts as a booster hit unless the effect is a disco.
        var trigger = BREAK_TRIGGER.BOOSTER;
        Piece? converted = null;
        if (effect is EffectDisco disco)
        {
            trigger = BREAK_TRIGGER.DISCO_BALL;
            if (disco.m_EffectType == EffectBase.EFFECT_TYPE.SELECTED_CONVERT)
            {
                converted = HandleSelectedConvertTick(disco, positions, broken);
            }
            else
            {
                HitPositionsWithDisco(disco, positions, converting: false, broken);
            }
            // A disco holds pieces instead of hitting cells, and the calls above have done that
            // already. With positions left in the event, the same cells would be passed on as hits
            // too.
            positions = null;
        }
        // One drone among the sources is enough to give the event the break time of drones.
        var byDrone = IsDrone(effect.m_SourcePiece1) || IsDrone(effect.m_SourcePiece2);
        m_CurrentBreakEvents.Add(GenerateBoardUpdateEvent(
            trigger, broken, GetSources(effect), byDrone ? m_CurrentGameConstants.m_PiecesBreakTimeDrone : m_CurrentGameConstants.m_PiecesBreakTime,
            generatedBooster: converted, positions: positions));
    }

    /// <summary>One tick of an effect that hands out pieces to break.</summary>
    internal void HandleBreakingEffectTick(EffectBase effect)
    {
        var piece = effect.BreakTick(this);
        // A drone fusion gets no hit event here, because DropPassenger sets off what it carries
        // once the effect is removed.
        if (piece != null && effect.m_EffectType != EffectBase.EFFECT_TYPE.DRONE_FUSION)
        {
            List<Vector2Float>? positions = null;
            List<Piece>? hitBoosters = null;
            // An ordinary piece is hit through its position. A booster that a disco holds is
            // passed on by reference in hitBoosters instead, and if it is already blocked, the
            // event carries neither.
            if (piece is not Booster || !piece.m_DiscoBlocked)
            {
                positions = [new Vector2Float((float)piece.m_Position.x, (float)piece.m_Position.y)];
            }
            else if (!piece.m_IsBlocked)
            {
                hitBoosters = m_PieceListsPool.GetItem(piece);
            }
            m_CurrentBreakEvents.Add(GenerateBoardUpdateEvent(
                effect.m_EffectType == EffectBase.EFFECT_TYPE.DRONE_SIMPLE ? BREAK_TRIGGER.BOOSTER : BREAK_TRIGGER.DISCO_BALL,
                m_PieceListsPool.GetItem(), GetSources(effect), m_CurrentGameConstants.m_PiecesBreakTime,
                positions: positions, hitBoosters: hitBoosters));
        }
        // What follows belongs to the tick that ends the effect.
        if (effect.m_EffectState != EffectBase.EFFECT_STATE.REMOVE) return;
        switch (effect.m_EffectType)
        {
            case EffectBase.EFFECT_TYPE.SELECTED_CONVERT:
                OnDiscoDestroyed?.Invoke(effect);
                break;
            // A golden drone also hits around its target. The ring is added to m_EffectEvents with
            // no initial delay and a size limit of 1, and its size is set to 1 up front. Without a
            // piece to land on there is no ring.
            case EffectBase.EFFECT_TYPE.DRONE_SIMPLE when piece != null && effect.m_SourcePiece1 is Booster { m_BoosterLevel: > 0 }:
                var landing = new Vector2Int(piece.m_Position.x, piece.m_Position.y);
                var ring = new EffectCross(landing.x, landing.y, initial: 0, interval: 1, 0, 0, 0, 0, effect.m_SourcePiece1, effect.m_SourcePiece2,
                    GetNextEffectIDAndAdvance(), maxSizeX: 1, maxSizeY: 1);
                ring.m_CurrentSize = 1;
                m_EffectEvents.Add(ring);
                break;
            case EffectBase.EFFECT_TYPE.DRONE_FUSION:
                DropPassenger((EffectDrone)effect);
                break;
        }
    }

    /// <summary>The standard piece that can be seen from above in a cell, or none.</summary>
    internal Piece? GetTopPieceAtIfStandard(int x, int y)
    {
        // Goes from the highest layer down to layer 1 and leaves out layer 0. Empty layers and
        // covers that transmit a switch are looked through; anything else, such as a booster, ends
        // the search with null. For example, a transmitting cover on layer 2 over a standard block
        // on layer 1 gives the block.
        for (var layer = m_BoardSizeZ - 1; layer > 0; layer--)
        {
            switch (m_Board[x, y, layer])
            {
                case null:
                    continue;
                case Block { m_BlockType: Block.BLOCK_TYPE.STANDARD } standard:
                    return standard;
                case Block cover when cover.TransmitSwitch():
                    continue;
                default:
                    return null;
            }
        }
        return null;
    }

    /// <summary>Sets off the booster that a drone has carried to its target.</summary>
    private void DropPassenger(EffectDrone drone)
    {
        // The drone may be either source, so the passenger is whichever one is not the drone. If
        // that is null, no booster or a second drone, nothing is dropped.
        if ((IsDrone(drone.m_SourcePiece1) ? drone.m_SourcePiece2 : drone.m_SourcePiece1) is Booster passenger && !IsDrone(passenger))
        {
            var target = drone.m_DroneFusionTargetTile;
            // The passenger still has the place where the fusion was made, so it is moved to the
            // target before it fires there.
            passenger.SetPosition(target.x, target.y, m_MovesMade);
            HandleBoosterSimple(
                passenger, target.x, target.y, secondaryPiece: null, m_CurrentGameConstants.m_PiecesBreakTime,
                isDroneTriggered: true, onlyEffects: false);
        }
    }

    /// <summary>The disco has turned its colour into boosters: they will go off one by one, and one more in the disco's place.</summary>
    private void EndConversion(EffectDisco disco)
    {
        var partner = GetPartner(disco);
        var cell = disco.m_StartTile;
        // A golden partner makes this last booster golden too, except for a bomb, which comes out
        // normal here.
        var last = GetBoosterCopy(
            partner.m_BoosterType, cell.x, cell.y, disco.m_SourcePiece1!.m_Layer, trackAsCreated: true,
            isGolden: partner.m_BoosterLevel > 0 && partner.m_BoosterType != Booster.BOOSTER_TYPE.BOMB);
        // Held like the converted boosters, so that it waits for its turn.
        last.m_DiscoBlocked = true;
        // The sources are fetched twice because the event takes one list of broken pieces and
        // another of sources.
        m_CurrentBreakEvents.Add(GenerateBoardUpdateEvent(
            BREAK_TRIGGER.DISCO_BALL, GetSources(disco), GetSources(disco), m_CurrentGameConstants.m_PiecesBreakTime,
            generatedPieces: m_PieceListsPool.GetItem(last)));
        // The board is searched by the flag alone, and the booster made above is named separately
        // as the one to finish with.
        disco.SetBreakPieces(GetAllDiscoPiecesBooster());
        disco.SetFinalPieceToBreak(last);
    }

    /// <summary>Breaks everything that a colour disco holds, and the disco.</summary>
    private void HandleRemoveSelectedColor(EffectDisco disco)
    {
        var broken = m_PieceListsPool.GetItem();
        AddDiscoPiecesWithColor(disco.m_SelectedColor, broken);
        // A double disco holds two colours, and the pieces of both break in the same event.
        if (disco.m_IsDouble) AddDiscoPiecesWithColor(disco.m_PreviousSelectedColor, broken);
        foreach (var source in (ReadOnlySpan<Piece?>)[disco.m_SourcePiece1, disco.m_SourcePiece2])
        {
            // Only sources that are boosters break along with the pieces; a null or a plain block
            // is passed over.
            if (source is Booster) broken.Add(source);
        }
        OnDiscoDestroyed?.Invoke(disco);
        m_CurrentBreakEvents.Add(GenerateBoardUpdateEvent(
            BREAK_TRIGGER.DISCO_BALL, broken, GetSources(disco), m_CurrentGameConstants.m_PiecesBreakTime));
    }

    /// <summary>Turns the piece that a disco reached into the booster the disco was fused with, held until all are ready.</summary>
    private Booster? HandleSelectedConvertTick(EffectDisco disco, List<Vector2Float> positions, List<Piece> broken)
    {
        var partner = GetPartner(disco);
        var type = partner.m_BoosterType;
        if (type is Booster.BOOSTER_TYPE.ROCKET_H or Booster.BOOSTER_TYPE.ROCKET_V)
        {
            // A rocket gets a random direction, whatever direction the partner has. The number is
            // drawn before the check for a piece, so it is used up even when nothing is converted.
            // Moving the draw would shift all later random numbers and with them GetStateHash.
            type = m_Random.Next(2) != 0 ? Booster.BOOSTER_TYPE.ROCKET_V : Booster.BOOSTER_TYPE.ROCKET_H;
        }
        // The first position alone decides which piece is converted. With no standard piece on top
        // there, null is returned and the event gets no new booster.
        if (GetTopPieceAtIfStandard((int)positions[0].x, (int)positions[0].y) is not { } old) return null;
        // Has to come before the position is read below, since it may lift the piece. It also puts
        // the old piece into the broken list.
        HitPositionsWithDisco(disco, positions, converting: true, broken);
        // The piece may have been lifted: the booster takes the cell that it keeps free, not the one it was falling to.
        var cell = old.m_TilePosition;
        var booster = GetBoosterCopy(
            type, old.m_Position.x, old.m_Position.y, cell.x, cell.y, disco.m_SourcePiece2!.m_Layer, trackAsCreated: true,
            isGolden: partner.m_BoosterLevel > 0);
        booster.m_DiscoBlocked = true;
        booster.SetAnimBlockState(cell.y);
        booster.m_IsInmune = true;
        if (m_DoubleDiscoEnabled && type == Booster.BOOSTER_TYPE.BOMB)
        {
            // Bombs made from the first affected colour share one id and all others share the
            // second, which keeps the two groups of a double disco apart.
            booster.m_DiscoId = old.m_Color == disco.m_AffectedColors[0] ? disco.m_FakeID1 : disco.m_FakeID2;
        }
        OnPieceConvertedByDisco?.Invoke(booster, old, disco);
        return booster;
    }

    /// <summary>Holds the pieces that a disco reached, where they are in their fall.</summary>
    private void HitPositionsWithDisco(EffectDisco disco, List<Vector2Float> positions, bool converting, List<Piece> broken)
    {
        foreach (var position in positions)
        {
            // Cells without a standard piece on top are skipped, so a position does not always
            // lead to a held piece.
            if (GetTopPieceAtIfStandard((int)position.x, (int)position.y) is not { } piece) continue;
            MoveUpUntilCant(piece, hold: true);
            piece.m_DiscoBlocked = true;
            // A piece that is being converted goes to the broken list, since a booster replaces
            // it. Otherwise it stays on the board, held, and listeners are told.
            if (converting) broken.Add(piece);
            else OnPieceAddedToDisco?.Invoke(piece, disco);
        }
    }

    private void AddDiscoPiecesWithColor(Piece.COLOR color, List<Piece> found)
    {
        // A disco without a second colour has nothing to add. Without this check, held blocks with
        // an undefined colour would match.
        if (color == Piece.COLOR.UNDEFINED) return;
        foreach (var piece in m_Board)
        {
            // Blocked pieces are left out even if they are held.
            if (piece is Block { m_DiscoBlocked: true, m_IsBlocked: false } && piece.m_Color == color) found.Add(piece);
        }
    }

    private List<Piece> GetAllDiscoPiecesBooster()
    {
        // A list of its own and not one from the pool, because the disco receives it through
        // SetBreakPieces.
        var found = new List<Piece>();
        foreach (var piece in m_Board)
        {
            if (piece is Booster { m_DiscoBlocked: true }) found.Add(piece);
        }
        return found;
    }

    /// <summary>The booster that a disco was fused with.</summary>
    private static Booster GetPartner(EffectDisco disco) =>
        (Booster)(disco.m_SourcePiece1 is Booster { m_BoosterType: Booster.BOOSTER_TYPE.DISCO } ? disco.m_SourcePiece2 : disco.m_SourcePiece1)!;

    /// <summary>
    /// Null counts as no drone, so callers can pass either source unchecked.
    /// </summary>
    private static bool IsDrone(Piece? piece) => piece is Booster { m_BoosterType: Booster.BOOSTER_TYPE.DRONE };

    /// <summary>
    /// The list comes from the pool, and the caller takes it over.
    /// </summary>
    private List<Piece> GetSources(EffectBase effect)
    {
        var sources = m_PieceListsPool.GetItem();
        AddSources(effect, sources);
        return sources;
    }

    /// <summary>
    /// Adds one, two or no pieces, because either source may be null.
    /// </summary>
    private static void AddSources(EffectBase effect, List<Piece> pieces)
    {
        if (effect.m_SourcePiece1 != null) pieces.Add(effect.m_SourcePiece1);
        if (effect.m_SourcePiece2 != null) pieces.Add(effect.m_SourcePiece2);
    }
}
