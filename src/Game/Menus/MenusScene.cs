using Starveil.LevelPlay;

namespace Starveil.Menus;

/// <summary>Makes the scene in which the whole game happens: the menus, and the level that is played inside them.</summary>
public static class MenusScene
{
    /// <summary>Creates the scene as one tree. It comes alive when it is added to a world, and ends with its root.</summary>
    public static SceneObject Create()
    {
        var scene = new SceneObject { Name = nameof(MenusScene) };
        scene.AddComponent(new GameMenusManager());
        scene.Add(new SceneObject { Name = "Level" }).AddComponent(new GameplayManagers());
        scene.Add(new Canvas { Name = "Menus", StaysPainted = true }).AddComponent(new MenusScreenManager());
        return scene;
    }
}
