namespace Starveil.Rules;

/// <summary>Something a player shows to others: an avatar, a frame, a theme, a display room or a pedestal.</summary>
public abstract class VisualElementDef
{
    public int m_Id;
    public Global.UNLOCK_TYPE m_UnlockType;
}

public sealed class AvatarDef : VisualElementDef;

public sealed class FrameDef : VisualElementDef;

public sealed class ThemeDef : VisualElementDef;

public sealed class PedestalDef : VisualElementDef;

/// <summary>A display room for jewels.</summary>
public sealed class SkyboxDef : VisualElementDef
{
    /// <summary>Whether the room can only show jewels of the set that it belongs to.</summary>
    public bool m_SetEspecific;
}
