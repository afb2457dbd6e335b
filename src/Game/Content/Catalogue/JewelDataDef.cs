using Starveil.Events;
using Starveil.Jewels;
using Starveil.Ui;

namespace Starveil.Content;

/// <summary>A jewel with its words, pictures and shape.</summary>
public sealed class JewelDataDef
{
    public TextReference m_LocalizedName { get; init; } = TextReference.None;

    /// <summary>The text on the jewel's certificate.</summary>
    public TextReference m_LocalizedDescription { get; init; } = TextReference.None;

    /// <summary>The season pass that brings the jewel.</summary>
    public EventDataDef? m_ReferenceEvent { get; init; }

    public JewelDef m_JewelDef { get; init; } = new();
    public JewelPreview m_JewelPreview { get; init; } = new();
    public JewelView m_JewelView { get; init; } = new();

    /// <summary>The value of the finished jewel, before the player changes its look.</summary>
    public int TotalValue => m_JewelDef.m_BaseValue + m_JewelDef.m_StepDefs.Sum(step => step.m_Value);
}

/// <summary>The pictures of a jewel.</summary>
public sealed class JewelPreview
{
    private readonly Dictionary<AssetReference, CaskelData<IPicture>> m_Worn = [];

    public CaskelData<IPicture> m_SmallImage { get; init; } = new();
    public CaskelData<IPicture> m_BattlePassImage { get; init; } = new();

    /// <summary>Shows the jewel when its picture has been loaded. Until then, the element keeps its present one.</summary>
    public void SetSmallImage(PictureElement image) => m_SmallImage.ShowIn(image);

    public void SetBattlePassImage(PictureElement image) => m_BattlePassImage.ShowIn(image);

    /// <summary>The jewel as its owner has customised it.</summary>
    public CaskelData<IPicture> GetImage(JewelData jewel)
    {
        var reference = JewelPictures.Jewel(jewel);
        if (reference == m_SmallImage.m_Reference) return m_SmallImage;
        if (!m_Worn.TryGetValue(reference, out var image)) m_Worn[reference] = image = new(reference);
        return image;
    }
}

/// <summary>The jewel in three dimensions.</summary>
public sealed class JewelView
{
    public CaskelData<Jewel> m_BuilderTemplate { get; init; } = new();
}
