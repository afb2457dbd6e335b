/*
 * Fills the certificate for one jewel and times its sounds and its stamp. The public Setup writes
 * the texts and pictures, then rebuilds both lists from the definition and the owner's data. The
 * Setup without parameters sets the fixed captions and rewinds the stamp, which OnAfterOpen plays.
 * Both rely on Layout having created the elements and the animation.
 */
using System.Globalization;
using Starveil.Content;
using Starveil.Menus;
using Starveil.Ui;
using MaterialKind = Starveil.Rules.Global.MATERIAL_TYPE;
using SoundEffectId = Starveil.Audio.AudioManager.SoundEffectId;

namespace Starveil.Jewels;

/// <summary>The paper that comes with a jewel: what it is worth, its story, every look that it has had, and what went into it.</summary>
[Popup(PopupManager.PopupType.CERTIFICATE_VISOR, PopupManager.PopupMemoryMode.MENU_ONLY)]
public sealed partial class PopupCertificateVisorHandler : CustomPopupBehaviour
{
    /// <summary>Fills in the paper for one jewel.</summary>
    public void Setup(JewelDataDef definition, Jewel jewel, JewelData data)
    {
        m_TitleTextLabel.Text = $"{definition.m_LocalizedName}";
        m_MarketValueTextLabel.Text = TextFormatter.FormatWealth(GameLogicManager.GetJewelCurrentValue(definition.m_JewelDef, data), withIcon: true);
        // An empty description is replaced by a fixed text, so the paper never shows a blank
        // story.
        m_DescriptionTextLabel.Text = $"{definition.m_LocalizedDescription}" is { Length: > 0 } story ? story : LocalizedTexts.NoDescriptionFound;
        m_RarityTagHandler.SetUp(definition.m_JewelDef.m_Rarity);
        m_CollectibleTagHandler.SetUp(data);
        m_OwnedDateText.Active = data.IsCollectible();
        // Without collectible data the date is formatted as an empty string; the line above hides
        // the label for jewels that are not collectible.
        m_OwnedDateText.Text = Texts.Fill(LocalizedTexts.OwnedDate, $"{data.collectibleData?.mintDate.LocalDateTime:d}");
        m_AmountCustomizations.Text = ViewerUIHandler.FormatCustomizationsMade(definition.m_JewelDef, data);
        definition.m_JewelPreview.GetImage(data).ShowIn(m_JewelImage);
        FillCustomizations(jewel, data);
        FillStatistics(definition.m_JewelDef, jewel, data);
        // Starts on the certificate page, whichever tab was open before.
        m_Tabs.Select(m_CertTabButton);
    }

    protected internal override void Setup()
    {
        (m_CertTabButton.Text, m_StatsTabButton.Text, m_LooksText.Text) = (JewelTexts.Certificate, JewelTexts.Statistics, JewelTexts.Looks);
        PlayPaperSound();
        // Puts the seal back to the start of its animation, so that it is not already on the paper
        // while that slides in.
        m_StampAnimation.Rewind();
    }

    /// <summary>Stamps the seal onto the paper.</summary>
    protected internal override void OnAfterOpen() => m_StampAnimation.Play();

    private static void PlayPaperSound() => AudioShortcuts.PlaySoundEffect(SoundEffectId.CERTIFICATE_OPEN);
    private static void PlayStampSound() => AudioShortcuts.PlaySoundEffect(SoundEffectId.CERTIFICATE_STAMP);

    /// <summary>Lists the original look of each option, followed by those that its owner has added.</summary>
    private void FillCustomizations(Jewel jewel, JewelData data)
    {
        // Clearing first keeps a second call from listing the looks twice.
        m_CustomizationsLayout.DestroyChildren();
        foreach (var (index, option) in jewel.m_CustomizationOptions.Index())
        {
            Add(option, option.m_DefaultCustomization, isDefault: true);
            // The owner's data stores positions in the option's list. No data counts as an empty
            // list, and a position outside the list is skipped: with three looks, 0 and 7 add only
            // the first.
            foreach (var choice in data.GetJewelCustomizationData(index).unlockedIdx ?? [])
                if (option.m_Customizations.ElementAtOrDefault(choice) is { } look) Add(option, look, isDefault: false);
        }

        void Add(Jewel.CustomizationOption option, Jewel.Customization choice, bool isDefault) =>
            m_CustomizationsLayout.Add(new MaterialLabelUIHandler()).Setup(jewel, option, choice, isDefault);
    }

    private void FillStatistics(JewelDef definition, Jewel jewel, JewelData data)
    {
        // Only steps whose id is in the owner's data count, for both the number of steps and the
        // diamonds.
        var made = definition.m_StepDefs.Where(step => data.steps.Contains(step.m_Id)).ToList();
        m_StatsTab.DestroyChildren();
        if (data.completionDate is { } finished) Add(JewelTexts.FinishedOn, $"{finished.LocalDateTime:d}");
        Add(JewelTexts.Steps, $"{made.Count}");
        Add(JewelTexts.DiamondsUsed, $"{made.Sum(step => step.m_Cost)}");
        // Counts parts of the gem kind only, so pearls are left out. Stones and metal cover the
        // whole jewel, not just the steps made.
        Add(JewelTexts.StonesSet, $"{PartsOf(MaterialKind.GEMS).Sum(jewel.CountStones)}");
        var grams = PartsOf(MaterialKind.METAL).Sum(part => jewel.m_Parts[part].m_Size);
        // At most two decimals, with the separator of the player's culture: 12.50 becomes 12.5
        // where that is a point.
        Add(JewelTexts.Metal, string.Create(CultureInfo.CurrentCulture, $"{grams:0.##} g"));

        IEnumerable<int> PartsOf(MaterialKind kind) => Enumerable.Range(0, jewel.m_Parts.Count).Where(part => jewel.m_Parts[part].m_Type == kind);
        void Add(string name, string fact) => m_StatsTab.Add(new Fact(name, fact));
    }
}
