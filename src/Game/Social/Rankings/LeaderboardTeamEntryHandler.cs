/*
 * Shows one team as a row of a ranking, in the same layout as the rows of players. The
 * constructors build the row through LayOut, and Setup then fills it from a team and keeps that
 * team for the tap. The row does not follow later changes, so new data needs another call of
 * Setup.
 */
using SkiaSharp;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A team in a ranking: place, banner, name, wealth and number of members. A tap shows its details.</summary>
public class LeaderboardTeamEntryHandler : PressableButton
{
    private readonly EntryBackgroundHandler m_ImageBackground = new();
    private readonly RankingPositionHandler m_RankingPosition = new();
    private readonly PictureElement m_ImageTeamLogo = new() { Width = 112 };
    private readonly Label m_TextName = RowText.Name(), m_TextCapacity = RowText.Second(), m_TextWealth = RowText.Amount();
    /// <summary>
    /// Null until the first Setup; a tap before that does nothing.
    /// </summary>
    private TeamApi.Team? m_Team;

    public LeaderboardTeamEntryHandler() => LayOut(new Column { Justify = Justify.CENTER, Children = [m_TextWealth] });

    /// <summary>For rankings by something other than wealth.</summary>
    /// <param name="score">The element with the score, shown above the wealth.</param>
    /// <param name="end">The element after the score.</param>
    protected LeaderboardTeamEntryHandler(Element score, Element end)
    {
        (m_TextWealth.Style, m_TextWealth.Color) = (TypeScale.Caption, Palette.InkSoft);
        // The second element makes LayOut choose the tighter gap and padding.
        LayOut(new Column { Justify = Justify.CENTER, Children = [score, m_TextWealth] }, end);
    }

    /// <summary>Shows a team at a place, counted from 1.</summary>
    public void Setup(int position, TeamApi.Team team)
    {
        m_Team = team;
        // The first argument means the player's own team here. It wins over the colours of the
        // first three places, so an own team in place 2 gets the golden frame, not silver.
        m_ImageBackground.Setup(GameUtils.PlayerData.m_CurrentTeamId == team.id, position);
        SetTeamBanner(team.logoId);
        m_RankingPosition.Setup(position);
        // Labels read markup, so the name is escaped to appear literally, whatever characters it
        // contains.
        m_TextName.Text = Markup.Escape(team.name);
        m_TextWealth.Text = TextFormatter.FormatWealth(team.wealth, withIcon: true);
        m_TextCapacity.Text = TextFormatter.FormatFact(LocalizedTexts.Capacity, TextFormatter.FormatTeamMembers(team));
    }

    protected void SetTeamBanner(int logoId) => m_ImageTeamLogo.Picture = GameUtils.GetTeamBannerSprite(logoId);

    /// <summary>
    /// Replaces the button's own painting, since m_ImageBackground already draws the row.
    /// </summary>
    protected override void Paint(SKCanvas canvas, SKRect area) { }

    private void LayOut(params Element[] right)
    {
        (Height, OnClick) = (LeaderboardEntryHandler.HEIGHT, OnSlotClicked);
        Children =
        [
            m_ImageBackground,
            new Row
            {
                Gap = right.Length > 1 ? Space.S / 2 : Space.S,
                Padding = new Edges(Space.S / 2, 4, right.Length > 1 ? Space.S / 2 : 28, 4),
                Children =
                [
                    m_RankingPosition,
                    m_ImageTeamLogo,
                    new Column { Grow = 1, Justify = Justify.CENTER, Children = [m_TextName, m_TextCapacity] },
                    .. right,
                ],
            },
        ];
    }

    private void OnSlotClicked()
    {
        if (m_Team != null) PopupTeamInfoHandler.Open(m_Team.id);
    }
}
