using System.Runtime.CompilerServices;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Starveil.Rules;

/// <summary>
/// The JSON form of the player's document, shared by the device's file and the game server. Every member is written,
/// null and zero included, enumerations as numbers. On reading, a key that is absent means zero or null, not what a
/// constructor would choose.
/// </summary>
internal static class DocumentFormat
{
    public static JsonSerializerOptions CreateSerializer() => new()
    {
        IncludeFields = true,
        IgnoreReadOnlyFields = true,
        IgnoreReadOnlyProperties = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new GoalTarget() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { ReadExtraWealthAsStored, ReadAbsentAsZero } },
    };

    /// <summary>Sets the field directly when reading, because setting the property would also change the total wealth.</summary>
    private static void ReadExtraWealthAsStored(JsonTypeInfo type)
    {
        if (type.Type == typeof(PlayerData))
        {
            type.Properties.First(property => property.Name == nameof(PlayerData.m_PlayerExtraWealth)).Set =
                (document, wealth) => ((PlayerData)document).m_RealPlayerExtraWealth = (int)wealth!;
        }
    }

    private static void ReadAbsentAsZero(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object || type.Type.IsValueType || type.CreateObject is not { } create) return;

        var members = new List<(Action<object, object?> Set, object? Zero)>();
        foreach (var property in type.Properties)
        {
            property.IsRequired = false;
            if (property.Set is { } set) members.Add((set, ZeroOf(property.PropertyType)));
        }

        type.CreateObject = () =>
        {
            var created = create();
            foreach (var (set, zero) in members) set(created, zero);
            return created;
        };
    }

    private static object? ZeroOf(Type type) =>
        type.IsValueType && Nullable.GetUnderlyingType(type) == null ? RuntimeHelpers.GetUninitializedObject(type) : null;

    /// <summary>Writes the target of a goal, which is a whole piece of the board. Only its kind matters to readers.</summary>
    private sealed class GoalTarget : JsonConverter<Block>
    {
        public override void Write(Utf8JsonWriter writer, Block value, JsonSerializerOptions options)
        {
            writer.WriteStartObject();
            writer.WriteNumber(nameof(Piece.m_ExternalID), value.m_ExternalID);
            writer.WriteEndObject();
        }

        public override Block Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options)
        {
            var pieceId = JsonElement.ParseValue(ref reader).GetProperty(nameof(Piece.m_ExternalID)).GetByte();
            return (Block)new PieceDef { m_PieceType = Piece.TYPE.BLOCK }.GetPiece(pieceId)!;
        }
    }
}
