/*
 * Builds complete profiles from constants, without a request to the server. CreateOndine and
 * CreateCorvin write out their own statistics and jewels, while CreatePlayers turns each row of
 * m_Players into a profile through SamplePlayer.Create and SampleJewel.Create. All of them end in
 * the same two helpers, CreateFriend and CreateJewel, so a change there affects every made-up
 * profile. The methods keep no state between calls, and a caller may change a returned profile
 * without affecting the next one.
 */
using System.Globalization;

namespace Starveil.Social;

/// <summary>
/// Creates the profiles of the friends that every player has from the start, and of the made-up players who fill up a short list. Every call creates
/// new objects.
/// </summary>
public static class MadeUpFriends
{
    /// <summary>
    /// The prefix marks the id of every made-up profile. Ondine has the id friend_0 and Corvin
    /// friend_1; the sample players have their name after the prefix instead of a number.
    /// </summary>
    public const string PREFIX = "friend_", ONDINE = $"{PREFIX}0", CORVIN = $"{PREFIX}1";

    /// <summary>
    /// Each name also becomes part of the player's id, so no two rows may share one. The numbers of
    /// a jewel are its definition, its last step and its instance, with a room where one is set.
    /// </summary>
    private static readonly SamplePlayer[] m_Players =
    [
        new("AnvilSam", 107, 125318, Portrait: 1, Gallery: 4, Likes: 452, [new(7, 7, 613), new(8, 5, 612), new(9, 6, 611), new(10, 6, 610)]),
        new("ThimbleRose", 215, 312678, Portrait: 8, Gallery: 8, Likes: 321,
            [new(11, 7, 609, Room: 15), new(18, 7, 620), new(0, 2, 621, Room: 12), new(3, 4, 617, Room: 12)]),
        new("GoldenArjan", 256, 152678, Portrait: 9, Gallery: 9, Likes: 578, [new(18, 7, 602), new(15, 7, 605), new(17, 7, 603), new(16, 5, 604)]),
        new("MothHour", 356, 345610, Portrait: 10, Gallery: 10, Likes: 1565,
            [new(9, 6, 611, Room: 12), new(11, 7, 609, Room: 15), new(0, 2, 621, Room: 12), new(16, 5, 604, Room: 15)]),
        new("FreckledFinn", 214, 251500, Portrait: 6, Gallery: 6, Likes: 622, [new(11, 7, 609), new(12, 6, 608), new(13, 6, 607), new(14, 7, 606)]),
        new("LanternLou", 82, 51023, Portrait: 5, Gallery: 5, Likes: 62, [new(3, 4, 617), new(5, 6, 616), new(4, 5, 615), new(6, 5, 614)]),
        new("HalfPastNils", 267, 451023, Portrait: 4, Gallery: 4, Likes: 521, [new(0, 2, 621), new(1, 3, 619), new(2, 4, 618)]),
        new("SaltAndAmina", 82, 151023, Portrait: 3, Gallery: 3, Likes: 311, [new(16, 5, 604), new(15, 7, 605), new(17, 7, 603), new(18, 7, 602)]),
        new("PearlKnot", 156, 245235, Portrait: 2, Gallery: 3, Likes: 725,
            [new(7, 7, 613, Room: 14), new(8, 5, 612, Room: 14), new(9, 6, 611, Room: 14), new(10, 6, 610, Room: 14)]),
    ];

    /// <summary>
    /// In the jewels below, the second number is the last step and each pair is a part and its
    /// look. For the first jewel, 16 with last step 5, CreateJewel lists the six steps 0 to 5, and
    /// the pair (0, 4) gives part 0 the look 4, both as equipped and as the only unlocked one.
    /// </summary>
    public static Profile CreateOndine()
    {
        var finished = Moment("2025-06-12T14:35:49.1549906+00:00");
        return CreateFriend(ONDINE, "Ondine", 124, 142100, portrait: 13, gallery: 1,
            new()
            {
                m_FistTimeWins = 810,
                m_HelpsMade = 230,
                m_HelpsReceived = 223,
                m_Jewels = 21,
                m_JewelCustomizations = 67,
                m_SocialPoints = 869,
                m_SocialPointsGiven = 1203,
            },
            [
                CreateJewel(16, 5, finished, (0, 4), (1, 3), (2, 3)),
                CreateJewel(12, 6, finished, (0, 3), (1, 2), (4, 1)),
                CreateJewel(32, 5, finished, (0, 2), (1, 3), (3, 3)),
            ]);
    }

