/*
 * Builds the editor's elements and connects their events to the methods that keep the look and the
 * name. A header previews the look, the name field follows, and three tabs switch between the
 * pages of choices. Choosing an item replaces one part of the look and goes through Select, while
 * typing a name only refreshes the save button. Texts and the first tab are set later, in Setup.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Social;

public sealed partial class PopupProfileEditHandler
{
    /// <summary>
    /// The three pages share one element of this height, so the paper keeps its size when the tab
    /// changes.
    /// </summary>
    private const float HeightOfChoices = 820;

    private readonly PopupPaper m_Paper = new() { Name = "ProfileEditor", Gap = 20 };
    private readonly ThemeView m_Theme = new();
    private readonly AvatarView m_Avatar = new(236) { Anchors = Anchors.MiddleLeft, Pivot = new Vector2(0, 0.5f), Position = new Vector2(24, 0) };
    /// <summary>
    /// The left margin of 296 clears the portrait, which ends at 24 + 236 = 260. The right margin
    /// of 140 clears the pencil button, which reaches 26 + 96 = 122 from the edge. Change these
    /// numbers together.
    /// </summary>
    private readonly Label m_PlayerName = new()
    {
        Style = TypeScale.Heading,
        AlignX = Align.START,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
        Margin = new Edges(296, 0, 140, 0),
    };
    private readonly RoundButton m_ChangeNameButton = new(Icons.Pencil, 96)
    {
        Name = "ChangeName",
        Tone = Palette.Calm,
        Anchors = Anchors.MiddleRight,
        Pivot = new Vector2(1, 0.5f),
        Position = new Vector2(-26, 0),
    };
    /// <summary>
    /// Has the same limit as the separate popup for typing a name, so both ways allow equally long
    /// names.
    /// </summary>
    private readonly TextField m_InputField = new() { Name = "Name", Limit = LongestName };
    private readonly AlertMessage m_AlertMessage = new();
    /// <summary>
    /// Its Active flag is more than a matter of display: HasNameTyped ignores the text in the field
    /// while this column is hidden.
    /// </summary>
    private readonly Column m_EditPlayerName = new() { Gap = 4 };
    private readonly ChoiceGroup m_Tabs = new(), m_PortraitGroup = new(), m_FrameGroup = new(), m_ColourGroup = new();
    private readonly Tab m_PortraitTab = new(), m_FrameTab = new(), m_ColourTab = new();
    private readonly Grid m_Portraits = new() { Columns = 4, Gap = 14 }, m_Frames = new() { Columns = 3, Gap = 14 };
    private readonly Grid m_Colours = new() { Columns = 2, Gap = 14 };
    private readonly Button m_SaveButton = new() { Name = "Save" };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_ChangeNameButton.OnClick = OpenChangeNamePopup;
        m_SaveButton.OnClick = OnSaveButtonClicked;
        m_InputField.Filter = (text, index, character) => ProfileNameValidator.ValidateCharacter(text, index, character, m_AlertMessage);
        m_InputField.OnChange = _ => RefreshSaveButton();
        // The look is read at the moment of choosing, so the other two parts keep their latest
        // values: with (5, 2, 1), choosing portrait 8 gives (8, 2, 1). The cast relies on these
        // groups holding nothing but ProfileSelectableItem.
        m_PortraitGroup.OnChange = item => Select(m_Selected with { Avatar = ((ProfileSelectableItem)item).m_Id });
        m_FrameGroup.OnChange = item => Select(m_Selected with { Frame = ((ProfileSelectableItem)item).m_Id });
        m_ColourGroup.OnChange = item => Select(m_Selected with { Theme = ((ProfileSelectableItem)item).m_Id });
        m_EditPlayerName.Children = [m_InputField, new Element { Height = 40, Children = [m_AlertMessage] }];

        (Tab Tab, ScrollView Page)[] pages = [(m_PortraitTab, PageOf(m_Portraits)), (m_FrameTab, PageOf(m_Frames)), (m_ColourTab, PageOf(m_Colours))];
        foreach (var (tab, _) in pages) tab.Group = m_Tabs;
        m_Tabs.OnChange = chosen =>
        {
            // Compares every page's tab with the chosen one, so exactly one page stays active.
            foreach (var (tab, page) in pages) page.Active = tab == chosen;
        };
        m_Paper.Rows =
        [
            new Element { Height = 250, Children = [m_Theme, m_Avatar, m_PlayerName, m_ChangeNameButton] },
            m_EditPlayerName,
            new Row { Gap = 12, Children = [m_PortraitTab, m_FrameTab, m_ColourTab] },
            new Element { Height = HeightOfChoices, Children = [.. pages.Select(page => page.Page)] },
        ];
        m_Paper.Foot = new PopupAnswers { Children = [m_SaveButton] };
        return m_Paper;
    }

    private static ScrollView PageOf(Grid choices)
    {
        choices.Padding = new Edges(8, 8, 22, 16);
        return new ScrollView { Children = [choices, new ScrollBar()] };
    }

    /// <summary>The link for connecting an account, which comes with its own picture.</summary>
    private sealed class ConnectTile : PressableButton
    {
        public ConnectTile() => (Name, Height) = ("Connect", 196);

        /// <summary>
        /// Looked up at each read, so Paint draws the text as it is at that time.
        /// </summary>
        public override string ShownText => SocialTexts.Connect;

        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            canvas.Dashes(area, 32, Palette.Info.Base);
            // With the tile's height of 196 the icon is centred at 98 - 32 = 66 and, being 88
            // high, ends at 110. The text at 196 - 44 = 152 stays clear of it.
            canvas.Icon(Icons.Account, area.MidX, area.MidY - 32, 88, Palette.Info.Light, Palette.Info.Base);
            canvas.Text(ShownText, area.MidX, area.Bottom - 44, TypeScale.Caption, Palette.Info.Deep);
        }
    }
}
