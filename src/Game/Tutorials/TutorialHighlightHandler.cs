using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Tutorials;

/// <summary>
/// Makes an element of a screen one that lessons can speak of: they lift it above their dimming, and a tap anywhere on it goes on. Of several with
/// the same key, the one that came up last counts. Switched off, it is none.
/// </summary>
public sealed class TutorialHighlightHandler(HighlightedElement key) : Component
{
    public enum LiftedGround
    {
        /// <summary>It has one of its own.</summary>
        NONE,

        PAPER,
        VELVET,
    }

    private static TutorialManager? Tutorials => PersistentManagers.Instance?.m_TutorialManager;

    public HighlightedElement m_ElementKey => key;

    public Element Element => (Element)Owner;

    /// <summary>What is laid behind it while it is lifted.</summary>
    public LiftedGround Ground { get; init; }

    protected override void OnEnabled()
    {
        if (key != HighlightedElement.NONE) Tutorials?.AddHighlightElement(this);
    }

    protected override void OnDisabled() => Tutorials?.RemoveHighlightElement(this);
}
