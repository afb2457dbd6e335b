/*
 * Builds a level from one text file, entirely within the constructor. Read takes the first word of
 * each line as a setting, a row number of the drawing or, failing both, a new symbol for the
 * legend. The drawing resolves symbols through the same legend while rows are read, so a symbol
 * must be defined above the first row that uses it. Only after the last line are the needed pieces
 * and the layer count derived and the cells written into the level.
 */
using PreBooster = Starveil.Simulation.Booster.BOOSTER_TYPE_GENERIC;

namespace Starveil.Rules;

/// <summary>One level as a designer writes it: the settings, such as goals and drops, the legend of the drawing, and the drawing.</summary>
internal sealed class LevelFile
{
    private const int GemWeight = 20;
    /// <summary>
    /// The length to which an ellipsis extends the list of seeds.
    /// </summary>
    private const int NamedSeeds = 25;

    private static readonly PreBooster[] PreBoosters = [PreBooster.DRONE, PreBooster.ROCKET, PreBooster.BOMB, PreBooster.DISCO];

    private readonly IReadOnlyDictionary<byte, PieceDef> m_Elements;
    private readonly LevelLegend m_Legend;
    private readonly LevelDrawing m_Drawing;
    private int m_Fill;

    public LevelFile(IReadOnlyDictionary<byte, PieceDef> elements, string path, int number)
    {
        m_Elements = elements;
        m_Legend = new(elements);
        m_Drawing = new(m_Legend);
        // The level's number is the default, so levels without a "fill" line still get repeatable
        // gems.
        m_Fill = number;
        // The forbidden boosters and power-ups are set before the lines are read, because "forbid"
        // lines append to them.
        Level = new() { LvlIdx = number, RefL = [LevelDrawing.GEM_LAYER] };
        (Level.BlPreB, Level.BlPUps) = ForbiddenAt(number);
        foreach (var line in ContentLine.ReadWhole(path)) Read(line);
        // Needs the finished drawing, legend, goals and drops, so it can't move above the loop.
        Level.PreIDs = GetNeededPieces();
        // Layers count from 0, so a highest layer of 2 gives 3 layers.
        Level.l = Level.PreIDs.Max(id => elements[(byte)id].GetLayer()) + 1;
        m_Drawing.FinishInto(Level, m_Fill, Path.GetFileName(path));
    }

    public Level Level { get; }

    /// <summary>The board's seeds, one for each attempt.</summary>
    public List<int> Seeds { get; } = [];

    /// <summary>Returns the boosters and power-ups that are not available yet when players reach a level.</summary>
    public static (PreBooster[] PreBoosters, PowerUp.POWERUP_TYPE[] PowerUps) ForbiddenAt(int level) =>
        (level < Global.PREBOOSTER_UNLOCK_LEVEL ? PreBoosters : [],
            [.. Global.POWERUP_TUTORIALS.Where(tutorial => tutorial.Key > level).SelectMany(tutorial => tutorial.Value)]);

    private void Read(ContentLine line)
    {
        string word = line.Word("more");
        switch (word)
        {
            case "difficulty":
                Level.d = line.Name<Level.DIFFICULTY>("how hard it is");
                break;
            case "bonus":
                Level.isB = true;
                break;
            case "moves":
                Level.m = line.Whole("a number");
                break;
            case "goal":
                AddGoal(line);
                break;
            case "drops":
                Level.StdDrops = [.. ReadDrops(line).Select(drop => new Level.DropableRate { ID = drop.Id, rt = GemWeight })];
                break;
            case "wanted":
                // The level stores the remainder, not the number written: 30 becomes 69 here,
                // while 30 for "blockers" becomes 70.
                Level.BvsGRate = 99 - line.Whole("a number of 100 drops");
                break;
            case "blockers":
                Level.SvsBRate = 100 - line.Whole("a number of 100 drops");
                Level.BlkDrops = [.. ReadDrops(line).Select(drop => new Level.DropableRate { ID = drop.Id, rt = 1, bV = drop.Value })];
                break;
            case "column":
                AddColumn(line);
                break;
            case "forbid":
                Forbid(line);
                break;
            case "seeds":
                ReadSeeds(line);
                break;
            case "fill":
                m_Fill = line.Whole("a number");
                break;
            // Comes before the legend's case, so a digit can't become a symbol. The word is
            // consumed already and is therefore handed on to be read as the row number.
            case var _ when char.IsAsciiDigit(word[0]):
                m_Drawing.ReadRow(line, line.Whole(word, word));
                break;
            default:
                m_Legend.Read(line, word);
                break;
        }
    }

