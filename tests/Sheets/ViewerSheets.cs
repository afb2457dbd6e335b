using Starveil.Game.Tests.Jewels;
using Starveil.Menus;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Sheets;

/// <summary>The screens around a jewel, in the real program and its window: as the player's own, as somebody else's, its papers and photographs.</summary>
internal sealed class ViewerSheets : IDisposable
{
    private readonly string m_Folder;
    private readonly string m_Data = Directory.CreateTempSubdirectory("starveil-sheets-").FullName;
    private readonly StarveilApp m_App;

    private ViewerSheets(string folder)
    {
        m_Folder = folder;
        m_App = new StarveilApp(Collector.Settle(m_Data));
        while (!m_App.IsPlayable || GameMenusManager.Instance.IsHandlingMenusOnShowScene || Popups.HasAnyPopup())
        {
            m_App.Window.RunFrame();
            if (Popups.GetCurrentPopup() != null) Popups.PopPopup(skipAnimation: true);
        }
    }

    private static MenusScreenManager Menus => MenusScreenManager.Instance;
    private static PopupManager Popups => PersistentManagers.Instance.m_PopupManager;

    public static void Paint(string folder, int[] ids)
    {
        using var sheets = new ViewerSheets(folder);
        foreach (var id in ids.Length > 0 ? ids : [0, 21, 24]) sheets.PaintOwn(id);
    }

    public void Dispose()
    {
        m_App.Dispose();
        Directory.Delete(m_Data, recursive: true);
    }

    private void PaintOwn(int id)
    {
        var jewel = GameUtils.PlayerData.m_Jewels.Find(jewel => jewel.defId == id)!;
        Wait(Menus.OpenCollectionRoutine(jewel, MenuSection.COLLECTION));
        Run(0.8);
        Save($"viewer-own-{id}");
        Menus.CloseViewer();
        Run(1.5);
    }

    private void Wait(IEnumerator steps)
    {
        var routine = Menus.StartRoutine(steps);
        while (!routine.IsDone) m_App.Window.RunFrame();
    }

    private void Run(double seconds)
    {
        var end = m_App.Window.World.Clock.RealTime + seconds;
        while (m_App.Window.World.Clock.RealTime < end) m_App.Window.RunFrame();
    }

    private void Save(string name)
    {
        using var picture = m_App.Window.Capture();
        using var file = File.Create(Path.Combine(m_Folder, name + ".png"));
        picture.Encode(SKEncodedImageFormat.Png, 100).SaveTo(file);
        Console.WriteLine(file.Name);
    }
}
