/*
 * Shows one player as a row of a ranking. Both constructors build the row through LayOut, the
 * protected one with room for a score and one more element. Setup chooses the profile and sets the
 * place, then SetupProfile fills everything that depends on the profile. For the player's own row,
 * Follow subscribes to their document, whose changes run SetupProfile again until the row is given
 * another player or destroyed.
 */
using SkiaSharp;
using Starveil.Ui;

namespace Starveil.Social;

/// <summary>A player in a ranking: place, portrait, name, team, wealth and level. A tap opens the profile.</summary>
public class LeaderboardEntryHandler : PressableButton
{
    /// <summary>
    /// Rows of teams use this height too, so a change affects both kinds.
    /// </summary>
    public const float HEIGHT = 128;

    private readonly EntryBackgroundHandler m_Background = new();
    private readonly ThemeView m_Theme = new() { Corner = 22 };
    private readonly AvatarView m_AvatarPlayer = new(116) { Anchors = Anchors.Middle };
    private readonly Element m_Portrait = new() { Width = 124 };
    private readonly Label m_TextName = RowText.Name();
    private readonly Tag m_You = new() { Tone = Palette.Calm, Style = TypeScale.Caption, AlignY = Align.CENTER };
    private readonly Label m_TextWealth = RowText.Amount();
    private readonly Label m_TextLevel = new() { Style = TypeScale.Caption, Color = Palette.InkSoft, AlignX = Align.END };

    // The player's document if this is their own row, to follow its changes.
    private PlayerData? m_Followed;

    public LeaderboardEntryHandler() => LayOut(new Column { Justify = Justify.CENTER, Children = [m_TextWealth, m_TextLevel] });

    /// <summary>For rankings by something other than wealth.</summary>
    /// <param name="score">The element with the score, shown above the wealth.</param>
    /// <param name="end">The element after the score.</param>
    protected LeaderboardEntryHandler(Element score, Element end)
    {
        (m_TextWealth.Style, m_TextWealth.Color, m_TextLevel.Color) = (TypeScale.Caption, Palette.InkSoft, Palette.GoldLight);
        // LayOut assigns the children of m_Portrait, so it has to run before the plate with the
        // level is added to them.
        LayOut(new Column { Justify = Justify.CENTER, Children = [score, m_TextWealth] }, end);
        m_Portrait.Add(new Plate
        {
            Anchors = Anchors.Bottom,
            Pivot = new(0.5f, 1),
            Padding = new Edges(14, 0),
            BlocksTouches = false,
            Children = [m_TextLevel],
        });
    }

    protected RankingPositionHandler m_RankingPosition { get; } = new();

    protected Label m_TextTeam { get; } = RowText.Second();

    /// <summary>
    /// Null until the first Setup.
    /// </summary>
    protected Profile? m_Profile { get; private set; }

    /// <summary>Shows a player at a place, counted from 1. The player's own row follows every change of the profile.</summary>
    public virtual void Setup(int position, Profile profile)
    {
        // A row can be set up repeatedly. Passing null for other players ends the subscription
        // that an earlier own profile may have left.
        Follow(profile.isPlayer ? GameUtils.PlayerData : null);
        m_RankingPosition.Setup(position);
        // The player's own entry in the list is replaced by the local profile, the same source
        // that later changes come from.
        SetupProfile(profile.isPlayer ? GameUtils.GetProfile() : profile, position);
    }

    /// <summary>
    /// Leaves m_RankingPosition alone, so a changed profile can be shown without knowing the place.
    /// </summary>
    protected void SetupProfile(Profile profile, int position)
    {
        m_Profile = profile;
        m_Background.Setup(profile.isPlayer, position);
        m_Theme.Setup(profile);
        m_AvatarPlayer.Setup(profile);
        m_TextName.Text = TextFormatter.FormatProfileName(profile, useNamelessText: true);
        m_TextTeam.Text = TextFormatter.FormatProfileTeam(profile, withIcon: true);
        m_TextWealth.Text = TextFormatter.FormatWealth(profile.colValue, withIcon: true);
        m_TextLevel.Text = Texts.Fill(LocalizedTexts.LevelAbbreviate, profile.level);
        (m_You.Active, m_You.Text) = (profile.isPlayer, SocialTexts.You);
    }

    /// <summary>
    /// The document's event refers to the row. Without this, it would keep a destroyed row in
    /// memory and go on calling it.
    /// </summary>
    protected override void OnDestroyed() => Follow(null);

    /// <summary>
    /// Empty on purpose: it replaces the button's own painting, and m_Background draws the row
    /// instead.
    /// </summary>
    protected override void Paint(SKCanvas canvas, SKRect area) { }

    /// <summary>
    /// With one element on the right, the gap is Space.S and the right padding 28. With two, both
    /// shrink to half of Space.S to make room for the extra column.
    /// </summary>
    private void LayOut(params Element[] right)
    {
        (Height, OnClick, m_Portrait.Children) = (HEIGHT, OpenViewProfilePopup, [m_Theme, m_AvatarPlayer]);
        Children =
        [
            m_Background,
            new Row
            {
                Gap = right.Length > 1 ? Space.S / 2 : Space.S,
                Padding = new Edges(Space.S / 2, 4, right.Length > 1 ? Space.S / 2 : 28, 4),
                Children =
                [
                    m_RankingPosition, m_Portrait,
                    new Column
                    {
                        Grow = 1,
                        Justify = Justify.CENTER,
                        Children = [new Row { Gap = 12, Children = [m_TextName, m_You] }, m_TextTeam],
                    },
                    .. right,
                ],
            },
        ];
    }

    /// <summary>
    /// A tap before the first Setup passes null, which Open ignores.
    /// </summary>
    private void OpenViewProfilePopup() => PopupViewProfileHandler.Open(m_Profile);

    private void Follow(PlayerData? player)
    {
        if (m_Followed == player) return;
        if (m_Followed != null) m_Followed.OnProfileDataChanged -= OnProfileDataChanged;
        if (player != null) player.OnProfileDataChanged += OnProfileDataChanged;
        m_Followed = player;
    }

    /// <summary>
    /// The place is not known here. For a profile marked as the player's, 0 does no harm: the
    /// background checks that mark first and draws the golden frame whatever the place is.
    /// </summary>
    private void OnProfileDataChanged(Profile profile) => SetupProfile(profile, position: 0);
}
