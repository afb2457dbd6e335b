using Starveil.Ui;

namespace Starveil.Events;

/// <summary>Sells a season pass where it is not open, such as in the shop.</summary>
[Popup(PopupManager.PopupType.BATTLEPASS_ACTIVATION, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupBattlePassActivationHandler : CustomPopupBehaviour
{
    private readonly PassPremium m_Offer = new();

    /// <param name="source">The screen that sells it, for the server.</param>
    /// <param name="onActivated">Runs when the player has the pass.</param>
    public void Setup(string serverEventId, string source, Action? onActivated)
    {
        if (!m_Offer.Setup(serverEventId, source, OnActivated)) Leave();

        void OnActivated()
        {
            Leave();
            onActivated?.Invoke();
        }
    }

    protected internal override Element Layout(PopupHandler popup) => m_Offer;
}
