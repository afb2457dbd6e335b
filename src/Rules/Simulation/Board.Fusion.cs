/*
 * Builds the effects that two boosters set off when they are combined. HandleBoosterFusion sorts
 * the pair by generic type, works out when the effects start and hands over to the matching method
 * of Fusion. That method creates the effects, puts them into m_EffectEvents and tells listeners.
 * Afterwards both boosters are blocked and OnFusionMade is raised. The board's counters for
 * effects and pieces are shared by all of this, so the order of the constructor calls decides who
 * gets which identifier.
 */
using Generic = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;

namespace Starveil.Simulation;

public sealed partial class Board
{
    /// <summary>Fuses two boosters at a cell; the effects wait for the extra ticks as well.</summary>
    internal void HandleBoosterFusion(Booster booster1, Booster booster2, int x, int y, short extraInitialTicks)
    {
        var (generic1, generic2) = (GetGenericType(booster1.m_BoosterType), GetGenericType(booster2.m_BoosterType));
        // Sorting the pair means that each combination needs only one case, whichever booster was
        // moved. The cases rely on the enum running from drone over rocket and bomb to disco: a
        // bomb with a drone becomes (DRONE, BOMB).
        var (weaker, stronger) = generic1 < generic2 ? (generic1, generic2) : (generic2, generic1);
        // The weaker booster picks the timing unless a disco takes part. Two bombs or two discos
        // fall through to AREA.
        var (initial, interval) = m_CurrentGameConstants.GetMatchTicksByEffect((weaker, stronger) switch
        {
            (Generic.DRONE, not Generic.DISCO) => EffectBase.EFFECT_TYPE.DRONE_SIMPLE,
            (Generic.ROCKET, not Generic.DISCO) => EffectBase.EFFECT_TYPE.CROSS,
            (not Generic.DISCO, Generic.DISCO) => EffectBase.EFFECT_TYPE.SELECTED_CONVERT,
            _ => EffectBase.EFFECT_TYPE.AREA,
        });
        var conversion = m_CurrentGameConstants.GetConversionTime(booster1.m_BoosterType, booster2.m_BoosterType);
        // All waits add up: an initial 4, 6 extra ticks and a conversion of 10 start the effects
        // at 20. The sum is cut to a short without an overflow check.
        var start = unchecked((short)(initial + extraInitialTicks + conversion));
        var fusion = new Fusion(this, booster1, booster2, x, y, start, interval);
        // The pair of two discos must stand before (_, DISCO), which would cover it as well. What
        // reaches the default is a drone with a rocket or a bomb.
        switch (weaker, stronger)
        {
            case (Generic.ROCKET, Generic.ROCKET):
                fusion.RocketWithRocket(extraInitialTicks);
                break;
            case (Generic.ROCKET, Generic.BOMB):
                fusion.RocketWithBomb();
                break;
            case (Generic.BOMB, Generic.BOMB):
                fusion.BombWithBomb();
                break;
            case (Generic.DISCO, Generic.DISCO):
                fusion.DiscoWithDisco();
                break;
            case (_, Generic.DISCO):
                fusion.DiscoWithOther();
                break;
            case (Generic.DRONE, Generic.DRONE):
                fusion.DroneWithDrone();
                break;
            default:
                fusion.DroneWithOther();
                break;
        }
        IncreaseActionGold(REWARDED_ACTION.BOOSTER_COMBINATION, [booster1, booster2], goal: null, start);
        // Both are blocked after the effects are built but before OnFusionMade, so its listeners
        // already see them blocked.
        booster1.m_IsBlocked = true;
        booster2.m_IsBlocked = true;
        OnFusionMade?.Invoke(generic1, generic2);
    }

