/*
 * Loads the shipped content into a test app and checks that names, pictures, levels, prices and
 * translations are complete and agree with each other. The constructor copies the text files and
 * the board folder to a temporary folder and registers that copy with the asset system. A test
 * spoils the copy first if it needs to, then calls Start, which returns once the catalogue is
 * initialized. Mistakes in content surface in the shared error log, so many tests end by requiring
 * it to be empty or to hold a certain complaint.
 */
using Starveil.Content;
using Starveil.Jewels;
using Starveil.Social;
using Starveil.Ui;
using BoosterKind = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Game.Tests.Content;

/// <summary>The catalogue as players get it, read from a copy of the content folder that each test may spoil.</summary>
public sealed class RealCatalogueTests : IDisposable
{
    private readonly TestApp m_App = new();
    private readonly ErrorLog m_Errors = new();
    private readonly string m_Folder = Directory.CreateTempSubdirectory("starveil-content-").FullName;

    public RealCatalogueTests()
    {
        // Text files are taken from the whole content tree, but the other files only from the
        // board folder, directly inside it.
        string[] texts = Directory.GetFiles(ContentFiles.Folder, "*.txt", SearchOption.AllDirectories);
        foreach (var path in texts.Concat(Directory.GetFiles(ContentFiles.Find("board"))))
        {
            // The relative path is kept, because the tests and the loader find files by their
            // place in the tree, such as levels/001-020/007.txt.
            var copy = Path.Combine(m_Folder, Path.GetRelativePath(ContentFiles.Folder, path));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(path, copy);
        }
        // This has to come before Start, or the game would not load from the copy that the tests
        // change.
        new ContentFolder(m_Folder).AddTo(Content.m_Assets);
    }

    private OrrinDataManager Content => m_App.Managers.m_OrrinDataManager;

    public void Dispose()
    {
        m_Errors.Dispose();
        m_App.Dispose();
        // The folder goes last, after the app that reads from it has been disposed.
        Directory.Delete(m_Folder, recursive: true);
    }

    [Fact]
    public void EverythingThatPlayersSeeHasANameAndAPicture()
    {
        Start();
        Assert.Equal("", m_Errors.ToString());
        IEnumerable<DataDef> things = [.. Content.GetAvatarCollectionData(), .. Content.GetSkyboxCollectionData()];
        // Interpolation turns the text reference into the text a player would read, so a reference
        // without text fails here too. The message names the type and id of the culprit.
        Assert.All(things, thing => Assert.True(thing.m_Sprite != null && $"{thing.m_NameTID}" != "", $"{thing.GetType().Name} {thing.m_Id}"));
        Assert.All(Content.GetFrameCollectionData(), frame => Assert.True(frame.m_Sprite != null, $"Frame {frame.m_FrameDef.m_Id}"));
        // The range skips the first rarity, for which no definition is demanded.
        Assert.All(Enum.GetValues<Global.RARITY>()[1..], rarity => Assert.NotNull(Content.GetRarityDataDef(rarity)));
        var jewels = Content.GetAllSets().SelectMany(set => set.m_JewelDataDefs).ToList();
        Assert.All(jewels, jewel => Assert.NotEqual("", $"{jewel.m_LocalizedName}"));
        // The event rules are read separately from the same folder, so an event that has rules but
        // nothing to show for it is caught here.
        Assert.All(RulesContent.ReadForPlayers(m_Folder).GetEventDefs(), definition =>
        {
            var shown = Content.GetEventDataDef(definition.m_TemplateId)!;
            Assert.NotNull(shown.m_BannerImage);
            string[] texts = [shown.m_NameTID.Id, shown.m_DescriptionTID.Id,
                .. shown.m_ScheduledNotifications.SelectMany(call => new[] { call.m_Title, call.m_Body })];
            // The ids are looked up rather than the texts compared, since an id without an entry
            // gives null.
            Assert.All(texts, text => Assert.NotNull(Localization.Find(text)));
        });
        Assert.Equal("pass_rime", Content.GetJewelDataDef(28)!.m_ReferenceEvent!.m_TemplateId);
        // The sets shown to players and the jewels loaded by the game logic must be equal in
        // number; a jewel known to only one side would break this.
        Assert.Equal(jewels.Count, m_App.Managers.m_OrrinDataManager.m_GameLogicManager.m_LoadedJewels.Count);
    }

