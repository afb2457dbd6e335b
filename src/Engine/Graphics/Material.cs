/*
 * Keeps named shader settings in main memory and sends them to the graphics card when a mesh is
 * about to be drawn. The setters for them go through Change, which finds or adds the entry and
 * raises the version. Mesh.Draw then calls Apply, which sets the blending, binds the textures and
 * uploads the numbers only if the shader last received another material or version. That record is
 * kept in the Shader, because materials that share one overwrite each other's values there.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>How a surface is blended with what has already been drawn.</summary>
public enum Blending { OPAQUE, ALPHA, PREMULTIPLIED, ADDITIVE }

/// <summary>
/// A shader with settings, which have names. Meshes can share a material. Settings that the shader does not know are ignored, so that the same ones
/// suit several shaders.
/// </summary>
public sealed class Material(Shader shader)
{
    private const int FirstTextureSlot = 4;     // the lower ones belong to the mesh

    private readonly List<Property> m_Properties = [];
    /// <summary>
    /// Raised by each Change, even if the value stays equal. Blending and IsVisible do not need it,
    /// since Apply sets them every time.
    /// </summary>
    private int m_Version;

    private sealed record Property(string Name)
    {
        /// <summary>
        /// Decides which field holds the value: Whole for Int, Texture for Sampler2D, Numbers for
        /// the float types.
        /// </summary>
        public ShaderUniformDataType Type { get; set; }
        public float[] Numbers { get; set; } = [];
        public int Whole { get; set; }
        public uint Texture { get; set; }
        /// <summary>
        /// Tells a matrix from a plain array of 16 floats, as both are stored with the type Float.
        /// </summary>
        public bool IsMatrix { get; set; }
    }

    public Shader Shader { get; } = shader;

    public Blending Blending { get; set; } = Blending.ALPHA;

    /// <summary>If false, the surface itself is invisible but still hides what is behind it.</summary>
    public bool IsVisible { get; set; } = true;

    public Material Set(string name, int value)
    {
        var property = Change(name, ShaderUniformDataType.Int);
        property.Whole = value;
        return this;
    }

    /// <summary>
    /// The span covers the parameter itself, which works because the number is copied before the
    /// call returns.
    /// </summary>
    public Material Set(string name, float value) => Set(name, ShaderUniformDataType.Float, new ReadOnlySpan<float>(in value));

    public Material Set(string name, Vector2 value) => Set(name, ShaderUniformDataType.Vec2, [value.X, value.Y]);

    public Material Set(string name, Vector3 value) => Set(name, ShaderUniformDataType.Vec3, [value.X, value.Y, value.Z]);

    public Material Set(string name, Vector4 value) => Set(name, ShaderUniformDataType.Vec4, [value.X, value.Y, value.Z, value.W]);

    public Material Set(string name, ReadOnlySpan<Vector4> values) =>
        Set(name, ShaderUniformDataType.Vec4, MemoryMarshal.Cast<Vector4, float>(values));

    public Material Set(string name, Matrix4x4 value)
    {
        Set(name, ShaderUniformDataType.Float, MemoryMarshal.Cast<Matrix4x4, float>(new ReadOnlySpan<Matrix4x4>(in value)));
        m_Properties[IndexOf(name)].IsMatrix = true;
        return this;
    }

    /// <summary>
    /// Only the id is kept, so the texture must be set again after a Resize, which can change it.
    /// </summary>
    public Material Set(string name, RenderTexture texture) => SetTexture(name, texture.TextureId);

    internal Material SetTexture(string name, uint texture)
    {
        Change(name, ShaderUniformDataType.Sampler2D).Texture = texture;
        return this;
    }

    internal void Apply()
    {
        // The mask stops the colours but not the depth, so an invisible surface still hides
        // others.
        Rlgl.ColorMask(IsVisible, IsVisible, IsVisible, IsVisible);
        if (Blending == Blending.OPAQUE)
        {
            Rlgl.DisableColorBlend();
        }
        else
        {
            Rlgl.EnableColorBlend();
            Rlgl.SetBlendMode(Blending switch
            {
                Blending.ADDITIVE => BlendMode.Additive,
                Blending.PREMULTIPLIED => BlendMode.AlphaPremultiply,
                _ => BlendMode.Alpha,
            });
        }

        // The eye and the globals change without raising m_Version, so they are uploaded at every
        // call.
        if (Shader.Find("eye") is >= 0 and var eye) Raylib.SetShaderValue(Shader.Program, eye, Shader.Eye, ShaderUniformDataType.Vec3);
        foreach (var (name, value) in Shader.Globals)
            if (Shader.Find(name) is >= 0 and var global) Raylib.SetShaderValue(Shader.Program, global, value, ShaderUniformDataType.Vec4);
        // Only textures that the shader uses take a slot: of three, with the second unknown to it,
        // the first gets 4 and the third 5. The order of the list is fixed, so an unchanged
        // material gets the same slots again and its samplers stay right.
        var texture = FirstTextureSlot;
        var isCurrent = Shader.Applied == (this, m_Version);
        foreach (var property in m_Properties)
        {
            var place = Shader.Find(property.Name);
            if (place < 0) continue;
            if (property.Type == ShaderUniformDataType.Sampler2D)
            {
                // Others may have used the slot since, so textures are always bound again.
                Rlgl.ActiveTextureSlot(texture);
                Rlgl.EnableTexture(property.Texture);
                Rlgl.ActiveTextureSlot(0);
                if (!isCurrent) Raylib.SetShaderValue(Shader.Program, place, texture, ShaderUniformDataType.Int);
                texture++;
            }
            else if (!isCurrent)
            {
                Upload(property, place);
            }
        }
        Shader.Applied = (this, m_Version);
    }

    private unsafe void Upload(Property property, int place)
    {
        if (property.Type == ShaderUniformDataType.Int)
        {
            Raylib.SetShaderValue(Shader.Program, place, property.Whole, ShaderUniformDataType.Int);
            return;
        }
        fixed (float* numbers = property.Numbers)
        {
            // The types from Float to Vec4 are consecutive, which gives widths from 1 to 4. Three
            // Vector4 values are 12 floats of width 4, so 3 elements are uploaded.
            var width = property.Type - ShaderUniformDataType.Float + 1;
            // System.Numerics keeps the translation in the last row, raylib in the last column,
            // hence the transposition.
            if (property.IsMatrix) Raylib.SetShaderValueMatrix(Shader.Program, place, Matrix4x4.Transpose(*(Matrix4x4*)numbers));
            else Raylib.SetShaderValueV(Shader.Program, place, numbers, property.Type, property.Numbers.Length / width);
        }
    }

    private Material Set(string name, ShaderUniformDataType type, ReadOnlySpan<float> numbers)
    {
        var property = Change(name, type);
        // The array is reused while the length stays the same, so setting a value every frame
        // allocates nothing.
        if (property.Numbers.Length != numbers.Length) property.Numbers = new float[numbers.Length];
        numbers.CopyTo(property.Numbers);
        return this;
    }

    private Property Change(string name, ShaderUniformDataType type)
    {
        m_Version++;
        var index = IndexOf(name);
        if (index < 0)
        {
            m_Properties.Add(new Property(name));
            index = m_Properties.Count - 1;
        }
        m_Properties[index].Type = type;
        return m_Properties[index];
    }

    private int IndexOf(string name)
    {
        for (var i = 0; i < m_Properties.Count; i++)
            if (m_Properties[i].Name == name) return i;
        return -1;
    }
}
