/*
 * Builds the daily tasks popup: the timer, the bar of points, and below them either the task slots
 * or a card for when all are done. Layout places both alternatives in the paper; Setup in the same
 * class fills the slots and lets ShowTasks pick one. TaskPoints turns the points and reward steps
 * into a bar with a Mark for each step that has an item, and the Mark carries the reward as its
 * child.
 */
using SkiaSharp;
using Starveil.Characters;
using Starveil.Ui;

namespace Starveil.Economy;

public sealed partial class PopupDailyTasksHandler
{
    private readonly PopupPaper m_Paper = new() { Gap = Space.S };
    private readonly TimerHandler m_TimerHandler = new() { Style = TypeScale.Label, Color = Palette.Go.Base };
    private readonly TaskPoints m_Track = new();
    private readonly DailyTaskSlotHandler[] m_TaskSlots =
        [.. Enumerable.Range(0, Global.DAILY_QUESTS_AMOUNT).Select(_ => new DailyTaskSlotHandler())];
    private readonly Column m_ContainerTasks = new() { Gap = Space.S };
    private readonly Label m_AllDone = new() { Style = TypeScale.Heading, Color = Palette.Ink };
    private readonly Label m_Tomorrow = new() { Style = TypeScale.Body with { Size = 33 }, Color = Palette.InkSoft };
    /// <summary>
    /// As tall as three task slots with two gaps, so this card takes up the same room as three
    /// tasks when it replaces them.
    /// </summary>
    private readonly Element m_ContainerCompleted = new Card { Height = 3 * DailyTaskSlotHandler.HEIGHT + 2 * Space.S, Padding = 0 };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_ContainerTasks.Children = [.. m_TaskSlots];
        m_ContainerCompleted.Children =
        [
            new SpeakingFigure
            {
                Pose = "ONDINE_WOW",
                Width = 400,
                Height = 430,
                AlignX = Align.START,
                AlignY = Align.END,
                Margin = new Edges(14, 0, 0, 3),
            },
            new Column
            {
                Gap = Space.S,
                Justify = Justify.CENTER,
                Margin = new Edges(440, 0, Space.M, 0),
                Children = [new Sign(Icons.Check, Palette.Go, 132) { AlignX = Align.CENTER }, m_AllDone, m_Tomorrow],
            },
        ];
        m_Paper.Rows = [m_TimerHandler, m_Track, m_ContainerTasks, m_ContainerCompleted];
        return m_Paper;
    }

    /// <summary>
    /// Exactly one of the two containers is active. Setup passes true for an empty task list too,
    /// because TrueForAll holds when there is nothing to check.
    /// </summary>
    private void ShowTasks(bool areAllDone)
    {
        (m_ContainerTasks.Active, m_ContainerCompleted.Active) = (!areAllDone, areAllDone);
        (m_AllDone.Text, m_Tomorrow.Text) = (EconomyTexts.AllTasksDone, EconomyTexts.TasksTomorrow);
    }

    /// <summary>The progress bar of the points. Each reward is above its own mark.</summary>
    private sealed class TaskPoints : Element
    {
        private const float RewardSize = 136, AboveMark = 138;

        private readonly ProgressBar m_RewardSlider = new() { Tone = Palette.Prize, Height = 44, AlignY = Align.END };

        public TaskPoints()
        {
            (Height, Margin) = (284, new Edges(0, 0, 0, 12));
            // The last mark sits at the very end of the bar with a reward 136 wide centred on it,
            // so 68 of it sticks out. The 98 on the right leaves room for that.
            Padding = new Edges(Space.M, 0, 98, 40);
            Children = [m_RewardSlider];
        }

        /// <param name="steps">The rewards, each with the points that it takes after the previous one.</param>
        public void Setup(int points, IReadOnlyList<Level.Pair<PurchaseDef, int>> steps)
        {
            var total = steps.Sum(step => step.s);
            // Negative points count as 0, and the 1 avoids a division by zero when there are no
            // steps.
            m_RewardSlider.Value = Math.Max(points, 0) / (float)Math.Max(total, 1);
            m_RewardSlider.Text = $"{Math.Max(points, 0)}/{total}";
            m_RewardSlider.DestroyChildren();
            var asked = 0;
            foreach (var step in steps)
            {
                // Steps hold increments, but marks need running totals: steps of 10, 20 and 30 put
                // marks at 10/60, 30/60 and 60/60 of the bar. Adding before the check for items
                // lets a step without any still shift the later marks.
                asked += step.s;
                if (step.f.m_Items is not [var item, ..]) continue;
                var reward = new RewardHandler(RewardSize) { IsLit = true, Anchors = Anchors.Middle, Position = new(0, -AboveMark) };
                reward.Setup(item);
                m_RewardSlider.Add(new Mark(points >= asked) { Anchors = Anchors.Point(asked / (float)total, 0.5f), Children = [reward] });
            }
        }

        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Plate(area, Radius.BUTTON);
    }

    private sealed class Mark : Element
    {
        private readonly bool m_IsReached;

        public Mark(bool isReached)
        {
            m_IsReached = isReached;
            Width = Height = isReached ? 70 : 56;
        }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Shadow(area, area.Width / 2, 4, 5);
            canvas.Round(area, area.Width / 2, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
            // Shrinks the local copy of the area, so the fill beneath remains as a rim of 5. The
            // centre, which the icon uses, does not move.
            area.Inflate(-5, -5);
            canvas.Round(area, area.Width / 2, m_IsReached ? [Palette.Go.Light, Palette.Go.Base] : [Palette.Velvet, Palette.Plum]);
            if (m_IsReached) canvas.Icon(Icons.Check, area.MidX, area.MidY, 44, SKColors.White);
        }
    }
}
