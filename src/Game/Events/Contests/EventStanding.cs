using Starveil.Economy;
using Starveil.Social;
using Starveil.Ui;
using Item = Starveil.Rules.PurchaseDef.Item;

namespace Starveil.Events;

/// <summary>The parts that all rows in event rankings have in common: the points, and the reward for the place.</summary>
internal sealed class EventStanding
{
    private readonly PictureElement m_ImagePoints = new() { Width = 52, Height = 52, AlignY = Align.CENTER };
    private readonly Label m_TextPoints = RowText.Amount();
    private readonly RewardHandler m_RewardHandler = new(88) { Anchors = Anchors.Middle };

    /// <param name="hasRewards">Whether any place has a reward, so that every row keeps room for one.</param>
    public EventStanding(bool hasRewards = true)
    {
        Score = new Row { Gap = 8, Justify = Justify.END, Children = [m_ImagePoints, m_TextPoints] };
        Reward = new Element { Width = hasRewards ? 96 : 0, Children = [m_RewardHandler] };
    }

    public Element Score { get; }

    public Element Reward { get; }

    /// <summary>Fills the row. Several rewards are shown as one present, with a tooltip that lists them.</summary>
    public void Setup(IPicture? icon, string points, IReadOnlyList<Item> rewards, bool hideDuration)
    {
        (m_ImagePoints.Picture, m_TextPoints.Text) = (icon, points);
        m_RewardHandler.Active = rewards.Count > 0;
        if (rewards.Count == 1) m_RewardHandler.Setup(rewards[0], hideDuration);
        else if (rewards.Count > 1) m_RewardHandler.SetupBundle(rewards, 0);
    }
}
