/*
 * Builds the ladder popup's paper: a head, a line of column headings and a scrolling list of
 * steps. Layout arranges the elements, while SetupHead fills in the texts and chooses what the
 * head shows. The slots live in m_ContainerSlots, which m_Slots fills and m_ScrollRect scrolls.
 */
using Starveil.Ui;

namespace Starveil.Events;

public sealed partial class PopupGenericBreakHandler
{
    private readonly EventPaper m_Paper = new() { Width = 1008, Height = 1680, Gap = Space.S, RoomAround = new Edges(Space.S, Space.M, Space.S, 0) };
    private readonly TopHomeEventHandler m_TopHomeEventBar = new() { HasHeading = false, BlocksTouches = false };
    private readonly Label m_TextDone = new() { Style = TypeScale.Heading, Color = Palette.Ink };
    private readonly ScrollView m_ScrollRect = new() { Grow = 1 };
    private readonly Column m_ContainerSlots = new() { Gap = 12, Padding = new Edges(Space.S) };
    private readonly Label m_TextStep = Heading(), m_TextReward = Heading();
    private readonly Repeater<GenericBreakSlotHandler> m_Slots;

    /// <summary>
    /// Created here because a field initializer can't refer to another instance field such as
    /// m_ContainerSlots.
    /// </summary>
    public PopupGenericBreakHandler() => m_Slots = new(m_ContainerSlots, () => new GenericBreakSlotHandler());

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Paper.Banner.OnInfo = OnInfoButtonClicked;
        // Matches the room that each slot keeps for its reward, so the heading stays in line with
        // that column if the slot's widths change.
        m_TextReward.Width = GenericBreakSlotHandler.ROOM_FOR_REWARD;
        m_ScrollRect.Children = [m_ContainerSlots, new ScrollBar(), new EdgeFade(m_ScrollRect)];
        m_Paper.Rows =
        [
            new Element { Height = 94, Margin = new Edges(Space.S, 0), Children = [m_TopHomeEventBar, m_TextDone] },
            new Row { Height = 52, Margin = new Edges(Space.L, 0), Children = [new Element { Grow = 1, Children = [m_TextStep] }, m_TextReward] },
            m_ScrollRect,
        ];
        return m_Paper;
    }

    private void SetupHead(GenericEvent ladder)
    {
        (m_TextStep.Text, m_TextReward.Text, m_TextDone.Text) = (EventTexts.Step, EventTexts.Reward, EventTexts.EveryStepDone);
        // The bar and this text share one place, so exactly one of them is active. A negative
        // target means that every step is claimed.
        m_TextDone.Active = ladder.GetNextClaimCost().target < 0;
        m_TopHomeEventBar.Active = !m_TextDone.Active;
        if (!m_TopHomeEventBar.Active) return;
        // Needs m_ServerEventId to be set before SetupHead is called, because the bar looks up its
        // event by it.
        StartRoutine(m_TopHomeEventBar.InitializeEvent(
            m_ServerEventId, EVENT_TYPE.SOLO_PROGRESSION, ladder.m_State.m_EndDate, skipAppearAnimation: true, animSpeed: 1));
    }

    private static Label Heading() => new() { Style = TypeScale.Label, Color = Palette.InkSoft, AlignX = Align.START };
}
