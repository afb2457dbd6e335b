// Bare names that the board's frame needs until their owners land the real types. Landing one: delete its line here.
#pragma warning disable
namespace Starveil.Simulation
{
    public class EffectBase;
    public partial class Simulator { public class GameConstants { public int m_UpgradedBoosterRequirement; } }
    public partial class Simulator { public class GameplayStats; }
    public partial class Board { public struct TileWeight; }
}
