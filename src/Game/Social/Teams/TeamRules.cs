using System.Text.RegularExpressions;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>What teams may be called and say of themselves. The text tells why not; null when it may be so.</summary>
public static partial class TeamRules
{
    private const int ShortestName = 3, LongestName = 15, LongestDescription = 80;

    extension(TeamApi)
    {
        public static string? ValidateTeamName(string? name) => name switch
        {
            null or "" => LocalizedTexts.NameEmpty,
            { Length: < ShortestName } => LocalizedTexts.NameShort,
            { Length: > LongestName } => LocalizedTexts.NameLong,
            _ => Name().IsMatch(name) ? null : LocalizedTexts.InvalidCharactersName,
        };

        public static string? ValidateTeamDescription(string? description) => description switch
        {
            null or "" => null,
            { Length: > LongestDescription } => LocalizedTexts.DescriptionLong,
            _ => Description().IsMatch(description) ? null : LocalizedTexts.InvalidCharactersDesc,
        };
    }

    [GeneratedRegex(@"^[A-Za-z0-9 ]*\z")]
    private static partial Regex Name();

    [GeneratedRegex(@"^[A-Za-z0-9 .,:;\uFFFD?!]*\z")]
    private static partial Regex Description();
}
