/*
 * Runs the track of wealth rewards in the whole app against a scripted server. The constructor
 * starts the app with a save of 100 coins, a wealth of 6000 and the reward for 1000 already
 * claimed. Tests then script the answers to the claim request, reach the popup through Open and
 * compare the states of the slots with the player's balance. The last tests cover the friends who
 * move along the track and the scale of its bar.
 */
using System.Net;
using Starveil.App;
using Starveil.Economy;
using Starveil.Game.Tests.Net;
using Starveil.Menus;
using Starveil.Ui;
using Answer = Starveil.Game.Tests.Net.ScriptedServer.Answer;
using Item = Starveil.Rules.PurchaseDef.Item;
using SlotState = Starveil.Economy.ProgressionSlotHandler.ProgressionSlotState;

namespace Starveil.Game.Tests.Economy;

/// <summary>The rewards for wealth, which the server grants. The player has claimed the first one and can claim the second.</summary>
public sealed class ProgressionTests : IDisposable
{
    private const string Claim = "PUT players/self/progression-rewards";

    private readonly ErrorLog m_Errors = new();
    private readonly ScriptedServer m_Server = new();
    private readonly TestApp m_App;

    public ProgressionTests()
    {
        m_App = new TestApp(m_Server);
        m_App.StartWithSave(player =>
            (player.m_Level, player.m_RealSoftCurrency, player.m_RealCollectionValue, player.m_LastWealthRewardClaimed) =
            (9, 100, 6000, 1000));
        // The wealth is computed again at the start, so it is set afterwards.
        GameUtils.PlayerData.m_RealCollectionValue = 6000;
    }

    private HeadlessHost Host => m_App.Host;
    private PopupManager Popups => m_App.Managers.m_PopupManager;
    /// <summary>
    /// The query is lazy: each use reads the slots that are on the screen at that moment, so the
    /// same property serves before and after a claim.
    /// </summary>
    private IEnumerable<SlotState> States => Host.Root.GetComponentsInChildren<ProgressionSlotHandler>().Take(4).Select(slot => slot.Progress);

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void AWealthRewardIsPaidOnceDespiteRetries()
    {
        Open();
        // A wealth of 6000 is enough for the third reward too, as the end of this test shows, but
        // it stays locked until the second one is claimed.
        Assert.Equal([SlotState.CLAIMED, SlotState.CLAIMABLE, SlotState.LOCKED, SlotState.LOCKED], States);
        var gift = new PlayerData.PendingServerEvents
        {
            m_Id = 7,
            m_Event = PlayerData.SERVER_EVENTS.SERVER_REWARD,
            m_PurchaseDef = new PurchaseDef { m_Items = [new Item(Global.ITEM_TYPE.CURRENCY, (int)Global.CURRENCY_TYPE.SOFT, 40)] },
        };
        // Answers are used in turn: the first claim fails, the second one returns the gift.
        m_Server.On(Claim, HttpStatusCode.InternalServerError, Answer.Ok(gift));
        Host.Tap("Claim reward");
        Host.Advance(1.5);
        // After the failed claim the balance must still be the initial 100.
        Assert.Equal(100, GameUtils.PlayerData.GetCurrentSoftCurrency());
        Popups.PopPopup(skipAnimation: true);
        Host.Advance(0.5);

        Host.Tap("Claim reward");
        Host.Advance(3);
        // The last request names the reward by the wealth it needs, 2500, which lies between the
        // claimed 1000 and the player's 6000.
        Assert.Equal("players/self/progression-rewards?isWealthProgression=True&rewardValue=2500", m_Server.Sent(Claim)[^1].Path);
        // 100 coins and the 40 of the gift. A second payment would make it 180.
        Assert.Equal(140, GameUtils.PlayerData.GetCurrentSoftCurrency());
        Assert.Equal([SlotState.CLAIMED, SlotState.CLAIMED, SlotState.CLAIMABLE, SlotState.LOCKED], States);
        // The server may send the same reward again.
        Assert.False(GameUtils.GameLogic.ProcessServerEventTracked(gift));
        Assert.Equal(140, GameUtils.PlayerData.GetCurrentSoftCurrency());
    }

