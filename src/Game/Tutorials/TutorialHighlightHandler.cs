using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Tutorials;

/// <summary>
/// Makes an element available to lessons: they can lift it above the dimmed screen, and a tap anywhere on it continues the lesson. If several
/// elements have the same key, the last one to appear counts. Disabled handlers are ignored.
/// </summary>
public sealed class TutorialHighlightHandler(HighlightedElement key) : Component
{
    public enum LiftedGround
    {
        /// <summary>The element has a background of its own.</summary>
        NONE,

        PAPER,
        VELVET,
    }

    private static TutorialManager? Tutorials => PersistentManagers.Instance?.m_TutorialManager;

    public HighlightedElement m_ElementKey => key;

    public Element Element => (Element)Owner;

    /// <summary>The background that the element gets while it is lifted.</summary>
    public LiftedGround Ground { get; init; }

    protected override void OnEnabled()
    {
        if (key != HighlightedElement.NONE) Tutorials?.AddHighlightElement(this);
    }

    protected override void OnDisabled() => Tutorials?.RemoveHighlightElement(this);
}