    /// <summary>
    /// Two boosters switched with each other do not fire one after the other: each pair has effects of its own, and golden ones make
    /// them stronger. Pieces and effects take their identifiers in the order in which they are made here, which must not change.
    /// </summary>
    private readonly struct Fusion(Board board, Booster booster1, Booster booster2, int x, int y, short start, short interval)
    {
        /// <summary>
        /// The size limit for Cross, in contrast to the 1 that TakeOff passes for its small cross.
        /// </summary>
        private const int Endless = 99;

        /// <summary>
        /// From 0 to 2. A booster counts once however far its level is above zero.
        /// </summary>
        private int GoldenCount => (IsGolden(booster1) ? 1 : 0) + (IsGolden(booster2) ? 1 : 0);

        /// <summary>
        /// With one golden rocket, the line along its own direction gets width 2 and the other line
        /// width 1. Two golden ones make a star. Just one effect of each set breaks the parents, so
        /// the two rockets are broken once and not once per line.
        /// </summary>
        public void RocketWithRocket(short extraInitialTicks)
        {
            List<EffectBase> effects = GoldenCount switch
            {
                0 => [Cross(halfWidth: 0)],
                1 when (IsGolden(booster1) ? booster1 : booster2).m_BoosterType == Booster.BOOSTER_TYPE.ROCKET_H =>
                    [Horizontal(width: 2, breaksParents: true), Vertical(width: 1, breaksParents: false)],
                1 => [Vertical(width: 2, breaksParents: true), Horizontal(width: 1, breaksParents: false)],
                _ => Star(width: 2),
            };
            board.OnRocketRocketFusionTriggered?.Invoke(effects, extraInitialTicks, start);
        }

        /// <summary>
        /// The direction of the rocket plays no part here. A golden rocket gives a star whether or
        /// not the bomb is golden too.
        /// </summary>
        public void RocketWithBomb()
        {
            var bomb = booster1.m_BoosterType == Booster.BOOSTER_TYPE.BOMB ? booster1 : booster2;
            var rocket = bomb == booster1 ? booster2 : booster1;
            List<EffectBase> effects = (IsGolden(rocket), IsGolden(bomb)) switch
            {
                (false, false) => [Cross(halfWidth: 1)],
                (false, true) => [Vertical(width: 3, breaksParents: true), Horizontal(width: 3, breaksParents: false)],
                _ => Star(width: 3),
            };
            // Only a golden bomb leaves another one behind. Its radius is 3 on its own but 2
            // beside a golden rocket, which already brings the star.
            if (IsGolden(bomb)) LeaveBomb(booster1, level: 0, radius: IsGolden(rocket) ? 2 : 3);
            board.OnBombRocketFusionTriggered?.Invoke(effects);
        }

        public void BombWithBomb()
        {
            var area = Area(halfWidth: 4, start, booster1, booster2, breaksParents: true);
            // One golden bomb leaves a bomb of level 0 with radius 2. Two leave one of level 1
            // with radius 3, which is itself golden.
            if (GoldenCount > 0) LeaveBomb(booster1, level: GoldenCount - 1, radius: GoldenCount + 1);
            board.OnBombBombFusionTriggered?.Invoke(area);
        }

        /// <summary>Empties the board, and again for each golden one once it has filled up.</summary>
        public void DiscoWithDisco()
        {
            // The longer side serves as half width, so the area covers the board from whatever
            // cell the fusion happens in.
            var wholeBoard = Math.Max(board.m_BoardSizeX, board.m_BoardSizeY);
            List<EffectBase> effects = [Area(wholeBoard, start, booster1, booster2, breaksParents: true)];
            // A blocker counts each booster once, so every further sweep has boosters of its own.
            var sources = new Piece[2 * GoldenCount];
            // All copies are made before the further sweeps, so their piece ids follow each other.
            // They are copies of booster2, even if booster1 is the golden one.
            for (var i = 0; i < sources.Length; i++)
            {
                sources[i] = board.GetPieceCopyWrapper(booster2, x, y, x, y, layer: 0, board.fusionsCountOnCreate);
            }
            for (var sweep = 1; sweep <= GoldenCount; sweep++)
            {
                // The sweeps are spaced evenly after the first. With a start of 10 and an interval
                // of 100, they are due at 110 and 210, and take copies 0 and 1, then 2 and 3.
                var due = unchecked((short)(start + sweep * board.m_CurrentGameConstants.m_DoubleSuperLightBallInterval));
                effects.Add(Area(wholeBoard, due, sources[2 * sweep - 2], sources[2 * sweep - 1], breaksParents: true));
            }
            board.OnDiscoDiscoFusionTriggered?.Invoke(effects);
        }

        /// <summary>Turns every piece of the most common colour into the other booster.</summary>
        public void DiscoWithOther()
        {
            // Pieces without a colour must not win the count, or the disco would have no colour to
            // look for.
            var color = GetMostCommonColor(board.GetPiecesAmountByColor(), excluded: Piece.COLOR.UNDEFINED);
            var disco = new EffectDisco(
                x, y, start, interval, booster1, booster2, board.GetNextEffectIDAndAdvance(), EffectBase.EFFECT_TYPE.SELECTED_CONVERT, color,
                isDouble: IsGolden(booster1.m_BoosterType == Booster.BOOSTER_TYPE.DISCO ? booster1 : booster2));
            // Only a double disco takes these two ids. HandleSelectedConvertTick gives them to
            // converted bombs, one for each colour group. Drawing them for a normal disco as well
            // would shift all later piece ids.
            if (disco.m_IsDouble)
            {
                disco.m_FakeID1 = board.GetNextPieceIDAndAdvance();
                disco.m_FakeID2 = board.GetNextPieceIDAndAdvance();
            }
            Add(disco);
            board.OnDiscoOtherFusionTriggered?.Invoke(disco);
        }

        /// <summary>Launches both drones and one, two or four more, depending on how many of the two are golden.</summary>
        public void DroneWithDrone()
        {
            var golden = GoldenCount;
            // The first copy only serves as source for the take-off hit, so 2, 3 or 5 copies add
            // 1, 2 or 4 drones to the original two.
            var copies = new Booster[golden switch { 0 => 2, 1 => 3, _ => 5 }];
            // With one golden drone, just the first extra drone is golden; with two, all extra
            // drones are.
            for (var i = 0; i < copies.Length; i++) copies[i] = DroneCopy(isGolden: golden == 2 ? i > 0 : golden == 1 && i == 1);
            TakeOff(copies[0], isGolden: golden > 0);
            // The two original drones break their parents, which are the fused boosters. The
            // copies below do not, as they are extra pieces.
            List<EffectBase> drones = [Add(Drone(booster1, null, breaksParents: true)), Add(Drone(booster2, null, breaksParents: true))];
            foreach (var copy in copies.AsSpan(1)) drones.Add(Add(Drone(copy, null, breaksParents: false)));
            board.OnDroneDroneFusionTriggered?.Invoke(drones);
        }

        /// <summary>The drone carries the other booster to its target; a golden one is joined by a second pair.</summary>
        public void DroneWithOther()
        {
            // The roles are needed for the golden checks and the copies. The effects get booster1
            // and booster2 as they came, because DropPassenger finds the drone among the sources
            // itself.
            var drone = booster1.m_BoosterType == Booster.BOOSTER_TYPE.DRONE ? booster1 : booster2;
            var partner = drone == booster1 ? booster2 : booster1;
            var isBomb = partner.m_BoosterType == Booster.BOOSTER_TYPE.BOMB;
            if (!IsGolden(drone))
            {
                TakeOff(DroneCopy(isGolden: false), isGolden: false);
                // A golden bomb is carried away and still leaves one behind where the fusion was
                // made.
                if (isBomb && IsGolden(partner)) LeaveBomb(booster1, level: 0, radius: 2);
                var pair = Add(Drone(booster1, booster2, breaksParents: true));
                board.OnDroneOtherFusionTriggered?.Invoke(pair, true);
                return;
            }
            // Built before the take-off hit but added after it: the drone gets the lower effect
            // id, while the hit comes first in m_EffectEvents.
            var first = Drone(booster1, booster2, breaksParents: true);
            TakeOff(DroneCopy(isGolden: false), isGolden: true);
            Add(first);
            board.OnDroneOtherFusionTriggered?.Invoke(first, true);

            // The second pair consists of fresh copies. The passenger is golden if the partner is,
            // and the carrier is golden unless it carries a bomb.
            var passenger = board.GetBoosterCopy(partner.m_BoosterType, x, y, partner.m_Layer, board.fusionsCountOnCreate, IsGolden(partner));
            var carrier = board.GetBoosterCopy(Booster.BOOSTER_TYPE.DRONE, x, y, partner.m_Layer, trackAsCreated: true, isGolden: !isBomb);
            // With a golden drone any bomb leaves one behind, and it keeps the partner's level
            // instead of dropping to 0.
            if (isBomb) LeaveBomb(booster2, partner.m_BoosterLevel, radius: 2);
            var second = Add(Drone(passenger, carrier, breaksParents: true));
            // The two new pieces are announced before the drone that uses them, so listeners know
            // them when its event arrives. The false says that they do not raise a goal.
            board.OnPiecesCreated?.Invoke([passenger, carrier], false);
            board.OnDroneOtherFusionTriggered?.Invoke(second, false);
        }

        private static bool IsGolden(Booster booster) => booster.m_BoosterLevel > 0;

        /// <summary>
        /// Returns the effect so that it can be added and put into a list in one expression.
        /// </summary>
        private EffectBase Add(EffectBase effect)
        {
            board.m_EffectEvents.Add(effect);
            return effect;
        }

        /// <summary>
        /// Effects that come from here are already in m_EffectEvents, and adding them again would
        /// run them twice.
        /// </summary>
        private EffectBase Start(EffectBase effect, bool blocksInput, bool breaksParents)
        {
            effect.m_BlocksInput = blocksInput;
            effect.m_BreaksParentsOnPlay = breaksParents;
            return Add(effect);
        }

        private EffectBase Vertical(int width, bool breaksParents) => Start(
            new EffectVertical(x, y, start, interval, booster1, booster2, board.GetNextEffectIDAndAdvance(), width),
            blocksInput: true, breaksParents);

        private EffectBase Horizontal(int width, bool breaksParents) => Start(
            new EffectHorizontal(x, y, start, interval, booster1, booster2, board.GetNextEffectIDAndAdvance(), width),
            blocksInput: true, breaksParents);

        /// <summary>
        /// Never breaks the parents, because the vertical line of the same star does.
        /// </summary>
        private EffectBase Diagonal(EffectDiagonal.DIRECTION direction) => Start(
            new EffectDiagonal(direction, x, y, start, interval, booster1, booster2, board.GetNextEffectIDAndAdvance(), diagonalWidth: 0),
            blocksInput: true, breaksParents: false);

        /// <summary>All eight directions.</summary>
        private List<EffectBase> Star(int width) =>
        [
            Vertical(width, breaksParents: true), Horizontal(width, breaksParents: false),
            Diagonal(EffectDiagonal.DIRECTION.DOWN), Diagonal(EffectDiagonal.DIRECTION.UP),
        ];

        private EffectBase Cross(int halfWidth) => Start(
            new EffectCross(x, y, start, interval, halfWidth, halfWidth, halfWidth, halfWidth, booster1, booster2,
                board.GetNextEffectIDAndAdvance(), Endless, Endless),
            blocksInput: false, breaksParents: true);

        /// <summary>
        /// Takes its own due tick and sources, unlike the other shapes, because the later sweeps of
        /// two discos and the take-off hit need different ones.
        /// </summary>
        private EffectBase Area(int halfWidth, short due, Piece source1, Piece? source2, bool breaksParents) => Start(
            new EffectArea(x, y, due, interval, halfWidth, halfWidth, halfWidth, halfWidth, source1, source2, board.GetNextEffectIDAndAdvance()),
            blocksInput: true, breaksParents);

        /// <summary>
        /// Only creates the drone. The caller must pass it to Add, and can choose when.
        /// </summary>
        private EffectDrone Drone(Piece source1, Piece? source2, bool breaksParents) =>
            new(x, y, start, interval, source1, source2, board.GetNextEffectIDAndAdvance()) { m_BreaksParentsOnPlay = breaksParents };

        private Booster DroneCopy(bool isGolden) => board.GetBoosterCopy(
            Booster.BOOSTER_TYPE.DRONE, x, y, booster1.m_Layer, board.fusionsCountOnCreate, isGolden);

        /// <summary>Hits the cells around drones that take off: the four neighbours or, for a golden one, all eight.</summary>
        private void TakeOff(Booster source, bool isGolden)
        {
            if (isGolden)
            {
                // The result is dropped because Start has already added the effect. Its source is
                // a copy that does not break with it.
                Area(halfWidth: 1, start, source, null, breaksParents: false);
                return;
            }
            Add(new EffectCross(
                x, y, start, interval: 1, 0, 0, 0, 0, source, null, board.GetNextEffectIDAndAdvance(), maxSizeX: 1, maxSizeY: 1));
        }

        /// <summary>
        /// The bomb is due at the same start as the effects of the fusion.
        /// </summary>
        private void LeaveBomb(Booster booster, int level, int radius) => board.GenerateSubsequentBomb(booster, x, y, start, level, radius);
    }
}
