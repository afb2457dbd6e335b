namespace Starveil.Engine;

/// <summary>A named node of the scene: canvas elements and 3D bodies derive from it, components give it behaviour.</summary>
public class SceneObject;
