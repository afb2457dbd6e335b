/*
 * Shows how many bonus coins a season pass has gathered, against the highest amount it can hold.
 * The constructor builds a fixed row of chest, rate text with bar, and lock; Setup then fills in
 * the values from the pass and its template. Setup also stores the two colours that Paint reads
 * later, so it has to run before the row has its proper look.
 */
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The row after the last step of the season pass. Further keys still earn coins, which are kept here until the season ends.</summary>
public sealed class BattlepassBonusHandler : Element
{
    private const float HeightOfRow = 190;

    private readonly PictureElement m_Chest = new()
    {
        Picture = new PiecePicture(Sprite.SEA_CHEST, Frame: 1),
        Width = 150,
        Height = 150,
        AlignY = Align.CENTER,
    };
    private readonly Label m_TextRate = new()
    {
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Color = Palette.GoldLight,
        AlignX = Align.START,
    };
    private readonly ProgressBar m_SliderValue = new() { Tone = Palette.Prize, Height = 56 };
    private readonly Sign m_ContainerLocked = new(Icons.Lock, Palette.Calm, 72) { AlignY = Align.CENTER };

    /// <summary>
    /// Written by Setup and read by Paint, together with the ground colour below.
    /// </summary>
    private Tone m_Tone;
    private SKColor m_Ground;

    public BattlepassBonusHandler()
    {
        (Height, Padding) = (HeightOfRow, new Edges(Space.S, 0));
        Children =
        [
            new Row
            {
                Gap = Space.S,
                Children =
                [
                    m_Chest,
                    new Column { Grow = 1, Gap = 12, Justify = Justify.CENTER, Children = [m_TextRate, m_SliderValue] },
                    m_ContainerLocked,
                ],
            },
        ];
    }

    /// <param name="unlocked">Whether the pass has been bought and every step has been reached.</param>
    public void Setup(bool unlocked, BattlePassEvent pass, EventDataDef template)
    {
        // The upper end of the bar: if it were 1000, then 250 coins would fill a quarter and the
        // text would name both numbers.
        const int most = BattlePassEvent.BattlePassDef.MAX_EXTRA_REWARD_AMOUNT;
        // The amount is shown whether or not the row is unlocked; the flag only switches the lock
        // sign.
        var coins = pass.GetExtraRewardAmounts().coins;
        (m_ContainerLocked.Active, m_Tone, m_Ground) = (!unlocked, template.Tone, template.m_SecondaryColor);
        var reward = TextFormatter.FormatCoins(BattlePassEvent.BattlePassDef.EXTRA_REWARD_AMOUNT, withIcon: true);
        m_TextRate.Text = $"{PopupBattlePassHandler.KEY_ICON} {BattlePassEvent.BattlePassDef.PROGRESSION_PER_EXTRA_REWARD}  =  {reward}";
        (m_SliderValue.Value, m_SliderValue.Text) =
            (coins / (float)most, $"{TextFormatter.FormatNumber(coins)} / {TextFormatter.FormatNumber(most)}");
        // The tone and ground are plain fields, so changing them does not redraw the row by
        // itself.
        Repaint();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        // Drawn from back to front: the shadow first, then the filled ground, and the golden edge
        // last so that the fill cannot cover it.
        canvas.Shadow(area, Radius.TILE, 5, 5, 0.3);
        canvas.Round(area, Radius.TILE, m_Tone.Base, m_Ground);
        canvas.Outline(area, Radius.TILE, 5, Palette.GoldLight, Palette.GoldDeep);
    }
}
