using System.Text.Json;
using System.Text.Json.Serialization;

namespace Starveil.Net;

/// <summary>How the game and its server write things down: by the rules' own serializer, so that a document is the same on both sides.</summary>
public static class MessageJson
{
    public static readonly JsonSerializerOptions Writing = GameLogicManager.GetCachedSerializer();

    /// <summary>Others may write names in another case, and enumerations by name.</summary>
    public static readonly JsonSerializerOptions Reading = new(Writing)
    {
        PropertyNameCaseInsensitive = true,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>Reads a text in the form that the server writes; throws when it is something else.</summary>
    public static T FromJson<T>(string text) => JsonSerializer.Deserialize<T>(text, Reading) ?? throw new JsonException("The text says nothing.");

    public static string ToJson<T>(T value) => JsonSerializer.Serialize(value, Writing);
}
