using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starveil.Simulation;

/// <summary>
/// Reads the designers' definitions for the board: the elements (content/board/elements.json) and the constants (constants.json). Throws if a value
/// would cause problems during a game, and names the element or constant.
/// </summary>
public static class BoardContent
{
    private const string Kinds = "Kinds";
    private const string Elements = "Elements";
    private const string Like = "Like";
    private const string Name = "Name";
    private const string Behaviours = "Behaviours";
    private const string Makes = "Makes";

    private static readonly JsonDocumentOptions Reading = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>The definitions of all elements by their identifier.</summary>
    public static SortedDictionary<byte, PieceDef> ReadElements(string json)
    {
        var root = JsonNode.Parse(json, documentOptions: Reading)!.AsObject();
        var kinds = root[Kinds]!.AsObject();
        var elements = new SortedDictionary<byte, PieceDef>();
        foreach (var (id, element) in root[Elements]!.AsObject())
        {
            var merged = Merge(element!.AsObject(), kinds, id);
            try
            {
                elements.Add(byte.Parse(id), ReadElement(merged));
            }
            catch (Exception error) when (error is JsonException or FormatException)
            {
                throw new ContentException($"Board element {id} ({merged[Name]})", "settings", error.Message.TrimEnd('.'));
            }
        }
        return elements;
    }

    public static Simulator.GameConstants ReadConstants(string json)
    {
        var constants = JsonSerializer.Deserialize<Simulator.GameConstants>(json, ContentFormat.Json)!;
        constants.Initialize();
        constants.Check();
        return constants;
    }

    /// <summary>Returns an element together with everything that it inherits from its kind and that kind's own kind.</summary>
    private static JsonObject Merge(JsonObject element, JsonObject kinds, string id)
    {
        var merged = new JsonObject();
        if (element[Like]?.GetValue<string>() is { } like)
        {
            var kind = kinds[like] ?? throw new ContentException($"Board element {id}", Like, $"there is no kind \"{like}\"");
            merged = Merge(kind.AsObject(), kinds, id);
        }
        foreach (var (setting, value) in element)
        {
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
        if (text.Split(':') is not [var trigger, var conditions])
        {
            throw new FormatException($"the behaviour \"{text}\" must read \"trigger: condition -> action\"");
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
            throw new FormatException($"the condition \"{text.Trim()}\" must read \"condition -> action\"");
        }
        var delay = condition.Split('+');
        return new()
        {
            m_EventCondition = ReadName<Board.BlockEvents.EVENT_CONDITION>(delay[0]),
            m_EventActionsDelay = delay.Length > 1 ? short.Parse(delay[1]) : (short)0,
            m_EventActions = [.. actions.Split(',').Select(ReadName<Board.BlockEvents.EVENT_ACTION>)],
        };
    }

    private static T ReadName<T>(string text) where T : struct, Enum =>
        Enum.TryParse<T>(text.Trim(), out var value) ? value : throw new FormatException($"there is no {typeof(T).Name} \"{text.Trim()}\"");
}
