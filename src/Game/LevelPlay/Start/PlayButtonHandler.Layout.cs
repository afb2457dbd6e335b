/*
 * Declares the visual parts of the play button, which the constructor in the other half of the
 * class attaches as children. m_Button and m_EndlessLoopButton take turns: UpdateLevel and
 * ShowEndlessLoopButton each activate one and deactivate the other, and Text reads from whichever
 * is active.
 */
using SkiaSharp;
using Starveil.Tutorials;
using Starveil.Ui;

namespace Starveil.LevelPlay;

public sealed partial class PlayButtonHandler
{
    private static readonly ParticleStyle Gained = new()
    {
        Burst = 26,
        Size = new(14, 40),
        Speed = new(160, 620),
        Drag = 0.9f,
        Life = new(0.4f, 0.9f),
        Area = new(420, 90),
        Glows = true,
        Colors = [SKColors.White, Palette.GoldLight, Palette.Gold.WithAlpha(0)],
    };

    private readonly Button m_Button = new() { HasClickFeedback = true, Style = TypeScale.Title with { Size = 76 } };
    private readonly Button m_EndlessLoopButton = new()
    {
        Name = "EndlessLoop",
        Tone = Palette.Calm,
        Style = TypeScale.Title,
        Wraps = true,
        Active = false,
    };

    private readonly TimerHandler m_EndlessLoopTimer = new() { Style = TypeScale.Label, Color = Palette.Ivory };
    private readonly Tag m_DifficultyLabel = new() { Anchors = Anchors.Top, Position = new(0, 2), BlocksTouches = false, Active = false };
    /// <summary>
    /// Shares the space of the button, so it must not block touches, or taps could miss the button.
    /// </summary>
    private readonly ParticleElement m_OnRewardVFX = new(Gained) { BlocksTouches = false };
    private readonly TutorialHandHandler m_Hand = new() { Position = new(120, 40) };
    private readonly ShakeController m_ShakeController = new();

    /// <summary>
    /// The timer and the shake controller are left out because the constructor attaches them
    /// itself, the timer on a plate inside the endless loop button and the controller as a
    /// component.
    /// </summary>
    private ChildList Parts => [m_Button, m_EndlessLoopButton, m_DifficultyLabel, m_OnRewardVFX, m_Hand];
}