    [Fact]
    public void AllLevelPacksLoadWithoutGapsOrErrors()
    {
        Start();
        // Each directory under levels is one pack, and packs are numbered from 0, so a new
        // directory is tested without a change here.
        var packs = Directory.GetDirectories(Path.Combine(m_Folder, "levels")).Length;
        for (var pack = 0; pack < packs; pack++)
        {
            m_App.Managers.StartRoutine(Content.LoadLevelPack(pack));
            // One pack is finished before the next is requested, which also lets the levels be
            // added in ascending order.
            WaitFor(() => Content.IsDataPackLoaded(pack));
        }
        var last = Content.m_GameLogicManager.m_LoadedLevels.Keys.Max();
        // The comparison respects order, so it fails on a missing level as well as on one that was
        // added out of turn.
        Assert.Equal(Enumerable.Range(1, last), Content.m_GameLogicManager.m_LoadedLevels.Keys);
        Assert.All(Content.m_GameLogicManager.m_LoadedLevels.Keys, level => Assert.Contains(level, RangeOf(Content.GetLevelDataPack(level))));
        // A level beyond the last belongs to no pack, which is reported as -1 instead of an
        // exception.
        Assert.Equal(-1, Content.GetLevelDataPack(last + 1));
        Assert.Equal("", m_Errors.ToString());

        IEnumerable<int> RangeOf(int pack) => Enumerable.Range(1, last).Where(level => Content.GetLevelDataPack(level) == pack);
    }

    [Fact]
    public void LevelsThatFailedToLoadAreReadAgain()
    {
        var level = Path.Combine(m_Folder, "levels", "001-020", "007.txt");
        // The valid text is kept so that the same file can be repaired while the game is running.
        var text = File.ReadAllText(level);
        File.AppendAllText(level, "\ngaol Velvet 3\n");
        Start();
        // Starting the game already sets off the loading of the first pack, so the failure appears
        // without a request from the test.
        WaitFor(() => m_Errors.Count("AssetReference failed to load.") == 1);

        File.WriteAllText(level, text);
        // A failed pack must not be remembered as loaded or as hopeless: the second request has to
        // read the repaired file from disk.
        m_App.Managers.StartRoutine(Content.LoadLevelPack(0));
        WaitFor(() => Content.IsDataPackLoaded(0));
    }

    [Theory]
    [InlineData("catalogue/items.txt", "booster DRONE", "items.txt, line")]
    [InlineData("catalogue/jewels.txt", "rarity COMMON \"Common\" brown", "jewels.txt, line")]
    [InlineData("events/tasks.txt", "shown MOUTH #FFFFFF #000000 LEFT BATTLE_PASS", "tasks.txt, line")]
    [InlineData("levels/001-020/007.txt", "gaol Velvet 3", "AssetReference failed to load. levels/001-020: 007.txt, line")]
    public void AMistakeInAContentFileIsLoggedAndTheGameStarts(string file, string line, string complaint)
    {
        // The leading line break keeps the bad line separate even if the file does not end with
        // one.
        File.AppendAllText(Path.Combine(m_Folder, file), $"\n{line}\n");
        Start();
        // The test waits instead of asserting at once, because a level pack may still be loading
        // when Start returns. The mistake must be logged exactly once.
        WaitFor(() => m_Errors.Count(complaint) == 1);
        Assert.True(Content.IsInitialized());
    }

    [Fact]
    public void DefinitionsWithoutTextsAreLogged()
    {
        // Without this file the rules still define the task q_drones, but no text describes it.
        File.Delete(Path.Combine(m_Folder, "catalogue", "rewards.txt"));
        Start();
        Assert.Equal(1, m_Errors.Count("Nothing in content/catalogue is said about task q_drones."));
        // The description of such a task is empty text, so showing it does no harm beyond the
        // logged error.
        Assert.Equal("", $"{Content.GetQuestGroup(QuestDef.QUEST_TIME.DAILY)!.m_AvaliableQuests[0].m_Description}");
    }

    [Fact]
    public void RoomsHaveTheExpectedRequirementsAndJewelSets()
    {
        Start();
        // Rooms can be bound to either kind of requirement: room 12 needs 8000 wealth, while room
        // 17 needs no wealth but 100 social points.
        Assert.Equal((8000, 0), (Content.GetRequiredWealth(ItemType.SKYBOX, 12), Content.GetRequiredWealth(ItemType.SKYBOX, 17)));
        Assert.Equal(100, Content.GetRequiredSocialPoints(ItemType.SKYBOX, 17));
        // The order matters here: room 20 stands between 11 and 12 for the argument 0, and is
        // missing from the list for the argument 1.
        Assert.Equal([10, 11, 20, 12], Content.GetVisibleSkyboxCollectionData(0).Select(room => room.m_Id).Take(4));
        Assert.DoesNotContain(20, Content.GetVisibleSkyboxCollectionData(1).Select(room => room.m_Id));
        // Jewel 28 exists, but not in set 0, so a lookup that names the set must not fall back to
        // other sets.
        Assert.Null(Content.GetJewelDataDef(setId: 0, jewelId: 28));
    }

