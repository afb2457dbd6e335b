using SkiaSharp;
using Starveil.Shop;
using Starveil.Ui;
using Requirement = Starveil.Rules.JewelSetDef.SetCompletionData.REQUIREMENT;

namespace Starveil.Content;

/// <summary>A set of jewels with its name and colours.</summary>
public sealed class JewelSetDataDef
{
    public IReadOnlyList<JewelDataDef> m_JewelDataDefs { get; init; } = [];
    public TextReference m_LocalizedName { get; init; } = TextReference.None;

    /// <summary>The background behind each jewel of the set.</summary>
    public IPicture? m_SetSlotBackground { get; init; }

    public SKColor m_SetTagColor { get; init; }

    /// <summary>The set's own room.</summary>
    public SkyboxDataDef? m_SkyboxDataDef { get; init; }

    /// <summary>The set's stars, in the order in which they are earned.</summary>
    public IReadOnlyList<SetCompletionData> m_SetCompletionData { get; init; } = [];

    public JewelSetDef m_JewelSetDef { get; init; } = new();

    /// <summary>The requirement and the rewards of a star, as screens show them.</summary>
    public sealed class SetCompletionData
    {
        public Requirement m_RequirementType { get; init; }
        public int m_RequirementAmount { get; init; }
        public IReadOnlyList<ShopItem> m_Rewards { get; init; } = [];

        public IPicture? GetRequirementIcon() => GameUtils.DataManager.GetGenericAssets()?.GetStarGoalSprite(m_RequirementType);

        public string GetRequirementText(bool withIcon)
        {
            var amount = m_RequirementType is Requirement.JEWEL_WEALTH or Requirement.TOTAL_WEALTH
                ? TextFormatter.FormatWealth(m_RequirementAmount, withIcon: true)
                : TextFormatter.FormatNumber(m_RequirementAmount);
            var (icon, text) = m_RequirementType switch
            {
                Requirement.JEWELS_COMPLETED => (Icon("font_icon_piece"), LocalizedTexts.GoalCollectJewelry),
                Requirement.JEWEL_WEALTH => ("$", LocalizedTexts.GoalJewelWealth),
                Requirement.TOTAL_WEALTH => ("$", LocalizedTexts.GoalTotalWealth),
                Requirement.UNLOCK_CUSTOMIZATIONS => (Icon("font_icon_customization"), LocalizedTexts.GoalCustomizations),
                _ => ("", ""),
            };
            return (withIcon ? icon : "") + Texts.Fill(text, amount);

            static string Icon(string name) => $"<size=125%><sprite tint=1 name={name}></size>";
        }
    }
}
