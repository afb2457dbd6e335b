using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>Tells how many double mirror balls the player has gathered.</summary>
public sealed class DoubleDiscoEventHandler : PopupEventOpener
{
    private const int Full = 10;

    public DoubleDiscoEventHandler() => (Sign, Tone) = (new PiecePicture(Sprite.DISCO), Palette.Calm);

    public override void UpdateView() => m_EventTimeHandler.SetText($"{GameUtils.PlayerData.m_DoubleDiscoCount}/{Full}");
}
