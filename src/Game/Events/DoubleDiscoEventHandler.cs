using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>Shows how many double discos the player has collected.</summary>
public sealed class DoubleDiscoEventHandler : PopupEventOpener
{
    private const int Full = 10;

    public DoubleDiscoEventHandler() => (Sign, Tone) = (new PiecePicture(Sprite.DISCO), Palette.Calm);

    public override void UpdateView() => m_EventTimeHandler.SetText($"{GameUtils.PlayerData.m_DoubleDiscoCount}/{Full}");
}
