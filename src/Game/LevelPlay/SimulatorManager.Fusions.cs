namespace Starveil.LevelPlay;

/// <summary>Two boosters become one effect. The first source of an effect is the booster that the player moved.</summary>
public sealed partial class SimulatorManager
{
    private void HandleRocketRocketFusion(List<EffectBase> effects, short extraTicks, short initialTicks) => throw new NotImplementedException();

    private void HandleBombBombFusion(EffectBase effect) => throw new NotImplementedException();

    private void HandleDroneDroneFusion(List<EffectBase> effects) => throw new NotImplementedException();

    private void HandleDiscoDiscoFusion(List<EffectBase> effects) => throw new NotImplementedException();

    private void HandleBombRocketFusion(List<EffectBase> effects) => throw new NotImplementedException();

    private void HandleDroneOtherFusion(EffectBase effect, bool mainEffect) => throw new NotImplementedException();

    private void HandleDiscoOtherFusion(EffectBase effect) => throw new NotImplementedException();
}
