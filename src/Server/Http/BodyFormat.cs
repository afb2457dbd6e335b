using System.Text.Json;
using System.Text.Json.Serialization;

namespace Starveil.Backend.Http;

/// <summary>
/// Reads and writes bodies with the game's own serializer. It claims every type, because the framework would otherwise inspect all types of all
/// requests at each start, which took longer than everything else.
/// </summary>
internal sealed class BodyFormat : JsonConverterFactory
{
    /// <summary>
    /// The number of objects and lists that any text may contain, and the bytes that there must be for each one beyond that. Genuine journals have
    /// more.
    /// </summary>
    private const int AnyObjects = 20_000, BytesOfObject = 32;

    /// <summary>
    /// Throws if a text consists of little but empty objects and lists, which would take up to a hundred times its length in memory.
    /// </summary>
    /// <param name="reader">A copy, which may be read to its end.</param>
    public static void RefuseHollow(Utf8JsonReader reader)
    {
        var (objects, start) = (0L, reader.BytesConsumed);
        while (reader.Read())
            if (reader.TokenType is JsonTokenType.StartObject or JsonTokenType.StartArray) objects++;
        if (objects > AnyObjects && objects * BytesOfObject > reader.BytesConsumed - start) throw new JsonException("The text is hollow.");
    }

    public override bool CanConvert(Type typeToConvert) => true;

    public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(typeToConvert))!;

    private sealed class Converter<T> : JsonConverter<T>
    {
        public override T? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            RefuseHollow(reader);
            return JsonSerializer.Deserialize<T>(ref reader, MessageJson.Reading);
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, value, MessageJson.Writing);
    }
}
