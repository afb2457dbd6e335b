// Bare names that the live events and profiles need until their owner lands the real types. Landing one: delete its line here.
#pragma warning disable
namespace Starveil.Rules
{
    public partial class PlayerData { public class PendingServerEvents; }
    public partial class PlayerData { public class Stats; }
    public partial class PlayerData { public class VisualElement { public enum VisualType { } } }
}
