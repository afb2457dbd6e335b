using System.Numerics;
using Raylib_cs;

namespace Starveil.Engine;

/// <summary>What the key light sees. Solid surfaces look up in it whether something stands in their light.</summary>
public sealed class ShadowMap
{
    private const int Size = 1024, Slot = 8;
    private static readonly Vector3 KeyLight = new(-0.450f, 0.700f, 0.555f);
    private readonly RenderTexture2D m_Target;
    private Matrix4x4 m_LightSpace;

    public ShadowMap()
    {
        m_Target.Id = Rlgl.LoadFramebuffer();
        m_Target.Texture.Width = m_Target.Texture.Height = Size;
        m_Target.Depth.Id = Rlgl.LoadTextureDepth(Size, Size, false);
        Rlgl.FramebufferAttach(m_Target.Id, m_Target.Depth.Id, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
    }

    /// <summary>Draws the scene as seen from the key light; radius is the part that can cast shadows.</summary>
    public void Cast(Vector3 centre, float radius, Action draw)
    {
        Raylib.BeginTextureMode(m_Target);
        Raylib.ClearBackground(Color.White);
        Raylib.BeginMode3D(new Camera3D(centre + KeyLight * 8, centre, Vector3.UnitY, radius * 2, CameraProjection.Orthographic));
        m_LightSpace = Matrix4x4.Transpose(Rlgl.GetMatrixModelview()) * Matrix4x4.Transpose(Rlgl.GetMatrixProjection());
        draw();
        Raylib.EndMode3D();
        Raylib.EndTextureMode();
    }

    public void Use(Shader shader)
    {
        Raylib.SetShaderValueMatrix(shader, Raylib.GetShaderLocation(shader, "lightSpace"), Matrix4x4.Transpose(m_LightSpace));
        ShaderLibrary.Set(shader, "shadowMap", Slot);
        Rlgl.ActiveTextureSlot(Slot);
        Rlgl.EnableTexture(m_Target.Depth.Id);
        Rlgl.ActiveTextureSlot(0);
    }
}
