/*
 * Checks what a player may show to others: avatar, frame and theme, plus the seen flags, gallery
 * ids and generated rivals. Each test calls the logic of a fresh TestGame, then reads the result
 * from the player data and from the journal, where accepted changes leave a line. The frame test
 * also moves the game's clock, because frames lent by a pass depend on the time.
 */
namespace Starveil.Rules.Tests;

public class LooksTests
{
    private readonly TestGame m_Game = new();

    private GameLogicManager Logic => m_Game.Logic;
    private PlayerData Player => m_Game.Player;

    /// <summary>
    /// Avatar -1 is refused here because this player has no picture address; the next test sets one
    /// and the same call succeeds.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, true)]
    [InlineData(1, 0, 0, false)]
    [InlineData(5, 0, 0, false)]
    [InlineData(-1, 0, 0, false)]
    public void OnlyUnlockedAvatarsCanBeChosen(int avatar, int frame, int theme, bool accepted)
    {
        Assert.Equal(accepted, Logic.SetAvatarVisuals(avatar, frame, theme));
        Assert.Equal(accepted ? [$"SET_PROFILE {avatar} {frame} {theme}"] : [], m_Game.Journal);
    }

    [Fact]
    public void AnUploadedPictureCanReplaceTheAvatar()
    {
        Player.m_AvatarVisuals.m_ImageUrl = "https://pictures/1";

        Assert.True(Logic.SetAvatarVisuals(-1, 0, 0));
        Assert.True(Player.m_AvatarVisuals.AvatarIsUrl());
    }

    [Fact]
    public void ASeasonPassFrameIsAvailableWhileThePassRuns()
    {
        // The same frame 1 is lent twice, first by a pass that ended yesterday and then by one
        // that ends tomorrow. The refusal in between shows that owning the element is not enough;
        // its pass must still run.
        Lend("old", TestGame.Noon.AddDays(-1));
        Assert.False(Logic.SetAvatarVisuals(0, 1, 0));
        Lend("new", TestGame.Noon.AddDays(1));
        Assert.True(Logic.SetAvatarVisuals(0, 1, 0));
        // The lent frame is what GetFrameId reports, while the permanent m_FrameId stays 0, so
        // there is something to fall back to.
        Assert.Equal((1, 0), (Player.m_AvatarVisuals.GetFrameId(), Player.m_AvatarVisuals.m_FrameId));
        Assert.Equal(["new"], Logic.GetAvailableVisualElements().Select(element => element.m_EventId));

        m_Game.Clock.Advance(TimeSpan.FromDays(2));

        // Two days later both passes are over. The profile shows frame 0 again without another
        // call to SetAvatarVisuals.
        Assert.Equal(0, Logic.GetProfile().visuals!.GetFrameId());
        Assert.Empty(Logic.GetAvailableVisualElements());

        void Lend(string pass, DateTimeOffset until)
        {
            Player.m_SubscribedBattlepass.Add(pass, new() { m_State = { m_EndDate = until } });
            Player.AddVisualElement(new() { m_Id = 1, m_Type = PlayerData.VisualElement.VisualType.FRAME, m_EventId = pass });
        }
    }

    [Fact]
    public void TutorialAndIntroFlagsAreIndependent()
    {
        Logic.SetMenusTutorialFlag(3, true);
        // The intro flag is bit 0 and menu flag n is bit n + 1, so menu 3 gives 1 << 4 = 16. With
        // the intro flag it is 17, and clearing menu 3 leaves 1.
        Assert.Equal((16, false, true), (Player.m_MenusTutorialFlags, Player.GetGameIntroFlag(), Player.GetMenusTutorialFlag(3)));
        Logic.SetGameIntroFlag(true);
        Logic.SetMenusTutorialFlag(3, false);
        Assert.Equal((1, true), (Player.m_MenusTutorialFlags, Player.GetGameIntroFlag()));

        Assert.Equal(["MENUS_TUTORIAL 3 True", "GAME_INTRO_FLAG True", "MENUS_TUTORIAL 3 False"], m_Game.Journal);

        // A false result doesn't mean that nothing was recorded: 20 returns false and still
        // reaches the journal.
        Assert.Equal([true, false, false], new[] { 500, 500, 20 }.Select(Logic.SetLastLuxeIncreaseSeen));
        Assert.Equal("LUXE_INCREASE 20", m_Game.Journal[^1]);
    }

    /// <summary>
    /// The prefix alone, in lower case, makes an id premade; a number that cannot be read becomes
    /// 0. Other ids count as generated, except the empty one, which is neither.
    /// </summary>
    [Theory]
    [InlineData("premade_12", true, 12, false)]
    [InlineData("premade_x", true, 0, false)]
    [InlineData("", false, 0, false)]
    [InlineData("Premade_12", false, 0, true)]
    public void GalleryIdsAreClassifiedAsPremadeOrGenerated(string id, bool isPremade, int entrance, bool isGenerated)
    {
        Assert.Equal(isPremade, Profile.AvatarVisuals.IsPremadeGallery(id, out int number));
        Assert.Equal((entrance, isGenerated), (number, Profile.AvatarVisuals.IsGeneratedGallery(id)));
    }

    [Fact]
    public void TheSameSeedGeneratesTheSameRival()
    {
        var (a, b) = (Rival(), Rival());

        // The ids differ despite the equal seed, so they are cleared before the rest is compared.
        Assert.NotEqual(a.uId, b.uId);
        a.uId = b.uId = null;
        Assert.Equal(Logic.Serialize(a), Logic.Serialize(b));

        // Each call needs its own Random(7); a shared one would continue its sequence and give a
        // different rival.
        Profile Rival() => Logic.GenerateFakeProfile("Rook", 40, 5000, new Random(7));
    }
}
