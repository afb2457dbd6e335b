using Starveil.Net;
using Starveil.Ui;
using TeamActivity = Starveil.Net.TeamApi.Team.TeamActivity;

namespace Starveil.Social;

/// <summary>Players and their teams in texts.</summary>
public static class PeopleTexts
{
    private const int MaxTeamMembers = 20;

    private const string Red = "<color=#AE1D20>";
    private const string Grey = "<color=#8C8C8C>";
    private const string Green = "<color=#11AF63>";

    extension(TextFormatter)
    {
        /// <summary>
        /// A player's name in capitals. Players without one get a made-up name. With <paramref name="useNamelessText"/>, the player's own missing name
        /// is replaced by a text that says so.
        /// </summary>
        public static string FormatProfileName(Profile? profile, bool useNamelessText) =>
            FormatProfileName(profile?.name, profile?.uId, profile?.isPlayer == true, profile != null && useNamelessText);

        public static string FormatProfileName(string? name, string? userId, bool isOwnPlayer, bool useNamelessText)
        {
            if (string.IsNullOrEmpty(name))
            {
                name = isOwnPlayer && useNamelessText ? LocalizedTexts.NamelessPlayer : DefaultNameGenerator.Generate(userId);
            }
            return Markup.Escape(name).ToUpperInvariant();
        }

        public static string FormatOwnName(bool useNamelessText) =>
            FormatProfileName(GameUtils.PlayerData.m_Username, GameUtils.PlayerData.id, isOwnPlayer: true, useNamelessText);

        public static string FormatProfileTeam(Profile profile, bool withIcon) => string.IsNullOrEmpty(profile.teamName)
            ? LocalizedTexts.NoTeam.ToUpperInvariant()
            : (withIcon ? "<sprite tint=1 name=font_social>\u202F" : "") + Markup.Escape(profile.teamName).ToUpperInvariant();

        public static string FormatTeamRole(Global.TEAM_ROLE role) => role switch
        {
            Global.TEAM_ROLE.MEMBER => LocalizedTexts.Member,
            Global.TEAM_ROLE.SUB_LEADER => LocalizedTexts.Coleader,
            Global.TEAM_ROLE.LEADER => LocalizedTexts.Leader,
            _ => $"{role}",
        };

        public static string GetTeamTypeName(Global.TEAM_TYPE type) => type switch
        {
            Global.TEAM_TYPE.OPEN => LocalizedTexts.TypeOpen,
            Global.TEAM_TYPE.CLOSED => LocalizedTexts.TypeClosed,
            _ => $"{type}",
        };

        public static string GetTeamActivityName(TeamActivity activity) => activity switch
        {
            TeamActivity.LOW => LocalizedTexts.ActivityLow,
            TeamActivity.MEDIUM => LocalizedTexts.ActivityMedium,
            TeamActivity.HIGH => LocalizedTexts.ActivityHigh,
            _ => $"{activity}",
        };

        /// <summary>How active a team is, in colour. The colour applies up to the end of the label.</summary>
        public static string FormatTeamActivity(TeamActivity activity)
        {
            var color = activity switch { TeamActivity.LOW => Red, TeamActivity.MEDIUM => Grey, TeamActivity.HIGH => Green, _ => "" };
            return TextFormatter.FormatFact(LocalizedTexts.Activity, $"{color}{GetTeamActivityName(activity)}");
        }

        /// <summary>How many members a team has: red if it is full, otherwise green. The green applies up to the end of the label.</summary>
        public static string FormatTeamMembers(TeamApi.Team team)
        {
            var members = $"{team.members.Count}/{MaxTeamMembers}";
            return team.full ? $"{Red}{members}</color>" : $"{Green}{members}";
        }
    }
}