    public static Profile CreateCorvin()
    {
        var finished = Moment("2025-06-25T10:15:40.3854637+00:00");
        return CreateFriend(CORVIN, "Corvin", 71, 69900, portrait: 14, gallery: 2,
            new()
            {
                m_FistTimeWins = 809,
                m_HelpsMade = 2,
                m_HelpsReceived = 1,
                m_Jewels = 14,
                m_JewelCustomizations = 86,
                m_SocialPoints = 203,
                m_SocialPointsGiven = 3869,
            },
            [
                CreateJewel(3, 4, finished, (0, 4), (1, 4), (3, 0)),
                CreateJewel(25, 9, finished, (0, 2), (1, 4), (2, 3), (3, 4), (5, 2)),
            ]);
    }

    /// <summary>
    /// The spread runs the query at once, so the caller gets a finished array in the order of the
    /// table.
    /// </summary>
    public static Profile[] CreatePlayers() => [.. m_Players.Select(player => player.Create())];

    /// <summary>
    /// The start date set here holds for Ondine and Corvin; SamplePlayer.Create replaces it
    /// afterwards.
    /// </summary>
    private static Profile CreateFriend(
        string id, string name, int level, int wealth, int portrait, int gallery, PlayerData.Stats stats, List<JewelData> jewels) => new()
        {
            uId = id,
            name = name,
            level = level,
            colValue = wealth,
            visuals = new() { m_ImageId = portrait, m_GalleryId = Profile.AvatarVisuals.GetPremadeGalleryId(gallery) },
            stats = stats,
            startDate = Moment("2024-12-18T10:36:39.009361+00:00"),
            favouriteJewels = jewels,
        };

    /// <param name="looks">The parts with a changed look, and the look of each.</param>
    private static JewelData CreateJewel(int id, int lastStep, DateTimeOffset finished, params (int Part, int Look)[] looks) => new()
    {
        defId = id,
        instanceId = "1",
        steps = [.. Enumerable.Range(0, lastStep + 1)],
        completionDate = finished,
        customization = new(looks.Select(look =>
            KeyValuePair.Create($"{look.Part}", new JewelCustomizationData { equippedIdx = look.Look, unlockedIdx = [look.Look] }))),
    };

    /// <summary>
    /// The invariant culture keeps the result independent of the device's language. The texts carry
    /// their own offset, so the time zone of the device does not matter either. A malformed text
    /// throws.
    /// </summary>
    private static DateTimeOffset Moment(string text) => DateTimeOffset.Parse(text, CultureInfo.InvariantCulture);

    private sealed record SamplePlayer(string Name, int Level, int Wealth, int Portrait, int Gallery, int Likes, SampleJewel[] Jewels)
    {
        public Profile Create()
        {
            // AnvilSam gets the id friend_AnvilSam. Apart from the likes, which become the social
            // points, the statistics keep their defaults.
            var friend = CreateFriend(PREFIX + Name, Name, Level, Wealth, Portrait, Gallery,
                new() { m_SocialPoints = Likes }, [.. Jewels.Select(jewel => jewel.Create())]);
            friend.startDate = Moment("2025-03-05T15:23:40.312822+00:00");
            return friend;
        }
    }

    /// <param name="Instance">The end of the instance id, which no real jewel has.</param>
    private sealed record SampleJewel(int Id, int LastStep, int Instance, int? Room = null)
    {
        public JewelData Create()
        {
            // Without any looks, the jewel has no customization. Its instance id is replaced next:
            // instance 613 gives -904169613.
            var jewel = CreateJewel(Id, LastStep, Moment("2025-03-07T13:35:29.526786+00:00"));
            (jewel.instanceId, jewel.skyboxId) = ($"-904169{Instance}", Room);
            return jewel;
        }
    }
}
