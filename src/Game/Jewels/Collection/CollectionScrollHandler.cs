using System.Numerics;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>
/// A long list of sets. While the player scrolls, two buttons jump to its ends. On the way, they stop at the element of
/// <see cref="SetCenterElement"/>.
/// </summary>
public sealed class CollectionScrollHandler : Element
{
    // In lengths of the whole list per second.
    private const float Speed = 3;
    private const float SecondsOfFade = 0.25f, ButtonSize = 108;

    private readonly Column m_ContainerSlots = new() { Gap = Space.M, Margin = new Edges(Space.MARGIN, 0, Space.MARGIN, Space.L) };
    private readonly ScrollView m_ScrollRect;
    private readonly RoundButton m_ContainerTopButton = new(Icons.Up, ButtonSize) { Name = "Go to the top", Tone = Palette.Calm };
    private readonly RoundButton m_ContainerBottomButton = new(Icons.Down, ButtonSize) { Name = "Go to the bottom", Tone = Palette.Calm };
    private readonly Sequence m_HideButtons;

    private Element? m_CenterElement;

    public CollectionScrollHandler()
    {
        m_ContainerTopButton.OnClick = OnGoTopClicked;
        m_ContainerBottomButton.OnClick = OnGoBottomClicked;
        var buttons = new Column
        {
            Gap = Space.S,
            Active = false,
            Anchors = Anchors.BottomRight,
            Pivot = Vector2.One,
            Position = new(-42, -50),
            Width = ButtonSize,
            Children = [m_ContainerTopButton, m_ContainerBottomButton],
        };
        m_HideButtons = new Sequence(this).Append(buttons.FadeTo(0, SecondsOfFade).From(1f).Delay(m_HideDelay))
            .AppendCall(() => buttons.Active = false);
        m_ScrollRect = new ScrollView { Children = [m_ContainerSlots], AllowsDrag = _ => ShowTopAndBottomButtons() };
        Children = [m_ScrollRect, buttons];

        bool ShowTopAndBottomButtons()
        {
            buttons.Active = m_ContainerTopButton.Active = m_ContainerBottomButton.Active = true;
            m_HideButtons.Rewind();
            m_HideButtons.Play();
            return true;
        }
    }

    /// <summary>Seconds after the last drag until the buttons disappear.</summary>
    public float m_HideDelay { get; init; } = 1.5f;

    public Element GetSlotsContainerTransform() => m_ContainerSlots;

    /// <summary>Sets the element at which the buttons stop before they go on to the end of the list.</summary>
    public void SetCenterElement(Element? element) => m_CenterElement = element;

    /// <summary>Scrolls to an element, or to the start of the list if there is none or a lesson is running.</summary>
    public void HandleScrollResize(Element? target)
    {
        var isGuided = PersistentManagers.Instance.m_TutorialManager.InProgress;
        m_ScrollRect.Offset = target == null || isGuided ? Vector2.Zero : m_ScrollRect.OffsetOf(target);
    }

    private void OnGoTopClicked()
    {
        var stop = m_CenterElement == null ? 0 : m_ScrollRect.OffsetOf(m_CenterElement).Y;
        if (stop >= m_ScrollRect.Offset.Y - 1) (stop, m_ContainerTopButton.Active) = (0, false);
        ScrollToPosition(stop);
    }

    private void OnGoBottomClicked()
    {
        var end = m_ScrollRect.MaxOffset.Y;
        var stop = m_CenterElement == null ? end : m_ScrollRect.OffsetOf(m_CenterElement).Y;
        if (stop <= m_ScrollRect.Offset.Y + 1) (stop, m_ContainerBottomButton.Active) = (end, false);
        ScrollToPosition(stop);
    }

    private void ScrollToPosition(float offset)
    {
        var way = MathF.Abs(offset - m_ScrollRect.Offset.Y) / MathF.Max(m_ScrollRect.MaxOffset.Y, 1);
        m_ScrollRect.ScrollTo(new Vector2(0, offset), way / Speed).Play();
    }
}
