namespace Starveil.App;

/// <summary>The scenes of the program. Levels are played inside the menus.</summary>
public enum SceneType
{
    PERSISTENT = 0,
    MENUS = 1,
    GAMEPLAY = 2,
}
