using System.Text.Json;
using System.Text.Json.Serialization;

namespace Starveil.Backend.Http;

/// <summary>
/// Reads and writes bodies with the game's own serializer. It claims every type, because the framework would otherwise inspect all types of all
/// requests at each start, which took longer than everything else.
/// </summary>
internal sealed class BodyFormat : JsonConverterFactory
{
    public override bool CanConvert(Type typeToConvert) => true;

    public override JsonConverter CreateConverter(Type typeToConvert, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Converter<>).MakeGenericType(typeToConvert))!;

    private sealed class Converter<T> : JsonConverter<T>
    {
        public override T? Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<T>(ref reader, MessageJson.Reading);

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, value, MessageJson.Writing);
    }
}
