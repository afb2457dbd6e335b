/*
 * Builds the licence popup and switches it between waiting for the player and waiting for the
 * server. Layout wires the two answers to AcceptEula and DeclineEula. Setup(bool) calls ShowTexts
 * and then SetBusy(false), so a showing starts with current texts and live buttons.
 */
using Starveil.Ui;

namespace Starveil.Settings;

public sealed partial class PopupAcceptEulaHandler
{
    private readonly PopupPaper m_Paper = new() { Gap = Space.S };
    private readonly Column m_Sections = new() { Gap = Space.M, Padding = new Edges(0, 0, Space.M, 0) };
    private readonly ScrollView m_Text = new() { Height = 880 };
    private readonly PagesLabel m_Pages = new();
    private readonly Button m_Accept = new() { Name = "Accept" };
    private readonly Button m_Decline = new() { Name = "Decline", Tone = Palette.Calm, OnClick = DeclineEula };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Accept.OnClick = AcceptEula;
        m_Text.Children = [m_Sections, new ScrollBar()];
        // With the background also kept from closing the popup in Setup(bool), this leaves the
        // answer to the two buttons.
        m_Paper.CloseButton.Active = false;
        m_Paper.Rows = [new Hollow { Children = [m_Text] }, m_Pages];
        m_Paper.Foot = new PopupAnswers { Children = [m_Decline, m_Accept] };
        return m_Paper;
    }

    private void ShowTexts()
    {
        m_Paper.Title = StartTexts.Licence;
        m_Sections.DestroyChildren();
        m_Sections.Children =
        [
            .. StartTexts.LicenceSections.Select(text =>
                new Label { Text = text, Style = TypeScale.Body, Color = Palette.Ink, AlignX = Align.START }),
        ];
        // Starts at the top, even if an earlier showing was scrolled.
        m_Text.Offset = default;
        (m_Accept.Text, m_Decline.Text) = (StartTexts.LicenceAccept, StartTexts.LicenceDecline);
        m_Pages.SetUp();
    }

    /// <summary>
    /// A failed request calls this with false, which lets the player try again or decline.
    /// </summary>
    private void SetBusy(bool isBusy) => (m_Accept.State, m_Decline.Interactable) = (isBusy ? ButtonState.BUSY : ButtonState.ENABLED, !isBusy);
}
