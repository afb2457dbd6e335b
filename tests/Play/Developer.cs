using Starveil.Game.Tests.Jewels;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>Somebody who makes the game, with a build of their own.</summary>
internal sealed class Developer(Desktop desktop, string program, string data, string pictures) : Person(desktop, program, data, pictures)
{
    private const int Level24 = 24;

    public override string Name => "a developer";

    public override (string Name, Action Play)[] Stations =>
    [
        ("opens the cheats and jumps to a level", JumpToLevel),
    ];

    private void JumpToLevel()
    {
        Collector.Settle(Data);
        Start();
        Window.Press("Accept", Palette.Go);
        WaitForHome((40, 300));
        Window.Strike(Desktop.F1);
        PhotographAfter(1, "cheats-at-home");
        Window.Press("Set level", 800, 764, () => Document.m_Level == Level24);
        Window.PressRound("Close", Palette.Calm, IsHome);
        Photograph("level-24");
    }
}
