/*
 * Animates rockets, bombs, drones and discos from the board's announcement to the release of their
 * visuals. The trigger handlers pass the source piece to ReceiveGoldFromPiece, look up its visual,
 * arm it, and start a routine that waits for the delay. Rockets and bombs release their visual at
 * the end of that routine. Drones go to m_DronesManager, which calls LandFlyingPiece when they
 * hit, and discos loop until HandleDiscoDestroyed. Arming has to come first, because the state it
 * sets keeps ordinary breaks and matches away from the visual during the wait.
 */
using System.Numerics;
using Starveil.LevelVisuals;
using static Starveil.Audio.AudioManager;
using static Starveil.LevelVisuals.GameplayEffectsManager;

namespace Starveil.LevelPlay;

/// <summary>
/// Boosters go off. The board announces each one some ticks before it strikes, and the booster charges in the meantime. From the announcement on, the
/// routine that plays its last animation owns the visual.
/// </summary>
public sealed partial class SimulatorManager
{
    /// <summary>Ticks that a rocket needs to take off, in addition to the board's delay.</summary>
    private const int RocketTicks = 4;

    /// <summary>Boosters of the same kind that go off within this many seconds play one sound.</summary>
    private const float SoundCooldown = 0.2f;

    /// <summary>
    /// Each kind has its own key, so a rocket's cooldown does not silence a bomb or a drone.
    /// </summary>
    private const int RocketSoundKey = 10000, BombSoundKey = 10010, DroneSoundKey = 10020;
    private const float HapticInterval = 0.05f, DiscoRayTime = 0.25f;

    private readonly RocketVisualManager m_RocketManager = new();
    private readonly DroneVisualManager m_DronesManager = new();
    /// <summary>
    /// Shared by all discos at work, so each PlayAudio needs its matching StopAudio; PlayDiscoSound
    /// pairs them.
    /// </summary>
    private readonly PlayAudioCounter m_DiscoLoopAudio = new() { m_SoundEffectType = SoundEffectId.GAMEPLAY_DISCO_LOOP };

    /// <summary>Switches with every ray of a disco, so that only every second one plays a sound.</summary>
    private bool m_DiscoTrailSoundToggle = true;

    private void HandleRocketTriggered(List<EffectBase> effects, Piece? secondary, int width, short delayTicks, bool onlyEffects)
    {
        // The list must not be empty, and its first effect must have a source piece: that piece is
        // the rocket on the board.
        var rocket = effects[0].GetSourcePiece1()!;
        // Comes before the lookup of the visual, so it happens even for a rocket that has none.
        ReceiveGoldFromPiece(rocket);
        PlayHaptics(delayTicks, 4, VibrationManager.PlayBreakPieceVibrationLight);
        if (GetPieceAt(rocket.m_SimulationID) is not { } visual)
        {
            Log.Warning($"[SimulatorManager] Rocket ({rocket.m_SimulationID}) has been notified to be triggered, but was not found in m_GamePieces.");
            return;
        }
        Arm(visual);
        // The effects are copied because Launch reads them only after the wait. With a board delay
        // of 6 ticks, the rocket takes off after 10.
        StartRoutine(RunAfterTicks(delayTicks + RocketTicks, Launch([.. effects])));

        IEnumerator Launch(EffectBase[] launched)
        {
            if (!IsShowing(visual, rocket)) yield break;
            LaunchRockets(launched);
            // Must come before Release, because the effect is placed at the visual's current
            // position.
            PlayEffect(BoosterEffects.Launch, visual);
            Release(visual, rocket, "PerformRocketAnimation");
            PlaySoundWithCooldown(SoundEffectId.GAMEPLAY_ROCKET, RocketSoundKey);
        }
    }

