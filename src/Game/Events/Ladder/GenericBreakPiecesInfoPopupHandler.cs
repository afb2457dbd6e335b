/*
 * Fills a paper with an event's banner picture, description and name, and adds the event's own bar
 * while a step is still left to claim. Initialize supplies the data, and Layout stacks the same
 * elements in rows.
 */
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Events;

/// <summary>Explains an event with a ladder of rewards.</summary>
[Popup(PopupType.GENERIC_BREAK_EVENT_INFO_POPUP, PopupMemoryMode.ON_DEMAND)]
public sealed class GenericBreakPiecesInfoPopupHandler : EventPopupBase
{
    private readonly PopupPaper m_Paper = new();
    private readonly PictureElement m_Sign = new() { Width = 230, Height = 230, AlignX = Align.CENTER };
    private readonly TopHomeEventHandler m_TopHomeEvent = new() { BlocksTouches = false };
    private readonly Label m_DescriptionText = new() { Style = TypeScale.Body, Color = Palette.Ink };

    public override void Initialize(string eventId, EVENT_TYPE eventType)
    {
        // If the player's event, its definition or its template is missing, nothing below runs and
        // the elements stay as they were.
        if (GameUtils.PlayerData.GetGenericEvent(eventId) is not { m_Def: { } definition } ladder
            || GameUtils.DataManager.GetEventDataDef(definition.m_TemplateId) is not { } template) return;
        (m_Paper.Title, m_DescriptionText.Text, m_Sign.Picture) = ($"{template.m_NameTID}", $"{template.m_DescriptionTID}", template.m_BannerImage);
        // A negative target means that no step is left to claim, so the bar is hidden and never
        // initialized.
        m_TopHomeEvent.Active = ladder.GetNextClaimCost().target >= 0;
        if (m_TopHomeEvent.Active)
            StartRoutine(m_TopHomeEvent.InitializeEvent(eventId, eventType, ladder.m_State.m_EndDate, skipAppearAnimation: true, animSpeed: 1));
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Paper.Rows = [m_Sign, m_DescriptionText, m_TopHomeEvent];
        return m_Paper;
    }
}
