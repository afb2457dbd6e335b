/*
 * Builds the popup for free lives and switches it between two faces: a grid of stored lives, or a
 * speaking figure with a fact, some advice and a button. Layout connects the elements that the
 * fields create and stacks them from back to front. Setup then picks the face, either with
 * ShowPanels directly or through ShowAdvice, which fills in the texts first.
 */
using Starveil.Characters;
using Starveil.Home;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Economy;

public sealed partial class FreeLivesPopupHandler
{
    private readonly PopupPaper m_Paper = new();
    /// <summary>
    /// The slots are created once and reused at each opening. ShowLives fills as many as there are
    /// stored lives and hides the rest.
    /// </summary>
    private readonly FreeLifeSlotHandler[] m_Slots = [.. Enumerable.Range(0, MostStoredLives).Select(_ => new FreeLifeSlotHandler())];
    private readonly Label m_FreeLivesAmountLabel = new() { Style = TypeScale.Title, Color = Palette.Ink };
    private readonly Row m_TotalLivesPanel = new() { Height = 104, Gap = Space.S, Justify = Justify.CENTER };
    private readonly SectionTitle m_Separator = new() { Height = 6 };
    private readonly Grid m_LivesPanel = new() { Columns = 2, Gap = Space.S };
    private readonly Column m_AdvicePanel = new() { Gap = Space.S };
    private readonly SpeakingFigure m_Adviser = new() { Height = 450 };
    private readonly Label m_Fact = new() { Style = TypeScale.Heading, Color = Palette.Ink },
        m_Advice = new() { Style = TypeScale.Body, Color = Palette.InkSoft };
    private readonly Button m_Button = new() { Name = "Team", Width = 580, Height = 160, Style = TypeScale.Title };

    /// <summary>In the same place as the counter on the home screen, but in front of the popup.</summary>
    private readonly LivesTracker m_LivesTracker = HomeScreenController.PlaceLives(new());

    private readonly AnimatedCoinsController m_Flights = new();

    protected internal override Element Layout(PopupHandler popup)
    {
        foreach (var slot in m_Slots) slot.OnAddClicked = TryAddLive;
        m_TotalLivesPanel.Children =
            [new PictureElement { Picture = new PiecePicture(Sprite.HEART), Width = 104, Height = 104 }, m_FreeLivesAmountLabel];
        m_LivesPanel.Children = [.. m_Slots];
        m_AdvicePanel.Children = [new Column { Children = [m_Adviser, new SectionTitle { Height = 6 }] }, m_Fact, m_Advice];
        m_Button.OnClick = NavigateToTeamSection;
        m_Paper.CloseButton.OnClick = ClosePopup;
        m_Paper.Rows = [m_TotalLivesPanel, m_Separator, m_LivesPanel, m_AdvicePanel];
        m_Paper.Foot = m_Button;
        // The flights add their icons to the element that owns them, so this empty layer comes
        // last to keep them in front of the paper and the counter. It lets touches through to the
        // buttons below.
        var air = new Element { BlocksTouches = false };
        air.AddComponent(m_Flights);
        return new Element { Children = [m_Paper, m_LivesTracker, air] };
    }

    private void ShowAdvice(string who, string fact, string advice, string button, bool showsTotal)
    {
        (m_Fact.Text, m_Advice.Text, m_Button.Text) = (fact, advice, button);
        m_Adviser.Pose = who;
        ShowPanels(hasLives: false, showsTotal);
    }

    /// <summary>
    /// The grid and the advice exclude each other, while the total is chosen separately: a team
    /// member with nothing waiting sees 0 above the advice.
    /// </summary>
    private void ShowPanels(bool hasLives, bool showsTotal)
    {
        m_Paper.Title = LivesTexts.FreeLives;
        m_LivesPanel.Active = hasLives;
        m_AdvicePanel.Active = m_Button.Active = !hasLives;
        m_TotalLivesPanel.Active = m_Separator.Active = showsTotal;
        ShowTotal();
    }

    /// <summary>
    /// The label does not follow the count by itself, so this has to run again after every claim.
    /// </summary>
    private void ShowTotal() => m_FreeLivesAmountLabel.Text = $"{Player.m_StoredTries.Count}";
}
