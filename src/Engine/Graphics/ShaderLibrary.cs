/*
 * Joins shader files into one vertex and one fragment source and has raylib compile them. Values
 * are then set by name: each call looks up the location again and uploads at once, so nothing is
 * remembered between calls.
 */
using System.Numerics;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>Builds shaders from the files of content/shaders. Several fragment files form one shader, in the order given.</summary>
public static class ShaderLibrary
{
    /// <summary>
    /// Starts from the program's own folder, so the working directory does not matter.
    /// </summary>
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "content", "shaders");

    public static Shader Load(string vertex, params string[] fragments)
    {
        // GLSL wants the version once, at the very top, so it is added here and the files must not
        // contain it.
        var shader = Raylib.LoadShaderFromMemory("#version 330\n" + Read(vertex), "#version 330\n" + string.Concat(fragments.Select(Read)));
        // When compiling fails, raylib hands back its default shader, which is how the failure is
        // noticed.
        return shader.Id != Rlgl.GetShaderIdDefault() ? shader
            : throw new InvalidOperationException($"The shader of {vertex} and {string.Join(", ", fragments)} does not compile.");
    }

    /// <summary>For drawing many copies of a mesh in one call; the vertex file takes each one's place as "instanceTransform".</summary>
    public static unsafe Shader LoadInstanced(string vertex, params string[] fragments)
    {
        var shader = Load(vertex, fragments);
        // DrawMeshInstanced takes the location for the copies' matrices from this entry.
        shader.Locs[(int)ShaderLocationIndex.MatrixModel] = Raylib.GetShaderLocationAttrib(shader, "instanceTransform");
        return shader;
    }

    public static void Set(Shader shader, string name, float value) =>
        Raylib.SetShaderValue(shader, Raylib.GetShaderLocation(shader, name), value, ShaderUniformDataType.Float);

    public static void Set(Shader shader, string name, int value) =>
        Raylib.SetShaderValue(shader, Raylib.GetShaderLocation(shader, name), value, ShaderUniformDataType.Int);

    public static void Set(Shader shader, string name, Vector3 value) =>
        Raylib.SetShaderValue(shader, Raylib.GetShaderLocation(shader, name), value, ShaderUniformDataType.Vec3);

    /// <summary>
    /// The length counts vectors, not floats.
    /// </summary>
    public static void Set(Shader shader, string name, Vector4[] values) =>
        Raylib.SetShaderValueV(shader, Raylib.GetShaderLocation(shader, name), values, ShaderUniformDataType.Vec4, values.Length);

    /// <summary>
    /// The line break keeps a file's last line apart from the next file's first.
    /// </summary>
    private static string Read(string name) => File.ReadAllText(Path.Combine(Folder, name + ".glsl")) + "\n";
}