    private void HandleBombTriggered(EffectBase effect, Piece? secondary, short delayTicks, bool onlyEffects)
    {
        var bomb = effect.GetSourcePiece1()!;
        ReceiveGoldFromPiece(bomb);
        if (GetPieceAt(bomb.m_SimulationID) is not { } visual) return;
        Arm(visual);
        PlayHaptics(delayTicks, 8, VibrationManager.PlayBreakPieceVibrationMedium);
        // PlayBoosterAnimation is only created here. Its body, including the IsShowing check,
        // first runs when the delay is over.
        StartRoutine(RunAfterTicks(delayTicks, PlayBoosterAnimation(visual, bomb)));
        PlaySoundWithCooldown(SoundEffectId.GAMEPLAY_BOMB, BombSoundKey);
    }

    private void HandleDroneTriggered(List<EffectBase> effects, short delayTicks)
    {
        var drone = effects[0].GetSourcePiece1()!;
        ReceiveGoldFromPiece(drone);
        StartRoutine(VibrationManager.PlayAfterTime(Seconds(delayTicks), VibrationManager.PlaySmallExplosionVibration));
        if (GetPieceAt(drone.m_SimulationID) is not { } visual) return;
        Arm(visual);
        StartRoutine(RunAfterTicks(delayTicks, () => LiftDrone(visual, playEffect: true)));
        // The first effect uses the drone that is already on the board. Further ones get their
        // visuals from AddDrone when the delay ends, and play no take-off effect of their own.
        // With three effects, two drones are added.
        foreach (var effect in effects.Skip(1)) StartRoutine(RunAfterTicks(delayTicks, () => LiftDrone(AddDrone(effect), playEffect: false)));
        // The drone is registered at once, not after the delay. The callback keeps the piece, so
        // LandFlyingPiece can tell whether the visual still belongs to it.
        m_DronesManager.Add(effects[0], visual, () => LandFlyingPiece(visual, drone));
    }

    private void HandleDiscoTriggered(EffectBase effect, Piece? secondary, short delayTicks)
    {
        var disco = effect.GetSourcePiece1()!;
        ReceiveGoldFromPiece(disco);
        StartRoutine(VibrationManager.PlayAfterTime(Seconds(delayTicks), VibrationManager.PlaySmallExplosionVibration));
        if (GetPieceAt(disco.m_SimulationID) is not { } visual) return;
        Arm(visual);
        StartRoutine(PerformDiscoActivationAnimation(visual, effect, delayTicks, isFusion: false));
    }

