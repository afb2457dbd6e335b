/*
 * Holds the tuning values of the simulation and answers lookups in them. Designers' lists are the
 * source; Initialize turns three of them into dictionaries, and the constructor of Simulator calls
 * it before it builds the board. The getters for effect, power-up and fusion times throw when an
 * entry is missing, whereas the difficulty getters fall back to a default and GetRewardPool
 * returns null. Check, in the other half of the class, tests the values and the finished tables.
 */
namespace Starveil.Simulation;

public partial class Simulator
{
    /// <summary>
    /// The tuning of the simulation: every time, speed, reward and cap that a designer sets. One record serves all levels.
    /// Times are ticks, 60 to a second; speeds are cells per tick.
    /// </summary>
    public partial class GameConstants
    {
        /// <summary>
        /// Check demands a value above 0 for this and for the diagonal start speed, or pieces could
        /// not fall.
        /// </summary>
        public double m_PieceMaxFallSpeed;
        public double m_PieceDiagonalStartSpeed;
        /// <summary>
        /// Check reckons the fall after n ticks as this value times n * (n + 1) / 2.
        /// </summary>
        public double m_PieceFallAccelerationPerTick;
        /// <summary>
        /// Tied to the fusion time: Check wants it exactly 2 ticks longer.
        /// </summary>
        public short m_PiecesBreakTime;
        public short m_PiecesBreakTimeDrone;
        public short m_PieceFusionTime;
        public short m_PieceSwitchTime;
        /// <summary>How long a cell rests after a piece left it, before it takes part in falling again.</summary>
        public short m_DelayUntilFall;
        public short m_SpawnDelay;
        public short m_GenerationDelay;
        public short m_TimePerTile;
        /// <summary>
        /// At 60 ticks a second, 10 ticks are about 0.17 seconds.
        /// </summary>
        public short m_TimeUntilAutoExplode = 10;
        /// <summary>
        /// Given in seconds, unlike the tick counts around it.
        /// </summary>
        public float m_SecondsUntilHint = 5;
        public float m_HintLoopDuration;
        public short m_EndGameBoostersDelay = 20;
        public int m_HintLoopCount;
        public short m_DoubleSuperLightBallInterval = 50;
        public float m_DifficultyLastMove = 0.2f;
        public int m_MaxGoldBoosters = 200;
        public int m_MaxGoldActions = 500;
        public int m_MaxGoldCoins = 1000;
        public short m_SubsequentBombAnimationTime;
        public short m_SubsequentBombExplosionDelayAfterAnimation;
        /// <summary>
        /// Set by Initialize as its last step. Setting it beforehand would make Initialize return
        /// without building the tables.
        /// </summary>
        public bool m_Initialized;
        public List<BoostersConfig>? m_BoosterEditorConfig;
        public List<PowerUpConfig>? m_PowerUpEditorConfig;
        public List<ActionRewards>? m_RewardedActionConfig;
        public float m_BoosterGoldenMultiplier = 1.5f;
        /// <summary>
        /// Derived from m_BoosterEditorConfig. Entries added to that list after Initialize do not
        /// appear here, but the entry objects are shared, so changes to their fields do.
        /// </summary>
        public Dictionary<EffectBase.EFFECT_TYPE, BoostersConfig>? m_BoosterTimes;
        public Dictionary<PowerUp.POWERUP_TYPE, PowerUpConfig>? m_PowerUpTimes;
        public Dictionary<Board.REWARDED_ACTION, List<ActionRewards>>? m_RewardedActionDictionary;
        /// <summary>
        /// An entry may pair a test group with null, which then means the default setup.
        /// </summary>
        public List<Level.Pair<Global.ABTestingIDs, Board.DifficultySetup?>>? m_DifficultySetups;
        public Board.DifficultySetup? m_DefaultDifficultySetup;
        /// <summary>
        /// Needs exactly one entry for each unordered pair of boosters; Check enforces this.
        /// </summary>
        public List<FusionConfig>? m_FusionConfig;
        public List<Pair<Level.DIFFICULTY, int>>? m_DifficultyMultiplier;
        /// <summary>The boosters that leftover moves turn into, one after the other.</summary>
        public Booster.BOOSTER_TYPE[]? m_GenerationRotation;
        public Pair<Booster.BOOSTER_TYPE, int>[]? m_EndLevelBoosterValue;
        public bool m_GoldenBoosterOnlyUserMatches;
        public int m_UpgradedBoosterRequirement = 5;

