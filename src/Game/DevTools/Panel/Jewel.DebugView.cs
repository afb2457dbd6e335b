namespace Starveil.Jewels;

/// <summary>Hides parts of a jewel, for developers who want to know what a part costs or covers.</summary>
public sealed partial class Jewel
{
    private static readonly (bool Stand, bool Gems, bool Others)[] DebugViews =
    [
        (true, true, true), (false, true, true), (false, false, true), (false, false, false),
        (false, true, false), (false, false, true), (true, false, false),
    ];

    private int m_DebugView;
    private Dictionary<JewelPart, Showing> m_WholeView = [];

    /// <summary>Shows the next view. The first one is the whole jewel.</summary>
    public void CycleDebugView()
    {
        if (Model == null) return;
        if (m_DebugView == 0) m_WholeView = Model.Parts.ToDictionary(part => part, part => part.Showing);
        m_DebugView = (m_DebugView + 1) % DebugViews.Length;
        (HasStand, var hasGems, var hasOthers) = DebugViews[m_DebugView];
        foreach (var part in Model.Parts)
        {
            var isShown = part.Slot.Substance == Substance.GEMS ? hasGems : hasOthers;
            part.Showing = isShown ? m_WholeView[part] : Showing.HIDDEN;
        }
        Changes++;
    }
}
