using Starveil.Content;

namespace Starveil.Jewels;

/// <summary>Loads the jewel that the player looks at, one at a time, and sets up the world around it.</summary>
public sealed class JewelViewManager : Component
{
    public enum JewelEnvironment
    {
        /// <summary>Where jewels are shown: the alcove of the home screen, and the jewel's room everywhere else.</summary>
        GALLERY = 0,

        /// <summary>The jewel's room, for crafting.</summary>
        WHITE = 1,

        /// <summary>Darkness, for the making of a step.</summary>
        BLACK = 2,
    }

    private readonly LatestOnly m_Jewels = new(), m_Rooms = new();
    private int m_PendingEnvironmentLoads;
    private JewelScenery.Spot m_Spot = JewelScenery.Alcove;
    private Jewel? m_Jewel;
    private JewelData? m_JewelData;
    private JewelDataDef? m_JewelDataDef;
    private JewelSetDataDef? m_JewelSetDataDef;

    public bool m_LoadingJewel { get; private set; }

    /// <summary>The place of the jewel while the player is not crafting it.</summary>
    public JewelScenery.Spot m_Place { get; set; } = JewelScenery.Alcove;

    /// <summary>The room around the jewel, which may only be a preview. Null before the first one.</summary>
    public SkyboxDataDef? m_Room { get; private set; }

    /// <summary>The jewel in its surroundings, behind everything else in the menus.</summary>
    public JewelScenery m_Scenery { get; } = new();

    public Jewel? GetJewel() => m_Jewel;
    public JewelData? GetJewelData() => m_JewelData;
    public JewelDataDef? GetJewelDataDef() => m_JewelDataDef;
    public JewelSetDataDef? GetJewelSetDataDef() => m_JewelSetDataDef;

    /// <summary>
    /// Replaces the jewel in the view, together with its room. If another one is still loading, this one waits for it, and is skipped if yet another
    /// one is requested meanwhile.
    /// </summary>
    /// <param name="craftPose">Whether the jewel shows its front, as for crafting.</param>
    public IEnumerator LoadJewelRoutine(JewelData data, JewelEnvironment environment, bool craftPose)
    {
        var request = m_Jewels.Next();
        yield return Wait.Until(() => !m_LoadingJewel);
        if (!request.IsLatest) yield break;
        m_LoadingJewel = true;
        try
        {
            Release();
            var definition = GameUtils.DataManager.GetJewelDataDef(data.defId);
            if (definition == null) yield break;
            (m_JewelData, m_JewelDataDef) = (data, definition);
            m_JewelSetDataDef = GameUtils.DataManager.GetJewelSetData(definition.m_JewelDef.m_SetId);
            var isAnswered = false;
            definition.m_JewelView.m_BuilderTemplate.Instantiate(this, Take, Owner, failed: () => isAnswered = true);
            yield return Wait.Until(() => isAnswered);
            if (m_Jewel is not { } jewel) yield break;
            yield return jewel.LoadShape();
            jewel.SetupJewel();
            jewel.SetDefaultRotation(instant: true);
            if (craftPose) jewel.SetCraftRotatorOnCraftOpen(applyZoom: true, instant: true, stop: true);
            jewel.SetJewelToCurrentState(data);
            m_Scenery.Jewel = jewel;

            void Take(Jewel instance)
            {
                isAnswered = true;
                m_Jewel = instance;
            }
        }
        finally
        {
            m_LoadingJewel = false;
        }
        SetJewelEnvironment(environment, instant: true);
        yield return Wait.Until(IsJewelEnvironmentLoaded);
    }

    public bool IsJewelEnvironmentLoaded() => m_PendingEnvironmentLoads == 0;

    /// <summary>Changes the world around the jewel.</summary>
    /// <param name="instant">Whether to skip the transition, because the player cannot see it.</param>
    public void SetJewelEnvironment(JewelEnvironment environment, bool instant = false)
    {
        if (m_Jewel == null) return;
        m_Spot = environment == JewelEnvironment.WHITE ? JewelScenery.Bench : m_Place;
        if (IsAtHome)
        {
            m_Rooms.Cancel();
            m_Scenery.Present(m_Spot, room: null, instant);
            // After the alcove, the bench will probably be next.
            FindRoom().m_AssetRef.Load(room => Prepare(JewelScenery.Bench, room));
            return;
        }
        Enter(FindRoom(), instant);
    }

    /// <summary>Moves the jewel to another place in its current room.</summary>
    public void MoveTo(JewelScenery.Spot place)
    {
        m_Place = m_Spot = place;
        Enter(m_Room ?? FindRoom(), instant: false);
    }

    /// <summary>Shows the jewel in another room, until its environment is set again.</summary>
    public void SetSkybox(int roomId)
    {
        if (GameUtils.DataManager.GetSkyboxData(roomId) is { } room) Enter(room, instant: false);
        else Log.Error("Skybox not found");
    }

    protected override void OnDestroyed() => Release();

    private bool IsAtHome => m_Spot == JewelScenery.Alcove;

    /// <summary>The room that the player has chosen for the jewel, or else the room of its set.</summary>
    private SkyboxDataDef FindRoom() =>
        ((m_JewelData!.skyboxId is { } chosen ? GameUtils.DataManager.GetSkyboxData(chosen) : null) ?? m_JewelSetDataDef!.m_SkyboxDataDef)!;

    /// <summary>Loads a room and shows the jewel in it, unless another one has been chosen meanwhile.</summary>
    private void Enter(SkyboxDataDef room, bool instant)
    {
        m_Room = room;
        var request = m_Rooms.Next();
        m_PendingEnvironmentLoads++;
        room.m_AssetRef.Load(asset =>
        {
            m_PendingEnvironmentLoads--;
            if (!request.IsLatest || IsDestroyed) return;
            m_Scenery.Present(m_Spot, asset, instant);
            // After the bench, the celebration of the jewel will be next.
            if (m_Spot == JewelScenery.Bench) Prepare(JewelScenery.Hall, asset);
        });
    }

    private void Prepare(JewelScenery.Spot place, Room? room)
    {
        if (room != null) m_Scenery.Prepare(place, room);
    }

    private void Release()
    {
        if (m_Jewel != null) m_JewelDataDef!.m_JewelView.m_BuilderTemplate.Release(m_Jewel, releaseAsset: true);
        m_Jewel = m_Scenery.Jewel = null;
    }
}
