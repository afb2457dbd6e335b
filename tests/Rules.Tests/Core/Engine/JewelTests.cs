/*
 * Checks the life of a jewel: crafting its steps, dressing it, adding and removing it, and
 * choosing the next one. The tests share a game in which the player starts with jewel 0 on the
 * bench. Two values have to stay in step: the wealth counted on the player, and the worth computed
 * from each jewel's base value, steps, looks and likes. The helpers at the end hide the many out
 * parameters of the engine and always act on the current jewel.
 */
namespace Starveil.Rules.Tests;

public class JewelTests
{
    private readonly TestGame m_Game = new();

    private GameLogicManager Logic => m_Game.Logic;
    private PlayerData Player => m_Game.Player;
    /// <summary>
    /// Read anew at each use, so it names another jewel once the player has moved on. A test that
    /// needs the old id has to keep it in a variable.
    /// </summary>
    private AssetId Current => Player.m_CurrentJewel!;

    [Fact]
    public void AJewelIsCraftedToTheEndAndTheNextOneFollows()
    {
        // Just enough for both steps: step 7 costs 1 and step 8 costs 2.
        Player.m_RealHardCurrency = 3;
        Assert.Equal([7], Logic.GetJewelAvailableStepIds(Current));
        // An unfinished jewel blocks the way to the next one.
        Assert.False(Logic.ProgressionJewelMoveToNext());

        Assert.True(Craft(7, out _));
        // Step 8 becomes available only when step 7 is done.
        Assert.Equal([8], Logic.GetJewelAvailableStepIds(Current));
        Assert.Equal(2, Logic.GetJewelUpgradeCost(Current));
        Assert.False(Craft(7, out _), "It is done already.");
        Assert.False(Craft(99, out _), "There is no such step.");
        Assert.True(Craft(8, out var reward));

        Assert.Equal(("JewelReward", 670), (reward?.m_Id, Player.m_RealSoftCurrency));
        Assert.Equal((0, 130, 1), (Player.m_RealHardCurrency, Player.m_RealCollectionValue, Player.m_Stats.m_Jewels));
        Assert.Equal(TestGame.Noon, Player.GetJewelData(Current)!.completionDate);

        Assert.True(Logic.ProgressionJewelMoveToNext());
        // The next jewel counts with its base value as soon as it is on the bench: 130 + 200 =
        // 330.
        Assert.Equal((1, 330), (Current.defId, Player.m_RealCollectionValue));
        Assert.Equal((2, 20), (Logic.GetNextExpectedJewel()?.m_Id, Logic.LevelRequiredForNextJewel()));
        Assert.False(Craft(7, out _), "The diamonds are spent.");
        // Spelled out because Current is the second jewel by now, while the entries name the
        // first.
        const string First = """{"defId":0,"id":"1","collectible":false}""";
        Assert.Equal([$"JEWELS_UPGRADE {First} 7", $"JEWELS_UPGRADE {First} 8", "JEWELS_NEXT"], m_Game.Journal);
        // Two steps and one move to the next jewel were accepted. The refused calls must not save.
        Assert.Equal(3, m_Game.Saves);
    }

    [Fact]
    public void AJewelIsWorthItsStepsLooksAndLikes()
    {
        // The base value is 100 and the likes add 3, so step 7 and look 0 of part 0 bring the
        // other 15. The look index 99 must not make the calculation fail.
        var jewel = new JewelData
        {
            steps = [7],
            socialPoints = 3,
            customization = new() { ["0"] = new() { unlockedIdx = [0, 99] }, ["4"] = new() { unlockedIdx = [0] } },
        };

        Assert.Equal(118, GameLogicManager.GetJewelCurrentValue(Logic.GetJewelDef(0)!, jewel));
    }

    /// <summary>
    /// Look 0 costs 40, so 39 is too little. Look 1 costs 60 and needs a highest wealth of 500,
    /// which 499 just misses. Look 2 is refused here on its own, although the next test gets it
    /// after look 0. A refusal must leave the currency as it was.
    /// </summary>
    [Theory]
    [InlineData("0:0", 100, 0, true, 60)]
    [InlineData("0:", 0, 0, true, 0)]
    [InlineData("0:0", 39, 0, false, 39)]
    [InlineData("1:", 100, 0, false, 100)]
    [InlineData("0:3", 100, 0, false, 100)]
    [InlineData("0:1", 100, 499, false, 100)]
    [InlineData("0:1", 100, 500, true, 40)]
    [InlineData("0:2", 100, 0, false, 100)]
    public void OnlyUnlockedAndAffordableLooksCanBeBought(string request, int lustre, int highestWealth, bool accepted, int left)
    {
        FinishFirstJewel();
        Player.m_RealCustomizationCurrency = lustre;
        Player.m_RealMaxCollectionValue = highestWealth;

        Assert.Equal(accepted, Dress(request));

        Assert.Equal(left, Player.m_RealCustomizationCurrency);
        Assert.Equal(accepted ? 1 : 0, m_Game.Journal.Count);
    }

