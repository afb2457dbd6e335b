using Starveil.Jewels;

namespace Starveil.Content;

/// <summary>A room in which jewels are shown.</summary>
public sealed class SkyboxDataDef : DataDef
{
    /// <summary>What is seen of the room, and what metal and floor reflect of it.</summary>
    public CaskelData<Room> m_AssetRef { get; init; } = new();

    public Global.UNLOCK_TYPE m_UnlockType => m_Def.m_UnlockType;

    /// <summary>The room is offered to the jewels of one set only.</summary>
    public bool m_SetEspecific => m_Def.m_SetEspecific;

    public SkyboxDef m_Def { get; init; } = new();
}
