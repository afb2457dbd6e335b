/*
 * Collects a team's badge, name, description, type and required level, and sends them as a
 * creation or an update. SetupCreate or SetupEdit goes first: both fill the fields through Setup,
 * which also records the mode. A press on the supplied button then checks the coins for a new
 * team, checks the entries, marks the button as BUSY and starts the request; OnAnswer ends it.
 * That BUSY state doubles as the lock of the form, because both setup methods return early while
 * it lasts.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Starveil.Net;
using Starveil.Shop;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>The form for creating a team, and for editing it later. The name of a team cannot be changed.</summary>
public sealed class TeamCreationHandler : Element
{
    private const int LongestLevel = 5;

    private readonly PictureElement m_Banner = new() { Width = 275, Height = 330, Anchors = Anchors.Middle };
    private readonly RoundButton m_BannerButton = new(Icons.Pencil)
    {
        Name = "ChangeBanner",
        Tone = Palette.Calm,
        Anchors = Anchors.Bottom,
        Pivot = new Vector2(0.5f),
        Position = new Vector2(134, -50),
    };
    private readonly TextField m_TeamName = new() { Name = "TeamName", Limit = TeamWords.LONGEST_NAME };
    private readonly TextField m_TeamDescription = new()
    {
        Name = "Description",
        Limit = TeamWords.LONGEST_DESCRIPTION,
        IsMultiline = true,
        Height = 150,
    };
    private readonly TextField m_RequiredLevel = new() { Name = "RequiredLevel", Kind = TextKind.NUMBER, Limit = LongestLevel };
    private readonly Label m_NameLabel = Caption(), m_DescriptionLabel = Caption(), m_TypeLabel = Caption(), m_LevelLabel = Caption();
    private readonly ChoiceGroup m_Type = new();
    private readonly Tab m_Open = new(), m_Closed = new();
    private readonly Button m_Button;

    /// <summary>
    /// Sent as logoId. It changes through SetTeamBadge alone, so that the number and the picture on
    /// the form stay in step.
    /// </summary>
    private int m_BadgeIndex;
    private bool m_IsEdit;
    private Action? m_OnDone;

    /// <param name="button">The button that sends the form. It can be anywhere on the screen.</param>
    public TeamCreationHandler(Button button)
    {
        // The caller supplies the button, but its click and its State are controlled from here.
        // Code elsewhere that resets State would lift the lock on a pending request.
        m_Button = button;
        m_Button.OnClick = OnButtonClicked;
        m_BannerButton.OnClick = OnTeamBadgeClicked;
        m_Open.Group = m_Closed.Group = m_Type;
        // The text may wrap to a second line but must not contain line breaks.
        m_TeamDescription.Filter = (_, _, letter) => letter.Value == '\n' ? null : letter;
        Children =
        [
            new Column
            {
                Gap = Space.S,
                Children =
                [
                    new BannerStage { Height = 320, OnTap = _ => OnTeamBadgeClicked(), Children = [m_Banner, m_BannerButton] },
                    Labelled(m_NameLabel, m_TeamName), Labelled(m_DescriptionLabel, m_TeamDescription),
                    new Row
                    {
                        Gap = Space.M,
                        Children =
                        [
                            Labelled(m_TypeLabel, new Row { Gap = 12, Children = [m_Open, m_Closed] }, grow: 2),
                            Labelled(m_LevelLabel, m_RequiredLevel, grow: 1),
                        ],
                    },
                ],
            },
        ];
    }

    private static PersistentManagers Managers => PersistentManagers.Instance;
    /// <summary>
    /// Anything but the closed tab counts as open, the same fallback that Setup uses for team.type.
    /// </summary>
    private Global.TEAM_TYPE ChosenType => m_Type.Selected == m_Closed ? Global.TEAM_TYPE.CLOSED : Global.TEAM_TYPE.OPEN;

    /// <summary>An empty form for a new team. While the server is still founding the last one, the form stays as it was sent.</summary>
    public void SetupCreate()
    {
        // Setup would enable the button and replace m_IsEdit and m_OnDone, which OnAnswer still
        // needs for the request under way.
        if (m_Button.State == ButtonState.BUSY) return;
        Setup(new TeamApi.Team(), isEdit: false, onDone: null);
        // Setup has just written the level of the blank team as a number. An empty field is valid
        // for a new team and is sent as level 0.
        m_RequiredLevel.Text = "";
        m_Button.Text = $"{LocalizedTexts.Create} <sprite name=font_icon_coin> {Global.TEAM_CREATION_PRICE}";
    }

    /// <summary>The settings of a team. While the server is still saving earlier changes, the form stays as it was sent.</summary>
    /// <param name="onDone">Run when the server has the changes.</param>
    public void SetupEdit(TeamApi.Team team, Action onDone)
    {
        if (m_Button.State == ButtonState.BUSY) return;
        Setup(team, isEdit: true, onDone);
        m_Button.Text = LocalizedTexts.Save;
    }

    private void Setup(TeamApi.Team team, bool isEdit, Action? onDone)
    {
        (m_NameLabel.Text, m_DescriptionLabel.Text, m_TypeLabel.Text, m_LevelLabel.Text) =
            (TeamTexts.Name, TeamTexts.Description, LocalizedTexts.Type, LocalizedTexts.RequiredLevel);
        (m_Open.Text, m_Closed.Text) = (LocalizedTexts.TypeOpen, LocalizedTexts.TypeClosed);
        (m_IsEdit, m_OnDone, m_Button.State) = (isEdit, onDone, ButtonState.ENABLED);
        SetTeamBadge(team.logoId);
        (m_TeamName.Text, m_TeamName.Interactable) = (team.name, !isEdit);
        m_TeamDescription.Text = team.description;
        m_RequiredLevel.Text = team.requiredLevel.ToString(CultureInfo.InvariantCulture);
        m_Type.Select(team.type == Global.TEAM_TYPE.CLOSED ? m_Closed : m_Open);
    }

    private void SetTeamBadge(int index)
    {
        m_BadgeIndex = index;
        m_Banner.Picture = GameUtils.GetTeamBannerSprite(index);
    }

    private void OnTeamBadgeClicked() => PopupChooseTeamBadgeHandler.Open(m_BadgeIndex, SetTeamBadge);

    private void OnButtonClicked()
    {
        // Comes before the check of the entries, so a player who is short of coins hears of that
        // first. Nothing is deducted here, and an edit skips the price.
        if (!m_IsEdit && GameUtils.PlayerData.GetCurrentSoftCurrency() < Global.TEAM_CREATION_PRICE)
        {
            ShopPopupHandler.TellOfShortage(LocalizedTexts.NotEnoughCoins);
            return;
        }
        if (FindComplaint(out var level) is { } complaint)
        {
            GameUtils.ShowToast(complaint);
            return;
        }
        // Set before the request starts, so that neither setup method can refill the form until
        // OnAnswer has run.
        m_Button.State = ButtonState.BUSY;
        // Runs on the managers, because the team is created even if the player leaves the form.
        var description = m_TeamDescription.Text;
        // An update carries no name, in line with the locked name field. Both replies end in
        // OnAnswer and differ in the text for success.
        Managers.StartRoutine(m_IsEdit
            ? TeamApi.UpdateTeam(new() { logoId = m_BadgeIndex, description = description, requiredLevel = level, teamType = ChosenType },
                (code, _, message) => OnAnswer(code, message, LocalizedTexts.ChangesApplied))
            : TeamApi.CreateTeam(
                new() { logoId = m_BadgeIndex, name = m_TeamName.Text, description = description, type = ChosenType, requiredLevel = level },
                (code, _, message) => OnAnswer(code, message, LocalizedTexts.TeamCreated)));
    }

    /// <summary>Returns the reason why the form cannot be sent; null if it can.</summary>
    private string? FindComplaint(out int level)
    {
        // The first complaint wins, in the order name, description, level. For a player at level
        // 12, a required level of 12 passes, while 20 returns the text filled with 20 and 12.
        var player = GameUtils.PlayerData;
        level = 0;
        if (!m_IsEdit && TeamApi.ValidateTeamName(m_TeamName.Text) is { } aboutName) return aboutName;
        if (TeamApi.ValidateTeamDescription(m_TeamDescription.Text) is { } aboutDescription) return aboutDescription;
        // An edit has to state a level, while a new team falls through with the 0 from above.
        if (m_IsEdit && m_RequiredLevel.Text.Length == 0) return LocalizedTexts.LevelRequiredEmpty;
        // "-3" parses as an int, so negative levels need their own test. Text that is no number,
        // or too large for an int, already fails in TryParse.
        if (m_RequiredLevel.Text.Length > 0 && (!int.TryParse(m_RequiredLevel.Text, CultureInfo.InvariantCulture, out level) || level < 0))
            return LocalizedTexts.LevelRequiredEmpty;
        return player.m_Level < level ? Texts.Fill(LocalizedTexts.LevelRequired, level, player.m_Level) : null;
    }

    private void OnAnswer(ResponseCode code, string message, string done)
    {
        // Enabled before m_OnDone runs, because a callback that calls SetupEdit again would be
        // turned away while the button is BUSY.
        m_Button.State = ButtonState.ENABLED;
        GameUtils.ShowToast(code == ResponseCode.SUCCESS ? done : message);
        // m_OnDone is null for a new team, so a successful creation ends with the toast. A failed
        // edit does too, while a failed creation also starts TeamMembership.Check.
        if (code == ResponseCode.SUCCESS) m_OnDone?.Invoke();
        else if (!m_IsEdit) Managers.StartRoutine(TeamMembership.Check());
    }

    private static Column Labelled(Label label, Element part, float grow = 0) => new() { Gap = 6, Grow = grow, Children = [label, part] };

    private static Label Caption() => new() { Style = TypeScale.Label, Color = Palette.InkSoft, AlignX = Align.START };

    private sealed class BannerStage : Element
    {
        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Glow(area.MidX, area.MidY, 230, Palette.Gold.Fade(0.6));
    }
}
