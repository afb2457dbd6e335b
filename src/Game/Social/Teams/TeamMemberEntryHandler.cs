/*
 * Shows one member of a team and carries out the actions that TeamMemberButtonsHandler offers for
 * them. Setup fills the row and can be repeated for another member. A tap opens the shared
 * buttons, which call Promote, Demote, Kick or View on this row. The first three end in Send, some
 * after a confirmation, and a successful reply hands the updated team to the popup, which is set
 * up again.
 */
using SkiaSharp;
using Starveil.Net;
using Starveil.Ui;
using Role = Starveil.Rules.Global.TEAM_ROLE;

namespace Starveil.Social;

/// <summary>A member of a team, and what the player may do with them.</summary>
public sealed class TeamMemberEntryHandler : PressableButton
{
    private const float SecondsBetweenRows = 0.1f, SecondsOfAppearing = 0.2f;

    private readonly PopupTeamInfoHandler m_Popup;
    private readonly TeamMemberButtonsHandler m_Buttons;
    private readonly EntryBackgroundHandler m_ImageBackground = new();
    private readonly RankingPositionHandler m_RankingPosition = new();
    private readonly AvatarView m_Avatar = new(112) { AlignY = Align.CENTER };
    private readonly Label m_TextName = RowText.Name(), m_TextWealth = RowText.Amount(), m_TextLevel = RowText.Second();
    private readonly Label m_TextRole = new() { Style = TypeScale.Label with { Size = 28 }, Color = Palette.Calm.Base };
    private readonly Label m_TextHelps = new() { Style = TypeScale.Label with { Size = 28 }, Color = Palette.InkSoft, AlignX = Align.END };

    private Profile m_Profile = new();
    private TeamApi.TeamMember m_Member = new();

    public TeamMemberEntryHandler(PopupTeamInfoHandler popup, TeamMemberButtonsHandler buttons)
    {
        (m_Popup, m_Buttons, Height, OnClick) = (popup, buttons, 132, OnClicked);
        Children =
        [
            m_ImageBackground,
            new Row
            {
                Gap = 16,
                Padding = new Edges(4, 4, Space.S, 4),
                Children =
                [
                    m_RankingPosition, m_Avatar,
                    new Column
                    {
                        Grow = 1,
                        Gap = 4,
                        Justify = Justify.CENTER,
                        Children = [m_TextName, new Row { Gap = 14, Children = [m_TextLevel, m_TextRole] }],
                    },
                    new Column { Gap = 4, Justify = Justify.CENTER, Children = [m_TextWealth, m_TextHelps] },
                ],
            },
        ];
    }

    /// <summary>Shows a member at a place, counted from 1.</summary>
    /// <param name="appears">Whether the rows appear one after another.</param>
    public void Setup(int position, Profile profile, TeamApi.TeamMember member, bool appears)
    {
        (m_Profile, m_Member, Name) = (profile, member, $"Member {profile.uId}");
        m_ImageBackground.Setup(profile.isPlayer, position);
        m_RankingPosition.Setup(position);
        m_Avatar.Setup(profile);
        m_TextName.Text = TextFormatter.FormatProfileName(profile, useNamelessText: true);
        m_TextRole.Text = member.role == Role.MEMBER ? "" : TextFormatter.FormatTeamRole(member.role);
        m_TextWealth.Text = TextFormatter.FormatWealth(profile.colValue, withIcon: true);
        m_TextHelps.Text = $"<sprite name=font_icon_lives> {member.helps}";
        m_TextLevel.Text = Texts.Fill(LocalizedTexts.LevelAbbreviate, profile.level);
        // A row that is set up again may still be fading in, and the old tween would go on
        // changing Alpha.
        this.KillTweens();
        Alpha = appears ? 0 : 1;
        // Place 3 waits 0.3 seconds and then fades in for 0.2, so the rows follow each other in
        // the order of their places.
        if (appears) new Sequence(this).AppendDelay(position * SecondsBetweenRows).Append(this.FadeTo(1, SecondsOfAppearing)).Play();
    }

    public void Promote()
    {
        if (m_Member.role == Role.LEADER) return;
        // Adding 1 relies on the roles being numbered in order of rank. Promoting a sub-leader
        // makes them the leader, which is a handover and so needs a confirmation.
        if (m_Member.role != Role.SUB_LEADER) ChangeRole(m_Member.role + 1, TeamTexts.Promoting);
        else Ask(TeamTexts.PromoteConfirmation, TeamTexts.HandOver, () => ChangeRole(Role.LEADER, TeamTexts.Promoting));
    }

    public void Demote()
    {
        // MEMBER is the lowest role here, so there is nothing to subtract from it.
        if (m_Member.role != Role.MEMBER) ChangeRole(m_Member.role - 1, TeamTexts.Demoting);
    }

    public void Kick() =>
        Ask(TeamTexts.KickConfirmation, TeamTexts.Kick, () => Send(told => TeamApi.KickMember(m_Profile.uId ?? "", told), TeamTexts.Kicking));

    public void View() => PopupViewProfileHandler.Open(m_Profile);

    /// <summary>
    /// Left empty because m_ImageBackground draws behind the content in place of the button's own
    /// look.
    /// </summary>
    protected override void Paint(SKCanvas canvas, SKRect area) { }

    private void OnClicked()
    {
        // A tap on the player's own row does nothing. The role is read from the popup at the tap,
        // so it matches the team shown then.
        if (!m_Profile.isPlayer) m_Buttons.Setup(this, m_Popup.PlayerRole, m_Member.role);
    }

    /// <summary>
    /// m_TextName already holds the formatted name, so it goes into the question as it is.
    /// </summary>
    private void Ask(string question, string answer, Action onConfirm) => GameUtils.ShowConfirmationPopup(
        LocalizedTexts.AlertTitle, Texts.Fill(question, $"<b>{m_TextName.Text}</b>"), onConfirm,
        onCancel: null, showConfirm: true, showCancel: false, answer);

    private void ChangeRole(Role role, string problem) => Send(told => TeamApi.ChangeMemberRole(m_Profile.uId ?? "", role, told), problem);

    /// <param name="problem">The text to show if the request fails, with a placeholder for the reason.</param>
    private void Send(Func<Action<ResponseCode, TeamApi.Team?, string>, IEnumerator> request, string problem)
    {
        // Disabled until the reply arrives, because the row may show another member by then.
        State = ButtonState.DISABLED;
        // Runs on the managers, so the reply is handled even if the row is destroyed meanwhile.
        PersistentManagers.Instance.StartRoutine(request((code, team, message) =>
        {
            State = ButtonState.ENABLED;
            // A success sets up the whole popup from the returned team, because a kick, for
            // example, changes more than this row. Without a team in the reply, the popup stays as
            // it is.
            if (code != ResponseCode.SUCCESS) GameUtils.ShowToast(Texts.Fill(problem, message));
            else if (team != null) m_Popup.Setup(team);
        }));
    }
}
