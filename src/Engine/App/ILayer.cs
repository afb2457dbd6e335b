namespace Starveil.Engine;

/// <summary>One layer of the screen, which is drawn back to front: the 3D pass of a camera, or a canvas.</summary>
public interface ILayer
{
    /// <summary>Higher layers are drawn on top, equal ones in the order in which they were added. May change at any time.</summary>
    int Order { get; }

    /// <summary>Computes sizes and positions after everything has moved. Called every frame, with or without a window.</summary>
    void Layout() { }

    void Draw(Frame frame);

    /// <summary>Returns what takes the pointer at a point of the logical screen; if null, the pointer goes to the layers behind.</summary>
    SceneObject? Pick(Vector2 position) => null;
}