    [Fact]
    public void ItemsThatTheGameDoesNotKnowYetGetTheDefaultPicture()
    {
        Start();
        var generic = Content.GetGenericAssets()!;
        Assert.Equal("Rocket", generic.GetItemName((int)BoosterKind.ROCKET, ItemType.INF_GAMEPLAY_BOOSTER));
        Assert.Equal("", generic.GetItemName((int)Global.CURRENCY_TYPE.SOFT, ItemType.CURRENCY));
        Assert.Same(generic.m_DefaultRewardImage, generic.GetItemSprite(1, ItemType.JEWEL));
        // An unknown avatar gives null, unlike the jewel above, which gets the default picture.
        Assert.Null(generic.GetItemSprite(4711, ItemType.AVATAR));
        // The limit of a gold picture is inclusive: 300 coins still get the first one and 301 the
        // second. Amounts above the last limit keep the last picture.
        Assert.Same(generic.m_Gold[0].m_Image, generic.GetGoldImage(300));
        Assert.Same(generic.m_Gold[1].m_Image, generic.GetGoldImage(301));
        Assert.Same(generic.m_Gold[^1].m_Image, generic.GetGoldImage(int.MaxValue));

        // None of the lookups so far counts as a mistake. The next two ask for an unknown booster
        // and an unknown power-up, and each has to log one error while still returning something
        // that can be shown.
        Assert.Equal("", m_Errors.ToString());
        Assert.Same(generic.m_DefaultRewardImage, generic.GetItemSprite(77, ItemType.GAMEPLAY_BOOSTER));
        Assert.Equal("", generic.GetItemDescription(77, ItemType.GAMEPLAY_POWERUP));
        Assert.Equal(2, m_Errors.Count("[GenericAssets] There is no"));
    }

    [Theory]
    [InlineData(ItemType.JEWEL, 3, "Night Watch", true)]
    [InlineData(ItemType.AVATAR, 13, "Ondine", true)]
    [InlineData(ItemType.FRAME, 1, "", true)]
    [InlineData(ItemType.GAMEPLAY_POWERUP, 1, "x1,500", true)]
    [InlineData(ItemType.CURRENCY, 1, "1,500", true)]
    [InlineData(ItemType.JEWEL, 4711, "", false)]
    public void AnItemIsShownByItsPictureAndItsNameOrAmount(ItemType type, int id, string name, bool hasPicture)
    {
        Start();
        var pictures = new List<IPicture?>();
        Assert.Equal(name, GameUtils.GetItemNameAndSprite(id, type, 1500, pictures.Add));
        // The picture may be delivered some frames after the call, so the test waits if one is
        // expected. Without a picture the callback must not have been called with null either.
        if (hasPicture) WaitFor(() => pictures.Count > 0);
        Assert.Equal(hasPicture ? 1 : 0, pictures.Count);
    }

    [Fact]
    public void EveryKindOfRewardHasANameAndAPicture()
    {
        Start();
        // These change the account, and players never see them.
        ItemType[] hidden = [ItemType.UNDEFINED, ItemType.ADD_BUFF, ItemType.REMOVE_BUFF, ItemType.REMOVE_AVATAR];
        // The types come from the enum itself, so a newly added one fails here until it has a name
        // and a picture or is listed as hidden.
        foreach (var type in Enum.GetValues<ItemType>().Except(hidden))
        {
            // Jewels, avatars and rooms are looked up by an id from the catalogue; for the other
            // types 1 will do.
            var id = type switch { ItemType.JEWEL => 3, ItemType.AVATAR => 13, ItemType.SKYBOX => 12, _ => 1 };
            var kind = ItemKind.Find(type);
            Assert.True(kind?.KindName(id) is { Length: > 0 } && kind.Name(id) is { Length: > 0 }, $"{type} needs a name in {nameof(ItemKind)}");
            Assert.True(kind.Picture(Content.GetGenericAssets()!, id) != null, $"{type} needs a picture in {nameof(ItemKind)}");
        }
        Assert.Equal("", m_Errors.ToString());
    }

    [Fact]
    public void BoostersAndPowerUpsCanBeBought()
    {
        Start();
        IEnumerable<string> keys =
        [
            .. Enum.GetValues<BoosterKind>().Select(GameUtils.GetPreBoosterKey),
            .. Enum.GetValues<PowerUp.POWERUP_TYPE>().Select(GameUtils.GetPowerUpName),
        ];
        // Values that have no key give empty text and are left out. The number has to be changed
        // when a booster or power-up goes on sale or is withdrawn.
        Assert.Equal(8, keys.Count(key => key != "" && Content.m_GameLogicManager.GetPurchaseDef(key) != null));
    }

