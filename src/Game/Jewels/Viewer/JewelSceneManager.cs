using Starveil.Menus;
using Starveil.Ui;
using JewelEnvironment = Starveil.Jewels.JewelViewManager.JewelEnvironment;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Jewels;

/// <summary>Manages the 3D view of jewels: the one on the bench behind the home screen, its making, and the viewer with the finished ones.</summary>
public sealed partial class JewelSceneManager : Component
{
    private readonly Hold m_Loads = new();
    private JewelsManager m_JewelsManager = null!;

    /// <summary>Whether a jewel is being loaded.</summary>
    public bool IsLoadingJewel => m_Loads.IsHeld;

    public JewelViewManager m_JewelViewManager { get; } = new();
    public ViewerUIHandler m_ViewerHandler { get; } = new();

    /// <summary>Runs once when the viewer closes.</summary>
    public Action? m_OnClose { get; set; }

    /// <summary>The section from which the viewer was opened, and to which it returns; UNDEFINED while it is closed.</summary>
    public MenuSection m_ComingFromSection { get; set; }

    /// <summary>The jewel in the view; null if none is loaded.</summary>
    public Jewel? GetActiveJewel() => m_JewelViewManager.GetJewel();

    public void Show() => GetActiveJewel()?.EnableMeshRenderers(true);
    public void Hide() => GetActiveJewel()?.EnableMeshRenderers(false);

    /// <summary>Shows the jewel on the bench and follows its changes from now on.</summary>
    public IEnumerator Initialize()
    {
        m_JewelsManager = PersistentManagers.Instance.m_JewelsManager;
        m_JewelsManager.m_OnActiveJewelChanged += OnActiveJewelChanged;
        m_JewelsManager.m_OnActiveJewelUpgraded += OnActiveJewelUpgraded;
        yield return LoadProgressionJewelRoutine();
    }

    /// <summary>Shows the jewel on the player's bench.</summary>
    public IEnumerator LoadProgressionJewelRoutine()
    {
        if (GameUtils.GameLogic.GetProgressionJewel().data is not { } jewel) yield break;
        m_JewelViewManager.m_Place = JewelScenery.Alcove;
        yield return Load(jewel, craftPose: false);
        // Another jewel may have been requested since.
        if (m_JewelViewManager.GetJewelData() != jewel) yield break;
        GetActiveJewel()?.m_Rotator.SetIdleMode();
    }

    protected override void OnCreated() => Owner.AddComponent(m_JewelViewManager);

    protected override void OnDestroyed()
    {
        if (m_JewelsManager == null) return;
        m_JewelsManager.m_OnActiveJewelChanged -= OnActiveJewelChanged;
        m_JewelsManager.m_OnActiveJewelUpgraded -= OnActiveJewelUpgraded;
    }

    private IEnumerator Load(JewelData jewel, bool craftPose)
    {
        using var load = m_Loads.Take(nameof(Load));
        yield return m_JewelViewManager.LoadJewelRoutine(jewel, JewelEnvironment.GALLERY, craftPose);
    }

    /// <summary>Shows the new jewel on the bench. If the viewer is open, that happens when it closes.</summary>
    private void OnActiveJewelChanged()
    {
        if (!m_ViewerHandler.Active) StartRoutine(LoadProgressionJewelRoutine());
    }
}
