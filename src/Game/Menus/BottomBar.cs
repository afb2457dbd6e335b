using SkiaSharp;
using Starveil.Tutorials;
using Starveil.Ui;
using Section = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Menus;

/// <summary>The bar at the foot of the screen, with a button for each section of the menus.</summary>
public sealed class BottomBar : Element
{
    public const float HEIGHT = 214;

    public BottomBar()
    {
        (Height, AlignY, Solid) = (HEIGHT, Align.END, true);
        m_Buttons =
        [
            new(Section.GALLERY, Icons.Gallery), new(Section.COLLECTION, Icons.Gem), new(Section.HOME, Icons.Home), new(Section.SOCIAL, Icons.Trophy),
            new(Section.CLUBS, Icons.Club),
        ];
        Add(new Row { Justify = Justify.CENTER, Children = [.. m_Buttons] });
        Add(m_HomeButtonHand);
    }

    /// <summary>From left to right.</summary>
    public IReadOnlyList<MenuNavigationButtonHandler> m_Buttons { get; }

    /// <summary>Points at the button in the middle.</summary>
    public TutorialHandHandler m_HomeButtonHand { get; } = new();

    /// <summary>Marks one section as the open one.</summary>
    public void Select(Section section)
    {
        foreach (var button in m_Buttons) button.MakeSelected(button.m_Section == section);
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Shadow(area, 0, -10, 14, 0.6);
        canvas.Round(area, 0, Palette.Velvet, Palette.Plum, Palette.Night);
        canvas.Round(area with { Top = -3, Bottom = 3 }, 0, Palette.GoldLight, Palette.GoldDeep);
    }
}
