namespace Starveil.Engine;

/// <summary>One sheet of the picture, drawn back to front: the 3D pass of a camera or a canvas.</summary>
public interface ILayer
{
    /// <summary>Higher is nearer to the player. It may change at any time; equal ones keep the order in which they were added.</summary>
    int Order { get; }

    /// <summary>Settles sizes and places after everything has moved. Called every frame, with or without a window.</summary>
    void Layout() { }

    void Draw(Frame frame);

    /// <summary>What takes the pointer at a point of the logical screen; null lets it through to the layers behind.</summary>
    SceneObject? Pick(Vector2 position) => null;
}
