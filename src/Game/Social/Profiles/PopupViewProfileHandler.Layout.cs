/*
 * Builds the paper of the profile popup: a coloured header with portrait and team, a row of three
 * facts, the gallery beside a card of further facts, and the friend buttons at the foot. Layout
 * arranges the elements and connects their clicks, and SetupTexts gives them their fixed names.
 * Whatever changes with the profile is kept in a field, so it can be refilled or hidden without
 * building the paper again.
 */
using System.Numerics;
using SkiaSharp;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;

namespace Starveil.Social;

public sealed partial class PopupViewProfileHandler
{
    // Small enough for two buttons side by side.
    private static readonly TextStyle ButtonText = TypeScale.Button with { Size = 40 };

    private readonly PopupPaper m_Paper = new() { Name = "Profile", Gap = 20 };
    private readonly ThemeView m_Theme = new();
    /// <summary>
    /// Spans 24 to 274 across. The header's height of 272 leaves 11 above and below it, and the
    /// column beside it starts at 304, so a new size here affects all three.
    /// </summary>
    private readonly AvatarView m_Avatar = new(250) { Anchors = Anchors.MiddleLeft, Pivot = new Vector2(0, 0.5f), Position = new Vector2(24, 0) };
    /// <summary>
    /// The pivot is the centre, so the button reaches from 246 - 46 = 200 to 292. It overlaps the
    /// portrait's right edge at 274 and ends 12 before the team's column.
    /// </summary>
    private readonly RoundButton m_AvatarEdit = new(Icons.Pencil, 92)
    {
        Name = "EditProfile",
        Anchors = Anchors.BottomLeft,
        Pivot = new Vector2(0.5f),
        Position = new Vector2(246, -52),
    };
    private readonly Label m_TeamName = new()
    {
        Style = TypeScale.Label with { Size = 32, Tracking = 0.015f },
        MaxLines = 1,
        Overflow = TextOverflow.SHRINK,
    };
    /// <summary>
    /// Has no icon, so it draws no hollow and can stand directly on the header's colour.
    /// </summary>
    private readonly FactSheet m_PlayingSince = new() { AlignX = Align.START };
    /// <summary>
    /// The icon makes each of these grow by the same share, so the three divide the row evenly.
    /// </summary>
    private readonly FactSheet m_Level = new(Icons.Star), m_CollectionValue = new(Icons.Gem), m_Likes = new(Icons.Thumb);
    private readonly FactLine m_PiecesCompleted = new(), m_FirstTryWins = new(), m_JewelCustomizations = new(), m_HelpsMade = new();
    private readonly FactLine m_HelpsReceived = new();
    private readonly PictureElement m_ImageGallery = new();
    /// <summary>
    /// Shares its row with the card of facts in the ratio 3 to 4: of 700 spare units it gets 300
    /// and the card 400.
    /// </summary>
    private readonly Element m_ContainerGallery = new() { Grow = 3 };
    /// <summary>
    /// The pivot is the top right corner, so the offsets place the button 14 inside the gallery on
    /// both sides.
    /// </summary>
    private readonly RoundButton m_ButtonReportGallery = new(Icons.Flag, 88)
    {
        Name = "Report",
        Tone = Palette.Off,
        Anchors = Anchors.TopRight,
        Pivot = new Vector2(1, 0),
        Position = new Vector2(-14, 14),
    };
    /// <summary>
    /// Aligned to the end and kept 22 from the edges, so it lies along the bottom of the picture.
    /// </summary>
    private readonly Button m_VisitButton = new()
    {
        Name = "Visit",
        Tone = Palette.Info,
        Glyph = Icons.Gallery,
        Style = TypeScale.Body with { Weight = FontWeight.BOLD },
        Height = 96,
        AlignY = Align.END,
        Margin = 22,
    };
    /// <summary>
    /// SetupFriendshipStatus hides this as a whole when none of its buttons applies.
    /// </summary>
    private readonly PopupAnswers m_FriendButtons = new();
    private readonly Button m_CopyFriendCode = new() { Name = "CopyCode", Style = ButtonText, Tone = Palette.Calm, Glyph = Icons.Copy };
    private readonly Button m_AddFriendButton = new() { Name = "AddFriend", Style = ButtonText, Glyph = Icons.AddPerson };
    private readonly Button m_RemoveFriendButton = new()
    {
        Name = "RemoveFriend",
        Style = ButtonText,
        Tone = Palette.Calm,
        Glyph = Icons.RemovePerson,
    };

