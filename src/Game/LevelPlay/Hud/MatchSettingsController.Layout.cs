/*
 * Builds the content of the settings panel: two sound switches, the tilt entry and the button for
 * leaving the level, on a sheet whose tip points at the settings button. The constructor calls
 * BuildPanel once, after it has made m_TiltEntry with Setting, because the panel takes that row in
 * as it is.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;
using static Starveil.App.SettingsManager.BoolSetting;

namespace Starveil.LevelPlay;

public sealed partial class MatchSettingsController
{
    /// <summary>
    /// Writes the setting as soon as the switch changes. The other direction is up to
    /// RefreshSwitches, which ToggleSettings calls before it opens the panel.
    /// </summary>
    private readonly Toggle m_SettingMusic = new() { OnChange = on => Settings.SetBoolSetting(MUSIC, on) };
    private readonly Toggle m_SettingSFX = new() { OnChange = on => Settings.SetBoolSetting(SOUND, on) };

    private Hanging BuildPanel() => new()
    {
        Children =
        [
            new Column
            {
                Children =
                [
                    Setting(Icons.Music, LevelTexts.Music, m_SettingMusic),
                    Setting(Icons.Sound, LevelTexts.Sound, m_SettingSFX),
                    m_TiltEntry,
                    new Button
                    {
                        Text = LevelTexts.LeaveLevel,
                        Tone = Palette.Craft,
                        Height = 112,
                        Margin = new(0, Space.S, 0, 0),
                        OnClick = AttemptToQuitLevel,
                    },
                ],
            },
        ],
    };

    /// <summary>
    /// Without onTap the row itself does not react, and the control at its end does the work, as
    /// with the switches. The tilt entry passes an action, so its whole row can be tapped.
    /// </summary>
    private static Row Setting(SKPath glyph, string name, Element control, Action? onTap = null) => new()
    {
        Solid = true,
        OnTap = onTap == null ? null : _ => onTap(),
        Height = 100,
        Gap = Space.S,
        Children =
        [
            new Glyph(glyph, 52),
            new Label { Text = name, Style = TypeScale.Body, Color = Palette.Ink, AlignX = Align.START, Grow = 1 },
            control,
        ],
    };

    /// <summary>A paper panel below the settings button, with a tip that points at the button.</summary>
    private sealed class Hanging : Element
    {
        /// <summary>
        /// Measured from the left edge of the 560 wide panel, which leaves 100 to the right edge.
        /// That is the middle of the button's column in the top bar: 20 margin + 160 / 2.
        /// </summary>
        private const float Tip = 460;

        public Hanging()
        {
            (Solid, Width, AlignX, AlignY) = (true, 560, Align.END, Align.START);
            Margin = new Edges(0, 212, Space.MARGIN, 0);
            Padding = new Edges(Space.M + 8, Space.M);
            // A fraction of the width, about 0.82, at the top edge. The opening animation scales
            // the panel from 0.85 to 1 and so unfolds it from the tip.
            Pivot = new Vector2(Tip / 560, 0);
        }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Panel(area, 48);
            using var builder = new SKPathBuilder();
            builder.AddPoly([new(Tip - 34, 12), new(Tip, -24), new(Tip + 34, 12)]);
            using var path = builder.Detach();
            using var paint = new SKPaint { Color = Palette.GoldLight, IsAntialias = true };
            canvas.DrawPath(path, paint);
            // The second, ivory triangle sits 12 lower, which leaves a gold rim along the tip and
            // covers the panel's edge beneath it. Anything drawn after this in the method would
            // shift by 12 too.
            canvas.Translate(0, 12);
            paint.Color = Palette.Ivory;
            canvas.DrawPath(path, paint);
        }
    }
}
