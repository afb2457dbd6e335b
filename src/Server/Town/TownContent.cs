/*
 * Reads the town's people, teams and chat lines from text files when the class is first used, and
 * keeps them in memory for all callers. People are read first, since teams refer to them by name,
 * and the file of teams also fills the table of languages. A mistake in the content throws during
 * static initialisation, after which the class can't be used until the process restarts. The lists
 * are shared, so callers must not change them.
 */
using Role = Starveil.Rules.Global.TEAM_ROLE;

namespace Starveil.Backend.Town;

/// <summary>The townspeople, their teams and what they say, from content/world.</summary>
internal static class TownContent
{
    /// <summary>
    /// Field initialisers run from top to bottom and before the static constructor, so this must
    /// stay above Lines, which reads from it.
    /// </summary>
    private static readonly string Folder = Path.Combine(GameContent.Folder, "world");
    private static readonly Dictionary<string, Townsperson> ById;
    private static readonly Dictionary<string, string> Languages = [];
    /// <summary>
    /// The key is the name of the file without its extension, which must be the language as
    /// teams.txt writes it: en.txt becomes "en".
    /// </summary>
    private static readonly Dictionary<string, List<TownLine>> Lines = Directory.GetFiles(Path.Combine(Folder, "chat")).ToDictionary(
        path => Path.GetFileNameWithoutExtension(path), path => ContentLine.ReadWhole(path).Select(ReadLine).ToList());

    static TownContent()
    {
        // The order matters: both ById and ReadTeams need People. ToDictionary throws if two
        // people have the same id.
        People = ReadPeople();
        ById = People.ToDictionary(person => person.Id);
        Teams = ReadTeams();
    }

    public static List<Townsperson> People { get; }
    public static List<TownTeam> Teams { get; }

    public static Townsperson? FindPerson(string id) => ById.GetValueOrDefault(id);

    /// <summary>Returns the language that people in a country write to each other; English if the content names none.</summary>
    public static string GetLanguage(string country) => Languages.GetValueOrDefault(country, "en");

    /// <summary>
    /// A language without a file falls back to English, so the chat folder must have a file for
    /// "en".
    /// </summary>
    public static List<TownLine> GetLines(string language) => Lines.GetValueOrDefault(language) ?? Lines["en"];

    private static List<Townsperson> ReadPeople()
    {
        // Clocks hold the hours ahead of UTC by country, and are only needed while reading: each
        // person gets a copy of the value. A clock line must therefore come before the people of
        // its countries.
        var (people, clocks) = (new List<Townsperson>(), new Dictionary<string, double>());
        foreach (var line in ContentLine.ReadWhole(Path.Combine(Folder, "people.txt")))
        {
            if (line.Skip("clock"))
            {
                var ahead = Signed(line);
                while (!line.AtEnd) clocks[line.Word("a country")] = ahead;
                continue;
            }
            line.Expect("person");
            var (name, country, temper) = (line.Word("a name"), line.Word("a country"), Small<Temper>(line, "a temper"));
            if (!clocks.TryGetValue(country, out var clock)) throw line.Error(country, "has no clock");
            var (levels, way, portrait) = (line.Whole("levels a day"), line.Whole("how far they have come"), line.Whole("a portrait"));
            var (frame, theme, hour) = (line.Whole("a frame"), line.Whole("a theme"), line.Number("an hour"));
            List<int> sets = [];
            while (!line.AtEnd) sets.Add(line.Whole("a set"));
            people.Add(new(name, country, temper, levels, way, portrait, frame, theme, clock, hour, sets));
        }
        return people;
    }

    /// <summary>
    /// Takes the minus sign off, reads the rest and negates it: "-5" is read as 5 and returned as
    /// -5.
    /// </summary>
    private static double Signed(ContentLine line)
    {
        var word = line.Word("hours ahead of UTC");
        return word[0] == '-' ? -line.Number(word[1..], word) : line.Number(word, word);
    }

    private static List<TownTeam> ReadTeams()
    {
        // Teams name their members instead of giving ids, so names must be unique too, or
        // ToDictionary throws.
        var (teams, people) = (new List<TownTeam>(), People.ToDictionary(person => person.Name));
        foreach (var line in ContentLine.ReadWhole(Path.Combine(Folder, "teams.txt")))
        {
            var word = line.Word("more");
            if (word == "spoken")
            {
                var language = line.Word("a language");
                while (!line.AtEnd) Languages.Add(line.Word("a country"), language);
                continue;
            }
            if (word == "team")
            {
                teams.Add(new(line.Word("a name"), line.Whole("a banner"), line.Name<Global.TEAM_TYPE>("OPEN or CLOSED"), line.Whole("a level"),
                    line.Word("a language"), line.Word("a country"), line.Word("a description")));
                continue;
            }
            // Any other line gives a role to one or more people, who join the team read last. A
            // team line must therefore come before its members.
            var role = word switch
            {
                "leader" => Role.LEADER,
                "coleader" => Role.SUB_LEADER,
                "member" => Role.MEMBER,
                _ => throw line.Error(word, "is not one of team, leader, coleader, member"),
            };
            while (!line.AtEnd)
            {
                var name = line.Word("a name");
                if (!people.TryGetValue(name, out var person)) throw line.Error(name, "is not in people.txt");
                // The team being read is searched as well, so naming somebody twice in one team is
                // also an error.
                if (teams.Exists(team => team.Members.ContainsKey(person))) throw line.Error(name, "is in a team already");
                teams[^1].Members.Add(person, role);
            }
        }
        return teams;
    }

    private static TownLine ReadLine(ContentLine line) =>
        new(Small<Occasion>(line, "an occasion"), Small<Temper>(line, "a temper"), line.Word("what is said"));

    /// <summary>
    /// The content is written in small letters and the enums in capitals: "warm" is looked up as
    /// WARM. The pattern with var always matches and only serves to name the word within the
    /// expression, so default is never returned.
    /// </summary>
    private static T Small<T>(ContentLine line, string meaning) where T : struct, Enum =>
        line.Word(meaning) is var word ? line.Name<T>(word.ToUpperInvariant(), word) : default;
}

/// <summary>A team of the town.</summary>
/// <param name="Language">The language of its chat.</param>
internal sealed record TownTeam(
    string Name, int Banner, Global.TEAM_TYPE Type, int RequiredLevel, string Language, string Country, string Description)
{
    /// <summary>
    /// Made from the name alone, so a team that is renamed in the content gets another id, and
    /// TownLife treats it as a new team.
    /// </summary>
    public string Id { get; } = Townsperson.IdOf(Name);

    /// <summary>
    /// Filled by ReadTeams after construction. One member must be a LEADER, or DaysBefore throws; a
    /// leader whose Way is 30 gives 60 days.
    /// </summary>
    public Dictionary<Townsperson, Role> Members { get; } = [];

    /// <summary>How many days before the town began the team was founded, which depends on how far its leader had come by then.</summary>
    public int DaysBefore => Members.First(member => member.Value == Role.LEADER).Key.Way * 2;
}

/// <summary>A line that a townsperson can say in the chat.</summary>
/// <param name="Words">The text, with {0} for the level that the townsperson is playing.</param>
internal sealed record TownLine(Occasion Occasion, Temper Temper, string Words);

/// <summary>The temperament of a townsperson.</summary>
internal enum Temper { ANY, CALM, STEADY, WARM, MERRY, EAGER }

/// <summary>The occasion for a line in the chat.</summary>
internal enum Occasion { MORNING, WON, EVENING, LOST, JEWEL, ANYTHING, WEEKEND, CONTEST, SEASON, THANKS, WELCOME }
