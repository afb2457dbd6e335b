using Starveil.Ui;

namespace Starveil.LevelVisuals;

/// <summary>Tells a super disco from others: golden light stands behind it.</summary>
public sealed class SuperDiscoVisualsHandler : BeamsBody
{
    public SuperDiscoVisualsHandler() : base([.. Enumerable.Repeat(Palette.Gold, 8)], length: 0.95f, spread: 34) => (Speed, Active) = (24, false);

    public void SetSuperLightBallEnabled(bool enabled) => Active = enabled;
}
