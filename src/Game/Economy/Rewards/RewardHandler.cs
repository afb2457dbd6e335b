using SkiaSharp;
using Starveil.App;
using Starveil.Content;
using Starveil.Ui;
using CONDITION_TYPE = Starveil.Rules.GameplayProgressiveEventDefBase.CONDITION_TYPE;
using ItemType = Starveil.Rules.Global.ITEM_TYPE;

namespace Starveil.Economy;

/// <summary>Shows one reward: its picture, its amount, and a badge if it is unlimited for a time.</summary>
public sealed class RewardHandler : Element
{
    private readonly LatestOnly m_Pictures = new();
    private InfoTooltipProvider? m_TooltipProvider;

    public RewardHandler(float size) => Width = Height = size;

    /// <summary>The item that is shown, if it is a single one.</summary>
    public PurchaseDef.Item? m_Item { get; private set; }

    public IPicture? m_ImageReward { get; private set => Repaint(ref field, value); }

    /// <summary>The text on the tag. If empty, the tag is hidden.</summary>
    public string m_TextAmount { get; private set => Repaint(ref field, value); } = "";

    /// <summary>Whether to hide the tag if the amount is 1.</summary>
    public bool m_HideTagIfOnlyOneItem { get; init; }

    /// <summary>Whether to show the tag. Switch it off if the amount is shown beside the reward.</summary>
    public bool HasTag { get; init; } = true;

    /// <summary>Whether jewels, portraits and similar rewards are marked as new.</summary>
    public bool m_ShowAmountAsNew { get; init; } = true;

    /// <summary>Whether to add a glow, for dark backgrounds.</summary>
    public bool IsLit { get; init; }

    /// <summary>Whether to show the badge of rewards that are unlimited for a time.</summary>
    public bool m_InfiniteIcon { get; private set => Repaint(ref field, value); }

    public override string? ShownText => HasTag ? m_TextAmount : null;

    private bool IsNew { get; set => Repaint(ref field, value); }

    /// <summary>Shows an item. An unknown one is shown as a present, without a text.</summary>
    /// <param name="hideDuration">Whether to leave out how long an unlimited item lasts.</param>
    public void Setup(PurchaseDef.Item item, bool hideDuration = false)
    {
        m_Item = item;
        var data = GameUtils.DataManager;
        var unknown = data.GetGenericAssets()?.m_DefaultRewardImage;
        var jewel = item.m_ItemType == ItemType.JEWEL ? data.GetJewelDataDef(item.m_ItemId) : null;
        var kind = ItemKind.Find(item.m_ItemType);
        var picture = kind?.Reward(data.GetGenericAssets()?.GetItemSprite(item.m_ItemId, item.m_ItemType), item.m_ItemId) ?? unknown;
        var text = kind switch
        {
            _ when picture == unknown && jewel == null => "",
            { IsUnique: true } => m_ShowAmountAsNew ? LocalizedTexts.New.ToUpperInvariant() : "",
            { HasTag: false } => "",
            _ => IsSingle(item.m_Amount) ? "" : TextFormatter.FormatItemAmount(item.m_ItemType, item.m_Amount, hideDuration),
        };
        Show(picture, text, isNew: kind is { IsUnique: true }, isEndless: kind is { IsEndless: true });
        if (jewel != null) LoadPicture(jewel.m_JewelPreview.m_BattlePassImage);
    }

    /// <summary>Shows the reward for a step of an event: one item, or a bundle.</summary>
    /// <param name="bundleImageIndex">The higher the index, the richer a bundle looks.</param>
    public void Setup(PurchaseDef reward, int bundleImageIndex)
    {
        if (reward.m_Items is [var item]) Setup(item);
        else SetupBundle(reward.m_Items ?? [], bundleImageIndex);
    }

    /// <summary>Shows what the player has collected for an event.</summary>
    public void Setup(string eventId, EVENT_TYPE eventType, int amount)
    {
        if (GameUtils.PlayerData.GetEvent(eventId, eventType)?.GetEventDefBase() is not { } definition) return;
        Show(GameUtils.DataManager.GetEventDataDef(definition.m_TemplateId)?.m_EventCurrencyIcon, IsSingle(amount) ? "" : $"{amount}");
        if (definition is not GenericEvent.GenericEventDef { m_ConditionType: CONDITION_TYPE.BREAK_PIECES or CONDITION_TYPE.CREATE_PIECES } goal)
            return;
        var ticket = m_Pictures.Next();
        PersistentManagers.Instance.StartRoutine(GameUtils.DataManager.LoadPiece(goal.m_PieceId, piece =>
        {
            if (ticket.IsLatest && piece != null) m_ImageReward = piece.Model.GetGoalSprite();
        }));
    }

    /// <summary>Shows several items as one picture, with a tooltip that lists them.</summary>
    /// <param name="bundleImageIndex">The higher the index, the richer the bundle looks.</param>
    public void SetupBundle(IReadOnlyList<PurchaseDef.Item> items, int bundleImageIndex)
    {
        Show(GameUtils.DataManager.GetGenericAssets()?.GetBattlepassBundleImage(bundleImageIndex), "");
        m_TooltipProvider ??= AddComponent(new InfoTooltipProvider());
        m_TooltipProvider.SetContentText(TextFormatter.FormatItems(GameUtils.WithoutLostMoves(items)));
    }

    /// <summary>Shows any picture with an amount.</summary>
    public void SetupCurrencyView(IPicture? icon, int amount, bool showInfinite = false) =>
        Show(icon, IsSingle(amount) ? "" : TextFormatter.FormatNumber(amount), isEndless: showInfinite);

    /// <summary>Shows a picture and a text at once, and ignores any picture that is still being loaded.</summary>
    public void Show(IPicture? picture, string text, bool isNew = false, bool isEndless = false)
    {
        m_Pictures.Cancel();
        m_TooltipProvider?.SetContentText("");
        (m_ImageReward, m_TextAmount, IsNew, m_InfiniteIcon) = (picture, text, isNew, isEndless);
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var (x, y, size) = (area.MidX, area.MidY, area.Height);
        if (IsLit) canvas.Glow(x, y, size * 0.78f, Palette.Gold.Fade(0.42));
        m_ImageReward?.Draw(canvas, area);
        if (m_InfiniteIcon) canvas.InfinityBadge(x + size * 0.36f, y - size * 0.34f, MathF.Max(46, size * 0.3f));
        if (HasTag && m_TextAmount != "") PaintTag(canvas, x, y + size * 0.43f, MathF.Max(26, size * 0.17f));
    }

    private bool IsSingle(int amount) => m_HideTagIfOnlyOneItem && amount <= 1;

    private void LoadPicture(CaskelData<IPicture> source)
    {
        var ticket = m_Pictures.Next();
        source.Load(picture =>
        {
            if (ticket.IsLatest && picture != null) m_ImageReward = picture;
        });
    }

    private void PaintTag(SKCanvas canvas, float x, float y, float letters)
    {
        var style = TypeScale.Number with { Size = letters };
        var (width, height) = (style.Measure(m_TextAmount) + letters * 1.1f, letters * 1.55f);
        var area = SKRect.Create(x - width / 2, y - height / 2, width, height);
        canvas.Shadow(area, height / 2, 4, 5);
        canvas.Round(area, height / 2, IsNew ? [Palette.Go.Base, Palette.Go.Deep] : [Palette.Velvet, Palette.Plum]);
        canvas.Outline(area, height / 2, MathF.Max(3, letters * 0.08f), Palette.GoldLight, Palette.Gold);
        canvas.Text(m_TextAmount, x, y, style, Palette.Ivory);
    }
}
