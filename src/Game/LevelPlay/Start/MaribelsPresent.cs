/*
 * Draws a pressable card with a portrait, a status text, a row of bars and a gift, plus a badge
 * and a lock in its corner. The constructor builds the fixed tree, while Refresh reads the streak
 * and the buff from the game state and sets the parts that vary. The card does not watch that
 * state, so its owner has to call Refresh again after a change; PopupPlayLevelHandler does so in
 * ShowLevel. The nested StreakSegments paints the bars from the Value that Refresh gives it.
 */
using SkiaSharp;
using Starveil.Characters;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.LevelPlay;

/// <summary>Shows how far Maribel's present for a streak of wins has grown. A tap explains it.</summary>
internal sealed class MaribelsPresent : PressableButton
{
    private const float Corner = 36, LockedAlpha = 0.45f;
    /// <summary>
    /// Static, so the cards share two pictures and Refresh only swaps references.
    /// </summary>
    private static readonly IPicture SpriteOn = Portrait(Expression.Joy), SpriteSad = Portrait(Expression.Sad);

    private readonly PictureElement m_ImageMaribel = new() { Width = 156, Height = 156 };
    private readonly Label m_Title = new() { Style = TypeScale.Body with { Weight = FontWeight.BOLD }, Color = Palette.Ink, AlignX = Align.START };
    private readonly Label m_StreakSliderText = new() { Style = TypeScale.Caption with { Size = 28 }, Color = Palette.InkSoft, AlignX = Align.START };
    private readonly StreakSegments m_StreakSegments = new();
    private readonly PictureElement m_Gift = new() { Picture = new PiecePicture(Sprite.GIFT), Width = 148, Height = 148 };
    private readonly ParticleElement m_ContainerMaribelParticles = new(Glints) { Anchors = Anchors.Point(0.88f, 0.5f), BlocksTouches = false };
    private readonly Badge m_StreakProtection = new() { Text = "∞", Tone = Palette.Calm, Anchors = Anchors.TopRight, Position = new(-28, 28) };
    private readonly Sign m_StreakContainerLocked = new(Icons.Lock, Palette.Calm, 70) { Anchors = Anchors.TopRight, Position = new(-28, 28) };

    public MaribelsPresent()
    {
        (Name, Height) = ("Present", 188);
        var words = new Column { Grow = 1, Gap = 8, Justify = Justify.CENTER, Children = [m_Title, m_StreakSliderText, m_StreakSegments] };
        Children =
        [
            new Row { Gap = Space.S, Margin = new Edges(20, 0, 20, 0), Children = [m_ImageMaribel, words, m_Gift] },
            m_ContainerMaribelParticles, m_StreakProtection, m_StreakContainerLocked,
        ];
    }

    private static ParticleStyle Glints => new()
    {
        Rate = 7,
        Size = new(8, 24),
        Speed = new(5, 40),
        Life = new(0.5f, 1),
        Area = new(80, 80),
        Glows = true,
        Colors = [Palette.GoldLight.WithAlpha(0), SKColors.White, Palette.GoldLight.WithAlpha(0)],
    };

    public void Refresh()
    {
        // Three cases follow from these two values: locked (not enabled), enabled without a streak
        // (level 0), and active (level above 0).
        var (isEnabled, level, _) = GameUtils.GameLogic.GetStreakLevel();
        var isActive = isEnabled && level > 0;
        m_Title.Text = LevelTexts.MaribelsPresent;
        // Locked names the unlock level, and level 0 has a text of its own. Otherwise the number
        // shown is one above the streak level: at level 2 the text says 3 while two bars are
        // filled.
        m_StreakSliderText.Text = !isEnabled ? Texts.Fill(LocalizedTexts.UnlocksAtLevel, Global.MARIBELS_GIFT_EVENT_UNLOCK)
            : level == 0 ? LocalizedTexts.MaribelsHelpDisabled : Texts.Fill(LocalizedTexts.MaribelsHelpEnabled, level + 1);
        m_StreakSegments.Value = level;
        m_StreakSegments.Active = isEnabled;
        // The sad face is only for an unlocked present without a streak. A locked one keeps the
        // joyful face, faded to 0.45 together with the gift.
        m_ImageMaribel.Picture = isEnabled && !isActive ? SpriteSad : SpriteOn;
        m_ImageMaribel.Alpha = m_Gift.Alpha = isEnabled ? 1 : LockedAlpha;
        m_StreakContainerLocked.Active = !isEnabled;
        // Depends on the buff alone, not on the streak level or the unlock.
        m_StreakProtection.Active = GameUtils.PlayerData.HasBuff(PlayerData.ACCOUNT_BUFFS.INF_MARIBEL);
        if (isActive) m_ContainerMaribelParticles.Particles.Play();
        else m_ContainerMaribelParticles.Particles.Stop();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        // The rectangle is a struct passed by value, so the shift stays within this call. At a
        // Sink of 1 the card is painted 4 units lower.
        area.Offset(0, 4 * Sink);
        canvas.Card(area, Corner);
    }

    private static PaintedPicture Portrait(Expression mood)
    {
        var avatar = new Avatar("Maribel", 0x8EC2E4, new Pose(Cast.Maribel, mood, Side: -8, Tilt: -4), Hat: true);
        // The lambda captures the avatar, so it is built once per portrait and only drawn on each
        // paint, scaled to the width of the area.
        return new((canvas, area) => canvas.Avatar(area.MidX, area.MidY, area.Width, avatar, AvatarFrames.All[0]));
    }

    /// <summary>A step for each win that makes the present larger.</summary>
    private sealed class StreakSegments : Element
    {
        private const int Steps = 3;
        private const float Gap = 10;

        public StreakSegments() => Height = 32;

        /// <summary>
        /// The backing field goes to Repaint by reference, so storing the value is left to that
        /// helper.
        /// </summary>
        public int Value { get; set => Repaint(ref field, value); }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            // Three steps have two gaps between them: a width of 320 gives (320 - 20) / 3 = 100
            // for each step, starting at 0, 110 and 220.
            var width = (area.Width - Gap * (Steps - 1)) / Steps;
            for (var i = 0; i < Steps; i++)
            {
                var step = SKRect.Create(area.Left + i * (width + Gap), area.Top, width, area.Height);
                // Value counts filled steps from the left: 0 leaves all three empty, 2 fills the
                // first two, and anything from 3 up fills all three.
                if (i >= Value)
                {
                    canvas.Inset(step, 16);
                    continue;
                }
                canvas.Round(step, 16, Palette.Prize.Light, Palette.Prize.Base);
                canvas.Outline(step, 16, 2.5f, Palette.GoldDeep);
            }
        }
    }
}
