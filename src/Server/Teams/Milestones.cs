/*
 * Works out what a player has achieved and announces the new achievements in their team's chat. Of
 * derives the whole set from the player's current state, and Tell derives it again and subtracts
 * the set it is given. A caller must therefore call Of before it changes the player, and Tell
 * afterwards.
 */
using static Starveil.Net.TeamApi.TeamEvent;
using Team = Starveil.Rules.Global.TEAM_NOTIFICATION;

namespace Starveil.Backend.Teams;

/// <summary>Achievements of a player that their team is told about.</summary>
internal static class Milestones
{
    /// <summary>
    /// These texts serve several marks, so only the number beside them tells 250,000 from 500,000.
    /// </summary>
    private const string AnyWealth = "NOTIFICATIONS/TEAM/TID_WEALTH_REACHED", AnyLevel = "NOTIFICATIONS/TEAM/TID_LEVEL_REACHED";
    private const int LevelsBetween = 100;

    private static readonly (int Wealth, string Text)[] Wealth =
    [
        (10_000, Team.REACH_10K_WEALTH), (50_000, Team.REACH_50K_WEALTH), (100_000, Team.REACH_100K_WEALTH),
        (250_000, AnyWealth), (500_000, AnyWealth), (1_000_000, AnyWealth), (2_500_000, AnyWealth), (5_000_000, AnyWealth),
    ];
    private static readonly (int Value, string Text)[] JewelValue =
        [(100_000, Team.REACH_JEWEL_VALUE_100K), (250_000, Team.REACH_JEWEL_VALUE_250K), (500_000, Team.REACH_JEWEL_VALUE_500K)];
    private static readonly (int Looks, string Text)[] Looks =
        [(100, Team.UNLOCK_JEWEL_CUSTOMIZATION_100), (500, Team.UNLOCK_JEWEL_CUSTOMIZATION_500), (1000, Team.UNLOCK_JEWEL_CUSTOMIZATION_1000)];

    /// <summary>Returns everything that the player has achieved so far: the text for the team, and the number in it.</summary>
    public static HashSet<(string Text, int Number)> Of(GameLogicManager rules)
    {
        var player = rules.m_PlayerData!;
        // Max throws on an empty sequence of numbers, so a player without jewels gets a single 0.
        var best = player.m_Jewels.Select(ValueOf).DefaultIfEmpty().Max();
        // Level 250 gives 250 / 100 = 2, hence entries for 100 and 200. Below level 100 the range
        // is empty.
        HashSet<(string, int)> reached =
        [
            .. Passed(Wealth, player.m_RealCollectionValue), .. Passed(JewelValue, best), .. Passed(Looks, player.m_Stats.m_JewelCustomizations),
            .. Enumerable.Range(1, player.m_Level / LevelsBetween).Select(hundred => (AnyLevel, hundred * LevelsBetween)),
            .. GameContent.Definitions.m_JewelSets.Where(IsFinished).Select(set => (Team.COMPLETE_SET(set.m_Id), 0)),
        ];
        if (player.HasOpenGallery()) reached.Add((Team.NEW_GALLERY, 0));
        return reached;

        int ValueOf(JewelData jewel) => rules.GetJewelDef(jewel.defId) is { } def ? GameLogicManager.GetJewelCurrentValue(def, jewel) : 0;

        bool IsFinished(JewelSetDef set)
        {
            var finished = rules.GetOwnedJewelsFromSet(set.m_Id, onlyCompleted: true).Select(jewel => jewel.defId).Distinct();
            // A set that defines no jewels would otherwise count as finished, since 0 equals 0.
            // Duplicates of a jewel count once.
            return set.m_JewelDefs.Count > 0 && finished.Count() == set.m_JewelDefs.Count;
        }
    }

    /// <summary>Tells the player's team about everything that the player has achieved since <paramref name="before"/>.</summary>
    public static async Task Tell(PlayerChange change, HashSet<(string Text, int Number)> before)
    {
        List<(string Text, int Number)> news = [.. Of(change.Rules).Except(before)];
        // BeginOwn would throw for a player without a team and so fail the change that earned the
        // achievement. Here there is just nothing to tell.
        if (news.Count == 0 || change.IsBanned || await change.Work.FindTeamOf(change.PlayerId) == null) return;
        var team = await TeamChange.BeginOwn(change);
        foreach (var (text, number) in news) await team.Say(TeamEventType.NOTIFICATION_ACHIEVEMENT, change.PlayerId, text, number);
        team.SignalChange(TeamNotification.TeamNotificationChange.TEAM_MESSAGE);
    }

    /// <summary>
    /// Returns the mark and not the value reached, so an entry stays equal while the value grows
    /// and Except can cancel it. Wealth rising from 40,000 to 120,000 leaves 50,000 and 100,000 as
    /// news.
    /// </summary>
    private static IEnumerable<(string, int)> Passed((int Mark, string Text)[] marks, int reached) =>
        marks.Where(mark => mark.Mark <= reached).Select(mark => (mark.Text, mark.Mark));
}
