/*
 * Starts the game offline without a window, brings it to the home section and collects pictures
 * until they are saved as one sheet. The constructor does all the preparation, so a caller can act
 * on Host and Managers at once, call Take at the moments it wants and end each sheet with Save.
 */
using Starveil.App;
using Starveil.Game.Tests;
using Starveil.Menus;

namespace Starveil.Sheets;

/// <summary>The menus of a program without a window, photographed for a sheet.</summary>
internal sealed class MenuPictures : IDisposable
{
    private const float Scale = 0.5f;

    private readonly Paper m_Paper;
    private readonly TestApp m_App = new();
    private readonly List<SKImage> m_Pictures = [];

    public MenuPictures(Paper paper, Action<PlayerData> prepare)
    {
        m_Paper = paper;
        paper.LoadPieces();
        m_App.StartOffline();
        paper.ServeJewelPictures(Managers);
        Managers.m_PopupManager.OnSceneChanged(SceneType.MENUS);
        GameUtils.BlockInput(false);
        // The player is changed before the menus are made, so that they start out with the
        // prepared values.
        prepare(GameUtils.PlayerData);
        Managers.Owner.AddComponent(new GameMenusManager());
        Host.Root.Add(new Canvas { Name = "Menus" }).AddComponent(new MenusScreenManager());
        m_App.Run(Menus.Initialize());
        Menus.SetSection(MenusScreenManager.MenuSection.HOME, force: true);
        Menus.ShowMenus(afterCraft: false);
        Menus.UpdatePlayButtonInfo();
        Host.Advance(0.5);
        m_App.CloseWhatWaitsAtHome();
    }

    public HeadlessHost Host => m_App.Host;
    public PersistentManagers Managers => m_App.Managers;

    private static MenusScreenManager Menus => MenusScreenManager.Instance!;

    public void Dispose() => m_App.Dispose();

    /// <summary>Waits for pictures that are still on their way.</summary>
    public void WaitFor(Func<bool> condition) => m_App.WaitFor(condition);

    public void Take() => m_Pictures.Add(Host.TakePicture(Scale));

    /// <summary>Takes a picture some time later.</summary>
    public void Take(double seconds)
    {
        Host.Advance(seconds);
        Take();
    }

    /// <summary>
    /// Paper disposes the pictures and empties this list, so the next sheet starts from nothing.
    /// </summary>
    public void Save(string name) => m_Paper.Save(name, m_Pictures, columns: 6);
}
