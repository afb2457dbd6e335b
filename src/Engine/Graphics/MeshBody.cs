namespace Starveil.Engine;

/// <summary>A solid body in the 3D world. Several can share a mesh and a material; <see cref="Material.Copy"/> makes a separate one.</summary>
public class MeshBody : Body
{
    public Mesh? Mesh { get; set; }
    public Material? Material { get; set; }

    internal override bool IsSolid => Mesh != null && Material != null;

    internal override void DrawSolid() => Mesh!.Draw(Material!, Shown);
}
