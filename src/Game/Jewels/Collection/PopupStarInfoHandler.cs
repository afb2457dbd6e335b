/*
 * Fills a popup that explains one goal of a set. The parameterless Setup sets the title and Layout
 * puts the prepared elements on the paper, while the public Setup fills in the goal's text, the
 * progress and the rewards. They share the same fields, so the reward handlers are created once
 * and then only filled, shown or hidden. SetProgressionSlot opens the popup and passes in the
 * progress it last worked out.
 */
using SkiaSharp;
using Starveil.Content;
using Starveil.Economy;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>Explains the next star of a set: what it asks for, how far the player is, and what it brings.</summary>
[Popup(PopupManager.PopupType.SET_STAR_INFO, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed class PopupStarInfoHandler : CustomPopupBehaviour
{
    private const float RewardSize = 170, StarSize = 230;

    private readonly PopupPaper m_Paper = new() { Width = 888 };
    private readonly Label m_TextGoalDescription = new() { Style = TypeScale.Heading, Color = Palette.Ink };
    private readonly ProgressBar m_ProgressBar = new() { Tone = Palette.Prize, Margin = new Edges(Space.M, 0) };
    private readonly Row m_ContainerRewards = new() { Gap = Space.M, Justify = Justify.CENTER };
    private readonly RewardHandler[] m_Rewards = [.. Enumerable.Range(0, 4).Select(_ => new RewardHandler(RewardSize))];

    public void Setup(JewelSetDataDef.SetCompletionData goal, int progress)
    {
        m_TextGoalDescription.Text = goal.GetRequirementText(withIcon: false);
        // The cast keeps the fraction: 3 of 4 gives 0.75, where integer division would give 0.
        m_ProgressBar.Value = progress / (float)goal.m_RequirementAmount;
        m_ProgressBar.Text = $"{progress}/{goal.m_RequirementAmount}";
        var items = GameUtils.MergeItems([.. goal.m_Rewards.SelectMany(reward => reward.m_ShopItem.m_Items ?? [])]);
        foreach (var (i, reward) in m_Rewards.Index())
        {
            // With two merged items, the handlers 0 and 1 are filled and the others are hidden.
            // The check also keeps the index inside the list.
            reward.Active = i < items.Count;
            if (reward.Active) reward.Setup(items[i]);
        }
    }

    protected internal override Element Layout(PopupHandler popup)
    {
        m_ContainerRewards.Children = [.. m_Rewards];
        m_Paper.Rows =
        [
            new Element
            {
                Height = StarSize,
                Children =
                [
                    new TurningRays(StarSize, Palette.Gold.Fade(0.35)) { Anchors = Anchors.Middle },
                    new Artwork(PaintStar) { Width = StarSize, Height = StarSize, Anchors = Anchors.Middle },
                ],
            },
            m_TextGoalDescription, m_ProgressBar, new Hollow { Children = [m_ContainerRewards] },
        ];
        return m_Paper;
    }

    protected internal override void Setup() => m_Paper.Title = JewelTexts.NextStar;

    private static void PaintStar(SKCanvas canvas)
    {
        const float middle = StarSize / 2;
        // Painted from back to front: a faint star 10 lower as a shadow, a darker one as the rim,
        // and a slightly smaller one 4 higher as the face.
        canvas.Icon(Icons.Star, middle, middle + 10, StarSize, Palette.Bronze.Fade(0.3));
        canvas.Icon(Icons.Star, middle, middle, StarSize, Palette.GoldDeep);
        canvas.Icon(Icons.Star, middle, middle - 4, StarSize * 0.93f, Palette.GoldLight, Palette.GoldShade);
    }
}
