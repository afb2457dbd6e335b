/*
 * Draws the button of one section and keeps its look, width and mark up to date. A click only asks
 * MenusScreenManager to change the section; the button itself changes when MakeSelected is called,
 * which sets the look that Paint chooses and the target that AnimateWidth moves towards. Setup is
 * independent of this: it judges the mark by the caches and the player's level at the moment of
 * the call, so it must run again after either changes.
 */
using SkiaSharp;
using Starveil.Jewels;
using Starveil.Tutorials;
using Starveil.Ui;
using static Starveil.Tutorials.TutorialStep;
using Section = Starveil.Menus.MenusScreenManager.MenuSection;

namespace Starveil.Menus;

/// <summary>The button of a section in the bottom bar. That of the open section is wider, stands out, and shows the section's name.</summary>
public sealed class MenuNavigationButtonHandler : PressableButton
{
    private const float m_BaseSize = 196, SelectedSize = 1.5f * m_BaseSize;
    private const float IconSize = 78, SelectedIconScale = 1.4f;

    private readonly SKPath m_Icon;
    private readonly Badge m_Exclamation = new() { Text = "!", Position = new(-50, 26) };

    private float m_TargetWidth = m_BaseSize;
    private Routine? m_WidthRoutine;

    public MenuNavigationButtonHandler(Section section, SKPath icon)
    {
        (m_Section, m_Icon, Width) = (section, icon, m_BaseSize);
        OnClick = () => MenusScreenManager.Instance.SetSection(m_Section);
        Add(m_Exclamation);
        AddComponent(new TutorialHighlightHandler(section switch
        {
            Section.GALLERY => HighlightedElement.GALLERY_BUTTON,
            Section.COLLECTION => HighlightedElement.COLLECTION_BUTTON,
            Section.SOCIAL => HighlightedElement.FRIENDS_BUTTON,
            Section.CLUBS => HighlightedElement.TEAMS_BUTTON,
            _ => HighlightedElement.NONE,
        })
        { Ground = TutorialHighlightHandler.LiftedGround.VELVET });
    }

    public Section m_Section { get; }

    public bool m_IsSelected { get; private set => Repaint(ref field, value); }

    /// <summary>
    /// Returned for unselected buttons too, although Paint draws the name only on the selected one.
    /// </summary>
    public override string? ShownText => MenuTexts.NameOf(m_Section);

    /// <summary>Shows a mark if something waits in the section and the player has reached the level for it.</summary>
    public void Setup()
    {
        var caches = PersistentManagers.Instance.m_GameCachesManager;
        var (isWaiting, unlockLevel) = m_Section switch
        {
            Section.CLUBS => (caches.m_TeamRequestsManager.HasPendingRequests() || caches.m_LastTeamMessageSeenManager.IsUnread(),
                Global.TEAM_UNLOCK_LEVEL),
            Section.SOCIAL => (caches.m_FriendRequestsManager.HasReceivedRequests(), Global.FRIENDS_UNLOCK_LEVEL),
            Section.GALLERY => (GameUtils.GameLogic.CanClaimSocialPointsProgressionReward(), Global.GALLERY_UNLOCK_LEVEL),
            Section.COLLECTION => (MenusScreenManager.Instance.m_SetsController.m_JewelNotificationsHandler.HasAnyPendingNotification(),
                SetsController.UNLOCK_LEVEL),
            _ => (false, 0),
        };
        // Without player data the comparison with null is false, which hides the mark.
        m_Exclamation.Active = isWaiting && GameUtils.PlayerData?.m_Level >= unlockLevel;
    }

    public void MakeSelected(bool selected)
    {
        m_IsSelected = selected;
        m_TargetWidth = selected ? SelectedSize : m_BaseSize;
        // A running animation is kept, because it reads the target anew in each frame and can turn
        // round midway. A second one would move the width twice per frame.
        if (m_WidthRoutine is not { IsDone: false }) m_WidthRoutine = PersistentManagers.Instance.StartRoutine(AnimateWidth());
    }

    protected override void Paint(SKCanvas canvas, SKRect area)
    {
        if (!m_IsSelected)
        {
            canvas.Icon(m_Icon, area.MidX, area.MidY - 10, IconSize, Palette.Mist, Palette.Mist.Fade(0.7));
            return;
        }
        var tab = new SKRect(area.MidX - 104, -34, area.MidX + 104, 182);
        canvas.Shadow(tab, 40, 0, 14, 0.6);
        canvas.Round(tab, 40, Palette.GoldLight, Palette.Gold, Palette.GoldDeep);
        // Shrinking by 6 leaves a golden rim, and the radius of 40 - 6 = 34 keeps it even round
        // the corners.
        tab.Inflate(-6, -6);
        canvas.Round(tab, 34, Palette.Mauve, Palette.Velvet);
        canvas.Icon(m_Icon, area.MidX, 50, IconSize * SelectedIconScale, Palette.GoldLight, Palette.Gold);
        canvas.Text(ShownText!, area.MidX, 140, TypeScale.Label, Palette.GoldLight);
    }

    private IEnumerator AnimateWidth()
    {
        const float seconds = 0.1f;
        while (Width != m_TargetWidth)
        {
            yield return null;
            // The speed is 196 / 0.1 = 1960 per second, so the 98 between the two sizes take about
            // 0.05 seconds. With frames of 0.02 seconds the width goes 196, 235.2, 274.4, 294. Min
            // and Max make it land exactly on the target, without which the loop's comparison
            // might never end it.
            var (width, step) = (Width!.Value, m_BaseSize / seconds * World!.Clock.DeltaTime);
            Width = width < m_TargetWidth ? MathF.Min(width + step, m_TargetWidth) : MathF.Max(width - step, m_TargetWidth);
        }
    }
}
