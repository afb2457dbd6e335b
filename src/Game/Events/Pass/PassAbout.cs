/*
 * Presents a season's jewel with the name of its set, and two buttons that open web addresses. The
 * owner passes a close action to the constructor and calls Setup for each season; Setup fills the
 * banner, the showcase and the buttons. The template is kept for the catalogue button, which needs
 * its code only when tapped. The follow button also claims a one-time reward, and its text changes
 * once that has been claimed.
 */
using SkiaSharp;
using Starveil.Characters;
using Starveil.Content;
using Starveil.Ui;
using Gift = Starveil.Rules.Global.ONE_TIME_REWARD_FLAG;

namespace Starveil.Events;

/// <summary>Introduces the season: its jewel, the set that the jewel belongs to, and where to see more.</summary>
public sealed class PassAbout : Element
{
    private const float HeightOfJewel = 560;

    /// <summary>
    /// Shared by all instances, since the drawing depends only on the area it gets. The canvas is
    /// scaled by width alone, so the figure keeps its proportions.
    /// </summary>
    private static readonly IPicture Ondine = new FinePicture((canvas, area) =>
    {
        canvas.Scale(area.Width / Figure.WIDTH);
        Figure.Draw(canvas, Cast.Poses["ONDINE_HAIR"]);
    }, 560);

    private readonly EventPaper m_Paper = new();
    private readonly Showcase m_Jewel = new() { Height = HeightOfJewel };
    private readonly Button m_SeeSet = Link("SeeSet"), m_FollowOndine = Link("FollowOndine");

    public PassAbout(Action onClose)
    {
        m_Paper.CloseButton.OnClick = onClose;
        (m_SeeSet.OnClick, m_FollowOndine.OnClick) = (OnViewCatalogueClicked, OnFollowOndineClicked);
        m_Paper.Rows = [m_Jewel, new Row { Gap = Space.S, Children = [m_SeeSet, m_FollowOndine] }];
        Children = [m_Paper];
    }

    /// <summary>
    /// Starts as an empty template, so it is not null before Setup.
    /// </summary>
    private EventDataDef Template { get; set; } = new();

    public void Setup(EventDataDef template, DateTimeOffset end)
    {
        Template = template;
        m_Paper.Banner.Setup(template, $"{template.m_DescriptionTID}");
        m_Paper.Banner.SetTime(end, onEnd: null);
        m_Paper.Banner.Hero = Ondine;
        m_Jewel.Setup(template);
        m_SeeSet.Text = PassTexts.SeeSet;
        // Needs both a set of its own for this season and a configured address; otherwise the
        // button is hidden.
        m_SeeSet.Active = template.m_HasExclusiveSet && GameUtils.DataManager.GetURL(UrlId.SEASON_PASS_CATALOGUE) != null;
        m_FollowOndine.Active = GameUtils.DataManager.GetURL(UrlId.ONDINE_INSTAGRAM) != null;
        SetupFollowOndine();
    }

    private static Button Link(string name) => new()
    {
        Name = name,
        Tone = Palette.Calm,
        Grow = 1,
        Height = 124,
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Wraps = true,
    };

    /// <summary>
    /// Chooses between a text that names the coins and a plain one. Missing reward data, an empty
    /// item list or a reward that cannot be claimed all lead to the plain text.
    /// </summary>
    private void SetupFollowOndine()
    {
        // Each step of the lookup may yield null, which the list pattern below treats like an
        // empty list. Only the first item's amount is named.
        var coins = GameUtils.DataManager.GetOneTimeRewardsData()?.m_Rewards.GetValueOrDefault(Gift.CLICK_ONDINES_INSTAGRAM)?.m_Items;
        m_FollowOndine.Text = coins is [var first, ..] && GameUtils.PlayerData.CanClaimOneTimeReward(Gift.CLICK_ONDINES_INSTAGRAM)
            ? Texts.Fill(LocalizedTexts.DiamondPassInfoOndineButton, TextFormatter.FormatCoins(first.m_Amount, withIcon: true))
            : LocalizedTexts.DiamondPassInfoOndineButton2;
    }

    private void OnFollowOndineClicked()
    {
        if (GameUtils.DataManager.GetURL(UrlId.ONDINE_INSTAGRAM) is { } address) World!.Device.OpenAddress(address);
        // The text is worked out again only after a successful claim, so that it stops promising
        // coins already given.
        if (GameUtils.ClaimOneTimeReward(Gift.CLICK_ONDINES_INSTAGRAM)) SetupFollowOndine();
    }

    private void OnViewCatalogueClicked()
    {
        // The address is a pattern into which the season's catalogue code is filled.
        if (GameUtils.DataManager.GetURL(UrlId.SEASON_PASS_CATALOGUE) is { } address)
            World!.Device.OpenAddress(Texts.Fill(address, Template.m_CatalogueUrlCode));
    }

    /// <summary>The season's jewel in its light, and the name of its set.</summary>
    private sealed class Showcase : Element
    {
        private readonly PictureElement m_Picture = new()
        {
            Width = HeightOfJewel - 110,
            Height = HeightOfJewel - 110,
            AlignX = Align.CENTER,
            AlignY = Align.START,
            Margin = new Edges(0, 8, 0, 0),
        };
        private readonly Label m_SetName = new()
        {
            Style = TypeScale.Heading,
            Color = Palette.GoldLight,
            AlignY = Align.END,
            Margin = new Edges(Space.S, 0, Space.S, Space.S),
        };
        private EventDataDef m_Template = new();

        public Showcase() => Children = [m_Picture, m_SetName];

        public void Setup(EventDataDef template)
        {
            // Stores the template and asks for a redraw, because Paint takes its colours from it.
            Repaint(ref m_Template, template);
            var jewel = GameUtils.DataManager.GetJewelDataDef(template.m_HighlightedJewel);
            // An unknown jewel or set gives null, which the interpolation turns into an empty
            // name.
            m_SetName.Text = $"{(jewel == null ? null : GameUtils.DataManager.GetJewelSetData(jewel.m_JewelDef.m_SetId)?.m_LocalizedName)}";
            m_SetName.Finish = TextFinish.Edge(template.m_SecondaryColor.Fade(0.8));
            // Cleared first, so that the picture of an earlier season does not remain when the new
            // jewel is not found.
            m_Picture.Picture = null;
            jewel?.m_JewelPreview.SetBattlePassImage(m_Picture);
        }

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            var tone = m_Template.Tone;
            canvas.Round(area, Radius.BUTTON, tone.Light, tone.Base, m_Template.m_SecondaryColor);
            canvas.Outline(area, Radius.BUTTON, 5, Palette.GoldLight, Palette.GoldDeep);
            // Comes last so that the light lies on top of the coloured ground.
            canvas.Glow(area.MidX, area.MidY - 10, area.Height * 0.55f, SKColors.White.Fade(0.6));
        }
    }
}
