/*
 * Combines a button with a breathing glow behind it. Glow and button are switched separately,
 * through IsHighlighted and IsEnabled, and derived classes restyle the button through m_Button.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Home;

/// <summary>The large button under the jewel. A glow around it shows that there is something to do.</summary>
public class JewelButton : Element
{
    private const float SecondsOfBreath = 1.8f;

    private readonly Artwork m_Light;
    private readonly ValueTween m_Breath;

    public JewelButton()
    {
        // The painter looks up m_Light when it runs, not when it is created, so it must not run
        // before this assignment is done.
        m_Light = new Artwork(canvas => canvas.Halo(m_Light!.Area, Radius.BUTTON)) { BlocksTouches = false };
        // Fades from 1 to 0.45 and back without end; there and back takes 3.6 seconds.
        m_Breath = m_Light.FadeTo(0.45f, SecondsOfBreath).From(1f).With(Ease.IN_OUT_SINE).Loop(-1, LoopMode.YOYO);
        Children = [m_Light, m_Button];
    }

    public string Text
    {
        get => m_Button.Text;
        init => m_Button.Text = value;
    }

    public Action? OnClick { set => m_Button.OnClick = value; }

    public bool IsHighlighted
    {
        get => m_Light.Active;
        set => m_Light.Active = value;
    }

    /// <summary>Whether a tap does anything.</summary>
    public bool IsEnabled
    {
        get => m_Button.State == ButtonState.ENABLED;
        set => m_Button.State = value ? ButtonState.ENABLED : ButtonState.DISABLED;
    }

    protected Button m_Button { get; } = new() { Tone = Palette.Craft, Wraps = true, Style = TypeScale.Button with { Size = 54 } };

    /// <summary>
    /// The glow only animates while the element is enabled, and pausing lets it continue from where
    /// it stopped.
    /// </summary>
    protected override void OnEnabled() => m_Breath.Play();

    protected override void OnDisabled() => m_Breath.Pause();
}
