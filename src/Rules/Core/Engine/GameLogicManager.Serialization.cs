using System.Text.Json;

namespace Starveil.Rules;

public sealed partial class GameLogicManager
{
    /// <summary>The form in which documents, journals and replay records are written and read.</summary>
    public static JsonSerializerOptions GetCachedSerializer() => throw new NotImplementedException();

    public string Serialize<T>(T obj) => throw new NotImplementedException();

    /// <summary>Shuffles a list with the board's generator. The number and the order of the draws are a contract with the server.</summary>
    public static void Shuffle<T>(List<T> list, Board.VelkRandom rng) => throw new NotImplementedException();
}
