/*
 * Gives a test the steps of one player among several on a shared server: arriving, making friends,
 * founding or joining a team, talking and leaving. It has no stations of its own; the caller calls
 * the public methods in the order its story needs. Come has to be first, as it prepares the saved
 * game and starts the program, and GoHome clears the way to the bar. Most steps tap fixed places
 * or coloured buttons and wait for a change on the screen.
 */
using Starveil.Game.Tests.Jewels;
using Starveil.Rules;
using Starveil.Ui;

namespace Starveil.Play;

/// <summary>Somebody who plays among others, on a server.</summary>
internal class Friend(Desktop desktop, string program, string data, string pictures, string name) : Person(desktop, program, data, pictures)
{
    public override string Name => name;

    public override (string Name, Action Play)[] Stations => [];

    public PlayerData Game => Document;

    public GameWindow Screen => Window;

    public void Come(string server)
    {
        // The name is also the device id, so friends with different names come as different
        // devices.
        Collector.Settle(Data, player =>
        {
            player.SetName(name);
            player.m_Level = 90;
        }, deviceId: name);
        Start("--server", server);
        Window.WaitFor("the door", IsAtDoor);
    }

    /// <summary>Closes everything that opens at home. The cross of the popups is at a point that also opens the gallery's door.</summary>
    public void GoHome() => WaitForHome((992, 392));

    public void OpenFriends()
    {
        // The point that turns dark here is the Friends tab itself, which the next line presses.
        // The paper at (540, 1640) then marks the open list, and AskForFriendship relies on it.
        Window.Press("Social", 784, 1800, () => Window.ColourAt(540, 96) is { Red: < 120 });
        Window.Press("Friends", 540, 96, () => Window.SeesPaper(540, 1640));
    }

    public void AskForFriendship(string code)
    {
        Window.Press("Add", Palette.Go, hasReacted: () => !Window.SeesPaper(540, 1640));
        Write(1080, code);
        Photograph("code");
        Window.Press("Send", Palette.Go, hasReacted: () => !Window.SeesPaper(540, 1640));
    }

    public void FoundTeam(string name)
    {
        OpenTeams();
        Window.Press("Create", 770, 293, () => Window.Sees(Palette.Go));
        Write(816, name);
        Photograph("team");
        // Without a reaction given, this ends when the button is gone or has moved by 24 points or
        // more.
        Window.Press("Create, for coins", Palette.Go);
    }

    public void JoinTheOnlyTeam()
    {
        OpenTeams();
        // Taps a fixed place in the list, so it finds the right team just when there is no other
        // to stand there.
        Window.Press("the team", 540, 580, () => Window.Sees(Palette.Go));
        PhotographAfter(2, "team");
        Window.Press("Join", Palette.Go, hasReacted: () => !Window.SeesPaper(540, 1640));
        Window.Press("Join, to be sure", Palette.Go);
    }

    public void Say(string words)
    {
        Write(1616, words);
        Window.PressRound("Send", Palette.Go);
    }

    public void SendAwayTheSecondMember()
    {
        Window.Press("Team", 960, 120, () => Window.SeesPaper(540, 1500));
        // Goes by the place in the list as well, whoever stands there.
        Window.Press("the second member", 480, 944, () => Window.Sees(Palette.Craft));
        Photograph("member");
        Window.Press("Remove", Palette.Craft);
        Window.Press("Remove, to be sure", Palette.Go);
    }

    public void Leave() => Close();

    /// <summary>Writes into the field that lies at a height.</summary>
    private void Write(float y, string text)
    {
        // A tap on a field gives no sign to wait for, so fixed pauses stand before the tap, before
        // the typing and after it.
        Thread.Sleep(500);
        Window.Tap(540, y);
        Thread.Sleep(500);
        Window.Type(text);
        Thread.Sleep(500);
    }

    private void OpenTeams()
    {
        // The green button alone would not do, because the friends' page has one too. That page is
        // told apart by its paper at (540, 1640).
        Window.Press("Teams", 980, 1800, () => Window.Sees(Palette.Go) && !Window.SeesPaper(540, 1640));
        Window.Press("Join a team", Palette.Go, hasReacted: () => Window.SeesPaper(540, 1500));
    }
}
