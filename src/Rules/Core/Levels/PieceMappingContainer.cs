using System.Text.Json.Serialization;

namespace Starveil.Rules;

/// <summary>What the cell ids of a level's grid stand for: a kind of piece, its break value and its extra properties.</summary>
public sealed class PieceMappingContainer
{
    public List<Level.Pair<int, PieceMapping>> sPM = [];

    /// <summary><see cref="sPM"/> by cell id, in the order the entries were added.</summary>
    [JsonIgnore]
    public OrderedDictionary<int, PieceMapping> PM = [];

    /// <summary>Rebuilds the lookup form from the stored list, before anything is looked up. Doing it again changes nothing.</summary>
    public void Initialize() => Rebuild(PM, sPM);

    /// <summary>Appends every entry of the lookup form to the stored list.</summary>
    public void Serialize()
    {
        foreach (var (id, mapping) in PM) sPM.Add(new(id, mapping));
    }

    public bool AlreadyHasElement(int id, PieceMapping element) => sPM.Exists(entry => entry.f == id && entry.s == element);

    /// <summary>
    /// Adds stored entries to a lookup table. For each id, the first entry and the first value of each property are kept; later entries only add
    /// missing properties.
    /// </summary>
    internal static void Rebuild(OrderedDictionary<int, PieceMapping> target, List<Level.Pair<int, PieceMapping>> entries)
    {
        foreach (var pair in entries)
        {
            var entry = pair.s;
            if (entry.extrPropList is not { Count: > 0 } properties)
            {
                target.TryAdd(pair.f, entry);
                continue;
            }

            entry.extrProp = [];
            foreach (var property in properties) entry.extrProp.TryAdd(property.f, property.s);
            if (!target.TryAdd(pair.f, entry)) target[pair.f].AddProperties(entry.extrProp);
        }
    }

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

        internal void AddProperties(Dictionary<string, string> properties)
        {
            extrProp ??= properties;
            foreach (var (key, value) in properties) extrProp.TryAdd(key, value);
        }

        public static bool operator ==(PieceMapping? a, PieceMapping? b) => a is null ? b is null : a.Equals(b);
        public static bool operator !=(PieceMapping? a, PieceMapping? b) => !(a == b);

        /// <summary>Whether both stand for the same piece. The order of the properties does not matter, nor do repeats.</summary>
        public override bool Equals(object? obj)
        {
            if (obj is not PieceMapping other || edId != other.edId || bVal != other.bVal || extrProp == null != (other.extrProp == null))
            {
                return false;
            }
            return extrPropList == null || extrPropList.ToHashSet().SetEquals(other.extrPropList ?? []);
        }

        public override int GetHashCode() => HashCode.Combine(edId, bVal);
    }
}
