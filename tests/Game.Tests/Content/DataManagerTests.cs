/*
 * Tests OrrinDataManager from the start of the app to the loading of level packs and pieces. The
 * constructor registers three sources, for the catalogue, the levels and the pieces, which answer
 * at once or throw for the names meant to be damaged. Loading begins only when frames run, so a
 * test may still replace m_Catalogue before it calls Play, which hands over a player and runs the
 * frames that finish the start. Errors are checked through ErrorLog by their text.
 */
using Starveil.Content;
using Starveil.LevelPlay;
using AbGroup = Starveil.Rules.Global.ABTestingIDs;

namespace Starveil.Game.Tests.Content;

/// <summary>Packs of 4 and 6 levels, of which the second is damaged, and one that nobody has.</summary>
public sealed class DataManagerTests : IDisposable
{
    private const int LastLevel = 12;

    private readonly TestApp m_App = new();
    private readonly ErrorLog m_Errors = new();
    /// <summary>
    /// The sizes add up to 13 levels: pack 0 has 1 to 4, pack 1 has 5 to 10, pack 2 has 11 and 12,
    /// and pack 3 has 13 but an empty reference. The weights 1 and 3 give group A a quarter of the
    /// players.
    /// </summary>
    private DataCollection m_Catalogue = new()
    {
        m_LevelPacks = [new(4, new("levels", "1-4")), new(6, new("levels", "5-10")), new(2, new("levels", "11-12")), new(1, default)],
        m_ABTestingConfig = new() { [AbGroup.A] = 1, [AbGroup.B] = 3 },
    };

    public DataManagerTests()
    {
        var assets = Content.m_Assets;
        // Reads the field at the time of the request, not now, so a catalogue that a test assigns
        // later is the one loaded.
        assets.Add("catalogue", _ => Task.FromResult<object>(m_Catalogue));
        assets.Add("levels", name => Task.FromResult<object>(name == "5-10" ? throw new ContentException("007.txt, line 3: no.") : GetPack(name)));
        assets.Add("piece", name => Task.FromResult<object>(name == "7" ? throw new KeyNotFoundException("Nobody has drawn it.") : GetPiece()));
    }

