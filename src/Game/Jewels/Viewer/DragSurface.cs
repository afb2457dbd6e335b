using Starveil.Menus;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Jewels;

/// <summary>Lets the player turn the jewel by dragging. Fills the screen behind the buttons; popups can have one of their own.</summary>
public sealed class DragSurface : Element
{
    public DragSurface()
    {
        OnDragBegin = _ => Rotator?.OnBeginDrag();
        OnDrag = pointer => Rotator?.OnDrag(pointer.Delta);
        OnDragEnd = _ => Rotator?.OnEndDrag();
        AddComponent(new TutorialHighlightHandler(HighlightedElement.JEWEL_DRAG_SURFACE));
    }

    /// <summary>At the bench, the popup decides whether the player can turn the jewel now.</summary>
    protected override bool AcceptsDrag(PointerEvent pointer) => MenusScreenManager.CraftingPopup?.CanRotateJewel() ?? true;

    private static JewelRotator? Rotator => MenusScreenManager.Instance?.m_ViewerController.GetActiveJewel()?.m_Rotator;
}
