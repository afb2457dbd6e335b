using Starveil.App;
using Starveil.Game.Tests.Home;
using Starveil.Jewels;
using Starveil.Menus;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Game.Tests.Jewels;

/// <summary>The home screen of a player with the first jewel on their bench, a ring of three steps for a diamond each.</summary>
internal sealed class Bench : IDisposable
{
    private readonly HomeStage m_Stage;

    public Bench(int diamonds)
    {
        m_Stage = new HomeStage(level: 5, diamonds);
        Managers.Owner.AddComponent(new GameMenusManager());
        m_Stage.Run(Viewer.Initialize());
    }

    public HeadlessHost Host => m_Stage.Host;
    public PersistentManagers Managers => m_Stage.Managers;
    public JewelsManager Jewels => Managers.m_JewelsManager;
    public JewelSceneManager Viewer => MenusScreenManager.Instance.m_ViewerController;
    public PlayerData Player => HomeStage.Player;
    public List<int> StepsDone => Jewels.m_ActiveJewelData.steps;

    /// <summary>The player's document as it lies on the device.</summary>
    public PlayerData Saved => System.Text.Json.JsonSerializer.Deserialize<PlayerData>(
        GameUtils.GameLogic.LoadLocal(JsonFileUtility.GetPlayerDataFilePath())!, GameLogicManager.GetCachedSerializer())!;

    public PopupType? OpenPopup => Managers.m_PopupManager.GetCurrentPopup() is { } popup ? Enum.Parse<PopupType>(popup.Owner.Name) : null;

    public void Dispose() => m_Stage.Dispose();

    /// <summary>Gives the player a finished jewel, or finishes the one that they have.</summary>
    public JewelData Finish(int id, string? copy = null)
    {
        var jewel = Player.m_Jewels.Find(jewel => jewel.defId == id && jewel.instanceId == copy);
        if (jewel == null) Player.m_Jewels.Add(jewel = new JewelData { defId = id, instanceId = copy });
        jewel.steps = [.. GameUtils.DataManager.GetJewelDataDef(id)!.m_JewelDef.m_StepDefs.Select(step => step.m_Id)];
        jewel.completionDate = GameClock.UtcNow;
        return jewel;
    }

    /// <summary>Opens the popup of crafting from the home screen.</summary>
    public void Open()
    {
        Host.Tap("Craft");
        Host.Advance(1.5);
    }

    /// <summary>Skips a crafting step while it is shown, like an impatient player.</summary>
    public void Skip()
    {
        Host.Advance(2);
        for (var tap = 0; tap < 2; tap++)
        {
            Host.Tap(new System.Numerics.Vector2(540, 900));
            Host.Advance(0.1);
        }
        Host.Advance(5);
    }
}
