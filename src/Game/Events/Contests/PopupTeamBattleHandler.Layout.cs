/*
 * Arranges the team battle popup: the player's own progress on top, then two tabs, then the
 * rankings they switch between. Layout wires the tabs to ShowTab, which reads the selected tab and
 * shows the matching ranking. The loading sign and the content share one space, and the other part
 * of the class makes one of them active at a time. ShowTab depends on that state, as it animates
 * only when the content is visible.
 */
using System.Numerics;
using Starveil.Economy;
using Starveil.Social;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Events;

public sealed partial class PopupTeamBattleHandler
{
    /// <summary>
    /// The slide lasts this long for both movement and fade, and starts 48 units to the side.
    /// </summary>
    private const float SecondsOfSlide = 0.32f, SlideWidth = 48;

    private readonly RadialLoading m_ContainerLoading = new() { Anchors = Anchors.Middle, Color = Palette.GoldShade };
    private readonly Column m_ContainerContent = new() { Gap = Space.S };

    private readonly AvatarView m_PlayerAvatar = new(120) { AlignY = Align.CENTER };
    private readonly Label m_ProgressionTextHeader = new()
    {
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Color = Palette.Ink,
        AlignX = Align.START,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly ProgressBar m_ProgressSlider = new() { Tone = Palette.Craft };
    private readonly Label m_TextCompleted = new() { Style = TypeScale.Label, Color = Palette.InkSoft, AlignX = Align.START };
    /// <summary>
    /// Shares its cell with the reward below; SetupProgress shows the reward until the last step is
    /// done, and this sign afterwards.
    /// </summary>
    private readonly Sign m_SignCompleted = new(Icons.Check, Palette.Go, 96) { Anchors = Anchors.Middle };
    private readonly RewardHandler m_ProgressRewardHandler = new(104) { Anchors = Anchors.Middle };

    private readonly ChoiceGroup m_Tabs = new();
    private readonly Tab m_TeamsButton = new(), m_PlayersButton = new();
    private readonly EventRanking<EventLeaderboardTeamEntryHandler> m_TeamRanking = new(() => new EventLeaderboardTeamEntryHandler());
    /// <summary>
    /// Teammates get no reward for their place here, so their rows keep no room for one.
    /// </summary>
    private readonly EventRanking<EventLeaderboardEntryHandler> m_PlayerRanking = new(
        () => new EventLeaderboardEntryHandler(isCrew: true, hasRewards: false));

    protected internal override Element Layout(PopupHandler popup)
    {
        // Both tabs need the same group, as ShowTab compares the group's selection with the teams
        // tab.
        m_TeamsButton.Group = m_PlayersButton.Group = m_Tabs;
        m_Tabs.OnChange = _ => ShowTab();
        m_PlayerAvatar.OnTap = _ => m_PlayerAvatar.OpenViewProfilePopup();
        var ownProgress = new Card
        {
            Children =
            [
                new Row
                {
                    Gap = Space.S,
                    Children =
                    [
                        m_PlayerAvatar,
                        new Column
                        {
                            Grow = 1,
                            Gap = 12,
                            Justify = Justify.CENTER,
                            Children = [m_ProgressionTextHeader, m_ProgressSlider, m_TextCompleted],
                        },
                        new Element { Width = 124, Children = [m_ProgressRewardHandler, m_SignCompleted] },
                    ],
                },
            ],
        };
        // Lets the tutorial point at the whole card, not just at the bar.
        ownProgress.AddComponent(new TutorialHighlightHandler(HighlightedElement.TEAM_BATTLE_PROGRESSION));
        m_ContainerContent.Children =
        [
            ownProgress,
            new Row { Gap = 14, Children = [m_TeamsButton, m_PlayersButton] },
            new Element { Grow = 1, Children = [m_TeamRanking, m_PlayerRanking] },
        ];
        // Both elements lie in one growing container, so swapping them does not change the layout
        // around them.
        m_Paper.Rows = [new Element { Grow = 1, Children = [m_ContainerContent, m_ContainerLoading] }];
        return m_Paper;
    }

    private void ShowTab()
    {
        // Anything but the teams tab, even an empty selection, counts as the players' tab.
        var isTeams = m_Tabs.Selected == m_TeamsButton;
        (m_TeamRanking.Active, m_PlayerRanking.Active) = (isTeams, !isTeams);
        Element shown = isTeams ? m_TeamRanking : m_PlayerRanking;
        // An earlier slide may still be running after quick taps. It has to stop before the
        // position and alpha are set, or it would overwrite them.
        shown.KillTweens();
        (shown.Position, shown.Alpha) = (Vector2.Zero, 1);
        // OnLoadFinished selects the first tab while the content is still hidden, so the first
        // ranking appears in place without a slide.
        if (!m_ContainerContent.Active) return;
        // Each list comes from the side of its own tab: teams from -48 on the left, players from
        // 48 on the right.
        shown.MoveTo(Vector2.Zero, SecondsOfSlide).From(new Vector2(isTeams ? -SlideWidth : SlideWidth, 0)).With(Ease.OUT_CUBIC).Play();
        shown.FadeTo(1, SecondsOfSlide).From(0f).Play();
    }

    /// <summary>
    /// Called from each Setup, so the texts are read again whenever the popup is filled.
    /// </summary>
    private void SetupTexts() =>
        (m_TeamsButton.Text, m_PlayersButton.Text, m_TextCompleted.Text) = (TeamTexts.Teams, EventTexts.Crew, EventTexts.EveryStepDone);
}
