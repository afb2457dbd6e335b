/*
 * Prepares a saved player before the game starts, then claims a star and a wealth reward through
 * the window and closes the game while it is minimised. The stations share one running game:
 * ClaimStar starts it and returns home, where ClaimWealth begins and ends. The presses on Claim
 * wait for the saved player to change and not for a colour, so they prove that the reward was
 * recorded.
 */
using Starveil.Game.Tests.Jewels;
using Starveil.Rules;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>Somebody who comes home to much that can be claimed.</summary>
internal sealed class Winner(Desktop desktop, string program, string data, string pictures) : Person(desktop, program, data, pictures)
{
    private static readonly (float, float) BesidePopups = (40, 300);

    public override string Name => "a winner";

    public override (string Name, Action Play)[] Stations =>
    [
        ("claims a star in the collection", ClaimStar),
        ("claims what the wealth of their jewels has brought", ClaimWealth),
        ("minimises the window and closes it from the taskbar", CloseFromTaskbar),
    ];

    private void ClaimStar()
    {
        // Has to come before Start, so that the game opens with this player.
        Collector.Settle(Data, player => player.m_Level = Global.DAILY_TASKS_UNLOCK);
        Start();
        EnterByDoor("door");
        WaitForHome(BesidePopups);
        Photograph("home");
        // Paper at this point stands for the open collection. The same test tells below that the
        // rewards are gone and, negated, that the collection has been left.
        Window.Press("Collection", 293, 1798, () => Window.SeesPaper(55, 900));
        PhotographAfter(1, "star");
        Window.Press("Claim", Palette.Go, () => Saved.Player!.m_SetProgressionStars.Count > 0);
        PhotographAfter(2, "rewards-of-star");
        Window.Press("Collect", Palette.Go, () => Window.SeesPaper(55, 900));
        Window.Press("Home", 640, 1798, () => !Window.SeesPaper(55, 900));
        WaitForHome(BesidePopups);
    }

    private void ClaimWealth()
    {
        Window.Press("Wealth", 330, 160, () => !IsHome());
        PhotographAfter(2, "wealth");
        Window.Press("First reward", 270, 1420, () => Window.Sees(Palette.Go));
        PhotographAfter(1, "reward");
        Window.Press("Claim", Palette.Go, () => Saved.Player!.m_LastWealthRewardClaimed > 0);
        PhotographAfter(1, "claimed");
        Window.PressRound("Close", Palette.Craft);
        WaitForHome(BesidePopups);
    }

    private void CloseFromTaskbar()
    {
        Window.Minimise();
        // Gives the window time to be minimised before it is told to close.
        Thread.Sleep(TimeSpan.FromSeconds(1));
        Close();
    }
}
