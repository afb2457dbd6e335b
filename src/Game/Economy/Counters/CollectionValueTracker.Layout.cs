/*
 * Builds the counter in one of two layouts and writes values into it. The small layout is a
 * caption and a number in a row; the large one adds a title, a progress bar and the next reward.
 * The constructor decides once, and the fields of the large layout stay null in the small one.
 * ShowValue is the one place that changes the shown value, so both a direct update and each step
 * of a count pass through it.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.App;
using Starveil.Ui;

namespace Starveil.Economy;

public sealed partial class CollectionValueTracker
{
    private const float RewardSize = 170;

    private static readonly ParticleStyle Glints = new()
    {
        Rate = 60,
        Duration = 0.8f,
        Area = new Vector2(340, 14),
        Size = new(10, 30),
        Speed = new(5, 40),
        Life = new(0.5f, 1),
        Glows = true,
        Colors = [Palette.GoldLight.WithAlpha(0), SKColors.White, Palette.Gold.WithAlpha(0)],
    };

    private readonly Badge m_Exclamation = new() { Text = "!", Position = new Vector2(-12, 4) };
    private readonly Label m_CollectionValueText;
    private readonly Label? m_Caption;

    // Only the large counter shows the next reward.
    private readonly Element? m_Way;
    /// <summary>
    /// Set together with m_Slider in the large layout. ShowValue tests only m_Slider and relies on
    /// the others being there too.
    /// </summary>
    private readonly Label? m_TitleText, m_PreviousValueText, m_NextValueText;
    private readonly ProgressBar? m_Slider;
    private readonly RewardHandler? m_NextReward;
    private readonly ParticleElement? m_SliderParticles;

    /// <param name="isLarge">
    /// Whether to show a plate with the player's title, the progress to the next reward and the reward itself, instead of a single line.
    /// </param>
    public CollectionValueTracker(bool isLarge = false)
    {
        // The small layout returns early, so what is built below exists only for the large one.
        if (!isLarge)
        {
            // Players also tap the exclamation mark beside the line.
            (Height, TouchMargin, AlignX) = (44, new Edges(12, 22, 64, 22), Align.START);
            m_CollectionValueText = new Label { Style = TypeScale.Label with { Size = 35 }, Color = Palette.GoldLight };
            Children =
            [
                new Row
                {
                    Gap = 10,
                    Children =
                    [
                        m_Caption = new Label { Style = TypeScale.Caption with { Size = 29 }, Color = Palette.GoldLight.Fade(0.9) },
                        m_CollectionValueText,
                    ],
                },
                m_Exclamation,
            ];
            // Beside the line, whose last digits it would hide.
            (m_Exclamation.Position, m_Exclamation.Scale) = (new Vector2(32, 22), new Vector2(0.8f));
            return;
        }

        Height = 290;
        m_CollectionValueText = new Label { Style = TypeScale.Title with { Size = 72 }, Finish = FestiveText.Gold, AlignX = Align.START };
        m_TitleText = new Label { Style = TypeScale.Label, Color = Palette.Mist, AlignX = Align.START };
        m_PreviousValueText = new Label { Style = TypeScale.Caption, Color = Palette.GoldLight, AlignX = Align.START };
        m_NextValueText = new Label { Style = TypeScale.Caption, Color = Palette.GoldLight, AlignX = Align.END };
        m_SliderParticles = new ParticleElement(Glints);
        m_Slider = new ProgressBar { Height = 44, Tone = Palette.Prize, Children = [m_SliderParticles] };
        m_NextReward = new RewardHandler(RewardSize)
        {
            IsLit = true,
            Anchors = Anchors.MiddleRight,
            Pivot = new Vector2(1, 0.5f),
            Position = new Vector2(-33, 0),
        };
        Children =
        [
            new Plate { Corner = 54 },
            new Artwork(canvas => canvas.Medallion(Icons.Gem, Palette.Calm, 104, 92, 132)),
            new Column
            {
                Margin = new Edges(190, 26, 230, 0),
                AlignY = Align.START,
                Children = [m_CollectionValueText, m_TitleText],
            },
            m_Way = new Column
            {
                Margin = new Edges(Space.M, 178, 230, 0),
                AlignY = Align.START,
                Gap = 14,
                Children = [m_Slider, new Row { Children = [m_PreviousValueText, new Element { Grow = 1 }, m_NextValueText] }],
            },
            m_NextReward,
            m_Exclamation,
        ];
    }

    public override string ShownText => m_CollectionValueText.Text;

    private void ShowValue(int value)
    {
        // Kept before it is overwritten, because the loop below needs the old value to see which
        // steps were crossed.
        var before = m_ShownValue;
        m_ShownValue = value;
        m_CollectionValueText.Text = TextFormatter.FormatWealth(value);
        if (m_Slider == null) return;

        var titles = GameUtils.DataManager.GetTitlesData()!.m_Titles;
        // Takes the last title whose wealth is reached, which relies on titles in ascending order.
        // Below the first threshold it falls back to the first title, so the list must not be
        // empty.
        m_TitleText!.Text = titles.LastOrDefault(title => title.m_Wealth <= value, titles[0]).m_Tid.ToString();

        // The amount of the last step already reached, where the bar begins. It is 0 before the
        // first step.
        var (reached, hasPassed, hasNext) = (0, false, false);
        foreach (var step in GameUtils.GameLogic.GetWealthProgressionRewards())
        {
            // The first step above the value is the next reward, so the steps must come in
            // ascending order. A value equal to an amount has reached that step.
            if (value < step.m_Amount)
            {
                hasNext = true;
                // The share of the way between two steps. With steps at 100 and 300, a value of
                // 150 gives 50 / 200 = 0.25. The cast prevents an integer division, which would
                // give 0.
                m_Slider.Value = (value - reached) / (float)(step.m_Amount - reached);
                m_PreviousValueText!.Text = TextFormatter.FormatNumber(reached);
                m_NextValueText!.Text = TextFormatter.FormatNumber(step.m_Amount);
                m_NextReward!.Setup(step.m_Rewards[0]);
                break;
            }
            // Only steps that the value has reached get here. Going from 90 to 120 crosses a step
            // at 100, while showing 120 again does not, so a mere refresh plays no glints.
            hasPassed |= before < step.m_Amount;
            reached = step.m_Amount;
        }
        // Once all steps are reached, the loop ends without a next one, and the bar and the reward
        // are hidden instead of showing old contents.
        m_Way!.Active = m_NextReward!.Active = hasNext;
        if (hasPassed) m_SliderParticles!.Particles.Play();
    }
}
