using Starveil.Characters;
using Starveil.Ui;

namespace Starveil.App;

/// <summary>A notice that the player cannot ignore, such as a lost connection. If it has a cross, that counts as an answer, too.</summary>
[Popup(PopupManager.PopupType.PRIORITY_CONFIRMATION, PopupManager.PopupMemoryMode.ON_DEMAND)]
public sealed class PopupPriorityConfirmationHandler : PopupConfirmationHandler
{
    protected override void SetWayOut(bool needsCross, bool isAwaited)
    {
        m_PopupHandler.SetClosable(needsCross);
        m_PopupHandler.m_BackgroundClosesPopup = false;
    }

    protected internal override Element? Layout(PopupHandler popup)
    {
        m_Paper.Guest = new PopupGuest("ONDINE_UPSET");
        return base.Layout(popup);
    }
}
