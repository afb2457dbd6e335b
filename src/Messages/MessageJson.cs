using System.Text.Json;
using System.Text.Json.Serialization;

namespace Starveil.Net;

/// <summary>JSON as the game and its server exchange it. Both use the serializer of the rules, so a document is the same on both sides.</summary>
public static class MessageJson
{
    public static readonly JsonSerializerOptions Writing = GameLogicManager.GetCachedSerializer();

    /// <summary>Also accepts names in another case and enumerations by name, which other servers may send.</summary>
    public static readonly JsonSerializerOptions Reading = new(Writing)
    {
        PropertyNameCaseInsensitive = true,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>Parses a message or document; throws if the text is something else.</summary>
    public static T FromJson<T>(string text) => JsonSerializer.Deserialize<T>(text, Reading) ?? throw new JsonException("The text is null.");

    public static string ToJson<T>(T value) => JsonSerializer.Serialize(value, Writing);
}
