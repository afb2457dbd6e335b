using System.Numerics;
using SkiaSharp;
using Starveil.Social;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Economy;

/// <summary>One player on the track of wealth or likes. Players who have come further since the track was last shown move up.</summary>
public sealed class ProgressionSliderHandler : ButtonBase
{
    /// <summary>The room that a name takes, as a share of a step.</summary>
    public const float ROOM = 0.34f;

    private const float SecondsToMove = 0.5f, AvatarSize = 104, OwnAvatarSize = 126;

    private static readonly TextFlow OneLine = new() { Wraps = false };

    private readonly AvatarView m_Avatar;
    private readonly Label m_TextName = new() { Style = TypeScale.Caption with { Weight = FontWeight.BOLD }, AlignX = Align.START, Flow = OneLine };
    private readonly Label m_SliderText = new() { Style = TypeScale.Label, AlignX = Align.START, Flow = OneLine };
    private readonly Pill m_Label;

    // Where on the track this player was last shown; the key is true for the track of wealth.
    private readonly Dictionary<bool, float> m_LastSteps = [];
    // Lessons speak of the player and of Corvin.
    private readonly TutorialHighlightHandler m_TutorialHighlight;

    private ValueTween? m_SliderRoutine;
    private Profile? m_Profile;
    private int m_StepCount;
    private bool m_IsWealth;

    public ProgressionSliderHandler(bool isOwn)
    {
        var size = isOwn ? OwnAvatarSize : AvatarSize;
        (Width, Height, Anchors) = (size, size, Anchors.Top);
        m_TextName.Color = m_SliderText.Color = isOwn ? Palette.Ink : Palette.Ivory;
        m_Label = new Pill(isOwn) { Height = 100, Children = [new Column { Justify = Justify.CENTER, Children = [m_TextName, m_SliderText] }] };
        Children = [m_Label, m_Avatar = new AvatarView(size)];
        m_TutorialHighlight = AddComponent(new TutorialHighlightHandler(
            isOwn ? HighlightedElement.PROGRESSION_PLAYER_SLIDER : HighlightedElement.PROGRESSION_CORVIN_SLIDER));
        // The made-up friends have no profile to look at.
        OnClick = () =>
        {
            if (!GameUtils.IsSampleFriendId(m_Profile?.uId)) PopupViewProfileHandler.Open(m_Profile);
        };
    }

    /// <summary>Called with the number of steps while the player moves.</summary>
    public Action<float>? OnMoved { get; init; }

    /// <summary>How far the player has come, in steps.</summary>
    public float Steps { get; private set; }

    /// <summary>Whether to show the name and the value beside the portrait.</summary>
    public bool IsNamed { set => m_Label.Active = value; }

    public static int GetValue(Profile player, bool isWealth) => isWealth ? player.colValue : player.stats?.m_SocialPoints ?? 0;

    public void Setup(ProgressionDef.ProgressionData[] steps, Profile player, bool isWealth)
    {
        m_SliderRoutine?.Kill();
        (m_Profile, m_StepCount, m_IsWealth) = (player, steps.Length, isWealth);
        m_TutorialHighlight.Enabled = player.isPlayer || player.uId == MadeUpFriends.CORVIN;
        var value = GetValue(player, isWealth);
        m_Avatar.Setup(player);
        m_TextName.Text = TextFormatter.FormatProfileName(player, useNamelessText: true);
        m_SliderText.Text = isWealth ? TextFormatter.FormatWealth(value, withIcon: true) : TextFormatter.FormatLikes(value);
        Steps = Measure(steps, value);
        var last = m_LastSteps.GetValueOrDefault(isWealth, Steps);
        Show(last);
        if (last == Steps) return;
        m_SliderRoutine = ValueTween.Number(this, last, Steps, SecondsToMove, Show).With(Ease.LINEAR);
        m_SliderRoutine.Play();
    }

    /// <summary>
    /// Converts a value to steps. All steps have the same length, however far apart their marks are. Values beyond the last mark continue at the rate
    /// of the last step.
    /// </summary>
    internal static float Measure(ProgressionDef.ProgressionData[] steps, int value)
    {
        var next = Array.FindIndex(steps, step => step.m_Amount >= value);
        if (next < 0) next = steps.Length - 1;
        var start = next == 0 ? 0 : steps[next - 1].m_Amount;
        return MathF.Min(next + (value - start) / (float)(steps[next].m_Amount - start), steps.Length + PopupProgressionHandler.STEPS_BEHIND);
    }

    private void Show(float steps)
    {
        m_LastSteps[m_IsWealth] = steps;
        Position = new Vector2(0, PopupProgressionHandler.PlaceOf(steps, m_StepCount));
        // On the side without a card.
        m_Label.SetSide(isRight: ProgressionSlotHandler.IsLeftOf((int)MathF.Round(steps) - 1));
        OnMoved?.Invoke(steps);
    }

    /// <summary>The plate with the name and the value, which sticks out from behind the portrait.</summary>
    private sealed class Pill(bool isOwn) : Element
    {
        private const float Behind = (AvatarSize / 2) + 10;

        public void SetSide(bool isRight)
        {
            Anchors = Anchors.Middle;
            Pivot = new Vector2(isRight ? 0 : 1, 0.5f);
            Padding = isRight ? new Edges(Behind, 0, Space.M, 0) : new Edges(Space.M, 0, Behind, 0);
        }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            var corner = area.Height / 2;
            canvas.Shadow(area, corner, 6, 8);
            canvas.Round(area, corner, isOwn ? [Palette.GoldLight, Palette.Gold] : [Palette.Mauve, Palette.Velvet]);
            canvas.Outline(area, corner, 4, Palette.GoldLight, Palette.GoldDeep);
        }
    }
}
