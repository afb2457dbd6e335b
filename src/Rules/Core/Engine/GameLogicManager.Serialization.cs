using System.Text.Json;

namespace Starveil.Rules;

public sealed partial class GameLogicManager
{
    private static JsonSerializerOptions CachedSerializer { get; } = DocumentFormat.CreateSerializer();

    /// <summary>The form in which documents, journals and replay records are written and read.</summary>
    public static JsonSerializerOptions GetCachedSerializer() => CachedSerializer;

    public string Serialize<T>(T obj) => JsonSerializer.Serialize(obj, GetCachedSerializer());

    /// <summary>Writes and reads an empty document. The first one takes a quarter of a second longer than those that follow.</summary>
    public static void PrepareDocuments() => Copy(new PlayerData());

    private static T Copy<T>(T obj) =>
        JsonSerializer.Deserialize<T>(JsonSerializer.SerializeToUtf8Bytes(obj, GetCachedSerializer()), GetCachedSerializer())!;

    /// <summary>Shuffles a list with the board's generator. The number and the order of the draws are a contract with the server.</summary>
    public static void Shuffle<T>(List<T> list, Board.VelkRandom rng)
    {
        ArgumentNullException.ThrowIfNull(list);
        ArgumentNullException.ThrowIfNull(rng);
        for (var last = list.Count - 1; last > 0; last--)
        {
            var drawn = rng.Next(last + 1);
            (list[last], list[drawn]) = (list[drawn], list[last]);
        }
    }
}
