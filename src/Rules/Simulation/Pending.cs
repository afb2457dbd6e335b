// Bare names that the board's frame needs until their owners land the real types. Landing one: delete its line here.
#pragma warning disable
namespace Starveil.Simulation
{
    public class Piece { public enum COLOR { } }
    public class Tile : Piece;
    public class Block : Piece;
    public partial class Booster : Piece { public enum BOOSTER_TYPE { } }
    public partial class PowerUp : Piece;
    public class Goal { public bool m_IsCounter, m_Visible; }
    public class EffectBase;
    public partial class Simulator { public class GameConstants { public int m_UpgradedBoosterRequirement; } }
    public partial class Simulator { public class GameplayStats; }
    public partial class Board { public class ReplayData; }
    public partial class Board { public class PossibleMatchData; }
    public partial class Board { public class BoardUpdateEvent; }
    public partial class Board { public class QueueListPool<T>; }
    public partial class Board { public class BlockEvents; }
    public partial class Board { public struct TileWeight; }
}