    private void AddGoal(ContentLine line)
    {
        var (id, amount) = (m_Elements.FindElement(line), line.Whole("how many"));
        var keys = new ContentKeys(line);
        Level.g = [.. Level.g, new() { ID = id, amount = amount, rate = keys.Whole("rate", 0) }];
        // The limit is recorded only if the key is present, so a goal without "most" has no entry
        // rather than one of 0.
        if (keys.Has("most")) Level.sMGIS.Add(new(id, keys.Whole("most", 0)));
        keys.RequireAllKnown("goal");
    }

    private void AddColumn(ContentLine line)
    {
        int column = line.Whole("a column");
        var drops = ReadDrops(line);
        // The three lists run in parallel: the same index gives an element, its weight and its
        // break value.
        Level.CustDrops.Add(new()
        {
            col = [column],
            ids = drops.ConvertAll(drop => drop.Id),
            rt = drops.ConvertAll(_ => 1),
            bV = drops.ConvertAll(drop => drop.Value),
        });
    }

    private void Forbid(ContentLine line)
    {
        while (!line.AtEnd)
        {
            string word = line.Word("");
            // Power-ups are tried first; a word that is none must name a pre-booster.
            if (Enum.GetNames<PowerUp.POWERUP_TYPE>().Contains(word))
            {
                Level.BlPUps = [.. Level.BlPUps, Enum.Parse<PowerUp.POWERUP_TYPE>(word)];
            }
            else
            {
                Level.BlPreB = [.. Level.BlPreB, line.Name<PreBooster>(word, word)];
            }
        }
    }

    /// <summary>Reads the seeds, one for each attempt. After an ellipsis, the last one is used for all further attempts.</summary>
    private void ReadSeeds(ContentLine line)
    {
        while (!line.AtEnd)
        {
            // "7 9 ..." gives 7 once and 9 for the other 24 attempts. With 25 or more seeds the
            // ellipsis adds nothing, and as the first word it is read as a number, since there is
            // no seed to repeat.
            if (Seeds.Count > 0 && line.Skip("...")) Seeds.AddRange(Enumerable.Repeat(Seeds[^1], Math.Max(0, NamedSeeds - Seeds.Count)));
            else Seeds.Add(line.Whole("a number"));
        }
    }

    /// <summary>
    /// Reads elements with their break values, which are optional if they are the full ones. An element that is named twice drops twice as often.
    /// </summary>
    private List<(int Id, int Value)> ReadDrops(ContentLine line)
    {
        var drops = new List<(int, int)>();
        // The body runs before the end of the line is tested, so at least one element is required.
        do
        {
            int id = m_Elements.FindElement(line);
            drops.Add((id, line.NextIsNumber ? line.Whole("a break value") : m_Elements[(byte)id].m_MaxBreakValue));
        }
        while (!line.AtEnd);
        return drops;
    }

    private List<int> GetNeededPieces()
    {
        // Floor, gems and boosters can be needed by any level.
        var needed = new SortedSet<int>(Enumerable.Range(0, Level.COMMON_IDS));
        IEnumerable<int> named =
        [
            .. m_Drawing.Elements, .. m_Legend.Wanted, .. Level.GetGoalIDs(), .. Level.GetDropableStandardIDs(), .. Level.GetDropableBlockersIDs(),
            .. Level.GetCustomDropsIDs(),
        ];
        foreach (int id in named)
        {
            needed.Add(id);
            // A generator's product may appear nowhere in the level's text, so it is added along
            // with the generator.
            if (m_Elements[(byte)id] is { m_IsGenerator: true } generator) needed.Add(generator.m_GenerationSpecs.m_GeneratedPieceId);
        }
        return [.. needed];
    }
}