    private OrrinDataManager Content => m_App.Managers.m_OrrinDataManager;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
    }

    [Fact]
    public void TheStartWaitsForThePlayerAndForTheirLevelsOnly()
    {
        m_App.Host.RunFrames(5);
        Assert.True(Content.IsDataCollectionLoaded());
        // The catalogue alone is not enough; initialization also needs the player, whom Play
        // supplies.
        Assert.False(Content.IsInitialized());

        // Level 11 comes after 4 + 6 = 10 others, so it lies in pack 2.
        Play(level: 11);
        Assert.True(Content.IsInitialized());
        Assert.True(Content.IsDataPackLoaded(0));
        Assert.True(Content.IsDataPackLoaded(2));
        Assert.False(Content.IsDataPackLoaded(3));
    }

    [Theory]
    [InlineData(true, "purchases.txt, line 9")]
    [InlineData(false, "another jewel has it already")]
    public void AnInvalidCatalogueStopsTheStartAndIsReported(bool isMissing, string expected)
    {
        Exception? reason = null;
        // Keeps the first fault, so later ones cannot hide the cause.
        m_App.Host.World.Faults.Reported += (_, cause) => reason ??= cause;
        // Both jewels are created without an id of their own, so they share the default one and
        // collide.
        var sets = Enumerable.Range(0, 2).Select(id => new JewelSetDataDef { m_JewelSetDef = new() { m_Id = id, m_JewelDefs = [new()] } });
        m_Catalogue = new() { m_JewelSetData = [.. sets] };
        // Takes the place of the source registered under this name in the constructor.
        if (isMissing) Content.m_Assets.Add("catalogue", _ => throw new ContentException("purchases.txt, line 9: \"SOTF\" is no currency."));
        Play(level: 1);
        Assert.Contains(expected, Assert.IsType<ContentException>(reason).Message);
        Assert.False(Content.IsDataCollectionLoaded() || Content.IsInitialized());
    }

    [Theory]
    [InlineData(1, 1, null)]
    [InlineData(11, 11, null)]
    [InlineData(7, null, "LevelPack 1 does not exist in the collection.")]
    [InlineData(13, null, "LevelPack 3 does not exist in the collection.")]
    [InlineData(14, null, "Level 14 does not exist in the collection.")]
    public void RequestsForMissingLevelsReturnNullAndLogAnError(int level, int? found, string? error)
    {
        Play(level: 1);
        var answers = new List<int?>();
        m_App.Managers.StartRoutine(Content.GetLevel(level, answer => answers.Add(answer?.LvlIdx)));
        m_App.Host.RunFrames(5);
        // A missing level still gets exactly one answer, null, so whoever waits for it is not left
        // hanging.
        Assert.Equal([found], answers);
        // Where no error is expected, the log is searched for "Level" and must have no match.
        Assert.Equal(error == null ? 0 : 1, m_Errors.Count(error ?? "Level"));
    }

    [Fact]
    public void TheNextLevelPackIsLoadedHalfwayThroughTheCurrentOne()
    {
        // Ten levels put the halfway point at 5: level 4 must not load the next pack, level 5
        // must.
        m_Catalogue = new() { m_LevelPacks = [new(10, new("levels", "1-10")), new(2, new("levels", "11-12"))] };
        Play(level: 4);
        m_App.Managers.StartRoutine(Content.StartAsyncCheck());
        Assert.False(Content.IsDataPackLoaded(1));
        GameUtils.PlayerData.m_Level = 5;
        m_App.Managers.StartRoutine(Content.StartAsyncCheck());
        Assert.True(Content.IsDataPackLoaded(1));
    }

    [Fact]
    public void PiecesOfALevelAreLoadedEvenIfSomeAreMissing()
    {
        Play(level: 1);
        Assert.True(Content.m_LoadingCurrentPieces);
        // The pieces of the current level stay pending until GameplayManagers is in the scene, so
        // the flag falls only after this.
        m_App.Host.Root.Add(new SceneObject()).AddComponent(new GameplayManagers());
        m_App.Host.RunFrames(2);
        Assert.False(Content.m_LoadingCurrentPieces);

        // 2 can be loaded, the source throws for 7, and 90 is in no list of needed pieces. The two
        // failures must not keep 2 from loading or the flag from falling.
        m_App.Managers.StartRoutine(Content.LoadAllPiecesAsync([2, 7, 90]));
        m_App.Host.RunFrames(2);
        Assert.False(Content.m_LoadingCurrentPieces);
        // 3 was not in the request; it is a piece that the level and its pack name.
        Assert.Equal([2, 3], Content.m_GameLogicManager.m_LoadedPieces.Keys.Order());
        Assert.Equal(1, m_Errors.Count("There is no reference for Piece 7 in the references dictionary."));
        Assert.Equal(1, m_Errors.Count("There is no reference for Piece 90 in the references dictionary."));

        Assert.Null(Content.GetPieceTemplate(90));
        Assert.Null(Content.GetPieceTemplate(7));
        // The two failures remain distinct: 90 is unknown to the collection, while 7 has an entry
        // without a piece.
        Assert.Equal(1, m_Errors.Count("Piece 90 does not exist in the collection."));
        Assert.Equal(1, m_Errors.Count("Piece 7 exists in the collection but it's null."));
    }

    [Fact]
    public void ANewPlayerJoinsATestGroupByItsWeightUnlessOneIsForced()
    {
        // The weights are part of the catalogue, which has to be loaded first.
        m_App.Host.RunFrames();
        // Fixed seeds from 0 to 399 repeat the same draws in each run, so the range below does not
        // fail by chance.
        var drawn = Enumerable.Range(0, 400).Select(seed => Content.GetPlayerABValue("GOOGLE_1.4.2.3", null, new Random(seed))).ToList();
        // A weight of 1 in 4 makes about 100 of 400. The group also replaces the last number of
        // the version: 1 for A, 2 for B.
        Assert.InRange(drawn.Count(group => group == (AbGroup.A, "GOOGLE_1.4.2.1")), 70, 130);
        Assert.Equal(400, drawn.Count(group => group is (AbGroup.A, "GOOGLE_1.4.2.1") or (AbGroup.B, "GOOGLE_1.4.2.2")));
        Assert.Equal((AbGroup.A, "GOOGLE_1.4.2.1"), Content.GetPlayerABValue("GOOGLE_1.4.2.3", AbGroup.A));
        // C has no weight in the catalogue, so forcing it has no effect.
        Assert.NotEqual(AbGroup.C, Content.GetPlayerABValue("GOOGLE_1.4.2.3", AbGroup.C).Group);
    }

    [Fact]
    public void UrlsAndFlagsStayIfAResponseHasNone()
    {
        Assert.Null(Content.GetURL(UrlId.DEFAULT));
        Content.SetURLs(new Dictionary<string, string> { ["DEFAULT"] = "https://starveil.example", ["SUPPORT"] = "https://starveil.example/help" });
        Content.SetFlags(new Dictionary<string, bool> { ["FACEBOOK"] = true });
        // Null means that the response had none, and the earlier values stay.
        Content.SetURLs(null);
        Content.SetFlags(null);
        Assert.Equal("https://starveil.example/help", Content.GetURL(UrlId.SUPPORT));
        // DISCORD was not in the dictionary, so the DEFAULT address is given instead.
        Assert.Equal("https://starveil.example", Content.GetURL(UrlId.DISCORD));
        Assert.True(Content.GetFlag(FlagId.FACEBOOK));
        // Unlike null, an empty dictionary is an answer: it replaces the flags, and FACEBOOK is
        // off again.
        Content.SetFlags(new Dictionary<string, bool>());
        Assert.False(Content.GetFlag(FlagId.FACEBOOK));
    }

    private static PieceAsset GetPiece() => new() { m_Piece = new() { m_PieceType = Piece.TYPE.BLOCK, m_BlockType = Block.BLOCK_TYPE.STANDARD } };

    private static LevelPack GetPack(string name)
    {
        // The name is the range itself: "11-12" becomes 11 and 12, which makes 12 - 11 + 1 = 2
        // levels.
        var ends = name.Split('-').Select(int.Parse).ToArray();
        var levels = Enumerable.Range(ends[0], Math.Min(ends[1], LastLevel) - ends[0] + 1).Select(number => new LevelContainer
        {
            d = new Level { LvlIdx = number, PreIDs = [3], w = 1, h = 1, l = 1 },
        });
        return new() { m_Levels = [.. levels], m_NeededPieces = [2, 3, 7] };
    }

    private void Play(int level)
    {
        // The frames after this let the manager notice the player and load what the level needs.
        Content.m_GameLogicManager.SetPlayerData(new PlayerData { m_Level = level }, null, null, false);
        m_App.Host.RunFrames(5);
    }
}
