/*
 * Builds the content of the task event popup and keeps it in step with the player's progress.
 * Layout puts the elements together, SetupTexts fills in what depends on the event, and ShowTask
 * fills in what depends on the standing. Initialize empties the reward row and calls SetupTexts
 * before any standing is shown. While progress is animated, ShowTask runs again for each
 * intermediate value, so it must cope with many calls for the same task.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Economy;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Events;

public sealed partial class PopupTaskEventHandler
{
    private const float RewardSize = 150;

    private static readonly ParticleStyle Sparks = new()
    {
        Pictures = [LightPictures.Glint],
        Burst = 26,
        Area = new Vector2(40, 30),
        Speed = new(120, 460),
        Drag = 2.5f,
        Size = new(18, 52),
        Life = new(0.4f, 0.9f),
        Glows = true,
        Colors = [Palette.GoldLight, Palette.Gold, Palette.Gold.WithAlpha(0)],
    };

    private readonly EventPaper m_Paper = new();
    private readonly Label m_TextRewards = new() { Style = TypeScale.Heading, Color = Palette.Ink };
    private readonly Chain m_Chain = new();
    private readonly RewardHandler m_Counted = new(128) { m_HideTagIfOnlyOneItem = true };
    private readonly DailyTaskSlotHandler m_TaskSlot;
    /// <summary>
    /// AnimateProgress plays these each time the bar of a task has been filled, just before the
    /// next task is shown.
    /// </summary>
    private readonly ParticleElement m_ParticlesSlider = new(Sparks) { BlocksTouches = false, Anchors = Anchors.Point(0.95f, 0.75f) };
    private readonly Label m_RewardTitle = new() { Style = TypeScale.Body with { Weight = FontWeight.BOLD }, Color = Palette.InkSoft };
    private readonly Row m_RewardSlots = new() { Gap = Space.L, Justify = Justify.CENTER };
    private readonly Column m_ContainerRewards = new() { Gap = Space.S };
    private readonly Label m_AllDone = new() { Style = TypeScale.Heading, Color = Palette.Ink };
    private readonly Element m_ContainerCompleted = new AllDone { Height = 240 };

    /// <summary>
    /// Created here because a field initializer can't refer to m_Counted, another instance field.
    /// </summary>
    public PopupTaskEventHandler() => m_TaskSlot = new DailyTaskSlotHandler { Icon = m_Counted };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_TaskSlot.Add(m_ParticlesSlider);
        m_ContainerRewards.Children = [m_RewardTitle, new Hollow { Height = 220, Children = [m_RewardSlots] }];
        m_ContainerCompleted.Children =
        [
            new Column
            {
                Gap = Space.S,
                Justify = Justify.CENTER,
                Children = [new Sign(Icons.Check, Palette.Go, 116) { AlignX = Align.CENTER }, m_AllDone],
            },
        ];
        // The completed panel is in the paper from the start, together with the rows that it
        // replaces. ShowTask switches between them through Active.
        m_Paper.Rows = [new Column { Gap = Space.S, Children = [m_TextRewards, m_Chain] }, m_TaskSlot, m_ContainerRewards, m_ContainerCompleted];
        return m_Paper;
    }

    /// <summary>
    /// Reads m_EventDataDef and m_ServerEventId, so Initialize must assign both first.
    /// </summary>
    private void SetupTexts()
    {
        m_Paper.Banner.Setup(m_EventDataDef, $"{m_EventDataDef.m_OpeningTID}");
        (m_RewardTitle.Text, m_AllDone.Text) = (EventTexts.Reward, EventTexts.AllTasksDone);
        m_TaskSlot.Tone = m_EventDataDef.Tone;
        m_Counted.Setup(m_ServerEventId, EVENT_TYPE.SOLO_PROGRESSION, 1);
    }

    private void ShowTask(Standing standing)
    {
        // Must be compared before m_Shown is overwritten below. An empty row also counts as
        // another task, because after Initialize has cleared it the index may be unchanged.
        var isOtherTask = m_RewardSlots.Children.Count == 0 || standing.Index != m_Shown.Index;
        (m_Shown, m_Completed) = (standing, standing.Index >= m_Tasks.Count);
        // The index counts from 0: with five tasks, index 2 gives 3/5. When all are done the index
        // is 5, and the minimum keeps the text at 5/5.
        m_TextRewards.Text = Texts.Fill(EventTexts.Task, $"{Math.Min(standing.Index + 1, m_Tasks.Count)}/{m_Tasks.Count}");
        m_Chain.Show(standing.Index, m_Tasks.Count);
        (m_ContainerCompleted.Active, m_TaskSlot.Active, m_ContainerRewards.Active) = (m_Completed, !m_Completed, !m_Completed);
        // From here on the index must lie within m_Tasks, which it no longer does once all tasks
        // are done.
        if (m_Completed) return;

        var (reward, needed) = (m_Tasks[standing.Index].f, m_Tasks[standing.Index].s);
        // A task that needs just one has its own wording. If that is empty, the usual description
        // is used.
        var alone = needed == 1 ? $"{m_EventDataDef.m_DescriptionTID_Alt}" : "";
        m_TaskSlot.Setup(alone != "" ? alone : $"{m_EventDataDef.m_DescriptionTID}", standing.Progress, needed);
        // Rewards are rebuilt only when the task changes, not for each value of the growing bar.
        if (!isOtherTask) return;
        m_RewardSlots.DestroyChildren();
        foreach (var item in reward.m_Items ?? []) m_RewardSlots.Add(new RewardHandler(RewardSize) { AlignY = Align.CENTER }).Setup(item);
    }

    /// <summary>The tasks as the links of a chain. Finished ones are golden.</summary>
    private sealed class Chain : Element
    {
        private const float Gap = 12;

        private int m_Done, m_Count;

        public Chain() => (Height, Width, AlignX) = (30, 620, Align.CENTER);

        public void Show(int done, int count)
        {
            Repaint(ref m_Done, done);
            Repaint(ref m_Count, count);
        }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            // The gaps are taken off before the rest is shared out: five links in a width of 620
            // get (620 - 48) / 5 = 114.4 each. With no tasks the loop below does not run, so the
            // result is not used.
            var (width, corner) = ((area.Width - Gap * (m_Count - 1)) / m_Count, area.Height / 2);
            for (var i = 0; i < m_Count; i++)
            {
                var link = SKRect.Create(area.Left + i * (width + Gap), area.Top, width, area.Height);
                if (i < m_Done) canvas.Round(link, corner, Palette.Prize.Light, Palette.Prize.Base);
                else canvas.Inset(link, corner);
                // With two tasks done, links 0 and 1 get a thin outline, link 2, the current one,
                // a thicker one, and later links none.
                if (i <= m_Done) canvas.Outline(link, corner, i < m_Done ? 2.5f : 4, i < m_Done ? Palette.GoldDeep : Palette.GoldShade);
            }
        }
    }

    private sealed class AllDone : Element
    {
        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Round(area, Radius.BUTTON, Palette.Go.Light.Fade(0.2), Palette.Go.Light.Fade(0.42));
            canvas.Outline(area, Radius.BUTTON, 6, Palette.Go.Light, Palette.Go.Base);
        }
    }
}
