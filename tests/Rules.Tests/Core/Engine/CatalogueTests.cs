/*
 * Checks how content gets into the engine's catalogue: what a duplicate id does, what is copied,
 * and what the engines of different players share. Most tests fill a new GameLogicManager
 * directly. The test of shared content goes through the static GameDatabase instead, whose
 * contents outlive the test. The last test compares Shuffle with a reference written out in the
 * test.
 */
namespace Starveil.Rules.Tests;

public class CatalogueTests
{
    /// <summary>
    /// The two catalogues treat duplicates in opposite ways: the later purchase wins, so that an
    /// offer can be updated, while the first avatar stays.
    /// </summary>
    [Fact]
    public void ADuplicatePurchaseReplacesTheOldOneButADuplicateAvatarDoesNot()
    {
        var engine = new GameLogicManager();
        AvatarDef first = new() { m_Id = 3 }, second = new() { m_Id = 3 };
        PurchaseDef old = new() { m_Id = "offer" }, fromServer = new() { m_Id = "offer" };

        engine.AddAvatar(first);
        engine.AddAvatar(second);
        engine.AddShopItem(old);
        engine.AddShopItem(fromServer);

        Assert.Same(first, engine.m_LoadedAvatars[3]);
        Assert.Same(fromServer, engine.m_LoadedPurchases["offer"]);
    }

    [Fact]
    public void AJewelWithADuplicateIdIsRejected()
    {
        var engine = new GameLogicManager();
        engine.AddJewelSet(new() { m_Id = 1, m_JewelDefs = [new() { m_Id = 5 }] });

        // The set is not undone when it fails. Jewel 6 stands before the duplicate and stays
        // loaded with set 2, while jewel 5 keeps set 1.
        Assert.Throws<ContentException>(() => engine.AddJewelSet(new() { m_Id = 2, m_JewelDefs = [new() { m_Id = 6 }, new() { m_Id = 5 }] }));

        Assert.Equal([(5, 1), (6, 2)], engine.m_LoadedJewels.Values.Select(jewel => (jewel.m_Id, jewel.m_SetId)));
    }

    [Fact]
    public void AddedOneTimeRewardsAreCopied()
    {
        var engine = new GameLogicManager();
        var item = new PurchaseDef.Item(Global.ITEM_TYPE.CURRENCY, 1, 30);
        List<PurchaseDef.Item>?[] rewards = [null, [item]];

        engine.AddOneTimeRewards(rewards);
        // Clearing the caller's list must not empty the engine's. Only the lists are copied,
        // though: the item inside is still the same object, and a null entry becomes an empty
        // list.
        rewards[1]!.Clear();

        Assert.Empty(engine.m_LoadedOneTimeRewards[0]);
        Assert.Same(item, Assert.Single(engine.m_LoadedOneTimeRewards[1]));
    }

    [Fact]
    public void EachPlayerHasTheirOwnEngineWithSharedContent()
    {
        // Both pieces are made with the number 1, and entry 1 of m_LoadedPieces has to be the
        // booster.
        var tile = (Tile)new PieceDef { m_PieceType = Piece.TYPE.TILE }.GetPiece(1)!;
        var booster = (Booster)new PieceDef { m_PieceType = Piece.TYPE.BOOSTER }.GetPiece(1)!;
        GameDatabase.Initialize(new()
        {
            m_Tiles = [tile],
            m_Boosters = [booster],
            m_Levels = [new() { d = new() { LvlIdx = 8 } }],
            m_LevelsSeeds = [new(8, [1, 2])],
            m_PlayerQuestsGroups = [new(QuestDef.QUEST_TIME.DAILY, new())],
        });
        PlayerData one = new(), other = new();

        var engine = GameDatabase.GetLogicManagerCopy(one);
        // A copy for a second player must not replace the player of the first engine.
        GameDatabase.GetLogicManagerCopy(other);
        // Added after the engine was handed out, and to the common one, yet the player's engine
        // must see the jewel. This shows that the dictionary is shared rather than copied.
        GameDatabase.GameLogicManager.AddJewelSet(new() { m_JewelDefs = [new() { m_Id = 2 }] });

        Assert.Same(one, engine.m_PlayerData);
        Assert.Null(GameDatabase.GameLogicManager.m_PlayerData);
        Assert.Same(booster, engine.m_LoadedPieces[1]);
        Assert.Equal([1, 2], engine.m_LevelSeeds[8]);
        Assert.True(engine.m_LoadedLevels.ContainsKey(8) && engine.m_LoadedJewels.ContainsKey(2));
        Assert.True(GameDatabase.ServerDatabase.m_Jewels.ContainsKey(2));
    }

    [Fact]
    public void ShuffleIsFisherYatesWithTheGivenGenerator()
    {
        List<int> list = [0, 1, 2, 3, 4], expected = [0, 1, 2, 3, 4];
        GameLogicManager.Shuffle(list, new Board.VelkRandom(1));

        var numbers = new Random(1); // The same generator, from the standard library.
        // Places are filled from the end, each with a draw from 0 up to and including itself, so
        // five elements take four draws. Another direction or range would give another order for
        // the same seed.
        for (var place = 4; place > 0; place--)
        {
            var drawn = numbers.Next(place + 1);
            (expected[place], expected[drawn]) = (expected[drawn], expected[place]);
        }
        Assert.Equal(expected, list);
        // With both arguments null the list is reported, so it is checked first.
        Assert.Throws<ArgumentNullException>("list", () => GameLogicManager.Shuffle<int>(null!, null!));
        Assert.Throws<ArgumentNullException>("rng", () => GameLogicManager.Shuffle(list, null!));
    }
}
