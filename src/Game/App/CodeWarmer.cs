using System.Reflection;
using System.Runtime.CompilerServices;

namespace Starveil.App;

/// <summary>
/// Compiles the code of levels, live events and the shop in the background. Otherwise the runtime compiles each method when it is first called, and
/// the first booster or season pass of a session would hold up a frame with a hundred of them.
/// </summary>
internal static class CodeWarmer
{
    private static readonly string[] s_Namespaces =
        ["Starveil.LevelPlay", "Starveil.LevelVisuals", "Starveil.Simulation", "Starveil.Engine", "Starveil.Events", "Starveil.Shop"];

    /// <summary>Compiles on a background thread, which does not keep the program from ending.</summary>
    public static void Start() =>
        new Thread(Compile) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = nameof(CodeWarmer) }.Start();

    private static void Compile()
    {
        const BindingFlags Own =
            BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        Assembly[] assemblies = [typeof(CodeWarmer).Assembly, typeof(Simulator).Assembly, typeof(World).Assembly];
        foreach (var type in assemblies.SelectMany(assembly => assembly.GetTypes()))
        {
            if (type.ContainsGenericParameters || !s_Namespaces.Contains(type.Namespace)) continue;
            foreach (var method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own & ~BindingFlags.Static)))
            {
                if (method.GetMethodBody() != null && !method.ContainsGenericParameters) RuntimeHelpers.PrepareMethod(method.MethodHandle);
            }
        }
    }
}