    [Fact]
    public void AWealthRewardStaysClaimableIfTheServerIsUnreachable()
    {
        m_Server.IsReachable = false;
        m_Server.On(Claim, HttpStatusCode.NotFound);
        Open();
        Host.Tap("Claim reward");
        // Waits for the request itself, because the checks below would also pass if no claim had
        // been sent yet.
        m_App.WaitFor(() => m_Server.Sent(Claim).Count > 0);
        Host.Advance(2);
        Assert.Contains(SlotState.CLAIMABLE, States);
        // The claim blocks the input while it runs, so a failure has to release it again, or the
        // player would be stuck.
        Assert.False(GameUtils.IsInputDisabled());
        Assert.Equal(1000, GameUtils.PlayerData.m_LastWealthRewardClaimed);
    }

    [Fact]
    public void LongNamesOfNewMaterialsAreNotSplit()
    {
        Localization.CurrentLanguage = (int)SettingsManager.GameLanguage.German;
        // With nothing claimed, the first reward becomes the claimable one that Open looks for.
        GameUtils.PlayerData.m_LastWealthRewardClaimed = 0;
        Open();
        Host.Tap("Claim reward");
        Host.Advance(1);
        var name = Host.Get<Label>("Süßwasserperle, Rosa");
        // Measures the longest word alone, at the smallest size the label may shrink to. If it
        // fits the width of the label there, a line break can fall at the space and not inside the
        // word.
        var word = new TextBlock("Süßwasserperle,", name.Style with { Size = name.Flow.SmallestSize });
        Assert.InRange(word.Size.X, 0, name.Size.X);
    }

    /// <param name="minutes">How old the list of friends is. After a while, it is requested again.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    public void AFriendWhoHasBecomeRicherMovesUpTheTrack(int minutes)
    {
        var places = new HashSet<float>();
        foreach (var wealth in new[] { 1500, 9000 })
        {
            var friend = new Profile { uId = "wren", name = "Wren", colValue = wealth };
            m_Server.On("GET players/self/friends", Answer.Ok(new[] { friend }));
            m_App.Managers.m_GameCachesManager.m_FriendsManager.Set([friend]);
            Host.Clock.SetUtcNow(Host.Clock.UtcNow.AddMinutes(minutes));
            PopupProgressionHandler.Open(PopupProgressionHandler.ProgressionType.WEALTH);
            // Clearing here drops the places of the first round, so the count at the end covers
            // just the opening after the wealth rose from 1500 to 9000.
            places.Clear();
            for (var frame = 0; frame < 60; frame++)
            {
                Host.RunFrames();
                places.UnionWith(Host.Root.GetComponentsInChildren<ProgressionSliderHandler>().Select(player => player.Position.Y));
            }
            Popups.PopAllPopups();
        }
        // A marker that jumped to its new place would add very few heights. More than ten mean
        // that it glided there.
        Assert.True(places.Count > 10);
    }

    /// <summary>
    /// Each reward is one step, whatever its distance in wealth. 3000 is halfway from 1000 to 5000,
    /// which gives 1 + 2000/4000 = 1.5. Past the last reward the bar goes on at the pace of its
    /// last step: 35,000 gives 3 + 15,000/15,000 = 4.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(3000, 1.5)]
    [InlineData(5000, 2)]
    [InlineData(35_000, 4)]
    public void StepsOfTheWealthBarAreEquallyLong(int value, float steps) =>
        Assert.Equal(steps,
            ProgressionSliderHandler.Measure([new() { m_Amount = 1000 }, new() { m_Amount = 5000 }, new() { m_Amount = 20_000 }], value));

    /// <summary>
    /// Needs a claimable slot on the track. It goes in through the wealth counter of the home
    /// screen and taps that slot, which brings up the button for the claim.
    /// </summary>
    private void Open()
    {
        MenusScreenManager.Instance.m_HomeScreenController.m_CollectionValueTracker.Click();
        Host.Advance(1);
        Host.Tap(Host.Root.GetComponentsInChildren<ProgressionSlotHandler>().Find(slot => slot.Progress == SlotState.CLAIMABLE)!);
        Host.Advance(1);
    }
}
