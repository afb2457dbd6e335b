using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Events;

/// <summary>What a ladder of rewards is about.</summary>
[Popup(PopupType.GENERIC_BREAK_EVENT_INFO_POPUP, PopupMemoryMode.ON_DEMAND)]
public sealed class GenericBreakPiecesInfoPopupHandler : EventPopupBase
{
    private readonly PopupPaper m_Paper = new();
    private readonly PictureElement m_Sign = new() { Width = 230, Height = 230, AlignX = Align.CENTER };
    private readonly Label m_DescriptionText = new() { Style = TypeScale.Body, Color = Palette.Ink };

    public override void Initialize(string eventId, EVENT_TYPE eventType)
    {
        if (GameUtils.DataManager.GetEventDataDef(GameUtils.PlayerData.GetGenericEvent(eventId)?.m_Def?.m_TemplateId) is not { } template) return;
        (m_Paper.Title, m_DescriptionText.Text, m_Sign.Picture) = ($"{template.m_NameTID}", $"{template.m_DescriptionTID}", template.m_BannerImage);
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Paper.Rows = [m_Sign, m_DescriptionText];
        return m_Paper;
    }
}