    private void HandlePieceAddedToDisco(Piece piece, EffectBase effect)
    {
        if (GetPieceAt(piece.m_SimulationID) is not { } visual)
        {
            WarnOfMissing(piece, "to add to disco");
            return;
        }
        if (DiscoOf(effect) is not { } disco) return;
        if (m_DiscoTrailSoundToggle) AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_PROJECTILE);
        m_DiscoTrailSoundToggle = !m_DiscoTrailSoundToggle;
        // The ray follows the target, which may still move. The piece is marked only on arrival,
        // and only if its visual still shows it.
        PlayDiscoRay(disco, visual, piece, DiscoRayTime, follows: true, () =>
        {
            VibrationManager.PlayBreakPieceVibrationLight();
            if (IsShowing(visual, piece)) Choose(visual, effect);
        });
    }

    private void HandlePieceConvertedByDisco(Piece newBooster, Piece oldPiece, EffectBase effect)
    {
        var visual = GetPieceAt(oldPiece.m_SimulationID);
        // Keeps the old piece from being broken or matched while the ray is on its way.
        visual?.SetCurrentState(PieceVisualState.WAITING_FOR_RELEASE);
        if (DiscoOf(effect) is not { } disco) return;
        AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_PROJECTILE);
        // With no visual to aim at, the new booster appears at once and without a ray.
        if (visual == null)
        {
            VibrationManager.PlayBreakPieceVibrationLight();
            GetOrCreatePieceVisual(newBooster);
            return;
        }
        var distance = (visual.GetTransform().WorldPosition - disco.GetTransform().WorldPosition).AsVector2().Length();
        // The ray takes 6 fixed steps plus half a step per unit of distance, so a target 4 units
        // away is reached after 8 steps. It flies to a fixed position.
        PlayDiscoRay(disco, visual, oldPiece, (0.5f * distance + 6) * Clock.FIXED_STEP, follows: false, () =>
        {
            VibrationManager.PlayBreakPieceVibrationLight();
            // The new booster is shown before the old piece leaves, so the cell does not look
            // empty in between.
            if (GetOrCreatePieceVisual(newBooster) is { } booster)
            {
                Choose(booster, effect);
                booster.OnCharged();
            }
            // A visual that controls its own ending is left alone. Others fly to their goal if it
            // wants them, and break otherwise.
            if (IsShowing(visual, oldPiece) && visual.GetCurrentState() != PieceVisualState.PIECE_INTERNAL_CONTROL)
                StartRoutine(PlayGoToObjectiveAndBreakElse(visual, PerformOnBreakAnimation(visual, 0, Board.BREAK_TRIGGER.DISCO_BALL)));
        });
    }

    /// <summary>Marks a piece that a disco's ray has reached. It stays marked until the disco has finished.</summary>
    private void Choose(PieceVisuals target, EffectBase effect)
    {
        StartRoutine(target.OnDiscoSelected());
        // Only this type of visual keeps track of the pieces it has chosen; for others the marking
        // of the target is enough.
        if (DiscoOf(effect) is DiscoBallPiece3DVisuals disco) disco.Choose(target);
    }

    private void HandleDiscoDestroyed(EffectBase effect)
    {
        AudioShortcuts.PlaySoundEffect(SoundEffectId.GAMEPLAY_DISCO);
        // Both sources are handled because a disco may have been fused with another booster. A
        // source that is null or has no visual is skipped.
        foreach (var source in (ReadOnlySpan<Piece?>)[effect.GetSourcePiece1(), effect.GetSourcePiece2()])
        {
            if (source == null || GetPieceAt(source.m_SimulationID) is not { } visual) continue;
            StartRoutine(visual.OnUnLoop(false));
            // Runs beside the end of the loop and does not wait for it. The visual is released
            // when its break animation is over.
            StartRoutine(ReleaseWhenDone(visual));
        }
    }

    private void HandleDroneTargetChanged(Piece? target, EffectDrone effect, int ticks)
    {
        if (target == null)
        {
            m_DronesManager.CancelTarget(effect);
        }
        // At the start, boosters replace gems that drones may still be aiming at. Those drones hit whatever is in the cell now.
        else if ((GetPieceAt(target.m_SimulationID) ?? m_ExtraGamePieces.GetValueOrDefault(target.m_SimulationID)
            ?? GetPieceAt(target.m_TilePosition.x, target.m_TilePosition.y, target.m_Layer)) is { } visual)
        {
            // The destination cell comes from the effect and not from the target piece, while the
            // visual found above is passed along with it.
            var cell = effect.m_DroneFusionTargetTile;
            m_DronesManager.SetTarget(effect, new Vector3(cell.x, cell.y, 0), visual, Seconds(ticks));
        }
        else
        {
            Log.Warning($"[SimulatorManager] Drone target ({target.m_SimulationID}) has been notified to change, " +
                "but was not found in m_GamePieces nor ExtraGamePieces");
        }
    }

    /// <summary>Marks a booster as leaving the board, and shows that it is about to go off.</summary>
    private static void Arm(PieceVisuals booster)
    {
        // BreakPieceVisual and PerformMatchAnimation pass over visuals in this state, which leaves
        // the release to the booster's own routine.
        booster.SetCurrentState(PieceVisualState.WAITING_FOR_RELEASE);
        booster.OnCharged();
    }

    /// <summary>Plays a booster going off, then releases its visual.</summary>
    private IEnumerator PlayBoosterAnimation(PieceVisuals visual, Piece booster)
    {
        if (!IsShowing(visual, booster)) yield break;
        // The break animation runs beside the use animation. Only the latter is waited for, so its
        // length decides when the visual is released.
        StartRoutine(visual.OnBreak(false, true));
        yield return visual.OnUse(true);
        Release(visual, booster, "PlayBoosterAnimation");
    }

    private void LaunchRockets(IEnumerable<EffectBase> effects)
    {
        foreach (var effect in effects)
        {
            var cell = new Vector2(effect.GetStartTile().x, effect.GetStartTile().y);
            var time = Seconds(effect.m_IntervalTime);
            var isGolden = IsGolden(effect.GetSourcePiece1()) || IsGolden(effect.GetSourcePiece2());
            switch (effect)
            {
                case EffectHorizontal { m_Width: var width }:
                    // A width of w covers 2w - 1 rows centred on the cell: width 1 gives offset 0,
                    // and width 2 gives -1, 0 and 1. A width of 0 launches nothing.
                    for (var i = 1 - width; i < width; i++) m_RocketManager.AddSingleAxis(cell + new Vector2(0, i), true, time, isGolden);
                    break;
                case EffectVertical { m_Width: var width }:
                    for (var i = 1 - width; i < width; i++) m_RocketManager.AddSingleAxis(cell + new Vector2(i, 0), false, time, isGolden);
                    break;
                // This case must stand before the plain cross, which would match wide crosses too.
                case EffectCross cross when cross.GetEffectWidth() != 0:
                    m_RocketManager.AddTripleCross(cell, time, isGolden);
                    break;
                case EffectCross:
                    m_RocketManager.AddCross(cell, time, isGolden);
                    break;
                case EffectDiagonal diagonal:
                    m_RocketManager.AddSingleDiagonal(cell, diagonal.m_Direction == EffectDiagonal.DIRECTION.UP, time, isGolden);
                    break;
            }
        }
    }

    /// <summary>Sends off a drone, which gets a visual if it was not on the board before.</summary>
    /// <param name="delay">Seconds before it flies.</param>
    private PieceVisuals? AddDrone(EffectBase effect, float delay = 0)
    {
        var drone = effect.GetSourcePiece1()!;
        if (GetOrCreatePieceVisual(drone) is not { } visual) return null;
        // Set before the drone is handed over, so that breaks and matches leave it alone until it
        // lands.
        visual.SetCurrentState(PieceVisualState.WAITING_FOR_RELEASE);
        m_DronesManager.Add(effect, visual, () => LandFlyingPiece(visual, drone), delay);
        return visual;
    }

    /// <summary>Raises the drone in front of the other pieces, where it hovers until it lands.</summary>
    private void LiftDrone(PieceVisuals? visual, bool playEffect)
    {
        // The visual is null when AddDrone could not get one, and after the delay it may be
        // destroyed or show no piece.
        if (visual is not { IsDestroyed: false } || visual.GetLogicPiece() is not { } drone) return;
        StartRoutine(PerformDroneLiftAnimation(visual, drone, playEffect));
    }

    private IEnumerator PerformDroneLiftAnimation(PieceVisuals visual, Piece drone, bool playEffect)
    {
        visual.GetTransform().Position += new Vector3(0, 0, 2);
        visual.Highlight(true);
        PlaySoundWithCooldown(SoundEffectId.GAMEPLAY_DRONE_LIFT, DroneSoundKey);
        yield return visual.OnUse(playEffect);
        // The drone may have landed during the take-off animation. Its visual must not start
        // hovering for a piece it no longer shows.
        if (IsShowing(visual, drone)) StartRoutine(visual.OnLoop());
    }

    private void LandFlyingPiece(PieceVisuals visual, Piece drone)
    {
        // The drone manager calls this some time after launch, so a visual that has since passed
        // to another piece is ignored.
        if (!IsShowing(visual, drone)) return;
        visual.Highlight(false);
        PlayEffect(BoosterEffects.Impact, visual);
        VibrationManager.PlayBreakPieceVibrationMedium();
        // The callback itself cannot wait, so a routine of its own plays the break and releases
        // the visual afterwards.
        StartRoutine(Land());

        IEnumerator Land()
        {
            yield return visual.OnBreak(false, true);
            Release(visual, drone, "OnFlyingPieceHit");
        }
    }

    /// <param name="isFusion">Whether the disco has swallowed another disco.</param>
    private IEnumerator PerformDiscoActivationAnimation(PieceVisuals visual, EffectBase effect, int extraTicks, bool isFusion)
    {
        // The sound has its own routine, which follows the state of the effect and goes on even if
        // the visual is lost.
        StartRoutine(PlayDiscoSound(effect));
        if (visual.GetLogicPiece() is not { } disco) yield break;
        yield return WaitTicks(extraTicks);
        // Checked again before each animation, because the visual can change hands during the
        // delay and during OnUse.
        if (IsShowing(visual, disco)) yield return visual.OnUse(true);
        if (IsShowing(visual, disco)) yield return isFusion ? visual.OnFusion() : visual.OnLoop();
    }

    /// <summary>Loops the sound of a disco while it is at work. Several discos share one loop.</summary>
    private IEnumerator PlayDiscoSound(EffectBase effect)
    {
        m_DiscoLoopAudio.PlayAudio();
        try
        {
            yield return Wait.Until(() => effect.GetEffectState() == EffectBase.EFFECT_STATE.REMOVE);
        }
        finally
        {
            // Also runs when the routine is disposed early, so that the shared loop is not left
            // playing for a disco that has gone.
            m_DiscoLoopAudio.StopAudio();
        }
    }

    private PieceVisuals? DiscoOf(EffectBase effect)
    {
        var (first, second) = (effect.GetSourcePiece1(), effect.GetSourcePiece2());
        // If the first source is not a disco, the second is taken without checking its type. For a
        // rocket fused with a disco, this finds the disco in either order.
        var disco = first is Booster { m_BoosterType: Booster.BOOSTER_TYPE.DISCO } ? first : second;
        return disco == null ? null : GetPieceAt(disco.m_SimulationID);
    }

    private static void PlayDiscoRay(PieceVisuals disco, PieceVisuals target, Piece piece, float time, bool follows, Action onArrival)
    {
        var effects = Gameplay.m_GameplayEffectsManager;
        // Starts one unit in front of the disco along the z axis.
        var start = disco.GetTransform().WorldPosition + Vector3.UnitZ;
        effects.StartRoutine(effects.PlayConversionTrail(
            start, target.GetTransform(), time, TrailType.DISCO, GetColor(piece.m_Color), zOffsetTo: 3, onArrival, fixedPosition: !follows));
    }

    /// <summary>Plays an effect where a visual is now. The effect does not follow the visual.</summary>
    private static void PlayEffect(EffectStyle effect, PieceVisuals at)
    {
        var effects = Gameplay.m_VisualizationManager.m_SharedEffects;
        // Play takes a position relative to the shared effects. A visual at (5, 3) with the
        // effects at (1, 1) gives (4, 2).
        effects.Play(effect, (at.GetTransform().WorldPosition - effects.WorldPosition).AsVector2());
    }

    /// <summary>Vibrates the device in a burst. The first pulse also shakes the board a little.</summary>
    internal void PlayHaptics(int delayTicks, int times, Action vibrate) => StartRoutine(
        VibrationManager.PlayHapticTimeDelay(Seconds(delayTicks), times, HapticInterval, VibrationManager.VibrationLevel.LIGHT, isFirst =>
        {
            if (isFirst) Gameplay.m_VisualizationManager.SmallShakeBoard();
            vibrate();
        }));

    private static void PlaySoundWithCooldown(SoundEffectId sound, int key) =>
        PersistentManagers.Instance.m_AudioManager.PlaySoundEffectWithCooldown(sound, key, SoundCooldown);

    /// <summary>
    /// False for null, for pieces that are not boosters and for boosters of level 0, so callers may
    /// pass a missing second source.
    /// </summary>
    private static bool IsGolden(Piece? piece) => piece is Booster { m_BoosterLevel: > 0 };
}
