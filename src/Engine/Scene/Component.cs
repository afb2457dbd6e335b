namespace Starveil.Engine;

/// <summary>A piece of behaviour that lives on a <see cref="SceneObject"/> and follows its life.</summary>
public abstract class Component;
