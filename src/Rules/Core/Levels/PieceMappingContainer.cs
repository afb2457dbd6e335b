using System.Text.Json.Serialization;

namespace Starveil.Rules;

/// <summary>What the cell ids of a level's grid stand for: a kind of piece, its break value and its extra properties.</summary>
public sealed class PieceMappingContainer
{
    public List<Level.Pair<int, PieceMapping>> sPM = [];

    /// <summary><see cref="sPM"/> by cell id, in the order the entries were added.</summary>
    [JsonIgnore]
    public OrderedDictionary<int, PieceMapping> PM = [];

    /// <summary>Rebuilds the lookup form from the stored list. Runs once, before anything is looked up.</summary>
    public void Initialize() => throw new NotImplementedException();

    /// <summary>Appends every entry of the lookup form to the stored list.</summary>
    public void Serialize() => throw new NotImplementedException();

    public bool AlreadyHasElement(int id, PieceMapping element) => throw new NotImplementedException();

    public sealed class PieceMapping
    {
        /// <summary>The piece's id in the catalogue of pieces.</summary>
        public int edId;

        /// <summary>The break value of a block.</summary>
        public int bVal;

        /// <summary><see cref="extrPropList"/> by key; null when there are none.</summary>
        [JsonIgnore]
        public Dictionary<string, string>? extrProp;

        public List<Level.Pair<string, string>>? extrPropList;
    }
}
