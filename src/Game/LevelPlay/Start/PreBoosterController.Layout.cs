/*
 * Lays out and paints the booster button, and turns its state into visible parts. SetState stores
 * m_IsLocked and m_IsSelected before it calls ShowState, which reads both along with its
 * arguments, so that order must hold. The timer receives UpdateValues, which leads back through
 * SetState to ShowState.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.LevelPlay;

public sealed partial class PreBoosterController
{
    private const float Corner = 42, LockedAlpha = 0.5f;

    private readonly PictureElement m_ImageBooster = new() { Width = 180, Height = 180, Anchors = Anchors.Top, Position = new(0, 112) };
    private readonly Label m_NameLabel = new()
    {
        Style = TypeScale.Body,
        Color = Palette.Ink,
        Overflow = TextOverflow.SHRINK,
        Height = 60,
        AlignY = Align.END,
        Margin = new Edges(16, 0, 16, 8),
    };

    private readonly TimerHandler m_TimerHandler = new() { m_ShowClock = false, Style = TypeScale.Label, Color = Palette.Ivory };
    private readonly Plate m_TimerPanel = new() { Padding = new Edges(Space.S, 8), Anchors = Anchors.Bottom, Position = new(0, -40) };
    private readonly Badge m_AmountLabel = new() { Tone = Palette.Calm, Anchors = Anchors.TopRight, Position = new(-28, 28) };
    private readonly Sign
        m_SelectedPanel = SignOf(Icons.Check, Palette.Go),
        m_BuyPanel = SignOf(Icons.Plus, Palette.Go),
        m_LockedPanel = SignOf(Icons.Lock, Palette.Calm);

    /// <summary>
    /// The timer text is absent because the constructor makes it a child of m_TimerPanel.
    /// </summary>
    private ChildList Parts => [m_ImageBooster, m_NameLabel, m_TimerPanel, m_AmountLabel, m_SelectedPanel, m_BuyPanel, m_LockedPanel];

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        // SKRect is a struct, so the shift changes only this copy, and all the drawing below
        // follows it.
        area.Offset(0, 4 * Sink);
        canvas.Card(area, Corner);
        if (!m_IsSelected) return;
        canvas.Round(area, Corner, Palette.Go.Light.Fade(0.14), Palette.Go.Light.Fade(0.38));
        canvas.Outline(area, Corner, 7, Palette.Go.Light, Palette.Go.Base);
    }

    private void ShowState(int amount, bool isInfinite, long until)
    {
        var assets = GameUtils.DataManager.GetGenericAssets();
        m_ImageBooster.Picture = assets?.GetBoosterSprite(m_BoosterType);
        m_ImageBooster.Alpha = m_IsLocked ? LockedAlpha : 1;
        m_NameLabel.Text = assets?.GetItemName((int)m_BoosterType, Global.ITEM_TYPE.GAMEPLAY_BOOSTER) ?? "";
        // The name gives way to the countdown while the booster is unlimited.
        m_NameLabel.Active = !isInfinite;
        m_TimerPanel.Active = isInfinite;
        if (isInfinite)
        {
            // Here until counts UTC ticks of 100 ns; it is read only for an unlimited booster.
            var end = new DateTimeOffset(until, TimeSpan.Zero);
            m_TimerHandler.Setup(end, UpdateValues, TimerHandler.TimerStyle.DEFAULT, CountdownTimer.CountdownEndState.ENDED);
        }

        m_AmountLabel.Text = isInfinite ? "∞" : $"{amount}";
        // The badge and the three signs share one corner, so these conditions let exactly one
        // show. Unlocked and unselected, an amount of 3 shows "3" and 0 shows the plus; selecting
        // shows the check, or "∞" if unlimited. SetState never passes isInfinite for a locked
        // booster.
        m_AmountLabel.Active = isInfinite || !m_IsLocked && !m_IsSelected && amount > 0;
        m_SelectedPanel.Active = m_IsSelected && !isInfinite;
        m_BuyPanel.Active = !m_IsLocked && !m_IsSelected && amount < 1;
        m_LockedPanel.Active = m_IsLocked;
    }

    private static Sign SignOf(SKPath glyph, Tone tone) => new(glyph, tone, 70) { Anchors = Anchors.TopRight, Position = new(-28, 28) };
}
