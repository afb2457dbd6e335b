using Starveil.Ui;
using JewelSource = Starveil.Rules.Global.JEWEL_SOURCE_TYPE;

namespace Starveil.Jewels;

/// <summary>Brings rare jewels to the marketplace, on which players trade them.</summary>
public sealed partial class ViewerUIHandler
{
    private const float MarketplaceHeight = 100;

    private readonly Label m_CollectibleLabel = new()
    {
        Style = TypeScale.Caption,
        Color = Palette.GoldLight,
        Grow = 1,
        MaxLines = 2,
        Overflow = TextOverflow.SHRINK,
        AlignY = Align.CENTER,
    };

    private readonly Button m_CollectibleButton = new()
    {
        Name = "Trade",
        Tone = Palette.Prize,
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Width = 200,
        TouchMargin = 12,
    };

    private readonly Element m_CollectibleContainer = new()
    {
        Name = "Marketplace",
        Width = 600,
        Height = MarketplaceHeight,
        Anchors = Anchors.Point(0.5f, (PanelArea.Top - 18 - MarketplaceHeight / 2) / Canvas.HEIGHT),
    };

    /// <summary>How far a jewel is on its way to the marketplace.</summary>
    public enum MintStatus
    {
        /// <summary>The jewel cannot be traded.</summary>
        UNDEFINED = 0,

        NOT_MINTED = 1,

        /// <summary>Requested, but not confirmed by the marketplace yet.</summary>
        PENDING_MINT = 2,

        /// <summary>The jewel can be traded.</summary>
        MINTED = 3,
    }

    public MintStatus m_CollectibleStatus { get; private set; }

    /// <summary>Updates how far the jewel is on its way to the marketplace.</summary>
    public void RefreshCollectibleButtons()
    {
        m_CollectibleTagHandler.SetUp(m_JewelData!);
        m_CollectibleStatus = FindMintStatus(m_JewelData!, m_FriendProfile);
        m_CollectibleContainer.Active = m_CollectibleStatus != MintStatus.UNDEFINED;
        m_CollectibleLabel.Text = LocalizedTexts.OnMarketplaceOpen;
        m_CollectibleButton.Text = m_CollectibleStatus == MintStatus.MINTED ? JewelTexts.Trade : LocalizedTexts.Mint;
    }

    /// <summary>Finds the status of a jewel. Only rare jewels that belong to the player can be brought to the marketplace.</summary>
    private static MintStatus FindMintStatus(JewelData jewel, Profile? owner)
    {
        if (jewel.IsCollectible()) return MintStatus.MINTED;
        var isOwn = owner == null || owner.uId == GameUtils.PlayerData.id;
        if (!isOwn || GameUtils.DataManager.GetJewelDataDef(jewel.defId)?.m_JewelDef.m_SourceType is null or <= JewelSource.PROGRESSION)
            return MintStatus.UNDEFINED;
        return GameUtils.PlayerLocalState.IsPendingMint(jewel, out _) ? MintStatus.PENDING_MINT : MintStatus.NOT_MINTED;
    }

    private void BuildMarketplace()
    {
        m_CollectibleButton.OnClick = OnCollectibleButtonClicked;
        m_CollectibleContainer.Children =
        [
            new Plate { Solid = true },
            new Row
            {
                Gap = Space.S,
                Margin = new Edges(Space.S, 12, 12, 12),
                Children = [new Glyph(Icons.Trade, 46) { Color = Palette.GoldLight, AlignY = Align.CENTER }, m_CollectibleLabel, m_CollectibleButton],
            },
        ];
    }

    private void OnCollectibleButtonClicked()
    {
        if (m_CollectibleStatus == MintStatus.MINTED) Scene.OnMarketplaceButtonClicked();
        else Scene.OnMintButtonClicked();
    }
}
