using Raylib_cs;

namespace Starveil.Engine;

/// <summary>The scene's depth as seen from the key light. Solid surfaces use it to find out whether they are in the shadow.</summary>
public sealed class ShadowMap
{
    private const int Size = 1024;
    private static readonly Vector3 KeyLight = new(-0.450f, 0.700f, 0.555f);

    private readonly Stage m_Stage;
    private readonly RenderTexture2D m_Target;
    private Matrix4x4 m_LightSpace;

    public ShadowMap(Stage stage)
    {
        m_Stage = stage;
        m_Target.Id = Rlgl.LoadFramebuffer();
        m_Target.Texture.Width = m_Target.Texture.Height = Size;
        m_Target.Depth.Id = Rlgl.LoadTextureDepth(Size, Size, false);
        Rlgl.FramebufferAttach(m_Target.Id, m_Target.Depth.Id, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
    }

    /// <summary>Begins to draw the scene as seen from the key light. Only what is within the radius can cast shadows.</summary>
    public void Begin(Vector3 centre, float radius)
    {
        var view = View.From(centre + KeyLight, centre, radius) with { FieldOfView = 0 };
        m_LightSpace = view.ToEye * view.Lens(1);
        m_Stage.EnterWorld(m_Target, view, Color.White);
    }

    public void End() => m_Stage.LeaveWorld();

    /// <summary>Lets the shadows fall on the surfaces of a material.</summary>
    /// <param name="back">If the scene has moved since its shadows were drawn: the way back to where it was.</param>
    public void FallOn(Material material, Matrix4x4? back = null) =>
        material.SetTexture("shadowMap", m_Target.Depth.Id).Set("lightSpace", (back ?? Matrix4x4.Identity) * m_LightSpace);
}