        /// <summary>Builds the lookup tables once. The constants only count as initialised when all tables are complete.</summary>
        public void Initialize()
        {
            // The record is shared by levels, and each new Simulator calls this, so later calls
            // must cost nothing.
            if (m_Initialized) return;
            var boosters = new Dictionary<EffectBase.EFFECT_TYPE, BoostersConfig>();
            // A null list gives an empty table rather than an error here; the gap shows up in
            // Check or at the first lookup.
            foreach (var entry in m_BoosterEditorConfig ?? [])
            {
                // TryAdd returns false for a repeated type, so a duplicate stops the loading
                // instead of replacing the earlier entry.
                Require(boosters.TryAdd(entry.m_EffectType, entry), nameof(m_BoosterEditorConfig), $"{entry.m_EffectType} is defined twice");
            }
            var powerUps = new Dictionary<PowerUp.POWERUP_TYPE, PowerUpConfig>();
            foreach (var entry in m_PowerUpEditorConfig ?? [])
            {
                Require(powerUps.TryAdd(entry.m_PowerUpType, entry), nameof(m_PowerUpEditorConfig), $"{entry.m_PowerUpType} is defined twice");
            }
            var rewards = new Dictionary<Board.REWARDED_ACTION, List<ActionRewards>>();
            foreach (var entry in m_RewardedActionConfig ?? [])
            {
                // Several entries for one action are normal here: they gather in one pool, in list
                // order.
                if (!rewards.TryGetValue(entry.m_Action, out var pool)) rewards[entry.m_Action] = pool = [];
                pool.Add(entry);
            }
            (m_BoosterTimes, m_PowerUpTimes, m_RewardedActionDictionary) = (boosters, powerUps, rewards);
            // Comes last, so that a duplicate leaves the flag false and the next call tries again
            // from the lists.
            m_Initialized = true;
        }

        /// <summary>Ticks before the first step of an effect, and ticks per step.</summary>
        public (short Initial, short Interval) GetMatchTicksByEffect(EffectBase.EFFECT_TYPE type) =>
            m_BoosterTimes is { } times && times.TryGetValue(type, out var entry)
                ? (entry.m_InitialTicks, entry.m_IntervalTicks)
                : throw Missing($"times of the effect {type}");

        /// <summary>
        /// Throws when the tables are not built yet as well as when the type has no entry.
        /// </summary>
        public (short Initial, short Interval) GetPowerUpTicksByType(PowerUp.POWERUP_TYPE type) =>
            m_PowerUpTimes is { } times && times.TryGetValue(type, out var entry)
                ? (entry.m_InitialTicks, entry.m_IntervalTicks)
                : throw Missing($"times of the power-up {type}");

        /// <summary>How long two boosters take to fuse, whichever comes first.</summary>
        public short GetConversionTime(Booster.BOOSTER_TYPE bt1, Booster.BOOSTER_TYPE bt2)
        {
            // Searches the list itself, so it works without Initialize; the first matching entry
            // decides.
            foreach (var entry in m_FusionConfig ?? [])
            {
                if (Booster.IsSamePair((entry.m_Booster1, entry.m_Booster2), (bt1, bt2))) return entry.m_TickAmount;
            }
            throw Missing($"time of the fusion {bt1} with {bt2}");
        }

        public int GetDifficultyMultiplier(Level.DIFFICULTY difficulty)
        {
            foreach (var pair in m_DifficultyMultiplier ?? [])
            {
                if (pair.first == difficulty) return pair.second;
            }
            // An unlisted difficulty, or no list at all, leaves amounts unmultiplied.
            return 1;
        }

        /// <summary>
        /// Returns null instead of throwing when the action has no pool, which Check uses to find
        /// gaps.
        /// </summary>
        public List<ActionRewards>? GetRewardPool(Board.REWARDED_ACTION rewardedAction) =>
            m_RewardedActionDictionary?.GetValueOrDefault(rewardedAction);

        public Board.DifficultySetup? GetDifficultySetup(Global.ABTestingIDs abSelection)
        {
            foreach (var pair in m_DifficultySetups ?? [])
            {
                // The first entry for the group ends the search, even if its setup is null and the
                // default is used.
                if (pair.f == abSelection) return pair.s ?? m_DefaultDifficultySetup;
            }
            return m_DefaultDifficultySetup;
        }

        /// <summary>
        /// Only creates the exception; the callers throw it, which lets them use it inside a
        /// conditional expression.
        /// </summary>
        private static KeyNotFoundException Missing(string what) => new($"The game constants lack the {what}.");

        public class BoostersConfig
        {
            public EffectBase.EFFECT_TYPE m_EffectType;
            public short m_InitialTicks;
            /// <summary>
            /// Check rejects values below 1.
            /// </summary>
            public short m_IntervalTicks;
        }

        public class PowerUpConfig
        {
            public PowerUp.POWERUP_TYPE m_PowerUpType;
            public short m_InitialTicks;
            public short m_IntervalTicks;
        }

        public class FusionConfig
        {
            public Booster.BOOSTER_TYPE m_Booster1;
            public Booster.BOOSTER_TYPE m_Booster2;
            public short m_TickAmount;
        }

        /// <summary>The gold that an action may pay. The maximum is never drawn.</summary>
        public class ActionRewards
        {
            public Board.REWARDED_ACTION m_Action;
            public Booster.BOOSTER_TYPE m_Booster1;
            public Booster.BOOSTER_TYPE m_Booster2;
            /// <summary>
            /// With the defaults of 1 and 3, the pay is 1 or 2.
            /// </summary>
            public int m_MinReward = 1;
            public int m_MaxReward = 3;
        }

        public class Pair<T1, T2>
        {
            /// <summary>
            /// A reference type stays null until the creator sets it, despite the non-nullable
            /// declaration.
            /// </summary>
            public T1 first = default!;
            public T2 second = default!;
        }
    }
}