    protected internal override Element Layout(PopupHandler popup)
    {
        m_AvatarEdit.AddComponent(new TutorialHighlightHandler(HighlightedElement.PROFILE_EDIT_BUTTON));
        (m_AvatarEdit.OnClick, m_VisitButton.OnClick, m_ButtonReportGallery.OnClick) =
            (PopupProfileEditHandler.Open, OnVisitGalleryClicked, OnReportEntranceClicked);
        (m_CopyFriendCode.OnClick, m_AddFriendButton.OnClick, m_RemoveFriendButton.OnClick) =
            (OnCopyFriendCodeClicked, OnAddFriendClicked, OnRemoveFriendClicked);
        // Only the label inside changes with the profile, so the chip needs no field. The tap
        // belongs to the whole chip, not just to the text.
        var team = new Chip { Name = "Team", AlignX = Align.START, Height = 88, OnTap = _ => OnTeamClicked(), Children = [m_TeamName] };
        // The frame comes first and the two buttons after it, so that they lie over the picture.
        m_ContainerGallery.Children =
        [
            new PictureFrame { Children = [new Element { Clip = true, ClipRadius = 34, Margin = 6, Children = [m_ImageGallery] }] },
            m_VisitButton, m_ButtonReportGallery,
        ];
        // At most two of these three are active together: copying and adding on the player's own
        // profile, and otherwise either removing or adding.
        m_FriendButtons.Children = [m_CopyFriendCode, m_RemoveFriendButton, m_AddFriendButton];
        m_Paper.Rows =
        [
            new Element
            {
                Height = 272,
                Children =
                [
                    m_Theme, m_Avatar, m_AvatarEdit,
                    new Column { Gap = 26, Justify = Justify.CENTER, Margin = new Edges(304, 0, 28, 0), Children = [team, m_PlayingSince] },
                ],
            },
            new Row { Gap = 14, Height = 132, Children = [m_Level, m_CollectionValue, m_Likes] },
            new Row
            {
                Gap = Space.S,
                Height = 500,
                Children =
                [
                    m_ContainerGallery,
                    new Card
                    {
                        Grow = 4,
                        Padding = new Edges(30, 10),
                        Children =
                        [
                            new Column { Children = [m_PiecesCompleted, m_FirstTryWins, m_JewelCustomizations, m_HelpsMade, m_HelpsReceived] },
                        ],
                    },
                ],
            },
        ];
        m_Paper.Foot = m_FriendButtons;
        return m_Paper;
    }

    /// <summary>
    /// Sets names only. The text of the add button is missing on purpose: SetupFriendshipStatus
    /// chooses it, because it depends on whose profile is shown.
    /// </summary>
    private void SetupTexts()
    {
        (m_Level.Text, m_CollectionValue.Text, m_Likes.Text, m_PlayingSince.Text) =
            (SocialTexts.Level, SocialTexts.Collection, SocialTexts.Likes, SocialTexts.PlayingSince);
        (m_PiecesCompleted.Text, m_FirstTryWins.Text, m_JewelCustomizations.Text) =
            (SocialTexts.JewelsFinished, SocialTexts.FirstTryWins, SocialTexts.NewLooks);
        (m_HelpsMade.Text, m_HelpsReceived.Text) = (SocialTexts.HelpGiven, SocialTexts.HelpReceived);
        (m_VisitButton.Text, m_CopyFriendCode.Text, m_RemoveFriendButton.Text) = (SocialTexts.Visit, SocialTexts.CopyCode, SocialTexts.Remove);
    }

    /// <summary>A light pill on any colour.</summary>
    private sealed class Chip : Element
    {
        public Chip() => Padding = new Edges(28, 0);

        /// <summary>
        /// Half the height as radius gives fully round ends, which is 44 at the team chip's height
        /// of 88. The faint white lets the theme's colour show through.
        /// </summary>
        protected override void Paint(SKCanvas canvas, SKRect area) => canvas.Round(area, area.Height / 2, SKColors.White.Fade(0.16));
    }

    private sealed class PictureFrame : Element
    {
        protected override void Paint(SKCanvas canvas, SKRect area)
        {
            // The radius of 40 belongs with the picture inside, which has a margin of 6 and a clip
            // radius of 34. Because 40 - 6 = 34, the golden border is equally wide around the
            // corners, so change the three numbers together.
            canvas.Shadow(area, 40, 6, 8, 0.35);
            canvas.Round(area, 40, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        }
    }
}
