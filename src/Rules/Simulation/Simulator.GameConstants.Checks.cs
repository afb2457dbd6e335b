/*
 * Validates the game constants and throws a ContentException at the first broken rule. Check runs
 * three groups in turn: times and fall speeds, lookup tables, then fusions. The table checks read
 * the dictionaries that Initialize builds, so Initialize must have run before, or every table
 * counts as lacking its entries. Nothing is changed here; Require turns a false condition into the
 * exception that names the constant.
 */
using Action = Starveil.Simulation.Board.REWARDED_ACTION;
using BoosterType = Starveil.Simulation.Booster.BOOSTER_TYPE;

namespace Starveil.Simulation;

public partial class Simulator
{
    public partial class GameConstants
    {
        /// <summary>Throws if a value would make a level fail during the game, or if animations would not match the board.</summary>
        public void Check()
        {
            CheckTimes();
            CheckTables();
            CheckFusions();
        }

        private void CheckTimes()
        {
            foreach (var (name, ticks) in (ReadOnlySpan<(string, short)>)
                [
                    (nameof(m_PieceSwitchTime), m_PieceSwitchTime), (nameof(m_PieceFusionTime), m_PieceFusionTime),
                    (nameof(m_PiecesBreakTime), m_PiecesBreakTime), (nameof(m_PiecesBreakTimeDrone), m_PiecesBreakTimeDrone),
                ])
            {
                // With the minimum of 4, 2 ticks remain for the picture.
                Require(ticks >= 4, name, "must be at least 4, since the picture gets it less 2");
            }
            // A switch time of 10, for example, demands a fusion time of 10 and a break time of
            // 12.
            Require(m_PieceSwitchTime == m_PieceFusionTime && m_PiecesBreakTime == m_PieceFusionTime + 2, nameof(m_PieceFusionTime),
                $"must equal {nameof(m_PieceSwitchTime)} and be 2 below {nameof(m_PiecesBreakTime)}: a blocker cracks as its match pops");
            Require(m_PieceMaxFallSpeed > 0 && m_PieceDiagonalStartSpeed > 0, nameof(m_PieceMaxFallSpeed), "pieces must be able to fall");
            // FallIn sums a speed that grows by the acceleration each tick. At 0.02 cells per
            // tick, 7 ticks give 0.02 * 7 * 8 / 2 = 0.56 cells and fail, while 8 ticks give 0.72
            // and pass.
            Require(FallIn(m_SpawnDelay) >= 0.6, nameof(m_SpawnDelay),
                "is too short for the fall speed: new pieces would overlap");
            Require(m_TimePerTile > 0, nameof(m_TimePerTile), "a drone needs at least 1 tick for a cell");
            // Equal times fail too: a break time of 12 needs a generation delay of 13 or more.
            Require(m_GenerationDelay > m_PiecesBreakTime, nameof(m_GenerationDelay),
                $"must be longer than {nameof(m_PiecesBreakTime)}: what bursts is gone before its pieces land");
            Require(m_SubsequentBombExplosionDelayAfterAnimation > 0, nameof(m_SubsequentBombExplosionDelayAfterAnimation),
                "must be at least 1: the bomb is released before it is set off");
            // The limit is half a cell. At an acceleration of 0.02, 6 ticks give 0.42 cells and
            // pass, but 7 give 0.56 and fail.
            Require(FallIn(m_SubsequentBombExplosionDelayAfterAnimation) < 0.5, nameof(m_SubsequentBombExplosionDelayAfterAnimation),
                "is too long for the fall speed: the bomb would strike a row too low");
        }

        /// <summary>How many cells a piece falls in its first ticks.</summary>
        private double FallIn(int ticks) => m_PieceFallAccelerationPerTick * ticks * (ticks + 1) / 2;

        private void CheckTables()
        {
            foreach (var type in Known<EffectBase.EFFECT_TYPE>())
            {
                // The pattern fails alike for a missing dictionary, a missing entry and an
                // interval below 1. The message names the editor list, since the dictionary is
                // only derived from it.
                Require(m_BoosterTimes?.GetValueOrDefault(type) is { m_IntervalTicks: > 0 }, nameof(m_BoosterEditorConfig), NeedsInterval(type));
            }
            foreach (var type in Known<PowerUp.POWERUP_TYPE>())
            {
                Require(m_PowerUpTimes?.GetValueOrDefault(type) is { m_IntervalTicks: > 0 }, nameof(m_PowerUpEditorConfig), NeedsInterval(type));
            }
            foreach (var action in (ReadOnlySpan<Action>)[Action.AUTO_MATCH, Action.AUTO_BOOSTER, Action.GOAL_COMPLETED])
            {
                // A pool that exists holds at least one entry, because Initialize creates it only
                // when it has one to add.
                Require(GetRewardPool(action) != null, nameof(m_RewardedActionConfig), $"lacks {action}");
            }
            foreach (var type in Known<BoosterType>())
            {
                // Comparing with true makes a null array fail like one without the type.
                Require(m_EndLevelBoosterValue?.Any(pair => pair.first == type) == true, nameof(m_EndLevelBoosterValue), $"lacks {type}");
            }
            Require(m_GenerationRotation is { Length: > 0 }, nameof(m_GenerationRotation), "names no booster");
            Require(m_DefaultDifficultySetup != null, nameof(m_DefaultDifficultySetup), "is missing");

            static string NeedsInterval<T>(T type) => $"{type} needs an entry with an interval of at least 1";
        }

        private void CheckFusions()
        {
            foreach (var first in Known<BoosterType>())
            {
                // Visits each unordered pair once, including a booster with itself: three types
                // give 6 pairs, not 9.
                foreach (var second in Known<BoosterType>().Where(second => second >= first))
                {
                    // No entry would make GetConversionTime throw during play, and with two the
                    // first would silently win, so the count must be exactly 1.
                    var entries = (m_FusionConfig ?? []).Count(entry => Booster.IsSamePair((entry.m_Booster1, entry.m_Booster2), (first, second)));
                    Require(entries == 1, nameof(m_FusionConfig), $"needs one entry for {first} with {second}");
                }
            }
            // Must follow the loop, which has proved that both pairs have an entry; otherwise
            // GetConversionTime would throw its own exception instead.
            Require(GetConversionTime(BoosterType.ROCKET_H, BoosterType.BOMB) == GetConversionTime(BoosterType.ROCKET_V, BoosterType.BOMB),
                nameof(m_FusionConfig), "a bomb must take as long with either rocket: their picture is the same");
        }

        /// <summary>All members of an enumeration but the undefined one.</summary>
        private static IEnumerable<T> Known<T>() where T : struct, Enum => Enum.GetValues<T>().Skip(1);

        private static void Require(bool holds, string constant, string problem)
        {
            if (!holds) throw new ContentException("Game constants", constant, problem);
        }
    }
}
