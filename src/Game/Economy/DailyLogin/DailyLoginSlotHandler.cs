/*
 * Draws one day of the login calendar in one of four states. Setup fills in the caption and the
 * rewards and ends in SetState, which derives what depends on the state: whether the button is
 * enabled, how opaque the rewards are and whether the animation runs. SetState can also be called
 * alone, to move a filled slot to CLAIMING before ShowFlyingClaimRewards sends off pictures of its
 * rewards.
 */
using SkiaSharp;
using Starveil.App;
using Starveil.Ui;
using Item = Starveil.Rules.PurchaseDef.Item;

namespace Starveil.Economy;

public enum DailyLoginSlotState
{
    /// <summary>An earlier day, whose present the player has.</summary>
    CLAIMED,

    /// <summary>Today.</summary>
    CLAIMEABLE,

    /// <summary>A day to come.</summary>
    BLOCKED,

    /// <summary>Today, while its presents leave.</summary>
    CLAIMING,
}

/// <summary>A day of the calendar with its presents. Today's is a button.</summary>
public sealed class DailyLoginSlotHandler : PressableButton
{
    private const float Corner = 42, CaptionHeight = 62;
    private const int MostRewards = 3;

    private readonly Row m_Rewards = new()
    {
        Gap = Space.M,
        Justify = Justify.CENTER,
        Anchors = Anchors.Middle,
        Margin = new Edges(0, CaptionHeight, 0, 0),
    };
    private readonly ButtonAnimation m_ButtonAnimation = new() { m_TriggerManually = true, m_PunchScaleStrength = new(0.03f) };
    private DailyLoginSlotState m_State;
    private string m_TextDay = "";

    public DailyLoginSlotHandler()
    {
        Height = 308;
        Children = [m_Rewards];
        AddComponent(m_ButtonAnimation);
    }

    public override string? ShownText => m_TextDay;

    private bool IsToday => m_State is DailyLoginSlotState.CLAIMEABLE or DailyLoginSlotState.CLAIMING;

    public void Setup(int day, DailyLoginSlotState state, IReadOnlyList<Item> items)
    {
        m_TextDay = string.Format(LocalizedTexts.DayX, day);
        m_Rewards.DestroyChildren();
        // At most three items are shown, but the size comes from the full count: a single item
        // gets 168, two or more get 186 each. The old views are destroyed first, so a repeated
        // Setup does not pile them up.
        m_Rewards.Children = [.. items.Take(MostRewards).Select(item => Show(item, items.Count))];
        SetState(state);
    }

    public void SetState(DailyLoginSlotState state)
    {
        m_State = state;
        // CLAIMING disables the button too, so today's slot stops taking claims once its presents
        // leave.
        State = state == DailyLoginSlotState.CLAIMEABLE ? ButtonState.ENABLED : ButtonState.DISABLED;
        m_Rewards.Alpha = state == DailyLoginSlotState.CLAIMED ? 0.5f : 1;
        if (state == DailyLoginSlotState.CLAIMEABLE) m_ButtonAnimation.Play();
        else m_ButtonAnimation.Stop();
        // m_State and m_TextDay are plain fields that do not repaint by themselves. Setup sets the
        // caption before it gets here, so one repaint covers both.
        Repaint();
    }

    /// <summary>Lets today's presents float away from where they lie.</summary>
    public void ShowFlyingClaimRewards()
    {
        foreach (var reward in m_Rewards.Children.OfType<RewardHandler>())
        {
            var item = reward.m_Item!;
            // The callback reads position and text only when the picture is delivered, so the
            // reward views have to stay in place until then.
            GameUtils.GetItemNameAndSprite(item.m_ItemId, item.m_ItemType, item.m_Amount,
                picture => GameUtils.PlayClaimFloatingAnimation(reward.CanvasPosition, picture, reward.ShownText ?? ""));
        }
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        if (m_State == DailyLoginSlotState.CLAIMEABLE) canvas.Halo(area, Corner);
        if (m_State == DailyLoginSlotState.CLAIMED) canvas.Inset(area, Corner);
        else canvas.Card(area, Corner);
        // CLAIMING keeps the look of today and loses only the halo.
        if (IsToday)
        {
            canvas.Round(area, Corner, Palette.Ivory, Palette.Prize.Light);
            canvas.Outline(area, Corner, 8, Palette.Gold, Palette.GoldDeep);
        }
        canvas.Text(m_TextDay, area.MidX, area.Top + CaptionHeight / 2 + 6, TypeScale.Label, IsToday ? Palette.Bronze : Palette.InkSoft);
        canvas.Round(new SKRect(area.Left + Space.M, area.Top + CaptionHeight + 4, area.Right - Space.M, area.Top + CaptionHeight + 7), 1,
            IsToday ? Palette.GoldShade : Palette.Sand);
        if (m_State == DailyLoginSlotState.CLAIMED) canvas.RoundButton(area.Right - 30, area.Top + 30, 64, Icons.Check, Palette.Go);
        if (m_State == DailyLoginSlotState.BLOCKED) canvas.RoundButton(area.Right - 30, area.Top + 30, 56, Icons.Lock, Palette.Off);
    }

    private static RewardHandler Show(Item item, int count)
    {
        var view = new RewardHandler(count > 1 ? 186 : 168);
        view.Setup(item);
        return view;
    }
}
