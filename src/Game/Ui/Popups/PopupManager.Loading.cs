using Starveil.App;

namespace Starveil.Ui;

/// <summary>Keeps one instance of each popup for as long as its memory mode says.</summary>
public sealed partial class PopupManager
{
    private readonly Dictionary<PopupDef, PopupHandler> m_InstancesByDef = [];
    private readonly Dictionary<PopupType, PopupHandler> m_InstancesByType = [];

    /// <summary>The popups that there are.</summary>
    public IReadOnlyList<PopupDef> m_PopupDefs { get; set; } = PopupAttribute.FindAll();

    /// <summary>From the start of a change of the scene until the popups of the new one are there.</summary>
    public bool m_LoadingScenePopups { get; private set; }

    /// <summary>Takes all popups off the screen and loads those that the new scene needs.</summary>
    public IEnumerator OnSceneChanged(SceneType scene)
    {
        m_LoadingScenePopups = true;
        PutAllAway();
        foreach (var popup in m_PopupDefs)
        {
            var (isLoaded, isNeeded) = (m_InstancesByDef.ContainsKey(popup), StaysIn(scene, popup.m_MemoryManagement));
            if (isNeeded && !isLoaded) Load(popup);
            if (isLoaded && !isNeeded) Release(popup);
        }
        m_LoadingScenePopups = false;
        yield break;
    }

    /// <summary>Makes sure that a popup is loaded until the next change of the scene.</summary>
    public IEnumerator LoadOnDemandPopup(PopupType popupType, Action? onLoad = null)
    {
        if (Find(popupType) == null)
        {
            if (!m_PopupDefs.Any(popup => popup.m_PopupType == popupType))
            {
                Log.Error($"[PopupManager] Trying to load an on-demand popup that is not defined in the popup manager ({popupType})", withStackTrace: true);
                yield break;
            }
            Load(m_PopupDefs.First(popup => popup.m_PopupType == popupType));
        }
        onLoad?.Invoke();
    }

    public PopupHandler? GetPopupFromType(PopupType popupType)
    {
        if (Find(popupType) is { } popup) return popup;
        Log.Warning(
            $"[PopupManager.GetPropupFromType] Attempting to get a popup that is not loaded ({popupType}). " +
            "If it is an ON_DEMAND popup you should load it before with LoadOnDemandPopup.");
        return null;
    }

    private PopupHandler? Find(PopupType popupType) => m_InstancesByType.GetValueOrDefault(popupType);

    private static bool StaysIn(SceneType scene, PopupMemoryMode mode) => mode switch
    {
        PopupMemoryMode.MENU_ONLY => scene == SceneType.MENUS,
        PopupMemoryMode.GAMEPLAY_ONLY => scene != SceneType.PERSISTENT,     // levels are played inside the menus
        PopupMemoryMode.PERSISTENT => true,
        _ => false,
    };

    private void Load(PopupDef definition)
    {
        try
        {
            var popup = definition.m_TemplateReference.Instantiate();
            popup.Owner.Name = definition.m_PopupType.ToString();
            popup.m_IntroAnimation.Finished += () => OnIntroFinished(popup);
            popup.m_OutroAnimation.Finished += () => OnOutroFinished(popup);
            m_InstantiatedPopupsTransform.Add(popup.Owner);
            m_InstancesByDef[definition] = m_InstancesByType[definition.m_PopupType] = popup;
        }
        catch (Exception cause)
        {
            Log.Error($"[PopupManager] Error loading addressable popup ({definition.m_PopupType}) {cause}");
        }
    }

    private void Release(PopupDef definition)
    {
        m_InstancesByDef.Remove(definition, out var popup);
        m_InstancesByType.Remove(definition.m_PopupType);
        popup!.Owner.Destroy();
    }
}
