/*
 * Shows one look of a jewel as a row: a picture, the option's name above a line for each part it
 * covers, and a price. The constructor builds the empty row, and Setup fills it. Describe picks
 * the wording by the kind of material and looks up the names.
 */
using System.Globalization;
using SkiaSharp;
using Starveil.Content;
using Starveil.Ui;
using MaterialKind = Starveil.Rules.Global.MATERIAL_TYPE;

namespace Starveil.Jewels;

/// <summary>One look on a certificate, with the parts of the jewel that have it.</summary>
public sealed class MaterialLabelUIHandler : Element
{
    private const float PictureSize = 104;

    private readonly PictureElement m_Image = new() { Width = PictureSize, Height = PictureSize, AlignY = Align.CENTER };
    private readonly Label m_OptionText = new() { Style = TypeScale.Label, Color = Palette.Ink, AlignX = Align.START };
    private readonly Label m_MaterialText = new() { Style = TypeScale.Caption, Color = Palette.InkSoft, AlignX = Align.START };
    private readonly Label m_ValueText = new() { Style = TypeScale.Label, AlignY = Align.CENTER };

    public MaterialLabelUIHandler() => Children =
    [
        new Row
        {
            Gap = Space.S,
            Margin = new Edges(0, 14),
            Children = [m_Image, new Column { Grow = 1, Gap = 4, AlignY = Align.CENTER, Children = [m_OptionText, m_MaterialText] }, m_ValueText],
        },
    ];

    /// <param name="isDefault">Whether the jewel was made in this look.</param>
    public void Setup(Jewel jewel, Jewel.CustomizationOption option, Jewel.Customization choice, bool isDefault)
    {
        m_OptionText.Text = $"{option.m_Name}".ToUpper(CultureInfo.CurrentCulture);
        // A line for each part index of the option, since one look can cover parts of different
        // sizes.
        m_MaterialText.Text = string.Join("\n", option.m_PartIdx.Select(part => Describe(jewel, part, option.m_Type, choice)));
        // The look the jewel was made in has no price to show, so it gets a fixed text in a
        // quieter colour.
        m_ValueText.Text = isDefault ? LocalizedTexts.BaseCustomization : TextFormatter.FormatWealth(choice.m_Value, withIcon: true);
        m_ValueText.Color = isDefault ? Palette.InkSoft : Palette.GoldDeep;
        // Without a sprite the call is skipped and the picture stays as it was.
        JewelMaterialData.GetCustomizationSprite(option.m_Type, choice)?.ShowIn(m_Image);
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Round(area with { Bottom = area.Top + 2 }, 0, Palette.Sand);

    private static string Describe(Jewel jewel, int part, MaterialKind kind, Jewel.Customization look)
    {
        // The size is read before the kind is known, so each part index must exist in the jewel,
        // even for a kind that has no text of its own.
        var (materials, size) = (GameUtils.DataManager.GetJewelMaterialData(), jewel.m_Parts[part].m_Size);
        return kind switch
        {
            MaterialKind.METAL =>
                Texts.Fill(LocalizedTexts.CustomizationMetalDesc, size, JewelMaterialData.GetMetalName(look.m_MetalType, look.m_Color)),
            MaterialKind.GEMS => DescribeStones(LocalizedTexts.CustomizationGemsDesc, materials?.GetGemDisplayData(look.m_GemType)),
            MaterialKind.PEARLS => DescribeStones(LocalizedTexts.CustomizationPearlsDesc, materials?.GetPearlDisplayData(look.m_PearlType)),
            _ => LocalizedTexts.NoMaterialsFound,
        };

        // The order of the arguments is a contract with the localized texts: count, colour, stone,
        // size. Missing material data leaves the names null, but the line is still written.
        string DescribeStones(string text, ColorMaterialDisplayData? stone) =>
            Texts.Fill(text, jewel.CountStones(part), materials?.GetColorDisplayData(look.m_Color)?.m_Name, stone?.m_Name, size);
    }
}
