using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>A button for one look or room. The icon in its corner says whether the choice is locked, for sale or in use.</summary>
public sealed class CustomizationMaterialButton : PressableButton
{
    public const float SIZE = 168;

    private const float Inset = 8, SignSize = 58;

    private readonly PictureElement m_Image = new();
    private readonly Shine m_Shine = new();
    private readonly Sign m_Lock = CreateSign(Icons.Lock, Palette.Off), m_Unlockable = CreateSign(Icons.Plus, Palette.Calm),
        m_ContainerEquipped = CreateSign(Icons.Check, Palette.Go);
    private readonly InfoTooltipProvider m_Tooltip = new();
    private readonly ValueTween m_AnimationSelect;

    private Action<int> m_OnSelect = _ => { }, m_OnLocked = _ => { };
    private bool m_IsLocked;

    public CustomizationMaterialButton()
    {
        Width = Height = SIZE;
        Children =
        [
            new Element { Clip = true, ClipRadius = Radius.TILE - Inset, Margin = Inset, Children = [m_Image, m_Shine] },
            m_Lock,
            m_Unlockable,
            m_ContainerEquipped,
        ];
        OnClick = () =>
        {
            // The message about a locked choice says its name, too, and would cover the tooltip.
            if (m_IsLocked) m_Tooltip.HideTooltip();
            (m_IsLocked ? m_OnLocked : m_OnSelect)(m_ButtonIdx);
        };
        m_AnimationSelect = this.ScaleTo(1, 0.25f).From(new Vector2(0.88f)).With(Ease.OUT_BACK);
        AddComponent(m_Tooltip);
    }

    public enum MaterialButtonState { LOCKED = 0, UNLOCKED = 1, UNLOCKABLE = 2, EQUIPPED = 3 }

    /// <summary>The index of the choice. The list is sorted, so the button may be in another place.</summary>
    public int m_ButtonIdx { get; private set; }

    private bool IsHighlighted { get; set => Repaint(ref field, value); }

    /// <param name="tooltip">The name of the choice.</param>
    /// <param name="show">Shows the picture in an element.</param>
    /// <param name="shiny">Whether light runs over the picture, as it does over diamonds.</param>
    /// <param name="onLocked">Called for a tap on a locked choice, to say its name and why it is locked.</param>
    public void Setup(int index, string tooltip, Action<PictureElement> show, MaterialButtonState state, Action<int>? onSelect = null,
        Action<int>? onLocked = null, bool shiny = false)
    {
        (m_ButtonIdx, m_OnSelect, m_OnLocked) = (index, onSelect ?? (_ => { }), onLocked ?? (_ => { }));
        show(m_Image);
        m_Shine.Active = shiny;
        m_Tooltip.SetContentText(tooltip);
        m_IsLocked = m_Lock.Active = state == MaterialButtonState.LOCKED;
        m_Unlockable.Active = state == MaterialButtonState.UNLOCKABLE;
        m_ContainerEquipped.Active = state == MaterialButtonState.EQUIPPED;
        m_Image.Strength = m_IsLocked ? 0.6f : 1;
        Highlight(false, animate: false);
    }

    /// <summary>Marks the button as the selected one.</summary>
    public void Highlight(bool on, bool animate)
    {
        if (on && !IsHighlighted && animate) m_AnimationSelect.Play();
        IsHighlighted = on;
        // The name is now shown above the list.
        if (on) m_Tooltip.HideTooltip();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        if (IsHighlighted) canvas.Glow(area.MidX, area.MidY, area.Width * 0.78f, Palette.Prize.Base.Fade(0.8));
        canvas.Card(area);
        if (IsHighlighted) canvas.Outline(area, Radius.TILE, Inset, Palette.Gold, Palette.GoldDeep);
    }

    private static Sign CreateSign(SKPath glyph, Tone tone) =>
        new(glyph, tone, SignSize) { Active = false, Anchors = Anchors.TopRight, Position = new(-20, 16) };
}
