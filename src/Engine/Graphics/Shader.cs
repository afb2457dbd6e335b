using System.Text.RegularExpressions;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>
/// A program for the graphics card, compiled from files in content/shaders. Several fragment files form one shader, in the given order. With an
/// "instanceTransform" in its vertex file, the shader can draw many copies of a mesh at once.
/// </summary>
public sealed partial class Shader : IDisposable
{
    private readonly Raylib_cs.Shader m_Program;
    private readonly Dictionary<string, int> m_Places = [];

    public unsafe Shader(string vertex, params string[] fragments)
    {
        GraphicsLog.Clear();
        m_Program = Raylib.LoadShaderFromMemory(Source([vertex]), Source(fragments));
        if (m_Program.Id == 0 || m_Program.Id == Rlgl.GetShaderIdDefault()) throw Failure(vertex, fragments);

        var copies = Raylib.GetShaderLocationAttrib(m_Program, "instanceTransform");
        if (copies >= 0) m_Program.Locs[(int)ShaderLocationIndex.MatrixModel] = copies;
    }

    internal Raylib_cs.Shader Program => m_Program;

    /// <summary>The material, and its version, whose settings the shader already has.</summary>
    internal (Material? Material, int Version) Applied { get; set; }

    /// <summary>The position of the viewer in the 3D pass that is being drawn. Every shader can read it as "eye".</summary>
    internal static Vector3 Eye { get; set; }

    /// <summary>Values that every shader can read by name, whatever its material.</summary>
    internal static Dictionary<string, Vector4> Globals { get; } = [];

    public static void SetGlobal(string name, float value) => SetGlobal(name, new Vector4(value, 0, 0, 0));

    public static void SetGlobal(string name, Vector4 value) => Globals[name] = value;

    public void Dispose() => Raylib.UnloadShader(m_Program);

    /// <summary>Returns the location of a property in the shader; negative if the shader does not use it.</summary>
    internal int Find(string property)
    {
        if (!m_Places.TryGetValue(property, out var place)) m_Places[property] = place = Raylib.GetShaderLocation(m_Program, property);
        return place;
    }

    // The #line directives make the compiler report the number of the file, and the line within that file.
    private static string Source(string[] names) =>
        "#version 330\n" + string.Concat(names.Select((name, i) => $"#line 1 {i}\n{ContentFiles.ReadText($"shaders/{name}.glsl")}\n"));

    private static SetupException Failure(string vertex, string[] fragments)
    {
        var isVertex = GraphicsLog.Recent.Any(line => line.Contains("vertex", StringComparison.OrdinalIgnoreCase));
        foreach (var line in GraphicsLog.Recent)
        {
            if (CompilerError().Match(line) is not { Success: true } error) continue;
            var file = int.Parse(error.Groups["file"].Value);
            var name = isVertex ? vertex : fragments[Math.Min(file, fragments.Length - 1)];
            return new($"The shader {PathOf(name)} does not compile: line {error.Groups["line"]}: {error.Groups["what"]}");
        }
        return new($"The shader {PathOf(fragments[^1])} does not link with the other shaders of its program: {GraphicsLog.Summary}");

        static string PathOf(string name) => ContentFiles.Find($"shaders/{name}.glsl");
    }

    // Drivers write "0:12(3): error: what" or "0(12) : error C0000: what".
    [GeneratedRegex(@"(?<file>\d+)(:(?<line>\d+)(\(\d+\))?|\((?<line>\d+)\)) ?: *error[^:]*: *(?<what>[^\n]*)")]
    private static partial Regex CompilerError();
}
