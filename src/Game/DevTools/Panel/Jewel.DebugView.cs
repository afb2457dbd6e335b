namespace Starveil.Jewels;

/// <summary>Views of a jewel without some of its things, for those who look for what one of them costs or covers.</summary>
public sealed partial class Jewel
{
    private static readonly (bool Stand, bool Gems, bool Others)[] DebugViews =
    [
        (true, true, true), (false, true, true), (false, false, true), (false, false, false),
        (false, true, false), (false, false, true), (true, false, false),
    ];

    private int m_DebugView;
    private Dictionary<JewelPart, Showing> m_WholeView = [];

    /// <summary>Goes on to the next view. The first one is whole.</summary>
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
