using System.Text.Json.Serialization;

namespace Starveil.Rules;

/// <summary>
/// The authored description of one board: its grid of cell ids, goals, moves and refill. The field names are short
/// because the game carries hundreds of levels.
/// </summary>
public sealed partial class Level
{
    /// <summary>The grid; a cell that no entry names holds 0.</summary>
    public List<Element3D<int>> sBIDs = [];

    /// <summary>The greatest number of a goal piece on the board at once, by its editor id.</summary>
    public List<Pair<int, int>> sMGIS = [];

    /// <summary>The level's own piece mapping, which takes precedence over the shared one.</summary>
    public List<Pair<int, PieceMappingContainer.PieceMapping>> sPM = [];

    /// <summary><see cref="sPM"/> by cell id.</summary>
    [JsonIgnore]
    public OrderedDictionary<int, PieceMappingContainer.PieceMapping> PM = [];

    /// <summary>The cell ids by column, row and layer.</summary>
    [JsonIgnore]
    public int[,,] BIDs = new int[0, 0, 0];

    /// <summary><see cref="sMGIS"/> by editor id.</summary>
    [JsonIgnore]
    public Dictionary<int, int> MGIS = [];

    /// <summary>The editor ids of every piece the level needs.</summary>
    public List<int> PreIDs = [];

    /// <summary>The level number.</summary>
    public int LvlIdx;

    /// <summary>Columns.</summary>
    public int w = 1;

    /// <summary>Rows.</summary>
    public int h = 1;

    /// <summary>Layers: 0 is the floor, the pieces stand on 1 and up.</summary>
    public int l = 1;

    /// <summary>Moves.</summary>
    public int m;

    public DIFFICULTY d = DIFFICULTY.NORMAL;

    /// <summary>The goals; one with id 0 is an empty slot.</summary>
    public Goal[] g = [];

    /// <summary>Refill: a drop is a blocker when a draw from 0 to 99 is at least this value. 100 never drops blockers.</summary>
    public int SvsBRate = 100;

    /// <summary>Refill: a drop is a goal piece when a draw from 0 to 99 is above this value. 100 never drops goal pieces.</summary>
    public int BvsGRate = 100;

    /// <summary>The standard pieces that may drop.</summary>
    public DropableRate[] StdDrops = [];

    /// <summary>The blockers that may drop.</summary>
    public DropableRate[] BlkDrops = [];

    /// <summary>The columns with drops of their own.</summary>
    public List<CustomColumnDrops> CustDrops = [];

    /// <summary>The layers whose pieces fall and are refilled.</summary>
    public List<int> RefL = [];

    /// <summary>A bonus level, played for coins.</summary>
    public bool isB;

    /// <summary>The power-ups that may not be used.</summary>
    public PowerUp.POWERUP_TYPE[] BlPUps = [];

    /// <summary>The pre-level boosters that may not be used.</summary>
    public Booster.BOOSTER_TYPE_GENERIC[] BlPreB = [];

    /// <summary>How hard a level is meant to be.</summary>
    public enum DIFFICULTY
    {
        UNDEFINED = 0, NORMAL = 1, DIFFICULT = 2, SUPER_DIFFICULT = 3,
    }

    /// <summary>A goal: a piece and how many of it are needed.</summary>
    public sealed class Goal
    {
        public int ID;
        public int amount;

        /// <summary>The piece's weight among the goal pieces that drop.</summary>
        public int rate;
    }

    /// <summary>A piece that may drop, with its weight.</summary>
    public sealed class DropableRate
    {
        public int ID;
        public int rt;

        /// <summary>The break value of a dropped blocker.</summary>
        public int bV;
    }

    /// <summary>The drops of some columns: editor ids, weights and break values, read in parallel.</summary>
    public sealed class CustomColumnDrops
    {
        public List<int> col = [];
        public List<int> ids = [];
        public List<int> rt = [];
        public List<int> bV = [];
    }

    /// <summary>An entry of a stored grid.</summary>
    public struct Element3D<T>(int x, int y, int z, T v)
    {
        public int x = x;
        public int y = y;
        public int z = z;
        public T v = v;
    }

    /// <summary>An entry of a stored map.</summary>
    public struct Pair<T1, T2>(T1 first, T2 second)
    {
        public T1 f = first;
        public T2 s = second;
    }
}
