/*
 * Adds a DebugPanel to the object that DebugManager.Start is given.
 */
namespace Starveil.DevTools;

public static partial class DebugManager
{
    static partial void AddPanel(SceneObject owner) => owner.AddComponent(new DebugPanel());
}
