using System.Numerics;
using SkiaSharp;
using Starveil.Content;
using Starveil.Menus;
using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>A round button beside the jewel for one of its parts, or for its room, with a picture of the current choice.</summary>
public sealed class CustomizationBubble : ButtonBase
{
    public const float SIZE = 132;

    /// <summary>The share of a room's picture that its frame takes on each side. It is cut off where the picture gets another frame.</summary>
    public const float FRAME_OF_ROOM = 0.16f;

    private const float Rim = 12;

    private static readonly ParticleStyle Sparks = new()
    {
        Burst = 26,
        Area = new(SIZE, SIZE),
        Size = new(14, 40),
        Speed = new(30, 170),
        Life = new(0.4f, 1),
        Glows = true,
        Colors = [SKColors.White, Palette.GoldLight, Palette.Gold.WithAlpha(0)],
    };

    private readonly PictureElement m_ImageMain = new();
    private readonly Shine m_Shine = new() { Active = false };
    private readonly ParticleElement m_ParticlesOnBought = new(Sparks) { BlocksTouches = false };
    private readonly Sequence m_OnBought;

    public CustomizationBubble()
    {
        (Active, Width, Height) = (false, SIZE, SIZE);
        Children =
        [
            new Element { Clip = true, ClipRadius = SIZE / 2 - Rim, Margin = Rim, Children = [m_ImageMain, m_Shine] },
            m_ParticlesOnBought,
        ];
        OnClick = () => MenusScreenManager.Instance.m_ViewerController.m_ViewerHandler.OnCustomizationBubbleClicked(PartIndex);
        m_OnBought = new Sequence(this)
            .Append(this.ScaleTo(1.35f, 0.14f).From(Vector2.One).With(Ease.OUT_QUAD))
            .Append(this.ScaleTo(1, 0.3f).With(Ease.OUT_BACK));
    }

    /// <summary>The index of the part's option.</summary>
    public int PartIndex { get; private set; }

    /// <summary>Whether the panel already shows this part, so that a tap would change nothing.</summary>
    private bool IsSelected { get; set => Repaint(ref field, value); }

    public void Setup(int part, Jewel.CustomizationOption option, Jewel.Customization choice, bool selected)
    {
        (PartIndex, Active) = (part, true);
        SetPosition(option.m_BubblePosition);
        JewelMaterialData.GetCustomizationSprite(option.m_Type, choice)?.ShowIn(m_ImageMain);
        m_Shine.Active = JewelMaterialData.IsDiamond(option.m_Type, choice);
        SetupSelected(selected);
    }

    public void SetupSelected(bool selected)
    {
        IsSelected = selected;
        State = selected ? ButtonState.DISABLED : ButtonState.ENABLED;
    }

    /// <summary>Shows the picture of a room.</summary>
    public void SetRoomImage(SkyboxDataDef room) => (m_ImageMain.Picture, m_ImageMain.Margin) = (room.m_Sprite, -FRAME_OF_ROOM * SIZE);

    /// <summary>Places the bubble in its parent: -1 to 1, from the middle to the right and up. It stays inside at the edges.</summary>
    public void SetPosition(Vector2 position)
    {
        Anchors = Anchors.Point((1 + position.X) / 2, (1 - position.Y) / 2);
        Pivot = new((1 + MathF.Sign(position.X)) / 2f, (1 - MathF.Sign(position.Y)) / 2f);
    }

    /// <summary>Celebrates a look that the player has just paid for.</summary>
    public void OnBoughtAnimation()
    {
        m_ParticlesOnBought.Particles.Play();
        m_OnBought.Rewind();
        m_OnBought.Play();
    }

    protected override void Clicked()
    {
        ClickFeedback.Give();
        base.Clicked();
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        var radius = area.Width / 2;
        if (IsSelected) canvas.Glow(area.MidX, area.MidY, radius * 1.5f, Palette.Prize.Light.Fade(0.8));
        canvas.Shadow(area, radius, 6, 8, 0.5);
        if (IsSelected) canvas.Round(area, radius, Palette.Ivory, Palette.Cream);
        else canvas.Round(area, radius, Palette.Velvet, Palette.Plum);
        canvas.Outline(area, radius, IsSelected ? 8 : 5, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
    }
}
