/*
 * Shows the three podium places and the ranking by collection value, with the description on a
 * separate sheet in front. The base class sets up the paper's banner and its timer first, and
 * Setup then adjusts that banner, fills the podium and loads the ranking. The sheet is part of the
 * same popup, so OnClose has to deal with it before the popup may go.
 */
using Starveil.Net;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Ui.PopupManager;

namespace Starveil.Events;

/// <summary>The contest for the most valuable collection: the rewards for the first three places, and the ranking.</summary>
[Popup(PopupType.LUXURY_CHALLENGE, PopupMemoryMode.ON_DEMAND)]
public sealed class PopupLuxuryChallengeHandler : RankingPopupBase
{
    // By place. On the screen, the first one is in the middle.
    private readonly PodiumPlace[] m_RewardsTop = [new(1), new(2), new(3)];
    private readonly EventRanking<LuxuryChallengeEntryHandler> m_Ranking = new(() => new LuxuryChallengeEntryHandler());
    private readonly EventPaper m_InfoPaper = new();
    private readonly Label m_TextInfo = new() { Style = TypeScale.Body, Color = Palette.Ink };
    private readonly PopupLayer m_ContainerInfo;

    /// <summary>
    /// The layer is created here because a field initializer cannot refer to another instance
    /// field.
    /// </summary>
    public PopupLuxuryChallengeHandler() => m_ContainerInfo = new PopupLayer(m_InfoPaper);

    protected internal override Element Layout(PopupHandler popup)
    {
        m_Paper.Banner.OnInfo = m_ContainerInfo.Show;
        // Children run from left to right, so the order is second, first, third.
        m_Paper.Rows = [new Row { Gap = Space.S, Height = 232, Children = [m_RewardsTop[1], m_RewardsTop[0], m_RewardsTop[2]] }, m_Ranking];
        m_InfoPaper.Rows = [m_TextInfo];
        m_Paper.CloseButton.OnClick = m_InfoPaper.CloseButton.OnClick = popup.ClosePopup;
        return new Element { Children = [m_Paper, m_ContainerInfo] };
    }

    /// <summary>Closes the sheet in front of the ranking first, if it is open.</summary>
    protected internal override bool OnClose()
    {
        // Must be read before Hide changes it. With the sheet open, the first call hides it and
        // returns false; the next call returns true.
        var closes = !m_ContainerInfo.Active;
        m_ContainerInfo.Hide();
        return closes;
    }

    protected internal override void OnAfterClose() => m_Ranking.Cancel();

    protected override void Setup(RankingEvent joined, RankingEvent.RankingEventDef definition, EventDataDef template)
    {
        // A sheet left open from an earlier setup must not cover the ranking.
        m_ContainerInfo.Hide();
        m_TextInfo.Text = $"{template.m_DescriptionTID}";
        // Replaces the description that the base class has just put on this banner with an empty
        // text, as it is shown on the sheet here.
        m_Paper.Banner.Setup(template, "");
        m_InfoPaper.Banner.Setup(template, "");
        // No callback, as the paper's banner already calls OnEnded at the same date.
        m_InfoPaper.Banner.SetTime(joined.m_State.m_EndDate, onEnd: null);
        // The index starts at 0 but places start at 1. A place without a reward gets an empty
        // list, which hides its reward views.
        foreach (var (i, place) in m_RewardsTop.Index()) place.Setup(joined.GetPositionBasedReward(i + 1, isSecondary: false)?.m_Items ?? []);
        m_Ranking.Load(m_EventId, AskForRivals(joined),
            reply => m_Ranking.Fill(Standing.Of(reply), (row, _, standing) =>
            {
                row.Setup(standing.Position, standing.Profile);
                return standing.Profile.isPlayer;
            }),
            GameUtils.ShowErrorPopup);
        Explain(TutorialConfigMenus.TutorialTrigger.LUXURY_CHALLENGE_OPEN);
    }
}
