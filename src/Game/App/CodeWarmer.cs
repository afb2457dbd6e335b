using System.Reflection;
using System.Runtime.CompilerServices;

namespace Starveil.App;

/// <summary>
/// Compiles the code of a level, of live events and of the shop beside the loading screen. Otherwise the runtime does so where a method is called
/// for the first time, and the first booster of a session, or the season pass, makes a frame wait for a hundred of them.
/// </summary>
internal static class CodeWarmer
{
    private static readonly string[] s_Namespaces =
        ["Starveil.LevelPlay", "Starveil.LevelVisuals", "Starveil.Simulation", "Starveil.Engine", "Starveil.Events", "Starveil.Shop"];

    /// <summary>Runs on a thread of its own, which does not keep the program from ending.</summary>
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
