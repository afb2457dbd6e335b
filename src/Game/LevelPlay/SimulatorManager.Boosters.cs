using Starveil.LevelVisuals;
using static Starveil.App.AudioManager;

namespace Starveil.LevelPlay;

/// <summary>Boosters go off.</summary>
public sealed partial class SimulatorManager
{
    private readonly RocketVisualManager m_RocketManager = new();
    private readonly DroneVisualManager m_DronesManager = new();
    private readonly PlayAudioCounter m_DiscoLoopAudio = new() { m_SoundEffectType = SoundEffectId.GAMEPLAY_DISCO_LOOP };

    private void HandleRocketTriggered(List<EffectBase> effects, Piece? secondary, int width, short delayTicks, bool onlyEffects) =>
        throw new NotImplementedException();

    private void HandleBombTriggered(EffectBase effect, Piece? secondary, short delayTicks, bool onlyEffects) => throw new NotImplementedException();

    private void HandleDroneTriggered(List<EffectBase> effects, short delayTicks) => throw new NotImplementedException();

    private void HandleDiscoTriggered(EffectBase effect, Piece? secondary, short delayTicks) => throw new NotImplementedException();

    private void HandlePieceAddedToDisco(Piece piece, EffectBase effect) => throw new NotImplementedException();

    private void HandleDiscoDestroyed(EffectBase effect) => throw new NotImplementedException();

    private void HandleDroneTargetChanged(Piece? target, EffectDrone effect, int ticks) => throw new NotImplementedException();

    private void HandlePieceConvertedByDisco(Piece newBooster, Piece oldPiece, EffectBase effect) => throw new NotImplementedException();
}
