/*
 * Draws one row of the list of teams and opens the team's popup on a tap. Setup fills the row and
 * may be called again to show another team, since the tap handler reads m_Team when it runs.
 */
using System.Globalization;
using SkiaSharp;
using Starveil.Net;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A team that the player could join. A tap tells more about it.</summary>
public sealed class TeamJoinableEntryHandler : PressableButton
{
    private readonly Label m_TextPosition = new() { Style = TypeScale.Body with { Weight = FontWeight.BOLD }, Color = Palette.InkSoft, Width = 72 };
    private readonly PictureElement m_ImageTeamLogo = new() { Width = 98 };
    private readonly Label m_TextName = RowText.Name(), m_TextCapacity = new() { Style = TypeScale.Number };
    /// <summary>
    /// An empty team until the first Setup, so that the tap handler does not meet null.
    /// </summary>
    private TeamApi.Team m_Team = new();

    public TeamJoinableEntryHandler()
    {
        (Height, OnClick) = (128, () => PopupTeamInfoHandler.Open(m_Team.id));
        m_TextName.Style = TypeScale.Body with { Size = 38, Weight = FontWeight.BOLD };
        Children =
        [
            new Row
            {
                Gap = Space.S,
                Padding = new Edges(12, 8, Space.S, 8),
                Children = [m_TextPosition, m_ImageTeamLogo, new Element { Grow = 1, Children = [m_TextName] }, m_TextCapacity],
            },
        ];
    }

    /// <summary>Shows a team at a place, counted from 1.</summary>
    public void Setup(int position, TeamApi.Team team)
    {
        m_Team = team;
        m_TextPosition.Text = position.ToString(CultureInfo.InvariantCulture);
        m_ImageTeamLogo.Picture = GameUtils.GetTeamBannerSprite(team.logoId);
        // Labels read markup, as the sprite tag below shows, so a name has to be escaped to appear
        // as it was typed.
        m_TextName.Text = Markup.Escape(team.name);
        m_TextCapacity.Text = $"<sprite tint=1 name=font_social> {team.members.Count}/{Global.TEAM_MAX_MEMBERS}";
        // Follows the full flag of the team, not the count written above.
        m_TextCapacity.Color = (team.full ? Palette.Craft : Palette.Go).Base;
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Card(area);
}
