using Starveil.Ui;

namespace Starveil.Events;

/// <summary>Offers a season pass outside of its own popup, for example in the shop.</summary>
[Popup(PopupManager.PopupType.BATTLEPASS_ACTIVATION, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupBattlePassActivationHandler : CustomPopupBehaviour
{
    private readonly PassPremium m_Offer = new();

    /// <param name="source">The screen that makes the offer, for the server's records.</param>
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
