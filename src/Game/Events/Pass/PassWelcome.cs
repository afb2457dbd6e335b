/*
 * Runs the season introduction as a coroutine on one reusable element. The constructor builds the
 * picture, the name and a single Sequence that moves both. Play puts in the season's template,
 * rewinds that Sequence, waits for the jewel's picture, plays the animation and then waits for the
 * flag that OnTap sets. Paint colours the ground from the same template. The element is active
 * only while Play runs.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Events;

/// <summary>The introduction to a season: its jewel comes down into the light, followed by the season's name. A tap continues.</summary>
public sealed class PassWelcome : Element
{
    /// <summary>
    /// Heights on the canvas. Elements placed with Anchors.Point need them divided by
    /// Canvas.HEIGHT, while Paint uses them as they are.
    /// </summary>
    private const float JewelSize = 1060, MiddleOfJewel = 620, MiddleOfName = 1480;
    private const float SecondsToFall = 0.9f, SecondsOfName = 0.45f, Sway = 2.2f, SecondsOfSway = 1.6f;

    private static readonly ParticleStyle Glints = new()
    {
        Pictures = [LightPictures.Glint],
        Rate = 14,
        Area = new Vector2(960, 1100),
        Size = new(20, 64),
        Life = new(0.9f, 2.2f),
        Glows = true,
        Colors = [Palette.GoldLight.WithAlpha(0), Palette.GoldLight, Palette.Gold.WithAlpha(0)],
    };

    private readonly PictureElement m_Jewel = new() { Width = JewelSize, Height = JewelSize, Anchors = Anchors.Top, Pivot = new Vector2(0.5f, 0) };
    private readonly SameWidthMultipleLineText m_TextFirstTime = new()
    {
        Style = TypeScale.Display with { Size = 170 },
        Finish = FestiveText.Gold,
        Anchors = Anchors.Point(0.5f, MiddleOfName / Canvas.HEIGHT),
        MaxWidth = 860,
        MaxHeight = 560,
        Overflow = TextOverflow.SHRINK,
    };
    private readonly ParticleElement m_Glints = new(Glints) { BlocksTouches = false, Anchors = Anchors.Point(0.5f, MiddleOfJewel / Canvas.HEIGHT) };
    private readonly Sequence m_AnimationFirstTime;

    private EventDataDef m_Template = new();
    private bool m_IsTapped;

    public PassWelcome()
    {
        (Name, Active, OnTap) = ("Welcome", false, _ => m_IsTapped = true);
        Children =
        [
            new TurningRays(1150, Palette.GoldLight.Fade(0.34)) { Anchors = Anchors.Point(0.5f, MiddleOfJewel / Canvas.HEIGHT) },
            m_Glints,
            m_Jewel,
            m_TextFirstTime,
        ];
        // The jewel starts at -1060, its own height above its resting place's edge, and lands at
        // 60 after 0.9 s. Its turn goes on until 2.5 s, around the middle of its upper edge
        // because of the pivot. The name starts at 0.9 s and has its full size at 1.35 s.
        m_AnimationFirstTime = new Sequence(this)
            .Append(m_Jewel.MoveTo(new Vector2(0, 60), SecondsToFall).From(new Vector2(0, -JewelSize)).With(Ease.OUT_BACK, 0.6f))
            .Join(m_Jewel.TurnTo(0, SecondsToFall + SecondsOfSway).From(Sway * 2).With(Ease.OUT_ELASTIC))
            .Insert(SecondsToFall, m_TextFirstTime.ScaleTo(1, SecondsOfName).From(new Vector2(0.6f)).With(Ease.OUT_BACK))
            .Insert(SecondsToFall, m_TextFirstTime.FadeTo(1, SecondsOfName / 2).From(0f));
    }

    /// <summary>Plays the introduction, and returns when the player has tapped it away.</summary>
    public IEnumerator Play(EventDataDef template)
    {
        Repaint(ref m_Template, template);
        Active = true;
        try
        {
            // Forgets the tap of an earlier run. A tap during the fall is kept, so the wait after
            // the animation then ends at once.
            m_IsTapped = false;
            // Keeps the jewel of an earlier season from showing while the new picture loads.
            m_Jewel.Picture = null;
            m_TextFirstTime.SetText($"{template.m_NameTID}");
            // Comes before the wait for the picture, so that the jewel and the name are already at
            // their starting values meanwhile.
            m_AnimationFirstTime.Rewind();
            if (GameUtils.DataManager.GetJewelDataDef(template.m_HighlightedJewel) is { m_JewelPreview: var preview })
            {
                preview.SetBattlePassImage(m_Jewel);
                yield return preview.m_BattlePassImage.WaitWhileLoading();
            }
            m_Glints.Particles.Play();
            yield return m_AnimationFirstTime;
            yield return Wait.Until(() => m_IsTapped);
            yield return this.FadeTo(0, 0.25f);
        }
        finally
        {
            (Active, Alpha) = (false, 1);
        }
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var (tone, ground) = (m_Template.Tone, m_Template.m_SecondaryColor);
        canvas.Round(area, 0, ground, tone.Base, ground);
        canvas.Glow(area.MidX, MiddleOfJewel, 900, tone.Light.Fade(0.9));
        canvas.Glow(area.MidX, MiddleOfJewel, 420, SKColors.White.Fade(0.85));
    }
}
