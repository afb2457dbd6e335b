/*
 * Shows five stars, a request and one button that leads to the store. Layout wires the button to
 * VisitStore, and Setup sets the texts. VisitStore stores the answer under ACCEPTED_KEY before it
 * opens the store and closes the popup.
 */
using SkiaSharp;
using Starveil.Analytics;
using Starveil.Characters;
using Starveil.Home;
using Starveil.Ui;

namespace Starveil.Settings;

/// <summary>Asks the player to rate the game in the store. After a yes, they are not asked again.</summary>
[Popup(PopupManager.PopupType.RATE_US, PopupManager.PopupMemoryMode.ON_DEMAND)]
public sealed class PopupRateUsHandler : CustomPopupBehaviour
{
    /// <summary>
    /// Stored on the device under this name, so a different name would lose earlier answers.
    /// </summary>
    public const string ACCEPTED_KEY = "RateUs_Accepted";

    private readonly PopupPaper m_Paper = new() { Width = 860 };
    private readonly Label m_Text = new() { Style = TypeScale.Body, Color = Palette.Ink, Margin = Space.S };
    private readonly Button m_Rate = new() { Name = "Rate", Width = 540 };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Rate.OnClick = VisitStore;
        m_Paper.Guest = new PopupGuest("ONDINE_HAIR");
        m_Paper.Rows = [new Stars { Height = 130 }, m_Text];
        m_Paper.Foot = m_Rate;
        return m_Paper;
    }

    protected internal override void Setup() => (m_Paper.Title, m_Text.Text, m_Rate.Text) = (HomeTexts.RateUs, HomeTexts.RateUsDesc, HomeTexts.Rate);

    private void VisitStore()
    {
        TrackingService.TrackRateApp();
        var managers = PersistentManagers.Instance;
        managers.Preferences.Set(ACCEPTED_KEY, 1);
        // Saved before the store opens, so the answer is kept even if the player doesn't come back
        // to the game.
        managers.Preferences.Save();
        managers.OpenDeviceStore(quit: false);
        m_PopupHandler.ClosePopup();
    }

    private sealed class Stars : Element
    {
        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            // The centres are 132 apart, from MidX - 264 to MidX + 264. The darker copy goes first
            // and 5 lower, so that its lower edge shows under the bright star.
            for (var i = -2; i <= 2; i++)
            {
                canvas.Icon(Icons.Star, area.MidX + i * 132, area.MidY + 5, 122, Palette.GoldDeep);
                canvas.Icon(Icons.Star, area.MidX + i * 132, area.MidY, 122, Palette.Prize.Light, Palette.GoldShade);
            }
        }
    }
}
