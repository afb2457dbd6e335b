using System.Numerics;
using Starveil.LevelVisuals;
using Starveil.Tutorials;
using static Starveil.Audio.AudioManager;
using static Starveil.Simulation.Booster.BOOSTER_TYPE;

namespace Starveil.LevelPlay;

/// <summary>
/// Two boosters become one effect. The moved booster slides onto the other, both charge, and when the board strikes, the effect takes over. The first
/// source of an effect is always the booster that the player moved.
/// </summary>
public sealed partial class SimulatorManager
{
    /// <summary>Ticks that fused rockets need to take off, in addition to the board's delay.</summary>
    private const int FusedRocketTicks = 2;

    private const float ShrinkTime = 0.05f, HugeBomb = 2.5f;

    private void HandleRocketRocketFusion(List<EffectBase> effects, short extraTicks, short initialTicks)
    {
        if (PrepareFusion(effects[0]) is { } pair) StartRoutine(PerformRocketRocketAnimation(pair, [.. effects], extraTicks, initialTicks));
    }

    private IEnumerator PerformRocketRocketAnimation(FusedPair pair, EffectBase[] effects, int extraTicks, int initialTicks)
    {
        AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_FUSION_ROCKET_ROCKET);
        yield return pair.Meet(Seconds(extraTicks), inFront: true)
            .AppendCall(() => PlayEffect(BoosterEffects.Gathering, pair.Moved.Visual))
            .InsertCall(Seconds(initialTicks + FusedRocketTicks), () =>
            {
                LaunchRockets(effects);
                PlayEffect(BoosterEffects.CrossFlash, pair.Moved.Visual);
                Gameplay.m_VisualizationManager.SmallShakeBoard();
            });
        StartRoutine(PlayBoosterAnimation(pair.Moved.Visual, pair.Moved.Piece));
        StartRoutine(PlayBoosterAnimation(pair.Other.Visual, pair.Other.Piece));
        VibrationManager.PlayBreakPieceVibrationLight();
    }

    private void HandleBombBombFusion(EffectBase effect)
    {
        if (PrepareFusion(effect) is { } pair) StartRoutine(PerformBombBombAnimation(pair));
    }

    /// <summary>One bomb swallows the other and swells until it bursts.</summary>
    private IEnumerator PerformBombBombAnimation(FusedPair pair)
    {
        var (bomb, swallowed) = pair;
        Lift(bomb.Visual);
        Lift(swallowed.Visual);
        var swelling = Seconds(m_GameConstants.GetConversionTime(BOMB, BOMB)) * 0.475f;
        yield return pair.Meet(SwitchTime, inFront: true)
            .AppendCall(() => StartRoutine(bomb.Visual.OnLoop()))
            .Append(swallowed.Body.ScaleTo(0, ShrinkTime))
            .Append(bomb.Body.ScaleTo(HugeBomb, swelling).With(Ease.OUT_BACK))
            .AppendCall(() => PlayEffect(BoosterEffects.Gathering, bomb.Visual))
            .Append(bomb.Visual.GetAnimationTransform().MoveTo(new Vector3(0.07f, 0.07f, 0), swelling).Shake(24, fadeOut: false));
        // The blast hides the bomb from the first frame on, so its size can be reset.
        PlayEffect(BoosterEffects.HugeBlast, bomb.Visual);
        bomb.Body.Scale = Vector3.One;
        StartRoutine(bomb.Visual.OnUnLoop(false));
        StartRoutine(PlayBoosterAnimation(bomb.Visual, bomb.Piece));
        Release(swallowed.Visual, swallowed.Piece, "PerformBombBombAnimation");
        Shatter();
    }

    /// <summary>The first two effects belong to the fused drones. There may be more, for extra drones.</summary>
    private void HandleDroneDroneFusion(List<EffectBase> effects)
    {
        var (first, second) = (effects[0].GetSourcePiece1()!, effects[1].GetSourcePiece1()!);
        if (PrepareFusion(first, second) is not { } pair) return;
        var drones = effects.Select(effect => AddDrone(effect, SwitchTime)).ToArray();
        StartRoutine(PerformDroneDroneAnimation(pair, drones));
    }

    private IEnumerator PerformDroneDroneAnimation(FusedPair pair, PieceVisuals?[] drones)
    {
        yield return pair.Meet(SwitchTime, inFront: true);
        // One take-off effect is enough for all drones. If one of the two is golden, it is the one that plays it.
        var (moved, other) = (pair.Moved.Visual, pair.Other.Visual);
        var leader = moved.GetAnimationVersion() >= 1 || other.GetAnimationVersion() < 1 ? moved : other;
        foreach (var drone in drones) LiftDrone(drone, playEffect: drone == leader);
        PlayEffect(BoosterEffects.Swarm, moved);
        Gameplay.m_VisualizationManager.SmallShakeBoard();
        VibrationManager.PlayBreakPieceVibrationLight();
    }

    private void HandleDiscoDiscoFusion(List<EffectBase> effects)
    {
        if (PrepareFusion(effects[0]) is { } pair) StartRoutine(PerformDiscoDiscoAnimation(pair, [.. effects]));
    }

    /// <summary>One disco swallows the other and clears the board, with one explosion for each effect.</summary>
    private IEnumerator PerformDiscoDiscoAnimation(FusedPair pair, EffectBase[] effects)
    {
        var (disco, swallowed) = pair;
        Lift(disco.Visual);
        var lights = Gameplay.m_VisualizationManager.m_Board.Add(new DiscoLights(disco.Piece.m_TilePosition));
        var course = pair.Meet(SwitchTime, inFront: true).InsertCall(SwitchTime, () =>
        {
            lights.Rise();
            StartRoutine(PerformDiscoActivationAnimation(disco.Visual, effects[^1], 0, isFusion: true));
            Release(swallowed.Visual, swallowed.Piece, "PerformDiscoDiscoAnimationRoutine");
        });
        foreach (var effect in effects) course.InsertCall(Seconds(effect.m_InitialTime), Explode);
        try
        {
            yield return course;
        }
        finally
        {
            lights.End();
        }
        StartRoutine(disco.Visual.OnUnLoop(false));
        StartRoutine(ReleaseWhenDone(disco.Visual));

        void Explode()
        {
            Gameplay.m_GameplayEffectsManager.PlayDiscoFusionExplosion(disco.Body.WorldPosition + Vector3.UnitZ);
            Shatter();
        }
    }

    private void HandleBombRocketFusion(List<EffectBase> effects)
    {
        if (PrepareFusion(effects[0]) is { } pair) StartRoutine(PerformBombRocketAnimation(pair, [.. effects]));
    }

    /// <summary>Bomb and rocket whirl around each other, then launch rockets in all directions.</summary>
    private IEnumerator PerformBombRocketAnimation(FusedPair pair, EffectBase[] effects)
    {
        AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_FUSION_ROCKET_BOMB);
        var (moved, other) = pair;
        var meeting = Seconds(m_GameConstants.m_PieceSwitchTime - FusedRocketTicks);
        ElementRotationHandler? whirl = null;
        try
        {
            yield return pair.Meet(meeting, inFront: true)
                .InsertCall(meeting, () =>
                {
                    whirl = Gameplay.m_GameplayEffectsManager.m_RotationHandler.Instantiate();
                    whirl.Position = (moved.Body.Position + other.Body.Position) / 2 + Vector3.UnitZ;
                    moved.Body.Parent!.Add(whirl).Setup(moved.Body, other.Body, ElementRotationHandler.GetDirection(pair.Way));
                })
                .InsertCall(meeting + Seconds(m_GameConstants.GetConversionTime(ROCKET_V, BOMB)), () =>
                {
                    PlaySoundWithCooldown(SoundEffectId.GAMEPLAY_ROCKET, RocketSoundKey);
                    LaunchRockets(effects);
                    PlayEffect(BoosterEffects.CrossFlash, moved.Visual);
                    Gameplay.m_VisualizationManager.BigShakeBoard();
                });
        }
        finally
        {
            whirl?.ResetSelf();
        }
        StartRoutine(PlayBoosterAnimation(moved.Visual, moved.Piece));
        StartRoutine(PlayBoosterAnimation(other.Visual, other.Piece));
        VibrationManager.PlayBreakPieceVibrationMedium();
    }

    /// <param name="mainEffect">False for the extra drone that a golden drone brings along.</param>
    private void HandleDroneOtherFusion(EffectBase effect, bool mainEffect)
    {
        if (PrepareFusion(effect) is { } pair) StartRoutine(PerformDroneOtherAnimation(pair, effect, mainEffect));
    }

    /// <summary>The drone picks the other booster up, carries it to its target and leaves it there.</summary>
    private IEnumerator PerformDroneOtherAnimation(FusedPair pair, EffectBase effect, bool mainEffect)
    {
        var isDroneMoved = pair.Moved.IsOf(DRONE);
        var (drone, passenger) = isDroneMoved ? (pair.Moved, pair.Other) : (pair.Other, pair.Moved);
        yield return pair.Meet(SwitchTime, inFront: !isDroneMoved).InsertCall(0.9f * SwitchTime, () =>
        {
            if (mainEffect)
            {
                AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_DRONE_LIFT);
                drone.Visual.TriggerEffect(PieceAnimationTrigger.ON_USE);
            }
            m_DronesManager.Add(effect, drone.Visual, passenger.Visual, Land, pair.Way);
        });
        VibrationManager.PlayBreakPieceVibrationLight();

        void Land()
        {
            var cell = ((EffectDrone)effect).m_DroneFusionTargetTile;
            passenger.Body.Position = new Vector3(cell.x, cell.y, 0);
            PlayEffect(BoosterEffects.Impact, passenger.Visual);
            PlayEffect(BoosterEffects.Gathering, passenger.Visual);
            if (passenger.IsOf(ROCKET_H) || passenger.IsOf(ROCKET_V)) passenger.Body.Active = false;
            Release(drone.Visual, drone.Piece, "PerformDroneOtherAnimationRoutine");
        }
    }

    private void HandleDiscoOtherFusion(EffectBase effect)
    {
        if (PrepareFusion(effect) is { } pair) StartRoutine(PerformDiscoOtherAnimation(pair, effect));
    }

    /// <summary>The disco swallows the other booster and turns all pieces of one colour into boosters of that kind.</summary>
    private IEnumerator PerformDiscoOtherAnimation(FusedPair pair, EffectBase effect)
    {
        var isDiscoMoved = pair.Moved.IsOf(DISCO);
        var (disco, swallowed) = isDiscoMoved ? (pair.Moved, pair.Other) : (pair.Other, pair.Moved);
        yield return pair.Meet(SwitchTime, inFront: isDiscoMoved)
            .Insert(0, swallowed.Body.ScaleTo(0, ShrinkTime))
            .InsertCall(0.15f * SwitchTime, () => StartRoutine(PerformDiscoActivationAnimation(disco.Visual, effect, 0, isFusion: false)));
        Release(swallowed.Visual, swallowed.Piece, "PerformDiscoOtherAnimationRoutine");
        VibrationManager.PlayBreakPieceVibrationLight();
    }

    private FusedPair? PrepareFusion(EffectBase effect) => PrepareFusion(effect.GetSourcePiece1()!, effect.GetSourcePiece2()!);

    private FusedPair? PrepareFusion(Piece moved, Piece other)
    {
        Tutorials.SwitchDone();
        Tutorials.SetGameplayTutorialCondition(TutorialConfigGameplay.TutorialCondition.HAS_FUSED_BOOSTERS, true);
        if (GetPieceAt(moved.m_SimulationID) is not { } movedVisual || GetPieceAt(other.m_SimulationID) is not { } otherVisual) return null;
        movedVisual.SetCurrentState(PieceVisualState.WAITING_FOR_RELEASE);
        otherVisual.SetCurrentState(PieceVisualState.WAITING_FOR_RELEASE);
        return new FusedPair(new FusedBooster(movedVisual, moved), new FusedBooster(otherVisual, other));
    }

    private static void Lift(PieceVisuals visual)
    {
        visual.GetTransform().Position += Vector3.UnitZ;
        visual.Highlight(true);
    }

    private static void Shatter()
    {
        AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_BOMB);
        Gameplay.m_VisualizationManager.BigShakeBoard();
        VibrationManager.PlayBigExplosionVibration();
    }

    private sealed record FusedBooster(PieceVisuals Visual, Piece Piece)
    {
        public Body Body => Visual.GetTransform();

        public bool IsOf(Booster.BOOSTER_TYPE type) => ((Booster)Piece).m_BoosterType == type;
    }

    /// <summary>
    /// The two boosters of a fusion. The board has already switched their cells, so both are shown in the cell of the moved one after it has slid
    /// there.
    /// </summary>
    private sealed record FusedPair(FusedBooster Moved, FusedBooster Other)
    {
        public Vector2Int Way { get; } = Moved.Piece.m_TilePosition - Other.Piece.m_TilePosition;

        public Sequence Meet(float seconds, bool inFront) =>
            PieceTweens.SwitchMoveTween(Moved.Visual, new Vector3(Way.x, Way.y, 0), seconds, inFront);
    }
}
