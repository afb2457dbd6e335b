using Starveil.Menus;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Jewels;

/// <summary>
/// Turns the jewel that is shown now when the player drags across it. It fills the screen behind buttons, and popups may have one too.
/// </summary>
public sealed class DragSurface : Element
{
    public DragSurface()
    {
        OnDragBegin = _ => Rotator?.OnBeginDrag();
        OnDrag = pointer => Rotator?.OnDrag(pointer.Delta);
        OnDragEnd = _ => Rotator?.OnEndDrag();
        AddComponent(new TutorialHighlightHandler(HighlightedElement.JEWEL_DRAG_SURFACE));
    }

    /// <summary>At the bench the player may not turn the jewel while something happens to it.</summary>
    protected override bool AcceptsDrag(PointerEvent pointer) => MenusScreenManager.CraftingPopup?.CanRotateJewel() ?? true;

    private static JewelRotator? Rotator => MenusScreenManager.Instance?.m_ViewerController.GetActiveJewel()?.m_Rotator;
}
