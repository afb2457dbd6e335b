using System.Text.Json;
using System.Text.Json.Serialization;

namespace Starveil.Backend.Http;

/// <summary>
/// Lets bodies be read as the game reads replies. What the framework knows of a type stays that little: at each start it looks at everything that
/// any request sends or answers, which took longer than all the rest.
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
