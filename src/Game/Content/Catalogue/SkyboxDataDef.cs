using Starveil.Jewels;

namespace Starveil.Content;

/// <summary>A room in which jewels are shown.</summary>
public sealed class SkyboxDataDef : DataDef
{
    /// <summary>The room itself, and its reflections in metal and on the floor.</summary>
    public CaskelData<Room> m_AssetRef { get; init; } = new();

    public Global.UNLOCK_TYPE m_UnlockType => m_Def.m_UnlockType;

    /// <summary>Whether the room is only offered for the jewels of one set.</summary>
    public bool m_SetEspecific => m_Def.m_SetEspecific;

    public SkyboxDef m_Def { get; init; } = new();
}
