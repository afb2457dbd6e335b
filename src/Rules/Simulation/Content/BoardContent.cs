/*
 * Turns the designers' JSON into piece definitions and game constants. Each element is first
 * merged with the chain of kinds it names; its plain settings are then deserialized, while
 * behaviours are parsed from a small text notation and generator settings are read separately. The
 * helpers signal a bad value with ordinary exceptions, which ReadElements wraps so that the
 * message carries the line, identifier and name. No state is kept between calls.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Starveil.Simulation;

/// <summary>
/// Reads the designers' definitions for the board: the elements (content/board/elements.json) and the constants (constants.json). Throws if a value
/// would cause problems during a game, and names the element or constant.
/// </summary>
public static class BoardContent
{
    private const string ElementsFile = "elements.json";
    private const string Kinds = "Kinds";
    private const string Elements = "Elements";
    private const string Like = "Like";
    private const string Name = "Name";
    private const string Behaviours = "Behaviours";
    private const string Makes = "Makes";

    /// <summary>
    /// A name written twice in one object is refused, so that neither value silently replaces the
    /// other.
    /// </summary>
    private static readonly JsonDocumentOptions Reading = new()
    {
        CommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        AllowDuplicateProperties = false,
    };

    /// <summary>The definitions of all elements by their identifier.</summary>
    public static SortedDictionary<byte, PieceDef> ReadElements(string json)
    {
        var root = Read(ElementsFile, () => JsonNode.Parse(json, documentOptions: Reading));
        var (kinds, elements) = (FindPart(root, Kinds), new SortedDictionary<byte, PieceDef>());
        foreach (var (id, element) in FindPart(root, Elements))
        {
            try
            {
                // Identifiers must fit a byte: "256" overflows and "x" has a bad format. A value
                // of the wrong JSON type gives an InvalidOperationException, and the catch below
                // reports these alike.
                elements.Add(byte.Parse(id), ReadElement(Merge(element!.AsObject(), kinds)));
            }
            catch (Exception error) when (error is JsonException or FormatException or OverflowException or InvalidOperationException)
            {
                var line = 1 + json.AsSpan(0, Regex.Match(json, $"\"{Regex.Escape(id)}\"\\s*:").Index).Count('\n');
                throw new ContentException($"{ElementsFile}, line {line}: board element {id} ({(element as JsonObject)?[Name]}): {Describe(error)}");
            }
        }
        return elements;
    }

    public static Simulator.GameConstants ReadConstants(string json)
    {
        var constants = Read("constants.json", () => JsonSerializer.Deserialize<Simulator.GameConstants>(json, ContentFormat.Json))!;
        // This runs before the check, which therefore judges the constants as Initialize leaves
        // them.
        constants.Initialize();
        constants.Check();
        return constants;
    }

    /// <summary>Reads JSON, and reports mistakes with file and line.</summary>
    private static T Read<T>(string file, Func<T> read)
    {
        try
        {
            return read();
        }
        catch (JsonException mistake)
        {
            // Duplicate names come without a line.
            throw new ContentException($"{file}{(mistake.LineNumber is { } line ? $", line {line + 1}" : "")}: {Describe(mistake)}");
        }
    }

    /// <summary>Returns what is wrong, without the position that the parser adds, which counts lines from 0.</summary>
    private static string Describe(Exception mistake)
    {
        // The path "$.Name" puts "Name: " before the message; exceptions of other types have no
        // path and show the message alone.
        var setting = (mistake as JsonException)?.Path?.TrimStart('$', '.');
        return (string.IsNullOrEmpty(setting) ? "" : setting + ": ") + Regex.Replace(mistake.Message, @" (Path: .*|LineNumber: .*)$", "");
    }

    private static JsonObject FindPart(JsonNode? root, string name) =>
        (root as JsonObject)?[name] as JsonObject ?? throw new ContentException($"{ElementsFile}: the part \"{name}\": {{ ... }} is missing.");

    /// <summary>Returns an element together with everything that it inherits from its kind and that kind's own kind.</summary>
    private static JsonObject Merge(JsonObject element, JsonObject kinds)
    {
        var merged = new JsonObject();
        // The kind comes first, so that the element's own settings overwrite it below. If the kind
        // sets a to 1 and b to 2, an element that sets only b to 5 ends with a as 1 and b as 5.
        if (element[Like]?.GetValue<string>() is { } like)
            merged = Merge(kinds[like]?.AsObject() ?? throw new FormatException($"there is no kind \"{like}\"."), kinds);
        foreach (var (setting, value) in element)
        {
            // A nested object or array replaces the inherited one whole. The clone is needed
            // because a JSON node can have only one parent, and a kind may serve several elements.
            if (setting != Like) merged[setting] = value?.DeepClone();
        }
        return merged;
    }

    private static PieceDef ReadElement(JsonObject element)
    {
        var (behaviours, makes) = (element[Behaviours], element[Makes]);
        var settings = element.DeepClone().AsObject();
        settings.Remove(Behaviours);
        settings.Remove(Makes);
        var def = settings.Deserialize<PieceDef>(ContentFormat.Json)!;
        // An explicit null counts as absent, so an element can drop the behaviours of its kind; an
        // empty list still sets m_EventTriggers.
        if (behaviours != null)
        {
            def.m_EventTriggers = true;
            def.m_BlockEvents = [.. behaviours.AsArray().Select(text => ReadBehaviour(text!.GetValue<string>()))];
        }
        if (makes != null)
        {
            def.m_IsGenerator = true;
            def.m_GenerationSpecs = makes.Deserialize<Piece.GenerationSpecs>(ContentFormat.Json)!;
        }
        return def;
    }

    /// <summary>Reads "trigger: condition +delay -> action, action; condition -> action".</summary>
    private static Board.BlockEvents.BlockBoardEvent ReadBehaviour(string text)
    {
        // "T: A +3 -> X, Y; B -> Z" gives trigger T with two conditions: A with delay 3 and
        // actions X and Y, and B with delay 0 and action Z. A second colon is an error.
        if (text.Split(':') is not [var trigger, var conditions])
        {
            throw new FormatException($"the behaviour \"{text}\" must read \"trigger: condition -> action\".");
        }
        return new()
        {
            m_EventTrigger = ReadName<Board.BlockEvents.EVENT_TRIGGER>(trigger),
            m_EventConditions = [.. conditions.Split(';').Select(ReadCondition)],
        };
    }

    private static Board.BlockEvents.BlockBoardEvent.EventConditionalBlock ReadCondition(string text)
    {
        if (text.Split("->") is not [var condition, var actions])
        {
            throw new FormatException($"the condition \"{text.Trim()}\" must read \"condition -> action\".");
        }
        var delay = condition.Split('+');
        return new()
        {
            m_EventCondition = ReadName<Board.BlockEvents.EVENT_CONDITION>(delay[0]),
            m_EventActionsDelay = delay.Length > 1 ? short.Parse(delay[1]) : (short)0,
            m_EventActions = [.. actions.Split(',').Select(ReadName<Board.BlockEvents.EVENT_ACTION>)],
        };
    }

    /// <summary>
    /// Case matters, and an empty name fails, so a trailing comma after the actions is an error.
    /// </summary>
    private static T ReadName<T>(string text) where T : struct, Enum =>
        Enum.TryParse<T>(text.Trim(), out var value) ? value : throw new FormatException($"there is no {typeof(T).Name} \"{text.Trim()}\".");
}
