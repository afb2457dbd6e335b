/*
 * Builds a made-up profile, with one finished jewel as its favourite, from a name, level and
 * collection value that the caller chooses. Both the profile's start date and the jewel's
 * completion date come from the same recent-date helper. The Random passed in is the shared state:
 * each step advances it, so adding, removing or moving a draw changes what follows. Jewels and
 * skyboxes must be loaded first.
 */
namespace Starveil.Rules;

/// <summary>
/// Simulated players for events that need opponents. The random numbers are drawn in a fixed order, so that a seed always gives the same players.
/// </summary>
public sealed partial class GameLogicManager
{
    public Profile GenerateFakeProfile(string name, int level, int collectionValue, Random random)
    {
        const int FirstAvatar = 1, LastAvatar = 11;

        // Initialisers run in the order written, so reordering these members reorders the draws.
        // The id takes no draw.
        var profile = new Profile
        {
            uId = $"friend_{Guid.NewGuid()}",
            name = name,
            level = level,
            colValue = collectionValue,
            teamId = "",
            teamName = "",
            stats = new PlayerData.Stats
            {
                m_SocialPoints = random.Next(150),
                m_FistTimeWins = random.Next(level),
                m_HelpsMade = random.Next(50),
                m_HelpsReceived = random.Next(30),
                m_Jewels = random.Next(12),
                m_SocialPointsGiven = random.Next(120),
            },
            visuals = new Profile.AvatarVisuals
            {
                m_GalleryId = Profile.AvatarVisuals.GetPremadeGalleryId(random.Next(Global.DEFAULT_GALLERY_OPTIONS)),
            },
            startDate = GetRecentDate(random),
            favouriteJewels = [GetRandomCompletedJewelData(random, randomCustomization: true)],
        };
        // The upper bound of Next is exclusive, hence the + 1: 1 to 11 can come up.
        profile.visuals.m_ImageId = random.Next(FirstAvatar, LastAvatar + 1);
        return profile;
    }

    /// <summary>
    /// NextDouble stays below 1, so the end is excluded: 0.25 over eight days gives the start plus
    /// two days.
    /// </summary>
    public static DateTimeOffset GetRandomDate(DateTimeOffset startDate, DateTimeOffset endDate, Random random) =>
        startDate.AddTicks((long)(random.NextDouble() * (endDate - startDate).Ticks));

    /// <summary>Returns a random finished jewel in a random room, customised or not. Nobody owns it.</summary>
    public JewelData GetRandomCompletedJewelData(Random random, bool randomCustomization)
    {
        // Picks by position, so the content's order and size affect the result for a seed.
        var def = m_LoadedJewels.GetAt(random.Next(m_LoadedJewels.Count)).Value;
        var jewel = new JewelData
        {
            defId = def.m_Id,
            completionDate = GetRecentDate(random),
            steps = [.. def.m_StepDefs.Select(step => step.m_Id)],
            customization = [],
        };
        // Without customisation the loop makes no draws, and the dictionary stays empty.
        for (int part = 0; randomCustomization && part < def.m_CustomizationOptionDefs.Count; part++)
        {
            // Half the parts get null and use one draw; the others use two.
            int? choice = random.Next(2) == 1 ? random.Next(def.m_CustomizationOptionDefs[part].m_Customizations.Length) : null;
            jewel.customization.Add($"{part}", new JewelCustomizationData { equippedIdx = choice });
        }

        jewel.skyboxId = m_LoadedSkyboxes.GetAt(random.Next(m_LoadedSkyboxes.Count)).Value.m_Id;
        return jewel;
    }

    private static DateTimeOffset GetRecentDate(Random random)
    {
        var now = GameClock.Source.GetLocalNow();
        // Keeps dates at least a week old and at most two months.
        return GetRandomDate(now.AddMonths(-2), now.AddDays(-7), random);
    }
}
