using Starveil.App;

namespace Starveil.Ui;

/// <summary>Keeps one instance of each popup for as long as its memory mode says.</summary>
public sealed partial class PopupManager
{
    private readonly Dictionary<PopupDef, PopupHandler> m_InstancesByDef = [];
    private readonly Dictionary<PopupType, PopupHandler> m_InstancesByType = [];
    private SceneType m_Scene;

    /// <summary>All popups that can be loaded.</summary>
    public IReadOnlyList<PopupDef> m_PopupDefs { get; set; } = PopupAttribute.FindAll();

    /// <summary>Removes all popups from the screen, and unloads those that the new scene does not need.</summary>
    public void OnSceneChanged(SceneType scene)
    {
        m_Scene = scene;
        PutAllAway();
        foreach (var popup in m_PopupDefs)
            if (m_InstancesByDef.ContainsKey(popup) && !IsOfScene(popup)) Release(popup);
    }

    /// <summary>Loads the popups of the scene, one in each frame. A popup that is needed earlier is loaded at once.</summary>
    public IEnumerator LoadScenePopups()
    {
        foreach (var popup in m_PopupDefs)
        {
            if (m_InstancesByDef.ContainsKey(popup) || !IsOfScene(popup)) continue;
            Load(popup);
            yield return null;
        }
    }

    /// <summary>Makes sure that a popup is loaded until the next change of the scene.</summary>
    public IEnumerator LoadOnDemandPopup(PopupType popupType, Action? onLoad = null)
    {
        if (Find(popupType) == null)
        {
            if (!m_PopupDefs.Any(popup => popup.m_PopupType == popupType))
            {
                Log.Error($"[PopupManager] Trying to load an on-demand popup that is not defined in the popup manager ({popupType})",
                    withStackTrace: true);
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

    private PopupHandler? Find(PopupType popupType)
    {
        if (m_InstancesByType.TryGetValue(popupType, out var popup)) return popup;
        foreach (var definition in m_PopupDefs)
            if (definition.m_PopupType == popupType && IsOfScene(definition)) return Load(definition);
        return null;
    }

    private bool IsOfScene(PopupDef definition) => definition.m_MemoryManagement switch
    {
        PopupMemoryMode.MENU_ONLY => m_Scene == SceneType.MENUS,
        PopupMemoryMode.GAMEPLAY_ONLY => m_Scene != SceneType.PERSISTENT,   // levels are played inside the menus
        PopupMemoryMode.PERSISTENT => true,
        _ => false,
    };

    private PopupHandler? Load(PopupDef definition)
    {
        try
        {
            var popup = definition.m_TemplateReference.Instantiate();
            popup.Owner.Name = definition.m_PopupType.ToString();
            popup.m_IntroAnimation.Finished += () => OnIntroFinished(popup);
            popup.m_OutroAnimation.Finished += () => OnOutroFinished(popup);
            m_InstantiatedPopupsTransform.Add(popup.Owner);
            return m_InstancesByDef[definition] = m_InstancesByType[definition.m_PopupType] = popup;
        }
        catch (Exception cause)
        {
            Log.Error($"[PopupManager] Error loading addressable popup ({definition.m_PopupType}) {cause}");
            return null;
        }
    }

    private void Release(PopupDef definition)
    {
        m_InstancesByDef.Remove(definition, out var popup);
        m_InstancesByType.Remove(definition.m_PopupType);
        popup!.Owner.Destroy();
    }
}
