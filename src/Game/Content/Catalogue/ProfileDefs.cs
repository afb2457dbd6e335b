using SkiaSharp;

namespace Starveil.Content;

/// <summary>A portrait for the profile. Portrait 0 is shown until another picture has been loaded.</summary>
public sealed class AvatarDataDef : DataDef
{
    public AvatarDef m_AvatarDef { get; init; } = new();
}

/// <summary>A frame around the portrait.</summary>
public sealed class FrameDataDef
{
    public IPicture? m_Sprite { get; init; }

    /// <summary>Tints the picture.</summary>
    public SKColor m_Color { get; init; } = SKColors.White;

    public Global.UNLOCK_TYPE m_UnlockType => m_FrameDef.m_UnlockType;
    public FrameDef m_FrameDef { get; init; } = new();
}

/// <summary>The colours of a profile.</summary>
public sealed class ThemeDataDef
{
    public SKColor m_Color { get; init; } = SKColors.White;
    public SKColor m_Accent { get; init; } = SKColors.White;
    public ThemeDef m_ThemeDef { get; init; } = new();
}
