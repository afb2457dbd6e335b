using Starveil.Ui;

namespace Starveil.Jewels;

/// <summary>A tag that says how rare a jewel is.</summary>
public sealed class RarityTagHandler : Element
{
    private readonly Tag m_Text = new();

    public RarityTagHandler() => Children = [m_Text];

    /// <summary>Shows a rarity. If it has no name, the tag is hidden.</summary>
    public void SetUp(Global.RARITY rarity)
    {
        var data = GameUtils.DataManager.GetRarityDataDef(rarity);
        Active = data != null;
        if (data == null) return;
        m_Text.Text = $"{data.m_TidName}";
        m_Text.Tone = new(data.m_Color, data.m_Color, data.m_Color.Blend(Palette.Night, 0.25f));
    }
}
