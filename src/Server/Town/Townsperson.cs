using System.Security.Cryptography;
using System.Text;

namespace Starveil.Backend.Town;

/// <summary>
/// A character of the game who lives among the players. Their progress only depends on the time, so nothing runs in the background.
/// </summary>
/// <param name="LevelsADay">How many levels they win a day.</param>
/// <param name="Way">What percentage of the levels they had won when the town began.</param>
/// <param name="Clock">How many hours their local time is ahead of UTC.</param>
/// <param name="Hour">The hour at which they like to play, in their local time.</param>
/// <param name="Sets">The ids of the jewel sets that they like, the favourite first.</param>
internal sealed record Townsperson(
    string Name, string Country, Temper Temper, int LevelsADay, int Way,
    int Portrait, int Frame, int Theme, double Clock, double Hour, List<int> Sets)
{
    public const string PREFIX = "town-";

    private const int WholeWay = 100, DaysToHalve = 2000, FirstEntrance = 3, Entrances = 31, LikesALevel = 2, DaysAPart = 3;
    private const double DiamondsALevel = 1.4;

    /// <summary>Depends on the name. Friendships and teams are stored with this id.</summary>
    public string Id { get; } = IdOf(Name);

    /// <summary>Whether they have won every level.</summary>
    public bool HasArrived => Way == WholeWay;

    public static string IdOf(string name) => PREFIX + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(name)))[..12];

    public static bool Is(string playerId) => playerId.StartsWith(PREFIX, StringComparison.Ordinal);

    /// <summary>
    /// Returns the level that they are playing. They climb more and more slowly, so that most of the town takes years to reach the last level.
    /// </summary>
    public int GetLevel(double days, int lastLevel)
    {
        var way = WholeWay - (WholeWay - Way) * Math.Pow(0.5, days * LevelsADay / DaysToHalve);
        return HasArrived ? lastLevel + 1 : Math.Max(1, (int)(lastLevel * way / WholeWay));
    }

    /// <summary>Returns on which day of the town they reach a level: a negative number if they had reached it before the town began.</summary>
    private double GetDay(double level, int lastLevel)
    {
        var way = WholeWay * level / lastLevel;
        return way <= Way ? (way - Way) * DaysAPart : Math.Log2((WholeWay - Way) / (WholeWay - way)) * DaysToHalve / LevelsADay;
    }

    /// <summary>Returns the time on a day in UTC at which it is this hour in their local time.</summary>
    public DateTimeOffset Strikes(double hour, DateTime day) => new DateTimeOffset(day, TimeSpan.Zero).AddHours((hour - Clock + 24) % 24);

    /// <summary>The last time that they sat down to play.</summary>
    public DateTimeOffset GetLastVisit(DateTimeOffset now) =>
        Strikes(Hour, now.UtcDateTime.Date) is var today && today <= now ? today : today.AddDays(-1);

    /// <summary>Creates the document that a player with the same progress would have, with the jewels that this townsperson likes.</summary>
    public PlayerData GetDocument(double days, DateTimeOffset now, ServerDatabase content)
    {
        var lastLevel = content.m_Levels.Max(other => other.d.LvlIdx);
        var level = GetLevel(days, lastLevel);
        var player = new PlayerData
        {
            id = Id,
            m_Username = Name,
            country = Country,
            m_Level = level,
            creationTime = now.AddDays(-GetDaysPlayed(days)),
            lastLevelTime = GetLastVisit(now),
        };
        player.m_Jewels = MakeJewels(level, content, reached => now.AddDays(GetDay(reached, lastLevel) - days));
        player.m_RealCollectionValue = player.m_Jewels.Sum(jewel => GameLogicManager.GetJewelCurrentValue(content.m_Jewels[jewel.defId], jewel));
        player.m_FavouriteJewels =
        [
            .. player.m_Jewels.Where(jewel => jewel.IsCompleted())
                .OrderBy(jewel => Sets.IndexOf(content.m_Jewels[jewel.defId].m_SetId) is var place and >= 0 ? place : int.MaxValue)
                .ThenByDescending(jewel => jewel.defId)
                .Take(Global.MAX_FAVOURITE_JEWELS).Select(jewel => jewel.GetAssetId()),
        ];
        player.m_AvatarVisuals = new()
        {
            m_ImageId = Portrait,
            m_FrameId = Frame,
            m_ColorId = Theme,
            m_GalleryId = Profile.AvatarVisuals.GetPremadeGalleryId(FirstEntrance + Chance.Below(Entrances - FirstEntrance, Name, "entrance")),
        };
        player.m_Stats = new()
        {
            m_Jewels = player.m_Jewels.Count(jewel => jewel.IsCompleted()),
            m_JewelCustomizations = player.m_Jewels.Sum(jewel => jewel.GetAmountOfCustomizationsUnlocked()),
            m_FistTimeWins = (level - 1) * (40 + Chance.Below(30, Name, "wins")) / 100,
            m_HelpsMade = CountLives(days, "given"),
            m_HelpsReceived = CountLives(days, "received"),
            m_SocialPoints = level * LikesALevel * (1 + Chance.Below(3, Name, "likes")),
        };
        return player;
    }

    /// <summary>Returns how many lives they have given to teammates, or received from them: one every few days.</summary>
    public int CountLives(double days, string which) => (int)(GetDaysPlayed(days) / (2 + Chance.Below(5, Name, which)));

    /// <summary>Returns how many days they have been playing. Those who had come further when the town began had started earlier.</summary>
    private double GetDaysPlayed(double days) => days + (Way * DaysAPart);

    /// <summary>
    /// Creates their jewels: those of the progression in order, as far as their diamonds last, and one from each other set that they like.
    /// </summary>
    /// <param name="timeOf">Returns when they reached a level.</param>
    private List<JewelData> MakeJewels(int level, ServerDatabase content, Func<double, DateTimeOffset> timeOf)
    {
        var all = (int)((level - 1) * DiamondsALevel);
        var diamonds = all;
        List<JewelData> jewels = [];
        foreach (var def in content.m_JewelSets.SelectMany(set => set.m_JewelDefs).Where(def => def.m_IsProgression))
        {
            var jewel = new JewelData { defId = def.m_Id, instanceId = "0" };
            jewels.Add(jewel);
            foreach (var step in def.m_StepDefs.TakeWhile(step => (diamonds -= step.m_Cost) >= 0)) jewel.steps.Add(step.m_Id);
            if (jewel.steps.Count < def.m_StepDefs.Count) break;
            Finish(jewel, def, timeOf(1 + (all - diamonds) / DiamondsALevel));
        }
        foreach (var set in content.m_JewelSets.Where(set => Sets.Contains(set.m_Id) && set.m_JewelDefs.Exists(def => !def.m_IsProgression)))
        {
            var def = set.m_JewelDefs[Chance.Below(set.m_JewelDefs.Count, Name, $"{set.m_Id}")];
            if (def.m_RequiredLevel > level) continue;
            var jewel = new JewelData { defId = def.m_Id, instanceId = "0", steps = def.m_StepDefs.ConvertAll(step => step.m_Id) };
            Finish(jewel, def, timeOf(def.m_RequiredLevel));
            jewels.Add(jewel);
        }
        return jewels;
    }

    /// <summary>Completes a jewel. About half of its parts get a look that the townsperson has chosen.</summary>
    private void Finish(JewelData jewel, JewelDef def, DateTimeOffset time)
    {
        jewel.completionDate = time;
        jewel.customization = [];
        for (var part = 0; part < def.m_CustomizationOptionDefs.Count; part++)
        {
            var looks = def.m_CustomizationOptionDefs[part].m_Customizations.Count(look => look.m_UnlocksNeeded == 0);
            if (looks == 0 || Chance.Below(2, Name, $"{def.m_Id}", $"{part}") == 0) continue;
            var look = Chance.Below(looks, Name, $"{def.m_Id}", $"{part}", "look");
            jewel.customization[$"{part}"] = new() { equippedIdx = look, unlockedIdx = [look] };
        }
    }
}
