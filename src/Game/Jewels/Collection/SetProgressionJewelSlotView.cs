/*
 * Shows one jewel as a tile in one of four looks and decides what a tap on it does. The public
 * setup methods go through the private Setup, which resets the fields that steer the tile and
 * starts loading the picture. Only then do they add what their look needs, because the reset would
 * wipe anything set earlier. Open later reads the same fields to choose its action, and Paint
 * draws from the look and the loaded picture.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Content;
using Starveil.Events;
using Starveil.Menus;
using Starveil.Ui;
using MenuSection = Starveil.Menus.MenusScreenManager.MenuSection;
using SourceType = Starveil.Rules.Global.JEWEL_SOURCE_TYPE;

namespace Starveil.Jewels;

/// <summary>
/// The tile of one jewel: a silhouette until the player owns it, then the jewel in its chosen looks on the background of its set. Several copies form
/// a stack. A tap leads to where the jewel can be obtained, crafted or viewed.
/// </summary>
public sealed class SetProgressionJewelSlotView : PressableButton
{
    public const float HEIGHT = 330;

    /// <summary>
    /// The picture leaves Foot free at the bottom for the worth. CopyShown is how far each further
    /// copy of a stack sticks out at the top.
    /// </summary>
    private const float Foot = 58, SpaceBelow = 8, CopyShown = 10;

    /// <summary>Players below this level are not sent to the marketplace.</summary>
    private const int FirstLevelOfMarketplace = 30;

    /// <summary>
    /// SrcIn keeps the alpha of the picture but replaces its colours with this one, which turns a
    /// jewel into a silhouette.
    /// </summary>
    private static readonly SKPaint Shadow = new() { ColorFilter = SKColorFilter.CreateBlendMode(Palette.Night.Fade(0.3), SKBlendMode.SrcIn) };

    private readonly LatestOnly m_Pictures = new();

    private readonly Label m_TextWealth = new()
    {
        Style = TypeScale.Label,
        Color = Palette.GoldLight,
        Finish = TextFinish.Edge(Palette.Night.Fade(0.5)),
        Overflow = TextOverflow.SHRINK,
        MaxLines = 1,
        Height = Foot,
        AlignY = Align.END,
        Margin = new Edges(14, 0, 14, SpaceBelow),
    };

    private readonly ProgressBar m_SliderProgress = new()
    {
        Tone = Palette.Prize,
        Height = 38,
        AlignY = Align.END,
        Margin = new Edges(Space.S, 0, Space.S, Foot + SpaceBelow + 2),
    };

    private readonly CollectibleTagHandler m_CollectibleTagHandler = new() { Anchors = Anchors.TopLeft, Pivot = default, Position = new(-6, 4) };
    private readonly Tag m_StackTag = new() { Tone = Palette.Calm, Anchors = Anchors.TopLeft, Pivot = default, Position = new(-6, 4) };
    private readonly Badge m_ContainerGreenExclamation = new() { Text = "!", Tone = Palette.Go, Anchors = Anchors.TopRight, Position = new(-14, 14) };
    private readonly Shine m_ShinePanner = new(beam: 130, strength: 0.5f) { ClipRadius = Radius.TILE };

    /// <summary>
    /// At most one of m_JewelData, m_StackedJewels and m_LockedMessage is set at a time, and a bare
    /// tile has none of them. Open tells the cases apart by this.
    /// </summary>
    private JewelData? m_JewelData;
    private IReadOnlyList<JewelData>? m_StackedJewels;

    /// <summary>How the jewel is obtained; null once the player has it.</summary>
    private string? m_LockedMessage;

    public SetProgressionJewelSlotView()
    {
        (Height, OnClick) = (HEIGHT, Open);
        Children = [m_ShinePanner, m_TextWealth, m_SliderProgress, m_CollectibleTagHandler, m_StackTag, m_ContainerGreenExclamation];
    }

    private enum Look { LOCKED, OWNED, STACK, BARE }

    public JewelDataDef m_JewelDataDef { get; private set; } = new();

    private IPicture? m_ImageJewel { get; set => Repaint(ref field, value); }
    private Look m_Look { get; set => Repaint(ref field, value); }

    private static MenusScreenManager Menus => MenusScreenManager.Instance;
    private static SetsController Sets => Menus.m_SetsController;
    private static PersistentManagers Managers => PersistentManagers.Instance;

    public bool CheckJewel(int jewelId) => m_JewelDataDef.m_JewelDef.m_Id == jewelId;

    /// <summary>Shows a jewel that the player does not own.</summary>
    public void SetupBase(JewelDataDef jewel)
    {
        Setup(jewel, Look.LOCKED, null);
        // Must follow Setup, which sets the message to null. The text is fixed here, while ShowWay
        // looks at the way again when the tile is tapped.
        m_LockedMessage = DescribeWay(jewel);
    }

    /// <summary>Shows one of the player's jewels.</summary>
    public void SetupUnlocked(JewelDataDef jewel, JewelData data, int wealth)
    {
        Setup(jewel, Look.OWNED, data);
        m_JewelData = data;
        m_TextWealth.Text = TextFormatter.FormatWealth(wealth, withIcon: true);
        m_CollectibleTagHandler.SetUp(data);
        m_ContainerGreenExclamation.Active =
            Sets.m_JewelNotificationsHandler.JewelHasPendingNotification(jewel.m_JewelDef.m_SetId, jewel.m_JewelDef.m_Id);
        m_ShinePanner.Active = data.IsCompleted() && data.IsCollectible();
        m_SliderProgress.Active = !data.IsCompleted();
        // With 3 of 4 steps done, the bar stands at 0.75 and reads 3/4. A jewel without steps gets
        // 0 instead of a division by zero.
        var (done, steps) = (data.steps.Count, jewel.m_JewelDef.m_StepDefs.Count);
        (m_SliderProgress.Value, m_SliderProgress.Text) = (steps > 0 ? done / (float)steps : 0, $"{done}/{steps}");
    }

    /// <summary>Shows all copies that the player has of a jewel.</summary>
    /// <param name="wealth">The total of all copies.</param>
    public void SetupUnlocked(JewelDataDef jewel, IReadOnlyList<JewelData> copies, int wealth)
    {
        // A single copy is shown in full, with its progress, mark and serial number, which a stack
        // leaves out. The list must not be empty, since its first copy is read below.
        if (copies.Count == 1)
        {
            SetupUnlocked(jewel, copies[0], wealth);
            return;
        }
        Setup(jewel, Look.STACK, copies[0]);
        m_StackedJewels = copies;
        (m_TextWealth.Text, m_StackTag.Text) = (TextFormatter.FormatWealth(wealth, withIcon: true), $"x{copies.Count}");
    }

    /// <summary>Shows nothing but the picture of a jewel.</summary>
    /// <param name="wearer">The copy whose looks are shown; null for the default looks.</param>
    public void SetupFakeUnlocked(JewelDataDef jewel, JewelData? wearer = null) => Setup(jewel, Look.BARE, wearer);

    /// <summary>Clears whatever the tile showed before.</summary>
    private void Setup(JewelDataDef jewel, Look look, JewelData? wearer)
    {
        (m_JewelDataDef, m_JewelData, m_StackedJewels, m_LockedMessage) = (jewel, null, null, null);
        m_Look = look;
        State = look == Look.BARE ? ButtonState.DISABLED : ButtonState.ENABLED;
        m_TextWealth.Active = look is Look.OWNED or Look.STACK;
        m_StackTag.Active = look == Look.STACK;
        // Off for every look at first. Only the setup of a single owned jewel turns these on
        // again, as far as they apply.
        m_SliderProgress.Active = m_CollectibleTagHandler.Active = m_ContainerGreenExclamation.Active = m_ShinePanner.Active = false;
        var request = m_Pictures.Next();
        var preview = jewel.m_JewelPreview;
        (wearer == null ? preview.m_SmallImage : preview.GetImage(wearer)).Load(picture =>
        {
            // If jewel A is still loading when the tile is given jewel B, the late picture of A
            // must not replace that of B. A tile destroyed in the meantime is left alone too.
            if (request.IsLatest && !IsDestroyed) m_ImageJewel = picture;
        });
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var isLit = m_Look != Look.LOCKED;
        var ground = GameUtils.DataManager.GetJewelSetData(m_JewelDataDef.m_JewelDef.m_SetId)?.m_SetSlotBackground;
        if (m_Look == Look.STACK) PaintCopies(canvas, area, ground);
        canvas.Shadow(area, Radius.TILE, 6, 7, 0.35);
        if (isLit) ground?.Draw(canvas, area);
        else canvas.Spotlit(area, Radius.TILE, Palette.Off.Light, Palette.Off.Base);

        // In a tile 300 wide and 330 high, the stage is 330 - 58 = 272 high, so the picture
        // measures 272 * 0.92, about 250, each way. A bare tile shows no worth and uses the full
        // height.
        var stage = area with { Bottom = m_Look == Look.BARE ? area.Bottom : area.Bottom - Foot };
        var size = MathF.Min(stage.Width, stage.Height) * 0.92f;
        // What is drawn until Restore goes into a layer that the filter recolours. Both calls hang
        // on isLit and must stay paired, or later painting would end up in the layer as well.
        if (!isLit) canvas.SaveLayer(Shadow);
        m_ImageJewel?.Draw(canvas, SKRect.Create(stage.MidX - size / 2, stage.MidY - size / 2 + 6, size, size));
        if (isLit) canvas.Outline(area, Radius.TILE, 4, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        else canvas.Restore();
        if (Sink > 0) canvas.Round(area, Radius.TILE, Palette.Night.Fade(0.25 * Math.Min(Sink, 1)));
    }

    /// <summary>Paints the edges of two more tiles below the top one.</summary>
    private static void PaintCopies(SKCanvas canvas, SKRect area, IPicture? ground)
    {
        // The rear copy goes first so that the nearer one covers it. Layer 2 is 20 narrower on
        // each side and 20 higher, layer 1 is 10 narrower and 10 higher, so just a strip of each
        // shows at the top.
        foreach (var layer in new[] { 2, 1 })
        {
            var copy = SKRect.Inflate(area, -layer * CopyShown, 0);
            copy.Offset(0, -layer * CopyShown);
            ground?.Draw(canvas, copy);
            canvas.Outline(copy, Radius.TILE, 3, Palette.Gold, Palette.GoldDeep);
        }
    }

    /// <summary>
    /// A season pass jewel whose pass is not running falls through to the last case, like a source
    /// that is not listed.
    /// </summary>
    private static string DescribeWay(JewelDataDef jewel) => jewel.m_JewelDef.m_SourceType switch
    {
        SourceType.PROGRESSION => Texts.Fill(LocalizedTexts.UnlocksAtLevel, jewel.m_JewelDef.m_RequiredLevel),
        SourceType.SEASON_PASS when FindPass(jewel) != null => LocalizedTexts.CollectInBattlepass,
        SourceType.LIMITED or SourceType.ELITE => LocalizedTexts.CollectInMarketplace,
        _ => LocalizedTexts.NotCollected,
    };

    /// <summary>Returns the id of the running season pass that offers the jewel; null if there is none.</summary>
    private static string? FindPass(JewelDataDef jewel) => jewel.m_ReferenceEvent is { } pass
        && GameUtils.PlayerData.IsBattlepassEventByTemplateActive(pass.m_TemplateId, out var id) ? id : null;

    private void Open()
    {
        if (m_LockedMessage != null)
        {
            // May open nothing, as for progression jewels. The toast below appears in either case,
            // so the tap always gets an answer.
            ShowWay();
            GameUtils.ShowToast(m_LockedMessage);
        }
        else if (m_StackedJewels != null)
        {
            Sets.SetupSubCollection(m_StackedJewels);
        }
        else if (m_JewelData == null)
        {
            // Neither locked, stacked nor owned: a bare tile, or one that has not been set up.
            return;
        }
        else if (!m_JewelData.IsCompleted() && m_JewelData == GameUtils.GameLogic.GetProgressionJewel().data)
        {
            // Reached only for the unfinished jewel that is the current progression jewel. Other
            // unfinished ones are opened for viewing below.
            Menus.OnCraftClickedFromLockedSection();
        }
        else
        {
            Menus.StartRoutine(GameUtils.FadeRoutineAction(Menus.OpenCollectionRoutine(m_JewelData, MenuSection.COLLECTION)));
            var jewel = m_JewelDataDef.m_JewelDef;
            Sets.OnJewelClicked(jewel);
            // Comes before the refreshes below, because one that reads the pending marks would
            // otherwise still count this jewel.
            Sets.m_JewelNotificationsHandler.ClearNotification(jewel.m_SetId, jewel.m_Id);
            m_ContainerGreenExclamation.Active = false;
            Menus.m_HomeScreenController.SetupHomeMenusButtons();
            Sets.SetupExclamations();
        }
    }

    /// <summary>Opens the place where the jewel can be obtained, if the player has access to it.</summary>
    private void ShowWay()
    {
        switch (m_JewelDataDef.m_JewelDef.m_SourceType)
        {
            case SourceType.ELITE: ShowProduct(UrlId.VELK_CRAFT_PRODUCT); break;
            case SourceType.LIMITED: ShowProduct(UrlId.VELK_SHOP_PRODUCT); break;
            // The pass is looked up again at the tap, since it may have started or ended after the
            // setup. Finding an id also proves that m_ReferenceEvent is not null, on which the
            // next line relies.
            case SourceType.SEASON_PASS when FindPass(m_JewelDataDef) is { } pass:
                Managers.m_PopupManager.PushPopup(m_JewelDataDef.m_ReferenceEvent!.m_PopupType, onSetup: popup =>
                {
                    if (popup.GetComponent<EventPopupBase>() is { } shown) shown.Initialize(pass, EVENT_TYPE.BATTLEPASS);
                    else Log.Error($"Popup does not have an EventPopupBase component for event {pass}", withStackTrace: true);
                });
                break;
        }
    }

    private void ShowProduct(UrlId page)
    {
        // Level 30 itself is enough. Below it no page opens and the player sees just the toast.
        if (GameUtils.PlayerData.m_Level < FirstLevelOfMarketplace) return;
        var address = GameUtils.DataManager.GetURL(page);
        // For a jewel with the id 12, jewel_12 is filled into the address. Without an address,
        // null is passed on.
        GameUtils.OpenUrlCounted(page, address == null ? null : Texts.Fill(address, $"jewel_{m_JewelDataDef.m_JewelDef.m_Id}"));
    }
}
