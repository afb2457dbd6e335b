/*
 * Builds a staircase with an offer slot on each step, and a second scene for when nothing is left
 * to take. Layout puts both containers over the painted Stairs, and RefreshSlots makes one of them
 * active at a time. OnStep and Stairs.Paint work out their places from the same Run, Rise and
 * Ground, which keeps the slots on the painted steps. WayDown is the same distance as a vector, so
 * a slot that moves by it arrives at the step below.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Characters;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Shop;

public sealed partial class PopupProgressivePurchasesHandler
{
    private const int Shown = 4;
    /// <summary>
    /// The top step, number 3, lies 3 * 244 = 732 above the ground and 186 to the right. That
    /// leaves 386 of the 1118, less Ground, for what stands on it. A fifth step would lie at 976,
    /// so Shown, Rise and HeightOfScene have to be changed together.
    /// </summary>
    private const float Rise = 244, Run = 62, SecondsBetweenSteps = 0.06f, HeightOfScene = 1118, CornerOfScene = 44, Ground = Space.M;

    /// <summary>From a step to the one below it.</summary>
    private static readonly Vector2 WayDown = new(-Run, Rise);

    private readonly PopupPaper m_Paper = new() { Gap = Space.S };
    private readonly TimerHandler m_TimerHandler = new() { Style = TypeScale.Label, Color = Palette.Info.Base };
    /// <summary>
    /// A slot belongs to a place on the stairs, not to a step of the offer: slot 0 is at the bottom
    /// and shows whichever step is next.
    /// </summary>
    private readonly ProgressivePurchasesSlotHandler[] m_Slots = [.. Enumerable.Range(0, Shown).Select(_ => new ProgressivePurchasesSlotHandler())];
    private readonly Element m_ContainerSlots = new(), m_ContainerNoRewards = new();
    private readonly Label m_TextDone = new() { Style = TypeScale.Heading, Color = SKColors.White, AlignX = Align.START };
    private readonly Label m_TextDoneDesc = new() { Color = Palette.Ivory, AlignX = Align.START };

    protected internal override Element Layout(PopupHandler popup)
    {
        foreach (var (i, slot) in m_Slots.Index())
        {
            slot.m_ButtonHandler.Name = $"Take{i}";
            // Each pass of foreach has its own i, so each handler keeps its own place. The
            // variable of a for loop would be shared, and each click would report 4.
            slot.m_ButtonHandler.OnClick = () => OnSlotClicked(i);
        }
        m_ContainerSlots.Children = [InScene([.. m_Slots.Select((slot, i) => OnStep(i, slot))])];
        LayOutEnd();
        m_Paper.CloseButton.OnClick = () =>
        {
            // Closing waits until no slot is moving, so that GoUp can get to its end and refill
            // the slots.
            if (!IsAnySlotAnimating) popup.ClosePopup();
        };
        m_Paper.Rows =
        [
            new Row
            {
                Gap = Space.S,
                Justify = Justify.CENTER,
                Children = [m_TimerHandler, new RoundButton(Icons.About, 72) { Name = "About", Tone = Palette.Calm, OnClick = ShowInfo }],
            },
            new Element
            {
                Height = HeightOfScene,
                Margin = new Edges(Space.S - Space.L, 0, Space.S - Space.L, Space.S - Space.L),
                Children = [new Stairs(), m_ContainerSlots, m_ContainerNoRewards],
            },
        ];
        return m_Paper;
    }

    /// <summary>Keeps the glow of the steps inside the scene.</summary>
    private static Element InScene(Element[] standing) => new() { Clip = true, ClipRadius = CornerOfScene, Children = [.. standing] };

    /// <summary>Places an element on a step, at its left end.</summary>
    private static Element OnStep(int step, Element standing) => new()
    {
        Anchors = Anchors.BottomLeft,
        Pivot = new Vector2(0, 1),
        Position = new Vector2(Space.S + step * Run, -Ground - step * Rise),
        Children = [standing],
    };

    /// <summary>Builds the scene for after the last step: every step is lit, and a character waits at the top.</summary>
    private void LayOutEnd()
    {
        // Lamps stand on steps 0 to 2 and the figure on step 3. Only the lamps are in the clipped
        // scene, because their glow is larger than they are; the figure is not cut off at the
        // edge.
        m_ContainerNoRewards.Children =
        [
            InScene([.. Enumerable.Range(0, Shown - 1).Select(i => OnStep(i, new Lamp()))]),
            OnStep(Shown - 1, new SpeakingFigure { Pose = "TASSEL", Width = 312, Height = 381, Position = new(300, 8) }),
            new Column
            {
                Width = 520,
                AlignX = Align.START,
                AlignY = Align.START,
                Margin = new Edges(Space.M, 40, 0, 0),
                Gap = 8,
                Children = [m_TextDone, m_TextDoneDesc],
            },
        ];
    }

    private void ShowTexts()
    {
        // The name is found through m_EventId, so Initialize stores the id before it calls this.
        m_Paper.Title = TextFormatter.Translate(m_ProgressivePurchase?.GetEventDef()?.m_NameTid ?? "");
        (m_TextDone.Text, m_TextDoneDesc.Text) = (ShopTexts.StairsDone, ShopTexts.StairsDoneDesc);
    }

    private void ShowInfo() => GameUtils.ShowConfirmationPopup(
        LocalizedTexts.InformationTitle, TextFormatter.Translate(m_ProgressivePurchase?.GetEventDef()?.m_DescriptionTid ?? ""),
        null, null, showConfirm: false, showCancel: false);

    /// <summary>Steps of dark velvet with golden edges, climbing to a light at the top.</summary>
    private sealed class Stairs : Element
    {
        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Round(area, CornerOfScene, Palette.Mauve, Palette.Velvet);
            canvas.Save();
            using var edge = new SKRoundRect(area, CornerOfScene);
            canvas.ClipRoundRect(edge, antialias: true);
            canvas.Glow(area.Right - 150, area.Top + 40, 620, Palette.Candle.Fade(0.9));
            canvas.Glints(new SKRect(area.Left + 30, area.Top + 20, area.Right - 30, area.Top + 420), 18, 3);
            // From the top step down, because each step is painted to the bottom of the scene. In
            // the other order, the highest step would cover nearly all of the lower ones.
            for (var i = Shown - 1; i >= 0; i--)
            {
                // Step 2, for example, starts 2 * 62 - 8 = 116 from the left and 488 above the
                // ground. The right and bottom sides run 40 past the scene, so the clip hides
                // their rounded corners.
                var step = new SKRect(area.Left + i * Run - 8, area.Bottom - Ground - i * Rise, area.Right + 40, area.Bottom + 40);
                canvas.Shadow(step, 14, -8, 12, 0.5);
                canvas.Round(step, 14, Palette.Velvet, Palette.Plum, Palette.Night);
                canvas.Round(step with { Bottom = step.Top + 16 }, 8, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
            }
            // Ends the clip before the frame is painted, so the frame is whole and lies over the
            // ends of the steps.
            canvas.Restore();
            canvas.Outline(area, CornerOfScene, 4, Palette.Gold, Palette.GoldDeep);
        }
    }

    private sealed class Lamp : Element
    {
        public Lamp() => (Width, Height) = (180, 164);

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Glow(area.MidX, area.MidY, 260, Palette.Candle.Fade(0.7));
            new PiecePicture(Sprite.LAMP).Draw(canvas, SKRect.Create(area.MidX - 82, area.Top, 164, 164));
        }
    }
}
