/*
 * Builds a panel with four sliders that read and change the values of the device orientation
 * manager while a level runs. Each row is a Tuning, which gets delegates for its text, its slider
 * position and its change, and so knows nothing about the value behind it. The panel starts
 * inactive, and its rows fill themselves in when they are enabled.
 */
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Settings for how the light of a level follows the tilt of the device.</summary>
internal sealed class TiltSettings : Element
{
    public TiltSettings()
    {
        (Width, Anchors, Active, Solid) = (700, Anchors.Middle, false, true);
        Position = new System.Numerics.Vector2(0, 300);
        // The first and last rows place the slider at the base-ten logarithm of the value, so
        // equal steps multiply it: a sensitivity of 0.01 sits at -2 on the range from -3 to 0.
        // Their setters receive that slider position and not the value, while the two middle rows
        // store the position as it is.
        Children =
        [
            new Panel
            {
                Padding = new Edges(Space.L, Space.M),
                Children =
                [
                    new Column
                    {
                        Gap = Space.S,
                        Children =
                        [
                            new Label { Text = LevelTexts.Tilt, Style = TypeScale.Heading, Color = Palette.Ink },
                            new Tuning(LevelTexts.TiltSensitivity, -3, 0, () => $"{Tilt.m_GyroscopeSensitivity:N4}",
                                () => MathF.Log10(Tilt.m_GyroscopeSensitivity), value => Tilt.SetGyroscopeSensitivity(value)),
                            new Tuning(LevelTexts.TiltSmoothing, 0, 1, () => $"{Tilt.m_SmoothFactor:N2}",
                                () => Tilt.m_SmoothFactor, value => Tilt.m_SmoothFactor = value),
                            new Tuning(LevelTexts.TiltRest, 0, 5, () => $"{Tilt.m_TimeToFallback:N2} s",
                                () => Tilt.m_TimeToFallback, value => Tilt.m_TimeToFallback = value),
                            new Tuning(LevelTexts.TiltLeastMovement, -2, 2, () => $"{Tilt.m_FallbackRawInput:N4}",
                                () => MathF.Log10(Tilt.m_FallbackRawInput), value => Tilt.SetFallbackRawInput(value)),
                        ],
                    },
                ],
            },
        ];
    }

    /// <summary>
    /// Looked up at each use, so the delegates in the rows hold no manager of their own.
    /// </summary>
    private static DeviceOrientationManager Tilt => GameplayManagers.Instance.m_DeviceOrientationManager;

    /// <summary>A value with its name and a slider.</summary>
    private sealed class Tuning : Element
    {
        private readonly Label m_Shown = new() { Style = TypeScale.Body, Color = Palette.InkSoft, AlignX = Align.END };
        private readonly Slider m_Slider;
        private readonly Func<string> m_Text;
        private readonly Func<float> m_Place;

        /// <param name="place">Returns the position of the value on the slider.</param>
        public Tuning(string name, float least, float most, Func<string> text, Func<float> place, Action<float> set)
        {
            (m_Text, m_Place) = (text, place);
            m_Slider = new Slider
            {
                Min = least,
                Max = most,
                Height = 70,
                OnChange = value =>
                {
                    set(value);
                    // Reads the value back after setting it, so the text shows what the manager
                    // holds now.
                    Refresh();
                },
            };
            var title = new Label { Text = name, Style = TypeScale.Body, Color = Palette.Ink, AlignX = Align.START };
            Children = [new Column { Children = [new Element { Height = 54, Children = [title, m_Shown] }, m_Slider] }];
        }

        /// <summary>
        /// The constructor only stores the delegates. The text and the slider position are first
        /// read here, and read again at each enabling, in case the values have changed meanwhile.
        /// </summary>
        protected override void OnEnabled() => Refresh();

        private void Refresh() => (m_Shown.Text, m_Slider.Value) = (m_Text(), m_Place());
    }
}
