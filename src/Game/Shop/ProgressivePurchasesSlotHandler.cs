using System.Numerics;
using SkiaSharp;
using Starveil.Economy;
using Starveil.Ui;

namespace Starveil.Shop;

/// <summary>One step of an offer that is taken step by step. The next step is lit.</summary>
internal sealed class ProgressivePurchasesSlotHandler : Element
{
    public const float WIDTH = 652, HEIGHT = 196;

    private const int Views = 3;
    private const float ButtonWidth = 216, SizeOfThing = 116, SecondsToFade = 0.2f, SecondsToLight = 0.5f;

    private readonly RewardHandler[] m_Rewards =
    [
        .. Enumerable.Range(0, Views).Select(_ => new RewardHandler(SizeOfThing) { HasTag = false, AlignX = Align.CENTER }),
    ];
    private readonly Label[] m_Amounts =
    [
        .. Enumerable.Range(0, Views).Select(_ => new Label { Style = TypeScale.Number with { Size = 34 }, Flow = new TextFlow { Wraps = false } }),
    ];
    private readonly Element[] m_Columns;
    private readonly ButtonAnimation m_ButtonAnimation = new() { m_TriggerManually = true };
    private ValueTween? m_GlowTween;

    public ProgressivePurchasesSlotHandler()
    {
        (Width, Height) = (WIDTH, HEIGHT);
        m_ButtonHandler.AddComponent(m_ButtonAnimation);
        m_Columns = [.. m_Rewards.Zip(m_Amounts, (reward, amount) => new Column { Grow = 1, AlignY = Align.CENTER, Children = [reward, amount] })];
        Children =
        [
            new Row
            {
                Margin = new Edges(Space.S, 0),
                Gap = Space.S / 2,
                Children = [new Row { Grow = 1, Children = [.. m_Columns] }, m_ButtonHandler],
            },
        ];
    }

    /// <summary>Shows the price of the step, and buys or claims it.</summary>
    public Button m_ButtonHandler { get; } = new()
    {
        Width = ButtonWidth,
        Height = 112,
        AlignY = Align.CENTER,
        Style = TypeScale.Button with { Size = 42 },
    };

    /// <summary>Whether the card is still moving.</summary>
    public bool m_PlayingAnim { get; private set; }

    /// <summary>Whether the step has more items than fit side by side, so that they are shown as one picture.</summary>
    public bool m_IsBundle { get; private set; }

    private bool IsNext { get; set => Repaint(ref field, value); }

    private float Glow { get; set => Repaint(ref field, value); }

    /// <param name="bundleIndex">The number of bundles before this step. Later bundles look richer.</param>
    public void Setup(PurchaseDef step, int bundleIndex)
    {
        var items = step.m_Items ?? [];
        m_IsBundle = items.Count > Views;
        foreach (var (i, column) in m_Columns.Index())
        {
            column.Active = m_IsBundle ? i == 0 : i < items.Count;
            m_Amounts[i].Active = !m_IsBundle;
            if (!column.Active || m_IsBundle) continue;
            m_Rewards[i].Setup(items[i]);
            m_Amounts[i].Text = ShopOfferPanelHandler.AmountOf([items[i]]);
        }
        if (m_IsBundle) m_Rewards[0].SetupBundle(items, bundleIndex);
        m_ButtonHandler.Text = TextFormatter.FormatPrice(GameUtils.GameLogic.GetPurchaseDef(step.m_Id) ?? step);
        // Free steps have the colour for claiming.
        m_ButtonHandler.Tone = step.m_Id == "" ? Palette.Go : Palette.Craft;
    }

    /// <summary>Lights the card if its step is the next one.</summary>
    public void SetGlow(bool on)
    {
        m_GlowTween?.Kill();
        m_ButtonAnimation.Stop();
        IsNext = on;
        foreach (var amount in m_Amounts) amount.Color = on ? Palette.Ink : Palette.Ivory;
        m_ButtonHandler.State = on ? ButtonState.ENABLED : ButtonState.LOOKS_DISABLED;
        if (on) (m_GlowTween = ValueTween.Number(this, 0.5f, 1, SecondsToLight, glow => Glow = glow).OnFinished(m_ButtonAnimation.Play)).Play();
    }

    /// <summary>Lets what the player has just been given float away.</summary>
    public void OnClaimed()
    {
        if (m_IsBundle) return;
        foreach (var (reward, amount) in m_Rewards.Zip(m_Amounts))
            if (reward.IsActive) GameUtils.PlayClaimFloatingAnimation(reward.CanvasPosition, reward.m_ImageReward, amount.Text);
    }

    /// <summary>Moves the card down to the next place, or fades it out if it was the lowest.</summary>
    public IEnumerator PlayAnim(Vector2 way, float delay)
    {
        m_ButtonAnimation.Stop();
        m_PlayingAnim = true;
        try
        {
            yield return Wait.Seconds(delay);
            yield return IsNext ? this.FadeTo(0, SecondsToFade) : this.MoveTo(way, 0.32f).With(Ease.OUT_CUBIC);
        }
        finally
        {
            m_PlayingAnim = false;
        }
    }

    /// <summary>Returns the card to its original place, where it will show the next step.</summary>
    public void ResetAnim() => (Alpha, Position) = (1, Vector2.Zero);

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        if (IsNext)
        {
            canvas.Glow(area.MidX, area.MidY, 470 * Glow, Palette.GoldLight.Fade(0.85), 0.42f);
            canvas.Card(area, Radius.BUTTON);
        }
        else
        {
            canvas.Round(area, Radius.BUTTON, Palette.Mauve, Palette.Velvet);
        }
        canvas.Outline(area, Radius.BUTTON, IsNext ? 7 : 3, Palette.Gold, Palette.GoldDeep);
    }
}
