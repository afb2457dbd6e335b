/*
 * Sets up a beam body with eight identical gold colours, which stays inactive until
 * SetSuperLightBallEnabled(true) shows it.
 */
using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>The golden light behind a super disco.</summary>
public sealed class SuperDiscoVisualsHandler : BeamsBody
{
    public SuperDiscoVisualsHandler() : base([.. Enumerable.Repeat(Palette.Gold, 8)], length: 0.95f, spread: 34) => (Speed, Active) = (24, false);

    public void SetSuperLightBallEnabled(bool enabled) => Active = enabled;
}
