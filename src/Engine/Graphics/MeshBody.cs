namespace Starveil.Engine;

/// <summary>A solid thing in the 3D world. Several may share a mesh and a material; see <see cref="Material.Copy"/> for a private one.</summary>
public class MeshBody : Body
{
    public Mesh? Mesh { get; set; }
    public Material? Material { get; set; }

    internal override bool IsSolid => Mesh != null && Material != null;

    internal override void DrawSolid() => Mesh!.Draw(Material!, Shown);
}
