using System.Numerics;
using SkiaSharp;
using Starveil.Content;
using Starveil.Ui;

namespace Starveil.Gallery;

/// <summary>
/// A slot for a featured jewel, which may be empty. A tap opens the list of jewels for it, and a drag moves its jewel to another slot. During a drag,
/// one more instance follows the finger.
/// </summary>
public sealed class GalleryFeaturedJewelHandler : Element
{
    private const float Corner = 36, SecondsOfEntry = 0.2f, SecondsOfLift = 0.12f, LiftedScale = 1.12f, LiftedTilt = 5;

    private readonly Ground m_Ground = new();
    private readonly RoundButton m_ContainerBackground = new(Icons.Plus, 96) { Anchors = Anchors.Middle };

    private readonly RoundButton m_ContainerRemove = new(Icons.Cross, 62)
    {
        Name = "Remove",
        Tone = Palette.Craft,
        Anchors = Anchors.TopRight,
        Position = new(-14, 14),
    };

    private readonly PictureElement m_ImageJewel = new() { Margin = new Edges(10, 18, 10, 74) };

    private readonly Label m_TextWealth = new()
    {
        Style = TypeScale.Label,
        Color = Palette.GoldLight,
        AlignY = Align.END,
        Margin = new Edges(12, 0, 12, 18),
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };

    private readonly Element m_ContainerContent;
    private GalleryCreatorManager? m_Manager;
    private JewelDataDef? m_Definition;
    private int m_Wealth;

    public GalleryFeaturedJewelHandler()
    {
        m_ContainerBackground.OnClick = OnClick;
        m_ContainerRemove.OnClick = OnRemoveClicked;
        m_ContainerContent = new Element { Children = [m_ImageJewel, m_TextWealth] };
        m_Ground.Children = [m_ContainerBackground, m_ContainerContent, m_ContainerRemove];
        Add(m_Ground);
        OnTap = _ => OnClick();
        OnDragBegin = BeginDrag;
        OnDrag = Drag;
        OnDragEnd = _ => EndDrag();
    }

    /// <summary>Null in an empty slot.</summary>
    public JewelData? m_JewelData { get; private set; }

    public void Setup(GalleryCreatorManager screen, JewelDataDef definition, JewelData jewel, int wealth, bool isRemovable)
    {
        if (jewel != m_JewelData) m_ImageJewel.Picture = null;
        (m_Manager, m_Definition, m_JewelData, m_Wealth) = (screen, definition, jewel, wealth);
        m_Ground.Color = GameUtils.DataManager.GetJewelSetData(definition.m_JewelDef.m_SetId)?.m_SetTagColor ?? Palette.Velvet;
        definition.m_JewelPreview.GetImage(jewel).ShowIn(m_ImageJewel);
        m_TextWealth.Text = TextFormatter.FormatWealth(wealth);
        (m_ContainerBackground.Active, m_ContainerContent.Active) = (false, true);
        SetRemovable(isRemovable);
    }

    public void SetupEmpty(GalleryCreatorManager screen)
    {
        (m_Manager, m_Definition, m_JewelData, m_ImageJewel.Picture, m_Ground.Color) = (screen, null, null, null, null);
        (m_ContainerBackground.Active, m_ContainerContent.Active) = (true, false);
        SetRemovable(false);
    }

    public void SetRemovable(bool isRemovable) => m_ContainerRemove.Active = isRemovable;

    /// <summary>Shows or hides the jewel. The slot keeps its place.</summary>
    public void SetVisible(bool isVisible) => m_Ground.IsTaken = !isVisible;

    /// <summary>Slides the jewel in from the slot that it has just left.</summary>
    public void PlayAnim(bool fromRight) =>
        m_Ground.MoveTo(Vector2.Zero, SecondsOfEntry).From(new Vector2(fromRight ? Size.X : -Size.X, 0)).With(Ease.OUT_CUBIC).Play();

    /// <summary>Takes over the jewel of a slot, to follow the finger.</summary>
    public void Lift(GalleryFeaturedJewelHandler from)
    {
        Setup(from.m_Manager!, from.m_Definition!, from.m_JewelData!, from.m_Wealth, isRemovable: false);
        (Width, Height) = (from.Size.X, from.Size.Y);
        CanvasPosition = from.CanvasPosition;
        this.ScaleTo(LiftedScale, SecondsOfLift).From(Vector2.One).Play();
        this.TurnTo(LiftedTilt, SecondsOfLift).From(0f).Play();
    }

    /// <summary>There is nothing to drag in an empty slot.</summary>
    protected override bool AcceptsDrag(PointerEvent pointer) => m_JewelData != null;

    private void OnClick()
    {
        ClickFeedback.Give();
        if (m_JewelData != null) m_Manager!.ShowChooseJewelToReplace(m_JewelData);
        else m_Manager!.ShowChooseJewel(true);
    }

    private void OnRemoveClicked()
    {
        if (!m_Manager!.TryRemoveJewel(m_JewelData!)) GameUtils.ShowToast(LocalizedTexts.AtLeastOneJewelToRemove);
    }

    private void BeginDrag(PointerEvent pointer)
    {
        m_Manager!.SetDragMode(true);
        m_Manager.m_DraggableJewelSlot.Lift(this);
        SetVisible(false);
    }

    private void Drag(PointerEvent pointer)
    {
        var carried = m_Manager!.m_DraggableJewelSlot;
        carried.Position += pointer.Delta;
        m_Manager.CarryOver(carried.m_JewelData!, pointer.Position);
    }

    private void EndDrag()
    {
        m_Manager!.RefreshSlotsVisibility();
        m_Manager.SetDragMode(false);
        m_Manager.SaveChanges();
    }

    /// <summary>The card in the slot, which slides when the jewels change places.</summary>
    private sealed class Ground : Element
    {
        /// <summary>The colour of the jewel's set; null in an empty slot.</summary>
        public SKColor? Color { get; set => Repaint(ref field, value); }

        /// <summary>Whether the jewel of this slot is being dragged.</summary>
        public bool IsTaken
        {
            get;
            set
            {
                Repaint(ref field, value);
                foreach (var part in Children) ((Element)part).Alpha = value ? 0 : 1;
            }
        }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            if (Color is not { } color || IsTaken)
            {
                canvas.Round(area, Corner, Palette.Night.Fade(0.4), Palette.Night.Fade(0.6));
                canvas.Dashes(area, Corner, Palette.Gold.Fade(IsTaken ? 1 : 0.55));
                return;
            }
            canvas.Shadow(area, Corner, 8, 10, 0.5);
            canvas.Round(area, Corner, color.Blend(Palette.Night, 0.3f), color.Blend(Palette.Night, 0.6f), Palette.Night);
            canvas.Save();
            canvas.ClipRect(area);
            canvas.Glow(area.MidX, area.MidY - 28, area.Width * 0.5f, color.Blend(SKColors.White, 0.45f).Fade(0.7));
            canvas.Restore();
            canvas.Outline(area, Corner, 5, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        }
    }
}
