/*
 * Builds the fixed parts of the panel once, in the constructor: two tabs, and below them the
 * column with the choices and the label for an empty list. BuildChoiceButtons later fills
 * m_Content and shows one of these two. Taps on the tabs, the save button and the room's bubble
 * are connected here to handlers elsewhere in the class.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Jewels;

public sealed partial class CustomizationPanelUIHandler
{
    /// <summary>
    /// SideOfPaper is added around the scroll view and taken off the margin of m_Content, so the
    /// first choice still starts at Space.L, in line with the tabs.
    /// </summary>
    private const float GapOfChoices = 16, SideOfPaper = 12;

    private readonly ChoiceGroup m_Tabs = new();
    private readonly Tab m_JewelTab, m_RoomTab;
    private readonly Label m_TitleText = new() { Style = TypeScale.Heading, Color = Palette.Ink, MaxLines = 1, Overflow = TextOverflow.SHRINK };

    private readonly Label m_SubtitleText = new()
    {
        Style = TypeScale.Label with { Weight = FontWeight.SEMI_BOLD },
        Color = Palette.InkSoft,
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };

    private readonly Label m_NoContentContainer = new() { Style = TypeScale.Body, Color = Palette.InkSoft, Grow = 1 };
    private readonly Button m_SaveButton = new() { Name = "Save look", Width = 580, Height = 128, Style = TypeScale.Heading, AlignX = Align.CENTER };

    // The margins leave room for icons and glows that extend beyond the buttons.
    private readonly Row m_Content = new() { Gap = GapOfChoices, Margin = new Edges(Space.L - SideOfPaper, 28, Space.L - SideOfPaper, 20) };
    private readonly ScrollView m_Scroll;
    private readonly Column m_ContentContainer;

    public CustomizationPanelUIHandler()
    {
        m_JewelTab = new Tab { Group = m_Tabs, Height = 84, OnClick = OnJewelButtonClicked };
        m_RoomTab = new Tab { Group = m_Tabs, Height = 84, OnClick = OnRoomButtonClicked };
        // The lambda is needed because OnSaveClicked has an optional parameter; a tap passes no
        // callback.
        m_SaveButton.OnClick = () => OnSaveClicked();
        m_SaveButton.AddComponent(new TutorialHighlightHandler(HighlightedElement.CUSTOMIZATION_ACCEPT));
        m_RoomCustomization.SetPosition(PlaceOfRoom);
        // Replaces the handler from the bubble's constructor, which would report a part index to
        // the viewer.
        m_RoomCustomization.OnClick = OnRoomButtonClicked;
        // The list is cut off at the edge of the paper, to show that it can be scrolled.
        m_Scroll = new ScrollView { ScrollsX = true, ScrollsY = false, Margin = new Edges(SideOfPaper, 0), Children = [m_Content] };
        // Grouped so that texts, list and save button disappear together when there is nothing to
        // choose.
        m_ContentContainer = new Column { Children = [m_TitleText, m_SubtitleText, m_Scroll, m_SaveButton] };
        Add(new Column
        {
            Margin = new Edges(0, Space.M, 0, 0),
            Gap = 20,
            Children =
            [
                new Row { Gap = Space.S, Margin = new Edges(Space.L, 0), Children = [m_JewelTab, m_RoomTab] },
                m_ContentContainer,
                m_NoContentContainer,
            ],
        });
    }

    protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Panel(area);
}
