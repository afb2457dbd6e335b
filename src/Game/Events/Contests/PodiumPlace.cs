/*
 * Draws one podium card for a place from 1 to 3. The constructor fixes what depends on the place:
 * colour, height and medal. Setup only swaps the rewards, so it can run again.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Economy;
using Starveil.Social;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>One of the first three places, with its rewards.</summary>
internal sealed class PodiumPlace : Element
{
    private const int MostRewards = 3;
    /// <summary>
    /// Extra top margin per place: 0 for the first, 18 for the second and 36 for the third, so
    /// lower places start lower.
    /// </summary>
    private const float StepDown = 18;

    private static readonly Tone[] Tones = [Palette.Prize, Palette.Silver, Palette.Copper];

    private readonly Tone m_Tone;
    private readonly RewardHandler[] m_Rewards = [.. Enumerable.Range(0, MostRewards).Select(_ => new RewardHandler(86) { AlignY = Align.CENTER })];

    /// <summary>
    /// The position must be 1, 2 or 3, as it indexes Tones after subtracting 1.
    /// </summary>
    public PodiumPlace(int position)
    {
        (m_Tone, Grow, Margin) = (Tones[position - 1], 1, new Edges(0, Space.M + (position - 1) * StepDown, 0, 0));
        var medal = new RankingPositionHandler { Anchors = Anchors.Top, Height = 92, Position = new Vector2(0, 6) };
        medal.Setup(position);
        Children = [new Row { Justify = Justify.CENTER, Gap = 4, Margin = new Edges(0, 30, 0, 0), Children = [.. m_Rewards] }, medal];
    }

    /// <summary>Shows the rewards for the place, or the first ones if there is no room for all.</summary>
    public void Setup(IReadOnlyList<PurchaseDef.Item> items)
    {
        foreach (var (i, view) in m_Rewards.Index())
        {
            // Set on each call, so a view left from a longer list disappears: with two items, the
            // third view is hidden.
            view.Active = i < items.Count;
            if (view.Active) view.Setup(items[i]);
        }
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        canvas.Card(area, Radius.BUTTON);
        canvas.Round(area, Radius.BUTTON, m_Tone.Light.Fade(0.75), m_Tone.Light.Fade(0.15));
        canvas.Outline(area, Radius.BUTTON, 5, m_Tone.Base, m_Tone.Deep);
    }
}
