using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>Checks the names and descriptions of teams. Returns the reason for a refusal; null if the text is allowed.</summary>
public static class TeamRules
{
    extension(TeamApi)
    {
        public static string? ValidateTeamName(string? name) => name switch
        {
            null or "" => LocalizedTexts.NameEmpty,
            { Length: < TeamWords.SHORTEST_NAME } => LocalizedTexts.NameShort,
            { Length: > TeamWords.LONGEST_NAME } => LocalizedTexts.NameLong,
            _ => TeamWords.HasLettersOfNames(name) ? null : LocalizedTexts.InvalidCharactersName,
        };

        public static string? ValidateTeamDescription(string? description) => description switch
        {
            null or "" => null,
            { Length: > TeamWords.LONGEST_DESCRIPTION } => LocalizedTexts.DescriptionLong,
            _ => TeamWords.HasLettersOfDescriptions(description) ? null : LocalizedTexts.InvalidCharactersDesc,
        };
    }
}
