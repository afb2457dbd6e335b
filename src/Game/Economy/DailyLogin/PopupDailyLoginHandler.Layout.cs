/*
 * Builds the login popup's element tree and wires its clicks, while Setup in the same class fills
 * the elements with texts and states. The claim button and the day slots all lead to
 * OnClaimClicked, which needs no day, since SetState enables only the slot of today.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Economy;

public sealed partial class PopupDailyLoginHandler
{
    private readonly PopupPaper m_Paper = new() { Gap = Space.S };
    private readonly DailyLoginSlotHandler[] m_Slots = [.. Enumerable.Range(0, DaysOfWeek).Select(_ => new DailyLoginSlotHandler())];
    private readonly Label m_DoubleRewardsText = new()
    {
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Color = SKColors.White,
        Finish = TextFinish.Edge(Palette.Calm.Deep),
        Anchors = Anchors.Middle,
        Margin = new Edges(90, 0, 0, 0),
    };
    private readonly Element m_ContainerDoubleRewards = new Ribbon { Height = 92 };
    private readonly Button m_ClaimButton = new() { Name = "Claim", Width = 580, Height = 152, Style = TypeScale.Title };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_ClaimButton.OnClick = OnClaimClicked;
        foreach (var slot in m_Slots) slot.OnClick = OnClaimClicked;
        m_ContainerDoubleRewards.Children = [m_DoubleRewardsText];
        // The first six days fill two rows of three, and the seventh takes a row of its own below
        // them.
        m_Paper.Rows =
        [
            m_ContainerDoubleRewards, new Grid { Columns = 3, Gap = Space.S, Children = [.. m_Slots[..^1]] }, m_Slots[^1],
        ];
        m_Paper.Foot = m_ClaimButton;
        return m_Paper;
    }

    /// <summary>The ribbon that says that all rewards are doubled.</summary>
    private sealed class Ribbon : Element
    {
        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Round(area, area.Height / 2, Palette.Calm.Light, Palette.Calm.Base);
            canvas.Outline(area, area.Height / 2, 4, Palette.GoldLight, Palette.Gold);
            // The label's left margin of 90 pushes its centred text to the right, away from this
            // mark.
            canvas.DoubleMark(area.Left + 60, area.MidY, 104);
        }
    }
}
