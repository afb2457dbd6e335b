/*
 * Shows one jewel as a choice: its picture with a serial tag, its name, its worth and a button.
 * The constructor looks up the definition by the jewel's defId and fills all of these once, while
 * the button hands its taps on to the tile's own Click. SetLocked can then grey the choice out and
 * put a toast in place of the usual action.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>One of the jewels that can be chosen, with its name and worth.</summary>
public sealed class ChooseJewelSlotHandler : ButtonBase
{
    private const float HeightOfPicture = 330;

    private readonly SetProgressionJewelSlotView m_ImageJewel = new() { Height = HeightOfPicture, BlocksTouches = false };
    private readonly Button m_ViewButton = new() { Tone = Palette.Calm, Height = 100, Text = LocalizedTexts.Select };

    public ChooseJewelSlotHandler(JewelData jewel)
    {
        var entry = GameUtils.DataManager.GetJewelDataDef(jewel.defId)!;
        // The bare look keeps the tile's own serial tag hidden, so a separate one is added to the
        // picture below.
        m_ImageJewel.SetupFakeUnlocked(entry, jewel);
        m_ViewButton.OnClick = Click;
        var number = new CollectibleTagHandler { Anchors = Anchors.TopLeft, Pivot = default, Position = new(-6, 4) };
        number.SetUp(jewel);
        m_ImageJewel.Add(number);
        Add(new Column
        {
            Margin = Space.S,
            Gap = 10,
            Children =
            [
                m_ImageJewel,
                new Label { Text = $"{entry.m_LocalizedName}", Color = Palette.Ink, MaxLines = 1, Overflow = TextOverflow.SHRINK },
                new Label
                {
                    Text = TextFormatter.FormatWealth(GameLogicManager.GetJewelCurrentValue(entry.m_JewelDef, jewel), withIcon: true),
                    Style = TypeScale.Label,
                    Color = Palette.InkSoft,
                },
                m_ViewButton,
            ],
        });
    }

    /// <summary>Greys out the jewel. A tap says why it cannot be chosen.</summary>
    public void SetLocked(string text)
    {
        m_ImageJewel.Alpha = 0.4f;
        m_ViewButton.State = ButtonState.LOOKS_DISABLED;
        // Replaces the OnClick that was set before, so a handler assigned after this call would
        // drop the reason.
        OnClick = () => GameUtils.ShowToast(text);
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Panel(area, Radius.BUTTON);
}
