/*
 * Builds the chest's scene and supplies the timed steps that SpawnChest yields in order: FlyIn,
 * Open, LayOutRewards and Close. The steps rely on each other: FlyIn starts the hops that Open
 * rewinds, and LayOutRewards fills m_RewardsContainer, which Close leaves alone so that SpawnChest
 * can hand the rewards to the menus before PutAway empties it. One element can serve several
 * chests in turn, so FlyIn also restores the alpha and scale that Close takes to 0. Two nested
 * elements do their own work: Bobbing moves a reward on each update, and ChestPicture turns a
 * degree of openness into a picture.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.App;
using Starveil.Content;
using Starveil.Jewels;
using Starveil.LevelVisuals;
using Starveil.Ui;

namespace Starveil.Economy;

public sealed partial class ChestController
{
    /// <summary>
    /// Foot is the canvas height on which the chest stands. The tap text and both bursts are placed
    /// relative to it, so they move along when it changes.
    /// </summary>
    private const float RewardRadius = 500, Foot = 1560, ChestSize = 740;
    private const float SecondsToFlyIn = 0.6f, SecondsToOpen = 0.6f, SecondsOfTexts = 0.5f, SecondsToClose = 0.25f, SecondsBetweenRewards = 0.25f;

    private static readonly Vector2 Centre = new(540, 1180);

    private static readonly ParticleStyle Glints = new()
    {
        Pictures = [LightPictures.Glint],
        Rate = 9,
        Area = new Vector2(440, 330),
        Size = new(24, 60),
        Life = new(0.9f, 1.8f),
        Glows = true,
        Colors = [Palette.GoldLight.WithAlpha(0), Palette.GoldLight, Palette.Gold.WithAlpha(0)],
    };

    /// <summary>
    /// Has a Burst instead of a Rate: each Play in Open throws out one batch of 46, while Glints
    /// keep coming from FlyIn until Close stops them.
    /// </summary>
    private static readonly ParticleStyle Sparks = new()
    {
        Pictures = [LightPictures.Glint],
        Burst = 46,
        Area = new Vector2(210, 20),
        Direction = new(40, 140),
        Speed = new(500, 1900),
        Drag = 0.8f,
        Pull = new Vector2(0, -700),
        Size = new(24, 80),
        Life = new(0.5f, 1.3f),
        Glows = true,
        Colors = [SKColors.White, Palette.GoldLight, Palette.Gold.WithAlpha(0)],
    };

    private static readonly ParticleStyle Flash = new()
    {
        Burst = 1,
        Life = 0.7f,
        Size = 1500,
        Growth = AnimationCurve.Through((0, 0.3f), (0.35f, 1), (1, 1.1f)),
        Glows = true,
        Colors = [SKColors.White.Fade(0.9), Palette.GoldLight.Fade(0.6), Palette.Gold.WithAlpha(0)],
    };

    private readonly Element m_Chestbackground = new Artwork(PaintStage);
    /// <summary>
    /// A layer apart from the background, because FlyIn sets it to half size and Open scales it up
    /// while the background stays as it is.
    /// </summary>
    private readonly Element m_Light = new Artwork(canvas =>
    {
        canvas.Glow(Centre.X, Centre.Y - 60, 620, Palette.GoldLight.Fade(0.8));
        canvas.Rays(Centre.X, Centre.Y - 60, 1250, Palette.Candle.Fade(0.4), 14, 0.02f);
    });

    private readonly Element m_Texts = new() { BlocksTouches = false };
    private readonly Label m_TextTitle = new()
    {
        Style = TypeScale.Title with { Size = 84 },
        Finish = FestiveText.Gold,
        Flow = new TextFlow { LineHeight = 1.1f, MaxLines = 2, Overflow = TextOverflow.SHRINK },
    };
    private readonly Label m_TextSubtitle = new() { Style = TypeScale.Body, Color = Palette.Ivory, Finish = TextFinish.Edge(Palette.Night) };
    private readonly Label m_TapText = new()
    {
        Style = TypeScale.Heading with { Size = 54 },
        Color = Palette.Ivory,
        Finish = TextFinish.Edge(Palette.Night),
        Anchors = Anchors.TopLeft,
        Position = new Vector2(540, Foot + 110),
    };

    private readonly ChestPicture m_Chest = new();
    private readonly Element m_RewardsContainer = new() { Name = "Rewards" };
    private readonly ParticleElement m_ChestIdleParticles = new(Glints) { Anchors = Anchors.TopLeft, Position = new Vector2(540, 830) };
    private readonly ParticleElement m_ChestExplosionParticles = new(Sparks) { Anchors = Anchors.TopLeft, Position = new Vector2(540, Foot - 360) };
    private readonly ParticleElement m_ChestLockExplosionParticles = new(Flash)
    {
        Anchors = Anchors.TopLeft,
        Position = new Vector2(540, Foot - 360),
    };
    /// <summary>
    /// Null until FlyIn has built it, so Open may only run after FlyIn.
    /// </summary>
    private Sequence? m_Hops;
    private Tween? m_TapTextTween;

    public ChestController()
    {
        (Name, Active, Solid) = ("Chest", false, true);
        // Only sets a flag. WaitForTap clears it before waiting, which is why a tap during an
        // animation is not kept for the next prompt.
        OnTap = _ => m_IsTapped = true;
        m_Texts.Add(new Column
        {
            AlignY = Align.START,
            Margin = new Edges(60, 136, 60, 0),
            Gap = Space.S,
            Children = [m_TextTitle, m_TextSubtitle],
        });
        Children =
        [
            m_Chestbackground, m_Light, m_ChestIdleParticles, m_ChestLockExplosionParticles, m_Chest, m_ChestExplosionParticles, m_RewardsContainer,
            m_Texts, m_TapText,
        ];
    }

    /// <summary>Returns the places for this many rewards in an arc above the chest. More than five are in two rows.</summary>
    public static Vector2[] GetRewardPlaces(int count)
    {
        // Up to five rewards share one row, six are split 3 + 3, and from seven on the upper row
        // takes five and the lower one the rest.
        var upper = count switch { <= 5 => count, 6 => 3, _ => 5 };
        // Degrees between neighbours. Two rewards are 55 apart and five are 85 / 4 = 21.25 apart;
        // the two-row cases reuse the steps of three and of five. The first case also keeps count
        // - 1 from being a divisor of 0.
        var step = count switch { <= 1 => 0, <= 5 => (35 + 10 * count) / (count - 1f), 6 => 32.5f, _ => 21.25f };
        return
        [
            .. Enumerable.Range(0, count).Select(i =>
            {
                // In two rows the upper one is raised by 250 and the lower one dropped by 50, so
                // their middles are at y = 430 and y = 730. A single row has its middle at 1180 -
                // 500 = 680.
                var (index, row, lift) = i < upper ? (i, upper, count > 5 ? 250 : 0) : (i - upper, count - upper, -50);
                // Angles are measured from straight up and centred on the row: three rewards get
                // -32.5, 0 and 32.5 degrees, a single one gets 0.
                var (sin, cos) = MathF.SinCos((index - (row - 1) / 2f) * step * (MathF.PI / 180));
                return Centre + new Vector2(RewardRadius * sin, -lift - RewardRadius * cos);
            }),
        ];
    }

    private static void PaintStage(SKCanvas canvas)
    {
        canvas.Round(new SKRect(0, 0, Canvas.WIDTH, Canvas.HEIGHT), 0, SKColors.Black.Fade(0.99));
        canvas.Glow(Centre.X, Centre.Y, 1150, Palette.Velvet.Fade(0.95));
        canvas.Glow(Centre.X, Centre.Y - 40, 760, Palette.Rose.Fade(0.3));
    }

    private IEnumerator FlyIn(Vector2 from)
    {
        (m_TapText.Active, m_Texts.Active, Alpha) = (false, false, 0);
        // Waits for the picture of the closed chest while Alpha is still 0, so nothing is seen
        // before it can be drawn.
        yield return m_Chest.Close();
        PlaySound(AudioManager.SoundEffectId.CHEST_BOUNCE);
        m_ChestIdleParticles.Particles.Play();
        // Undoes the fades at the end of Close, which would otherwise leave the next chest without
        // a stage.
        m_Chestbackground.Alpha = m_Light.Alpha = 1;
        m_Light.Scale = new Vector2(0.5f);
        // The chest's position is an offset from its anchor at (540, Foot), so the canvas point is
        // converted first. A start at (540, 1560) would give an offset of zero.
        yield return new Sequence(this)
            .Append(this.FadeTo(1, 0.2f).From(0f))
            .Insert(0, m_Chest.MoveTo(Vector2.Zero, SecondsToFlyIn).From(from - new Vector2(540, Foot)).With(Ease.OUT_BACK))
            .Insert(0, m_Chest.ScaleTo(1, SecondsToFlyIn / 2).From(Vector2.Zero));

        // Requested only now, so that the wait before the flight is for one picture and the others
        // load while the player reads the prompt.
        m_Chest.PrepareToOpen();
        m_Texts.Active = true;
        m_Texts.ScaleTo(1, SecondsOfTexts).From(Vector2.Zero).With(Ease.OUT_BACK).Play();
        // The pause of 0.5 to 2 seconds is drawn once, when the sequence is built, so every hop of
        // this chest has the same pause before it. The sequence is not awaited: it goes on while
        // SpawnChest waits for the tap.
        m_Hops = new Sequence(m_Chest)
            .AppendDelay(0.5f + 1.5f * World!.Random.NextSingle())
            .Append(m_Chest.MoveTo(new Vector2(0, -46), 0.16f).From(Vector2.Zero))
            .Join(m_Chest.TurnTo(-4, 0.16f).From(0f))
            .Append(m_Chest.MoveTo(Vector2.Zero, 0.14f).With(Ease.IN_QUAD))
            .Join(m_Chest.TurnTo(3, 0.14f))
            .Append(m_Chest.TurnTo(0, 0.25f).With(Ease.OUT_BACK))
            .Loop(-1);
        m_Hops.Play();
    }

    private void ShowTapText(string text)
    {
        m_TapText.Text = text;
        m_TapText.Active = true;
        // Showing and hiding drive the same scale. A tap within the first half second would
        // otherwise leave two tweens working against each other.
        m_TapTextTween?.Kill();
        m_TapTextTween = m_TapText.ScaleTo(1, SecondsOfTexts).From(Vector2.Zero).With(Ease.OUT_BACK);
        m_TapTextTween.Play();
    }

    private void HideTapText()
    {
        m_TapTextTween?.Kill();
        // Has no From, so it shrinks from whatever size the text has reached. The text stays
        // active at scale 0 until ShowTapText brings it back.
        m_TapTextTween = m_TapText.ScaleTo(0, SecondsToClose).With(Ease.IN_BACK);
        m_TapTextTween.Play();
    }

    private IEnumerator Open()
    {
        // Puts the chest back on its foot and upright, as the tap may come in the middle of a hop.
        m_Hops!.Rewind();
        m_ChestLockExplosionParticles.Particles.Play();
        m_ChestExplosionParticles.Particles.Play();
        m_Light.ScaleTo(1, SecondsToOpen).Play();
        // While the lid opens, the chest stretches to 0.94 by 1.08 in the first 0.3 seconds and
        // springs back in the second 0.3.
        yield return new Sequence(m_Chest)
            .Append(ValueTween.Number(m_Chest, 0, 1, SecondsToOpen, open => m_Chest.Openness = open).With(Ease.IN_OUT_QUAD))
            .Insert(0, m_Chest.ScaleTo(new Vector2(0.94f, 1.08f), SecondsToOpen / 2))
            .Insert(SecondsToOpen / 2, m_Chest.ScaleTo(1, SecondsToOpen / 2).With(Ease.OUT_BACK));
    }

    private IEnumerator LayOutRewards(List<PurchaseDef.Item> items)
    {
        // The smaller size belongs to the 21.25 degree step, where neighbours are about 184 apart
        // on the arc. Four rewards are about 216 apart, which just leaves room for 214.
        var size = items.Count is 5 or > 6 ? 172 : 214;
        Tween? last = null;
        foreach (var (item, place) in items.Zip(GetRewardPlaces(items.Count)))
        {
            // Two nested elements, because the outer one sets its own position on each update
            // while the inner one is scaled, and later collected by SpawnChest.
            var bobbing = m_RewardsContainer.Add(new Bobbing());
            var reward = bobbing.Add(new RewardHandler(size) { IsLit = true, Anchors = Anchors.Middle });
            reward.Setup(item);
            PlaySound(AudioManager.SoundEffectId.REWARD_APPEAR);
            // Tweens Home and not Position, which Bobbing overwrites. Vector2.Lerp does not clamp,
            // so the overshoot of OUT_BACK carries the reward slightly past its place and back.
            last = new Sequence(bobbing)
                .Append(ValueTween.Number(bobbing, 0, 1, SecondsOfTexts, way => bobbing.Home = Vector2.Lerp(Centre, place, way)).With(Ease.OUT_BACK))
                .Join(reward.ScaleTo(1, SecondsOfTexts / 2).From(new Vector2(0.4f)));
            last.Play();
            yield return Wait.Seconds(SecondsBetweenRewards);
        }
        // Rewards start 0.25 seconds apart but take 0.5, so the last is still moving here. Four
        // rewards take 1.0 + 0.25 + 0.25 = 1.5 seconds with the final pause. With no rewards there
        // is no tween to wait for.
        if (last != null) yield return last;
        yield return Wait.Seconds(SecondsBetweenRewards);
    }

    private IEnumerator Close()
    {
        m_ChestIdleParticles.Particles.Stop();
        // The chest and the texts shrink first, then the stage fades behind the rewards, 0.5
        // seconds in all. The element itself stays active until PutAway.
        yield return new Sequence(this)
            .Append(m_Chest.ScaleTo(0, SecondsToClose).With(Ease.IN_BACK))
            .Join(m_Texts.ScaleTo(0, SecondsToClose).With(Ease.IN_BACK))
            .Append(m_Chestbackground.FadeTo(0, SecondsToClose).From(1f))
            .Join(m_Light.FadeTo(0, SecondsToClose));
    }

    /// <summary>A place that floats up and down.</summary>
    private sealed class Bobbing : Element
    {
        private const float Way = 17.5f, SecondsUp = 1.75f;

        private double m_Start;

        public Bobbing() => Anchors = Anchors.TopLeft;

        public Vector2 Home { get; set; } = Centre;

        /// <summary>
        /// A random delay of up to 0.35 seconds keeps the rewards from bobbing in step.
        /// </summary>
        protected override void OnEnabled() => m_Start = World!.Clock.Time + 0.35 * World.Random.NextDouble();

        protected override void OnUpdate()
        {
            // Held at 0 until the random delay is over, since m_Start may lie in the future.
            var time = Math.Max(World!.Clock.Time - m_Start, 0) / SecondsUp;
            // Starts at Home without a jump, is 17.5 higher after 1.75 seconds and back after 3.5.
            Position = Home - new Vector2(0, Way / 2 * (1 - (float)Math.Cos(time * Math.PI)));
        }
    }

    /// <summary>
    /// The chest. The picture of the closed chest is rendered before it first appears, those of the open lid while the player looks at it.
    /// </summary>
    private sealed class ChestPicture : Element
    {
        private readonly CaskelData<ImagePicture>[] m_Pictures =
            [.. Enumerable.Range(0, JewelPictures.CHESTS)
                .Select(i => new CaskelData<ImagePicture>(new(JewelPictures.SOURCE, $"{JewelPictures.CHEST}{i}")))];

        /// <summary>
        /// The pivot near the bottom edge makes the chest turn, stretch and shrink about its foot.
        /// </summary>
        public ChestPicture() => (Anchors, Pivot, Width, Height) =
            (Anchors.Point(0.5f, Foot / Canvas.HEIGHT), new Vector2(0.5f, 0.985f), ChestSize, ChestSize);

        /// <summary>0 closed, 1 open.</summary>
        public float Openness { get; set => Repaint(ref field, value); }

        public IEnumerator Close()
        {
            (Openness, Rotation, Scale) = (0, 0, Vector2.Zero);
            // Repaints on arrival, because a paint before that finds no picture to draw.
            m_Pictures[0].Load(_ => Repaint());
            yield return m_Pictures[0].WaitWhileLoading();
        }

        public void PrepareToOpen()
        {
            // Needs no repaint on arrival: the chest still shows picture 0, and Paint looks up the
            // others as Openness changes.
            foreach (var picture in m_Pictures) picture.Load(_ => { });
        }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Glow(area.MidX, area.Bottom - 19, 380, SKColors.Black.Fade(0.85), 0.16f);
            // Picks the nearest picture; with five of them, 0.6 would give 2.4 and so number 2.
            // The clamp keeps the index inside the array.
            var picture = (int)Math.Round(Math.Clamp(Openness, 0, 1) * (m_Pictures.Length - 1));
            m_Pictures[picture].m_Data?.Draw(canvas, area);
        }
    }
}
