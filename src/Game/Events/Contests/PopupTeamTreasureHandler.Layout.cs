/*
 * Arranges the team treasure popup: a sea panel with the team's name, the chests and the progress
 * bar, above the ranking of the members. The chests and the bar sit in separate elements with the
 * same right margin, so a fraction of the width means the same point in both. The other part of
 * the class relies on this when it places chests and the boat by fractions.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Events;

public sealed partial class PopupTeamTreasureHandler
{
    /// <summary>
    /// Keeps the boat from sitting on the very start of the bar when there is little or no
    /// progress.
    /// </summary>
    private const float m_SliderIconMinimumValue = 0.04f;

    // The last chest is centred on the end of the bar.
    private const float HalfChest = 92;

    private readonly PictureElement m_TeamImage = new() { Width = 72, Height = 84 };
    private readonly Label m_TeamNameText = new()
    {
        Style = TypeScale.Heading with { Size = 42 },
        Color = Palette.GoldLight,
        AlignX = Align.START,
        Grow = 1,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly Label m_TeamProgressText = new() { Style = TypeScale.Heading, Color = SKColors.White, AlignX = Align.END };
    private readonly ProgressBar m_TeamProgressSlider = new() { Tone = Palette.Prize, Height = 60 };
    private readonly PictureElement m_TeamProgressIcon = new()
    {
        Picture = new PiecePicture(Sprite.TIN_BOAT),
        Width = 104,
        Height = 104,
        Position = new Vector2(0, -20),
    };
    /// <summary>
    /// The right margin must equal that of the bar in Layout, or the chests no longer line up with
    /// the ends of their segments. It also leaves room for the right half of the last chest.
    /// </summary>
    private readonly Element m_ContainerRewardSlots = new() { Grow = 1, Margin = new Edges(0, 0, HalfChest, 0) };
    private readonly Repeater<TeamTreasureRewardHandler> m_RewardSlots;
    private readonly Element m_ContainerTreasure = new Sea { Height = 484 };
    private readonly EventRanking<EventLeaderboardEntryHandler> m_Ranking = new(() => new EventLeaderboardEntryHandler(isCrew: true));
    /// <summary>
    /// The event whose progress the panel last held, or empty before the first setup. Setup
    /// compares it to decide whether old values may stay visible.
    /// </summary>
    private string m_ShownEventId = "";

    /// <summary>
    /// The repeater needs the container, and a field initializer cannot refer to another instance
    /// field.
    /// </summary>
    public PopupTeamTreasureHandler() => m_RewardSlots = new(m_ContainerRewardSlots, () => new TeamTreasureRewardHandler());

    protected internal override Element Layout(PopupHandler popup)
    {
        // As a child of the bar, the boat can be anchored by the same fraction as the bar's value.
        m_TeamProgressSlider.Add(m_TeamProgressIcon);
        m_TeamProgressSlider.AddComponent(new TutorialHighlightHandler(HighlightedElement.TEAM_TREASURE_PROGRESSION));
        m_ContainerTreasure.Children =
        [
            new Column
            {
                Gap = 12,
                Children =
                [
                    new Row { Gap = Space.S, Height = 84, Children = [m_TeamImage, m_TeamNameText, m_TeamProgressText] },
                    m_ContainerRewardSlots,
                    new Element { Margin = new Edges(0, 0, HalfChest, 0), Children = [m_TeamProgressSlider] },
                ],
            },
        ];
        m_Paper.Rows = [m_ContainerTreasure, m_Ranking];
        return m_Paper;
    }

    /// <summary>Deep water in a golden frame.</summary>
    private sealed class Sea : Element
    {
        public Sea() => Padding = new Edges(Space.M, Space.S);

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            // The lower colour is the upper one blended with the night colour by 0.6.
            canvas.Round(area, Radius.BUTTON, Palette.Info.Deep, Palette.Info.Deep.Blend(Palette.Night, 0.6f));
            canvas.Outline(area, Radius.BUTTON, 5, Palette.GoldLight, Palette.GoldDeep);
        }
    }
}
