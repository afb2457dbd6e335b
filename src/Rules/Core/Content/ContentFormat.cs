using System.Text.Json;
using System.Text.Json.Serialization;

namespace Starveil.Rules;

/// <summary>
/// How designers write the game's content in JSON. Members bear the names of the definitions' fields, and one that is left
/// out keeps its default. Kinds go by name, rewards and prices as in <see cref="ItemNotation"/>, pairs as [first, second].
/// Comments and trailing commas are welcome; misspelt members are refused.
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
            new Text<PurchaseDef.Item>(ItemNotation.ReadItem),
            new Text<ShopSource>(ItemNotation.ReadSource),
            new Pairs(),
        },
    };

    /// <summary>A definition that designers write as one short text.</summary>
    private sealed class Text<T>(Func<string, T> read) : JsonConverter<T>
    {
        public override T Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            try
            {
                return read(reader.GetString() ?? "");
            }
            catch (FormatException error)
            {
                throw new JsonException(error.Message);
            }
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();
    }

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
            if (reader.TokenType != JsonTokenType.StartArray)
            {
                throw new JsonException("a pair is written [first, second]");
            }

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
