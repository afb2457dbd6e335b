#if DEBUG
using Starveil.DevTools;
using Starveil.Engine;
using Starveil.Game.Tests.LevelPlay;
using static Starveil.Game.Tests.LevelPlay.LevelSession;

namespace Starveil.Game.Tests.DevTools;

/// <summary>Every command of the panel, pressed as developers do.</summary>
public sealed class DebugPanelTests
{
    [Fact]
    public void CommandsChangeTheGame()
    {
        using var session = Open(level: 379);
        Press("ADD LEVEL", 380, () => Player.m_Level);
        Press("ADD LEVEL", 380, () => Player.m_Level);
        Press("SET LEVEL", 24, () => Player.m_Level);
        Press("DECREASE LEVEL", 23, () => Player.m_Level);
        Press("ADD COINS", Player.GetCurrentSoftCurrency() + 500, () => Player.GetCurrentSoftCurrency());
        Press("ADD DIAMOND", Player.GetCurrentHardCurrency() + 10, () => Player.GetCurrentHardCurrency());
        Press("ADD WEALTH", Player.GetTotalWealth() + 1000, () => Player.GetTotalWealth());
        Press("ADD LIKES", Player.m_Stats.m_SocialPoints + 5, () => Player.m_Stats.m_SocialPoints);
        Press("SET STEP", 2, () => session.App.Managers.m_JewelsManager.GetActiveJewelProgress());
        Press("SET JEWEL", 3, () => Player.m_CurrentJewel!.defId);
        Press("RESET PLAYER", 1, () => Player.m_Level);

        void Press(string command, int expected, Func<int> now)
        {
            session.App.Host.Tap(command);
            session.App.Host.RunFrames();
            Assert.True(expected == now(), $"{command}: {now()} instead of {expected}");
        }
    }

    [Theory]
    [InlineData(false, "ADD BP PROGRESS", "ADD COMPLETED JEWEL", "FINISH CURRENT JEWEL", "UNLOCK ALL JEWELS", "JEWEL ROTATION", "JEWELS RENDER SCALE", "ROTATE DOWNGRADE", "DISABLE JEWEL THINGS",
        "TRIGGER TUTORIAL", "SKIP TUTORIALS", "WELCOME BACK", "TRIGGER COINS", "CARD MINIGAME", "FPS", "SET FPS", "BLOOM", "REFLECTION ENABLE", "REFLEXES", "GC COLLECT", "RESOURCES UNLOAD",
        "CLEAR POOLS", "ONLINE STATE", "START REPLAY", "TAKE PICTURE", "RESET PLAYER FTUE")]
    [InlineData(true, "SET DIFFICULTY", "SAVE REPLAY", "START REPLAY", "LEVEL EDITOR", "AUTO PLAY", "DISABLE VFX", "LOSE LEVEL")]
    [InlineData(true, "WIN LEVEL")]
    public void NoCommandFails(bool isInLevel, params string[] commands)
    {
        using var session = Open(level: 24);
        if (isInLevel)
        {
            StrikeF1(session);
            session.GoOn();
        }
        foreach (var command in commands)
        {
            if (!session.App.Host.Shows(command)) StrikeF1(session);
            session.App.Host.Tap(command);
            session.App.Host.Advance(3);
            if (!isInLevel) session.App.CloseWhatWaitsAtHome();
        }
        DebugManager.m_DisableGameplayVFX = false;
    }

    private static LevelSession Open(int level)
    {
        var session = new LevelSession(level, staysHome: true);
        DebugManager.Start(session.App.Managers.Owner);
        session.App.Host.RunFrames();
        StrikeF1(session);
        return session;
    }

    private static void StrikeF1(LevelSession session)
    {
        foreach (var kind in new[] { InputKind.KEY_DOWN, InputKind.KEY_UP })
        {
            session.App.Host.World.Input.Send(new InputEvent(kind, Key: Key.F1));
            session.App.Host.RunFrames();
        }
    }
}
#endif