    [Fact]
    public void MadeUpPlayersOwnOnlyItemsInTheCatalogue()
    {
        Start();
        foreach (var player in MadeUpFriends.CreatePlayers().Append(MadeUpFriends.CreateOndine()).Append(MadeUpFriends.CreateCorvin()))
        {
            Assert.NotNull(Content.GetAvatarData(player.visuals!.m_ImageId));
            foreach (var jewel in player.favouriteJewels!)
            {
                var made = Content.GetJewelDataDef(jewel.defId)!.m_JewelDef;
                // The player's steps must have the same ids in the same order as the jewel's
                // definition, so adding or moving a step means updating these players as well.
                Assert.True(jewel.steps.SequenceEqual(made.m_StepDefs.Select(step => step.m_Id)),
                    $"{player.name}'s jewel {jewel.defId}: {made.m_StepDefs.Count}");
                // A jewel without a room is allowed, but a room that is named must exist.
                Assert.True(jewel.skyboxId is not { } room || Content.GetSkyboxData(room) != null);
                // The key is the number of the option, written as text, and equippedIdx selects a
                // look within it. A number out of range fails the test during the lookup itself.
                Assert.All(jewel.customization!, part =>
                    Assert.NotNull(made.m_CustomizationOptionDefs[int.Parse(part.Key)].m_Customizations[part.Value.equippedIdx!.Value]));
            }
        }
    }

    [Fact]
    public void JewelSetStarsShowTheirRequirements()
    {
        Start();
        var stars = Content.GetJewelSetData(0)!.m_SetCompletionData;
        Assert.Equal(
            [
                "Collect 5 jewels", "<size=125%><sprite tint=1 name=font_icon_customization></size>Unlock 12 new looks",
                "Bring the set to <sprite name=font_icon_wealth>$9,500",
            ],
            stars.Select((star, index) => star.GetRequirementText(withIcon: index == 1)));
    }

    [Fact]
    public void EveryNameIsTranslated()
    {
        Start();
        var jewels = Content.GetAllSets().SelectMany(set => set.m_JewelDataDefs).ToList();
        var generic = Content.GetGenericAssets()!;
        IEnumerable<DataDef> things = [.. Content.GetAvatarCollectionData(), .. Content.GetSkyboxCollectionData()];
        IEnumerable<TextReference> texts =
        [
            .. things.Select(thing => thing.m_NameTID), .. Content.GetAllSets().Select(set => set.m_LocalizedName),
            .. jewels.Select(jewel => jewel.m_LocalizedName), .. jewels.Select(jewel => jewel.m_LocalizedDescription),
            // Jewels that come ready made have no tasks.
            .. jewels.SelectMany(jewel => Jewel.FindTemplate(jewel.m_JewelDef.m_Id).Instantiate().m_Components)
                .Select(step => step.m_Description).Where(task => task.English != ""),
            .. Content.GetTitlesData()!.m_Titles.Select(title => title.m_Tid),
            .. Content.GetOneTimeRewardsData()!.m_Rewards.Values.SelectMany(gift => new[] { gift.m_Title, gift.m_Subtitle }),
            .. Enum.GetValues<Global.RARITY>()[1..].Select(rarity => Content.GetRarityDataDef(rarity)!.m_TidName),
            .. Content.GetQuestGroup(QuestDef.QUEST_TIME.DAILY)!.m_AvaliableQuests.Select(task => task.m_Description),
            .. generic.m_Boosters.Values.Concat(generic.m_Powerups.Values)
                .SelectMany(item => new[] { item.m_Name, item.m_Description, item.m_Action }),
        ];
        // Language 0 is left out, and each other language must have its own entry for each text.
        Assert.All(texts, text => Assert.All(Enumerable.Range(1, Languages.All.Count - 1), language =>
        {
            var translated = Localization.Find(text.Id, language);
            Assert.True(translated != null, $"{Languages.All[language].Code} lacks {text.Id}: {text.English}");
            // A placeholder lost in translation would hide a number from the player, and one added
            // by mistake would be shown as it is, so both texts must agree on having it.
            Assert.Equal(text.English.Contains("{0}"), translated.Contains("{0}"));
        }));
    }

    /// <summary>
    /// Changes to the copied files have to be made before this call. It returns when the catalogue
    /// is initialized, although level packs may still be loading.
    /// </summary>
    private void Start()
    {
        m_App.Host.RunFrames();
        m_App.Managers.StartRoutine(m_App.Managers.OfflineStart());
        WaitFor(Content.IsInitialized);
    }

    private void WaitFor(Func<bool> condition) => m_App.WaitFor(condition, m_Errors);
}
