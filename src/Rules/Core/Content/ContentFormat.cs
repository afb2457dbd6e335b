using System.Text.Json;
using System.Text.Json.Serialization;

namespace Starveil.Rules;

/// <summary>
/// The JSON format of the board and the levels. Members have the names of the definitions' fields, and those that are left out keep their defaults.
/// Enumerations are written by name, pairs as [first, second]. Comments and trailing commas are allowed, unknown members are not.
/// </summary>
public static class ContentFormat
{
    public static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        AllowDuplicateProperties = false,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters =
        {
            new JsonStringEnumConverter(namingPolicy: null, allowIntegerValues: false),
            new Pairs(),
        },
    };

    private sealed class Pairs : JsonConverterFactory
    {
        public override bool CanConvert(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Level.Pair<,>);

        public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
            (JsonConverter)Activator.CreateInstance(typeof(Pair<,>).MakeGenericType(type.GetGenericArguments()))!;
    }

    private sealed class Pair<T1, T2> : JsonConverter<Level.Pair<T1, T2>>
    {
        public override Level.Pair<T1, T2> Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            if (reader.TokenType != JsonTokenType.StartArray) throw new JsonException("a pair is written [first, second]");

            reader.Read();
            var first = JsonSerializer.Deserialize<T1>(ref reader, options)!;
            reader.Read();
            var second = JsonSerializer.Deserialize<T2>(ref reader, options)!;
            reader.Read();
            return reader.TokenType == JsonTokenType.EndArray ? new(first, second) : throw new JsonException("a pair has two members");
        }

        public override void Write(Utf8JsonWriter writer, Level.Pair<T1, T2> value, JsonSerializerOptions options) =>
            throw new NotSupportedException();
    }
}