    [Fact]
    public void ABoughtLookCanBeEquippedAgainForFree()
    {
        FinishFirstJewel();
        Player.m_RealCustomizationCurrency = 55;

        Assert.True(Dress("0:0"));
        Assert.True(Dress("0:2"));
        Assert.True(Dress("0:"));
        Assert.Null(Player.m_Jewels[0].GetJewelCustomizationData(0).equippedIdx);
        Assert.True(Dress("0:0"));

        // Looks 0 and 2 cost 40 + 10, which leaves 5 of 55. Four requests were accepted but only
        // two were purchases, so the statistic shows 2. The wealth is still 100 for the jewel,
        // because FinishFirstJewel doesn't count the steps, plus 12 for the looks.
        Assert.Equal((5, 2, 100 + 12), (Player.m_RealCustomizationCurrency, Player.m_Stats.m_JewelCustomizations, Player.m_RealCollectionValue));
        Assert.Equal(0, Player.m_Jewels[0].GetJewelCustomizationData(0).equippedIdx);
        // The part's own look is written as an explicit null, so a replay can tell it from a part
        // that was not mentioned.
        Assert.EndsWith(" {\"0\":null}", m_Game.Journal[2]);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, true)]
    [InlineData(2, false)]
    [InlineData(3, false)]
    public void AJewelCannotBePutInTheRoomOfAnotherSet(int room, bool accepted)
    {
        FinishFirstJewel();

        Assert.Equal(accepted, Logic.JewelTryEquipRoomCustomization(Current, room, out _, out _));
        Assert.Equal(accepted ? room : null, Player.m_Jewels[0].skyboxId);
    }

    [Fact]
    public void ARemovedJewelLeavesTheCollectionAndTheFavourites()
    {
        // Kept in a variable because Current may no longer name this jewel after the removal.
        var id = Current;

        Assert.NotNull(Logic.RemoveJewel(id));
        Assert.Null(Logic.RemoveJewel(id));

        Assert.Equal((0, 0, 0), (Player.m_RealCollectionValue, Player.m_Jewels.Count, Player.m_FavouriteJewels.Count));
    }

    /// <summary>Whichever way a jewel comes and goes, wealth stays what the collection shows.</summary>
    [Fact]
    public void AddingAndRemovingAJewelChangesWealthEqually()
    {
        Assert.True(Logic.ProcessPurchase(new() { m_Items = [new(Global.ITEM_TYPE.JEWEL, 50, 1)] }));
        Assert.Equal(100 + 1000, Player.GetTotalWealth());

        // Likes count as wealth too: 1000 + 9 = 1009. The same amount has to go again when the
        // jewel leaves.
        var collectible = new JewelData { defId = 50, socialPoints = 9, collectibleData = new() { id = "abc" } };
        Assert.True(Logic.ReceiveJewel(collectible));
        Assert.False(Logic.ReceiveJewel(collectible));
        Assert.Equal(100 + 1000 + 1009, Player.GetTotalWealth());

        Logic.RemoveJewel(collectible.GetAssetId());
        // The bought jewel got instance id 1, the first free one for its definition.
        Logic.RemoveJewel(new() { defId = 50, id = "1" });
        Assert.Equal(100, Player.GetTotalWealth());
    }

    [Fact]
    public void OnlyOwnedJewelsOutsideTheProgressionCanBeMinted()
    {
        var extra = Player.AddNewJewel(50, 0);

        Assert.True(CanBeMinted(extra.GetAssetId()));
        Assert.False(CanBeMinted(Current));
        // The player's only jewel 50 has instance id 1, so this one is not owned.
        Assert.False(CanBeMinted(new() { defId = 50, id = "2" }));
        extra.collectibleData = new() { id = "abc" };
        Assert.False(CanBeMinted(extra.GetAssetId()));

        bool CanBeMinted(AssetId id) => GameLogicManager.CanBeMinted(Player, id, Logic.m_LoadedJewels, Logic.m_LoadedJewelSets);
    }

    /// <summary>
    /// The jewel with collectible data doesn't occupy its instance id, because it is identified by
    /// the id in that data. So 2 is free although it appears in the list, and the next free id is
    /// 4.
    /// </summary>
    [Fact]
    public void ANewJewelGetsTheFirstFreeInstanceId()
    {
        Player.m_Jewels =
        [
            new() { defId = 3, instanceId = "1" },
            new() { defId = 3, instanceId = "2", collectibleData = new() },
            new() { defId = 3, instanceId = "3" },
        ];

        Assert.Equal("2", Player.AddNewJewel(3, 0).instanceId);
        Assert.Equal("4", Player.AddNewJewel(3, 0).instanceId);
    }

    [Fact]
    public void DevelopersCanPutAnyJewelOnTheBench()
    {
        Logic.SetCurrentJewel(2);

        Assert.Equal((2, false), (Current.defId, Player.GetJewelData(Current)!.IsCompleted()));
        // The jewels before the chosen one count as finished, as if the player had come here by
        // crafting.
        Assert.Equal([0, 1], Player.GetFinishedJewels(false, false).Select(jewel => jewel.defId));

        // The argument is a number of steps, not a step id: one step done means step 7.
        Logic.SetJewelStep(1);
        Assert.Equal([7], Logic.GetJewelCompletedStepIds(Current)!);
        Logic.UnlockAllProgressionJewels();
        Assert.False(Logic.NextJewelAvailable());
        // Three jewels with base values of 100, 200 and 300, each with 30 for its finished steps:
        // 690.
        Assert.Equal(100 + 200 + 300 + (3 * 30), Player.m_RealCollectionValue);
    }

    /// <summary>
    /// Writes the finished state directly. Neither the currencies nor the counted wealth change, so
    /// tests can expect round numbers.
    /// </summary>
    private void FinishFirstJewel()
    {
        var jewel = Player.m_Jewels[0];
        (jewel.steps, jewel.completionDate) = ([7, 8], TestGame.Noon);
    }

    private bool Craft(int step, out PurchaseDef? reward) =>
        Logic.JewelTryCompleteStep(Current, step, out _, out _, out _, out reward, out _, out _);

    // "part:choice", without a choice for the part's own look.
    private bool Dress(string request)
    {
        string[] parts = request.Split(':');
        int? choice = parts[1] == "" ? null : int.Parse(parts[1]);
        Dictionary<int, int?> looks = new() { [int.Parse(parts[0])] = choice };
        return Logic.JewelTryEquipCustomization(Current, looks, out _, out _, out _, out _, out _, out _);
    }
}
